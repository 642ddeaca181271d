import { authorizationService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import { load } from '@/framework/load';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';

export interface AccountMobileState {
  /** The number that is bound now. */
  Mobile?: string;
}

export const accountMobile = defineModel<AccountMobileState>(AccountNamespace.accountMobile)({
  getAccountMobile: load('Mobile', async (_, tools) => (await loadAccount(tools)).Account.Mobile),

  /** The password proves that the account is the person's own. */
  sendBindCode: ({ data }: { data: { mobile: string; password: string } }, { call }) =>
    call(authorizationService.sendBindCode, data),

  bindMobile: ({ data }: { data: { mobile: string; code: string } }, { call }) =>
    call(authorizationService.bindMobile, data),

  /** After a lost answer: the code works once, but the account tells which number it has by now. */
  find: async ({ data: mobile }: { data: string }, tools): Promise<true | undefined> =>
    (await loadAccount(tools)).Account.Mobile === mobile || undefined,

  logout: async (_, { call, put, run }) => {
    await call(authorizationService.logout, run);
    void put(routeActions.replace('/login'));
  },
});
