/*
 * Takes a mobile number, has `checkLoginMobile` judge it and goes on to the reset page only when
 * the answer is yes. The number moves on in the address, and the `pwd` state is cleared when this
 * page goes.
 */
import { Button } from 'antd-mobile';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import type { PageProps } from '@/framework/PageBase';
import { checkLoginMobile } from '../checkLoginMobile';
import type { PasswordResetState } from '../models/pwd';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { mobileCheck } from './checks';
import './login.css';

/** Whose password is forgotten. */
export class ForgetPasswordPage extends AccountFormPage<PasswordResetState> {
  static override namespace = AccountNamespace.pwd;
  override bodyClass = 'bg-white1';

  constructor(props: PageProps & ComponentProps<PasswordResetState>) {
    super(props);
    // Only shown beside the field: `next` passes on the bare number without it.
    this.inputData({ areacode: '+86' });
  }

  override componentWillUnmount(): void {
    void this.dispatch('clear');
  }

  private next = async (): Promise<void> => {
    if (!this.passes([mobileCheck('phonenumber')])) return;
    // `required` has refused an empty entry, so the `!` holds. Read once before the wait, so that
    // the number checked is also the one in the address.
    const mobile = this.getState('phonenumber')!;
    const isKnown = await checkLoginMobile(mobile);
    // The user may have left during the request; a late answer must not move them from where they
    // are now.
    if (isKnown && this.isOnTop()) this.jump(`changePassword/unAuth?phonenumber=${mobile}`);
  };

  override renderBody() {
    return (
      <div className="login-step">
        <h2 className="login-title">输入手机号码</h2>
        <div className="adm-list">
          {this.renderText({
            attr: 'phonenumber',
            title: <span className="areacode">{this.getState('areacode')}</span>,
            placeholder: '手机号码',
            digits: 11,
            autoComplete: 'tel-national',
            clearable: true,
          })}
        </div>
        <Button block color="primary" className="mt15" onClick={this.next}>
          下一步
        </Button>
      </div>
    );
  }
}

export const Page = connectPage(ForgetPasswordPage);
