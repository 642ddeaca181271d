import type { OpenAccount, SocialLoginRequest } from '@/api/account/records';
import { qqAccountService, wechatAccountService, weiboAccountService } from '@/api/account/socialServices';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import { SocialLoginType, SocialPlatform } from '@/framework/utils/host';

/** A platform whose accounts can be linked with one of ours. */
interface Platform {
  platform: SocialPlatform;
  type: SocialLoginType;
  grantType: string;
  /** The setting of the server that holds the address to return to. */
  redirect: 'qqredirect_uri' | 'weiboredirect_uri';
  /** Trades the code that the platform's own sign-in gave. */
  trade: (request: SocialLoginRequest) => Promise<OAuthTokenResponse>;
  bind: (account: OpenAccount) => Promise<boolean>;
  unbind: (account: OpenAccount) => Promise<boolean>;
}

const wechat: Platform = {
  platform: SocialPlatform.WeChat,
  type: SocialLoginType.wechat,
  grantType: 'verification_code',
  redirect: 'qqredirect_uri',
  trade: wechatAccountService.getWechatLoginPost,
  bind: wechatAccountService.bindWechatAccount,
  unbind: wechatAccountService.unbindWechatAccount,
};

const qq: Platform = {
  platform: SocialPlatform.QQ,
  type: SocialLoginType.qq,
  grantType: 'token',
  redirect: 'qqredirect_uri',
  trade: qqAccountService.getQQLoginPost,
  bind: qqAccountService.bindQQAccount,
  unbind: qqAccountService.unbindQQAccount,
};

const weibo: Platform = {
  platform: SocialPlatform.WeiBo,
  type: SocialLoginType.weibo,
  grantType: 'token',
  redirect: 'weiboredirect_uri',
  trade: weiboAccountService.getWeiBoLoginPost,
  bind: weiboAccountService.bindWeiboAccount,
  unbind: weiboAccountService.unbindWeiboAccount,
};

const platforms = [wechat, qq, weibo];

/** The kind may come from an address, as text. */
export const platformOfType = (type: unknown): Platform =>
  platforms.find(platform => platform.type === Number(type)) ?? weibo;

export const platformNamed = (name: string): Platform =>
  platforms.find(({ platform }) => platform === name) ?? weibo;
