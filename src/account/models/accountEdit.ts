/*
 * Loads the signed-in person for the account pages and saves what was edited. `loadPerson` joins
 * the current user, the account record and the head picture; `getUserInfo` stores just these,
 * while `getAccountInfo` also copies the editable fields to the top of the state. `saveData` then
 * runs the save and the upload one after the other and has the user loaded again.
 */
import type { Account, LoginUser, UserProfile } from '@/api/account/records';
import { appLoyaltyService, authorizationService, userProfileService } from '@/api/account/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, type EffectTools, standardReducers } from '@/framework/models';
import { formatDate } from '@/framework/utils/dates';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';

export interface AccountEditState extends Partial<Pick<Account, 'Email' | 'Gender' | 'Birthday'>> {
  NickName?: string;
  /** The person as the server has them. */
  user?: LoginUser & Account;
  avatar?: UserProfile;
  /** The full name, typed while the account has none. */
  RealNameedit?: string;
  /** The head picture that the user has just chosen. */
  picture?: File;
  currentCompany?: string;
  currentPark?: string;
}

async function loadPerson(tools: EffectTools): Promise<Partial<AccountEditState>> {
  // The three requests run side by side. A missing head picture turns into `undefined` and does no
  // harm, but a failure of either of the others rejects the whole load.
  const [user, { Account }, avatar] = await Promise.all([
    tools.call(authorizationService.getCurrentUser),
    loadAccount(tools),
    tools.call(userProfileService.getHeadImage).catch(() => undefined),
  ]);
  // `Account` is spread last, so where both records have a field of the same name, the account's
  // value wins.
  return { user: { ...user, ...Account }, avatar };
}

application.model<AccountEditState>({
  namespace: AccountNamespace.accountEdit,
  state: {},
  reducers: standardReducers,
  effects: {
    getUserInfo: loading(async (_, tools) => tools.put({ type: 'input', data: await loadPerson(tools) }), {
      isPage: true,
    }),

    getAccountInfo: loading(
      async (_, tools) => {
        const person = await loadPerson(tools);
        // The editable fields get copies of their own, so that typing changes those and leaves
        // `user` as it was loaded. `loadPerson` sets `user` whenever it resolves, hence the `!`.
        const { NickName, Email, Gender, Birthday } = person.user!;
        tools.put({ type: 'input', data: { ...person, NickName, Email, Gender, Birthday } });
      },
      { isPage: true },
    ),

    uploadAvatar: ({ avatar }: Action, { call }) => call(userProfileService.uploadAvatar, avatar),

    savePersonInfo: async (_, { call, put, getState }) => {
      // The loaded person is sent back whole, with the typed fields laid over it. A name that
      // exists is kept: `RealNameedit` counts only while `RealName` is empty, so '' and '周敏' give
      // '周敏'.
      const { user, avatar, RealNameedit, NickName, Email, Gender, Birthday } = getState().toObject();
      const Account = {
        ...user,
        NickName,
        Gender,
        Birthday: formatDate(Birthday),
        Email,
        RealName: user.RealName || RealNameedit,
      };
      // A rejection here ends the effect, so the stored user is not cleared for a save that
      // failed.
      await call(authorizationService.modifyPersonMessage, { Account }, user.ID);
      put({ type: 'user/cleanCurrentUser' });
      if (Birthday && avatar && Email && RealNameedit) {
        await call(appLoyaltyService.getPerfectInformation, { percent: '80' });
      }
    },

    /** Saves what was typed, then the picture: only when both have arrived is the person told so. */
    saveData: loading(async ({ avatar, callback }: Action, { call, put }) => {
      // Waits for the effect itself: if the save rejects, neither the upload nor the callback
      // follows.
      await put({ type: 'savePersonInfo' });
      if (avatar) await put({ type: 'uploadAvatar', avatar });
      put({ type: 'user/getCurrentUserFullInfo' });
      if (callback) await call(callback);
    }),
  },
});
