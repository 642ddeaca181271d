import type { ReactNode } from 'react';
import type { OrderRow } from '@/api/workorder/records';
import { OrderRecord } from '@/components/OrderRecord';
import { connectPage } from '@/framework/connectPage';
import { SearchListPage } from '@/shared/pages/SearchListPage';
import { type WorkorderGrabState, workorderGrab } from '../models/workorderGrab';

/** The orders that whoever comes first may take. */
export class WorkorderGrabPage extends SearchListPage<WorkorderGrabState> {
  static override namespace = workorderGrab.namespace;
  override headerContent = '抢单池';

  override componentDidMount(): void {
    void this.dispatch(workorderGrab.initPage());
  }

  /** Somebody has taken the order that was open: the user, or a quicker colleague. */
  protected override onReturn(): void {
    void this.backRefreshList();
  }

  override renderItemsContent(row: OrderRow): ReactNode {
    const { Order } = row;
    return (
      <OrderRecord
        order={Order}
        className="card"
        onClick={() => this.openWaiting(row, `workorderDetail/${Order.ID}?isGrab=1`)}
      />
    );
  }
}

export const Page = connectPage(WorkorderGrabPage);
