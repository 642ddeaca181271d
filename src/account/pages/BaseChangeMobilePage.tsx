/*
 * Changes the mobile number in two steps. The login password and the new number go out first to
 * have a code sent; the number and the code then go out to bind it. Both steps read the model's
 * state, and the callback of the second shows a message and signs the person out. In the state,
 * Mobile is the number bound now and contactMobile the new one.
 */
import type { ReactNode } from 'react';
import { PasswordInputType } from '@/api/account/records';
import type { CountdownButton } from '@/components/CountdownButton';
import { FormRow } from '@/components/FormRow';
import { jpushRemove } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import type { AccountMobileState } from '../models/accountMobile';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { codeCheck, mobileCheck } from './checks';

/** Moves the account to another mobile number; the person then signs in anew. */
export class BaseChangeMobilePage extends AccountFormPage<AccountMobileState> {
  static override namespace = AccountNamespace.accountMobile;
  static ownState = [];
  override headerContent = '换绑手机';

  override componentDidMount(): void {
    void this.dispatch('getAccountMobile');
  }

  /**
   * Serves both steps: with false the code is left out, as it has yet to be sent. passes stops at
   * the first fault, so an empty password is reported before a wrong number.
   */
  validator(withCode: boolean): boolean {
    return this.passes([
      { attr: 'password', name: '登录密码', checks: [Validators.required] },
      mobileCheck('contactMobile'),
      ...(withCode ? [codeCheck('code')] : []),
    ]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    if (!this.validator(false)) return;
    // The password is sent in this step only; sureChangeMobile sends the number and the code,
    // though it validates the password again.
    const { contactMobile: mobile, password } = this.store;
    void this.dispatch({ type: 'sendBindCode', param: { mobile, password }, delay: start });
  };

  sureChangeMobile = async (): Promise<void> => {
    if (!this.validator(true)) return;
    // Read at the moment of the tap: a number changed after the code was sent is the one that goes
    // out here.
    const { contactMobile: mobile, code } = this.store;
    await this.send('bindMobile', {
      param: { mobile, code },
      // Handed to the effect instead of being run after send, because send settles on failure as
      // well and would then sign the person out without a change.
      callback: () => {
        toast.success('手机换绑成功,请重新登录', 1);
        this.logout();
      },
    });
  };

  logout(): void {
    // Push is removed here because the logout dispatched next is this page's own model's, not the
    // one of the user model.
    jpushRemove();
    void this.dispatch('logout');
  }

  private get isMasked(): boolean {
    // A missing passwordType counts as masked, so the password is hidden until the eye is first
    // tapped.
    return this.getState('passwordType') !== PasswordInputType.text;
  }

  changePwd = (): void => {
    this.inputData({ passwordType: this.isMasked ? PasswordInputType.text : PasswordInputType.password });
  };

  /**
   * Fixed text: no region is kept in the state or sent with the number.
   */
  protected renderArea(): ReactNode {
    return (
      <FormRow title="国家和地区">
        <span className="placeholder">中国大陆 +86</span>
      </FormRow>
    );
  }

  renderContent(): ReactNode {
    return (
      <div className="adm-list">
        <h2 className="adm-list-header">已绑定手机号：{this.getState('Mobile')}</h2>
        {this.renderArea()}
        {this.renderPassword({
          attr: 'password',
          title: '登录密码',
          placeholder: '请输入密码',
          autoComplete: 'current-password',
          isMasked: this.isMasked,
          onEye: this.changePwd,
        })}
        {this.renderMobile({ attr: 'contactMobile', title: '手机号', sendCode: this.sendVerifyCode })}
        {this.renderCode('code', '验证码')}
      </div>
    );
  }

  override renderBody() {
    return (
      <>
        {this.renderContent()}
        <p className="account-hint">
          绑定手机号是您身份的重要凭证。当账号发生异常时，将会通过该手机号第一时间通知您，请谨慎操作！
        </p>
      </>
    );
  }

  override renderFooter() {
    return this.renderSubmit('确定', this.sureChangeMobile);
  }
}

export const Page = connectPage(BaseChangeMobilePage);
