import { currentUser } from '@/api/account/currentUser';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowRoute, FlowSendPayload, RouteApprovers, StateRecord } from '@/api/flowstate/records';
import { type RouteQuery, stateFlowProcessService } from '@/api/flowstate/services';
import { findNode } from '@/forms/lookups';
import type { OpenForm } from '@/forms/OpenForm';
import { formDataOf, opinionsOf } from '@/forms/send';
import type { EffectTools } from '@/framework/models';
import { dateAfterDays } from '@/framework/utils/dateSteps';

/** What is decided before a request goes to people by name. */
export interface SendStep {
  form?: OpenForm;
  routes?: RouteApprovers[];
  route?: FlowRoute;
  approvals?: PickedUser[];
}

export const recordOf = (form: OpenForm): StateRecord => form.record as StateRecord;

/** Where a flow ends nobody is asked, but somebody has to stand in the list. */
const end: PickedUser = { ID: 0, Avatar: 'J', RealName: '结束', UserName: '结束' };

export const named = (user: PickedUser): PickedUser => ({
  ...user,
  Name: user.RealName,
  Code: user.UserName,
});

/** Who can be asked on a route; where a flow ends, nobody. */
export const offeredBy = (first?: RouteApprovers): PickedUser[] => first?.Approvers?.Items ?? [];

/** The handler who is meant for the first route, when there is just one. */
function approversFor([first]: RouteApprovers[], form?: OpenForm): PickedUser[] {
  if (!first) return [];
  if (first.Route.RouteName.includes('结束')) return [end];
  const offered = offeredBy(first);
  const record = form && recordOf(form);
  const node = findNode(record?.Flow.Process.Nodes, record?.CurrentNode?.NodeID);
  const meant = node?.DefaultApprover?.Users ?? [];
  if (meant.length === 1 && offered.some(({ ID }) => ID === meant[0].ID)) return meant;
  return offered.length === 1 ? offered.map(named) : [];
}

export const askRoutes = async (query: RouteQuery, { call }: EffectTools): Promise<RouteApprovers[]> =>
  (await call(stateFlowProcessService.getStateRoutes, {
    PageSize: 100,
    UnitID: currentUser.unitID,
    ...query,
  })) ?? [];

/** The ways out of the current node, with the first one chosen. */
export async function chooseRoute(query: RouteQuery, tools: EffectTools, form?: OpenForm) {
  const routes = await askRoutes(query, tools);
  return { routes, route: routes[0]?.Route, approvals: approversFor(routes, form) };
}

/** What sends a request along the chosen route. */
export function sendPayload(
  { form, route, approvals = [] }: SendStep,
  more: Partial<FlowSendPayload> = {},
): FlowSendPayload {
  if (!form || !route) throw { errmsg: '请先选择流程的下一步' };
  const record = recordOf(form);
  return {
    StateID: record.State.ID,
    FormData: formDataOf(form),
    RouteID: route.RouteID,
    Approvers: approvals,
    Circulators: [],
    Opinions: opinionsOf(form, 'ControlCode'),
    Importance: 0,
    IsFavorite: false,
    LimitTime: `${dateAfterDays(new Date(), record.CurrentNode?.LimitDays || 3)} 23:59:00`,
    UnitID: currentUser.unitID ?? null,
    ...more,
  };
}

/** Sends a request that has been handled, unless somebody else has done so meanwhile. */
export async function sendHandled(step: SendStep, { call }: EffectTools) {
  const { approvals = [] } = step;
  const Approvers = approvals.length > 0 && approvals.filter(({ ID }) => ID !== end.ID);
  const payload = sendPayload(step, { Approvers });
  const { State } = await call(stateFlowProcessService.getState, {
    StateID: payload.StateID,
    MarkAsRead: true,
  });
  if (State.CurNodeID !== recordOf(step.form!).State.CurNodeID) throw { errmsg: '您已不是当前表单的处理人' };
  return call(stateFlowProcessService.sendState, payload);
}
