/*
 * Extends the safety page with rows for the mobile number and social accounts, and with an image
 * picker below. It replaces the upper rows by overriding renderLinks, while the gesture switch and
 * its handling stay with the parent. The number beside its row comes from the model, which is
 * asked for the current user on mounting.
 */
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import { LinkRow } from '@/components/LinkRow';
import { connectPage } from '@/framework/connectPage';
import { accountsafe } from '../models/accountsafe';
import { AccountSafetyPage } from './AccountSafetyPage';

/** Also leads to the mobile number and to the accounts at other platforms. */
export class BaseAccountSafetyPage extends AccountSafetyPage {
  override componentDidMount(): void {
    trackEvent(appStatisticsEvents.c_app_Myself_AaccountAndSecurity);
    // Has to stay: the parent's version sets the gesture switch from the stored flag.
    super.componentDidMount();
    void this.dispatch(accountsafe.getCurrentUser());
  }

  private openSocial = (): void => {
    trackEvent(appStatisticsEvents.c_app_Myself_Social);
    this.goTo('social');
  };

  protected override renderLinks() {
    // Takes the place of the parent's single row; the password now goes by way of
    // changePassword/Auth.
    return (
      <>
        <LinkRow extra={this.getState('Mobile')} onTap={() => this.goTo('changeMobile')}>
          换绑手机
        </LinkRow>
        <LinkRow extra="修改" onTap={() => this.goTo('changePassword/Auth')}>
          登录密码
        </LinkRow>
        <LinkRow onTap={this.openSocial}>社交账号</LinkRow>
      </>
    );
  }

  override renderBody() {
    return (
      <>
        {super.renderBody()}
        <section className="card">
          <AttachImagePicker
            tableName="TQServiceOrder"
            customType={0}
            fileNumLimit={2}
            fileSizeLimit={14500}
          />
        </section>
      </>
    );
  }
}

export const Page = connectPage(BaseAccountSafetyPage);
