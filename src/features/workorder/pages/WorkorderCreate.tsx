import type { ReactNode } from 'react';
import type { FlowRoute, StateTransitPayload } from '@/api/flowstate/records';
import { type Order, WorkOrderTrigger as Trigger, type WorkOrderSubmission } from '@/api/workorder/records';
import { type FillPage, FlowStateApprovalFrom } from '@/features/flowstate/pages/FlowStateApprovalFrom';
import { contentOf } from '@/features/flowstate/transitPayload';
import type { ComponentProps } from '@/framework/ComponentBase';
import { connectPage } from '@/framework/connectPage';
import type { PageProps } from '@/framework/PageBase';
import { firmSettings } from '@/shared/firmSettings';
import { defaultApprovers, newOrder } from '@/shared/newOrder';
import { ModelPage } from '@/shared/pages/ModelPage';
import type { Delivery } from '@/shared/pages/Sending';
import { changesDeviceOrder, noteChange } from '../deviceOrder';
import { getQueryString } from '../getQueryString';
import {
  type CreatedOrder,
  type CreateState,
  type Registration,
  wrokorderCreate,
} from '../models/wrokorderCreate';

export interface CreateProps {
  /** The catalogue of the new order, when the address doesn't name it. */
  code?: string;
  /** Called after the sending when another page holds the form. */
  submitCallback?: () => void;
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/**
 * Makes an order of any kind: the form of its flow, whose first step and the order are sent together. With the ID of
 * a flow state in the address it fills in the form of an order that exists.
 */
export class WorkorderCreate<P = object> extends ModelPage<CreateState, CreateProps & P> {
  static override namespace = wrokorderCreate.namespace;
  static ownState = [];
  /** The form scrolls by itself. */
  override scrollable = false;
  protected fillPage?: FillPage;
  /** These steps make the order. One without a trigger does, too: led on by itself, it would be in no list. */
  protected autoTriggerCodes = [Trigger.WorkOrderSubmitTrigger, Trigger.WBSubmit, Trigger.Temp, ''];
  protected hidTriggerCodes?: Trigger[] = [
    Trigger.UserConfirm,
    Trigger.CancelAssign,
    Trigger.AuditPass,
    Trigger.AuditReturn,
    Trigger.WorkOrderFreeRepairTrigger,
    Trigger.WorkOrderCancelTrigger,
    Trigger.HideButton,
  ];
  readonly code: string | undefined = this.props.match?.params.code ?? this.props.code;
  /** The request of an order that exists. */
  readonly stateID = Number(this.props.match?.params.stateID) || undefined;
  override needs = this.stateID ? [] : (['flowID'] as const);
  /** The form of an order that exists loads by itself. */
  override showloading = !this.stateID;

  override componentDidMount(): void {
    void this.dispatch(wrokorderCreate.initPage({ code: this.code }));
  }

  protected getOrder(_payload: StateTransitPayload): Partial<Order> {
    return {
      ...newOrder(this.getState('catalogue')!),
      CustomerID: firmSettings.qcID,
      CustomerName: firmSettings.qcName,
      BindTableName: getQueryString('BindTableName'),
      BindTableID: getQueryString('BindTableID'),
      PrincipalUserID: getQueryString('PrincipalUserID'),
      PrincipalUser: decoded(getQueryString('PrincipalUser')),
      Inputer: this.isAuth() ? undefined : '匿名提交',
    };
  }

  protected stateOf(payload: StateTransitPayload): WorkOrderSubmission['State'] {
    return this.isAuth() ? payload : { ...payload, DefaultApprovers: defaultApprovers };
  }

  /**
   * Sends the order together with the first step of its flow. After a lost answer it is looked for there; that of an
   * equipment by its record, which is noted at the equipment.
   */
  protected post(payload: StateTransitPayload, submission: Delivery<CreatedOrder>, equipment?: Registration) {
    const { State: step, Flow } = this.fillPage!.record!;
    const ways = (Flow.Process.Routes ?? []).filter(({ FromNodeID }) => FromNodeID === step.CurNodeID);
    const own = ways.find(({ RouteID }) => RouteID === payload.RouteID)?.ToNodeID;
    // After a refusal: where only an earlier try can have led it, which kept it for later, or sent it.
    const others = ways.flatMap(({ ToNodeID }) => (ToNodeID === own ? [] : ToNodeID));
    const order = { Order: this.getOrder(payload), State: this.stateOf(payload) };
    const { submit, submitOnce, find, findOrder } = wrokorderCreate;
    return this.send(equipment ? submitOnce(order, { equipment, step }) : submit(order), {
      creates: true,
      find: (_, isRefused) =>
        this.dispatch(equipment ? findOrder(step) : find(step, isRefused ? { others } : {})),
      isOwn: true,
      step,
      content: contentOf(payload),
      files: this.fillPage,
      record: ({ FlowStateID }) => FlowStateID,
      ...submission,
    });
  }

  protected submit = (code: string, payload: StateTransitPayload, { RouteName }: FlowRoute): unknown =>
    this.post(payload, {
      question: `确认${RouteName}？`,
      done: code === Trigger.Temp ? '暂存成功' : '提交成功',
      leave: this.props.submitCallback,
    });

  /** The order has taken its step. */
  protected leave(): void {
    this.goBack();
  }

  /** Shown until the form is there, which has a header of its own. */
  override renderHeader(): ReactNode {
    return this.hasLoaded ? null : super.renderHeader();
  }

  protected getFormProps(): object {
    const { showheader, match } = this.props as CreateProps & ComponentProps & PageProps;
    const { nextNodeID, routeID } = match?.params ?? {};
    return {
      showheader,
      flowID: this.stateID ? 1 : this.getState('flowID'),
      stateID: this.stateID,
      nextNodeID: Number(nextNodeID) || undefined,
      routeID: Number(routeID) || undefined,
      onRef: (page: FillPage) => (this.fillPage = page),
      // The route that the address names was chosen on the page of the order.
      hidTriggerCodes: routeID ? undefined : this.hidTriggerCodes,
      // An order that exists is not made again: it only takes the step.
      autoTriggerCodes: this.stateID ? [] : this.autoTriggerCodes,
      autoOperation: this.submit,
      afterSent: ({ FormData }: StateTransitPayload) =>
        changesDeviceOrder(this) ? noteChange(this, FormData) : undefined,
      operationComplete: () => this.leave(),
    };
  }

  override renderBody(): ReactNode {
    return this.hasLoaded && this.renderEmbeddedView(FlowStateApprovalFrom, this.getFormProps());
  }
}

export const Page = connectPage(WorkorderCreate);
