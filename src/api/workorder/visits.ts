import { formatDate, parseDate } from '@/framework/utils/dates';
import { type Order, ProcessItemType } from './records';
import { readFormXml } from './summaries';

/** The server doesn't say that an invitation is over, which it is after the last day of the visit. */
export function withVisitOver(order: Order): Order {
  if (order.CatalogueID !== ProcessItemType.fkyy || order.FlowStateStatus === '已取消') return order;
  const { 到访时间, 到访开始时间, 到访结束时间 } = readFormXml(order.FormXML);
  const lastDay = 到访结束时间 || 到访时间 || 到访开始时间;
  const end = parseDate(formatDate(lastDay, 'yyyy/MM/dd 23:59:59'), undefined);
  return end && Date.now() - end.getTime() >= 1000 ? { ...order, FlowStateStatus: '已结束' } : order;
}
