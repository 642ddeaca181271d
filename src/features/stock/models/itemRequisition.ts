/*
 * Lists the requisitions of the signed-in user page by page and gives each row a text that sums up
 * its goods. The list definition supplies both the `getList` effect and the reducers, so the two
 * have to come from the same `list`. The chosen `HouseID` lies in the state and goes into the
 * query, while the warehouses to choose from are loaded apart from the list.
 */
import type { WareHouse } from '@/api/stock/records';
import { warehouseService } from '@/api/stock/services';
import { type OrderRow, ProcessItemType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';
import { goodsSummary } from '../requisition';

/** A requisition, and the goods in it. */
export type RequisitionRow = OrderRow & { wps: string };

export interface ItemRequisitionState extends ListState<RequisitionRow> {
  HouseID?: number;
  wareHouses?: (WareHouse & { label: string; value: number })[];
}

const list = pagedList<OrderRow, ItemRequisitionState>(workOrderService.getPaged, ['HouseID'], {
  pageSize: 10,
  // Catalogue and user come after the spread, so nothing in the query can replace them. The user's
  // ID is read inside the function, not when the module is loaded.
  query: query => ({ ...query, CatalogueID: ProcessItemType.wply, InputerID: currentUser.id }),
  record: 'Order',
  // The form lies two levels deep, and either level can be absent; `goodsSummary` then gets
  // undefined and the row stays in the list.
  rows: rows => rows.map(row => ({ ...row, wps: goodsSummary(row.State?.State?.FormData) })),
});

/** The goods that the user has asked for. */
export const itemRequisition = defineModel<ItemRequisitionState>('itemRequisition')(
  {
    // Neither request waits for the other, so the list can arrive before the warehouses.
    initPage: (_, { put }): void => {
      void put(itemRequisition.getList({ PageIndex: 1 }));
      void put(itemRequisition.getWareHouses());
    },

    getList: list.load,

    getWareHouses: load('wareHouses', async () => {
      const houses = await warehouseService.getAll();
      return houses.map(house => ({ ...house, label: house.HouseName, value: house.ID }));
    }),
  },
  list.reducers,
);
