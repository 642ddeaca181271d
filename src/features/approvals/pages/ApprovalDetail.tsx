/*
 * Shows one approval request and lets its current handler submit, countersign, return, circulate,
 * confirm or recall it. `load` dispatches the reads, and the render methods draw the form, logs
 * and footer from the state through `form` and `getState`. A tap in the footer calls a method
 * here, which checks what it needs and then sends at once, opens a chooser or goes on to another
 * page. Choices such as the route are put into the state before the send that depends on them. The
 * decision methods take `form` for granted, which holds because the footer with their buttons is
 * not drawn without one.
 */
import type { ReactNode } from 'react';
import { trackEvent } from '@/api/analytics/analytics';
import { oaStatisticsEvents as events } from '@/api/analytics/oaEvents';
import type { ParentTask } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import { TaskFlag, TaskTab, type TriggerEvent } from '@/api/flowstate/records';
import { showAlert } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { Tap } from '@/components/Tap';
import {
  hasBegun,
  hasMovedOn,
  isOutdated,
  isWayOpen,
  meantOne,
  onlyWay,
} from '@/features/flowstate/models/sendStep';
import { isShowTextarea, opinionBoxes, signaturePlaces } from '@/forms/checks';
import { loadMissing } from '@/forms/loads';
import { isNotCurrentHandler } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { formDataOf, opinionsOf } from '@/forms/send';
import { FormBody } from '@/forms/view/FormBody';
import { getFormData, hasAllFiles } from '@/forms/view/getFormData';
import { setScrollViewZoomClose, setScrollViewZoomOpen } from '@/framework/bridge';
import { connectPage } from '@/framework/connectPage';
import type { RouteProps } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import { renewCounts } from '@/shared/counters';
import { isMe } from '@/shared/currentUser';
import { noFiles, type Submission } from '@/shared/pages/Sending';
import { type ApprovalDetailState, approvalDetail } from '../models/approvalDetail';
import { approvalReturn } from '../models/approvalReturn';
import { approvalSubmit } from '../models/approvalSubmit';
import { ApprovalChoose } from './ApprovalChoose';
import { ApprovalDetailFooter, onlyOpinion } from './ApprovalDetailFooter';
import { ApprovalReturnChoose } from './ApprovalReturnChoose';
import { ApprovalTabs } from './ApprovalTabs';
import { Opinions } from './Opinions';
import { ProjectPage, type ProjectPageProps } from './ProjectPage';

/**
 * The flags are independent of each other. `showRecord` and `showBottom` decide not only what is
 * drawn but also what `load` asks the server for; with no flag set, the page is little more than
 * its header and the form.
 */
interface DetailPageProps extends ProjectPageProps {
  /** The request. */
  id: number | string;
  /** The list that it was opened from. */
  type?: number | string;
  /** Nothing can be changed, unless whoever has made the request changes it. */
  isReadOnly?: boolean;
  /** Lets whoever has made the request change it; `operation` then saves it. */
  isShowEdit?: boolean;
  /** Approvers, readers and earlier steps can be chosen. */
  showFlow?: boolean;
  /** The logs and the related requests stand below the form. */
  showRecord?: boolean;
  /** The request can be decided on. */
  showBottom?: boolean;
  /**
   * Called once, on mount, with the page instance itself, before anything has been loaded.
   */
  onRef?: (page: ApprovalDetailPage) => void;
}

interface DetailState extends ApprovalDetailState {
  isClickEdit?: boolean;
  /** What is being chosen. */
  choosing?: 'approvers' | 'step';
  /**
   * The step last chosen for a return. It stays in the state after the chooser closes and is
   * handed to it again when it reopens.
   */
  parentTask?: ParentTask;
}

/**
 * Shows a request, and lets people decide on it. Other pages hold it, too:
 *
 *     this.renderEmbeddedView(V3ApprovalDetail, {
 *       id: this.props.match!.params.id,
 *       headerContent: '走访记录',
 *       isReadOnly: true,
 *       isShowEdit: true,
 *       onRef: (page: ApprovalDetailPage) => (this.detailPage = page),
 *       operation: (record: ProjectRecord) => this.send(visits.save(record), { files: this.detailPage, … }),
 *     });
 */
export class ApprovalDetailPage extends ProjectPage<DetailState, DetailPageProps> {
  static override namespace = approvalDetail.namespace;
  override needs = ['form'] as const;
  protected readonly model = approvalDetail;
  /**
   * Read once, when the page is created. Without a `type` this is NaN, which matches neither tab
   * in `isFromOwnList`, so an embedded request does not count as opened from there.
   */
  private readonly fromType = Number(this.props.type);

  override componentDidMount(): void {
    this.props.onRef?.(this);
    trackEvent(events.p_app_oa_homepage_Application_Approval);
    // The zoom is on for as long as the page is mounted, and unmounting closes it again.
    // `Promise.resolve` gives `quiet` a promise even if the bridge call returns a plain value.
    void quiet(Promise.resolve(setScrollViewZoomOpen()));
    this.load();
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    void quiet(Promise.resolve(setScrollViewZoomClose()));
  }

  /** Only a request that is just being read loads anew: what is being filled in stays. */
  protected override onReturn(): void {
    if (this.getState('form')?.isReadOnly && !this.getState('draft')) this.load();
  }

  private get projectID(): number {
    return Number(this.props.id);
  }

  /**
   * An arrow function, because it is also passed on as the `failed` handler of a submission. The
   * reads do not wait for each other, except that files and ways wait for the form through
   * `callback`.
   */
  load = (): void => {
    const { projectID: ProjectID } = this;
    const { isReadOnly, showRecord, showBottom } = this.props;
    const readOnly = isReadOnly || this.isFromOwnList;
    // The form tells which of its fields a file belongs to.
    const callback = (form?: OpenForm) => {
      void this.loadAttach(ProjectID);
      this.askWays(form);
    };
    void this.dispatch(approvalDetail.getWorkFlowDetail({ ProjectID }, { readOnly, callback }));
    if (showRecord) void this.dispatch(approvalDetail.getRelateFiles({ ProjectID }));
    // The footer needs the logs as well: it keeps "退回" disabled until they are there, and then
    // looks at the last step to see whether the request can go back. So they are read for
    // `showBottom` even where no logs are shown.
    if (showRecord || showBottom) void this.dispatch(approvalDetail.getTaskLogs(ProjectID));
    if (!showBottom) return;
    void this.dispatch(approvalDetail.isCanRecover(ProjectID));
    void this.dispatch(approvalDetail.getDict());
  };

  private askWays = (form?: OpenForm): void => {
    // Possible ways are asked for only at a step flagged YBJD, and only for somebody who can act
    // on it. `submit` looks at `routes` later, and opens the chooser if `onlyWay` finds no single
    // one.
    if (!this.props.showBottom || form?.record.Task?.Flag !== TaskFlag.YBJD || this.isReading) return;
    const query = { ProjectID: this.projectID, FormData: formDataOf(form) };
    void quiet(this.dispatch(approvalDetail.getProjectRouter(query)));
  };

  /** From there requests are only looked at. */
  private get isFromOwnList(): boolean {
    return [TaskTab.MYSTART, TaskTab.MYHAND].includes(this.fromType);
  }

  private get isReading(): boolean {
    // A request without a record counts as being read, so that no decision is offered before it is
    // known whose turn it is.
    return this.isFromOwnList || !this.record || isNotCurrentHandler(this.record);
  }

  // ---- Changes by whoever has made the request ----

  private get isEditing(): boolean {
    return !!this.props.isShowEdit && !!this.getState('isClickEdit');
  }

  override get form(): OpenForm | undefined {
    // Checks, sending and rendering go through this getter, so they work on the form on display:
    // the draft while editing, otherwise the form as loaded.
    return this.getState(this.isEditing ? 'draft' : 'form');
  }

  onclickEdit = (): void => {
    const isClickEdit = !this.getState('isClickEdit');
    // Dispatched before the flag is set, since the flag makes `form` return the draft.
    void this.dispatch(isClickEdit ? approvalDetail.edit() : approvalDetail.showDraft());
    this.inputData({ isClickEdit });
  };

  editOperationSubmit = async (): Promise<void> => {
    trackEvent(events.c_app_oa_Approval_Add_SubmitForm);
    const { form, record } = this;
    // A falsy result of `getFormData` ends the submit here, and nothing is handed over.
    if (form && record && getFormData(form, this)) await this.handOver(record);
  };

  // ---- Decisions ----

  /**
   * A decision, which is sent once. Whoever comes second is told, and goes back: the request may wait for him again, at
   * another step. What has been changed meanwhile is seen first.
   */
  private decision(done: string, content: {}, isReturn = false): Submission<unknown> {
    // Taken when the submission is built, so that `find` and `record` keep to this form and
    // request even if the page has another form by then.
    const [form, ID] = [this.form!, this.projectID];
    return {
      creates: true,
      find: () => this.dispatch(approvalDetail.findSent(form, { isReturn })),
      isOwn: true,
      content,
      step: { ID },
      record: () => ID,
      done,
      after: () => void renewCounts(),
      failed: failure => {
        // The three checks are separate, not alternatives. A request that has moved on closes the
        // page, an outdated one is loaded again, and an open way brings up the chooser for
        // approvers, from which the user can send again.
        if (hasMovedOn(failure)) this.movedOn();
        if (isOutdated(failure)) this.load();
        if (isWayOpen(failure)) this.inputData({ choosing: 'approvers' });
      },
    };
  }

  private movedOn = (): void => {
    void renewCounts();
    this.goBack();
  };

  private get submission(): Submission<unknown> {
    return this.decision('提交成功', formDataOf(this.form!));
  }

  private get returning(): Submission<unknown> {
    // The array around the form data keeps this content different from that of `submission`, even
    // when the form is the same.
    return this.decision('退回成功', [formDataOf(this.form!)], true);
  }

  private get isCountersigning(): boolean {
    return this.record?.Task?.Flag === TaskFlag.HQJD;
  }

  submit = async (): Promise<void> => {
    const form = this.form!;
    // Example: two opinion boxes and no signature place give 2 > 1, so the opinions are asked for
    // on the next page and `withOpinions` is 'later'. With one box and no signature place this is
    // false, and `isShowTextarea` decides whether the opinion is checked here. When
    // countersigning, opinions are always checked here.
    const isAskedElsewhere =
      !this.isCountersigning && (!!signaturePlaces(form).length || opinionBoxes(form).length > 1);
    const withOpinions = this.isCountersigning || (isAskedElsewhere ? 'later' : isShowTextarea(form) > 0);
    if (!getFormData(form, this, withOpinions)) {
      loadMissing(form, this);
      return;
    }
    // Asked before the paths part, so that it covers countersigning, the next page and sending
    // from here alike, and nobody chooses approvers for a decision that cannot be sent.
    if (!(await this.sending.isOpen(this.submission))) return;
    if (this.isCountersigning) {
      this.countersign(form);
    } else if (isAskedElsewhere) {
      void this.dispatch(approvalSubmit.input({ form, page: this }));
      this.goTo('submit');
    } else {
      const way = onlyWay(this.getState('routes'));
      if (way) {
        // With a single way there is nothing to choose, so its route and people are filled in and
        // `isChosen` is false. The chooser's `confirm` sets it to true. `sendProject` is given no
        // arguments, so this must come before `sendOn`.
        this.inputData({ route: way.Route, approvals: meantOne(way, form), isChosen: false });
        this.sendOn();
      } else {
        this.inputData({ choosing: 'approvers' });
      }
    }
  };

  private sendOn(): void {
    void this.send(approvalDetail.sendProject(), this.submission);
  }

  private countersign(form: OpenForm): void {
    // Countersigning leaves no route to choose: the approver named is the current user himself,
    // and the opinions are sent apart from the form data.
    const data = {
      ProjectID: this.projectID,
      Opinions: opinionsOf(form, 'ControlID'),
      FormData: formDataOf(form),
      Approvers: [form.record.CurrentUser as PickedUser],
    };
    void this.send(approvalDetail.countersignConfirmProject(data), this.submission);
  }

  private sendBack = async (): Promise<void> => {
    // Unlike `submit`, this does not go through `getFormData`: only the files must be complete for
    // a return.
    if (!hasAllFiles(this)) return;
    const form = this.form!;
    const code = onlyOpinion(form);
    // Without a box for the reason here, it is written on the next page.
    if (!(await this.sending.isOpen(code ? this.returning : { ...this.returning, content: undefined })))
      return;
    if (!code) {
      void this.dispatch(approvalReturn.input({ form, page: this }));
      this.goTo('return');
    } else if (form.control(code)?.Value) {
      this.inputData({ choosing: 'step' });
    } else {
      const fault = '请填写退回的审批意见';
      toast.fail(fault, 1);
      // Marks the box in the form under its own code, so the fault stays visible after the toast
      // has gone.
      form.setFaults(new Map([[code, fault]]));
    }
  };

  private returnApproval = (parentTask: ParentTask): void => {
    this.inputData({ choosing: undefined, parentTask });
    const form = this.form!;
    // Runs from the step chooser, which `sendBack` opens only after it has found a single opinion
    // box with text in it. That is why `onlyOpinion(form)!` can be relied on.
    const data = {
      ProjectID: this.projectID,
      TaskID: parentTask.ID,
      Remarks: String(form.control(onlyOpinion(form)!)?.Value ?? ''),
    };
    void this.send(approvalDetail.returnProject(data), this.returning);
  };

  private circulate = async (): Promise<void> => {
    const Circulators = await this.pickUsers({ Multiple: true } as TriggerEvent, []);
    // No result ends it silently, while an empty list is answered with a toast.
    if (!Circulators) return;
    if (!Circulators.length) {
      toast.fail('请选择传阅人员', 1);
      return;
    }
    const data = { ProjectID: this.projectID, Circulators };
    // Used after success and after failure alike, so that the logs are read again in both cases.
    const showLogs = () => void this.dispatch(approvalDetail.getTaskLogs(this.projectID));
    // Whoever has begun to fill in a field or to write his opinion goes on with it.
    const isWriting = hasBegun(this.form!);
    await this.send(approvalDetail.circulateProject(data), {
      creates: true,
      files: noFiles,
      done: '传阅成功',
      leave: isWriting ? false : undefined,
      after: showLogs,
      failed: showLogs,
    });
  };

  private read = (): void => {
    const action = approvalDetail.circulateConfirmProject(this.projectID);
    void this.send(action, {
      creates: true,
      done: '已阅',
      after: () => void renewCounts(),
      failed: this.load,
    });
  };

  private recover = (): void => {
    const data = { ProjectID: this.projectID };
    // Once the page shows the request as recalled, the lost answer is settled: another recall is a new one.
    const find = async () => (this.isReading ? this.dispatch(approvalDetail.findRecalled(data)) : undefined);
    const after = () => void renewCounts();
    const submission = { creates: true, find, content: data, after, done: '回收成功', failed: this.load };
    const onTap = () => void this.send(approvalDetail.recoverNode(data), submission);
    // Only "确认" sends. The submission has been prepared by then, but "取消" has no handler and
    // leaves everything as it was.
    showAlert('回收', '您确定要进行错发回收么？', [{ text: '取消' }, { text: '确认', onTap }]);
  };

  // ---- What is shown ----

  override renderHeaderContent(): ReactNode {
    return this.props.headerContent;
  }

  override renderHeaderRight(): ReactNode {
    // The switch between viewing and editing is offered only to the person whose ID the project
    // holds as `InputerID`.
    if (!this.props.isShowEdit || !isMe(this.record?.Project.InputerID)) return null;
    return (
      <Tap className="link" onClick={this.onclickEdit}>
        {this.isEditing ? '查看' : '编辑'}
      </Tap>
    );
  }

  /** A draft stays open beneath what shows it: it holds the files that have been chosen. */
  private renderForms(): ReactNode {
    // The set drops duplicates. While editing, draft and form are the same object and one body is
    // drawn; when a draft exists but the loaded form is on display, both are drawn and the draft
    // is hidden. A missing draft is skipped.
    const forms = new Set([this.getState('draft'), this.form]);
    return [...forms].map(
      form =>
        form && (
          <div key={form.key} hidden={form !== this.form}>
            <FormBody form={form} host={this} />
          </div>
        ),
    );
  }

  private renderFlow(form: OpenForm): ReactNode {
    const { choosing, route, approvals, parentTask } = this.props.state!.toObject();
    const close = () => this.inputData({ choosing: undefined });
    return (
      <>
        <ApprovalChoose
          isOpen={() => choosing === 'approvers'}
          {...{ form, route, approvals, close }}
          onMovedOn={this.movedOn}
          confirm={(chosen, people) => {
            // State first, then `sendOn`, as in `submit`; `isChosen` is true because somebody has
            // picked the route and people.
            this.inputData({ choosing: undefined, route: chosen, approvals: people, isChosen: true });
            this.sendOn();
          }}
        />
        <ApprovalReturnChoose
          isOpen={() => choosing === 'step'}
          ProjectID={this.projectID}
          {...{ parentTask, close }}
          confirm={this.returnApproval}
        />
      </>
    );
  }

  override renderBody(): ReactNode {
    const { form } = this;
    if (!form) return null;
    const { showRecord, showFlow, showBottom } = this.props;
    return (
      <>
        {this.renderHeaderView()}
        {this.renderForms()}
        {showBottom && this.isCountersigning && !this.isReading && !onlyOpinion(form) && (
          <Opinions form={form} />
        )}
        {showRecord && (
          <ApprovalTabs
            logs={this.getState('logs')}
            missing={this.renderPart('logs', () => null)}
            relateFiles={this.getState('relateFiles')}
            missingFiles={this.hasFailed('relateFiles') && this.renderPart('relateFiles', () => null)}
            onOpen={id => this.goTo(`detail/${id}`)}
          />
        )}
        {showFlow && this.renderFlow(form)}
        {this.renderPickers()}
      </>
    );
  }

  override renderFooter(): ReactNode {
    const { form } = this;
    const { operation, showBottom } = this.props;
    // Saving replaces the decision buttons while editing. Without an `operation` there is nothing
    // to save with, and the usual footer rules apply.
    if (this.isEditing && operation) {
      return <Foot buttons={[{ text: '提交', onTap: this.editOperationSubmit, primary: true }]} />;
    }
    if (!form || !showBottom) return null;
    const { logs, dicts } = this.props.state!.toObject();
    // When the answer is missing, the server decides on the try.
    const isCanRecover = this.getState('isCanRecover') ?? (this.hasFailed('isCanRecover') || undefined);
    // The handlers can be taken off `this` only because they are arrow functions; an ordinary
    // method would lose its `this` here.
    const { isReading, recover, circulate, read, sendBack, submit } = this;
    return (
      <ApprovalDetailFooter
        {...{ form, isReading, isCanRecover, logs, dicts, recover, circulate, read, sendBack, submit }}
        missing={this.renderPart('dicts', () => null)}
      />
    );
  }
}

export const V3ApprovalDetail = connectPage(ApprovalDetailPage);

/** A request as a page of its own. One that belongs to another request was opened from no list: the tab is that one's. */
export const ApprovalDetail = (props: RouteProps) => (
  <V3ApprovalDetail
    {...props}
    id={props.match.params.id!}
    type={props.match.path.endsWith(':type') ? props.match.params.type : undefined}
    headerContent="审批详情"
    showFlow
    showRecord
    showBottom
  />
);
export { ApprovalDetail as Page };
