/*
 * Narrows `BasePersonalInfoPage`: the `initPage` effect brings the data, and no position is
 * rendered.
 */
import { connectPage } from '@/framework/connectPage';
import { BasePersonalInfoPage } from './BasePersonalInfoPage';

export class PersonalInfoPage extends BasePersonalInfoPage {
  override getData(): void {
    void this.dispatch('initPage');
  }

  protected override renderPosition() {
    return null;
  }
}

export const Page = connectPage(PersonalInfoPage);
