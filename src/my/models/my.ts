import { loadAccount } from '@/account/loadAccount';
import type { LoginUserEdit, UserProfile } from '@/api/account/records';
import { userProfileService } from '@/api/account/services';
import type { AccountFaceInfo, AuthDataChange } from '@/api/stock/records';
import { authDataChangeLogService } from '@/api/stock/services';
import { application } from '@/framework/application';
import { type FailedLoad, loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';

export interface MyState {
  /** The account of the person who is signed in. */
  info?: LoginUserEdit;
  headImage?: UserProfile;
  /** The access card of an account, with its face photo. */
  humanFace?: AccountFaceInfo;
  /** The card could not be loaded. */
  failed?: FailedLoad;
}

/** What an auditor decides about a change. */
export type FaceDecision = Pick<AuthDataChange, 'ID' | 'Status' | 'ReturnReason'>;

application.model<MyState>({
  namespace: 'my',
  state: {},
  reducers: standardReducers,
  effects: {
    getPersonInfoAction: telling(async (_, tools) => {
      tools.put({ type: 'input', data: { info: await loadAccount(tools) } });
    }),

    getHeadImageAction: telling(async (_, { call, put }) => {
      put({ type: 'input', data: { headImage: await call(userProfileService.getHeadImage) } });
    }),

    /** Without an account it loads that of the person who is signed in. */
    getHumanFace: loading(
      async ({ AccountID = localStorage.getItem('userID'), callback }: Action, { call, put, isNewest }) => {
        const humanFace = await call(authDataChangeLogService.getByAccountID, { AccountID });
        if (!isNewest()) return;
        put({ type: 'input', data: { humanFace } });
        callback?.(humanFace);
      },
      { message: 'getHumanFace', isPage: true },
    ),

    faceChangeAudit: loading(({ data }: { data: FaceDecision }, { call, getState }) => {
      const { CardNo, Type } = getState().get('humanFace')!.FaceChange!;
      return call(authDataChangeLogService.put, data.ID, { ...data, CardNo, Type });
    }),
  },
});
