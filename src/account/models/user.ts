import type { Account, LoginUser, Position, UserProfile } from '@/api/account/records';
import { authorizationService, userProfileService } from '@/api/account/services';
import { application } from '@/framework/application';
import { jpushRemove } from '@/framework/bridge';
import { routeActions } from '@/framework/history';
import {
  type Action,
  type Effect,
  type ModelState,
  standardEffects,
  standardReducers,
} from '@/framework/models';
import { clearUserMarks } from '@/shared/currentUser';
import { AccountNamespace } from '../namespaces';
import { signOutEffect } from '../signOut';

/** The person who is signed in; what stands in the account's record comes last and holds. */
export type UserState = Partial<LoginUser & Account & { avatar: UserProfile }>;

const ignore = () => {};

/** Loads the person's record. Whoever waits for it reads the state, also after a failure. */
const load =
  (ask: () => Promise<LoginUser>): Effect =>
  async ({ callback, error }: Action, { call, put }) => {
    let user: LoginUser;
    try {
      user = await call(ask);
    } catch (failure) {
      error?.(failure);
      return;
    }
    put({ type: 'input', data: user });
    if (callback) await call(callback, user);
  };

/** The department of the main position, where forms look for it. */
function storeDepartment(positions?: Position[]): void {
  const main = positions?.find(({ IsPartTime }) => !IsPartTime);
  for (const key of ['DeptID', 'DeptName'] as const) {
    if (main) localStorage.setItem(key, String(main[key]));
    else localStorage.removeItem(key);
  }
}

application.model<UserState>({
  namespace: AccountNamespace.user,
  state: {},
  reducers: { ...standardReducers, init: (): ModelState => standardReducers.clear() },
  effects: {
    ...standardEffects,

    getCurrentUser: load(authorizationService.getCurrentUser),
    refreshCurrentUser: load(authorizationService.refreshCurrentUser),
    cleanCurrentUser: authorizationService.clearCurrentUser,

    /** Calls back once the person's record is there; avatar and account may still be on their way. */
    getCurrentUserFullInfo: async ({ callback, error }: Action, { put }) => {
      put({ type: 'getAvatar' }).catch(ignore);
      await put({
        type: 'getCurrentUser',
        error,
        callback: async (user: LoginUser) => {
          put({ type: 'getEdit', params: user }).catch(ignore);
          await callback?.();
        },
      });
    },

    getAvatar: async (_, { call, put }) => {
      put({ type: 'input', data: { avatar: await call(userProfileService.getHeadImage) } });
    },

    getEdit: async ({ params }: Action, { call, put }) => {
      if (!params?.ID) return;
      const edit = await call(authorizationService.getEdit, { id: params.ID });
      if (!edit) return;
      await call(storeDepartment, edit.Positions);
      put({ type: 'input', data: edit.Account });
    },

    logout: signOutEffect(routeActions.replace('/login'), () => {
      clearUserMarks();
      jpushRemove();
    }),
  },
});
