import type { LoginUserEdit, UserProfile } from '@/api/account/records';
import { userProfileService } from '@/api/account/services';
import type { AccountFaceInfo, AuthDataChange } from '@/api/stock/records';
import { authDataChangeLogService } from '@/api/stock/services';
import { loadAccount } from '@/features/account/loadAccount';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { currentUser } from '@/shared/currentUser';

export interface MyState {
  /** The account of the person who is signed in. */
  info?: LoginUserEdit;
  headImage?: UserProfile;
  /** The access card of an account, with its face photo. */
  humanFace?: AccountFaceInfo;
}

/** The doors open for the photo that is there, unless the server can't recognise a face in it. */
export const isCertified = ({ FacePhoto, IsValidPic }: AccountFaceInfo): boolean =>
  Boolean(FacePhoto) && IsValidPic !== -1;

/** What an auditor decides about a change. */
export type FaceDecision = Pick<AuthDataChange, 'ID' | 'Status' | 'ReturnReason'>;

export const my = defineModel<MyState>('my')({
  getPersonInfoAction: load('info', (_, tools) => loadAccount(tools)),

  getHeadImageAction: load('headImage', () => userProfileService.getHeadImage()),

  /** Without an account it loads that of the person who is signed in. */
  getHumanFace: load('humanFace', ({ AccountID = currentUser.id }: { AccountID?: number | string }) =>
    authDataChangeLogService.getByAccountID({ AccountID }),
  ),

  faceChangeAudit: ({ data }: { data: FaceDecision }, { call, getState }) => {
    const { CardNo, Type } = getState().get('humanFace')!.FaceChange!;
    return call(() => authDataChangeLogService.put(data.ID, { ...data, CardNo, Type }));
  },
});
