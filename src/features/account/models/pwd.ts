/*
 * Resets a forgotten password by code and signs the person out. The service calls go through the
 * call tool, and the reset stands apart from the sign-out.
 */
import { authorizationService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import { eventBus } from '@/framework/utils/eventBus';
import { AccountNamespace } from '../namespaces';

export interface PasswordReset {
  /** The number that has received the code. */
  phonenumber: string;
  code: string;
  password: string;
}

/** A forgotten password. */
export const pwd = defineModel(AccountNamespace.pwd)({
  sendResetCode: ({ data: Mobile }: { data: string }, { call }) =>
    call(authorizationService.sendResetCode, { Mobile }),

  // One password fills both NewPassword and ReNewPassword, so the service can't notice a typing
  // slip; two entries have to be compared before this.
  submit: ({ data: { phonenumber, code, password } }: { data: PasswordReset }, { call }) =>
    call(authorizationService.resetPwd, {
      Mobile: phonenumber,
      Code: code,
      NewPassword: password,
      ReNewPassword: password,
      IsOperationUser: true,
    }),

  logout: async (_, { call, put, run }) => {
    // Awaited first: if the call rejects, neither the event nor the move to '/' happens.
    await call(authorizationService.logout, run);
    eventBus.emit('logout');
    void put(routeActions.replace('/'));
  },
});
