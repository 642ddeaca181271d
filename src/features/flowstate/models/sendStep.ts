import { currentUser } from '@/api/account/currentUser';
import type { ProjectRecord } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type {
  FlowRoute,
  FlowSendPayload,
  RouteApprovers,
  StateRecord,
  WorkflowRecord,
} from '@/api/flowstate/records';
import { type RouteQuery, stateFlowProcessService } from '@/api/flowstate/services';
import { findNode, isNotCurrentHandler } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { formDataOf, opinionsOf } from '@/forms/send';
import type { EffectTools } from '@/framework/models';
import { dateAfterDays } from '@/framework/utils/dateSteps';
import { isSame } from '@/framework/utils/isSame';

/* How a request goes to people by name. The server has two kinds of requests, with actions of their own. */

export interface RequestKind<P = unknown, R = unknown> {
  /** Names the request in what is sent. */
  id: 'StateID' | 'ProjectID';
  getRoutes(query: RouteQuery): Promise<RouteApprovers[] | undefined>;
  getRecord(query: object): Promise<WorkflowRecord>;
  send(payload: P): Promise<R>;
  /** What is sent for approvers when no one has been chosen. */
  nobody: [] | false;
}

export const states: RequestKind<FlowSendPayload> = {
  id: 'StateID',
  getRoutes: query => stateFlowProcessService.getStateRoutes(query),
  getRecord: query => stateFlowProcessService.getState(query),
  send: payload => stateFlowProcessService.sendState(payload),
  nobody: false,
};

/** What is decided before a request goes on. */
export interface SendStep {
  form?: OpenForm;
  routes?: RouteApprovers[];
  route?: FlowRoute;
  approvals?: PickedUser[];
  /** Somebody has chosen them; otherwise they are only proposed. */
  isChosen?: boolean;
}

/** The request itself, which the two kinds of records name differently. */
export const requestIn = (record: WorkflowRecord) =>
  (record as Partial<StateRecord>).State ?? (record as ProjectRecord).Project;

// ---- Routes and people ----

/** Where a flow ends nobody is asked, but somebody has to stand in the list. */
export const end: PickedUser = { ID: 0, Avatar: 'J', RealName: '结束', UserName: '结束' };

export const isEnd = ({ RouteName }: FlowRoute): boolean => RouteName.includes('结束');

export const named = (user: PickedUser): PickedUser => ({
  ...user,
  Name: user.RealName,
  Code: user.UserName,
});

/** Who can be asked on a route. */
export const offeredBy = (way?: RouteApprovers): PickedUser[] => way?.Approvers?.Items ?? [];

type Proposal = (first: RouteApprovers, form?: OpenForm) => PickedUser[];

/** The only one who can be asked. */
export const onlyOne: Proposal = first => {
  const offered = offeredBy(first);
  return offered.length === 1 ? offered.map(named) : [];
};

/** Whoever the node means for the next step; else the only one who can be asked. */
export const meantOne: Proposal = (first, form) => {
  if (isEnd(first.Route)) return [end];
  const node = findNode(form?.record.Flow.Process.Nodes, form?.record.CurrentNode?.NodeID);
  const meant = node?.DefaultApprover?.Users ?? [];
  const isOffered = offeredBy(first).some(({ ID }) => ID === meant[0]?.ID);
  return meant.length === 1 && isOffered ? meant : onlyOne(first);
};

export const askRoutes = async (
  kind: Pick<RequestKind, 'getRoutes'>,
  query: RouteQuery,
  { call }: EffectTools,
): Promise<RouteApprovers[]> =>
  (await call(kind.getRoutes, { PageSize: 100, UnitID: currentUser.unitID, ...query })) ?? [];

type Choice = Required<Pick<SendStep, 'approvals' | 'isChosen'>> & Pick<SendStep, 'routes' | 'route'>;

/** What somebody has chosen stays, or is to be chosen anew once it is no longer offered. */
function keepChoice(routes: RouteApprovers[], { route, approvals = [] }: SendStep): Choice {
  const way = routes.find(({ Route }) => Route.RouteID === route?.RouteID);
  const offered = new Set((way && isEnd(way.Route) ? [end] : offeredBy(way)).map(({ ID }) => ID));
  const isOffered = !!way && approvals.every(({ ID }) => offered.has(ID));
  return {
    routes,
    isChosen: true,
    route: isOffered ? way.Route : undefined,
    approvals: isOffered ? approvals : [],
  };
}

/** The ways out of the current node, with the first one proposed. */
export async function chooseRoute(
  kind: Pick<RequestKind, 'getRoutes'>,
  query: RouteQuery,
  tools: EffectTools,
  step: SendStep = {},
  propose = meantOne,
): Promise<Choice> {
  const routes = await askRoutes(kind, query, tools);
  if (step.isChosen) return keepChoice(routes, step);
  const [first] = routes;
  return { routes, route: first?.Route, approvals: first ? propose(first, step.form) : [], isChosen: false };
}

const sameWay = (one: SendStep, other: SendStep): boolean =>
  one.route?.RouteID === other.route?.RouteID &&
  isSame(
    one.approvals?.map(({ ID }) => ID),
    other.approvals?.map(({ ID }) => ID),
  );

/**
 * Asks for the ways once more, with the form as it goes out: they depend on what stands in it. Where they have changed,
 * people see the new ones first.
 */
export async function requireWay(
  kind: RequestKind,
  tools: EffectTools<SendStep>,
  propose = meantOne,
): Promise<void> {
  const step = tools.getState().toObject() as SendStep;
  const query = { [kind.id]: requestIn(step.form!.record).ID, FormData: formDataOf(step.form!) };
  const next = await chooseRoute(kind, query, tools, step, propose);
  if (sameWay(step, next)) return;
  void tools.put({ type: 'input', data: next });
  throw { errmsg: '审批路线已随表单内容变化，请确认审批人后重新提交' };
}

// ---- Sending ----

/** What sends a request along the chosen route. */
export function sendPayload<P>(
  { id }: RequestKind<P>,
  { form, route, approvals = [] }: SendStep,
  more: Partial<P> = {},
): P {
  if (!form || !route) throw { errmsg: '请先选择流程的下一步' };
  const { record } = form;
  return {
    [id]: requestIn(record).ID,
    FormData: formDataOf(form),
    RouteID: route.RouteID,
    Approvers: approvals,
    Importance: 0,
    IsFavorite: false,
    LimitTime: `${dateAfterDays(new Date(), record.CurrentNode?.LimitDays || 3)} 23:59:00`,
    UnitID: currentUser.unitID ?? null,
    ...more,
  } as P;
}

export const isNoHandler = (failure: unknown): boolean =>
  !!(failure as { errmsg?: string } | undefined)?.errmsg?.includes('您已不是当前表单的处理人');

/**
 * Whether a request still waits for whoever has its form open. The node alone doesn't tell: where several people decide
 * it stays the same after one of them has.
 */
function isWaiting({ record }: OpenForm, fresh: WorkflowRecord): boolean {
  const isSameNode = requestIn(fresh).CurNodeID === requestIn(record).CurNodeID;
  return isSameNode && (isNotCurrentHandler(record) || !isNotCurrentHandler(fresh));
}

/** After a lost answer: the request, if it has been sent. */
export async function findSent<R>(kind: RequestKind<never, R>, form: OpenForm, { call }: EffectTools) {
  const fresh = await call(kind.getRecord, { [kind.id]: requestIn(form.record).ID });
  return isWaiting(form, fresh) ? undefined : (fresh as R);
}

/** Sends a request that has been handled, unless somebody else has done so meanwhile. */
export async function sendHandled<P, R>(
  kind: RequestKind<P, R>,
  step: SendStep,
  { call }: EffectTools,
  gone = '您已不是当前表单的处理人',
): Promise<R> {
  const { form, approvals = [] } = step;
  const Approvers = approvals.length ? approvals.filter(({ ID }) => ID !== end.ID) : kind.nobody;
  const Opinions = form && opinionsOf(form, 'ControlCode');
  const payload = sendPayload(kind, step, { Approvers, Circulators: [], Opinions } as unknown as Partial<P>);
  const query = { [kind.id]: requestIn(form!.record).ID, MarkAsRead: true };
  const isOwn = await call(kind.getRecord, query).then(
    fresh => isWaiting(form!, fresh),
    failure => (isNoHandler(failure) ? false : Promise.reject(failure)),
  );
  if (!isOwn) throw { errmsg: gone };
  return call(kind.send, payload);
}
