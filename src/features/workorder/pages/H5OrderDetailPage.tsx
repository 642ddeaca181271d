/*
 * Shows an order for reading: subject and number, and below them the approval page embedded for
 * the order's flow state. Mounting asks the h5WBDetail model for the order in the address, and
 * header and body both draw from its applyDetailData.
 */
import type { ReactNode } from 'react';
import { ApprovalDetailPage } from '@/features/flowstate/pages/ApprovalDetailPage';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { h5WBDetail, type OrderDetailState } from '../models/workorderDetail';

/** The order by which one equipment was registered. */
export class H5OrderDetailPage extends CommonDetailPage<OrderDetailState> {
  static override namespace = h5WBDetail.namespace;
  /**
   * Any non-empty value shows the header, even "showheader=0", because "0" is a non-empty string.
   * Without the parameter it stays hidden.
   */
  override showheader = !!this.getSearchParam('showheader');
  override needs = ['applyDetailData'] as const;

  override componentDidMount(): void {
    void this.dispatch(h5WBDetail.getMyApplyDetail(this.props.match!.params.workorderID));
  }

  override renderHeaderContent(): ReactNode {
    // The general word stands in until the order has arrived, and also when it bears no catalogue
    // name.
    return this.getState('applyDetailData')?.Order.CatalogueName ?? '工单';
  }

  override renderBody(): ReactNode {
    const order = this.getState('applyDetailData')?.Order;
    if (!order) return null;
    return (
      <>
        <section className="card">
          <h2 className="title">{order.Subject}</h2>
          <p className="soft">{order.OrderNo}</p>
        </section>
        {order.FlowStateID ? (
          this.renderEmbeddedView(ApprovalDetailPage, { stateID: order.FlowStateID, readOnly: true })
        ) : (
          <NoData text="工单的流程信息不存在，请联系管理员" />
        )}
      </>
    );
  }
}

export const Page = connectPage(H5OrderDetailPage);
