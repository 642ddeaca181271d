/*
 * Shows an account's access card, how far its newest change request has come, and the actions open
 * to whoever looks at it. The card is loaded into the state of the my model, and for an open
 * request the attachments follow. An auditor's decision goes through that model, which adds
 * details from the loaded card, and the page then goes back. An owner's change starts on another
 * page, which gets the card through the face model.
 */
import { Steps } from 'antd-mobile';
import type { ReactNode } from 'react';
import type { AccountFaceInfo } from '@/api/stock/records';
import { FaceChangeAuditStatus } from '@/api/workorder/records';
import { confirmDialog } from '@/components/asking';
import type { DetailItem } from '@/components/DetailSections';
import { Foot } from '@/components/Foot';
import { picValidRemark } from '@/components/faces';
import { RejectModal } from '@/components/RejectModal';
import { ZoomImage } from '@/components/ZoomImage';
import { connectPage } from '@/framework/connectPage';
import { base64PhotoSrc } from '@/framework/utils/texts';
import { mayOnlyLook } from '@/shared/currentUser';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { faceChangeTable } from '../models/face';
import type { FaceDecision, MyState } from '../models/my';
import '../models/my';
import './FaceAuthPage.css';

const { Wait, Reject, Pass } = FaceChangeAuditStatus;

interface FaceAuthState extends MyState {
  /** The auditor is asked why the change is rejected. */
  isRejecting?: boolean;
}

/** The access card and the face photo of an account. Its owner asks for changes here, and auditors decide on them. */
export class FaceAuthPage extends CommonDetailPage<FaceAuthState> {
  static override namespace = 'my';
  override headerContent = '人脸认证';
  /**
   * Undefined when the address names no account; the effect then loads the card of the userID in
   * localStorage.
   */
  accountID: string = this.props.match?.params.AccountID;
  /**
   * Whatever is not undefined counts, so the parameter's presence matters and not its value.
   */
  isProcess = this.getSearchParam('isProcess') !== undefined;

  override componentDidMount(): void {
    this.load();
  }

  protected override onReturn(): void {
    // The card is loaded again because a request may have been sent or changed on the page above.
    this.load();
  }

  load(): void {
    // The model puts the card into the state before it calls this, and isOpen reads the status
    // from there. An open status can only come from a FaceChange, so its ID is there to use.
    const callback = ({ FaceChange }: AccountFaceInfo) => {
      if (this.isOpen) void this.loadAttach(FaceChange!.ID);
    };
    void this.dispatch({ type: 'getHumanFace', AccountID: this.accountID, callback });
  }

  private get status(): number | undefined {
    // Undefined while no card is loaded or the card has no request; such a card counts as not
    // open.
    return this.getState('humanFace')?.FaceChange?.Status;
  }

  /** The newest request has not led to another photo. */
  private get isOpen(): boolean {
    return this.status === Wait || this.status === Reject;
  }

  private async decide(text: string, decision: Omit<FaceDecision, 'ID'>): Promise<void> {
    const { ID } = this.getState('humanFace')!.FaceChange!;
    // A failed decision is caught here as a settled result, so the page stays and the auditor can
    // try again. It goes back only after the server has accepted.
    const [answer] = await Promise.allSettled([this.dispatch('faceChangeAudit', { ID, ...decision })]);
    if (answer.status === 'fulfilled') this.goBackAfter(text);
  }

  pass = (): void => {
    void confirmDialog({
      text: '确认审核通过？',
      onOk: () => this.decide('审核通过成功', { Status: Pass }),
    });
  };

  /** The next page works on the card that is on show here. */
  private change = (): void => {
    // Must come before the move, so that the card is already in the face model when the next page
    // opens. That model is registered because importing faceChangeTable runs its module.
    void this.dispatch('face/input', { humanFace: this.getState('humanFace') });
    this.goTo('faceChange');
  };

  renderSteps(): ReactNode {
    const isRejected = this.status === Reject;
    // The steps count from 0, so an open request stands on the second one and everything else on
    // 已认证. A rejected request stays on the second step, retitled 已驳回 and marked as an error.
    return (
      <Steps className="card face-steps" current={this.isOpen ? 1 : 2}>
        <Steps.Step title="未认证" />
        <Steps.Step title={isRejected ? '已驳回' : '待审核'} status={isRejected ? 'error' : undefined} />
        <Steps.Step title="已认证" />
      </Steps>
    );
  }

  private getRows(face: AccountFaceInfo): DetailItem[] {
    const { Company, MicrochipNum, FacePhoto, FaceChange } = face;
    // The photo that the card has now, shown when no request is open. For an open request the row
    // shows the pictures bound to the request instead, found by its table name.
    const photo = FacePhoto && <ZoomImage src={base64PhotoSrc(FacePhoto)} />;
    const remark = picValidRemark(face);
    return [
      { label: '公司名称', value: Company },
      { label: '人员姓名', value: FaceChange?.Proposer || localStorage.getItem('userName') },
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
    const face = this.getState('humanFace');
    if (!face) return null;
    return (
      <>
        {this.renderSteps()}
        {this.renderCommonDetail([{ data: this.getRows(face) }])}
        <RejectModal
          visible={this.getState('isRejecting')}
          onClose={() => this.inputData({ isRejecting: false })}
          onOk={ReturnReason => this.decide('驳回成功', { Status: Reject, ReturnReason })}
        />
      </>
    );
  }

  override renderFooter(): ReactNode {
    const face = this.getState('humanFace');
    if (!face) return null;
    // The address decides first: with isProcess even the owner of the card gets the auditor's
    // buttons or none, but not the one for a change.
    return this.isProcess ? this.renderDecisions() : this.renderChange(face);
  }

  private renderDecisions(): ReactNode {
    // Only a waiting request can be decided, so the buttons are gone once it is passed or
    // rejected.
    if (this.status !== Wait || mayOnlyLook()) return null;
    return (
      <Foot
        buttons={[
          { text: '通过', onTap: this.pass, primary: true },
          { text: '驳回', onTap: () => this.inputData({ isRejecting: true }) },
        ]}
      />
    );
  }

  /** Only the owner of a card can ask for a change. */
  private renderChange({ CardNumber }: AccountFaceInfo): ReactNode {
    const isOwner = this.accountID === localStorage.getItem('userID');
    // A card without a number cannot be changed, and while one request waits no second one can be
    // started. After a rejection the button returns as 重新提交, otherwise it reads 人脸变更.
    if (!isOwner || !CardNumber || this.status === Wait) return null;
    const text = this.status === Reject ? '重新提交' : '人脸变更';
    return <Foot buttons={[{ text, onTap: this.change, primary: true }]} />;
  }
}

export const Page = connectPage(FaceAuthPage);
