/*
 * Binds a new mobile number to the account. The page loads the number bound so far, sends a code
 * to the new one against the login password, and then submits number and code. Once the send
 * reports success, the person is logged out. The hint and the area row are fixed text.
 */
import type { ReactNode } from 'react';
import type { CountdownButton } from '@/components/CountdownButton';
import { Foot } from '@/components/Foot';
import { jpushRemove } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type AccountMobileState, accountMobile } from '../models/accountMobile';
import { sendCode } from '../sendCode';
import { codeField, mobileField } from './fields';

/** Moves the account to another mobile number; the person then signs in anew. */
export class BaseChangeMobilePage extends FormPage<AccountMobileState> {
  static override namespace = accountMobile.namespace;
  override headerContent = '换绑手机';

  override componentDidMount(): void {
    void this.dispatch(accountMobile.getAccountMobile());
  }

  protected renderArea(): FormEntry {
    return {
      type: 'row',
      title: '国家和地区',
      children: <span className="placeholder">中国大陆 +86</span>,
    };
  }

  override getFields(): FormEntry[] {
    // The plain string is an entry too; until the number has loaded it ends after the colon.
    return [
      `已绑定手机号：${this.getState('Mobile') ?? ''}`,
      this.renderArea(),
      {
        type: 'password',
        title: '登录密码',
        attr: 'password',
        placeholder: '请输入密码',
        checks: [Validators.required],
        autoComplete: 'current-password',
      },
      mobileField('contactMobile', this.sendVerifyCode, { label: '手机号' }),
      codeField('code', { label: '验证码' }),
    ];
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    // Leaves out the code, which hasn't arrived yet, but keeps the password, since the request for
    // a code carries it along with the number.
    if (!this.check(this.getCheckData().filter(({ attr }) => attr !== 'code'))) return;
    const { contactMobile: mobile, password } = this.postData;
    void sendCode(start, () => this.dispatch(accountMobile.sendBindCode({ mobile, password })));
  };

  override async submit(): Promise<void> {
    const { contactMobile: mobile, code } = this.postData;
    // Taken before the send, so the comparison below uses the number that was bound until now. If
    // it is unknown, or equal to the one entered, isOwn is false; with a different known number it
    // is true.
    const known = this.getState('Mobile');
    const sent = await this.send(accountMobile.bindMobile({ mobile, code }), {
      context: '',
      creates: true,
      // Looks up the number just entered, to tell whether the change took hold.
      find: () => this.dispatch(accountMobile.find(mobile)),
      // The number that is bound already says nothing of a code that was refused.
      isOwn: !!known && known !== mobile,
      content: mobile,
      done: '手机换绑成功,请重新登录',
      leave: false,
    });
    // A send that comes back falsy leaves the person signed in and on the form.
    if (sent) this.logout();
  }

  logout(): void {
    // Push registration is removed before the logout is dispatched, as the user model's logout
    // does too.
    jpushRemove();
    void this.dispatch(accountMobile.logout());
  }

  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        <p className="account-hint">
          绑定手机号是您身份的重要凭证。当账号发生异常时，将会通过该手机号第一时间通知您，请谨慎操作！
        </p>
      </>
    );
  }

  override renderFooter(): ReactNode {
    return <Foot buttons={[{ text: '确定', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(BaseChangeMobilePage);
