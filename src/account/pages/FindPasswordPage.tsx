/*
 * Asks for a mobile number and hands it to the reset page in the address. The field stores its
 * text as `phonenumber` in the `pwd` state; the tap in the header checks it and jumps with it as a
 * query parameter.
 */
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import type { PasswordResetState } from '../models/pwd';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { mobileCheck } from './checks';
import '../models/pwd';

/** The older page that asks whose password is forgotten. */
export class FindPasswordPage extends AccountFormPage<PasswordResetState> {
  static override namespace = AccountNamespace.pwd;
  override headerContent = '找回密码';

  override componentDidMount(): void {
    // Starts with an empty field. The other reset pages work on the same namespace, so a number of
    // theirs could otherwise show up here.
    this.inputData({ phonenumber: undefined });
  }

  private next = (): void => {
    if (!this.passes([mobileCheck('phonenumber')])) return;
    this.jump(`changePassword/unAuth?phonenumber=${this.getState('phonenumber')}`);
  };

  override renderHeaderRight() {
    return (
      <Tap className="link" onClick={this.next}>
        下一步
      </Tap>
    );
  }

  override renderBody() {
    return (
      <div className="adm-list">
        <h2 className="adm-list-header">*填写注册时的手机号</h2>
        {this.renderText({ attr: 'phonenumber', placeholder: '请输入手机号', digits: 11 })}
      </div>
    );
  }
}

export const Page = connectPage(FindPasswordPage);
