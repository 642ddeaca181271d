/*
 * Asks for a mobile number, has checkLoginMobile confirm it and only then moves on to the password
 * page with the number in the address. The button in the body replaces the footer's.
 */
import { Button } from 'antd-mobile';
import { connectPage } from '@/framework/connectPage';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { checkLoginMobile } from '../checkLoginMobile';
import { pwd } from '../models/pwd';
import { mobileChecks } from './fields';
import './login.css';

/** Whose password is forgotten. */
export class ForgetPasswordPage extends FormPage {
  static override namespace = pwd.namespace;
  override bodyClass = 'bg-white1';
  override showFooter = false;

  override getFields(): FormEntry[] {
    return [
      {
        title: '手机号码',
        label: <span className="areacode">+86</span>,
        attr: 'phonenumber',
        placeholder: '手机号码',
        digits: 11,
        autoComplete: 'tel-national',
        ...mobileChecks,
      },
    ];
  }

  override async submit(): Promise<void> {
    // Taken before the wait, so the jump carries the number that was checked, even if the field
    // changes meanwhile.
    const { phonenumber } = this.postData;
    const isKnown = await checkLoginMobile(phonenumber);
    // The answer can come after the person has left; isOnTop keeps a late one from jumping away
    // from another page.
    if (isKnown && this.isOnTop()) this.jump(`changePassword/unAuth?phonenumber=${phonenumber}`);
  }

  override renderBody() {
    return (
      <div className="login-step">
        <h2 className="login-title">输入手机号码</h2>
        {super.renderBody()}
        <Button block color="primary" className="mt15" onClick={this.beforeSubmit}>
          下一步
        </Button>
      </div>
    );
  }
}

export const Page = connectPage(ForgetPasswordPage);
