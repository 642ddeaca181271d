/*
 * Changes a password from three typed fields whose state names differ from their meaning:
 * loginName holds the old password, code the new one and password its repetition.
 * sureChangePassword runs the controls in order, sends the three values and leaves the rest to
 * afterChange. Subclasses can replace the controls, the texts and what follows a change without
 * touching that path.
 */
import type { ReactNode } from 'react';
import { PasswordInputType } from '@/api/account/records';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import type { ChangePasswordState } from '../models/changepassword';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage, type Control } from './AccountFormPage';
import { passwordRule } from './checks';

const { required } = Validators;

/** Changes the password of the person who is signed in, who then signs in anew. */
export class BaseChangePasswordPage extends AccountFormPage<ChangePasswordState> {
  static override namespace = AccountNamespace.changepassword;
  static ownState = [];
  override headerContent = '修改密码';
  override showheaderUnconstrained = true;
  protected submitText = '确认提交';
  protected label?: ReactNode;

  /** Whoever still has the first password can't turn back. */
  override get canGoBack(): boolean {
    // The route parameter is text, hence '1' and not 1. For any other value, or without a match,
    // the base class decides.
    return this.props.match?.params.type !== '1' && super.canGoBack;
  }

  protected getControls(): readonly Control[] {
    // The order decides which message appears, since passes stops at the first fault: empty fields
    // come first, then the rule for the new password, then the comparison.
    return [
      { attr: 'loginName', name: '旧密码', checks: [required] },
      { attr: 'code', name: '新密码', checks: [required] },
      { attr: 'password', name: '确认密码', checks: [required] },
      passwordRule('code'),
      this.sameTwice,
    ];
  }

  protected sameTwice: Control = {
    attr: 'password',
    // A function, because this object is built once with the page and a plain comparison would
    // keep its result from then. With "abc123" and "abc124" it gives false, which requiredTrue
    // turns down. The fault is marked at the repetition, and the mark also goes when the new
    // password is changed to match.
    value: () => this.getState('code') === this.getState('password'),
    checks: [Validators.requiredTrue],
    errors: { required: '两次输入的密码不一致！' },
  };

  check(): boolean {
    return this.passes(this.getControls());
  }

  sureChangePassword = async (): Promise<void> => {
    if (!this.check()) return;
    // Here the state's names are turned into those the request uses; swapping two of them would
    // send the wrong password as the old one.
    const { loginName, code, password } = this.store;
    await this.send('resetPasswordAction', {
      data: { OldPassword: loginName, NewPassword: code, ReNewPassword: password },
      // Looked up when called, so a subclass's own afterChange runs.
      callback: () => this.afterChange(),
    });
  };

  /**
   * Follows a successful change only if the effect calls back just then; send itself doesn't tell
   * success from failure.
   */
  protected afterChange(): void {
    toast.success('密码修改成功,请重新登录!', 1);
    void this.dispatch('logout');
    trackEvent(appStatisticsEvents.c_app_Myself_forgotPassword);
  }

  /**
   * Field 1 is the new password and 2 its repetition. Each has its own key, passwordType1 or
   * passwordType2, so one eye doesn't uncover the other field.
   */
  changePwd(field: 1 | 2): void {
    const type = `passwordType${field}` as const;
    this.inputData({ [type]: this.isMasked(field) ? PasswordInputType.text : PasswordInputType.password });
  }

  /**
   * Masked unless the state says text, so a field starts hidden while its key is unset.
   */
  private isMasked(field: 1 | 2): boolean {
    return this.getState(`passwordType${field}`) !== PasswordInputType.text;
  }

  /**
   * Draws either of the two new fields; the number ties the eye to the right key, and attr says
   * where the text is kept.
   */
  private renderNew(field: 1 | 2, attr: string, placeholder: string): ReactNode {
    return this.renderPassword({
      attr,
      placeholder,
      title: this.label,
      isMasked: this.isMasked(field),
      onEye: () => this.changePwd(field),
    });
  }

  override renderBody() {
    return (
      <>
        <div className="adm-list icon-labels">
          {this.renderText({
            attr: 'loginName',
            title: this.label,
            type: 'password',
            autoComplete: 'current-password',
            placeholder: '请输入旧密码',
          })}
          {this.renderNew(1, 'code', '请输入新密码')}
          {this.renderNew(2, 'password', '请输入确认密码')}
        </div>
        <p className="account-hint">提示：密码长度6-20位，数字、字母(区分大小写)或符号即可</p>
      </>
    );
  }

  override renderFooter() {
    return this.renderSubmit(this.submitText, this.sureChangePassword);
  }
}

export const Page = connectPage(BaseChangePasswordPage);
