/*
 * Wraps the server's endpoints for accounts at WeChat, QQ and Weibo, and two smaller controllers
 * beside them. A shared base class holds the requests, and each platform's subclass supplies its
 * controller path and republishes the protected methods under names of its own. Two further
 * services post operations and query the app's loyalty actions. Callers use the single instances
 * exported at the end.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService } from '@/framework/http/HttpService';
import type { OAuthTokenResponse } from '@/framework/http/tokenStore';
import type { OpenAccount, SocialLoginRequest } from './records';

/** An account at another platform, with which a person can sign in here. */
class SocialAccountService extends HttpService {
  protected account(params?: object) {
    return this.httpGet('Get', { params });
  }

  protected login(params?: object) {
    return this.httpGet('access_token', { params });
  }

  /**
   * Posts to the same `access_token` action that `login` asks with GET; only this variant promises
   * a token response.
   */
  protected loginPost(body: SocialLoginRequest): Promise<OAuthTokenResponse> {
    return this.httpPost('access_token', body);
  }

  protected unbind({ openID }: OpenAccount): Promise<boolean> {
    // The ID is written into the address by hand, so it must be encoded: `a+b=` becomes
    // `a%2Bb%3D`. Raw, a `&` would end the parameter early and a `+` could be read as a space.
    return this.httpDelete(`UnBind?openID=${encodeURIComponent(openID)}`);
  }

  protected bind({ openID }: OpenAccount): Promise<boolean> {
    return this.httpPost(`Bind?openID=${encodeURIComponent(openID)}`);
  }
}

class WechatAccountService extends SocialAccountService {
  /**
   * These fields hold the inherited methods themselves, and the assignment binds nothing. Called
   * as `wechatAccountService.getWechatAccount()`, the method gets the service as `this`; passed on
   * alone, it would lose it.
   */
  getWechatAccount = this.account;
  getWechatLogin = this.login;
  getWechatLoginPost = this.loginPost;
  deleteWechatAccount = this.delete;
  unbindWechatAccount = this.unbind;
  bindWechatAccount = this.bind;

  constructor() {
    super('Wechat/Index');
  }
}

class QQAccountService extends SocialAccountService {
  getQQAccount = this.account;
  getQQLogin = this.login;
  getQQLoginPost = this.loginPost;
  deleteQQAccount = this.delete;
  unbindQQAccount = this.unbind;
  bindQQAccount = this.bind;

  constructor() {
    super('QQ/Index');
  }
}

class WeiboAccountService extends SocialAccountService {
  getWeiBoAccount = this.account;
  getWeiBoLogin = this.login;
  getWeiBoLoginPost = this.loginPost;
  deleteWeiboAccount = this.delete;
  unbindWeiboAccount = this.unbind;
  bindWeiboAccount = this.bind;

  constructor() {
    super('Weibo/Index');
  }
}

export class AppLoyaltyService extends HttpService {
  /**
   * Has to precede the fields below, which call it while the instance is being built. Each call
   * fixes the action and leaves a function that takes the parameters.
   */
  private readonly query = (action: string) => (params?: object) => this.httpGet(action, { params });

  getRegisterLogin = () => this.httpGet('RegisterLogin');
  getBindWeChat = this.query('BindWeChat');
  getBindQQ = this.query('BindQQ');
  getBindWeibo = this.query('BindWeibo');
  getThirdShare = this.query('ThirdShare');
  getPerfectInformation = this.query('PerfectInformation');

  constructor() {
    super('MobileApi/AppLoyalty');
  }
}

class OperationService extends HttpService {
  constructor() {
    super('Operation/Operation');
  }

  share(body: unknown) {
    return this.httpPost('Share', body);
  }

  addAnalysis(body: unknown) {
    return this.httpPost('AddAnalysis', body);
  }
}

export const wechatAccountService = getSingleton(WechatAccountService);
export const qqAccountService = getSingleton(QQAccountService);
export const weiboAccountService = getSingleton(WeiboAccountService);
export const appLoyaltyService = getSingleton(AppLoyaltyService);
export const operationService = getSingleton(OperationService);
