import type { AccountFaceInfo, AuthDataChange } from '@/api/stock/records';
import { authDataChangeLogService } from '@/api/stock/services';
import { checkFaceFile, saveFace } from '@/components/faces';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { withBase64Prefix } from '@/framework/utils/texts';
import { commonEffects } from '@/shared/commonEffects';

/** The table of the requests; their photos are bound to it. */
export const faceChangeTable = 'Q7415AuthDataChangeLog';

export interface FaceState {
  isLoading?: boolean;
  /** What the change is about: the card of the person who is signed in. */
  humanFace?: AccountFaceInfo;
}

application.model<FaceState>({
  namespace: 'face',
  state: { isLoading: false },
  reducers: standardReducers,
  effects: {
    ...commonEffects,

    initPage: loading(
      async ({ callback }: Action, { call, put }) => {
        const AccountID = localStorage.getItem('userID')!;
        const humanFace = await call(authDataChangeLogService.getByAccountID, { AccountID });
        put({ type: 'input', data: { humanFace } });
        callback?.(humanFace);
      },
      { isPage: true },
    ),

    /**
     * Sends the request, then its photo, and answers whether both were taken. Without a photo it asks the server to
     * remove the one that it has.
     */
    submit: loading(async ({ data }: { data: AuthDataChange }, { call }) => {
      const { FacePhoto } = data;
      if (!FacePhoto) {
        await call(authDataChangeLogService.removeFace, data);
        return true;
      }
      if (data.ID) await call(authDataChangeLogService.put, data.ID, data);
      // From here on another attempt changes this request.
      else data.ID = await call(authDataChangeLogService.post, data);
      // Auditors see the photo that is bound to the request.
      return call(saveFace, withBase64Prefix(FacePhoto)!, data.ID, faceChangeTable);
    }),

    faceCheck: async ({ data, callback }: Action, { call, put }) => {
      if (!data?.file) {
        put({ type: 'input', data: { isFaceCheck: true } });
        return;
      }
      const isAccepted = await call(checkFaceFile, data);
      if (isAccepted !== undefined) callback?.(isAccepted);
    },
  },
});
