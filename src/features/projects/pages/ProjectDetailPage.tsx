/*
 * Shows a project under three tabs and offers what the user may do with it. One detail record
 * feeds the head, the threads, the facts and the contacts; two role flags and the manager's ID
 * decide on the buttons. Actions go through `send`, and those that stay on the page reload the
 * record, from which everything is drawn again. Dialogs have no state of their own here: `moving`,
 * `editmodel` and `showAllot` in the model open them. The footer is either the talk bar or a row
 * of decisions, never both.
 */
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import edit from '@tabler/icons/outline/edit.svg?raw';
import fileText from '@tabler/icons/outline/file-text.svg?raw';
import flag from '@tabler/icons/outline/flag.svg?raw';
import pause from '@tabler/icons/outline/player-pause.svg?raw';
import scan from '@tabler/icons/outline/scan.svg?raw';
import userPlus from '@tabler/icons/outline/user-plus.svg?raw';
import userShare from '@tabler/icons/outline/user-share.svg?raw';
import type { ReactNode } from 'react';
import { isMe } from '@/api/account/currentUser';
import { AllotType, CardScanOrigin, LinkmanKind, type RoleUser } from '@/api/clues/records';
import {
  HouseButtonType,
  ProjectAuditStatus,
  ProjectNamespace,
  ProjectWaitingKind,
  projectAuditStatusText,
  projectStatusClass,
  projectStatusTextOf,
  type RentalProject,
  type RentalProjectDetail,
  RentalProjectStatus,
  type Track,
} from '@/api/projects/records';
import { voiceForm } from '@/api/shared/uploads';
import { AddMenu } from '@/components/AddMenu';
import { openRecordFile } from '@/components/attachments/openAttachment';
import { showAlert } from '@/components/dialogs';
import { Fact } from '@/components/Fact';
import { Foot } from '@/components/Foot';
import { Labels } from '@/components/Labels';
import { PassingText } from '@/components/MarqueeText';
import { ReasonModal } from '@/components/ReasonModal';
import { RecordHead } from '@/components/RecordHead';
import { Tabs } from '@/components/Tabs';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { ContactPersonList } from '@/shared/ContactPersonList';
import { Page as AllotPersonPicker } from '@/shared/choosers/AllotPersonPicker';
import { longestText } from '@/shared/followUps/DictatedText';
import { addressOf, type FollowUp, type FollowUpThread } from '@/shared/followUps/followUps';
import type { TalkMenuEntry } from '@/shared/followUps/TalkBar';
import { TalkPage } from '@/shared/followUps/TalkPage';
import { Timeline } from '@/shared/followUps/Timeline';
import { afterScan } from '@/shared/scanCard';
import { formOf, threadsOf, trackOf } from '../followUps';
import { type ProjectDetailState, type ProjectMove, projectdetail } from '../models/projectdetail';
import './ProjectDetailPage.css';

const { Reserve, Being, Success, Fail } = RentalProjectStatus;
const { Allot, Audit } = ProjectWaitingKind;

const tabs = ['跟踪记录', '详细信息', '联系人'].map(title => ({ key: title, title }));
/**
 * Taken by position, so these names must keep the order of the titles above. The title is the key
 * as well, and it is what `tab` holds in the state.
 */
const [followUps, facts, contacts] = tabs.map(({ key }) => key);

/** One investment project: what was done about it, what is known of it, and whom to call. */
export class ProjectDetailPage extends TalkPage<ProjectDetailState, Track> {
  static override namespace = projectdetail.namespace;
  override headerContent = '项目详情';
  override needs = ['projectDetailData'] as const;
  override id: string = this.props.match!.params.projectID;

  protected readonly talkTexts = {
    add: '请输入跟踪记录',
    answer: '请输入记录讨论',
    answerTo: '请输入记录讨论',
    none: '请输入记录讨论',
    nothingToAnswer: '当前项目无跟踪记录，无法进行回复!',
    nobodyToAnswer: '当前项目负责人未添加跟踪记录，您无法回复!',
  };

  /**
   * The two role flags are asked for here only; coming back to the page reloads the project and
   * its files but not the roles.
   */
  override componentDidMount(): void {
    this.reload();
    void this.dispatch(projectdetail.IsMerchantsStaff());
    void this.dispatch(projectdetail.isInMultiRoles());
  }

  protected override onReturn(): void {
    this.reload();
  }

  /**
   * An arrow function, because it is passed on as a bare callback in `after` and `failed` and must
   * keep its `this`.
   */
  protected reload = (): void => {
    void this.dispatch(projectdetail.projectDetail(this.id));
    void this.dispatch(projectdetail.getFiles(this.id));
  };

  /**
   * Throws as long as the detail is missing. Code that may run earlier, such as getThreads,
   * renderHeadBody and renderBody, therefore reads the state itself and allows for undefined.
   */
  private get project(): RentalProject {
    return this.getState('projectDetailData')!.RentalProject;
  }

  private get tab(): string {
    return this.getState('tab') ?? followUps;
  }

  /** Heads of the department decide on what waits. */
  private get isHead(): boolean {
    return !!this.getState('isMerchantsStaff') && !!this.getState('isInMultiRoles');
  }

  // ---- The head ----

  private renderReason(title: string, reason?: string): ReactNode {
    return (
      <div className="reason">
        {title}：
        <PassingText text={reason || '暂无原因'} />
      </div>
    );
  }

  /** Leads back to the contract if it has led here, and is the page below. */
  private openContract(ID: number): void {
    // If project 7 was opened from contract 31, the address ends in
    // /contractdetails/31/projectdetails/7 and tapping contract 31 goes back. Contract 32 would be
    // opened on top. Without this, going to and fro between the two would pile up pages.
    const isBelow = this.props.match!.url.endsWith(`/contractdetails/${ID}/projectdetails/${this.id}`);
    if (isBelow) this.goBack();
    else this.goTo(`contractdetails/${ID}`);
  }

  private renderContracts({ ContractObjects }: RentalProjectDetail): ReactNode {
    return ContractObjects?.map(({ ID, CustomerName, RoomFullNames }) => (
      <Tap key={ID} className="lease" onClick={() => this.openContract(ID)}>
        <span>
          {CustomerName}
          {RoomFullNames && `（${RoomFullNames}）`}
        </span>
        <Icon svg={chevronRight} />
      </Tap>
    ));
  }

  private renderMarks(project: RentalProject): ReactNode {
    const { AuditStatus, ProjectManager, ProjectManagerID } = project;
    // A project without any audit status counts as audited here, so it gets no mark for it.
    const isAudited = AuditStatus === undefined || AuditStatus === ProjectAuditStatus.Success;
    const marks = [
      project.IndustryCategory,
      project.Importance,
      !isMe(ProjectManagerID) && ProjectManager,
      !isAudited && projectAuditStatusText(AuditStatus),
    ].filter(Boolean);
    // 已上报 joins the other marks as long as there are fewer than four. With all four it moves to a
    // line of its own, so no line has more than four labels. A line without labels isn't drawn.
    const reported = project.WholePlanRentalProjectID && AuditStatus !== undefined ? ['已上报'] : [];
    const lines = marks.length === 4 ? [marks, reported] : [[...marks, ...reported]];
    return lines.map((labels, index) => labels.length > 0 && <Labels key={index} labels={labels} />);
  }

  override renderHeadBody(): ReactNode {
    const detail = this.getState('projectDetailData');
    if (!detail) return null;
    // Each reason comes from its own log: the one for shelving from CancelProcessLog, the one for
    // a return from ReturnProcessLog. Since status and audit status are separate, both can show at
    // once.
    const { RentalProject: project, CancelProcessLog, ReturnProcessLog } = detail;
    const { Status, AuditStatus, ProjectName } = project;
    return (
      <>
        <RecordHead
          title={
            <>
              <span className={projectStatusClass(Status)}>[ {projectStatusTextOf(project)} ]</span>&nbsp;{' '}
              {ProjectName}
            </>
          }
        >
          {this.renderMarks(project)}
          {Status === Fail && this.renderReason('搁置原因', CancelProcessLog?.Description)}
          {AuditStatus === ProjectAuditStatus.Back &&
            this.renderReason('退回原因', ReturnProcessLog?.Description)}
          {(Status === Being || Status === Success) && this.renderContracts(detail)}
        </RecordHead>
        <Tabs hasSwipe tabs={tabs} open={this.tab} onOpen={tab => this.inputData({ tab })} />
      </>
    );
  }

  // ---- 跟踪记录 ----

  protected getThreads(): readonly FollowUpThread<Track>[] {
    const detail = this.getState('projectDetailData');
    return detail ? threadsOf(detail) : [];
  }

  protected override isInCharge(): boolean {
    return isMe(this.project.ProjectManagerID);
  }

  protected write(Content: string, to: FollowUp) {
    // The address of the answered follow-up is spread after Layer, so a Layer of its own would win
    // over the 2.
    return projectdetail.quickAddTrack({
      ProjectID: this.project.ID,
      Content,
      Layer: 2,
      ...addressOf(to),
      TraceDate: formatDate(new Date(), 'yyyy.MM.dd hh:mm'),
    });
  }

  protected say(recording: File, to?: FollowUp) {
    const ProjectID = this.project.ID;
    // Without an addressee the recording becomes a follow-up of the project itself, with no Layer
    // or parent. For an answer, ParentID goes in with the form's main fields, while the rest of
    // the address is handed to voiceForm separately.
    if (!to) return projectdetail.speakTrack(voiceForm(recording, { ProjectID }));
    const { ParentID, ...answered } = addressOf(to);
    return projectdetail.speakTrack(voiceForm(recording, { ProjectID, Layer: 2, ParentID }, answered));
  }

  protected override addFollowUp(): void {
    this.openForm('addTrack');
  }

  private openForm(path: string, tapped?: Track): void {
    // The form's values must be in the state before the page changes. They are made from the
    // project, the record of the first thread if there is one, and the tapped record, which is
    // undefined for a new follow-up.
    this.inputData(formOf(this.project, this.getThreads()[0]?.record, tapped));
    this.goTo(path);
  }

  /** Whoever is in charge changes a follow-up; a manager says something to it. */
  private openThread = ({ record }: FollowUpThread<Track>) => {
    const isEdit = this.isInCharge();
    // Anyone who is neither in charge nor merchants' staff gets undefined, and so no action for
    // the thread.
    if (!isEdit && !this.getState('isMerchantsStaff')) return undefined;
    return { isEdit, onTap: () => this.openForm(`addTrack?isEdit=true&trackID=${record.ID}`, record) };
  };

  /**
   * Only the author of a reply gets an action. It sets the reply together with the flag, as the
   * dialog in renderDialogs needs both: the flag to open, the reply for its text and record.
   */
  private editReply = (reply: FollowUp<Track>) =>
    isMe(reply.authorID) ? () => this.inputData({ editChildItem: reply, editmodel: true }) : undefined;

  private renderFollowUps(): ReactNode {
    const threads = this.getThreads();
    if (!threads.length) return <NoData text="暂无跟踪记录" />;
    return (
      <Timeline
        threads={threads}
        open={this.openThread}
        edit={this.editReply}
        canAnswer={({ authorID }) => this.hasTalk && !isMe(authorID)}
        answered={this.getState('replyItem')?.ID}
        onAnswer={this.answer}
        moreText={count => `点击查看更多（${count}）>>`}
        onMore={({ ID }) => this.goTo(`trackingdetails/${ID}`)}
      />
    );
  }

  // ---- What is done with the project ----

  private get allotText(): string {
    return this.project.ProjectManager ? '再分配' : '分配';
  }

  private openAllot = (): void => this.inputData({ showAllot: true });

  /**
   * A list of one or none, so that it can stand alone or be spread into the longer menu. Here the
   * staff flag is enough; the second role isn't asked for.
   */
  private get allotEntry(): TalkMenuEntry[] {
    return this.getState('isMerchantsStaff')
      ? [{ text: this.allotText, svg: userShare, onTap: this.openAllot }]
      : [];
  }

  protected override getTalkMenu(): readonly TalkMenuEntry[] {
    const { Status, AuditStatus } = this.project;
    // Moving and editing are for the person in charge, and only while the project is reserved or
    // in progress. Anybody else, and any other status, is left with the allotment entry at most.
    if (!this.isInCharge() || (Status !== Reserve && Status !== Being)) return this.allotEntry;
    const houses = `houses/${ProjectNamespace.projectdetail}/0/${HouseButtonType.Next}`;
    // The audit must have succeeded explicitly. A project with no audit status isn't ready,
    // although renderMarks treats it as audited.
    const isReady = Status === Reserve && AuditStatus === ProjectAuditStatus.Success;
    return [
      ...(isReady ? [{ text: '转为意向', svg: flag, onTap: () => this.goTo(houses) }] : []),
      { text: '转为搁置', svg: pause, onTap: () => this.inputData({ moving: 'shelve' }) },
      ...this.allotEntry,
      { text: '编辑', svg: edit, onTap: () => this.goTo('addProject') },
    ];
  }

  private move(name: string, AfterProjectStatus: RentalProjectStatus, Content: string) {
    const { project } = this;
    const { ProjectManager, ProjectManagerID } = project;
    // Tracker and inputer are both the project's manager. That fits the user, because shelving and
    // recovering are offered to the person in charge alone.
    const track = trackOf(project, {
      BeforProjectStatus: project.Status,
      AfterProjectStatus,
      Content,
      Tracker: ProjectManager,
      TrackerID: ProjectManagerID,
      Inputer: ProjectManager,
      InputerID: ProjectManagerID,
      CompanyName: '',
      CreditCode: '',
    });
    // A failure reloads as well, since the move may have gone through although no answer came. The
    // fresh status then lets isLeft hide the reason dialog, and the user doesn't send the same
    // move twice.
    return this.send(projectdetail.postTrack(track), {
      title: name,
      question: `是否确认${name}?`,
      ok: '确认',
      creates: true,
      done: '操作成功',
      leave: false,
      after: this.reload,
      failed: this.reload,
    });
  }

  private audit(AfterAuditStatus: ProjectAuditStatus, Remark = '') {
    const { ID } = this.project;
    // Unlike move, report and allot, this sets neither `leave: false` nor a reload, so it doesn't
    // ask to stay on the page. An approval sends an empty Remark, a return the reason that was
    // typed.
    return this.send(projectdetail.projectAudit({ AfterAuditStatus, ID, Remark }), {
      creates: true,
      done: '项目审核成功',
    });
  }

  private report = async (): Promise<void> => {
    // Read once before waiting, so that the check and the report concern the same project even if
    // the state changes in between.
    const { ID } = this.project;
    const found = await this.send(projectdetail.checkRentalProjectRepeat(ID));
    if (!found) return;
    // Only an empty list lets the report go on. One repeated project brings up the alert, and so
    // does an answer that is missing, because undefined isn't 0 either.
    if (found.answer?.length !== 0) {
      showAlert('操作提示', '已有重复项目！', [{ text: '确定' }]);
      return;
    }
    await this.send(projectdetail.reportProject(ID), {
      question: '确认将本项目上报统筹吗？',
      ok: '确认',
      creates: true,
      done: '上报成功',
      leave: false,
      after: this.reload,
    });
  };

  /**
   * The request takes a list of projects, here with just this one. The picked user's ID is renamed
   * to UserId on the way.
   */
  private allot = ({ ID: UserId }: RoleUser) =>
    this.send(projectdetail.transferProject({ ProjectIDs: [this.project.ID], UserId }), {
      creates: true,
      done: '项目分配成功',
      leave: false,
      after: this.reload,
    });

  /** A move that got no answer may show as done by now: then it needs no reason any more. */
  private isLeft(move: ProjectMove): boolean {
    const { Status, AuditStatus } = this.project;
    if (move === 'return') return AuditStatus !== ProjectAuditStatus.Back;
    // Shelving is left to do while the project isn't shelved, recovering while it is. For 'shelve'
    // in progress both sides are true, for 'recover' on a shelved project both are false, and
    // either way the result is true. For 'shelve' on a shelved project they differ, and the dialog
    // hides.
    return (move === 'shelve') === (Status !== Fail);
  }

  private renderReasonModal(
    move: ProjectMove,
    title: string,
    name: string,
    onOk: (reason: string) => unknown,
  ) {
    // The dialogs are all rendered together, but `moving` holds one move, so at most one of them
    // shows. The name doubles as placeholder and message: 退回原因(必填) loses its bracket first, which
    // makes 退回原因必填。
    return (
      <ReasonModal
        visible={this.getState('moving') === move && this.isLeft(move)}
        title={title}
        required={move !== 'return'}
        placeholder={`请输入${name}`}
        missing={`${name.replace('(必填)', '')}必填。`}
        rows={5}
        ok="确认"
        onClose={() => this.inputData({ moving: undefined })}
        onOk={onOk}
      />
    );
  }

  private renderDialogs(): ReactNode {
    const reply = this.getState('editChildItem');
    // Recovering restores the status that the shelving log noted: a project that was in progress
    // returns to that. Without a log or a noted status it becomes reserved.
    const before = this.getState('projectDetailData')?.CancelProcessLog?.BeforStatus ?? Reserve;
    // In the dialog for changing a reply, `reply!` holds because editReply stores the reply along
    // with the flag. The new Content is spread last and so replaces the old one, while the other
    // fields of the record are sent back as they were.
    return (
      <>
        {this.renderReasonModal('shelve', '搁置理由', '搁置理由', reason =>
          this.move('搁置', Fail, `转为搁置项目，${reason}`),
        )}
        {this.renderReasonModal('recover', '恢复理由', '恢复理由', reason =>
          this.move('恢复', before, reason),
        )}
        {this.renderReasonModal('return', '审核退回', '退回原因(必填)', reason =>
          this.audit(ProjectAuditStatus.Back, reason),
        )}
        <ReasonModal
          about={reply?.ID}
          visible={this.getState('editmodel')}
          title="跟踪纪要内容修改"
          placeholder="请输入内容"
          initial={reply?.text}
          rows={5}
          count={longestText}
          ok="确认"
          onClose={() => this.inputData({ editmodel: false })}
          onOk={Content =>
            this.send(projectdetail.quickEditeTrack({ ...reply!.record, Content }), { after: this.reload })
          }
        />
        <AllotPersonPicker
          allotType={AllotType.Project}
          parkID={this.project.ParkID}
          isOpen={!!this.getState('showAllot')}
          close={() => this.inputData({ showAllot: false })}
          selected={this.allot}
        />
      </>
    );
  }

  /** Projects that wait or have been shelved aren't talked about. */
  private get hasTalk(): boolean {
    // Any waitingIndex in the address counts, whatever its value. Where this is false,
    // renderFooter shows the decisions in place of the talk bar.
    return !this.getSearchParam('waitingIndex') && this.project.Status !== Fail;
  }

  private get decisions() {
    // A waiting project comes with its kind in the address, and only heads get buttons for it.
    const kind = this.getSearchParam('waitingIndex');
    if (kind === Allot) return this.isHead ? [{ text: '分配', onTap: this.openAllot, primary: true }] : [];
    if (kind === Audit && this.isHead) {
      return [
        { text: '审核通过', onTap: () => this.audit(ProjectAuditStatus.Success), primary: true },
        { text: '审核退回', onTap: () => this.inputData({ moving: 'return' }) },
      ];
    }
    // Reached by an unknown kind and by an audit that the user may not decide. Without a kind the
    // project is a shelved one, as the footer asks for decisions only when there is no talk.
    if (kind) return [];
    // The three rights are independent, so a user may get any mix of them: recovering goes with
    // being in charge, reporting with both roles, allotting with the staff flag alone.
    return [
      ...(this.isInCharge()
        ? [{ text: '恢复', onTap: () => this.inputData({ moving: 'recover' }), primary: true }]
        : []),
      ...(this.isHead ? [{ text: '上报', onTap: this.report }] : []),
      ...(this.getState('isMerchantsStaff') ? [{ text: this.allotText, onTap: this.openAllot }] : []),
    ];
  }

  /** What the user may decide is known only with both roles. */
  private renderDecisions(): ReactNode {
    // An empty list of buttons gives no bar at all instead of a blank one.
    const draw = () => this.decisions.length > 0 && <Foot buttons={this.decisions} />;
    return this.renderPart('isMerchantsStaff', () => this.renderPart('isInMultiRoles', draw, null), null);
  }

  override renderFooter(): ReactNode {
    // The contacts tab has a footer of its own, and the facts have none.
    if (this.tab === contacts) return this.renderAdd();
    if (this.tab !== followUps) return null;
    // While talk is possible, a failed request for the staff flag is shown on its own, as the menu
    // would merely lack its allotment entry. The dialogs belong to this tab and aren't rendered
    // under the other two.
    return (
      <>
        {this.hasTalk && this.renderFault('isMerchantsStaff')}
        {this.hasTalk ? this.renderTalk() : this.renderDecisions()}
        {this.renderDialogs()}
      </>
    );
  }

  // ---- 详细信息 ----

  private renderFiles(): ReactNode {
    // The files have their own request, so this card waits for them by itself while the facts
    // above are already there. An empty list says so in words.
    return (
      <section className="card">
        <h2 className="title">项目附件</h2>
        {this.renderPart('files', files =>
          files.length ? (
            files.map(file => (
              <Tap
                key={file.ID}
                className="project-file"
                onClick={() => openRecordFile(file, path => this.goTo(path))}
              >
                <Fact icon={fileText}>{file.FileName}</Fact>
              </Tap>
            ))
          ) : (
            <p className="soft">暂无附件</p>
          ),
        )}
      </section>
    );
  }

  private renderFacts(project: RentalProject): ReactNode {
    // Stands in for the two facts on demand: an area of 320 reads 约320m², while 0 or nothing reads
    // 暂时没有. A missing manager has its own wording, and the remaining rows pass on what the project
    // holds.
    const none = '暂时没有';
    return (
      <>
        {this.renderCommonDetail([
          {
            title: '需求信息',
            data: [
              { label: '空间需求', value: project.DemandArea ? `约${project.DemandArea}m²` : none },
              { label: '需要帮助', value: project.NeedHelper || none },
            ],
          },
          {
            title: '基本信息',
            data: [
              { label: '项目名称', value: project.ProjectName },
              { label: '重要程度', value: project.Importance },
              { label: '所属产业', value: project.IndustryCategory },
              { label: '项目经理', value: project.ProjectManager || '待分配' },
              { label: '项目来源', value: project.ProjectSource },
              { label: '推荐人', value: project.Referee },
              { label: '首访日期', value: formatDate(project.FirstVisitDate) },
              { label: '业务类型', value: project.EntryModel },
              { label: '成交概率', value: project.IntentionLevel },
              { label: '所属园区', value: project.ParkName },
              { label: '项目简介', value: project.Summary },
              { label: '备注', value: project.Remark },
            ],
          },
        ])}
        {this.renderFiles()}
      </>
    );
  }

  // ---- 联系人 ----

  private renderContacts({ Contacts }: RentalProjectDetail): ReactNode {
    // A call first fetches the contact's detail and starts only in `after`, once that has
    // succeeded.
    return (
      <ContactPersonList
        people={Contacts}
        isInCharge={this.isInCharge()}
        onTap={id => this.goTo(`contactOtherDetail/${id}`)}
        onCall={(id, call) => this.send(projectdetail.getContactDetail(id), { after: call })}
      />
    );
  }

  private renderAdd(): ReactNode {
    const { ID, InputerID } = this.project;
    // Adding contacts depends on who entered the project, not on who manages it. A manager who
    // didn't enter it sees the contacts but gets no menu here.
    if (!isMe(InputerID)) return null;
    const read = () => this.goTo(`projectSweepcodeCard/${CardScanOrigin.FROMCONTACT}`);
    return (
      <AddMenu
        entries={[
          {
            text: '扫一扫',
            svg: scan,
            // scanclick is sent first, and its result goes to afterScan, which gets `read` as the
            // way on to the card page.
            onTap: () => this.send(projectdetail.scanclick(), { after: afterScan(read) }),
          },
          {
            text: '新增联系人',
            svg: userPlus,
            onTap: () => this.goTo(`addlinkmain/${ID}/${LinkmanKind.PROJECT}`),
          },
        ]}
      />
    );
  }

  override renderBody(): ReactNode {
    const detail = this.getState('projectDetailData');
    // The other tabs' renderers take the loaded detail as an argument, so nothing is drawn before
    // it is there.
    if (!detail) return null;
    if (this.tab === facts) return this.renderFacts(detail.RentalProject);
    return this.tab === contacts ? this.renderContacts(detail) : this.renderFollowUps();
  }
}

export const Page = connectPage(ProjectDetailPage);
