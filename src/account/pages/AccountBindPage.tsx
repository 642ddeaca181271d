import deviceMobile from '@tabler/icons/outline/device-mobile.svg?raw';
import mail from '@tabler/icons/outline/mail.svg?raw';
import { CountdownButton } from '@/framework/components/CountdownButton';
import { Icon } from '@/framework/components/Icon';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import type { AccountBindState } from '../models/accountBindMobile';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage, type Control } from './AccountFormPage';

const { required, cellphone, maxLength, minLength } = Validators;

/** After a sign-in at another platform, whose account belongs to nobody here yet: says to whom it is to belong. */
export class AccountBindPage extends AccountFormPage<AccountBindState> {
  static override namespace = AccountNamespace.accountBindMobile;
  static ownState = [];
  override headerContent = '绑定账号';
  override showloading = true;
  private thirdType = this.getSearchParam('type');

  override componentDidMount(): void {
    void this.dispatch('user/cleanCurrentUser');
    void this.dispatch({
      type: 'checkThirdAccess',
      thirdcode: this.getSearchParam('thirdcode'),
      thirdType: this.thirdType,
    });
  }

  private phoneControl: Control = { attr: 'phoneNumber', name: '手机号码', checks: [required, cellphone] };

  loginNameValidator(): boolean {
    return this.passes([this.phoneControl]);
  }

  validator(): boolean {
    return this.passes([
      this.phoneControl,
      { attr: 'smsCode', name: '验证码', checks: [required, maxLength(4), minLength(4)] },
    ]);
  }

  sendVerifyCode = (start: CountdownButton['start']): void => {
    if (!this.loginNameValidator()) return;
    const data = { username: this.getState('phoneNumber') };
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
        {this.renderText({
          attr: 'phoneNumber',
          title: <Icon name="shouji01" svg={deviceMobile} />,
          placeholder: '请输入手机号',
          digits: 11,
          autoComplete: 'tel',
          extra: <CountdownButton content="获取验证码" start={this.sendVerifyCode} />,
        })}
        {this.renderText({
          attr: 'smsCode',
          title: <Icon name="xinfeng8" svg={mail} />,
          placeholder: '请输入短信验证码',
          digits: 4,
          autoComplete: 'one-time-code',
        })}
      </div>
    );
  }

  override renderFooter() {
    return this.renderSubmit('绑定', this.smsLoginAndBindThird);
  }
}

export const Page = connectPage(AccountBindPage);
