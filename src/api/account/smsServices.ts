// No page uses this; codes are sent by `features/account/loginRequests.ts`.
import { getSingleton } from '@/framework/getSingleton';
import { HttpService } from '@/framework/http/HttpService';

/**
 * The private helpers must stay above the public fields: initializers run from top to bottom, and
 * each `this.sendTo(...)` or `this.send(...)` is called during construction.
 */
class SmsService extends HttpService {
  private readonly sendTo = (action: string) => (mobile: string) =>
    this.httpGet(action, { params: { mobile } });
  private readonly send = (action: string) => (body: unknown) => this.httpPost(action, body);

  sendVerifyCode = this.sendTo('SendVerifyCode');
  regist = this.send('Regist');
  sendLoginCode = this.sendTo('SendLoginCode');
  /**
   * Asks the same action as `sendLoginCode`, but the caller names the query parameters, so more
   * than `mobile` can go along.
   */
  sendLoginCode2 = (params?: object) => this.httpGet('SendLoginCode', { params });
  sendResetCode = this.sendTo('SendResetCode');
  restPassword = this.send('RestPassword');
  sendBindCode = this.sendTo('SendBindCode');
  bindMobile = this.send('BindMobile');

  constructor() {
    super('SMS/Index');
  }
}

export const smsService = getSingleton(SmsService);
