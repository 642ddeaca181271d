import { inboxQuery } from '@/api/home/records';
import { notificationService, processCenterService } from '@/api/home/services';
import { WorkOrderQueryType, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { onSignOut } from '@/framework/application';
import { noReadCount } from '@/framework/bridge';
import { markRequest, type SharedCache, sharedCache } from './currentUser';

type Counter = Exclude<keyof SharedCache, 'user'>;

/** Makes the loader of a counter. It answers the number and keeps it in `sharedCache`, where pages read it while they render. */
const counter = (name: Counter, count: () => Promise<number | undefined>) => async (): Promise<number> => {
  const isNewest = markRequest(name);
  const number = (await count()) || 0;
  if (isNewest()) sharedCache[name] = number;
  return number;
};

/** Process items that wait for the user. */
export const loadProcessWaitNum = counter('processWaitNum', async () => {
  const counts = await processCenterService.getProcessCountList({
    AccountID: localStorage.getItem('userID'),
  });
  return counts.find(({ Status }) => Status === 0)?.Count;
});

/** Work orders that wait to be dispatched. */
export const loadProcessDispatchNum = counter('processDispatchNum', async () => {
  const orders = await workOrderService.getPaged({
    PageSize: 1,
    DisplayStatus: '待派单',
    QueryType: WorkOrderQueryType.Dispatch,
    CatalogueIDs: workOrderCatalogueIdsText,
  });
  return orders.TotalItems;
});

/** Work orders that wait for the user to accept them; only principals have any. */
export const loadWorkOrderWaitNum = counter('workOrderWaitNum', async () => {
  if (!(await workOrderService.getIsViewPrincipal())) return 0;
  const orders = await workOrderService.getPaged({
    PageSize: 1,
    FlowStateStatus: '待接单',
    QueryType: WorkOrderQueryType.MyAccept,
    CatalogueIDs: workOrderCatalogueIdsText,
  });
  return orders.TotalItems;
});

/** Unread messages. */
export const loadNoticeNum = counter('noticeNum', async () => {
  const messages = await notificationService.getPaged({
    PageSize: 1,
    IsRead: false,
    OwnerID: localStorage.getItem('userID'),
    ...inboxQuery,
  });
  return messages.TotalItems;
});

// The next person is not told of the last one's messages.
onSignOut(() => noReadCount(0));

/** Counts the unread messages anew for the badge on the app's icon. `change` is what the server doesn't know yet. */
export async function refreshAppBadge(change = 0): Promise<void> {
  const isNewest = markRequest('refreshAppBadge');
  const count = await loadNoticeNum();
  if (!isNewest()) return;
  noReadCount(count > 0 ? count + change : 0);
}
