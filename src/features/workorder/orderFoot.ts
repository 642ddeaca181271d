import { type Order, ProcessItemType, WorkOrderTrigger as Trigger } from '@/api/workorder/records';

/** Where the page of an order was opened: its address says so. */
export interface OrderContext {
  /** From the orders that the user has reported. */
  isMySubmit?: boolean;
  /** From the to-do center. */
  isProcess?: boolean;
  isGrab?: boolean;
  /** To be looked at. */
  hideBtn?: boolean;
}

interface Facts {
  order: Order;
  /** Somebody else was quicker. */
  isGrabbed?: boolean;
  /** The order has no rating yet. */
  isUnrated?: boolean;
  /** The user is the one whom the visitor wants to see. */
  isHost?: boolean;
  mayOnlyLook?: boolean;
}

/** What stands at the foot of the page: routes of the flow, or what only this page does. */
export type OrderFoot =
  { routes: Trigger[] } | { own: '立即评价' | '编辑' | '再次申请'; canCancel?: boolean } | undefined;

/** Routes that nobody takes from the page of an order, unless its context names them. */
export const hiddenTriggers = [
  Trigger.UserConfirm,
  Trigger.CancelAssign,
  Trigger.AuditPass,
  Trigger.AuditReturn,
  Trigger.WorkOrderFreeRepairTrigger,
  Trigger.HideButton,
  Trigger.Revoke,
  Trigger.Grab,
];

const { wxgd, xggd, wply, fksq } = ProcessItemType;
const { Edit, Edit2, Revoke, WorkOrderCancelTrigger, WorkOrderAssignTrigger, Grab } = Trigger;
const { AuditPass, AuditReturn } = Trigger;

const routes = (...triggers: Trigger[]): OrderFoot => ({ routes: triggers });
/** Every route but the hidden ones. */
const allRoutes = routes();
const nothing = undefined;

/** The first row that fits decides. */
export function orderFoot(context: OrderContext, facts: Facts): OrderFoot {
  const { isMySubmit, isProcess, isGrab, hideBtn } = context;
  const { order, isGrabbed, isUnrated, isHost, mayOnlyLook } = facts;
  const { CatalogueID, FlowStateStatus, Q7415DisplayStatus: status } = order;
  const isPlain = !isProcess && !isGrab;
  const isRequisition = CatalogueID === wply;
  const isVisitOfMine = CatalogueID === fksq && isHost;
  const isAuth = order.IsAuth || isVisitOfMine;

  const rows: [applies: unknown, foot: OrderFoot][] = [
    // Patrols are not rated.
    [isMySubmit && isUnrated && CatalogueID !== xggd, { own: '立即评价' }],
    [isMySubmit && CatalogueID === wxgd, routes(Edit, Edit2, Revoke, WorkOrderCancelTrigger)],
    [isMySubmit, routes(Edit, Edit2)],

    [isPlain && isRequisition && status === '已领取', { own: '再次申请' }],
    [isPlain && isRequisition && status === '已撤回', { own: '编辑', canCancel: true }],
    [isPlain && isRequisition && status === '驳回', { own: '编辑' }],
    [isPlain && isRequisition && FlowStateStatus === '暂存', { own: '编辑' }],

    [hideBtn || mayOnlyLook, nothing],

    [isProcess && isRequisition && status === '待领取', routes(AuditReturn)],
    [isProcess && isAuth, routes(AuditPass, AuditReturn, WorkOrderAssignTrigger)],
    [isProcess, nothing],

    [isGrab && isGrabbed, nothing],
    [isGrab, routes(Grab)],

    [isRequisition && status === '待审批', routes(Revoke)],
    [isRequisition, allRoutes],
    [isVisitOfMine, routes(AuditPass, AuditReturn)],
    [isAuth, allRoutes],
  ];
  return rows.find(([applies]) => applies)?.[1];
}
