/*
 * Serves two cases, told apart by the route's type: a signed-in person who changes the password,
 * and someone who has forgotten it. The mobile number comes from the address or from the current
 * user and is shown as a plain row, not typed here. A code is requested for that number, then
 * submit sends number, code and new password together. A signed-in person is logged out after
 * success.
 */
import deviceMobile from '@tabler/icons/outline/device-mobile.svg?raw';
import lock from '@tabler/icons/outline/lock.svg?raw';
import type { ReactNode } from 'react';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import type { CountdownButton } from '@/components/CountdownButton';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type PasswordReset, pwd } from '../models/pwd';
import { user } from '../models/user';
import { sendCode } from '../sendCode';
import { codeField, codeLink, mobileChecks, passwordChecks } from './fields';

/** Sets a new password with a code that the account's mobile number receives. */
export class PasswordResetPage extends FormPage {
  static override namespace = pwd.namespace;
  /**
   * Field initialisers run after the parent constructor has set the props, so the route and the
   * address can already be read here and in postData.
   */
  override headerContent = this.isSignedIn ? '修改密码' : '找回密码';
  override postData: Partial<PasswordReset> = { phonenumber: this.getSearchParam('phonenumber') };
  protected event = appStatisticsEvents.c_app_Myself_forgotPassword;

  /** Opened from within the app, by the person whose password it is. */
  protected get isSignedIn(): boolean {
    return this.props.match?.params.type === 'Auth';
  }

  override componentDidMount(): void {
    // For a signed-in person the account's number replaces one from the address; otherwise the
    // user is asked for only if the address has none.
    if (this.isSignedIn || !this.postData.phonenumber) void this.fillMobile();
  }

  private async fillMobile(): Promise<void> {
    // A failed request counts as no user: the number stays as it was and no error is shown.
    const person = await this.dispatch(user.getCurrentUser()).catch(() => undefined);
    if (person?.Mobile) this.inputPostData({ phonenumber: person.Mobile });
  }

  override getFields(): FormEntry<keyof PasswordReset>[] {
    const { phonenumber } = this.postData;
    return [
      {
        type: 'row',
        title: '手机号',
        label: <Icon name="shouji01" svg={deviceMobile} />,
        attr: 'phonenumber',
        ...mobileChecks,
        extra: codeLink(this.sendVerifyCode),
        children: phonenumber || <span className="placeholder">请输入手机号</span>,
      },
      codeField('code', { checks: [Validators.required] }),
      {
        type: 'password',
        title: '密码',
        label: <Icon name="xinfeng8" svg={lock} />,
        attr: 'password',
        placeholder: '请输入新的密码',
        ...passwordChecks,
      },
    ];
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    const { phonenumber } = this.postData;
    // Only the number is checked, because code and password may well be empty when the code is
    // requested.
    const isKnown = this.check(this.getCheckData().filter(({ attr }) => attr === 'phonenumber'));
    if (isKnown) void sendCode(start, () => this.dispatch(pwd.sendResetCode(phonenumber!)));
  };

  override async submit(): Promise<void> {
    // When signed in, leave is false because the logout below takes over; otherwise undefined
    // leaves the choice to send.
    const sent = await this.send(pwd.submit(this.postData as PasswordReset), {
      context: '',
      // The code works once: after a lost answer it may be wrong because all is done.
      creates: true,
      done: this.isSignedIn ? '密码已修改，请重新登录' : '密码重置成功！',
      leave: this.isSignedIn ? false : undefined,
    });
    // Without success neither the event is reported nor the person logged out, so the form can be
    // sent again.
    if (!sent) return;
    trackEvent(this.event);
    if (this.isSignedIn) this.loginOut();
  }

  loginOut(): void {
    void this.dispatch(pwd.logout());
  }

  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        <p className="account-hint">提示：密码长度6-20位，数字、字母(区分大小写)、符号即可</p>
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确认提交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(PasswordResetPage);
