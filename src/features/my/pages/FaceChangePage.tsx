/*
 * Lets the user hand in a new face photo, or ask for the old one to be removed, by way of a form.
 * On mounting, the face record from the state, or else the one that the model loads, is turned
 * into post data; until that has happened neither the fields nor the button are drawn. The fields
 * write into the same post data, and submitting sends it with wording that depends on whether a
 * photo is in it.
 */
import type { ReactNode } from 'react';
import type { AccountFaceInfo, AuthDataChange } from '@/api/stock/records';
import { AuthChangeType, FaceChangeAuditStatus } from '@/api/workorder/records';
import { FaceCollect } from '@/components/FaceCollect';
import { Foot } from '@/components/Foot';
import { connectPage } from '@/framework/connectPage';
import { currentUser } from '@/shared/currentUser';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { type FaceState, face } from '../models/face';

/** Asks for another face photo, or for the removal of the one that there is. */
export class FaceChangePage extends FormPage<FaceState> {
  static override namespace = face.namespace;
  static override ownState = ['humanFace'];
  override headerContent = '人脸变更申请';
  override needs = ['humanFace'] as const;

  override componentDidMount(): void {
    const humanFace = this.getState('humanFace');
    if (humanFace) this.fill(humanFace);
    else void this.dispatch(face.initPage(undefined, { callback: this.fill }));
  }

  /** A request that was made before is changed, not made again. */
  private fill = ({ Company, CardNumber, MicrochipNum, FaceChange }: AccountFaceInfo): void => {
    // FacePhoto is not set here, so a submit without a newly taken photo is worded as a removal.
    this.inputPostData({
      ID: FaceChange?.ID,
      Type: AuthChangeType.FaceChange,
      Status: FaceChangeAuditStatus.Wait,
      CompName: Company,
      Proposer: currentUser.name,
      ProposerID: currentUser.id,
      CardNo: CardNumber,
      MicrochipNum,
      Remark: FaceChange?.Remark,
      NoAudit: true,
    });
  };

  /**
   * Looks for the key and not for its value: an empty card number still counts as filled.
   */
  private get isFilled(): boolean {
    return 'CardNo' in this.postData;
  }

  override getFields(): FormEntry<keyof AuthDataChange>[] {
    // Of the photo only the part after the marker is kept: 'data:image/jpeg;base64,abc' becomes
    // 'abc'. Without a photo the optional chain gives undefined, which submit reads as a removal.
    return [
      { type: 'readonly', title: '公司名称', valueAttr: 'CompName' },
      { type: 'readonly', title: '人员姓名', valueAttr: 'Proposer' },
      { type: 'readonly', title: '实体卡号', valueAttr: 'MicrochipNum' },
      { type: 'textarea', title: '变更原因', attr: 'Remark', required: true },
      <FaceCollect
        key="face"
        imgChange={photo => this.inputPostData({ FacePhoto: photo?.split('base64,')[1] })}
      />,
    ];
  }

  override submit(): unknown {
    const data = this.postData as AuthDataChange;
    const done = data.FacePhoto ? '提交成功' : '删除成功';
    // A falsy outcome skips finish; 'underWay' adds to the message that the photo is still being
    // uploaded.
    return this.send(face.submit(data), {
      question: data.FacePhoto ? '确认提交人脸变更申请？' : '当前未上传人脸，确认删除人脸照片？',
      creates: true,
      find: () => this.dispatch(face.resume(data)),
      content: data,
      // When the photo was refused, the user has been told why.
      after: isTaken => isTaken && this.finish(isTaken === 'underWay' ? `${done}，照片上传中` : done),
    });
  }

  override renderBody(): ReactNode {
    return this.isFilled && super.renderBody();
  }

  override renderFooter(): ReactNode {
    return this.isFilled && <Foot buttons={[{ text: '提交', onTap: this.beforeSubmit, primary: true }]} />;
  }
}

export const Page = connectPage(FaceChangePage);
