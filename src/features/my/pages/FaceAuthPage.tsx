/*
 * Shows one account's access card, the state of its newest change request and what the viewer may
 * do about it. The card is loaded into the my model, and its request's Status steers the steps,
 * the rows and the footer. With isProcess in the address the page serves auditors, who pass or
 * reject a waiting request; without it the owner can go on to the change page, which gets the card
 * through the face model.
 */
import { Steps } from 'antd-mobile';
import type { ReactNode } from 'react';
import type { AccountFaceInfo } from '@/api/stock/records';
import { FaceChangeAuditStatus } from '@/api/workorder/records';
import type { DetailItem } from '@/components/DetailSections';
import { Foot } from '@/components/Foot';
import { picValidRemark } from '@/components/faces';
import { ZoomImage } from '@/components/ZoomImage';
import { connectPage } from '@/framework/connectPage';
import { base64PhotoSrc } from '@/framework/utils/texts';
import { currentUser, isMe } from '@/shared/currentUser';
import { AuditDetailPage, type Decision } from '@/shared/pages/AuditDetailPage';
import { face, faceChangeTable } from '../models/face';
import { isCertified, type MyState, my } from '../models/my';
import './FaceAuthPage.css';

const { Wait, Reject, Pass } = FaceChangeAuditStatus;

/** The access card and the face photo of an account. Its owner asks for changes here, and auditors decide on them. */
export class FaceAuthPage extends AuditDetailPage<MyState> {
  static override namespace = my.namespace;
  override headerContent = '人脸认证';
  override needs = ['humanFace'] as const;
  accountID: string = this.props.match?.params.AccountID;
  /**
   * The presence of the parameter counts, not its value: isProcess=false opens the auditors' view
   * as well.
   */
  isProcess = this.getSearchParam('isProcess') !== undefined;

  override load(): void {
    const callback = ({ FaceChange }: AccountFaceInfo) => {
      // Only an open request shows its attached photo. isOpen reads the status from the state, so
      // the card has to be stored there before this callback runs; an open status also means that
      // FaceChange exists.
      if (this.isOpen) void this.loadAttach(FaceChange!.ID);
    };
    void this.dispatch(my.getHumanFace(undefined, { AccountID: this.accountID, callback }));
  }

  private get status(): number | undefined {
    // Undefined until the card has arrived, and also when the account has no request.
    return this.getState('humanFace')?.FaceChange?.Status;
  }

  /** The newest request has not led to another photo. */
  private get isOpen(): boolean {
    return this.status === Wait || this.status === Reject;
  }

  override getDecisions(): Decision[] {
    // A request that has been decided offers no more decisions, and past this line FaceChange is
    // sure to exist.
    if (!this.isProcess || this.status !== Wait) return [];
    const { ID } = this.getState('humanFace')!.FaceChange!;
    return [
      {
        text: '驳回',
        asksWhy: '确认驳回？',
        // The effect adds CardNo and Type from the card in the state, so the decision itself
        // carries only the ID, the status and the reason.
        action: ReturnReason => my.faceChangeAudit({ ID, Status: Reject, ReturnReason }),
        done: '驳回成功',
      },
      {
        text: '通过',
        question: '确认审核通过？',
        action: () => my.faceChangeAudit({ ID, Status: Pass }),
        done: '审核通过成功',
        primary: true,
      },
    ];
  }

  /** The next page works on the card that is on show here. */
  private change = (): void => {
    // Comes before the navigation, so that the card is already in the face model when the next
    // page opens.
    void this.dispatch(face.input({ humanFace: this.getState('humanFace') }));
    this.goTo('faceChange');
  };

  renderSteps(card: AccountFaceInfo): ReactNode {
    const isRejected = this.status === Reject;
    // An open request stands at step 1 even if the card has a usable photo. Otherwise the photo
    // decides: one with IsValidPic -1 gives step 0 even after its request has passed, any other
    // gives step 2.
    return (
      <Steps className="card face-steps" current={this.isOpen ? 1 : isCertified(card) ? 2 : 0}>
        <Steps.Step title="未认证" />
        <Steps.Step title={isRejected ? '已驳回' : '待审核'} status={isRejected ? 'error' : undefined} />
        <Steps.Step title="已认证" />
      </Steps>
    );
  }

  private getRows(card: AccountFaceInfo): DetailItem[] {
    const { Company, MicrochipNum, FacePhoto, FaceChange } = card;
    // Stays empty without a photo, so that no image is drawn from missing data.
    const photo = FacePhoto && <ZoomImage src={base64PhotoSrc(FacePhoto)} />;
    const remark = picValidRemark(card);
    // While a request is open, the rows show its reason and the photo bound to it in place of the
    // card's own photo. The reason for a rejection comes last, and only after one.
    return [
      { label: '公司名称', value: Company },
      { label: '人员姓名', value: FaceChange?.Proposer || (isMe(this.accountID) && currentUser.name) },
      { label: '实体卡号', value: MicrochipNum },
      ...(this.isOpen
        ? [
            { label: '变更原因', value: FaceChange?.Remark },
            { label: '人脸照片', picProps: { tableName: faceChangeTable, customType: 0 } },
          ]
        : [{ label: '人脸照片', value: photo }]),
      ...(remark ? [{ label: '', value: remark }] : []),
      ...(this.status === Reject ? [{ label: '驳回原因', value: FaceChange?.ReturnReason }] : []),
    ];
  }

  override renderBody(): ReactNode {
    const card = this.getState('humanFace');
    return (
      card && (
        <>
          {this.renderSteps(card)}
          {this.renderCommonDetail([{ data: this.getRows(card) }])}
        </>
      )
    );
  }

  override renderFooter(): ReactNode {
    // Auditors get the footer of the base page, everyone else the button for a change, if there is
    // one.
    return this.isProcess ? super.renderFooter() : this.renderChange();
  }

  /** Only the owner of a card can ask for a change. */
  private renderChange(): ReactNode {
    const hasCard = this.getState('humanFace')?.CardNumber;
    // A waiting request blocks another one, while a rejected one can be sent again, under a
    // different label. Without a card number there is nothing to change.
    if (!isMe(this.accountID) || !hasCard || this.status === Wait) return null;
    const text = this.status === Reject ? '重新提交' : '人脸变更';
    return <Foot buttons={[{ text, onTap: this.change, primary: true }]} />;
  }
}

export const Page = connectPage(FaceAuthPage);
