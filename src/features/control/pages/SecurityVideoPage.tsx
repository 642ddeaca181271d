/*
 * Lists the cameras and opens one in a popup. A tap sends the preview effect, which puts the
 * camera and its stream address into the model's state; the popup is drawn from there. From the
 * popup the user can watch, start a work order or go on to the recordings, which are played on
 * another page.
 */
import cctv from '@tabler/icons/outline/device-cctv.svg?raw';
import play from '@tabler/icons/outline/player-play.svg?raw';
import type { ReactNode } from 'react';
import type { CameraItem } from '@/api/control/records';
import { Popup } from '@/components/Popup';
import { Tap } from '@/components/Tap';
import '@/components/rows.css';
import { isSimulated, openUrlAPP } from '@/framework/bridge';
import { config } from '@/framework/config';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type SecurityVideoState, securityVideo } from '../models/securityVideo';
import { LivePlayer } from './LivePlayer';
import './video.css';

/** Keeps nobody from opening a camera: servers differ in what they mean by it, and an offline one has recordings. */
const isOnline = ({ IsOnline }: CameraItem): boolean => IsOnline !== false;

/** The cameras of the park, with their live pictures. */
export class SecurityVideoPage extends SearchListPage<SecurityVideoState> {
  static override namespace = securityVideo.namespace;
  static ownState = [];
  override headerContent = '安防视频';
  override bodyClass = 'container-no-white row-list';

  /**
   * Renders nothing itself: the effect sets curItem and showModal, and renderModal follows them.
   */
  private open(camera: CameraItem): void {
    void this.send(securityVideo.getVideoPreview(camera));
  }

  /**
   * curItem stays in the state, so the popup keeps its camera while it closes.
   */
  closeModal = (): void => this.inputData({ showModal: false });

  private report = (): void => {
    // showModal lives in the model's state, so it is lowered before leaving; otherwise the popup
    // could still be open on return.
    this.closeModal();
    this.goTo('create/shijgd');
  };

  /** The recording has a web view of its own, which the shell opens; a plain browser stays in this one. */
  private playBack = async ({ OriginalDeviceID, EquipmentName }: CameraItem): Promise<void> => {
    // VideoPlaybackPage reads these two parameters under the same names. URLSearchParams encodes
    // them, and a missing name becomes an empty text, as it would otherwise be sent as the word
    // "undefined".
    const address = `h5Playback?${new URLSearchParams({ OriginalDeviceID, EquipmentName: EquipmentName ?? '' })}`;
    const { h5Url } = config.server;
    // Without a configured h5Url, or on localhost, the playback is a route of this app.
    if (!h5Url || location.hostname === 'localhost') this.goTo(`/workorderH5/${address}`);
    else if (isSimulated(await openUrlAPP(h5Url + address))) location.assign(h5Url + address);
  };

  override renderHeadBody(): ReactNode {
    return this.renderSearch({ placeholder: '搜索视频设备' });
  }

  override renderItemsContent(camera: CameraItem): ReactNode {
    // Changes the look alone: a camera with IsOnline false is marked off but can still be tapped,
    // and one without the field counts as online.
    const isOn = isOnline(camera);
    return (
      <Tap className={`adm-list-item row ${isOn ? '' : 'off'}`} onClick={() => this.open(camera)}>
        <div className="adm-list-item-content">
          <Icon name="jiankong1" svg={cctv} className={isOn ? 'iconoa' : ''} />
          <div className="adm-list-item-content-main">{camera.EquipmentName}</div>
          <Icon name="bofang" svg={play} />
        </div>
      </Tap>
    );
  }

  renderModal(): ReactNode {
    // Undefined until a camera has been opened; the popup then has a general name and no content.
    // A camera without a url still gets its buttons, just no player, so recordings and reports
    // stay within reach.
    const camera = this.getState('curItem');
    return (
      <Popup
        name={camera?.EquipmentName ?? '实时画面'}
        visible={this.getState('showModal')}
        className="video-sheet"
        onClose={this.closeModal}
      >
        {camera && (
          <>
            <h2 className="title">{camera.EquipmentName}</h2>
            {camera.url && <LivePlayer url={camera.url} />}
            <button
              type="button"
              className="adm-button adm-button-primary adm-button-block"
              onClick={this.report}
            >
              创建事件工单
            </button>
            <div className="buttons">
              <button
                type="button"
                className="adm-button adm-button-block"
                onClick={() => void this.playBack(camera)}
              >
                查看回放
              </button>
              <button type="button" className="adm-button adm-button-block" onClick={this.closeModal}>
                关闭
              </button>
            </div>
          </>
        )}
      </Popup>
    );
  }

  /**
   * The popup stands beside the list, not in a row, because one popup serves all cameras through
   * curItem.
   */
  override renderBody(): ReactNode {
    return (
      <>
        {super.renderBody()}
        {this.renderModal()}
      </>
    );
  }
}

export const Page = connectPage(SecurityVideoPage);
