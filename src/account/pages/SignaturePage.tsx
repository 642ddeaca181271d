import { createRef } from 'react';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { appStatisticsEvents, trackEvent } from '@/shared/analytics';
import { AttachImagePicker } from '@/shared/attachments/AttachImagePicker';
import type { ShownFile } from '@/shared/attachments/files';
import type { SignatureState } from '../models/signature';
import type { LoginUserEdit } from '../records';
import { AccountFormPage } from './AccountFormPage';
import { SignaturePad } from './SignaturePad';

/** Keeps one picture of the person's signature: written here, or chosen. */
export class SignaturePage extends AccountFormPage<SignatureState> {
  static override namespace = 'signature';
  static ownState = [];
  override headerContent = '手写签名';
  private picker = createRef<AttachImagePicker>();
  private pad = createRef<SignaturePad>();
  private written?: File;

  override componentDidMount(): void {
    void this.load();
  }

  private async load(): Promise<LoginUserEdit | undefined> {
    const callback = ({ Account }: LoginUserEdit) => void this.loadAttach(Account.ID);
    return this.dispatch({ type: 'getPersonInfoAction', callback }).catch(() => undefined);
  }

  private takePictures = (pictures: ShownFile[]): void => {
    this.inputData({ pictures });
    const [{ file } = {} as ShownFile] = pictures;
    if (file && file !== this.written) this.pad.current?.clear();
  };

  /** What has been written takes the place of the picture on show. */
  private async takeWritten(): Promise<void> {
    this.written = await this.pad.current?.toFile('手写签名.png');
    if (this.written) this.picker.current?.getAttachProvider().pick([this.written]);
  }

  private submit = async (): Promise<void> => {
    trackEvent(appStatisticsEvents.c_app_Myself_Sign_Submit);
    await this.takeWritten();
    const picture = this.getState('pictures')?.[0];
    if (!picture) {
      toast.fail('请上传手写签名', 1);
      return;
    }
    const info = this.getState('info') ?? (await this.load());
    if (!info) return;
    const [saved] = await Promise.allSettled([this.saveAttach(info.Account.ID)]);
    // The user may have given up a picture that did not get through.
    const hasArrived =
      saved.status === 'fulfilled' && picture.ID && this.getState('pictures')?.includes(picture);
    if (hasArrived && this.isOnTop()) {
      toast.success('提交成功', 2, () => this.isOnTop() && this.goBack());
    }
  };

  override renderBody() {
    return (
      <section className="card signature">
        <AttachImagePicker
          ref={this.picker}
          tableName="TQFlowSign"
          single
          multiple={false}
          fileSuccess={this.takePictures}
        />
        <SignaturePad ref={this.pad} onWriting={isWriting => this.props.wrap?.handleFreeze(isWriting)} />
      </section>
    );
  }

  override renderFooter() {
    return this.renderSubmit('提交', this.submit);
  }
}

export const Page = connectPage(SignaturePage);
