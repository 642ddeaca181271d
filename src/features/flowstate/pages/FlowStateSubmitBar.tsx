import type { ReactNode } from 'react';
import {
  type FlowForm,
  type FlowRoute,
  RouteShowType,
  type State,
  type StateRecord,
  type StateTransitPayload,
  type TransitAnswer,
} from '@/api/flowstate/records';
import { WorkOrderTrigger as Trigger } from '@/api/workorder/records';
import { showAlert } from '@/components/dialogs';
import { findNode, isNotCurrentHandler } from '@/forms/lookups';
import { changesIn, holdsForm, savedForm } from '@/forms/savedForm';
import { connectPage } from '@/framework/connectPage';
import type { Action, Answering } from '@/framework/models';
import { toast } from '@/framework/toast';
import { whenSent } from '@/framework/underWay';
import { renewCounts } from '@/shared/counters';
import { ModelPage } from '@/shared/pages/ModelPage';
import { cannotTell, type Delivery, type FileHolder } from '@/shared/pages/Sending';
import { flowApprovalFromSubmit, type RoutesState } from '../models/flowApprovalFromSubmit';
import { handledByOthers } from '../models/sendStep';
import { getRouteList, type RouteFilter } from '../routeList';
import { contentOf, transitPayload, withAnswers, withoutAsked } from '../transitPayload';
import { RouteInput } from './RouteInput';
import './routes.css';

/** A page on which a request is filled in. */
export interface RequestForm extends FileHolder {
  /** Waits for its serial numbers, before `getFormData` checks them. */
  awaitNumbers(): Promise<void>;
  /** The request as it is to be sent; nothing when something in it is wrong, which the page has told. */
  getFormData(): StateRecord | undefined;
}

export interface FlowStateSubmitBarProps extends Pick<RouteFilter, 'triggerCodes' | 'hidTriggerCodes'> {
  /** The request whose routes are offered, or the one to load. */
  stateData?: StateRecord;
  stateID?: number;
  /** The page whose form is sent. Without one the request goes as it was saved, and what a route asks for is filled in here. */
  form?: RequestForm;
  /** Without it nothing is sent. */
  isAutoSubmit?: boolean;
  /** `autoOperation` takes over the routes with these triggers; "" stands for those that have none. */
  autoTriggerCodes?: readonly string[];
  autoOperation?: (triggerCode: string, payload: StateTransitPayload, route: FlowRoute) => unknown;
  /** May answer a function that asks something of the page's own before a route is taken. */
  ask?: (route: FlowRoute, bar: SubmitBar) => (() => unknown) | undefined;
  /** Runs right after the request was sent. Until it has succeeded, the request can be sent once more. */
  afterSent?: (payload: StateTransitPayload) => unknown;
  /** The question before a route that asks for nothing else. */
  modelDescribe?: string;
  /** 2 puts the buttons into a line of text. */
  buttonType?: 1 | 2;
  /** Called when the request has been led on, without waiting for the toast. The answer tells where it is now. */
  operationComplete?: (answer?: TransitAnswer) => unknown;
  /**
   * Called when a colleague has led the request on and this user's try was refused, or when photos came in after it.
   */
  onMovedOn?: () => unknown;
  onRef?: (bar: SubmitBar) => void;
}

interface BarState {
  /** The route whose fields are being filled in. */
  route?: FlowRoute;
  isAsking?: boolean;
}

interface Taking extends Delivery<TransitAnswer> {
  content: {};
  /** The form as it is sent, where the route may change it. */
  form?: string;
}

interface Way {
  /** The page whose files go along, when it is not the one around the bar. */
  files?: FileHolder;
  /** Nothing has been filled in. */
  asSaved?: boolean;
  /** The request's form as it was when the dialog opened. */
  loaded?: Partial<FlowForm>;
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

/**
 * The foot of a page that shows a request: a button for each way on. It asks what the way wants to know, sends the
 * request, and binds the files to it.
 *
 *     override renderFooter() {
 *       const { StateVM, Order } = this.getState('applyDetailData');
 *       return this.renderEmbeddedView(FlowStateSubmitBar, {
 *         stateData: StateVM, isAutoSubmit: true, hidTriggerCodes: [Trigger.HideButton],
 *         operationComplete: this.reload, onMovedOn: this.reload,
 *       });
 *     }
 *
 * `FlowStateApprovalFrom` has it by itself.
 */
export class SubmitBar extends ModelPage<RoutesState, FlowStateSubmitBarProps, BarState> {
  static override namespace = flowApprovalFromSubmit.namespace;
  static ownState = [];
  private readonly isDispatch = !!this.getSearchParam('isDispatch');
  private readonly isReSubmit = !!this.getSearchParam('isReSubmit');
  /** The state that was led on from here. Until the page shows the new one, nothing more can be done. */
  private left?: State;

  override componentDidMount(): void {
    this.props.onRef?.(this);
    this.initData();
  }

  initData(): void {
    const { stateData, stateID } = this.props;
    if (!stateData && stateID) void this.dispatch(flowApprovalFromSubmit.getState({ StateID: stateID }));
  }

  private get record(): StateRecord | undefined {
    return this.props.stateData ?? this.getState('stateData');
  }

  getRouteList(record = this.record): FlowRoute[] {
    const { triggerCodes, hidTriggerCodes, match } = this.props;
    const { isDispatch, isReSubmit } = this;
    const routeID = Number(match?.params.routeID) || undefined;
    return getRouteList(record, { triggerCodes, hidTriggerCodes, isDispatch, isReSubmit, routeID });
  }

  // ---- Questions ----

  /** What comes before a route can be taken, if anything does. */
  private questionFor(route: FlowRoute): (() => unknown) | undefined {
    const { autoOperation, form, ask } = this.props;
    if (autoOperation) return undefined;
    const own = ask?.(route, this);
    if (own) return own;
    // What is wrong in the form around has to be seen: the dialog would cover it.
    const askInput = () => (!form || form.getFormData()) && this.setState({ route, isAsking: true });
    if (route.ShowType === RouteShowType.ModalInput) return askInput;
    if (route.ShowType === RouteShowType.FullScreenInput) return () => toast.info('未传入工单数据');
    if (form) return undefined;
    const { Flow } = this.record!;
    const next = findNode(Flow.Process.Nodes, route.ToNodeID);
    const opens = ({ Permissions }: Pick<FlowRoute, 'Permissions'>) =>
      Permissions?.some(({ IsEditable }) => IsEditable);
    // Where nobody writes at the next node, what was reported stays; and a form that can only be read is no question.
    const asksNothing = (next && !opens(next)) || (route.Permissions?.length && !opens(route));
    return asksNothing ? () => this.askPlainly(route) : askInput;
  }

  private askPlainly(route: FlowRoute): void {
    showAlert('操作提示', this.props.modelDescribe ?? `您确定${route.RouteName}吗?`, [
      { text: '取消' },
      { text: '确认', onTap: () => this.leadAsSaved(route) },
    ]);
  }

  // ---- Sending ----

  /** The page stays open, unless it was opened to send an order to somebody. */
  private get leave(): false | undefined {
    return this.isDispatch ? undefined : false;
  }

  /** A tap on the button of a route. */
  submit = async (route: FlowRoute): Promise<void> => {
    if (!this.record || this.sending.isBusy) return;
    const { form } = this.props;
    if (form) await this.sending.cover(() => form.awaitNumbers());
    if (!this.isOnTop()) return;
    const ask = this.questionFor(route);
    if (ask) {
      const { leave } = this;
      // What got lost may have led the request on: then there is nothing to ask.
      if (await this.sending.isOpen({ done: `${route.RouteName}成功`, leave })) ask();
      return;
    }
    const filled = form?.getFormData();
    if (filled) void this.lead(route, filled.Flow.Form);
  };

  /** The request goes as it was saved: what the server has in the flow itself is an empty form. */
  leadAsSaved(route: FlowRoute, afterSuccess?: () => void): void {
    void this.lead(route, this.record!.State.FormData ?? '', { asSaved: true, afterSuccess });
  }

  /** What stands in a form around the dialog goes along with the answers. */
  private leadWithInput = (input: FlowForm, files: FileHolder, loaded: Partial<FlowForm>): void => {
    const route = this.state.route!;
    const { form } = this.props;
    if (!form) {
      void this.lead(route, input, { files, loaded: withoutAsked(loaded, input, route) });
      return;
    }
    const filled = form.getFormData();
    if (filled) void this.lead(route, withAnswers(filled.Flow.Form, input, route), { files });
  };

  private async lead(route: FlowRoute, form: FlowForm | string, way: Way = {}): Promise<void> {
    const { autoTriggerCodes, autoOperation, isAutoSubmit } = this.props;
    const record = this.record!;
    const payload = transitPayload(record, route, form);
    const { TriggerCode = '' } = route;
    if (autoOperation && autoTriggerCodes?.includes(TriggerCode)) {
      autoOperation(TriggerCode, payload, route);
    } else if (isAutoSubmit) {
      await this.transit(route, payload, way);
    }
  }

  private async transit(route: FlowRoute, payload: StateTransitPayload, way: Way): Promise<void> {
    const { files = this.props.form, asSaved, loaded, afterSuccess } = way;
    const { FormData } = payload;
    await this.take(route, flowApprovalFromSubmit.transitState(payload, { asSaved, loaded }), {
      question: this.isReSubmit && `确定${route.RouteName}？`,
      content: contentOf(payload),
      form: asSaved ? undefined : FormData,
      files,
      after: async () => {
        await this.props.afterSent?.(payload);
        afterSuccess?.();
      },
      leave: this.leave,
    });
    void whenSent()?.then(() => this.isOnTop() && this.props.onMovedOn?.());
  }

  /** Sends what leads the request along a route, unless an earlier try has done so after all. */
  take(
    route: FlowRoute,
    action: Action & Answering<TransitAnswer>,
    { form, ...submission }: Taking,
  ): Promise<unknown> {
    const { State } = this.record!;
    const stays = route.ToNodeID === State.CurNodeID;
    const find = async (isChanged: boolean, isRefused: boolean) => {
      // The page already shows the request at its new node: there is nothing to find out.
      if (this.record!.State.CurNodeID !== State.CurNodeID) return undefined;
      return stays
        ? this.findSaved(State, form, isChanged || isRefused)
        : this.findTaken(State, route, form, isRefused);
    };
    return this.send(action, {
      ...submission,
      after: async answer => {
        await submission.after?.(answer);
        this.completed(answer);
      },
      creates: true,
      find,
      isOwn: true,
      step: stays ? { ID: State.ID } : State,
      record: () => State.ID,
      done: `${route.RouteName}成功`,
      context: '',
    });
  }

  private closeQuestion(): void {
    this.setState({ isAsking: false });
  }

  private completed(answer?: TransitAnswer): void {
    this.left = this.record!.State;
    this.closeQuestion();
    this.initData();
    void renewCounts();
    this.props.operationComplete?.(answer);
  }

  private askWhereItStands = ({ ID }: State) =>
    this.dispatch(flowApprovalFromSubmit.getState({ StateID: ID }));

  /**
   * After a lost answer: where the request stands tells whether the route was taken. When it was refused, a colleague
   * whom it waited for as well may have taken it, or the user himself on another device.
   */
  private async findTaken(from: State, route: FlowRoute, form: string | undefined, isRefused: boolean) {
    const { ToNodeID, TriggerCode } = route;
    const isOnlyHandler = this.record!.CurrentUserList?.length === 1;
    const record = await this.askWhereItStands(from);
    const { State } = record;
    if (State.CurNodeID === from.CurNodeID) return undefined;
    // A colleague who grabs an order leads it to the same node; any other route takes it from its handler.
    const isGrab = TriggerCode === Trigger.Grab;
    if (isGrab && isNotCurrentHandler(record)) return this.refuse();
    const isThere = State.CurNodeID === ToNodeID;
    if (isThere && (isGrab || (!isRefused && isOnlyHandler))) return { State };
    if (isRefused && !isOnlyHandler) return this.refuse();
    // A colleague may have led it on since: then only what was written for the route tells whose try came in.
    const sent: FlowForm | undefined = form && JSON.parse(form);
    const written = sent && changesIn(sent, withoutAsked(savedForm(from), sent, route));
    const isOwn = written?.Controls.length ? holdsForm(savedForm(State), written) : isThere;
    return isOwn ? { State } : this.refuse();
  }

  /**
   * After a lost answer of a route that stays at its node: the saved form tells, unless the route changes nothing in it.
   * What has been corrected since can go out in any case.
   */
  private async findSaved(from: State, form: string | undefined, isChanged: boolean) {
    const { State } = await this.askWhereItStands(from);
    const isHere = State.CurNodeID === from.CurNodeID;
    if (isHere && isChanged) return undefined;
    const sent: FlowForm | undefined = form && JSON.parse(form);
    // Whoever has led it on since may have written something else in it.
    const wanted = sent && !isHere ? changesIn(sent, savedForm(from)) : sent;
    if (wanted && holdsForm(savedForm(State), wanted)) return { State };
    if (!isHere) return this.refuse();
    return form ? undefined : cannotTell;
  }

  private refuse(): never {
    this.movedOn();
    throw handledByOthers();
  }

  /** What was asked for the route is of no use any more. */
  private movedOn(): void {
    this.closeQuestion();
    this.initData();
    this.props.onMovedOn?.();
  }

  // ---- What is shown ----

  /** Says why a button can't be used. */
  btnWrapperClick({ disabled, reason }: FlowRoute): void {
    if (disabled && reason) showAlert('操作提示', reason);
  }

  private renderButton(route: FlowRoute, count: number): ReactNode {
    const isPrimary = count === 1 || darkBtns.includes(route.TriggerCode);
    const look = `${isPrimary ? 'adm-button-primary' : ''} ${count > 3 ? 'size-16' : ''}`;
    return (
      <div key={route.RouteID} className="route" onClick={() => this.btnWrapperClick(route)}>
        <button
          type="button"
          className={`adm-button adm-button-block ${look}`}
          disabled={route.disabled || this.record?.State === this.left}
          onClick={() => this.submit(route)}
        >
          {route.RouteName}
        </button>
      </div>
    );
  }

  private renderRoutes(): ReactNode {
    const routes = this.getRouteList();
    if (!routes.length) return null;
    const reasons = routes.flatMap(({ disabled, reason }) => (disabled && reason) || []);
    return (
      <>
        {reasons.length > 0 && <p className="foot-reason">{reasons.join('；')}</p>}
        <footer className={this.props.buttonType === 2 ? 'routes inline' : 'foot routes'}>
          {routes.map(route => this.renderButton(route, routes.length))}
        </footer>
      </>
    );
  }

  override render(): ReactNode {
    const { stateData, stateID } = this.props;
    const { record, state } = this;
    const isBusy = this.isLoading();
    // What is on its way may be refused: then the answers are still there.
    const close = () => !isBusy && this.closeQuestion();
    return (
      <>
        {stateData || !stateID
          ? this.renderRoutes()
          : this.renderPart('stateData', () => this.renderRoutes())}
        {record && (
          <RouteInput
            page={this}
            stateID={record.State.ID}
            route={state.route}
            isOpen={!!state.isAsking}
            isBusy={isBusy}
            onClose={close}
            onOk={this.leadWithInput}
          />
        )}
        {this.renderLoading()}
      </>
    );
  }
}

export const FlowStateSubmitBar = connectPage(SubmitBar);
