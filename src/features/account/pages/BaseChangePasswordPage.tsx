/*
 * Changes a known password in three fields: old, new and repeated. The form checks that the last
 * two agree, submit renames the fields for the service, and a successful send leads to
 * afterChange, which signs the person out. Label, rule, button text and afterChange are protected,
 * so a subclass can alter them without rewriting the form.
 */
import type { ReactNode } from 'react';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { Field, FormCheckItem, FormEntry } from '@/shared/pages/formFields';
import { changepassword } from '../models/changepassword';
import { passwordChecks } from './fields';

const { required, requiredTrue } = Validators;

/** Changes the password of the person who is signed in, who then signs in anew. */
export class BaseChangePasswordPage extends FormPage {
  static override namespace = changepassword.namespace;
  override headerContent = '修改密码';
  override showheaderUnconstrained = true;
  protected submitText = '确认提交';
  protected label?: ReactNode;
  /** What the new password must be. */
  protected rule: Pick<Field, 'checks' | 'errors'> = passwordChecks;

  /** Whoever still has the first password can't turn back. */
  override get canGoBack(): boolean {
    // With type '1' in the route this is false whatever the parent says; any other or missing type
    // leaves the decision to the parent.
    return this.props.match?.params.type !== '1' && super.canGoBack;
  }

  override getFields(): FormEntry[] {
    const { label } = this;
    // The attrs don't say what they hold: loginName is the old password, code the new one and
    // password its repetition. getCheckData and submit depend on this mapping.
    return [
      {
        type: 'password',
        title: '旧密码',
        label,
        attr: 'loginName',
        checks: [required],
        autoComplete: 'current-password',
        hasEye: false,
      },
      { type: 'password', title: '新密码', label, attr: 'code', ...this.rule },
      { type: 'password', title: '确认密码', label, attr: 'password', checks: [required] },
    ];
  }

  override getCheckData(): FormCheckItem[] {
    // The comparison becomes a boolean that requiredTrue tests: "abc123" against "abc124" gives
    // false and shows the mismatch message. Two empty fields count as equal here, and the required
    // checks of the fields catch them instead.
    const { code, password } = this.postData;
    return [
      ...super.getCheckData(),
      {
        text: '确认密码',
        attr: 'password',
        value: code === password,
        checks: [requiredTrue],
        errors: { required: '两次输入的密码不一致！' },
      },
    ];
  }

  override async submit(): Promise<void> {
    // Turns the form's attrs into the names that the request uses; a field renamed in getFields
    // must be renamed here too.
    const { loginName: OldPassword, code: NewPassword, password: ReNewPassword } = this.postData;
    const sent = await this.send(
      changepassword.resetPasswordAction({ OldPassword, NewPassword, ReNewPassword }),
      {
        context: '',
        creates: true,
        // Looks for the change by the new password, the same value that content carries.
        find: () => this.dispatch(changepassword.find(NewPassword)),
        content: NewPassword,
        done: '密码修改成功,请重新登录!',
        leave: false,
      },
    );
    // Signing out after a failed change would throw the person off the form for nothing.
    if (sent) this.afterChange();
  }

  protected afterChange(): void {
    void this.dispatch(changepassword.logout());
    trackEvent(appStatisticsEvents.c_app_Myself_forgotPassword);
  }

  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        <p className="account-hint">提示：密码长度6-20位，数字、字母(区分大小写)或符号即可</p>
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: this.submitText, onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(BaseChangePasswordPage);
