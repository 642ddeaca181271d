/*
 * Draws orders as records to tap, each with its mark and summary lines, and hands the ID of the
 * tapped one to `onOpen`.
 */
import { OrderMark } from '@/workorder/OrderMark';
import type { Order, OrderRow } from '@/workorder/records';
import { orderSummaryLines } from '@/workorder/summaries';

interface DueOrdersProps {
  orders: OrderRow[];
  onOpen: (id: Order['ID']) => void;
}

/** The user's orders whose time is running out. */
export function DueOrders({ orders, onOpen }: DueOrdersProps) {
  // Loading and failed lists are the caller's matter: null or undefined would throw here.
  if (orders.length === 0) return <p className="list-footer soft">暂无数据</p>;
  // The second summary line is the one in bold, so the order of `orderSummaryLines` matters. Its
  // texts serve as keys and must differ within an order.
  return orders.map(({ Order: order }) => (
    <a key={order.ID} className="record" onClick={() => onOpen(order.ID)}>
      <OrderMark kind={order.CatalogueName} overStatus={order.OverStatus} />
      <div className="lines">
        {orderSummaryLines(order).map(({ text, value }, index) => (
          <p key={text}>
            <span className="soft">{text}：</span>
            {index === 1 ? <strong>{value}</strong> : value}
          </p>
        ))}
      </div>
    </a>
  ));
}
