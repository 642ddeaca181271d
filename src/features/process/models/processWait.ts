/*
 * Keeps a list of processes, narrowed by type and by the status of the open tab, and builds the
 * tabs with their counts. The list and the tabs are separate requests that depend on the same
 * chosen type, so both have to be loaded again when it changes.
 */
import { currentUser } from '@/api/account/currentUser';
import type { ProcessItem } from '@/api/home/records';
import { processCenterService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { annotateProcessItems, processItemKey } from '../processItems';

export interface ProcessWaitState extends ListState<ProcessItem> {
  /** The chosen type; absent for all. */
  CatalogueID?: number;
  /** The status whose tab is open. */
  tabStatus?: number;
  tabs?: { title: string; value: number }[];
}

const list = pagedList<ProcessItem, ProcessWaitState>(
  processCenterService.getProcessList,
  ['CatalogueID', 'tabStatus'],
  {
    // The server uses other names: CatalogueID goes out as OrderTypeID and tabStatus as Status,
    // and neither is sent under its own name.
    query: ({ CatalogueID, tabStatus, ...page }) => ({
      ...page,
      OrderTypeID: CatalogueID,
      Status: tabStatus,
    }),
    rows: annotateProcessItems,
    id: processItemKey,
  },
);

export const processWait = defineModel<ProcessWaitState>('processWait')(
  {
    getList: list.load,

    getTabs: load('tabs', async (_, { getState }) => {
      // Read when the load runs, so a new choice has to be in the state before this is dispatched.
      const OrderTypeID = getState().get('CatalogueID');
      const counts = await processCenterService.getProcessCountList({
        AccountID: currentUser.id,
        OrderTypeID,
      });
      // The title is the start of the description with its count: "待办理" with 12 gives "待办 (12)".
      return counts
        .filter(({ StatusDesc }) => StatusDesc !== '超时')
        .map(({ Status, StatusDesc, Count }) => ({
          title: `${StatusDesc.slice(0, 2)} (${Count})`,
          value: Status,
        }));
    }),
  },
  list.reducers,
);
