/*
 * Changes the login password and offers a sign-out that goes back a page and emits 'logout' on the
 * event bus. The request is built from the action's `data`, so the fields of the state serve the
 * page's inputs only as far as this model goes.
 */
import type { PasswordInputType } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { application } from '@/framework/application';
import { routeActions } from '@/framework/history';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { eventBus } from '@/framework/utils/eventBus';
import { notePassword } from '../defaultPassword';
import { AccountNamespace } from '../namespaces';
import { signOutEffect } from '../signOut';

export interface ChangePasswordState {
  /** The old password. */
  loginName?: string;
  /** The new password. */
  code?: string;
  /** The new password once more. */
  password?: string;
  /** How the new password and its repetition are shown. */
  passwordType1?: PasswordInputType;
  passwordType2?: PasswordInputType;
}

application.model<ChangePasswordState>({
  namespace: AccountNamespace.changepassword,
  state: {},
  reducers: standardReducers,
  effects: {
    resetPasswordAction: loading(async ({ data, callback }: Action, { call }) => {
      const answer = await call(authorizationService.changePwd, data);
      // Comes after the request, so that a password the server refused is not noted. The callback
      // waits for both and receives the server's answer.
      await call(notePassword, data.NewPassword);
      if (callback) await call(callback, answer);
    }),

    logout: signOutEffect(routeActions.goBack(), () => eventBus.emit('logout')),
  },
});
