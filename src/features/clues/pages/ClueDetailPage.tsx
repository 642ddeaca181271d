import ban from '@tabler/icons/outline/ban.svg?raw';
import briefcase from '@tabler/icons/outline/briefcase.svg?raw';
import edit from '@tabler/icons/outline/edit.svg?raw';
import scan from '@tabler/icons/outline/scan.svg?raw';
import userPlus from '@tabler/icons/outline/user-plus.svg?raw';
import userShare from '@tabler/icons/outline/user-share.svg?raw';
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import {
  AllotType,
  type Clue,
  ClueStatus,
  type ClueTrace,
  clueStatusText,
  LinkmanKind,
  type RoleUser,
} from '@/api/clues/records';
import { AddMenu } from '@/components/AddMenu';
import { confirmDialog } from '@/components/asking';
import { Foot } from '@/components/Foot';
import { Labels } from '@/components/Labels';
import { PassingText } from '@/components/MarqueeText';
import { ReasonModal } from '@/components/ReasonModal';
import { RecordHead } from '@/components/RecordHead';
import { Tabs } from '@/components/Tabs';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { isRefusal } from '@/framework/http/failures';
import { formatToday } from '@/framework/utils/dates';
import { ContactPersonList } from '@/shared/ContactPersonList';
import { Page as AllotPersonPicker } from '@/shared/choosers/AllotPersonPicker';
import { longestText } from '@/shared/followUps/DictatedText';
import { addressOf, type FollowUp, type FollowUpThread } from '@/shared/followUps/followUps';
import { TalkPage } from '@/shared/followUps/TalkPage';
import { Timeline } from '@/shared/followUps/Timeline';
import { afterScan } from '@/shared/scanCard';
import { threadsOf } from '../clueTalk';
import { type ClueDetailState, clueDetail } from '../models/clueDetail';
import { clues } from '../models/clues';
import { cluesChose } from '../models/cluesChose';
import './Clue.css';

const { FOLLOWIN, CONVERTED, INVALIDATED } = ClueStatus;
const statusClasses: Partial<Record<number, string>> = {
  [FOLLOWIN]: 'back-3',
  [CONVERTED]: 'back-2',
  [INVALIDATED]: 'back-1',
};
const tabs = ['跟踪记录', '基本信息', '联系人'].map((title, key) => ({ key, title }));

/** One clue: what has been done about it, what is known, and whom to talk to. */
export class ClueDetailPage extends TalkPage<ClueDetailState, ClueTrace> {
  static override namespace = clueDetail.namespace;
  override headerContent = '线索详情';
  override needs = ['clueDetail'] as const;
  override id: string = this.props.match!.params.clueID;
  private readonly isFromPool = !!this.getSearchParam('ispool');
  private readonly isToAllot = !!this.getSearchParam('isallot');

  protected override readonly talkTexts = {
    add: '请输入跟踪记录',
    answer: '请输入跟踪记录回复',
    answerTo: '请输入回复',
    none: '请输入跟踪记录',
    nothingToAnswer: '当前线索暂无跟踪记录，无法进行回复!',
    nobodyToAnswer: '当前线索负责人未添加跟踪记录，您无法回复!',
    missing: '跟踪记录回复必填。',
  };

  override componentDidMount(): void {
    this.loadAll();
    void this.dispatch(clueDetail.IsMerchantsStaff());
    if (this.isFromPool) void this.dispatch(clueDetail.getClueConfig());
  }

  protected override onReturn(): void {
    this.loadAll();
  }

  private loadAll = (): void => {
    this.reload();
    void this.dispatch(clueDetail.getContact(this.id));
    void this.loadAttach(this.id);
  };

  protected override reload = (): void => {
    void this.dispatch(clueDetail.getClueDetail(this.id));
  };

  private get clue(): Clue {
    return this.getState('clueDetail')!.Clue;
  }

  private get isManager(): boolean {
    return !!this.getState('isMerchantsStaff');
  }

  /** It has been voided, or become a project. */
  private get isOver(): boolean {
    return [INVALIDATED, CONVERTED].includes(this.clue.Status);
  }

  private get tab(): number {
    return this.getState('tabnumber');
  }

  // ---- Whose clue it is, and how it stands ----

  private renderReason(): ReactNode {
    return (
      <div className="reason">
        作废原因：
        <PassingText text={this.getState('clueDetail')!.ProcessLog || '暂无原因'} />
      </div>
    );
  }

  override renderHeadBody(): ReactNode {
    if (!this.getState('clueDetail')) return null;
    const { Status, FullName, Mobile, IndustryCategory, Source, Operator, ProjectObject } = this.clue;
    return (
      <>
        <RecordHead
          title={
            <>
              <span className={statusClasses[Status] ?? 'back-0'}>[ {clueStatusText(Status)} ]</span>
              <span className="name">{FullName}</span>
              {Mobile && `(${Mobile})`}
            </>
          }
        >
          <Labels labels={[IndustryCategory, Source, this.isManager && !this.isInCharge() && Operator]} />
          {Status === CONVERTED && ProjectObject && (
            <Tap className="link" onClick={() => this.goTo(`projectdetails/${ProjectObject.ID}`)}>
              {ProjectObject.ProjectName}
            </Tap>
          )}
          {Status === INVALIDATED && this.renderReason()}
        </RecordHead>
        <Tabs
          hasSwipe
          tabs={tabs}
          open={this.tab}
          onOpen={key => this.inputData({ tabnumber: Number(key) })}
        />
      </>
    );
  }

  // ---- 跟踪记录 ----

  protected override getThreads(): FollowUpThread<ClueTrace>[] {
    const detail = this.getState('clueDetail');
    return detail ? threadsOf(detail) : [];
  }

  protected override isInCharge(): boolean {
    return isMe(Number(this.clue.OperatorID));
  }

  protected override addFollowUp(): void {
    const { ID, FullName = '' } = this.clue;
    this.goTo(`addCluesTrack?clueID=${ID}&clueFullName=${encodeURIComponent(FullName)}`);
  }

  protected override write(text: string, to: FollowUp) {
    return clueDetail.quickAddTrack({
      ClueID: this.clue.ID,
      Title: text,
      Summary: text,
      Layer: 2,
      ...addressOf(to),
      TraceDate: formatToday('yyyy-MM-dd hh:mm'),
    });
  }

  protected override say(recording: File, to?: FollowUp) {
    const fields = { ClueID: this.clue.ID, ...(to && { Layer: 2, ...addressOf(to) }) };
    return clueDetail.startRecord({ recording, fields });
  }

  private edit = ({ record }: FollowUp<ClueTrace>): void => {
    this.inputData({ editTrackData: record, editmodel: true });
  };

  /** Whoever wrote a follow-up may change it; a manager says what to do about those of others. */
  private open = (thread: FollowUpThread<ClueTrace>) => {
    if (isMe(thread.authorID)) return { onTap: () => this.edit(thread), isEdit: true };
    if (!this.isManager) return undefined;
    const instruct = () => {
      const { ID, FullName = '' } = this.clue;
      void this.dispatch(cluesChose.input({ instructItem: thread.record, editeTrackingName: FullName }));
      this.goTo(`addCluesTrack?isEdit=true&clueID=${ID}&traceID=${thread.ID}`);
    };
    return { onTap: instruct };
  };

  private renderFollowUps(): ReactNode {
    const threads = this.getThreads();
    if (!threads.length) return <NoData />;
    const canChange = !this.isOver;
    return (
      <Timeline
        threads={threads}
        open={this.open}
        edit={reply => (canChange && isMe(reply.authorID) ? () => this.edit(reply) : undefined)}
        canAnswer={reply => canChange && !isMe(reply.authorID)}
        answered={this.getState('replyItem')?.ID}
        onAnswer={this.answer}
        moreText={count => `点击查看更多(${count})>>`}
        onMore={({ ID }, index) => this.goTo(`trackingdetails/${ID}/${index}?Status=${this.clue.Status}`)}
      />
    );
  }

  protected override getTalkMenu() {
    if (!this.isInCharge()) return [];
    const isFollowedUp = this.clue.Status === FOLLOWIN;
    return [
      ...(isFollowedUp ? [{ text: '项目立项', svg: briefcase, onTap: this.makeProject }] : []),
      { text: '作废', svg: ban, onTap: () => this.inputData({ remarkType: INVALIDATED }) },
      { text: '编辑', svg: edit, onTap: () => this.goTo(`editClue/${this.id}`) },
      ...(this.isManager ? [{ text: '分配', svg: userShare, onTap: this.allot }] : []),
    ];
  }

  private makeProject = async (): Promise<void> => {
    if (await confirmDialog({ title: '项目立项', text: '确认要对该线索进行项目立项操作？', ok: '确认' }))
      this.goTo('addProject');
  };

  // ---- 基本信息, 联系人 ----

  private renderFacts(): ReactNode {
    const { ID, CompanyName, ParkName, IndustryCategory, Operator, Source, Referee, Remark } = this.clue;
    return this.renderCommonDetail([
      {
        data: [
          { label: '公司', value: CompanyName },
          { label: '所属园区', value: ParkName },
          { label: '所属产业', value: IndustryCategory },
          { label: '负责人', value: Operator },
          { label: '线索来源', value: Source },
          { label: '推荐人', value: Referee },
          { label: '线索描述', value: Remark },
          { label: '名片', picProps: { tableName: 'TQClue', tableId: ID } },
        ],
      },
    ]);
  }

  private renderContacts(): ReactNode {
    return this.renderPart('contacts', people => (
      <ContactPersonList
        people={people}
        isInCharge={this.isInCharge()}
        onTap={id => this.goTo(`contactOtherDetail/${id}`)}
        onCall={(id, call) => this.send(clueDetail.getContactDetail(id), { after: call })}
      />
    ));
  }

  override renderBody(): ReactNode {
    if (!this.getState('clueDetail')) return null;
    return [this.renderFollowUps, this.renderFacts, this.renderContacts][this.tab].call(this);
  }

  private scan = () =>
    this.send(clues.scanclick(), { after: afterScan(() => this.goTo('cluesSweepcodeCard/2')) });

  // ---- What can be done with the clue ----

  private allot = (): void => {
    this.inputData({ showAllot: true });
  };

  private endAllot = (isDone?: true): void => {
    this.inputData({ showAllot: false });
    if (this.isToAllot && !isDone) this.goBack();
  };

  private grab = () => {
    const { ID } = this.clue;
    return this.send(clues.loot(ID), {
      creates: true,
      find: () => this.dispatch(clueDetail.findGrabbed(ID)),
      isOwn: true,
      content: ID,
      done: '抢单成功',
      failed: failure => isRefusal(failure) && this.goBack(),
    });
  };

  private renderActions(): ReactNode {
    const { Status } = this.clue;
    const allot = { text: '分配', onTap: this.allot, primary: true };
    if (this.isFromPool)
      return (
        this.getState('isPublishClue') && (
          <Foot buttons={[{ text: '抢单', onTap: this.grab, primary: true }]} />
        )
      );
    if (this.isToAllot) return this.isManager && <Foot buttons={[allot]} />;
    if (Status === CONVERTED) return null;
    if (Status !== INVALIDATED) return this.renderTalk();
    const restore = { text: '恢复', onTap: () => this.inputData({ remarkType: FOLLOWIN }) };
    return <Foot buttons={[restore, ...(this.isManager ? [{ ...allot, text: '再分配' }] : [])]} />;
  }

  private renderReasonFor(AfterClueStatus: ClueStatus, name: string): ReactNode {
    const { ID, Status } = this.clue;
    // What got no answer may show as done by now.
    const isLeft = Status !== AfterClueStatus;
    return (
      <ReasonModal
        visible={isLeft && this.getState('remarkType') === AfterClueStatus}
        title={`${name}理由`}
        required
        placeholder={`请输入${name}理由`}
        missing={`${name}理由必填。`}
        rows={5}
        ok="确认"
        onClose={() => this.inputData({ remarkType: undefined })}
        onOk={Remark =>
          this.send(clueDetail.handelClue({ AfterClueStatus, ID, Remark }), {
            title: name,
            question: `是否确认${name}?`,
            ok: '确认',
            creates: true,
            done: `线索已${name}`,
          })
        }
      />
    );
  }

  private renderDialogs(): ReactNode {
    const edited = this.getState('editTrackData');
    return (
      <>
        {this.renderReasonFor(INVALIDATED, '作废')}
        {this.renderReasonFor(FOLLOWIN, '恢复')}
        {edited && (
          <ReasonModal
            about={edited.ID}
            visible={this.getState('editmodel')}
            title="跟踪纪要内容修改"
            placeholder="请输入跟踪纪要"
            missing="内容不能为空"
            rows={5}
            initial={edited.Summary}
            count={longestText}
            ok="确认"
            onClose={() => this.inputData({ editmodel: false })}
            onOk={text =>
              this.send(clueDetail.editrackByID({ ...edited, Title: text, Summary: text }), {
                done: '修改成功',
                after: this.reload,
                leave: false,
              })
            }
          />
        )}
        {this.renderEmbeddedView(AllotPersonPicker, {
          isOpen: this.getState('showAllot'),
          allotType: AllotType.Clue,
          parkID: this.clue.ParkID,
          close: this.endAllot,
          selected: (person: RoleUser) =>
            this.send(clues.forwardingClues({ IDs: [this.clue.ID], person }), {
              creates: true,
              done: '线索分配成功',
              after: this.reload,
              leave: false,
            }),
        })}
      </>
    );
  }

  override renderFooter(): ReactNode {
    if (!this.getState('clueDetail')) return null;
    const mayAdd = this.tab === 2 && this.isInCharge() && this.clue.Status !== CONVERTED;
    return (
      <>
        {this.renderFault(this.isFromPool ? 'isPublishClue' : 'isMerchantsStaff')}
        {this.tab === 0 && this.renderActions()}
        {mayAdd && (
          <AddMenu
            entries={[
              { text: '扫一扫', svg: scan, onTap: this.scan },
              {
                text: '新增联系人',
                svg: userPlus,
                onTap: () => this.goTo(`addlinkmain/${this.id}/${LinkmanKind.CLUELINKMAN}`),
              },
            ]}
          />
        )}
        {this.renderDialogs()}
      </>
    );
  }
}

export const Page = connectPage(ClueDetailPage);
