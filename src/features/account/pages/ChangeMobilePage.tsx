/*
 * Runs the base page's mount work only if isAuth() holds, otherwise jumps to /login; the area part
 * renders nothing.
 */
import { connectPage } from '@/framework/connectPage';
import { BaseChangeMobilePage } from './BaseChangeMobilePage';

export class ChangeMobilePage extends BaseChangeMobilePage {
  override componentDidMount(): void {
    if (this.isAuth()) super.componentDidMount();
    else this.jump('/login');
  }

  protected override renderArea() {
    return null;
  }
}

export const Page = connectPage(ChangeMobilePage);
