/*
 * Loads its data through accountinfo.initPage() instead of the base page's two requests and drops
 * the position card; editing is inherited.
 */
import { connectPage } from '@/framework/connectPage';
import { accountinfo } from '../models/accountinfo';
import { BasePersonalInfoPage } from './BasePersonalInfoPage';

export class PersonalInfoPage extends BasePersonalInfoPage {
  override getData(): void {
    void this.dispatch(accountinfo.initPage());
  }

  protected override renderPosition() {
    return null;
  }
}

export const Page = connectPage(PersonalInfoPage);
