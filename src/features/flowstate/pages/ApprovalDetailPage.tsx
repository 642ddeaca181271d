import alert from '@tabler/icons/outline/alert-circle.svg?raw';
import type { ReactNode } from 'react';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowForm, FormControl, OpinionItem } from '@/api/flowstate/records';
import type { VisitorEntry } from '@/api/visitors/records';
import { showAlert } from '@/components/dialogs';
import { ReadOnlyRow } from '@/components/FormRow';
import { Tap } from '@/components/Tap';
import { isShowTextarea, signaturePlaces } from '@/forms/checks';
import { getTips } from '@/forms/nodes';
import { formDataOf, opinionsOf } from '@/forms/send';
import type { TemplateItem } from '@/forms/template';
import { FormBody } from '@/forms/view/FormBody';
import { getFormData, hasAllFiles } from '@/forms/view/getFormData';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import type { PagePlugin } from '@/framework/plugins';
import { toast } from '@/framework/toast';
import { firmSettings } from '@/shared/firmSettings';
import { noFiles } from '@/shared/pages/Sending';
import { ReviewStatus, reviewStatusColor } from '@/shared/reviews';
import { type ApprovalDetailState, flowApprovalDetail } from '../models/flowApprovalDetail';
import { keepsLines, RequisitionItems, Visitors } from './BusinessLists';
import { FlowFormPage } from './FlowFormPage';
import '@/components/widgets.css';
import './ApprovalDetailPage.css';

interface DetailPageProps {
  stateID: number;
  /** Nothing can be changed. */
  readOnly?: boolean;
  /** False gives the form a page of its own; otherwise it is a part of the page around it. */
  isDetail?: boolean;
  /** The route that the request is about to take, and the node that it leads to: their fields are shown. */
  RouteID?: number;
  nextRouteID?: number;
  /** What the route asks for starts empty. */
  isModalInput?: boolean;
  isEdit?: boolean;
  onRef?: (page: DetailPage) => void;
  /** The form is there, or can't be had. */
  onReady?: () => void;
}

/**
 * Shows the form of a request, as part of another page:
 *
 *     this.renderEmbeddedView(ApprovalDetailPage, { stateID: order.FlowStateID, readOnly: true })
 *
 * It loads anew when the user comes back to the page around it, and when that page calls `load()` on what `onRef` gave.
 */
export class DetailPage extends FlowFormPage<ApprovalDetailState, DetailPageProps> {
  static override namespace = flowApprovalDetail.namespace;
  override needs = ['form'] as const;
  override showheader = false;
  protected readonly model = flowApprovalDetail;
  protected override dept = firmSettings.wyglc;
  readonly orderID?: string = this.props.match?.params.workorderID;

  override componentDidMount(): void {
    this.props.onRef?.(this);
    void this.load();
  }

  override componentDidUpdate(before: Readonly<DetailPageProps>): void {
    super.componentDidUpdate(before);
    if (this.props.stateID !== before.stateID) void this.load();
  }

  /** What is being filled in stays. */
  protected override onReturn(): void {
    if (this.props.readOnly) void this.load();
  }

  async load(): Promise<void> {
    const { stateID, readOnly, RouteID, nextRouteID, isModalInput, onReady } = this.props;
    const way = { readOnly, RouteID, nextRouteID, isModalInput };
    try {
      await this.dispatch(flowApprovalDetail.getWorkFlowDetail({ StateID: stateID }, way));
    } catch {
      // The page says so, and offers to try again.
    }
    onReady?.();
  }

  /** What a route asks for by itself starts empty; all other files are those of the request. */
  override registerPlugins(plugin: PagePlugin<{ readonly?: boolean; id?: string }>): void {
    super.registerPlugins(plugin);
    const { isModalInput, RouteID, stateID } = this.props;
    const { readonly, id = '' } = plugin.props;
    const route = this.record?.Flow.Process.Routes?.find(each => each.RouteID === RouteID);
    const asks = isModalInput && route?.Permissions?.length && !this.form?.control(id)?.Value;
    if (!asks || readonly) void plugin.load(stateID);
  }

  /** The filled form, or nothing when something in it is wrong, which is told. */
  submit(): FlowForm | undefined {
    return this.form && getFormData(this.form, this)?.Flow.Form;
  }

  // ---- For pages that decide on the request in their own way ----

  isShowTextarea = (): number => (this.form ? isShowTextarea(this.form) : 0);

  isShowSign = (): number => (this.form ? signaturePlaces(this.form).length : 0);

  getOptions = (): OpinionItem[] => (this.form ? opinionsOf(this.form, 'ControlID') : []);

  async returnApproval({ ID }: { ID: number }, Remarks = ''): Promise<void> {
    if (!this.form || !hasAllFiles(this)) return;
    const { stateID: StateID } = this.props;
    const data = { StateID, TaskID: ID, Remarks, FormData: formDataOf(this.form) };
    await this.send(flowApprovalDetail.returnState(data), {
      creates: true,
      step: { ID: StateID },
      record: () => StateID,
      done: '退回成功',
    });
  }

  async circulate(Circulators: PickedUser[]): Promise<void> {
    if (!Circulators.length) {
      toast.fail('请选择传阅人员', 1);
      return;
    }
    const data = { StateID: this.props.stateID, Circulators };
    await this.send(flowApprovalDetail.circulateState(data), {
      creates: true,
      files: noFiles,
      done: '传阅成功',
    });
  }

  /** What became of the parking coupon that a visitor needs. */
  renderFKXQ({ ControlName, Value }: FormControl): ReactNode {
    const { Status = ReviewStatus.Wait, Reason } = this.getState('ticket') ?? {};
    const isRejected = Status === ReviewStatus.Reject;
    const explain = () => showAlert('驳回原因', Reason, [{ text: '确定' }]);
    const text = isRejected ? '审核驳回' : Status === ReviewStatus.Pass ? '审核通过' : '待审核';
    return (
      <ReadOnlyRow label={ControlName}>
        {Value}{' '}
        {this.getState('ticket') && (
          <Tap className={reviewStatusColor(Status)} onClick={isRejected ? explain : undefined}>
            {text} {isRejected && <Icon svg={alert} className="size-18" />}
          </Tap>
        )}
      </ReadOnlyRow>
    );
  }

  // ---- What is shown ----

  /** Goods and visitors show more than the cells of their sub-tables. */
  ownItem = (item: TemplateItem, control?: FormControl): ReactNode => {
    const controls = this.form!.form.Controls;
    if (control || !keepsLines(item, controls)) return undefined;
    if (item.title === '领用物品') return <RequisitionItems controls={controls} />;
    return <Visitors controls={controls} open={this.showVisitor} />;
  };

  private showVisitor = (visitor: VisitorEntry): void => {
    sessionStorage.setItem('tempVisitorDetail', JSON.stringify(visitor));
    this.goTo('visitorDetail');
  };

  private renderTips(): ReactNode {
    const tips = this.form && getTips(this.form);
    if (!tips) return null;
    const explain = () => showAlert('退回原因', tips.replace('退回原因：', ''), [{ text: '我知道了' }]);
    return (
      <Tap className="form-tips ellipsis" onClick={explain}>
        {tips}
      </Tap>
    );
  }

  override renderBody(): ReactNode {
    const { form } = this;
    return (
      <>
        {this.renderTips()}
        {form && <FormBody form={form} host={this} />}
        {!this.props.readOnly && this.renderPickers()}
      </>
    );
  }

  override render(): ReactNode {
    if (this.props.isDetail === false) return super.render();
    return this.renderFrame(this.renderFailed() ?? this.renderPart('form', () => this.renderBody()));
  }
}

export const ApprovalDetailPage = connectPage(DetailPage);
