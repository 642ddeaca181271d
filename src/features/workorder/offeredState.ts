import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { ProcessItemType, type WorkOrderDetailData, WorkOrderTrigger } from '@/api/workorder/records';
import { isUnderWay } from './equipment';
import type { OrderDetailState } from './models/workorderDetail';

const { wbgd, xjgd, xggd } = ProcessItemType;

type Registered = Pick<OrderDetailState, 'equipments' | 'isWBSure' | 'points'>;

const countOpen = (records: readonly { Status?: number }[] = []) =>
  records.filter(({ Status }) => !Status).length;

/** What an order still lacks to be complete. As long as nobody knows, that is for what it looks after. */
function missing(kind: number, { equipments, isWBSure, points }: Registered): string | undefined {
  if (kind === wbgd) return isWBSure ? undefined : '维保人员还没有确认完成';
  if (kind === xjgd && !equipments) return '设备清单还没有加载';
  if (kind === xggd && !points) return '巡更点位还没有加载';
  const count = countOpen(kind === xjgd ? equipments : kind === xggd ? points : []);
  if (!count) return undefined;
  return kind === xjgd ? `还有 ${count} 台设备没有登记` : `还有 ${count} 条线路没有巡完，点位请扫码登记`;
}

function withRoutes(record: StateRecord, change: (route: FlowRoute) => FlowRoute): StateRecord {
  const { Flow } = record;
  const Routes = Flow.Process.Routes?.map(change);
  return { ...record, Flow: { ...Flow, Process: { ...Flow.Process, Routes } } };
}

/** The pool knows the way to grab an order by its name: firms may give it another trigger, or none. */
export const toGrab = (record: StateRecord): StateRecord =>
  withRoutes(record, route =>
    route.RouteName === '抢单' ? { ...route, TriggerCode: WorkOrderTrigger.Grab } : route,
  );

/** The request of an order, with the ways that are closed for the time being. */
export function offeredState({ Order, StateVM }: WorkOrderDetailData, registered: Registered): StateRecord {
  const isTaken = Order.Q7415DisplayStatus === '待审批已领取';
  // At a later step of the flow nobody can register anything any more.
  const lack = isUnderWay(Order) ? missing(Order.CatalogueID, registered) : undefined;
  const reasonOf = ({ RouteID, RouteName }: FlowRoute) =>
    RouteName === '确认完成' && lack
      ? lack
      : isTaken && RouteID === 3
        ? '物品已领用，无法审核退回'
        : undefined;
  return withRoutes(StateVM!, route => {
    const reason = reasonOf(route);
    return reason ? { ...route, disabled: true, reason } : route;
  });
}
