/*
 * The about page for edition 2: its version label depends on envFlag, it offers no sharing, and
 * each tap checks for a version without the base page's delay.
 */
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { BaseAboutPage, checkVersion } from './BaseAboutPage';

const { envFlag } = config.client;

export class AboutPage extends BaseAboutPage {
  override showloading = false;
  protected override edition = 2;
  /**
   * 1 gives the first label, any other truthy value the second, and 0 or nothing the third.
   */
  protected override versionTitle = envFlag === 1 ? '正式版' : envFlag ? '预发版' : '测试版';
  protected override check = checkVersion;

  protected override renderShare() {
    return null;
  }
}

export const Page = connectPage(AboutPage);
