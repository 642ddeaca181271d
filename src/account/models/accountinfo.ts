import type { Account, LoginUserEdit, UserProfile } from '@/api/account/records';
import { authorizationService, userProfileService } from '@/api/account/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';

export type InfoField = 'picture' | 'Gender' | 'Birthday';

export interface AccountInfoState {
  info?: LoginUserEdit;
  headImage?: UserProfile;
  /** The head picture that the user has just chosen. */
  picture?: File;
  /** The account as the last save has left it. */
  changeinfo?: Account;
  /** What has not reached the server, and why. */
  faults?: Partial<Record<InfoField, string>>;
}

application.model<AccountInfoState>({
  namespace: AccountNamespace.accountinfo,
  state: {},
  reducers: standardReducers,
  effects: {
    initPage: (_, { put }) => {
      put({ type: 'getHeadImageAction' });
      put({ type: 'getPersonInfoAction' });
    },

    getPersonInfoAction: loading(
      async (_, tools) => {
        const record = await loadAccount(tools);
        // A save must never carry the login name.
        const { UserName: _name, ...account } = record.Account;
        tools.put({ type: 'input', data: { info: { ...record, Account: account } } });
      },
      { isPage: true },
    ),

    getHeadImageAction: telling(async (_, { call, put }) => {
      put({ type: 'input', data: { headImage: await call(userProfileService.getHeadImage) } });
    }),

    /** Uploads `file` as the head picture, or saves `data` as the account. */
    modifyPersonInfoAction: async ({ data, file }: Action, { call, put, getState }) => {
      if (file) {
        await call(userProfileService.uploadAvatar, file);
        // By now the user may be back on the personal page.
        put({ type: 'my/getHeadImageAction' });
        return;
      }
      const { ID } = await call(authorizationService.getCurrentUser);
      const changeinfo = await call(authorizationService.modifyPersonMessage, data, ID);
      // The answer says nothing about what has been changed since.
      if (getState().get('info') === data) put({ type: 'input', data: { changeinfo } });
    },
  },
});
