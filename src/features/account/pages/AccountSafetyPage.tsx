/*
 * Shows the way to the password page and the switch for the gesture lock. The stored flag sets the
 * switch on mounting; after that the model's checked drives both the switch and the row that leads
 * to the gesture settings. Subclasses can swap the upper rows through renderLinks.
 */
import type { ReactNode } from 'react';
import { LinkRow } from '@/components/LinkRow';
import { SwitchRow } from '@/components/SwitchRow';
import { gesture, gestureState } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { GestureFlag, isGestureOn } from '../gestureFlag';
import { type AccountSafeState, accountsafe } from '../models/accountsafe';

/** The password, and the gesture lock of the shell. */
export class AccountSafetyPage extends PageBase<AccountSafeState> {
  static override namespace = accountsafe.namespace;
  override headerContent = '账号与安全';
  override showloading = false;

  override componentDidMount(): void {
    // When the lock is off nothing is written, and renderBody turns a missing value into false.
    if (isGestureOn()) this.inputData({ checked: true });
  }

  /** Switched on, it only shows the way to the page that sets a gesture. */
  change = (checked: boolean): void => {
    this.inputData({ checked });
    if (checked) return;
    // Switching off has two halves: the flag in gestureState and the call that tells the shell.
    // Switching on returns before both.
    gestureState.isGusture = GestureFlag.noiModify;
    void gesture(false);
  };

  protected renderLinks(): ReactNode {
    return <LinkRow onTap={() => this.goTo('changePassword')}>修改密码</LinkRow>;
  }

  override renderBody(): ReactNode {
    const checked = Boolean(this.getState('checked'));
    return (
      <div className="adm-list">
        {this.renderLinks()}
        <SwitchRow checked={checked} onChange={this.change}>
          手势密码
        </SwitchRow>
        {checked && <LinkRow onTap={() => this.goTo('gestures')}>手势设置</LinkRow>}
      </div>
    );
  }
}

export const Page = connectPage(AccountSafetyPage);
