/*
 * Shows a main switch for notifications and, while it is on, one switch for each scene. The main
 * switch is kept in localStorage and passed on to the push bridge, so it is no part of the model
 * state. The scene switches are drawn from the model state and changed through the server. On iOS
 * the main switch is disabled, and a note points to the system settings.
 */
import type { ReactNode } from 'react';
import type { NotificationSceneItem } from '@/api/home/records';
import { SkeletonList } from '@/components/SkeletonList';
import { SwitchRow } from '@/components/SwitchRow';
import { jpush } from '@/framework/bridge';
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { PageBase } from '@/framework/PageBase';
import { toastError } from '@/framework/toastError';
import { getPlatform, PlatformType } from '@/framework/utils/host';
import { type SettingState, setting } from '../models/setting';
import './MessageSettingsPage.css';

/**
 * The entry holds '1' or '0'. A missing one reads as on, because isOn compares with '0' alone.
 */
const key = 'notificationStatus';

/** On until it is switched off. */
const isOn = (): boolean => localStorage.getItem(key) !== '0';

/** Which messages reach this phone. */
export class MessageSettingsPage extends PageBase<SettingState> {
  static override namespace = setting.namespace;
  override headerContent = '新消息设置';
  override showloading = false;

  override componentDidMount(): void {
    // Asked for whatever the main switch says, so the scenes need no request of their own when it
    // is turned on.
    void this.dispatch(setting.getAllSceneAction());
  }

  private turn = async (checked: boolean): Promise<void> => {
    // Stored before the refresh, because renderBody reads the choice back through isOn; the other
    // way round the old position would be drawn.
    localStorage.setItem(key, checked ? '1' : '0');
    jpush(checked);
    this.refresh();
  };

  /** The switch turns once the server has taken the choice. */
  async subscriptionClick({ ID, IsTake }: NotificationSceneItem): Promise<void> {
    // The scene still carries its state from before the tap, so a true IsTake means that it is to
    // be cancelled.
    const choose = IsTake ? setting.postCancelTake : setting.postTake;
    await this.dispatch(choose({ SceneIDs: [ID] })).catch(toastError);
  }

  renderHeaderContentItem(scene: NotificationSceneItem): ReactNode {
    return (
      <SwitchRow key={scene.ID} checked={scene.IsTake} onChange={() => this.subscriptionClick(scene)}>
        {scene.SceneName}
      </SwitchRow>
    );
  }

  renderScenes(): ReactNode {
    return this.renderPart(
      'scenes',
      scenes => scenes.map(scene => this.renderHeaderContentItem(scene)),
      <SkeletonList count={7} height={48} />,
    );
  }

  override renderBody(): ReactNode {
    const isIOS = getPlatform() === PlatformType.ios;
    return (
      <>
        <div className="adm-list">
          <SwitchRow
            checked={isOn()}
            disabled={isIOS}
            note={isIOS && '请到系统设置里设置'}
            onChange={checked => this.turn(checked).catch(toastError)}
          >
            接收新消息通知
          </SwitchRow>
        </div>
        {isOn() && (
          <section className="adm-list">
            <h2 className="adm-list-header">接收消息类型</h2>
            {this.renderScenes()}
          </section>
        )}
        <p className="soft message-hint">
          更改通知样式，请在设备的“设置"-”通知中心“-功能中，找到应用程序“
          {config.client.productName || 'Velnor'}
          ”进行修改。
        </p>
      </>
    );
  }
}

export const Page = connectPage(MessageSettingsPage);
