import type { Account, LoginUserEdit, UserProfile } from '@/api/account/records';
import { authorizationService, userProfileService } from '@/api/account/services';
import { my } from '@/features/my/models/my';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import { load } from '@/framework/load';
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

export const accountinfo = defineModel<AccountInfoState>(AccountNamespace.accountinfo)({
  initPage: (_, { put }): void => {
    void put(accountinfo.getHeadImageAction());
    void put(accountinfo.getPersonInfoAction());
  },

  getPersonInfoAction: load('info', async (_, tools) => {
    const record = await loadAccount(tools);
    // A save must never carry the login name.
    const { UserName: _name, ...account } = record.Account;
    return { ...record, Account: account };
  }),

  getHeadImageAction: load('headImage', () => userProfileService.getHeadImage()),

  /** Uploads `file` as the head picture, or saves `data` as the account. */
  modifyPersonInfoAction: async (
    { data, file }: { data?: LoginUserEdit; file?: FormData },
    { call, put, getState },
  ): Promise<void> => {
    if (file) {
      requireTaken(await call(userProfileService.uploadAvatar, file));
      // By now the user may be back on the personal page.
      void put(my.getHeadImageAction());
    }
    if (!data) return;
    const { ID } = await call(authorizationService.getCurrentUser);
    const changeinfo = await call(authorizationService.modifyPersonMessage, data, ID);
    requireTaken(changeinfo);
    // The answer says nothing about what has been changed since.
    if (getState().get('info') === data) void put(accountinfo.input({ changeinfo }));
  },
});
