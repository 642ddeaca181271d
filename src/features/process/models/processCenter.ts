/*
 * Loads what the process centre shows for the current user: the counts by status and the processes
 * that are running late. Opening the page starts both along with two shared counters, and each
 * load can be repeated by itself later.
 */
import { currentUser } from '@/api/account/currentUser';
import type { ProcessCount, ProcessItem } from '@/api/home/records';
import { processCenterService } from '@/api/home/services';
import { StatisticsDateType } from '@/api/workorder/records';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { loadProcessDispatchNum, loadProcessWaitNum } from '@/shared/counters';
import { annotateProcessItems } from '../processItems';

export interface ProcessCenterState {
  /** What the ring shows: the processes of the chosen days, by status. */
  countOption?: ProcessCount[];
  timeoutOrders?: ProcessItem[];
}

export const processCenter = defineModel<ProcessCenterState>('processCenter')({
  initPage: async (_: {}, { call, put }): Promise<void> => {
    // The four run side by side, and a failure of one neither stops the others nor rejects the
    // whole.
    await Promise.allSettled([
      put(processCenter.getWorkOrderCountList(StatisticsDateType.Day)),
      put(processCenter.getTimeoutOrder()),
      call(loadProcessWaitNum),
      call(loadProcessDispatchNum),
    ]);
  },

  getWorkOrderCountList: load('countOption', ({ data: DateType }: { data: StatisticsDateType }) =>
    processCenterService.getProcessCountList({ AccountID: currentUser.id, DateType }),
  ),

  getTimeoutOrder: load('timeoutOrders', async () => {
    const query = { IsDue: 1, Status: 0, AccountID: currentUser.id } as const;
    const due = await processCenterService.getProcessList(query);
    // The answer itself may be missing; the annotation then gets undefined and still gives a list,
    // which the page needs to read its length.
    return annotateProcessItems(due?.Items);
  }),
});
