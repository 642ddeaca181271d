import { useSyncExternalStore } from 'react';
import { currentUser } from '@/api/account/currentUser';
import { inboxQuery } from '@/api/home/records';
import { notificationService, processCenterService } from '@/api/home/services';
import { WorkOrderQueryType, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { onSignOut, store } from '@/framework/application';
import { noReadCount } from '@/framework/bridge';
import { defineModel } from '@/framework/defineModel';
import type { EffectTools } from '@/framework/models';

/** How much waits for the user. Absent until it has been counted. */
export interface Counts {
  processWaitNum?: number;
  processDispatchNum?: number;
  workOrderWaitNum?: number;
  noticeNum?: number;
}

/** A failed count stays as it was, and whoever asked for it decides whether that matters. */
const count =
  (name: keyof Counts, ask: () => Promise<number | undefined>) =>
  async (_: unknown, { call, put, isNewest }: EffectTools<Counts>): Promise<number> => {
    const number = (await call(ask)) || 0;
    if (isNewest()) void put({ type: 'input', data: { [name]: number } });
    return number;
  };

export const counters = defineModel<Counts>('counters')({
  /** Process items that wait for the user. */
  processWait: count('processWaitNum', async () => {
    const counts = await processCenterService.getProcessCountList({ AccountID: currentUser.id });
    return counts.find(({ Status }) => Status === 0)?.Count;
  }),

  /** Work orders that wait to be dispatched. */
  processDispatch: count('processDispatchNum', async () => {
    const orders = await workOrderService.getPaged({
      PageSize: 1,
      DisplayStatus: '待派单',
      QueryType: WorkOrderQueryType.Dispatch,
      CatalogueIDs: workOrderCatalogueIdsText,
    });
    return orders.TotalItems;
  }),

  /** Work orders that wait for the user to accept them; only principals have any. */
  workOrderWait: count('workOrderWaitNum', async () => {
    if (!(await workOrderService.getIsViewPrincipal())) return 0;
    const orders = await workOrderService.getPaged({
      PageSize: 1,
      FlowStateStatus: '待接单',
      QueryType: WorkOrderQueryType.MyAccept,
      CatalogueIDs: workOrderCatalogueIdsText,
    });
    return orders.TotalItems;
  }),

  /** Unread messages. */
  notice: count('noticeNum', async () => {
    const messages = await notificationService.getPaged({
      PageSize: 1,
      IsRead: false,
      OwnerID: currentUser.id,
      ...inboxQuery,
    });
    return messages.TotalItems;
  }),

  /** `data` is added to the server's count: what it doesn't know yet. */
  appBadge: async ({ data: change = 0 }: { data?: number }, { put, isNewest }) => {
    const number = await put(counters.notice());
    if (isNewest()) noReadCount(number > 0 ? number + change : 0);
  },
});

export const loadProcessWaitNum = (): Promise<number> => store.dispatch(counters.processWait());
export const loadProcessDispatchNum = (): Promise<number> => store.dispatch(counters.processDispatch());
export const loadWorkOrderWaitNum = (): Promise<number> => store.dispatch(counters.workOrderWait());
export const loadNoticeNum = (): Promise<number> => store.dispatch(counters.notice());

/** Counts the unread messages anew for the badge on the app's icon. */
export const refreshAppBadge = (change?: number): Promise<void> => store.dispatch(counters.appBadge(change));

// The next person is not told of the last one's messages.
onSignOut(() => noReadCount(0));

const loaders: Record<keyof Counts, () => Promise<unknown>> = {
  processWaitNum: loadProcessWaitNum,
  processDispatchNum: loadProcessDispatchNum,
  workOrderWaitNum: loadWorkOrderWaitNum,
  noticeNum: () => refreshAppBadge(),
};

let handled = 0;

/** How often something has been decided, sent on its way or deleted since the start. */
export const countHandled = (): number => handled;

export const noteHandled = (): void => void handled++;

/** Brings all that has been counted up to date, after something was decided or sent on its way. */
export async function renewCounts(): Promise<void> {
  noteHandled();
  const counted = counters.state(store.getState());
  const names = (Object.keys(loaders) as (keyof Counts)[]).filter(name => counted.has(name));
  await Promise.allSettled(names.map(name => loaders[name]()));
}

/** A counter for components: they draw it anew whenever it changes. */
export const useCount = (name?: keyof Counts): number | undefined =>
  useSyncExternalStore(store.subscribe, () => name && counters.state(store.getState()).get(name));
