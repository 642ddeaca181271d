import type { ReactNode } from 'react';
import {
  type FlowForm,
  type FlowRoute,
  type FormControl,
  RouteShowType,
  type StateRecord,
  type StateTransitPayload,
  type TransitAnswer,
} from '@/api/flowstate/records';
import type { VisitorAuditRequest } from '@/api/park/records';
import {
  InspectionStatus,
  type Order,
  ProcessItemType,
  WorkOrderTrigger as Trigger,
  WorkorderNamespace,
} from '@/api/workorder/records';
import { confirmDialog } from '@/components/asking';
import { DialogBox, showAlert } from '@/components/dialogs';
import { Foot } from '@/components/Foot';
import { Popup } from '@/components/Popup';
import { findNode } from '@/forms/lookups';
import { connectPage } from '@/framework/connectPage';
import { toast } from '@/framework/toast';
import { formatToday } from '@/framework/utils/dates';
import { normalStatusRadios } from '@/shared/flowControls';
import { ModelPage } from '@/shared/pages/ModelPage';
import type { FileHolder } from '@/shared/pages/Sending';
import { approvalFromSubmit } from '../models/approvalFromSubmit';
import type { SendStep } from '../models/sendStep';
import { isRepair, isReportTime } from '../repairForm';
import { getRouteList, type RouteFilter } from '../routeList';
import { ApprovalDetailPage, type DetailPage } from './ApprovalDetailPage';
import { VisitorAudit } from './VisitorAudit';
import './routes.css';

export interface FlowStateSubmitBarProps extends Pick<RouteFilter, 'triggerCodes' | 'hidTriggerCodes'> {
  /** The request whose routes are offered, or the one to load. */
  stateData?: StateRecord;
  stateID?: number;
  /** The request as it is to be sent; nothing when something in it is wrong, which the page has told. */
  getFormData?: () => StateRecord | undefined;
  /** The page around it shows a saved request: what a route asks for is filled in here. */
  isEdit?: boolean;
  /** Without it nothing is sent. */
  isAutoSubmit?: boolean;
  /** Takes the routes with these triggers over. */
  autoTriggerCodes?: readonly string[];
  autoOperation?: (triggerCode: string, payload: StateTransitPayload, route: FlowRoute) => unknown;
  /** The page that holds the files of the request. */
  files?: FileHolder;
  order?: Order;
  /** The question before a route that asks for nothing else. */
  modelDescribe?: string;
  /** 2 puts the buttons into a line of text. */
  buttonType?: 1 | 2;
  /** The request has been led on; the answer tells where. Nothing waits for the toast. */
  operationComplete?: (answer?: TransitAnswer) => unknown;
  /** Somebody else has led the request on, and this user's try was refused. */
  onMovedOn?: () => unknown;
  onRef?: (bar: SubmitBar) => void;
}

interface BarState {
  /** The request, when the page has not given it. */
  stateData?: StateRecord;
  /** The route whose fields are being filled in. */
  route?: FlowRoute;
  isAsking?: boolean;
  visit?: VisitorAuditRequest;
}

interface Way {
  /** The page whose files go along, when it is not the one around the bar. */
  files?: FileHolder;
  afterSuccess?: () => void;
}

/** The routes that a page stresses. */
const darkBtns: (string | undefined)[] = [
  Trigger.WorkOrderSubmitTrigger,
  Trigger.WorkOrderFinishTrigger,
  Trigger.AuditPass,
  Trigger.WBSubmit,
  Trigger.WorkOrderRepairCompleteTrigger,
  Trigger.WorkOrderAcceptTrigger,
  Trigger.WorkOrderAssignTrigger,
  Trigger.WorkOrderCheckRegisterTrigger,
  Trigger.WorkOrderRepairSuccessTrigger,
  Trigger.Revoke,
  Trigger.Edit,
  Trigger.WorkOrderResubmitTrigger,
];

const plateCode = '78cfa7e0-9546-4960-8dec-e00a0760c919';

/**
 * The foot of a page that shows a request: a button for each way on. It asks what the way wants to know, sends the
 * request, and binds the files to it.
 *
 *     override renderFooter() {
 *       const { StateVM, Order } = this.getState('applyDetailData');
 *       return this.renderEmbeddedView(FlowStateSubmitBar, {
 *         stateData: StateVM, getFormData: () => StateVM, order: Order, isEdit: true, isAutoSubmit: true,
 *         hidTriggerCodes: [Trigger.HideButton],
 *         operationComplete: this.reload, onMovedOn: this.reload,
 *       });
 *     }
 *
 * `FlowStateApprovalFrom` has it by itself.
 */
export class SubmitBar extends ModelPage<SendStep, FlowStateSubmitBarProps, BarState> {
  static override namespace = approvalFromSubmit.namespace;
  static ownState = [];
  private readonly isDispatch = !!this.getSearchParam('isDispatch');
  private readonly isReSubmit = !!this.getSearchParam('isReSubmit');
  private readonly isWBEdit = this.isReSubmit && !!this.getSearchParam('isWB');
  private detailpage?: DetailPage;
  private lastPress?: { record: StateRecord; time: number };
  /** The route that was taken last, maybe without an answer. */
  private taken?: FlowRoute;

  override componentDidMount(): void {
    this.props.onRef?.(this);
    void this.initData();
  }

  async initData(): Promise<void> {
    const { stateData, stateID } = this.props;
    if (stateData || !stateID) return;
    this.setState({ stateData: await this.dispatch(approvalFromSubmit.getState({ StateID: stateID })) });
  }

  private get record(): StateRecord | undefined {
    return this.props.stateData ?? this.state.stateData;
  }

  getRouteList(record = this.record): FlowRoute[] {
    const { triggerCodes, hidTriggerCodes, match } = this.props;
    const { isDispatch, isReSubmit } = this;
    const routeID = Number(match?.params.routeID) || undefined;
    return getRouteList(record, { triggerCodes, hidTriggerCodes, isDispatch, isReSubmit, routeID });
  }

  // ---- Questions ----

  /** A visitor has applied and waits to be let in. */
  private get isNeedVisit(): boolean {
    const { stateData } = this.props;
    return stateData?.Flow.FlowCode === 'WorkOrder_FKYY_fk' && stateData.State.CurNode === '处理中';
  }

  /** What comes before a route can be taken, if anything does. */
  private questionFor(route: FlowRoute): (() => unknown) | undefined {
    const { autoOperation, isEdit } = this.props;
    const { State, Flow } = this.record!;
    const { RouteID, RouteName, ShowType } = route;
    if (autoOperation) return undefined;
    if (RouteName === '检查情况登记')
      return () => this.goTo(`repairRegister?StateID=${State.ID}&RouteID=${RouteID}`);
    if (this.isNeedVisit && route.TriggerCode === Trigger.AuditPass) return this.askAboutVisit;
    const askInput = () => this.setState({ route, isAsking: true });
    if (ShowType === RouteShowType.ModalInput) return askInput;
    if (ShowType === RouteShowType.FullScreenInput) return () => this.openWholeForm(route);
    if (!isEdit) return undefined;
    const next = findNode(Flow.Process.Nodes, route.ToNodeID);
    const asksNothing = next && !next.Permissions.some(({ IsEditable }) => IsEditable);
    return asksNothing ? () => this.askPlainly(route) : askInput;
  }

  private openWholeForm({ RouteID }: FlowRoute): void {
    const { order } = this.props;
    if (order) this.goTo(`routeEdit/${order.ID}/${this.record!.State.ID}/${RouteID}?isReSubmit=1`);
    else toast.info('未传入工单数据');
  }

  private askPlainly(route: FlowRoute): void {
    showAlert('操作提示', this.props.modelDescribe ?? `您确定${route.RouteName}吗?`, [
      { text: '取消' },
      { text: '确认', onTap: () => this.leadAsSaved(route) },
    ]);
  }

  private askAboutVisit = (): void => {
    const { ID, FormData } = this.record!.State;
    const { Controls }: FlowForm = JSON.parse(FormData);
    const plates = Controls.find(({ ControlCode }) => ControlCode === plateCode)?.Value;
    this.setState({
      visit: { FlowStateID: ID, AuditStatus: 1, CarNumber: String(plates ?? '') },
    });
  };

  private grab = async (route: FlowRoute): Promise<void> => {
    if (!(await confirmDialog({ text: '您确定抢单吗？' }))) return;
    this.leadAsSaved(route, {
      afterSuccess: () => {
        this.jump(this.props.location!.pathname);
        void this.dispatch({
          type: `${WorkorderNamespace.workorderGrab}/input`,
          data: { needUpdate: true },
        });
      },
    });
  };

  // ---- Sending ----

  /** A tap on the button of a route. */
  submit = (route: FlowRoute): void => {
    if (!this.record || this.isPressed) return;
    const ask = this.questionFor(route);
    if (ask) {
      ask();
      return;
    }
    const filled = this.props.getFormData?.();
    if (filled) void this.lead(route, filled.Flow.Form);
  };

  /** The second tap of two was not meant, unless the request has become another by then. */
  private get isPressed(): boolean {
    const { record, time = 0 } = this.lastPress ?? {};
    return this.sending.isBusy || (record === this.record && Date.now() - time < 1000);
  }

  /** The request goes as it was saved: what the server has in the flow itself is an empty form. */
  private leadAsSaved(route: FlowRoute, way?: Way): void {
    const { State } = this.props.getFormData?.() ?? this.record!;
    void this.lead(route, State.FormData, way);
  }

  private leadWithInput = (): void => {
    const form = this.detailpage?.submit();
    if (form) void this.lead(this.state.route!, form, { files: this.detailpage });
  };

  /** A repair counts from the moment when it is reported. */
  specialHandleBeforeSubmit(form: FlowForm | string, record: StateRecord): string {
    if (typeof form === 'string') return form;
    if (!isRepair(record) || record.CurrentNode?.NodeID !== 1) return JSON.stringify(form);
    const Value = formatToday('yyyy-MM-dd hh:mm:ss');
    const Controls = form.Controls.map(control => (isReportTime(control) ? { ...control, Value } : control));
    return JSON.stringify({ ...form, Controls });
  }

  private async lead(route: FlowRoute, form: FlowForm | string, way: Way = {}): Promise<void> {
    const { autoTriggerCodes, autoOperation, isAutoSubmit } = this.props;
    const record = this.record!;
    const payload: StateTransitPayload = {
      StateID: record.State.ID,
      RouteID: route.RouteID,
      FormData: this.specialHandleBeforeSubmit(form, record),
      IsDefault: true,
      ViewAsCreator: true,
      Opinions: [],
      Numbers: [],
      IsFavorite: false,
    };
    this.lastPress = { record, time: Date.now() };
    if (autoOperation && route.TriggerCode && autoTriggerCodes?.includes(route.TriggerCode)) {
      autoOperation(route.TriggerCode, payload, route);
    } else if (isAutoSubmit) {
      await this.transit(route, payload, way);
    }
  }

  private async transit(route: FlowRoute, payload: StateTransitPayload, way: Way): Promise<void> {
    const record = this.record!;
    const { files = this.props.files, afterSuccess } = way;
    const earlier = this.taken ?? route;
    let taken = route;
    this.taken = route;
    await this.send(
      approvalFromSubmit.transitState(payload, { refused: () => void this.checkMoved(record) }),
      {
        question: this.isReSubmit && `确定${route.RouteName}？`,
        creates: true,
        find: async () => {
          taken = earlier;
          return this.findTaken(record, earlier);
        },
        files,
        record: ({ State }) => State.ID,
        after: answer => {
          this.completed(answer);
          afterSuccess?.();
          if (this.isWBEdit && !this.isDispatch) this.reportDevice(payload.FormData);
        },
        get done() {
          return `${taken.RouteName}成功`;
        },
        leave: this.isDispatch ? undefined : false,
      },
    );
  }

  private completed(answer?: TransitAnswer): void {
    this.lastPress = { record: this.record!, time: Date.now() };
    this.setState({ isAsking: false, visit: undefined });
    void this.initData();
    this.props.operationComplete?.(answer);
  }

  private askWhereItStands = ({ State }: StateRecord) =>
    this.dispatch(approvalFromSubmit.getState({ StateID: State.ID }));

  /** After a lost answer: where the request stands tells whether the route was taken. */
  private async findTaken(from: StateRecord, { ToNodeID }: FlowRoute): Promise<TransitAnswer | undefined> {
    const { State } = await this.askWhereItStands(from);
    if (State.CurNodeID === from.State.CurNodeID) return undefined;
    if (State.CurNodeID === ToNodeID) return { State };
    this.movedOn();
    throw { errmsg: '您已不是当前表单的处理人' };
  }

  /** The server has refused a route: maybe because somebody else was faster. */
  private async checkMoved(from: StateRecord): Promise<void> {
    const { State } = await this.askWhereItStands(from);
    if (State.CurNodeID !== from.State.CurNodeID) this.movedOn();
  }

  private movedOn(): void {
    void this.initData();
    this.props.onMovedOn?.();
  }

  private letIn = (request: VisitorAuditRequest): void => {
    void this.send(approvalFromSubmit.visitorAudit(request), {
      after: () => this.completed(),
      done: '审核通过成功',
      leave: false,
    });
  };

  // ---- Orders of a single equipment ----

  /** Notes at the equipment what its order has found. */
  wbEditCallback(controls: readonly FormControl[] = [], callback: () => void = () => {}): void {
    const { stateID, id } = this.props.match!.params;
    const isAbnormal = normalStatusRadios(controls).some(({ Value }) => Value === '异常');
    void this.dispatch({
      type: `${WorkorderNamespace.h5Workorder}/submitXJ`,
      data: {
        Status: isAbnormal ? InspectionStatus.Abnormal : InspectionStatus.Normal,
        FlowStateID: stateID,
        DeviceOrderID: id,
        ID: this.getSearchParam('EquipmentID'),
      },
      callback,
    });
  }

  private reportDevice(FormData: string): void {
    const { Controls }: FlowForm = JSON.parse(FormData);
    const data = this.props.match!.params.workorderID;
    const list = this.getSearchParam('showheader')
      ? { type: `${WorkorderNamespace.workorderDetail}/getRecordEquipments`, data, isWB: true }
      : { type: `${WorkorderNamespace.h5Workorder}/getRecordEquipments`, data };
    this.wbEditCallback(Controls, () => void this.dispatch(list));
  }

  // ---- What is shown ----

  /** Says why a button can't be used. */
  btnWrapperClick({ disabled }: FlowRoute): void {
    const { order } = this.props;
    const isTaken =
      order?.CatalogueID === ProcessItemType.wply && order.Q7415DisplayStatus === '待审批已领取';
    if (disabled && isTaken) showAlert('操作提示', '物品已领用，无法审核退回');
  }

  private renderGrab({ Flow }: StateRecord): ReactNode {
    const route = Flow.Process.Routes.find(({ RouteName }) => RouteName === '抢单');
    if (!route) return null;
    return <Foot buttons={[{ text: '抢单', onTap: () => this.grab(route), primary: true }]} />;
  }

  private renderButton(route: FlowRoute, count: number): ReactNode {
    const isPrimary = count === 1 || darkBtns.includes(route.TriggerCode);
    const look = `${isPrimary ? 'adm-button-primary' : ''} ${count > 3 ? 'size-16' : ''}`;
    return (
      <div key={route.RouteID} className="route" onClick={() => this.btnWrapperClick(route)}>
        <button
          type="button"
          className={`adm-button adm-button-block ${look}`}
          disabled={route.disabled}
          onClick={() => this.submit(route)}
        >
          {route.RouteName}
        </button>
      </div>
    );
  }

  private renderModal(): ReactNode {
    const { route, isAsking } = this.state;
    const close = () => this.setState({ isAsking: false });
    return (
      <Popup name={route?.RouteName ?? ''} position="center" visible={isAsking} onClose={close}>
        {route && (
          <DialogBox
            title={`您确认${route.RouteName}吗？`}
            isBusy={this.isLoading()}
            buttons={[
              { text: '取消', onTap: close },
              { text: '确定', onTap: this.leadWithInput },
            ]}
          >
            {this.renderEmbeddedView(ApprovalDetailPage, {
              stateID: this.record!.State.ID,
              isEdit: true,
              RouteID: route.RouteID,
              nextRouteID: route.ToNodeID,
              isModalInput: true,
              onRef: (page: DetailPage) => (this.detailpage = page),
            })}
          </DialogBox>
        )}
      </Popup>
    );
  }

  override render(): ReactNode {
    const { stateData, buttonType = 1 } = this.props;
    if (stateData && this.getSearchParam('isGrab')) return this.renderGrab(stateData);
    const routes = this.getRouteList();
    return (
      <>
        {routes.length > 0 && (
          <footer className={buttonType === 1 ? 'foot routes' : 'routes inline'}>
            {routes.map(route => this.renderButton(route, routes.length))}
          </footer>
        )}
        {this.renderModal()}
        <VisitorAudit
          request={this.state.visit}
          isBusy={this.isLoading()}
          onClose={() => this.setState({ visit: undefined })}
          onOk={this.letIn}
        />
        {this.renderLoading()}
      </>
    );
  }
}

export const FlowStateSubmitBar = connectPage(SubmitBar);
