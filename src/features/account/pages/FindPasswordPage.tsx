/*
 * Takes a mobile number in a one-field form and carries it to the password page in the address.
 * With the footer off, the link in the header starts the submit.
 */
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { pwd } from '../models/pwd';
import { mobileChecks } from './fields';

/** The older page that asks whose password is forgotten. */
export class FindPasswordPage extends FormPage {
  static override namespace = pwd.namespace;
  override headerContent = '找回密码';
  override showFooter = false;

  override getFields(): FormEntry[] {
    return [
      '*填写注册时的手机号',
      { title: '手机号', attr: 'phonenumber', digits: 11, autoComplete: 'tel', ...mobileChecks },
    ];
  }

  override submit(): void {
    // PasswordResetPage looks for the number under this same parameter name, so the two must
    // change together.
    this.jump(`changePassword/unAuth?phonenumber=${this.postData.phonenumber}`);
  }

  override renderHeaderRight() {
    return (
      <Tap className="link" onClick={this.beforeSubmit}>
        下一步
      </Tap>
    );
  }
}

export const Page = connectPage(FindPasswordPage);
