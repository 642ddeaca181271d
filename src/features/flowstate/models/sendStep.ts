import { currentUser } from '@/api/account/currentUser';
import type { ProjectRecord } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type {
  FlowForm,
  FlowRoute,
  FlowSendPayload,
  RouteApprovers,
  StateRecord,
  WorkflowRecord,
} from '@/api/flowstate/records';
import { type RouteQuery, stateFlowProcessService } from '@/api/flowstate/services';
import { findNode, isNotCurrentHandler } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { savedForm } from '@/forms/savedForm';
import { formDataOf, isOpinion, opinionsOf } from '@/forms/send';
import { viewOf } from '@/forms/shown';
import { takeChanges } from '@/forms/takeChanges';
import { askFirst } from '@/framework/http/failures';
import type { EffectTools } from '@/framework/models';
import { dateAfterDays } from '@/framework/utils/dateSteps';
import { distinctBy, rowsWith } from '@/framework/utils/lists';
import { asPicked, nameOf } from '@/shared/pickers/pickedUsers';
import { routeName } from '../routeList';

/* How a request goes to people by name. The server has two kinds of requests, with actions of their own. */

export interface RequestKind<P, R = unknown> {
  /** Names the request in what is sent. */
  id: 'StateID' | 'ProjectID';
  /** Answers the ways on with those who can be asked there: the first of them, or those of a name. */
  getRoutes(query: RouteQuery, name?: string): Promise<RouteApprovers[] | undefined>;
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
  /** What the last try to send has missed, as long as nobody is chosen. */
  fault?: string;
}

/** The request itself, which the two kinds of records name differently. */
export const requestIn = (record: WorkflowRecord) =>
  (record as Partial<StateRecord>).State ?? (record as ProjectRecord).Project;

/** It waits where it began. Another step may bear the same name. */
export const isAtStart = (record: WorkflowRecord): boolean =>
  requestIn(record).CurNodeID === record.PrimaryNode?.NodeID;

// ---- Routes and people ----

/** At the end of a flow nobody is asked, but the list of approvers must not be empty. */
export const end: PickedUser = { ID: 0, Avatar: 'J', RealName: '结束', UserName: '结束' };

export const isEnd = (route: FlowRoute): boolean => routeName(route).includes('结束');

/** Who can be asked on a route. Whoever has two parts there may be named twice. */
export const offeredBy = (way?: RouteApprovers): PickedUser[] =>
  distinctBy(way?.Approvers?.Items ?? [], 'ID');

type Proposal = (first: RouteApprovers, form?: OpenForm) => PickedUser[];

/** The only way on, with the only one who can be asked there: nobody has anything to choose. */
export function onlyWay(routes: RouteApprovers[] = []): RouteApprovers | undefined {
  const [way, ...others] = routes;
  return !others.length && offeredBy(way).length === 1 ? way : undefined;
}

/** Proposes the approver if only one person can be asked. */
export const onlyOne: Proposal = first => {
  const offered = offeredBy(first);
  return offered.length === 1 ? offered.map(asPicked) : [];
};

/** Proposes the node's default approver, else the only person who can be asked. */
export const meantOne: Proposal = (first, form) => {
  if (isEnd(first.Route)) return [end];
  const node = findNode(form?.record.Flow.Process.Nodes, form?.record.CurrentNode?.NodeID);
  const meant = node?.DefaultApprover?.Users ?? [];
  const isOffered = offeredBy(first).some(({ ID }) => ID === meant[0]?.ID);
  return meant.length === 1 && isOffered ? meant : onlyOne(first);
};

const chosenWay = (routes: RouteApprovers[], { route }: SendStep) =>
  routes.find(({ Route }) => Route.RouteID === route?.RouteID);

/** The chosen approvers whom the chosen way doesn't offer. */
const missingOn = (way: RouteApprovers, { approvals = [] }: SendStep): PickedUser[] =>
  isEnd(way.Route) ? [] : approvals.filter(({ ID }) => !offeredBy(way).some(user => user.ID === ID));

/** Asks for the ways on. The server sends only some of the people at a time: who was found by name is looked up by it. */
async function askRoutes(
  { getRoutes }: RequestKind<never>,
  query: RouteQuery,
  { call, getState }: EffectTools,
): Promise<RouteApprovers[]> {
  const ask = async (name?: string) =>
    rowsWith('Route', await call(getRoutes, { PageSize: 100, UnitID: currentUser.unitID, ...query }, name));
  const routes = await ask();
  const step: SendStep = getState().toObject();
  const way = chosenWay(routes, step);
  for (const person of way ? missingOn(way, step) : []) {
    const offered = offeredBy(chosenWay(await ask(nameOf(person)), step));
    const found = offered.filter(({ ID }) => ID === person.ID);
    way!.Approvers = { ...way!.Approvers, Items: [...offeredBy(way), ...found] };
  }
  return routes;
}

/** The chosen way is still open, with the people on it. */
function isOffered(routes: RouteApprovers[], step: SendStep): boolean {
  const way = chosenWay(routes, step);
  return !!way && !missingOn(way, step).length;
}

/** What somebody has chosen stays, or is chosen anew once it is no longer offered. Otherwise the first way is proposed. */
function settle(routes: RouteApprovers[], step: SendStep, propose: Proposal): SendStep {
  if (step.isChosen)
    return isOffered(routes, step) ? { routes } : { routes, route: undefined, approvals: [] };
  const [first] = routes;
  return { routes, route: first?.Route, approvals: first ? propose(first, step.form) : [] };
}

/** Loads the ways out of the current node into the model. */
export async function loadRoutes(
  kind: RequestKind<never>,
  query: RouteQuery,
  tools: EffectTools,
  { form, propose = meantOne }: { form?: OpenForm; propose?: Proposal } = {},
): Promise<void> {
  const { route }: SendStep = tools.getState().toObject();
  const routes = await askRoutes(kind, query, tools);
  const step: SendStep = tools.getState().toObject();
  // Whoever has chosen meanwhile did so among newer ones.
  if (!tools.isNewest() || (step.isChosen && step.route !== route)) return;
  void tools.put({ type: 'input', data: settle(routes, { ...step, form: form ?? step.form }, propose) });
}

interface Asking {
  propose?: Proposal;
  /** The way was not shown, as there was nothing to choose. If there is by now, people have to be asked. */
  isTacit?: boolean;
}

/**
 * Asks for the ways once more, with the form as it goes out: they depend on what stands in it. Where the chosen one is
 * no longer open, or no longer the only one, people see the others first.
 */
async function requireWay(
  kind: RequestKind<never>,
  tools: EffectTools,
  { propose = meantOne, isTacit }: Asking = {},
): Promise<void> {
  const step: SendStep = tools.getState().toObject();
  if (!step.form || !step.route) return;
  const query = { [kind.id]: requestIn(step.form.record).ID, FormData: formDataOf(step.form) };
  const routes = await askRoutes(kind, query, tools);
  const isKnown = !isTacit || step.isChosen || !!onlyWay(routes);
  if (isKnown && isOffered(routes, step)) return;
  const asked = isTacit ? { routes, route: undefined, approvals: [] } : settle(routes, step, propose);
  void tools.put({ type: 'input', data: asked });
  throw { errmsg: '审批路线已随表单内容变化，请确认审批人后重新提交', isWayOpen: true };
}

// ---- Sending ----

/** The days that the next people have. A flow may name them in a text. */
const daysOf = ({ CurrentNode }: WorkflowRecord): number =>
  Number.parseInt(String(CurrentNode?.LimitDays), 10) || 3;

/** What sends a request along the chosen route. */
function sendPayload<P>(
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
    LimitTime: `${dateAfterDays(new Date(), daysOf(record))} 23:59:00`,
    UnitID: currentUser.unitID ?? null,
    ...more,
  } as P;
}

const saidWhenGone = '您已不是当前表单的处理人';

/** What is thrown when somebody else has led the request on. */
export const handledByOthers = (errmsg = saidWhenGone) => ({ errmsg, isGone: true });

export const isNoHandler = (failure: unknown): boolean =>
  !!(failure as { errmsg?: string } | undefined)?.errmsg?.includes(saidWhenGone);

/** Somebody else has decided, or the user himself on another device. */
export const hasMovedOn = (failure: unknown): boolean =>
  isNoHandler(failure) || !!(failure as { isGone?: boolean } | undefined)?.isGone;

/** The way has to be chosen first, or anew. */
export const isWayOpen = (failure: unknown): boolean =>
  !!(failure as { isWayOpen?: boolean } | undefined)?.isWayOpen;

/** Somebody else has filled the form in otherwise meanwhile. */
export const isOutdated = (failure: unknown): boolean =>
  !!(failure as { isOutdated?: boolean } | undefined)?.isOutdated;

/** One of the serial numbers has been taken by a request that came before. */
export const isNumberTaken = (failure: unknown): boolean =>
  !!(failure as { errmsg?: string } | undefined)?.errmsg?.includes('编号已存在');

/** For `catch`: adds an advice to the message if a serial number has been taken. */
export const advising = (advice: string) => (failure: { errmsg?: string }) =>
  Promise.reject(isNumberTaken(failure) ? { ...failure, errmsg: failure.errmsg + advice } : failure);

/**
 * Whether a request still waits for whoever has its form open. The node alone doesn't tell: where several people decide
 * it stays the same after one of them has.
 */
export function isWaiting({ record }: OpenForm, fresh: WorkflowRecord): boolean {
  const isSameNode = requestIn(fresh).CurNodeID === requestIn(record).CurNodeID;
  return isSameNode && (isNotCurrentHandler(record) || !isNotCurrentHandler(fresh));
}

/** Answers the request as it is now, unless it has gone on. */
async function askAnew(
  kind: RequestKind<never>,
  form: OpenForm,
  { call }: EffectTools,
  gone?: string,
): Promise<WorkflowRecord> {
  const query = { [kind.id]: requestIn(form.record).ID, MarkAsRead: true };
  const fresh = await call(kind.getRecord, query);
  if (!isWaiting(form, fresh)) throw handledByOthers(gone);
  return fresh;
}

/** What stands in a form. Opinions don't count: each who decides has his own. */
const filledIn = ({ Controls = [] }: Partial<FlowForm>): string =>
  JSON.stringify(
    Controls.flatMap(control =>
      isOpinion(control) ? [] : [[control.ControlCode, String(control.Value ?? '')]],
    ),
  );

/** What the form held when the server answered the record. */
const savedIn = (record: WorkflowRecord): string => filledIn(savedForm(requestIn(record)));

const isSameForm = ({ record }: OpenForm, fresh: WorkflowRecord): boolean =>
  savedIn(record) === savedIn(fresh);

/** Whoever has the request now has filled in something, written his opinion or signed. */
export const hasBegun = (form: OpenForm): boolean =>
  filledIn(form.form) !== savedIn(form.record) ||
  form.form.Controls.some(
    control => isOpinion(control) && control.Value && viewOf(form, control.ControlCode).isEditable,
  );

/** Before a decision: the request still waits for the user, and is the one that he has seen. */
export async function requireTurn(
  kind: RequestKind<never>,
  tools: EffectTools,
  gone?: string,
): Promise<void> {
  const form: OpenForm | undefined = tools.getState().get('form');
  if (form && !isSameForm(form, await askAnew(kind, form, tools, gone)))
    throw { errmsg: '表单内容已被修改，请核对后重新提交', isOutdated: true };
}

/**
 * Shows in an open form what others have saved in its request, beside what has been filled in here. Answers whether it
 * could: otherwise the request has to be opened anew.
 */
export function catchUp(form: OpenForm, fresh: WorkflowRecord): boolean {
  const [before, after] = [form.record, fresh].map(record => savedForm(requestIn(record)));
  if (form.isReadOnly || !isWaiting(form, fresh) || !takeChanges(form, before, after)) return false;
  const { Flow: _, ...news } = fresh;
  Object.assign(form.record, news);
  return true;
}

/** The form that goes back with a request. What others have changed in it meanwhile stays changed. */
export async function formToReturn(
  kind: RequestKind<never>,
  form: OpenForm,
  tools: EffectTools,
): Promise<string> {
  const fresh = await askAnew(kind, form, tools);
  return catchUp(form, fresh) ? formDataOf(form) : requestIn(fresh).FormData;
}

/** Sends a new request; `more` is what only the kind of request has. */
export async function sendNew<P, R>(
  kind: RequestKind<P, R>,
  tools: EffectTools,
  more: Partial<P>,
  propose?: Proposal,
): Promise<R> {
  await askFirst(requireWay(kind, tools, { propose }));
  return tools.call(kind.send, sendPayload(kind, tools.getState().toObject(), more));
}

/** Sends a request that has been handled, unless somebody else has done so or has changed it meanwhile. */
export async function sendHandled<P, R>(
  kind: RequestKind<P, R>,
  tools: EffectTools,
  { gone, ...asking }: Asking & { gone?: string } = {},
): Promise<R> {
  await askFirst(requireTurn(kind, tools, gone));
  await askFirst(requireWay(kind, tools, asking));
  const step: SendStep = tools.getState().toObject();
  const { form, approvals = [] } = step;
  const Approvers = approvals.length ? approvals.filter(({ ID }) => ID !== end.ID) : kind.nobody;
  const Opinions = form && opinionsOf(form, 'ControlCode');
  const more = { Approvers, Circulators: [], Opinions } as unknown as Partial<P>;
  return tools.call(kind.send, sendPayload(kind, step, more));
}
