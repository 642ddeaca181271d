/*
 * Shows one order and offers the steps the user can take. The model loads the order, its log, its
 * rating and what it looks after; the body draws these parts by catalogue, and the form of the
 * flow is an embedded page that loads by itself. The footer combines the flow's state, the loaded
 * parts and the way the page was opened to choose between a button of its own and the bar of the
 * flow's routes. After a step, `ledOn` remembers the old order and reloads both the order and the
 * form.
 */
import type { ReactNode } from 'react';
import type { StateRecord } from '@/api/flowstate/records';
import {
  type EquipmentRecord,
  orderDisplayStatus,
  ProcessItemType,
  type TopicRecord,
  type WorkOrderDetailData,
  WorkOrderTrigger,
} from '@/api/workorder/records';
import { confirmDialog } from '@/components/asking';
import { Foot } from '@/components/Foot';
import { HtmlContent } from '@/components/HtmlContent';
import { Stars } from '@/components/Stars';
import { StepLog } from '@/components/StepLog';
import { ApprovalDetailPage, type DetailPage } from '@/features/flowstate/pages/ApprovalDetailPage';
import { FlowStateSubmitBar } from '@/features/flowstate/pages/FlowStateSubmitBar';
import { getRouteList } from '@/features/flowstate/routeList';
import { type Visit, VisitorAudit } from '@/features/visitors/pages/VisitorAudit';
import { nodeStatusClass } from '@/forms/nodes';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { onBackInView } from '@/framework/utils/backInView';
import { formatDate, formatDateTime } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { isMe, mayOnlyLook } from '@/shared/currentUser';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { chooseEquipment, isAccepted, questionsRoute } from '../equipment';
import { type OrderDetailState, workorderDetail } from '../models/workorderDetail';
import { offeredState, toGrab } from '../offeredState';
import { hiddenTriggers, type OrderContext, type OrderFoot, orderFoot } from '../orderFoot';
import { orderQuestion } from '../orderQuestion';
import { EquipmentList } from './EquipmentList';
import { Page as EvaluateModal } from './EvaluateModal';
import { PatrolLines } from './PatrolLines';
import { Receiver as ReceiverCard } from './Receiver';
import { ScrollShadow } from './ScrollShadow';
import { SitePhotos } from './SitePhotos';

const { wbgd, xjgd, xggd, wply } = ProcessItemType;

const timeText = (time: string) => formatDate(time, 'yyyy.MM.dd hh:mm:ss');

/**
 * Kept in the page's state beside the loaded data, so `inputData` opens and closes the dialogs.
 */
interface Dialogs {
  evaluateModal?: boolean;
  /** A visitor is about to be let in. */
  visit?: Visit;
}

/** One order: what it is about, how far it has come, and what the user can do about it. */
export class WorkorderDetailPage extends CommonDetailPage<OrderDetailState & Dialogs> {
  static override namespace = workorderDetail.namespace;
  override needs = ['applyDetailData'] as const;
  readonly orderID: string = this.props.match?.params.workorderID;
  /**
   * Set by `onRef` when the form is embedded. It stays undefined for orders that show no form, so
   * each use has to allow for that.
   */
  private formPage?: DetailPage;
  /**
   * The last answer of `openedFrom` while the address was this page's own; empty until then.
   */
  private knownContext: OrderContext = {};
  /** The order as it was when it was led on from here. Until the new one is there, its buttons stay pale. */
  private left?: WorkOrderDetailData;
  /**
   * Ends the listening that `componentDidMount` began.
   */
  private stopLooking?: () => void;

  override componentDidMount(): void {
    void this.dispatch(workorderDetail.initPage({ id: this.orderID }));
    void this.loadAttach();
    this.stopLooking = onBackInView(this.renewRegistered, 0);
  }

  override componentWillUnmount(): void {
    super.componentWillUnmount();
    // Otherwise the listener would outlive the page and go on asking for its lists.
    this.stopLooking?.();
  }

  /** What codes at points and equipment lead to is registered outside of the app. */
  private renewRegistered = (): void => {
    // Skipped while another page lies above, since `onReturn` loads the order again on the way
    // back. A part that this kind of order never asked for has no load and is passed over.
    if (this.isOnTop()) for (const key of ['points', 'equipments']) void this.loadOf(key)?.retry();
  };

  protected override onReturn(): void {
    this.updateDetail();
  }

  /**
   * Loads the order but leaves the embedded form alone; `reload` is for the cases where the flow
   * itself has moved.
   */
  updateDetail = (): void => void this.dispatch(workorderDetail.initPage({ id: this.orderID }));

  /** The order has been led on, by the user or by somebody else. */
  private reload = (): void => {
    this.updateDetail();
    void this.formPage?.load();
  };

  private ledOn = (): void => {
    // Has to be noted before the reload. `renderOutdated` compares this very object with the
    // current one, so they differ as soon as a new order has arrived.
    this.left = this.detail;
    this.reload();
  };

  /** The page's own address says so; that of a page above it doesn't. */
  private get openedFrom(): OrderContext {
    // A parameter counts when it has any text: hideBtn=1 is set, while a bare hideBtn= is not.
    const has = (name: string) => !!this.getSearchParam(name);
    if (this.props.match?.isExact) {
      this.knownContext = {
        hideBtn: has('hideBtn'),
        isProcess: has('isProcess'),
        isGrab: has('isGrab'),
        isMySubmit: has('isMySubmit'),
      };
    }
    // While a page above changes the address, this keeps giving the last known answer, so the
    // buttons don't change underneath it.
    return this.knownContext;
  }

  /**
   * For code that runs once the order is there. The header can be drawn earlier, so it reads the
   * state itself and falls back to 工单.
   */
  private get detail(): WorkOrderDetailData {
    return this.getState('applyDetailData')!;
  }

  override renderHeaderContent(): ReactNode {
    return this.getState('applyDetailData')?.Order.CatalogueName ?? '工单';
  }

  override renderHeadBody(): ReactNode {
    // ScrollShadow listens to the element that directly follows it, so it has to stand right
    // before the body that scrolls.
    return document.documentElement.classList.contains('theme-white') && <ScrollShadow />;
  }

  renderHeaderView(): ReactNode {
    const { Order, StateVM } = this.detail;
    return (
      <section className="card">
        <h2 className="title">
          {Order.Subject}
          <span className={`state-style ${nodeStatusClass(StateVM)}`}>{orderDisplayStatus(Order)}</span>
        </h2>
        <p className="soft">{Order.OrderNo}</p>
      </section>
    );
  }

  private renderForm(): ReactNode {
    const { Order, StateVM } = this.detail;
    // Without a state of the flow there is no form to embed. A missing StateVM also leaves the
    // footer without buttons.
    if (!Order.FlowStateID || !StateVM) return <NoData text="工单的流程信息不存在，请联系管理员" />;
    return this.renderEmbeddedView(ApprovalDetailPage, {
      stateID: Order.FlowStateID,
      readOnly: true,
      onRef: (page: DetailPage) => (this.formPage = page),
    });
  }

  // ---- What the order looks after ----

  private open(record: EquipmentRecord): void {
    // The order of the cases matters. With a Status, the equipment has been registered: without an
    // order of its own its answers are shown, a maintenance that can still be corrected is opened
    // for editing, and anything else is shown as it is. Without a Status, either a message says
    // why nothing opens, or a new registration starts.
    const { ID, Status, DeviceOrderID, DeviceFlowCode, FlowStateID } = record;
    const { CatalogueID, FlowStateStatus } = this.detail.Order;
    const isMaintenance = CatalogueID === wbgd;
    const registration = `isWB=1&EquipmentID=${ID}&showheader=1`;
    if (Status && !DeviceOrderID) {
      this.goTo(`${questionsRoute(record, isMaintenance ? 'wb' : 'h5xj')}&isDetail=1&showheader=1`);
    } else if (Status && isMaintenance && this.getState('isWBSure') && FlowStateStatus !== '已完成') {
      // Equipment 5 with device order 12 and flow state 34 leads to
      // routeEdit/12/34?isReSubmit=1&isWB=1&EquipmentID=5&showheader=1.
      this.goTo(`routeEdit/${DeviceOrderID}/${FlowStateID}?isReSubmit=1&${registration}`);
    } else if (Status) {
      this.goTo(`wbDetail/${DeviceOrderID}?showheader=1`);
    } else if (isMaintenance) {
      toast.fail('维保人员尚未登记');
    } else if (!DeviceFlowCode) {
      toast.fail('此设备无巡检模板');
    } else if (!this.openedFrom.hideBtn) {
      // Handed over before the page opens, as the address carries no more of the equipment than
      // its ID. With hideBtn set this case does nothing, since the order was opened just to be
      // looked at.
      chooseEquipment(record);
      this.goTo(`create/${DeviceFlowCode}?${registration}`);
    }
  }

  renderOtherList(): ReactNode {
    const { Order } = this.detail;
    // Until the order is accepted the entries can't be opened and there is no section for photos.
    const isOpen = isAccepted(Order);
    // One reason is enough to lock the photos: isWBSure is set, the page was opened without
    // buttons, or the order is finished.
    const isReadonly =
      !!this.getState('isWBSure') || this.openedFrom.hideBtn || Order.FlowStateStatus === '已完成';
    return (
      <>
        <section className="adm-list">
          <h2 className="adm-list-header">{Order.CatalogueID === wbgd ? '维保清单' : '巡检清单'}</h2>
          {this.renderPart('equipments', equipments => (
            <EquipmentList
              equipments={equipments}
              onOpen={isOpen ? record => this.open(record) : undefined}
            />
          ))}
        </section>
        {isOpen && (
          <SitePhotos orderID={this.orderID} readonly={isReadonly} onSave={() => void this.saveAttach()} />
        )}
      </>
    );
  }

  private openPoint = (ID: number): void => this.goTo(`h5xg?id=${ID}&isDetail=1&showheader=1`);

  // ---- What has happened ----

  renderLogs(): ReactNode {
    return this.renderPart('applyLogData', entries => {
      // `map` makes a new array, so the `reverse` below, which works in place, leaves the loaded
      // entries in their order.
      const steps = entries.map(({ InputTime, Inputer, Description, Remarks }) => ({
        time: timeText(InputTime),
        lines: [joinNonEmpty([Inputer, Description], '：'), Remarks],
      }));
      // Those of requisitions come the other way round.
      return (
        <StepLog title="工单进度" steps={this.detail.Order.CatalogueID === wply ? steps.reverse() : steps} />
      );
    });
  }

  private renderRating({ RateScore = 0, InputTime, Title }: TopicRecord): ReactNode {
    return (
      <section className="card">
        <h2 className="title">我的评价</h2>
        <Stars value={RateScore} />
        <p className="soft">{formatDateTime(InputTime, 'yyyy-MM-dd hh:mm')}</p>
        <HtmlContent html={Title} />
      </section>
    );
  }

  renderEvaluate(): ReactNode {
    if (this.detail.Order.FlowStateStatus !== '已完成') return null;
    // Shows the first rating alone. With no Items or an empty list nothing is drawn.
    return this.renderPart('commentData', ({ Items = [] }) => Items[0] && this.renderRating(Items[0]));
  }

  private showRating = (evaluateModal: boolean): void => this.inputData({ evaluateModal });

  renderModal(): ReactNode {
    // Read ahead of the check below; the ID and subject tie the rating to this order.
    const { ID, Subject } = this.detail.Order;
    if (!this.getState('evaluateModal')) return null;
    return this.renderEmbeddedView(EvaluateModal, {
      title: '评价',
      evaluateTagClassCode: 'TICKET/pingjbq',
      bindTableName: 'TQWorkOrder',
      bindTableID: ID,
      bindTableValue: Subject,
      cancel: () => this.showRating(false),
      // Clearing commentData makes `isUnrated` false in the footer, because TotalItems must be
      // exactly 0 there and undefined isn't.
      success: () => {
        // Until it is known what was said, nobody is asked again.
        this.inputData({ evaluateModal: false, commentData: undefined });
        this.updateDetail();
      },
    });
  }

  override renderBody(): ReactNode {
    if (!this.hasLoaded) return null;
    const { Order, Receiver } = this.detail;
    // Orders of this catalogue show their points instead of a form, so `formPage` stays undefined
    // for them.
    if (Order.CatalogueID === xggd) {
      return (
        <>
          {this.renderHeaderView()}
          {this.renderPart('points', lines => (
            <PatrolLines lines={lines} onOpen={this.openPoint} />
          ))}
          {this.renderLogs()}
        </>
      );
    }
    return (
      <>
        {this.renderHeaderView()}
        {this.renderForm()}
        {[wbgd, xjgd].includes(Order.CatalogueID) && this.renderOtherList()}
        {this.renderLogs()}
        {Receiver && <ReceiverCard {...Receiver} />}
        {this.renderEvaluate()}
        {this.renderModal()}
        <VisitorAudit visit={this.getState('visit')} onClose={() => this.inputData({ visit: undefined })} />
      </>
    );
  }

  // ---- What can be done ----

  private get stateData(): StateRecord {
    // Worked out anew at each read from what is loaded so far. Equipment or points that are still
    // on their way are passed as undefined, and the offered steps can change once they arrive.
    const record = offeredState(this.detail, {
      equipments: this.getState('equipments'),
      isWBSure: this.getState('isWBSure'),
      points: this.getState('points'),
    });
    return this.openedFrom.isGrab ? toGrab(record) : record;
  }

  private cancel = async (): Promise<void> => {
    // StateVM is sure to be there: the button for this is drawn by `renderOwn`, which
    // `renderButtons` calls only with a state at hand.
    const { ID: StateID, FormData } = this.detail.StateVM!.State;
    if (!(await confirmDialog({ text: '确认取消？' }))) return;
    // Success and failure both load the order again, so the buttons follow where it really stands.
    // The page stays open, as `leave` is false.
    await this.send(workorderDetail.changeFlowstate({ FormData, StateID, RouteID: 10 }), {
      creates: true,
      after: this.reload,
      failed: this.reload,
      done: '取消成功',
      leave: false,
    });
  };

  private renderOwn({ own, canCancel }: Extract<OrderFoot, { own: string }>): ReactNode {
    // The text of the button decides: 立即评价 opens the rating on this page, and any other leads to
    // the requisition with the flow state of this order.
    const open = () =>
      own === '立即评价'
        ? this.showRating(true)
        : this.goTo(`itemRequisitionAdd?StateID=${this.detail.Order.FlowStateID}`);
    return (
      <Foot
        buttons={[
          ...(canCancel ? [{ text: '取消', onTap: this.cancel }] : []),
          { text: own, onTap: open, primary: true },
        ]}
      />
    );
  }

  /** The order has been led on, and could not be loaded since. */
  private renderOutdated(): ReactNode {
    // Three things must hold: the order was led on from here, the object shown is still the old
    // one, and no load is running. Before any step `left` is undefined and differs from the loaded
    // order, so nothing is said.
    if (this.detail !== this.left || this.loadOf('applyDetailData')?.isLoading) return null;
    return (
      <p className="foot-reason">
        工单没有加载出来，
        <button type="button" className="link" onClick={this.reload}>
          重新加载
        </button>
      </p>
    );
  }

  private renderButtons(): ReactNode {
    const { Order: order, StateVM } = this.detail;
    // Kept in a constant because the getter builds its result at each read. It is undefined for an
    // order without a flow state.
    const stateData = StateVM && this.stateData;
    // The order counts as grabbed when no route with the Grab trigger is offered. It counts as
    // unrated when it is finished and the loaded ratings number 0; while they are still loading it
    // doesn't, so nobody is asked too early.
    const foot = orderFoot(this.openedFrom, {
      order,
      isGrabbed: !getRouteList(stateData, { triggerCodes: [WorkOrderTrigger.Grab] }).length,
      isUnrated: order.FlowStateStatus === '已完成' && this.getState('commentData')?.TotalItems === 0,
      isHost: isMe(order.PrincipalUserID),
      mayOnlyLook: mayOnlyLook(),
    });
    if (!foot || !stateData) return null;
    // A foot with `own` replaces the flow's routes by a button of the page; otherwise
    // `foot.routes` says which triggers the bar may show.
    if ('own' in foot) return this.renderOwn(foot);
    // A step taken here goes through `ledOn`, which remembers the old order for `renderOutdated`.
    // `onMovedOn` gets the plain `reload`, which leaves `left` as it was.
    return this.renderEmbeddedView(FlowStateSubmitBar, {
      stateData,
      ask: orderQuestion(this, this.detail, visit => this.inputData({ visit })),
      triggerCodes: foot.routes,
      hidTriggerCodes: hiddenTriggers,
      isAutoSubmit: true,
      operationComplete: this.ledOn,
      onMovedOn: this.reload,
    });
  }

  override renderFooter(): ReactNode {
    return (
      <>
        {this.renderOutdated()}
        {this.renderButtons()}
      </>
    );
  }
}

export const Page = connectPage(WorkorderDetailPage);
