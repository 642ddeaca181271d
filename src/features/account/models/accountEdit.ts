/*
 * Loads the signed-in person with their picture and saves changes to them. Loading fills the state
 * that a save later builds on, so `getUserInfo` has to finish before `savePersonInfo`. `saveData`
 * runs the save and the upload one after the other, and refreshes the shared user once both are
 * taken.
 */
import type { Account, LoginUser, UserProfile } from '@/api/account/records';
import { authorizationService, userProfileService } from '@/api/account/services';
import { appLoyaltyService } from '@/api/account/socialServices';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import { load } from '@/framework/load';
import { formatDate } from '@/framework/utils/dates';
import { loadAccount } from '../loadAccount';
import { AccountNamespace } from '../namespaces';
import { user } from './user';

export interface AccountEditState {
  /** The person as the server has them. */
  user?: LoginUser & Account;
  avatar?: UserProfile;
  currentCompany?: string;
  currentPark?: string;
}

/** What the person may change. */
export interface PersonEdit extends Partial<Pick<Account, 'Email' | 'Gender' | 'Birthday'>> {
  NickName?: string;
  /** The full name, typed while the account has none. */
  RealNameedit?: string;
}

export const accountEdit = defineModel<AccountEditState>(AccountNamespace.accountEdit)({
  getUserInfo: load(['user', 'avatar'], async (_, tools) => {
    // The three requests run side by side. Only the picture may fail, leaving `avatar` undefined;
    // a failure of either of the others fails the whole load.
    const [person, { Account }, avatar] = await Promise.all([
      tools.call(authorizationService.getCurrentUser),
      loadAccount(tools),
      tools.call(userProfileService.getHeadImage).catch(() => undefined),
    ]);
    // Where both records have a field of the same name, the one from `Account` wins.
    return { user: { ...person, ...Account }, avatar };
  }),

  uploadAvatar: ({ data }: { data: FormData }, { call }) => call(userProfileService.uploadAvatar, data),

  savePersonInfo: async ({ data }: { data: PersonEdit }, { call, put, getState }): Promise<void> => {
    const { user: person, avatar } = getState().toObject() as Required<AccountEditState>;
    // `RealNameedit` is split off so that it reaches the server only as `RealName`, and only while
    // the account has no name.
    const { RealNameedit, ...edit } = data;
    const account = {
      ...person,
      ...edit,
      Birthday: edit.Birthday && formatDate(edit.Birthday),
      RealName: person.RealName || RealNameedit,
    };
    // A refusal throws here, so neither the cached user is dropped nor the profile reported as
    // complete.
    requireTaken(await call(authorizationService.modifyPersonMessage, { Account: account }, person.ID));
    void put(user.cleanCurrentUser());
    // `RealNameedit` is filled only while the name is missing, so somebody who already had a name
    // is not reported again with each save.
    if (edit.Birthday && avatar && edit.Email && RealNameedit) {
      await call(appLoyaltyService.getPerfectInformation, { percent: '80' });
    }
  },

  /** Saves what was typed, then the picture: only when both have arrived is the person told so. */
  saveData: async ({ data, avatar }: { data: PersonEdit; avatar?: FormData }, { put }): Promise<void> => {
    await put(accountEdit.savePersonInfo(data));
    // If the picture is refused, the text saved before it stays saved.
    if (avatar) requireTaken(await put(accountEdit.uploadAvatar(avatar)));
    void put(user.getCurrentUserFullInfo());
  },
});
