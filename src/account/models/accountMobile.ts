/*
 * Shows the mobile number that is bound now and binds another one. `getAccountMobile` puts the
 * bound number into the state; `sendBindCode` and `bindMobile` take their values from the action's
 * `param` and not from the state, so the page has to pass on what was typed.
 */
import type { PasswordInputType } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { application } from '@/framework/application';
import { routeActions } from '@/framework/history';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';
import { sendCodeEffect } from '../sendCode';
import { signOutEffect } from '../signOut';

export interface AccountMobileState {
  /** The number that is bound now. */
  Mobile?: string;
  /** What the user types: the login password, the new number and the code that it received. */
  password?: string;
  /**
   * Has a field apart from `Mobile`, so that loading the bound number does not overwrite the one
   * being typed.
   */
  contactMobile?: string;
  code?: string;
  passwordType?: PasswordInputType;
}

application.model<AccountMobileState>({
  namespace: AccountNamespace.accountMobile,
  state: {},
  reducers: standardReducers,
  effects: {
    getAccountMobile: telling(async (_, tools) => {
      const { Mobile } = (await loadAccount(tools)).Account;
      tools.put({ type: 'input', data: { Mobile } });
    }),

    sendBindCode: sendCodeEffect(({ param }) => authorizationService.sendBindCode(param)),

    bindMobile: loading(async ({ param, callback }: Action, { call }) => {
      // A rejection skips the callback, which therefore runs only after the server has accepted
      // the number.
      await call(authorizationService.bindMobile, param);
      if (callback) await call(callback);
    }),

    logout: signOutEffect(routeActions.replace('/login')),
  },
});
