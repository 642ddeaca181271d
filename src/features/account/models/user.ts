import type { Account, LoginUser, Position, UserProfile } from '@/api/account/records';
import { authorizationService, userProfileService } from '@/api/account/services';
import { jpushRemove } from '@/framework/bridge';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import type { EffectTools } from '@/framework/models';
import { quiet } from '@/framework/utils/quiet';
import { clearUserMarks, currentUser, syncUserIdentity } from '@/shared/currentUser';
import { registerPhone, settleIn } from '../signIn';

/** The person who is signed in; what stands in the account's record comes last and holds. */
export type UserState = Partial<LoginUser & Account & { avatar: UserProfile }>;

async function load(ask: () => Promise<LoginUser>, { call, put }: EffectTools): Promise<LoginUser> {
  const person = await call(ask);
  void put(user.input(person));
  return person;
}

const ignore = () => undefined;

/** The department of the main position, where forms look for it. */
function storeDepartment(positions?: Position[]): void {
  const main = positions?.find(({ IsPartTime }) => !IsPartTime);
  for (const key of ['DeptID', 'DeptName'] as const) {
    if (main?.[key]) localStorage.setItem(key, String(main[key]));
    else localStorage.removeItem(key);
  }
}

export const user = defineModel<UserState>('user')({
  getCurrentUser: (_, tools) => quiet(load(authorizationService.getCurrentUser, tools)),
  refreshCurrentUser: (_, tools) => quiet(load(authorizationService.refreshCurrentUser, tools)),
  cleanCurrentUser: () => authorizationService.clearCurrentUser(),

  /** Answers once the person's record is there; avatar and account may still be on their way. */
  getCurrentUserFullInfo: async (_, { put }): Promise<LoginUser> => {
    void put(user.getAvatar());
    const person = await put(user.getCurrentUser());
    void put(user.getEdit(person));
    return person;
  },

  getAvatar: async (_, { call, put }): Promise<void> => {
    const avatar = await call(userProfileService.getHeadImage).catch(ignore);
    if (avatar) void put(user.input({ avatar }));
  },

  getEdit: async ({ data: { ID } }: { data: Partial<LoginUser> }, { call, put }): Promise<void> => {
    const edit = ID && (await call(authorizationService.getEdit, { id: ID }).catch(ignore));
    if (!edit) return;
    await call(storeDepartment, edit.Positions);
    void put(user.input(edit.Account));
  },

  /** Loads what a sign-in could not, or what the phone has cleared since while it kept the login. */
  complete: async (_: {}, tools): Promise<void> => {
    const person = await tools.call(syncUserIdentity);
    if (!currentUser.unitID) await settleIn(tools, () => registerPhone(person));
    if (!localStorage.getItem('DeptID')) await tools.put(user.getEdit(person));
  },

  logout: async (_, { call, put, run }): Promise<void> => {
    clearUserMarks();
    jpushRemove();
    await call(authorizationService.logout, run);
    void put(routeActions.replace('/login'));
  },
});
