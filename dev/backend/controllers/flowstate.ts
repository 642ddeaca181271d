/*
 * Runs the flows behind requests: it creates a state, shows it, and moves it along the routes of
 * its plan when a user sends a form. transit does the central work: it checks user, route and
 * form, moves the state and then starts what follows from the new node, such as a tenant's delayed
 * answer. States are kept in call.data by ID, and an order points to its state through
 * FlowStateID. Variables, data sources and serial numbers for the forms are answered here as well.
 */
import type { FlowForm } from '../../../src/api/flowstate/records.ts';
import { WorkOrderTrigger } from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { askForCoupons } from '../coupons.ts';
import { sourceRows } from '../data/applications.ts';
import { approvalPlans } from '../data/approvalPlans.ts';
import { emptyForm, type FlowPlan, flowPlans, valueOf } from '../data/flows.ts';
import { orderNews, tell } from '../data/news.ts';
import { newState } from '../data/orders.ts';
import type { Person } from '../data/people.ts';
import { dayNumber, inDays, now } from '../data/times.ts';
import { visitForms } from '../data/visits.ts';
import { type FlowState, findWay, isPropertyStaff, mayTake, move, nodeOf, stateRecord } from '../flow.ts';
import { asked, entered, requireFixed } from '../lists.ts';
import { handOver, issue, requireInStock } from '../warehouse.ts';

const findPlanByID = (flowID: unknown) => flowPlans.find(({ id }) => id === Number(flowID));

/** Some flows can be sent without an account; everything else needs a person. */
const personFor = (call: Call, plan: FlowPlan) => (plan.isOpen && call.token ? call.token.user : call.user);

/**
 * Loads a state for someone who may see it: its submitter, its principal or property staff. A
 * state without a submitter has nobody to compare with, so that check does not apply.
 */
function findState(call: Call, id: unknown): FlowState {
  const state = call.data.states.get(Number(id));
  if (!state) throw new Refusal('流程不存在');
  const user = personFor(call, state.plan);
  const isOwn = !state.submitter || [state.submitter, state.principal].includes(user);
  if (!isOwn && !(user && isPropertyStaff(user))) throw new Refusal('您没有权限查看此流程');
  return state;
}

/** An order is done when all that it looks after has been registered. */
function requireRegistered(state: FlowState, { data }: Call): void {
  const ID = data.orders.find(({ FlowStateID }) => FlowStateID === state.ID)?.ID;
  // A Status of 0 counts as open just like a missing one.
  const isOpen = ({ WorkOrderID, Status }: { WorkOrderID: number; Status?: number }) =>
    WorkOrderID === ID && !Status;
  if (data.equipments.some(isOpen)) throw new Refusal('还有设备未登记，不能确认完成');
  if (data.patrolLines.some(isOpen)) throw new Refusal('还有点位未巡更，不能确认完成');
  // Only plans with this code also need the order to be among the confirmed ones.
  if (state.plan.code === 'weibgd' && !data.confirmedOrders.has(ID!))
    throw new Refusal('维保结果还未确认，不能确认完成');
}

/** Whom an order concerns learns that it has moved on. */
export function tellAbout(state: FlowState, { data }: Pick<Call, 'data'>, by?: Person): void {
  // A state that no order points to has nobody to tell.
  const order = data.orders.find(({ FlowStateID }) => FlowStateID === state.ID);
  if (order) tell(data.messages, orderNews(order, state, data.people, by?.ID));
}

/**
 * In milliseconds, so the answer comes after three seconds.
 */
const tenantDelay = 3000;

/**
 * The same trigger can stand on several routes of a plan, so the current node has to match too.
 * The result is undefined when the state waits for something else.
 */
const wayBy = ({ plan, node }: FlowState, wanted: WorkOrderTrigger) =>
  plan.routes.find(({ from, trigger }) => from.includes(node) && trigger === wanted);

/** Tenants use another client. Here they take every route that waits for them, after a moment. */
export function answerAsTenant(
  state: FlowState,
  call: Call,
  trigger: WorkOrderTrigger,
  RealName: string,
  remark?: string,
): void {
  // The route is looked up when the timer fires, not when it is set. If someone has moved the
  // state on in the meantime, no route may fit, and then nothing happens.
  const answer = () => {
    const way = wayBy(state, trigger);
    if (!way) return;
    move(state, way, { ID: 0, RealName }, now(), remark);
    tellAbout(state, call);
  };
  // unref lets the process end without waiting for this timer.
  setTimeout(answer, tenantDelay).unref();
}

/** What every new request says besides. */
export const sendingMarks = { IsDefault: true, ViewAsCreator: true, IsFavorite: false };

/** Takes a route that a user has chosen, with the form that he has filled. */
export function transit(call: Call, payload: any): FlowState {
  // Opinions and Numbers may be missing or empty; anything in them is refused below.
  const { StateID, RouteID, FormData, Opinions = [], Numbers = [] } = payload;
  // Some steps of a request that is under way leave these out.
  const { IsDefault = true, ViewAsCreator = true, IsFavorite = false } = payload;
  requireFixed({ IsDefault, ViewAsCreator, IsFavorite }, sendingMarks);
  if (Opinions.length || Numbers.length) throw new Refusal('此流程没有意见和编号');
  const state = findState(call, StateID);
  const user = personFor(call, state.plan);
  const way = findWay(state, Number(RouteID));
  if (!way) throw new Refusal('您已不是当前表单的处理人');
  if (!mayTake(state, way, user)) throw new Refusal('您没有权限执行此操作');
  if (way.name === '确认完成') requireRegistered(state, call);
  // Laid over an empty form, so top-level parts that the client leaves out still exist. Controls
  // that are sent replace the whole list. This comes before the steps below, which read the new
  // form.
  state.form = { ...emptyForm(state.plan), ...JSON.parse(FormData) };
  if (way.asks?.includes('受理人')) {
    // HidValue may hold several IDs, and the first becomes the principal: '12,15' gives 12. A
    // missing value turns into NaN, finds nobody and is refused.
    const chosen = state.form.Controls.find(({ ControlName }) => ControlName === '受理人')?.HidValue;
    state.principal = call.data.people.find(({ ID }) => ID === Number(String(chosen).split(',')[0]));
    if (!state.principal) throw new Refusal('请选择受理人');
  }
  // Whoever grabs the request takes it on himself, so no one has to be chosen in the form.
  if (way.trigger === WorkOrderTrigger.Grab) state.principal = user;
  // This has to come before move, so that a refusal leaves the state at its node.
  if (state.plan.code === 'wuply' && way.name === '提交') requireInStock(state, call.data);
  move(state, way, user);
  if (way.name === '确认出库') issue(state, call.data);
  // From here on nodeOf gives the node that the move has reached, so it decides who acts next: a
  // tenant answers by timer, a warehouse gets the request handed over.
  if (nodeOf(state).by === 'tenant') {
    const tenant = valueOf(state.form, '联系人') || '租户';
    answerAsTenant(state, call, WorkOrderTrigger.UserConfirm, tenant, '已恢复正常');
  }
  if (nodeOf(state).by === 'wareHouse') handOver(state, call.data);
  return state;
}

/** Passes a visitor, with a parking coupon for each of his cars when he needs them. */
function passVisitor(call: Call): true {
  const { body, data, id, user } = call;
  const state = findState(call, id);
  requireFixed(body, { FlowStateID: state.ID, AuditStatus: 1 });
  // The body names no route, so it is found by its trigger. None is found once the visitor has
  // been passed on from this node.
  const way = wayBy(state, WorkOrderTrigger.AuditPass);
  if (!way || !mayTake(state, way, user)) throw new Refusal('您已不是当前表单的处理人');
  move(state, way, user);
  const { Needs, CarNumber } = body;
  const order = data.orders.find(({ FlowStateID }) => FlowStateID === state.ID);
  // Coupons come after the move, so a pass that is refused asks for none.
  if (Needs) askForCoupons(call, order!.ID, String(CarNumber));
  return true;
}

/** What a form may name: who asks and when, and its own fields. */
export const variablesFor = (user: Person | undefined, { Controls }: FlowForm) => {
  // Without a user these values are undefined and become empty text below, so an open flow still
  // gets every name.
  const system = {
    当前用户姓名: user?.RealName,
    当前用户ID: user?.ID,
    当前用户手机: user?.Mobile,
    当前用户部门: user?.DeptName,
    当前日期: now(),
    当前公司名称: '',
    当前公司ID: '',
    明天: inDays(1),
  };
  // The prefix tells the two sources apart: a control called 明天 is listed as 单元格.明天 and does not
  // clash with 系统变量.明天.
  return [
    ...Object.entries(system).map(([name, Value]) => ({
      Text: `系统变量.${name}`,
      Value: String(Value ?? ''),
    })),
    ...Controls.map(({ ControlName, ControlCode, Value }) => ({
      Text: `单元格.${ControlName}`,
      Value,
      ControlCode,
    })),
  ];
};

/** Runs the command that a flow has for a source, whatever text comes with the request. */
function execSql({ body, user }: Call): object[] {
  const sources = flowPlans.flatMap(({ own }) => own?.sources ?? []);
  const { Name } = entered(body.DataSource ?? {}, sources);
  // The name only picks a function from sourceRows. Without a user rows is empty as well, which
  // leads to the same refusal as an unknown source.
  const rows = user && sourceRows[Name];
  if (!rows) throw new Refusal('数据源不存在');
  return rows(body.Params ?? {});
}

/** "WXSQ202612230001": each number is given out once. */
function drawNumber({ body, data, user }: Call): string {
  // Numbers are given out for flows, approvals and visits alike, so all three lists are searched.
  const isKnown = [...flowPlans, ...approvalPlans, ...visitForms].some(
    ({ id }) => id === Number(body.FlowID),
  );
  if (!isKnown || !body.FormData) throw new Refusal('流程不存在');
  requireFixed(body, { TaskCurUserID: user.ID });
  // Code and day together form the key, so counting starts at 1 for each code on each day: the
  // first WXSQ of a day ends in 0001, the second in 0002.
  const key = body.FlowNumberCode + dayNumber(now());
  const count = (data.serialNumbers.get(key) ?? 0) + 1;
  data.serialNumbers.set(key, count);
  // padStart only fills up, so number 10000 keeps its five digits.
  return key + String(count).padStart(4, '0');
}

export const flowstate: Controllers = {
  'StateFlow/FlowProcess': {
    'POST CreateState': call => {
      const plan = findPlanByID(call.body.FlowID);
      if (!plan) throw new Refusal('流程不存在');
      // The new ID is one above the highest. At least one state must exist, as Math.max of nothing
      // is -Infinity.
      const state = newState(Math.max(...call.data.states.keys()) + 1, plan, personFor(call, plan));
      call.data.states.set(state.ID, state);
      return stateRecord(state, state.submitter, call.data);
    },
    'GET GetState': call => {
      const state = findState(call, call.query.get('StateID'));
      // The request alone tells its flow; an address may name another.
      const [flowID, isRead] = ['FlowID', 'MarkAsRead'].map(name => asked(call.query, name));
      // FlowID only has to be a number; the plan is taken from the state itself.
      if (flowID && !Number(flowID)) throw new Refusal('流程不存在');
      if (isRead) requireFixed(call.query, { MarkAsRead: true });
      return stateRecord(state, personFor(call, state.plan), call.data);
    },
    'GET GetStateVariables': call => {
      const state = findState(call, call.query.get('StateID'));
      const key = asked(call.query, 'Key');
      // An empty Key keeps all variables, since every text includes the empty one.
      return variablesFor(personFor(call, state.plan), state.form).filter(({ Text }) => Text.includes(key));
    },
    'POST TransitState': call => {
      const state = transit(call, call.body);
      // transit itself sends no news of the move, so its caller has to do it.
      tellAbout(state, call, call.token?.user);
      return { State: { ID: state.ID, CurNodeID: state.node, CurNode: nodeOf(state).name } };
    },
    'POST ExecSql': execSql,
  },
  'WorkFlow/FlowNumber': { 'POST GetSerialNumber': drawNumber },
  'Q7415PersonnelManage/Q7415Visitor': { 'PUT Audit': passVisitor },
};
