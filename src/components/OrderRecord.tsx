import { openStateAhead } from '@/api/flowstate/openState';
import type { Order } from '@/api/workorder/records';
import { orderSummaryLines, type SummaryLine } from '@/api/workorder/summaries';
import { OrderMark } from './OrderMark';
import { RecordRow } from './RecordRow';

interface OrderRecordProps {
  order: Order;
  /** "card" for one that stands by itself. */
  className?: string;
  /** Opens the order. */
  onClick: () => void;
}

/** Orders of other kinds may wait to be grabbed, too. */
function linesOf(order: Order): SummaryLine[] {
  const lines = orderSummaryLines(order);
  return lines.length
    ? lines
    : [
        { text: '工单编号', value: order.OrderNo },
        { text: order.CatalogueName, value: order.Subject },
      ];
}

/** An order in a list. The line after its number says what it is about. */
export const OrderRecord = ({ order, onClick, ...row }: OrderRecordProps) => (
  <RecordRow
    {...row}
    onClick={() => {
      openStateAhead(order.FlowStateID);
      onClick();
    }}
    mark={<OrderMark kind={order.CatalogueName} overStatus={order.OverStatus} />}
    lines={linesOf(order).map((line, index) => ({
      ...line,
      look: index === 1 ? 'strong' : undefined,
      isCut: index > 0,
    }))}
  />
);
