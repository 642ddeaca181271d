/*
 * Moves a work order through the nodes of its plan and builds the records in which it is shown. A
 * FlowState holds the current node, the form and the log. findWay turns a route number into one of
 * the plan's routes, mayTake tells whether a user may follow it, and move logs the step and
 * changes the node. Since move checks no rights, mayTake has to be asked before it. showOrder,
 * orderRow and stateRecord read the progress from the FlowState each time, so an order needs no
 * update when its request moves.
 */
import type { FlowForm, StateRecord } from '../../src/api/flowstate/records.ts';
import {
  type Order,
  OrderOverStatus,
  type OrderRow,
  ProcessItemType,
  type RequisitionDisplayStatus,
  WorkOrderTrigger as Trigger,
  type WorkOrderLogEntry,
  WorkOrderStatus,
} from '../../src/api/workorder/records.ts';
import { type FlowPlan, flowOf, type Role, valueOf } from './data/flows.ts';
import type { SampleData } from './data/index.ts';
import { groups, nameOf, type Person } from './data/people.ts';
import { inHours, now } from './data/times.ts';

/** One request on its way through a flow. */
export interface FlowState {
  ID: number;
  plan: FlowPlan;
  /**
   * The id of an entry in plan.nodes. nodeOf relies on finding it there.
   */
  node: number;
  form: FlowForm;
  /** Absent for a visitor without an account. */
  submitter?: Person;
  /**
   * Must be set before move follows an assign route, because the log entry names this person.
   */
  principal?: Person;
  logs: (WorkOrderLogEntry & { ID: number; userID?: number; trigger?: Trigger })[];
}

/** The order of a state: what the flow changes is read from there when it is shown. */
export interface OrderData extends Pick<Order, 'ID' | 'OrderNo' | 'InputTime' | 'FlowStateID'> {
  /** When it ought to be done. */
  due?: string;
  [field: string]: unknown;
}

export const nodeOf = ({ plan, node }: FlowState) => plan.nodes.find(({ id }) => id === node)!;

/** Whoever leads the whole firm has no department. */
const propertyDepts = ['', '物业管理处', '工程部', '秩序维护部', '保洁部', '客服部', '仓储组'];

/** Staff of the property office see all work orders, others their own. */
export const isPropertyStaff = ({ DeptName }: Person): boolean => propertyDepts.includes(DeptName);

const groupOf: Partial<Record<Role, string>> = {
  dispatcher: groups.dispatcher,
  manager: groups.manager,
  wareHouse: groups.wareHouse,
};

/**
 * Submitter and principal are particular people, compared by ID; other roles belong to every
 * member of a group.
 */
function has(role: Role, state: FlowState, user?: Person): boolean {
  if (!user) return false;
  if (role === 'submitter') return state.submitter?.ID === user.ID;
  if (role === 'principal') return state.principal?.ID === user.ID;
  // A role without a group, such as nobody, falls back to a single space, which matches no one as
  // long as no group has that as its code.
  return user.GroupCodes.includes(groupOf[role] ?? ' ');
}

/** The request waits for this user. */
export const isHandler = (state: FlowState, user?: Person): boolean => has(nodeOf(state).by, state, user);

/** What only the submitter may do, wherever the request stands. */
const submitterTriggers = new Set<Trigger | undefined>([
  Trigger.WorkOrderSubmitTrigger,
  Trigger.WBSubmit,
  Trigger.Temp,
  Trigger.Edit,
  Trigger.Edit2,
  Trigger.Revoke,
  Trigger.WorkOrderCancelTrigger,
  Trigger.WorkOrderRepairCancelTrigger,
  Trigger.WorkOrderResubmitTrigger,
]);

type Way = FlowPlan['routes'][number];

/**
 * A route with several starting nodes gets one number per start: its id plus 100 for each place in
 * `from`. With id 3 and from [2, 5], it is 3 at node 2 and 103 at node 5. The number must fit the
 * current node, so 103 finds nothing at node 2.
 */
export function findWay(state: FlowState, routeID: number): Way | undefined {
  return state.plan.routes.find(({ id, from }) =>
    from.some((node, index) => node === state.node && id + index * 100 === routeID),
  );
}

/** Routes that decide on what others have asked for. */
export const decisions: (Trigger | undefined)[] = [
  Trigger.AuditPass,
  Trigger.AuditReturn,
  Trigger.WorkOrderAssignTrigger,
];

export const mayOnlyLook = (user?: Person): boolean => !!user?.GroupCodes.includes(groups.viewer);

/**
 * A viewer loses only the deciding routes. He can still submit or revoke a request of his own.
 */
export const mayTake = (state: FlowState, way: Way, user?: Person): boolean =>
  concerns(state, way, user) && !(mayOnlyLook(user) && decisions.includes(way.trigger));

/** The route waits for this user. */
export function concerns(state: FlowState, way: Way, user?: Person): boolean {
  // Stands before the check for a missing user because a visitor's request has no submitter: both
  // IDs are then undefined and equal, which lets someone without an account take these routes.
  if (submitterTriggers.has(way.trigger)) return state.submitter?.ID === user?.ID;
  if (!user) return false;
  // Grabbing is open to the whole property staff, whatever role the node names; the remaining
  // routes wait for that role.
  return way.trigger === Trigger.Grab ? isPropertyStaff(user) : isHandler(state, user);
}

/** Sends a request on its way, without asking who may. */
export function move(
  state: FlowState,
  way: Way,
  user?: Pick<Person, 'ID' | 'RealName'> & Partial<Person>,
  time = now(),
  Remarks = '',
): void {
  const isAssigned = way.trigger === Trigger.WorkOrderAssignTrigger;
  // The entry's ID joins the state's ID and the position in the log: state 2_000_000_015 with
  // three entries gives 15 * 100 + 3 = 1503. A state has room for 100 entries before its numbers
  // run into those of the next ID.
  state.logs.push({
    ID: (state.ID % 1_000_000_000) * 100 + state.logs.length,
    InputTime: time,
    Inputer: user ? nameOf(user) : '访客',
    Description: isAssigned ? `派单给${nameOf(state.principal!)}` : way.name,
    Remarks,
    userID: user?.ID,
    trigger: way.trigger,
  });
  state.node = way.to;
}

/**
 * CurrentUserList names everyone who fills the role of the current node, while Task is set only if
 * the asking user is among them. Someone without an account gets the ID 0 and no Task.
 */
export function stateRecord(state: FlowState, user: Person | undefined, { people }: SampleData): StateRecord {
  // Only routes that leave the current node are filtered below; those of other nodes stay in.
  // Their RouteIDs must follow the numbering of findWay, since mayTake fails on a route that isn't
  // found.
  const flow = flowOf(state.plan, state.form);
  // Nobody is offered what he may not do.
  flow.Process.Routes = flow.Process.Routes?.filter(
    ({ FromNodeID, RouteID }) => FromNodeID !== state.node || mayTake(state, findWay(state, RouteID)!, user),
  );
  const node = flow.Process.Nodes.find(({ NodeID }) => NodeID === state.node);
  const Inputer = state.submitter ? nameOf(state.submitter) : '访客';
  const handlers = people.filter(person => isHandler(state, person));
  return {
    State: {
      ID: state.ID,
      FormData: JSON.stringify(state.form),
      CurNodeID: state.node,
      CurNode: nodeOf(state).name,
      Title: state.plan.name,
      Inputer,
      Bopomofo: Inputer[0],
      Importance: 0,
    },
    Task: handlers.some(({ ID }) => ID === user?.ID) ? { Flag: 1, Inputer, Bopomofo: Inputer[0] } : undefined,
    Flow: flow,
    CurrentNode: node,
    PrimaryNode: flow.Process.Nodes[0],
    CurrentUser: { ID: user?.ID ?? 0 },
    CurrentUserList: handlers.map(({ ID }) => ({ ID })),
  };
}

// ---- Orders ----

const orderStatuses: Record<string, WorkOrderStatus> = {
  待派单: WorkOrderStatus.Wating,
  待接单: WorkOrderStatus.Wating,
  已完成: WorkOrderStatus.Finish,
  已退回: WorkOrderStatus.Back,
  已取消: WorkOrderStatus.cancel,
};

/**
 * Keyed by node id, and read only for orders whose catalogue is wply. A node that isn't listed
 * leaves the display status undefined.
 */
const requisitionStatuses: Record<number, RequisitionDisplayStatus> = {
  2: '待审批',
  3: '待领取',
  4: '驳回',
  7: '已领取',
  9: '已撤回',
};

/**
 * Compares times as text, so `due` must be written in the same sortable form as now(). If now() is
 * 10:00 and inHours(4) is 14:00, then 15:00 is Normal, 14:00 and 13:00 are WillTimeout, and 10:00
 * or earlier is Timeout.
 */
export const overStatus = (due?: string): OrderOverStatus =>
  !due || due > inHours(4)
    ? OrderOverStatus.Normal
    : due > now()
      ? OrderOverStatus.WillTimeout
      : OrderOverStatus.Timeout;

/**
 * Gives JSON, despite the name: values by control name, without the controls whose code starts
 * with "table". If two controls share a name, the later one wins.
 */
const formXml = ({ Controls }: FlowForm): string =>
  JSON.stringify(
    Object.fromEntries(
      Controls.filter(({ ControlCode }) => !ControlCode.startsWith('table')).map(({ ControlName, Value }) => [
        ControlName,
        Value,
      ]),
    ),
  );

/** The order as the user who asks sees it now. */
export function showOrder({ due, ...order }: OrderData, user: Person | undefined, data: SampleData): Order {
  const state = data.states.get(order.FlowStateID)!;
  const { plan } = state;
  const { name, by } = nodeOf(state);
  // The stored fields come first so that those derived from the state override them; `due` is
  // taken out beforehand and reaches the client only as OverStatus. A node that nobody handles
  // can't be late, and a node name without an entry in orderStatuses counts as being handled.
  return {
    ...order,
    Subject: valueOf(state.form, plan.subject),
    CatalogueID: plan.catalogueID,
    CatalogueName: plan.name,
    FlowStateStatus: name,
    Q7415DisplayStatus:
      plan.catalogueID === ProcessItemType.wply ? requisitionStatuses[state.node] : undefined,
    Status: orderStatuses[name] ?? WorkOrderStatus.Hadling,
    OverStatus: by === 'nobody' ? OrderOverStatus.Normal : overStatus(due),
    FormXML: formXml(state.form),
    Inputer: state.submitter ? nameOf(state.submitter) : String(order.Inputer ?? '访客'),
    InputerID: state.submitter?.ID,
    InputerMobile: state.submitter?.Mobile,
    PrincipalUser: state.principal && nameOf(state.principal),
    PrincipalUserID: state.principal?.ID,
    IsAuth: isHandler(state, user),
  };
}

export function orderRow(order: Order, { files, states }: SampleData): OrderRow {
  const state = states.get(order.FlowStateID)!;
  const { ID, form, plan } = state;
  // The first image bound to the request itself, not to the order; without one, Image stays
  // undefined.
  const picture = files.find(
    ({ BindTableName, BindTableID, FileType }) =>
      BindTableName === 'TQFlowState' && BindTableID === ID && FileType.startsWith('image/'),
  );
  return {
    Order: order,
    State: {
      State: { ID, FormData: JSON.stringify(form) },
      CurrentNode: flowOf(plan, form).Process.Nodes.find(({ NodeID }) => NodeID === state.node),
    },
    Image: picture?.Url,
  };
}
