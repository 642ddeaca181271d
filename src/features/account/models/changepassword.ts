/*
 * Changes the password, finds out after a lost answer whether the change went through, and signs
 * the user out. Both ways of learning that the new password holds pass it to `notePassword`, which
 * keeps the duty to replace a default password up to date.
 */
import { authorizationService, passwordTokenService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import { isRefusal } from '@/framework/http/failures';
import { eventBus } from '@/framework/utils/eventBus';
import { notePassword } from '../defaultPassword';
import { AccountNamespace } from '../namespaces';

export interface PasswordChange {
  OldPassword: string;
  NewPassword: string;
  ReNewPassword: string;
}

export const changepassword = defineModel(AccountNamespace.changepassword)({
  resetPasswordAction: async ({ data }: { data: PasswordChange }, { call }) => {
    const answer = await call(authorizationService.changePwd, data);
    // Reached only if the request did not fail, so after a failure the earlier note stands.
    await call(notePassword, data.NewPassword);
    return answer;
  },

  /** After a lost answer: whether the user signs in with the new password by now. */
  find: async ({ data: password }: { data: string }, { call }): Promise<true | undefined> => {
    const { LoginName: username } = await call(() => authorizationService.getCurrentUser());
    try {
      // A trial sign-in: its answer is not used, only whether it succeeds.
      await call(() => passwordTokenService.login({ username, password }));
    } catch (failure) {
      // A refusal proves that the new password isn't in force; any other failure proves nothing,
      // so it is passed on.
      if (isRefusal(failure)) return undefined;
      throw failure;
    }
    await call(notePassword, password);
    return true;
  },

  logout: async (_, { call, put, run }) => {
    await call(authorizationService.logout, run);
    eventBus.emit('logout');
    void put(routeActions.goBack());
  },
});
