/*
 * Opens a new request of one flow, lets it be filled in and brings it on its way. Mounting loads
 * the form; unless a page around takes it over, the routes are asked for next, together with
 * whether a second step follows. `submit` waits for drawn numbers, checks the form and then takes
 * one of three ways: it hands the record to `operation`, opens the second page, or sends at once.
 * The model's state carries the route, the approvers and the readers between these steps.
 */
import type { ReactNode } from 'react';
import { trackEvent } from '@/api/analytics/analytics';
import { oaStatisticsEvents as events } from '@/api/analytics/oaEvents';
import type { ProjectAnswer } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type { TriggerEvent } from '@/api/flowstate/records';
import { Foot } from '@/components/Foot';
import { isNumberTaken, requestIn } from '@/features/flowstate/models/sendStep';
import { awaitNumbers, loadMissing, redrawNumbers } from '@/forms/loads';
import { type FormPolicy, packageFill } from '@/forms/policies';
import { formDataOf } from '@/forms/send';
import { FormBody } from '@/forms/view/FormBody';
import { getFormData } from '@/forms/view/getFormData';
import { connectPage } from '@/framework/connectPage';
import type { RouteProps } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import type { Submission } from '@/shared/pages/Sending';
import { type ApprovalFromState, approvalFrom } from '../models/approvalFrom';
import { approvalFromSubmit } from '../models/approvalFromSubmit';
import { Approvers } from './Approvers';
import { Circulators } from './Circulators';
import { ProjectPage, type ProjectPageProps } from './ProjectPage';

interface FillPageProps extends ProjectPageProps {
  /** The flow to start. */
  id: number | string;
  /** Approvers and readers are chosen under the form. */
  showFlow?: boolean;
  policy?: FormPolicy;
  onRef?: (page: ApprovalFillPage) => void;
}

/**
 * Fills in a new request and sends it to whoever decides on it. Other pages hold it, and may save the request by their
 * own means:
 *
 *     override render() {
 *       return this.renderEmbeddedView(V3ApprovalFrom, {
 *         id: this.props.match!.params.id,
 *         headerContent: '走访登记',
 *         onRef: (page: ApprovalFillPage) => (this.fillPage = page),
 *         operation: (record: ProjectRecord) =>
 *           this.send(visits.save(record), {
 *             creates: true, files: this.fillPage, record: ({ Project }) => Project.ID, done: '保存成功',
 *           }),
 *       });
 *     }
 */
export class ApprovalFillPage extends ProjectPage<ApprovalFromState, FillPageProps> {
  static override namespace = approvalFrom.namespace;
  override needs = ['form'] as const;
  protected readonly model = approvalFrom;

  override componentDidMount(): void {
    // The page around gets this instance before loading starts, so it can use it as the holder of
    // the files later on.
    this.props.onRef?.(this);
    trackEvent(events.p_app_oa_homepage_Application_Approval_Selectform_Submit);
    const { id, policy, operation } = this.props;
    // With an `operation` the page around saves the form itself, so routes and further steps are
    // not asked for.
    const callback = operation ? undefined : this.askWays;
    void this.dispatch(approvalFrom.getWorkFlowForm({ FlowID: Number(id) }, { policy, callback }));
  }

  /**
   * Needs a loaded record, so it may be read only after the form has been opened.
   */
  private get projectID(): number {
    return requestIn(this.record!).ID;
  }

  private askWays = (): void => {
    const ProjectID = this.projectID;
    const FormData = formDataOf(this.form!);
    void quiet(this.dispatch(approvalFrom.getProjectRouter({ ProjectID, FormData })));
    // Not wrapped in `quiet` like the call above: the footer depends on this answer and offers a
    // retry when it fails.
    void this.dispatch(approvalFrom.isMultiplyNode({ ProjectID }));
  };

  // ---- What the form needs ----

  drawNumber = ({ ActionArgs = '' }: TriggerEvent): Promise<string> => {
    // The number may depend on what is filled in, so the form's present data goes along with the
    // code from the trigger.
    const { Flow, CurrentUser } = this.record!;
    return this.dispatch(
      approvalFrom.getSerialNumber({
        FlowNumberCode: ActionArgs,
        FormData: formDataOf(this.form!),
        FlowID: Flow.FlowID,
        TaskCurUserID: CurrentUser.ID,
      }),
    );
  };

  /**
   * Called when people have been picked in the form, as they may decide who is proposed as
   * approver. An approver chosen or removed by hand is kept.
   */
  onUsersPicked = (): void => {
    void quiet(this.dispatch(approvalFrom.getProjectRouteApprover()));
  };

  // ---- Sending ----

  private submit = async (): Promise<void> => {
    trackEvent(events.c_app_oa_Approval_Add_SubmitForm);
    const { form } = this;
    if (!form) return;
    // Has to come before the check: a required number that is still being drawn would count as
    // missing.
    await this.sending.cover(() => awaitNumbers(form, this));
    // The person may have left during the wait, and then neither a message nor a request should
    // follow.
    if (!this.isOnTop()) return;
    if (!getFormData(form, this)) {
      // Whatever failed to load is asked for again, so that the next tap can find it in the form.
      loadMissing(form, this);
      return;
    }
    if (this.props.operation) {
      // The record itself is passed on, and choosing a route, the second step and the sending
      // below are all skipped.
      await this.handOver(this.record!);
      return;
    }
    // Stands before both ways on, so a false answer keeps the second page from opening just as it
    // stops the direct send.
    if (!(await this.sending.isOpen(this.submission))) return;
    if (this.getState('isMultiplyNode')) {
      const circulators = this.getState('circulators');
      // Must be written before `goTo`: the second page reads `page` while it is built and leads
      // back at once if there is no form. Passing `this` lets it save the files that are held
      // here.
      void this.dispatch(approvalFromSubmit.input({ form, circulators, page: this }));
      this.goTo('submit');
    } else if (!this.getState('route') || !this.getState('approvals')?.length) {
      const fault = '请选择审核人';
      toast.fail(fault, 1);
      // Kept in the state as well as in the toast, so that it is handed to `Approvers` and can be
      // shown next to the choice.
      this.inputData({ fault });
      this.showFault();
    } else {
      await this.send(approvalFrom.submit(), this.submission);
    }
  };

  /**
   * Built anew at each read, so `isOpen` and `send` both get the data that the form holds at that
   * moment.
   */
  private get submission(): Submission<ProjectAnswer> {
    const form = this.form!;
    return {
      creates: true,
      find: () => this.dispatch(approvalFrom.findSent(form)),
      isOwn: true,
      content: formDataOf(form),
      step: this.record!.Project,
      // Taken from the answer, as the server may file the request under another ID than the one in
      // the form.
      record: ({ Project }) => Project.ID,
      done: '表单提交成功',
      // The page stays open after a taken number, and the redrawn one goes out with the next tap.
      failed: failure => isNumberTaken(failure) && redrawNumbers(form, this),
    };
  }

  // ---- What is shown ----

  override renderHeaderContent(): ReactNode {
    // The title given by the page around wins over the one in the address, and the fixed word is
    // the last resort.
    return this.props.headerContent ?? this.getSearchParam('flowName') ?? '申请';
  }

  private addCirculators = async (): Promise<void> => {
    const picked = this.getState('circulators') ?? [];
    // Those already picked go in as the start of the choice, and the result replaces the list.
    // Without a result the list stays as it is.
    const circulators = await this.pickUsers({ Multiple: true } as TriggerEvent, picked);
    if (circulators) this.inputData({ circulators });
  };

  private renderFlow(): ReactNode {
    const { route, approvals, fault, circulators } = this.props.state!.toObject();
    const change = (people: PickedUser[]) => this.inputData({ circulators: people });
    return (
      <>
        {this.getState('isMultiplyNode') === false && (
          <Approvers
            form={this.form!}
            {...{ route, approvals, fault }}
            change={step => this.inputData({ ...step })}
          />
        )}
        <Circulators people={circulators} onAdd={this.addCirculators} change={change} />
      </>
    );
  }

  override renderBody(): ReactNode {
    const { form } = this;
    if (!form) return null;
    return (
      <>
        <FormBody form={form} host={this} />
        {this.props.showFlow && this.renderFlow()}
        {this.renderPickers()}
      </>
    );
  }

  private renderSubmit(text: string, disabled = false): ReactNode {
    return <Foot buttons={[{ text, onTap: this.submit, primary: true, disabled }]} />;
  }

  /** Whether another step follows has to be known first, unless the page around sends the form. */
  override renderFooter(): ReactNode {
    // Comes first because `isMultiplyNode` is not asked for when there is an `operation`; the
    // button would otherwise stay disabled.
    if (this.props.operation) return this.renderSubmit('提交');
    const draw = (isMultiplyNode: boolean) => this.renderSubmit(isMultiplyNode ? '下一步' : '提交');
    // The disabled button stands in until the answer is there; then true leads to the next step
    // and false sends directly.
    return this.renderPart('isMultiplyNode', draw, this.renderSubmit('提交', true));
  }
}

export const V3ApprovalFrom = connectPage(ApprovalFillPage);

/** A new request of one flow, as a page of its own. */
export const ApprovalFrom = (props: RouteProps) => (
  <V3ApprovalFrom {...props} id={props.match.params.id!} showFlow policy={packageFill} />
);
export { ApprovalFrom as Page };
