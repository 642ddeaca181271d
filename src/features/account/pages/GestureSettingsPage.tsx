/*
 * Switches the gesture on or off and, while it is on, offers a row that leads to changing it. The
 * switch reads the model's state, which is filled from the stored flag on mount.
 */
import { LinkRow } from '@/components/LinkRow';
import { SwitchRow } from '@/components/SwitchRow';
import { gesture, gestureState, modifyGusture } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { GestureFlag, isGestureOn } from '../gestureFlag';
import { type GestureState, gestures } from '../models/gestures';

export class GestureSettingsPage extends PageBase<GestureState> {
  static override namespace = gestures.namespace;
  override headerContent = '手势设置';
  override showloading = false;

  override componentDidMount(): void {
    this.inputData({ checked: isGestureOn() });
  }

  change = (checked: boolean): void => {
    // The switch moves at once; the shared flag and the bridge call follow, and the bridge's
    // answer is not awaited.
    this.inputData({ checked });
    gestureState.isGusture = checked ? GestureFlag.Modify : GestureFlag.noiModify;
    void gesture(checked);
  };

  override renderBody() {
    // Until componentDidMount has set it, the value may be undefined, which counts as off.
    const checked = Boolean(this.getState('checked'));
    return (
      <div className="adm-list">
        <SwitchRow checked={checked} onChange={this.change}>
          显示手势轨迹
        </SwitchRow>
        {checked && <LinkRow onTap={() => void modifyGusture()}>修改手势密码</LinkRow>}
      </div>
    );
  }
}

export const Page = connectPage(GestureSettingsPage);
