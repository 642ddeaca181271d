/*
 * Registers the model for a forgotten password. The state gathers a phone number, a code and a new
 * password; one effect asks for the code, and submit sends the three together.
 */
import { authorizationService } from '@/api/account/services';
import { application } from '@/framework/application';
import { routeActions } from '@/framework/history';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { eventBus } from '@/framework/utils/eventBus';
import { AccountNamespace } from '../namespaces';
import { sendCodeEffect } from '../sendCode';
import { signOutEffect } from '../signOut';

export interface PasswordResetState {
  /** The number that receives the code. */
  phonenumber?: string;
  areacode?: string;
  code?: string;
  password?: string;
  /** The new password is masked. */
  isPwd?: boolean;
}

application.model<PasswordResetState>({
  namespace: AccountNamespace.pwd,
  state: {},
  reducers: standardReducers,
  effects: {
    sendResetCode: sendCodeEffect(({ data }) => authorizationService.sendResetCode({ Mobile: data })),

    submit: loading(async ({ callback }: Action, { call, getState }) => {
      // The three values come from the state, not from the action, so they must be there before
      // submit is dispatched.
      const { phonenumber, code, password } = getState().toObject();
      // The state holds one password, which goes out as both NewPassword and ReNewPassword.
      await call(authorizationService.resetPwd, {
        Mobile: phonenumber,
        Code: code,
        NewPassword: password,
        ReNewPassword: password,
        IsOperationUser: true,
      });
      // Reached only once resetPwd has resolved; a rejection skips the callback.
      if (callback) await call(callback);
    }),

    logout: signOutEffect(routeActions.replace('/'), () => eventBus.emit('logout')),
  },
});
