import type { FlowRoute, StateRecord } from '@/api/flowstate/records';
import { ProcessItemType, type WorkOrderDetailData } from '@/api/workorder/records';
import type { OrderDetailState } from './models/workorderDetail';

const { wbgd, xjgd, xggd } = ProcessItemType;

const isOpen = ({ Status }: { Status?: number }): boolean => !Status;

type Registered = Pick<OrderDetailState, 'equipments' | 'isWBSure' | 'points'>;

/** Whether all that an order looks after has been registered. As long as nobody knows, it has not. */
function isComplete(kind: number, { equipments, isWBSure, points }: Registered): boolean {
  if (kind === wbgd) return !!isWBSure;
  if (kind === xjgd) return !!equipments && !equipments.some(isOpen);
  return kind !== xggd || (!!points && !points.some(isOpen));
}

/** The request of an order, with the ways that are closed for the time being. */
export function offeredState({ Order, StateVM }: WorkOrderDetailData, registered: Registered): StateRecord {
  const isTaken = Order.Q7415DisplayStatus === '待审批已领取';
  const isOrderComplete = isComplete(Order.CatalogueID, registered);
  const isClosed = ({ RouteID, RouteName }: FlowRoute) =>
    (RouteName === '确认完成' && !isOrderComplete) || (isTaken && RouteID === 3);
  const { Flow } = StateVM!;
  const Routes = Flow.Process.Routes?.map(route => (isClosed(route) ? { ...route, disabled: true } : route));
  return { ...StateVM!, Flow: { ...Flow, Process: { ...Flow.Process, Routes } } };
}
