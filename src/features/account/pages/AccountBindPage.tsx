/*
 * Ties an account from another platform to a mobile number. On mounting, the page clears the
 * current user and hands the platform's code to the model; the person then asks for an SMS code
 * and submits number and code together. The type from the address goes along with both the first
 * check and the final binding.
 */
import type { CountdownButton } from '@/components/CountdownButton';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type AccountBindState, accountBindMobile } from '../models/accountBindMobile';
import { user } from '../models/user';
import { sendCode } from '../sendCode';
import { codeField, mobileField } from './fields';

/** After a sign-in at another platform, whose account belongs to nobody here yet: says to whom it is to belong. */
export class AccountBindPage extends FormPage<AccountBindState> {
  static override namespace = accountBindMobile.namespace;
  override headerContent = '绑定账号';
  private thirdType = this.getSearchParam('type');

  override componentDidMount(): void {
    void this.dispatch(user.cleanCurrentUser());
    // A missing thirdcode becomes an empty string, so the request is still made.
    const code = this.getSearchParam('thirdcode') ?? '';
    void this.send(accountBindMobile.checkThirdAccess({ thirdType: this.thirdType, code }), { context: '' });
  }

  override getFields(): FormEntry[] {
    return [mobileField('phoneNumber', this.sendVerifyCode), codeField('smsCode')];
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    // Checks the number alone, because the SMS code can't be filled in before it has been sent. A
    // bad number ends here and no countdown begins.
    if (!this.check(this.getCheckData().filter(({ attr }) => attr === 'phoneNumber'))) return;
    const { phoneNumber } = this.postData;
    void sendCode(start, () => this.dispatch(accountBindMobile.accountBMsendVerifyCode(phoneNumber)));
  };

  override submit(): unknown {
    // The number goes out as username; thirdType says which platform the binding is for.
    const { phoneNumber: username, smsCode: code } = this.postData;
    return this.send(accountBindMobile.smsLoginAndBindThird({ thirdType: this.thirdType, username, code }), {
      context: '',
      done: '绑定成功',
      leave: false,
    });
  }

  override renderBody() {
    return (
      <>
        <header className="account-title">
          <h2 className="title">绑定手机</h2>
          <p className="soft">为了您的账户安全请及时绑定手机</p>
        </header>
        {super.renderBody()}
      </>
    );
  }

  override renderFooter() {
    return <Foot buttons={[{ text: '绑定', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(AccountBindPage);
