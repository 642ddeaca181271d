/*
 * Turns statuses of work orders and of authorization changes into coloured labels, and shows the
 * progress of an inspection. The labels are looked up in tables from status to class and text, and
 * a status that a table lacks gives no label. The progress is a class component because its owner
 * moves it on from outside, through the instance that it hands over when mounted.
 */
import { Component, type ReactNode } from 'react';
import { AuthChangeAuditStatus, type Order, WorkOrderStatus } from '@/api/workorder/records';
import './statusLabels.css';

const orderBadges: Record<string, [className: string, text?: string] | undefined> = {
  [WorkOrderStatus.Wating]: ['color-waiting', '待受理'],
  [WorkOrderStatus.Hadling]: ['color-failure'],
  [WorkOrderStatus.Finish]: ['color-success', '已完成'],
  [WorkOrderStatus.Back]: ['color-cancel', '已退回'],
  [WorkOrderStatus.cancel]: ['color-cancel', '已取消'],
};

/** An order that is being handled shows how far its flow has come. */
export function orderStatusBadge(status: WorkOrderStatus, order?: Partial<Order>): ReactNode {
  // The default applies only where the table has no text, which is the case for `Hadling`: its
  // label shows the order's `FlowStateStatus`, and stays empty without an order.
  const [className, text = order?.FlowStateStatus] = orderBadges[status] ?? [];
  return className && <span className={className}>{text}</span>;
}

const authChangeBadges: Record<number, [className: string, text: string] | undefined> = {
  [AuthChangeAuditStatus.Pending]: ['color-waiting', '待审批'],
  [AuthChangeAuditStatus.Pass]: ['color-success', '已通过'],
  [AuthChangeAuditStatus.Reject]: ['color-red', '已退回'],
};

export function authChangeStatusBadge(status: AuthChangeAuditStatus): ReactNode {
  const [className, text] = authChangeBadges[status] ?? [];
  return className ? <span className={className}>{text}</span> : '';
}

interface InspectionProgressProps {
  total: number;
  /** Receives the component when it has mounted: its `setNum` moves the progress on. */
  getThis(progress: InspectionProgress): void;
}

/**
 * `total` comes from the owner's props, but the count lives in the state, so `setNum(3)` with a
 * total of 10 shows 3/10 without the owner rendering again.
 */
export class InspectionProgress extends Component<InspectionProgressProps, { num: number }> {
  override state = { num: 0 };

  override componentDidMount(): void {
    // Not earlier: `setState` has no effect on a component that has not mounted yet.
    this.props.getThis(this);
  }

  setNum(num: number): void {
    this.setState({ num });
  }

  override render(): ReactNode {
    return (
      <span>
        巡检中（{this.state.num}/{this.props.total}）
      </span>
    );
  }
}
