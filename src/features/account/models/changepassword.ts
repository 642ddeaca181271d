import { authorizationService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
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
    await call(notePassword, data.NewPassword);
    return answer;
  },

  logout: async (_, { call, put, run }) => {
    await call(authorizationService.logout, run);
    eventBus.emit('logout');
    void put(routeActions.goBack());
  },
});
