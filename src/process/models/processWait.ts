/*
 * Loads the items that wait for the user, narrowed by type and by the status of the open tab, and
 * the tabs themselves. `getList` and `getTabs` ask separately. `getTabs` takes the type from the
 * state, so `CatalogueID` has to be set before it runs.
 */
import type { ProcessItem } from '@/api/home/records';
import { processCenterService } from '@/api/home/services';
import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { commonEffects, telling } from '@/shared/commonEffects';
import { annotateProcessItems, processItemKey } from '../processItems';

export interface ProcessWaitState extends ListState<ProcessItem> {
  /** The chosen type; absent for all. */
  CatalogueID?: number;
  /** The status whose tab is open. */
  tabStatus?: number;
  tabs?: { title: string; value: number }[];
}

const list = pagedList<ProcessItem>(processCenterService.getProcessList, ['CatalogueID', 'tabStatus'], {
  // The state's names become the service's: `CatalogueID` 20 and `tabStatus` 0 are sent as
  // `OrderTypeID` 20 and `Status` 0.
  query: ({ CatalogueID, tabStatus, ...page }) => ({ ...page, OrderTypeID: CatalogueID, Status: tabStatus }),
  rows: annotateProcessItems,
  id: processItemKey,
});

application.model<ProcessWaitState>({
  namespace: 'processWait',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: {
    ...commonEffects,
    getList: list.load,

    getTabs: telling(async (_, { call, put, getState, isNewest }) => {
      const counts = await call(processCenterService.getProcessCountList, {
        AccountID: localStorage.getItem('userID'),
        OrderTypeID: getState().get('CatalogueID'),
      });
      // The type may have changed while this was under way; an older answer would put its counts
      // on the wrong tabs.
      if (!isNewest()) return;
      // What is overdue gets no tab. A count of 12 for '待办理' becomes the title '待办 (12)'.
      const tabs = counts
        .filter(({ StatusDesc }) => StatusDesc !== '超时')
        .map(({ Status, StatusDesc, Count }) => ({
          title: `${StatusDesc.slice(0, 2)} (${Count})`,
          value: Status,
        }));
      put({ type: 'input', data: { tabs } });
    }, 'getTabs'),
  },
});
