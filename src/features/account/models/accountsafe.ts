import type { LoginUser } from '@/api/account/records';
import { authorizationService } from '@/api/account/services';
import { defineModel } from '@/framework/defineModel';
import { AccountNamespace } from '../namespaces';

/** Holds the facts about the user too, once they are loaded. */
export interface AccountSafeState extends Partial<LoginUser> {
  /** The gesture lock is switched on. */
  checked?: boolean;
}

export const accountsafe = defineModel<AccountSafeState>(AccountNamespace.accountsafe)({
  getCurrentUser: async (_, { call, put }): Promise<void> => {
    void put(accountsafe.input(await call(authorizationService.refreshCurrentUser)));
  },
});
