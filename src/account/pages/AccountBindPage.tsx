/*
 * Binds an account from another platform to a mobile number. On mounting, the page dispatches the
 * clearing of the current user and a check of the code from the address; the person then types a
 * number, has a code sent, and submits both.
 */
import type { CountdownButton } from '@/components/CountdownButton';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import type { AccountBindState } from '../models/accountBindMobile';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { codeCheck, mobileCheck } from './checks';

/** After a sign-in at another platform, whose account belongs to nobody here yet: says to whom it is to belong. */
export class AccountBindPage extends AccountFormPage<AccountBindState> {
  static override namespace = AccountNamespace.accountBindMobile;
  static ownState = [];
  override headerContent = '绑定账号';
  override showloading = true;
  /**
   * Read once when the page is built, so the access check and the later binding name the same
   * platform type.
   */
  private thirdType = this.getSearchParam('type');

  override componentDidMount(): void {
    // Dispatched first but not waited for: the access check below starts without its result.
    void this.dispatch('user/cleanCurrentUser');
    void this.dispatch({
      type: 'checkThirdAccess',
      thirdcode: this.getSearchParam('thirdcode'),
      thirdType: this.thirdType,
    });
  }

  /**
   * Checks the number alone, because no code can be asked for at the time one is requested.
   */
  loginNameValidator(): boolean {
    return this.passes([mobileCheck('phoneNumber')]);
  }

  validator(): boolean {
    return this.passes([mobileCheck('phoneNumber'), codeCheck('smsCode')]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    if (!this.loginNameValidator()) return;
    const data = { username: this.getState('phoneNumber') };
    // The countdown's start function travels to the effect as delay; this page doesn't call it
    // itself.
    void this.dispatch({ type: 'accountBMsendVerifyCode', data, delay: start });
  };

  smsLoginAndBindThird = async (): Promise<void> => {
    if (!this.validator()) return;
    await this.send('smsLoginAndBindThird', {
      thirdType: this.thirdType,
      success: (text: string) => toast.success(text),
    });
  };

  override renderBody() {
    return (
      <div className="adm-list icon-labels">
        <h2 className="adm-list-header">
          绑定手机
          <p className="soft">为了您的账户安全请及时绑定手机</p>
        </h2>
        {this.renderMobile({ attr: 'phoneNumber', sendCode: this.sendVerifyCode })}
        {this.renderCode('smsCode')}
      </div>
    );
  }

  override renderFooter() {
    return this.renderSubmit('绑定', this.smsLoginAndBindThird);
  }
}

export const Page = connectPage(AccountBindPage);
