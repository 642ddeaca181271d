/*
 * Lists the orders that wait to be assigned, of one type or of all. The status and the query type
 * are fixed, while the chosen type decides whether the list of type IDs is sent.
 */
import { type OrderRow, WorkOrderQueryType, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface ProcessDispatchState extends ListState<OrderRow> {
  /** The chosen type of orders; 0 or absent for all. */
  CatalogueID?: number;
}

/**
 * With a CatalogueID of 20, CatalogueIDs stays undefined; with 0 or none, it carries the text of
 * the IDs.
 */
const list = pagedList<OrderRow, ProcessDispatchState>(workOrderService.getPaged, ['CatalogueID'], {
  query: query => ({
    ...query,
    DisplayStatus: '待派单',
    QueryType: WorkOrderQueryType.Dispatch,
    CatalogueIDs: query.CatalogueID ? undefined : workOrderCatalogueIdsText,
  }),
  record: 'Order',
});

export const processDispatch = defineModel<ProcessDispatchState>('processDispatch')(
  { getList: list.load },
  list.reducers,
);
