import type { AccountFaceInfo, AuthDataChange } from '@/api/stock/records';
import { authDataChangeLogService } from '@/api/stock/services';
import { FaceChangeAuditStatus } from '@/api/workorder/records';
import { checkFaceFile, saveFace } from '@/components/faces';
import { defineModel } from '@/framework/defineModel';
import { requireTaken } from '@/framework/http/failures';
import { load } from '@/framework/load';
import { withBase64Prefix } from '@/framework/utils/texts';
import { currentUser } from '@/shared/currentUser';

/** The table of the requests; their photos are bound to it. */
export const faceChangeTable = 'Q7415AuthDataChangeLog';

export interface FaceState {
  /** What the change is about: the card of the person who is signed in. */
  humanFace?: AccountFaceInfo;
  isFaceCheck?: boolean;
}

type PickedPhoto = Parameters<typeof checkFaceFile>[0];

export const face = defineModel<FaceState>('face')({
  initPage: load('humanFace', () => authDataChangeLogService.getByAccountID({ AccountID: currentUser.id })),

  /**
   * Sends the request, then its photo, and answers nothing when that was turned down, which has been told. Without a
   * photo it asks the server to remove the one that it has.
   */
  submit: async ({ data }: { data: AuthDataChange }, { call }) => {
    const { FacePhoto } = data;
    if (!FacePhoto) {
      requireTaken(await call(authDataChangeLogService.removeFace, data));
      return true;
    }
    if (data.ID) {
      requireTaken(await call(authDataChangeLogService.put, data.ID, data));
    } else {
      const ID = await call(authDataChangeLogService.post, data);
      requireTaken(ID);
      // From here on another attempt changes this request.
      data.ID = ID;
    }
    // Auditors see the photo that is bound to the request.
    return (await call(saveFace, withBase64Prefix(FacePhoto)!, data.ID, faceChangeTable)) || undefined;
  },

  /** After a lost answer: a request that has come in is changed by the next attempt, which brings its photo. */
  resume: async ({ data }: { data: AuthDataChange }, { call }): Promise<undefined> => {
    const { FaceChange } = await call(authDataChangeLogService.getByAccountID, { AccountID: currentUser.id });
    if (FaceChange?.Status === FaceChangeAuditStatus.Wait) data.ID = FaceChange.ID;
  },

  faceCheck: async (
    { data, callback }: { data?: PickedPhoto; callback?: (isAccepted: boolean) => void },
    { call, put },
  ) => {
    if (!data?.file) {
      put(face.input({ isFaceCheck: true }));
      return;
    }
    const isAccepted = await call(checkFaceFile, data);
    if (isAccepted !== undefined) callback?.(isAccepted);
  },
});
