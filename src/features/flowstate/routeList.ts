import type { FlowRoute, FormControl, StateRecord } from '@/api/flowstate/records';
import { resubmitTriggers, WorkOrderTrigger } from '@/api/workorder/records';
import { savedForm } from '@/forms/savedForm';

/** What a page says about the routes that it offers. */
export interface RouteFilter {
  /** Only routes with these triggers; when there are none, all but those with the hidden ones. */
  triggerCodes?: readonly string[];
  hidTriggerCodes?: readonly string[];
  /** Opened from the list of orders to be dispatched. */
  isDispatch?: boolean;
  /** An order that exists is being edited, on the way to this route if the address names one. */
  isReSubmit?: boolean;
  routeID?: number;
}

/** Not every way has a name of its own. */
export const routeName = ({ RouteName }: Partial<FlowRoute>): string => RouteName || '下一步';

const cell = '单元格.';

/** Only the first condition decides, by what the request was saved with. */
function isOffered({ Conditions }: FlowRoute, controls: readonly FormControl[]): boolean {
  const [first] = Conditions ?? [];
  if (!first?.Parameter?.includes(cell)) return true;
  const name = first.Parameter.replace(cell, '');
  const value = controls.find(({ ControlName }) => ControlName === name)?.Value;
  const isEmpty = value === undefined || value === '';
  if (first.Operation === 2) return first.Value?.Values === value;
  return first.Operation === 8 ? isEmpty : first.Operation === 9 ? !isEmpty : true;
}

/** The ways that lead on from where a request stands. */
export function getRouteList(record: StateRecord | undefined, filter: RouteFilter = {}): FlowRoute[] {
  if (!record) return [];
  const { State, Flow } = record;
  const { triggerCodes, hidTriggerCodes, isDispatch, isReSubmit, routeID } = filter;
  const hidden = [
    ...(hidTriggerCodes ?? []),
    ...(isDispatch ? [WorkOrderTrigger.WorkOrderAcceptTrigger] : []),
  ];
  const isWanted = ({ TriggerCode = '' }: FlowRoute) => {
    if (triggerCodes?.length) return triggerCodes.includes(TriggerCode);
    return !hidTriggerCodes || !hidden.includes(TriggerCode);
  };
  const { Controls = [] } = savedForm(State);
  const routes = (Flow.Process.Routes ?? [])
    .filter(route => route.FromNodeID === State.CurNodeID && isWanted(route) && isOffered(route, Controls))
    .map(route => ({ ...route, RouteName: routeName(route) }));
  if (!isReSubmit) return routes;
  return routes
    .filter(route => !routeID || route.RouteID === routeID)
    .map(route =>
      resubmitTriggers.includes(route.TriggerCode ?? '') ? { ...route, RouteName: '保存' } : route,
    );
}
