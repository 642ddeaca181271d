/*
 * Feeds the pool of orders that can be grabbed from the paged order query, optionally narrowed by
 * CatalogueID. Loading and reducing are left to pagedList, and opening the pool asks for page 1.
 */
import type { OrderRow } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface WorkorderGrabState extends ListState<OrderRow> {
  CatalogueID?: number;
}

const list = pagedList<OrderRow, WorkorderGrabState>(workOrderService.getPaged, ['CatalogueID'], {
  // IsGrab comes after the spread, so nothing in the query can override it.
  query: query => ({ ...query, IsGrab: true }),
  record: 'Order',
});

/** Orders that are nobody's yet. */
export const workorderGrab = defineModel<WorkorderGrabState>('workorderGrab')(
  {
    initPage: (_, { put }) => put(workorderGrab.getList({ PageIndex: 1 })),
    getList: list.load,
  },
  list.reducers,
);
