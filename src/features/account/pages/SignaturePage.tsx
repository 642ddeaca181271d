/*
 * Lets a person write a signature on the pad or choose a picture, and saves one of them as an
 * attachment of the account. Both ways end in the picker: on submit the drawing becomes a file and
 * is picked like any other, so pictures in the state is what gets saved. The present signature is
 * loaded on mount, and submit waits for that load before it saves.
 */
import { createRef } from 'react';
import { appStatisticsEvents, trackEvent } from '@/api/analytics/analytics';
import { AttachImagePicker } from '@/components/attachments/AttachImagePicker';
import type { ShownFile } from '@/components/attachments/files';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { FormPage } from '@/shared/pages/FormPage';
import { type SignatureState, signature } from '../models/signature';
import { SignaturePad } from './SignaturePad';

/** Keeps one picture of the person's signature: written here, or chosen. */
export class SignaturePage extends FormPage<SignatureState> {
  static override namespace = signature.namespace;
  override headerContent = '手写签名';
  override bodyClass = 'signing';
  override showloadingContent = '上传中...';
  private picker = createRef<AttachImagePicker>();
  private pad = createRef<SignaturePad>();
  private written?: File;
  private loading?: Promise<void>;

  override componentDidMount(): void {
    // A failure stays silent here, since submit calls load again and reports what goes wrong then.
    this.load().catch(() => {});
  }

  /** Loads the present signature: it can be replaced only when it is known. */
  private load(): Promise<void> {
    // Calls share one running or finished load. After a failure the field is emptied, so the next
    // call starts anew, while the present caller still gets the error.
    this.loading ??= this.loadSignature().catch(failure => {
      this.loading = undefined;
      throw failure;
    });
    return this.loading;
  }

  private async loadSignature(): Promise<void> {
    await this.dispatch(signature.getPersonInfoAction());
    // The account's ID is known only after the request above, so the two cannot run side by side.
    await this.loadAttach(this.getState('info')?.Account.ID);
  }

  private get picture(): ShownFile | undefined {
    return this.getState('pictures')?.[0];
  }

  private takePictures = (pictures: ShownFile[]): void => {
    this.inputData({ pictures });
    // An empty list gives an empty object, hence no file, and the pad is left alone.
    const [{ file } = {} as ShownFile] = pictures;
    // A chosen file clears the drawing, or submit would put the drawing in its place. The pad's
    // own file is recognised by identity and keeps it.
    if (file && file !== this.written) this.pad.current?.clear();
  };

  /** What has been written takes the place of the picture on show. */
  private async takeWritten(): Promise<void> {
    // written must be set before pick, because takePictures compares against it. An empty pad
    // gives undefined, and the chosen picture stays.
    this.written = await this.pad.current?.toFile('手写签名.png');
    if (this.written) this.picker.current?.getAttachProvider().pick([this.written]);
  }

  override async submit(): Promise<void> {
    trackEvent(appStatisticsEvents.c_app_Myself_Sign_Submit);
    await this.takeWritten();
    if (!this.picture) {
      toast.fail('请上传手写签名', 1);
      return;
    }
    void this.dispatch(signature.showLoading());
    try {
      await this.load();
      if ((await this.save()) && this.isOnTop()) this.goBackAfter('提交成功', 2);
    } catch (failure) {
      toastError(failure);
    } finally {
      void this.dispatch(signature.hideLoading());
    }
  }

  /** Answers whether the signature has arrived: the user may have given up a picture that did not get through. */
  private async save(): Promise<boolean> {
    // Held from before the wait, to compare afterwards. The answer is true only if the save
    // succeeded, this picture has an ID by then and no other has replaced it.
    const { picture } = this;
    // allSettled turns a rejection into the answer false, so submit's catch does not see it.
    const [saved] = await Promise.allSettled([this.saveAttach(this.getState('info')?.Account.ID)]);
    return saved.status === 'fulfilled' && !!picture?.ID && picture === this.picture;
  }

  override renderBody() {
    return (
      <>
        <section className="card">
          <SignaturePad ref={this.pad} onWriting={isWriting => this.props.wrap?.handleFreeze(isWriting)} />
        </section>
        <section className="card or-picture">
          或选择签名图片
          <AttachImagePicker
            ref={this.picker}
            tableName="TQFlowSign"
            customType={1}
            anyCategory
            single
            multiple={false}
            fileSuccess={this.takePictures}
          />
        </section>
      </>
    );
  }

  override renderFooter() {
    return <Foot buttons={[{ text: '提交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(SignaturePage);
