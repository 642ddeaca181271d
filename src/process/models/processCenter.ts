/*
 * Feeds the process centre page: the counts for a range of days, the items that are due, and the
 * numbers at its entries. `initPage` starts all three side by side. Counts and failures are stored
 * with the range they belong to, so the page can tell whether they fit the range it shows.
 */
import type { ProcessCount, ProcessItem } from '@/api/home/records';
import { processCenterService } from '@/api/home/services';
import { StatisticsDateType } from '@/api/workorder/records';
import { application } from '@/framework/application';
import { toastError } from '@/framework/loading';
import { type Action, type EffectTools, standardReducers } from '@/framework/models';
import { commonEffects, telling } from '@/shared/commonEffects';
import { loadProcessDispatchNum, loadProcessWaitNum } from '@/shared/counters';
import { loadPart } from '@/shared/loadPart';
import { annotateProcessItems } from '../processItems';

export interface ProcessCenterState {
  /** What the ring shows, and the days that it counts. */
  countOption?: { DateType: StatisticsDateType; counts: ProcessCount[] };
  /** The days that could not be counted. */
  failedDateType?: StatisticsDateType;
  /** Null when it could not be loaded. */
  timeoutOrders?: ProcessItem[] | null;
}

/**
 * A function, so that each request reads the user who is stored at that moment.
 */
const AccountID = () => localStorage.getItem('userID');

/** Only the days that were asked for last count: others may answer later. */
async function getWorkOrderCountList(
  { data: DateType }: Action,
  { call, put, isNewest }: EffectTools,
): Promise<void> {
  // A new attempt clears the former failure at once, so the page stops offering a retry while it
  // waits.
  put({ type: 'input', data: { failedDateType: undefined } });
  try {
    const query = { AccountID: AccountID(), DateType };
    const counts = await call(processCenterService.getProcessCountList, query);
    if (isNewest()) put({ type: 'input', data: { countOption: { DateType, counts } } });
  } catch (failure) {
    // With ranges 1, 2 and 3 asked for in turn, a late failure of 2 ends here without a word.
    if (!isNewest()) return;
    put({ type: 'input', data: { failedDateType: DateType } });
    toastError(failure, 'getWorkOrderCountList');
  }
}

application.model<ProcessCenterState>({
  namespace: 'processCenter',
  state: {},
  reducers: standardReducers,
  effects: {
    ...commonEffects,
    getWorkOrderCountList,

    getTimeoutOrder: loadPart('timeoutOrders', 'getTimeoutOrder', async () => {
      const query = { IsDue: 1, Status: 0, AccountID: AccountID() } as const;
      const { Items } = await processCenterService.getProcessList(query);
      return annotateProcessItems(Items);
    }),

    /** Counts what waits behind the entries of the page. */
    refreshNum: async (_, { call, put }) => {
      await Promise.all([call(loadProcessWaitNum), call(loadProcessDispatchNum)]);
      // The page reads its numbers from `sharedCache`, not from this state. A new symbol equals no
      // earlier one, so the state changes and the page can draw them afresh.
      put({ type: 'input', data: { tgx: Symbol('count') } });
    },

    initPage: telling(async (_, { put }) => {
      await Promise.all([
        put({ type: 'getWorkOrderCountList', data: StatisticsDateType.Day }),
        put({ type: 'getTimeoutOrder' }),
        put({ type: 'refreshNum' }),
      ]);
    }, 'initPage'),
  },
});
