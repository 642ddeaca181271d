/*
 * Brings a drawn and a chosen signature together in one list of pictures and saves it under the
 * account's ID. The pad's drawing becomes a file that is handed to the picker, so both ways end in
 * `pictures`. The present signature is loaded on mount, and `submit` waits for that before it
 * saves.
 */
import { createRef } from 'react';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import type { ShownFile } from '@/components/attachments/files';
import { connectPage } from '@/framework/connectPage';
import { toastError } from '@/framework/loading';
import { toast } from '@/framework/toast';
import type { SignatureState } from '../models/signature';
import { AccountNamespace } from '../namespaces';
import { AccountFormPage } from './AccountFormPage';
import { SignaturePad } from './SignaturePad';

/** Keeps one picture of the person's signature: written here, or chosen. */
export class SignaturePage extends AccountFormPage<SignatureState> {
  static override namespace = AccountNamespace.signature;
  static ownState = [];
  override headerContent = '手写签名';
  private picker = createRef<AttachImagePicker>();
  private pad = createRef<SignaturePad>();
  /**
   * The last file made from the pad, by which `takePictures` tells a drawing from a chosen
   * picture.
   */
  private written?: File;
  private loading?: Promise<void>;

  override componentDidMount(): void {
    // A failure stays silent here because `submit` calls `load` again and reports it then.
    this.load().catch(() => {});
  }

  /** Another signature can take the place of the present one only when that is known. */
  private load(): Promise<void> {
    // Mount and submit share one promise, so a submit during loading starts no second request. A
    // failure empties the field for another try and is thrown on to whoever waits.
    this.loading ??= this.loadSignature().catch(failure => {
      this.loading = undefined;
      throw failure;
    });
    return this.loading;
  }

  private async loadSignature(): Promise<void> {
    await this.dispatch('getPersonInfoAction');
    // The ID comes from the `info` that the effect before it fetches, so the order matters.
    await this.loadAttach(this.getState('info')?.Account.ID);
  }

  private get picture(): ShownFile | undefined {
    return this.getState('pictures')?.[0];
  }

  private takePictures = (pictures: ShownFile[]): void => {
    this.inputData({ pictures });
    const [{ file } = {} as ShownFile] = pictures;
    // A chosen picture wipes the pad, or the next submit would put the old drawing in its place.
    // The drawing's own file must not wipe it. An empty list has no `file` and leaves the pad
    // alone.
    if (file && file !== this.written) this.pad.current?.clear();
  };

  /** What has been written takes the place of the picture on show. */
  private async takeWritten(): Promise<void> {
    this.written = await this.pad.current?.toFile('手写签名.png');
    if (this.written) this.picker.current?.getAttachProvider().pick([this.written]);
  }

  private submit = async (): Promise<void> => {
    trackEvent(appStatisticsEvents.c_app_Myself_Sign_Submit);
    // Comes before the check for a picture, so that a drawing alone is enough.
    await this.takeWritten();
    if (!this.picture) {
      toast.fail('请上传手写签名', 1);
      return;
    }
    try {
      // The save below also needs the account's ID, which this load fetches.
      await this.load();
    } catch (failure) {
      toastError(failure);
      return;
    }
    // Remembered for the comparison after the upload, during which the list can change.
    const { picture } = this;
    // `allSettled` turns a rejected save into a status, so the page just stays open.
    const [saved] = await Promise.allSettled([this.saveAttach(this.getState('info')?.Account.ID)]);
    // The user may have given up a picture that did not get through.
    const hasArrived = saved.status === 'fulfilled' && picture?.ID && picture === this.picture;
    if (hasArrived && this.isOnTop()) this.goBackAfter('提交成功', 2);
  };

  override renderBody() {
    return (
      <section className="card signature">
        <AttachImagePicker
          ref={this.picker}
          tableName="TQFlowSign"
          customType={1}
          anyCategory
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
