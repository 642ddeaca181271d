/*
 * Sets a new password for two kinds of users: guests who forgot theirs, and people signed in who
 * change it. The route's `type` tells them apart and decides the title, where the number comes
 * from and what follows the reset. The number is filled in on mount, a code is requested for it,
 * and `submit` sends everything once the checks pass.
 */
import lock from '@tabler/icons/outline/lock.svg?raw';
import type { ReactNode } from 'react';
import type { LoginUser } from '@/api/account/records';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import type { CountdownButton } from '@/components/CountdownButton';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import type { PasswordResetState } from '../models/pwd';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { mobileCheck, passwordRule } from './checks';

const { required } = Validators;

/** Sets a new password with a code that the account's mobile number receives. */
export class PasswordResetPage extends AccountFormPage<PasswordResetState> {
  static override namespace = AccountNamespace.pwd;
  static ownState = ['phonenumber'];
  /**
   * Worked out once while the instance is built. The getter needs `this.props`, which the base
   * constructor has set by then.
   */
  override headerContent = this.isSignedIn ? '修改密码' : '找回密码';
  protected event = appStatisticsEvents.c_app_Myself_forgotPassword;

  /** Opened from within the app, by the person whose password it is. */
  protected get isSignedIn(): boolean {
    // Any other value, such as the `unAuth` that the two entry pages use, and a missing match
    // count as not signed in.
    return this.props.match?.params.type === 'Auth';
  }

  override componentDidMount(): void {
    // The state goes before the address; `||` lets an empty string fall through too.
    const typed = this.getState('phonenumber') || this.getSearchParam('phonenumber');
    this.inputData({ phonenumber: typed, isPwd: true });
    // A guest's number is final here. Someone signed in goes on even with a number present, so
    // that the one on their record replaces it.
    if (typed && !this.isSignedIn) return;
    // A record without a number leaves the field as it is.
    const callback = ({ Mobile }: Partial<LoginUser>) => Mobile && this.inputData({ phonenumber: Mobile });
    void this.dispatch({ type: 'user/getCurrentUser', callback });
  }

  phoneNumberValidator(): boolean {
    return this.passes([mobileCheck('phonenumber')]);
  }

  validator(): boolean {
    // `passwordRule` asks for more than presence: `123456` and `abcdef` are refused, `abc123`
    // passes.
    return this.passes([
      mobileCheck('phonenumber'),
      { attr: 'code', name: '验证码', checks: [required] },
      { attr: 'password', name: '密码', checks: [required] },
      passwordRule('password'),
    ]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    if (!this.phoneNumberValidator()) return;
    // `start` goes along uncalled, which leaves the countdown to the effect; a refused number
    // starts none.
    void this.dispatch({ type: 'sendResetCode', data: this.getState('phonenumber'), delay: start });
  };

  submit = async (): Promise<void> => {
    if (this.validator()) await this.send('submit', { callback: () => this.afterReset() });
  };

  protected afterReset(): void {
    // Someone signed in has to sign in again with the new password, while a guest goes back to the
    // page before. Both are tracked.
    if (this.isSignedIn) {
      toast.success('密码已修改，请重新登录', 1);
      this.loginOut();
    } else {
      this.goBackAfter('密码重置成功！');
    }
    trackEvent(this.event);
  }

  loginOut(): void {
    void this.dispatch('logout');
  }

  renderContent(): ReactNode {
    // Only an explicit `false` shows the password, so an unset `isPwd` still masks it.
    const isMasked = this.getState('isPwd') !== false;
    return (
      <div className="adm-list icon-labels">
        {this.renderMobile({ attr: 'phonenumber', readOnly: true, sendCode: this.sendVerifyCode })}
        {this.renderCode('code')}
        {this.renderPassword({
          attr: 'password',
          title: <Icon name="xinfeng8" svg={lock} />,
          placeholder: '请输入新的密码',
          isMasked,
          onEye: () => this.inputData({ isPwd: !isMasked }),
        })}
      </div>
    );
  }

  override renderBody() {
    return (
      <>
        {this.renderContent()}
        <p className="account-hint">提示：密码长度6-20位，数字、字母(区分大小写)、符号即可</p>
      </>
    );
  }

  override renderFooter() {
    return this.renderSubmit('确认提交', this.submit);
  }
}

export const Page = connectPage(PasswordResetPage);
