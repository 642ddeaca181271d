/*
 * Gives PasswordResetPage the look of the login steps and another event to report. Its body
 * renders the fields directly, so the parent's hint does not appear beside its own; checks and
 * sending are inherited.
 */
import { connectPage } from '@/framework/connectPage';
import { PasswordResetPage } from './PasswordResetPage';
import './login.css';

/** The new password, on the way from the login page. */
export class ResetPasswordPage extends PasswordResetPage {
  override bodyClass = 'bg-white1';
  protected override event = { eventid: 'changePassword', eventLabel: '修改密码' };

  override renderBody() {
    return (
      <div className="login-step">
        {this.renderFields(this.getFields())}
        <p className="soft">提示：密码长度6-20位，数字、字母(区分大小写)或符号即可</p>
      </div>
    );
  }
}

export const Page = connectPage(ResetPasswordPage);
