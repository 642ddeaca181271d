/*
 * Links accounts at other platforms with the user's own, and signs people in through them. A
 * platform's code is first traded: an answer with a `uid` belongs to a known user and signs that
 * person in, while one without it leaves an `openid`, which waits in the state until an SMS
 * sign-in can be followed by the link. Somebody who is signed in already goes from code to
 * `openid` to link, after which the list of linked accounts is loaded again. Failures reach the
 * page through the action's `error` callback.
 */
import { authorizationService, mobileTokenService } from '@/api/account/services';
import { application } from '@/framework/application';
import { config } from '@/framework/config';
import { routeActions } from '@/framework/history';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import { loading } from '@/framework/loading';
import { type Action, type EffectTools, standardReducers } from '@/framework/models';
import { AccountNamespace } from '../namespaces';
import { sendCodeEffect } from '../sendCode';
import { leave, signIn, thirdLogin } from '../signIn';
import { platformNamed, platformOfType } from '../socialPlatforms';

export interface SocialAccount {
  OpenPlatformCode: string;
  OpenID: string;
}

export interface AccountBindState {
  /** The accounts at other platforms that are linked with the user's. */
  social?: SocialAccount[];
  phoneNumber?: string;
  smsCode?: string;
  /** The platform's account that waits for somebody to link it with. */
  openID?: string;
}

/**
 * The fields are optional because the answer has two forms: a token answer with `uid` for a linked
 * account, or the `openid` of an account that has no user yet.
 */
type PlatformAnswer = Partial<OAuthTokenResponse> & { uid?: unknown; openid?: string };

/** Trades the code of a platform's sign-in: for the user whom its account belongs to, or for that account. */
function tradeCode(type: unknown, code: string): Promise<PlatformAnswer> {
  // `redirect` is a key, not an address: it picks this platform's entry from `redirectUrl` in the
  // settings, and stays undefined where the settings have none.
  const { trade, grantType, redirect } = platformOfType(type);
  const { apiKey, redirectUrl } = config.server;
  return trade({
    grant_type: grantType,
    client_id: apiKey?.apiKey,
    client_secret: apiKey?.secret,
    redirect_uri: redirectUrl?.[redirect],
    code,
  });
}

async function enterApp({ put }: EffectTools): Promise<void> {
  // Awaited, so that the start page replaces the sign-in page only once this effect has ended; if
  // it rejects, the page does not change.
  await put({ type: 'login/getAllSceneAction' });
  put(routeActions.replace('/'));
}

application.model<AccountBindState>({
  namespace: AccountNamespace.accountBindMobile,
  state: {},
  reducers: standardReducers,
  effects: {
    accountAccess: loading(
      async (_, { call, put }) => {
        put({ type: 'input', data: { social: await call(authorizationService.getSocialAccount) } });
      },
      { isPage: true },
    ),

    accountUnBindAction: async ({ data, callsuccess, error }: Action, { call, put }) => {
      try {
        if (!(await call(platformNamed(data.code).unbind, { openID: data.openID }))) return;
        callsuccess?.('解除绑定成功');
        // The list is asked for again instead of being cut here, so that it shows what the server
        // holds after the change.
        put({ type: 'accountAccess' });
      } catch (failure) {
        error?.(failure);
      }
    },

    socialThirdLogin: thirdLogin,

    socialGetThirdAccountBindAction: async (action: Action, { call, put }) => {
      try {
        // `action.openID` still carries the platform's code at this point. The trade turns it into
        // the account's real id, which replaces it in the action that is passed on below.
        const { openid } = await call(tradeCode, action.thirdType, action.openID);
        if (!openid) throw '绑定失败';
        await put({ ...action, type: 'socialPostThirdAccountBindAction', openID: openid });
      } catch (failure) {
        action.error?.(failure);
        put({ type: 'accountAccess' });
      }
    },

    /** Links a platform's account with that of the user who is signed in. */
    socialPostThirdAccountBindAction: async (
      { thirdType, openID, error, success }: Action,
      { call, put },
    ) => {
      try {
        // A falsy answer is thrown as a message, so a refusal and a failed request both end in the
        // `catch` and reach `error`.
        if (!(await call(platformOfType(thirdType).bind, { openID }))) throw '绑定失败';
        success?.('绑定成功');
      } catch (failure) {
        error?.(failure);
      }
      // Stands after the `try`, so the list is loaded again whether the link was made or not.
      put({ type: 'accountAccess' });
    },

    /** Signs in with the code of a platform, or keeps its account until somebody has signed in to be linked with it. */
    checkThirdAccess: async ({ thirdcode, thirdType, error }: Action, tools) => {
      const { call, put } = tools;
      put({ type: 'showLoading' });
      try {
        const answer = await call(tradeCode, thirdType, thirdcode);
        if (answer.uid) {
          // The token answer has already arrived with the trade, so `signIn` gets a function that
          // merely hands it over where other ways of signing in send a request.
          await signIn(async () => answer as OAuthTokenResponse, tools);
          await enterApp(tools);
        } else {
          // `smsLoginAndBindThird` reads this `openID` from the state later; without it that
          // effect stops with an error.
          put({ type: 'input', data: { openID: answer.openid } });
          error?.('请先绑定手机号');
        }
      } catch (failure) {
        error?.(failure);
      } finally {
        put({ type: 'hideLoading' });
      }
    },

    accountBMsendVerifyCode: sendCodeEffect(({ data }) => mobileTokenService.getLoginCode(data)),

    // The sign-in comes first because the link is made for whoever is signed in. `openID` must
    // have been left in the state by `checkThirdAccess`; if it is missing, no request is sent.
    smsLoginAndBindThird: async (action: Action, tools) => {
      const { phoneNumber, smsCode, openID } = tools.getState().toObject();
      if (!openID) {
        action.error?.('绑定失败');
        return;
      }
      try {
        await signIn(() => mobileTokenService.loginNew({ username: phoneNumber, code: smsCode }), tools);
      } catch (failure) {
        // Returns before any link is tried. From here on a failure is handled by
        // `postThirdAccountBindAction`, which also has to undo the sign-in.
        action.error?.(failure);
        return;
      }
      tools.put({ type: 'user/getCurrentUser' });
      await tools.put({ ...action, type: 'postThirdAccountBindAction', openID });
    },

    /** Without its link, the sign-in just made ends again. */
    postThirdAccountBindAction: async ({ thirdType, openID, error, success }: Action, tools) => {
      try {
        if (!(await tools.call(platformOfType(thirdType).bind, { openID }))) throw '绑定失败';
      } catch (failure) {
        error?.(failure);
        leave(tools);
        return;
      }
      success?.('绑定成功');
      await enterApp(tools);
    },
  },
});
