import type { LoginUser } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { application } from '@/framework/application';
import { type Action, standardReducers } from '@/framework/models';
import { AccountNamespace } from '../namespaces';

/** Holds the facts about the user too, once they are loaded. */
export interface AccountSafeState extends Partial<LoginUser> {
  /** The gesture lock is switched on. */
  checked?: boolean;
}

application.model<AccountSafeState>({
  namespace: AccountNamespace.accountsafe,
  state: {},
  reducers: standardReducers,
  effects: {
    getCurrentUser: async ({ callback, error }: Action, { call, put }) => {
      try {
        const user = await call(authorizationService.refreshCurrentUser);
        put({ type: 'input', data: user });
        callback?.(user);
      } catch (failure) {
        error?.(failure);
      }
    },
  },
});
