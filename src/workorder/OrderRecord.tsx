/*
 * Draws an order as a tappable record, with its mark at the left and its summary lines beside it.
 * The second line stands out in bold, so the order in which the summary gives its lines matters.
 * Their labels are the keys and have to differ.
 */
import { OrderMark } from './OrderMark';
import type { Order } from './records';
import { orderSummaryLines } from './summaries';

interface OrderRecordProps {
  order: Order;
  /** "card" for one that stands by itself. */
  className?: string;
  onClick: () => void;
}

/** An order in a list. */
export const OrderRecord = ({ order, className = '', onClick }: OrderRecordProps) => (
  <a className={`record ${className}`} onClick={onClick}>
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
);
