import type { SocialAccount } from '@/api/account/records';
import { authorizationService, mobileTokenService } from '@/api/account/services';
import { config } from '@/framework/config';
import { defineModel } from '@/framework/defineModel';
import { routeActions } from '@/framework/history';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { AccountNamespace } from '../namespaces';
import { leave, signIn, thirdLogin } from '../signIn';
import { platformNamed, platformOfType } from '../socialPlatforms';
import { login } from './login';
import { user } from './user';

export interface AccountBindState {
  /** The accounts at other platforms that are linked with the user's. */
  social?: SocialAccount[];
}

/** An account at a platform; the kind of platform may come from an address, as text. */
interface PlatformAccount {
  openID: string;
  thirdType?: number | string;
}

/** The storage key of a platform's account that nobody has linked yet: the code for it may be read in another app. */
const waitingAccount = 'openID';

/** Exchanges the code of a platform's sign-in for the tokens of the linked user, or for the ID of a free account. */
function tradeCode(type: unknown, code: string): Promise<OAuthTokenResponse> {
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

async function link({ thirdType, openID }: PlatformAccount, { call }: EffectTools): Promise<void> {
  if (!(await call(platformOfType(thirdType).bind, { openID }))) throw { errmsg: '绑定失败' };
}

async function enterApp({ put }: EffectTools): Promise<void> {
  await put(login.getAllSceneAction()).catch(() => {});
  void put(routeActions.replace('/'));
}

export const accountBindMobile = defineModel<AccountBindState>(AccountNamespace.accountBindMobile)({
  accountAccess: load('social', authorizationService.getSocialAccount),

  /** Answers whether the platform's account is released. */
  accountUnBindAction: async (
    { data: { code, openID } }: { data: { code: string; openID: string } },
    { call, put },
  ): Promise<boolean> => {
    const isReleased = await call(platformNamed(code).unbind, { openID });
    if (isReleased) void put(accountBindMobile.accountAccess());
    return isReleased;
  },

  socialThirdLogin: thirdLogin,

  /** Links the account that the code of a platform's sign-in stands for. */
  socialGetThirdAccountBindAction: async (
    { data: { thirdType, code } }: { data: { thirdType?: string; code: string } },
    { call, put },
  ): Promise<void> => {
    try {
      const { openid: openID } = await call(tradeCode, thirdType, code);
      if (!openID) throw { errmsg: '绑定失败' };
      await put(accountBindMobile.socialPostThirdAccountBindAction({ thirdType, openID }));
    } finally {
      void put(accountBindMobile.accountAccess());
    }
  },

  /** Links a platform's account with that of the user who is signed in. */
  socialPostThirdAccountBindAction: ({ data }: { data: PlatformAccount }, tools) => link(data, tools),

  /** Signs in with the code of a platform, or keeps its account until somebody has signed in to be linked with it. */
  checkThirdAccess: async (
    { data: { thirdType, code } }: { data: { thirdType?: string; code: string } },
    tools,
  ): Promise<void> => {
    const answer = await tools.call(tradeCode, thirdType, code);
    if (!answer.uid) {
      if (answer.openid) localStorage.setItem(waitingAccount, answer.openid);
      throw { errmsg: '请先绑定手机号' };
    }
    await signIn(async () => answer, tools);
    await enterApp(tools);
  },

  accountBMsendVerifyCode: ({ data: username }: { data: string }, { call }) =>
    call(mobileTokenService.getLoginCode, { username }),

  smsLoginAndBindThird: async (
    { data: { thirdType, ...code } }: { data: { thirdType?: string; username: string; code: string } },
    tools,
  ): Promise<void> => {
    const openID = localStorage.getItem(waitingAccount);
    if (!openID) throw { errmsg: '绑定失败' };
    await signIn(() => mobileTokenService.loginNew(code), tools);
    void tools.put(user.getCurrentUser());
    await tools.put(accountBindMobile.postThirdAccountBindAction({ thirdType, openID }));
  },

  /** Without its link, the sign-in just made ends again. */
  postThirdAccountBindAction: async ({ data }: { data: PlatformAccount }, tools): Promise<void> => {
    try {
      await link(data, tools);
    } catch (failure) {
      leave(tools);
      throw failure;
    }
    void enterApp(tools);
  },
});
