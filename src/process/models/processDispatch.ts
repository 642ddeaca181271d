/*
 * Loads the work orders that wait to be dispatched, page by page, for one type or for all.
 */
import { type OrderRow, WorkOrderQueryType, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { commonEffects } from '@/shared/commonEffects';

export interface ProcessDispatchState extends ListState<OrderRow> {
  /** The chosen type of orders; 0 or absent for all. */
  CatalogueID?: number;
}

const list = pagedList<OrderRow>(workOrderService.getPaged, ['CatalogueID'], {
  // With `CatalogueID` 20 the query names that type alone and `CatalogueIDs` is undefined; with 0
  // or none, `CatalogueIDs` carries `workOrderCatalogueIdsText` instead. The fixed values follow
  // the spread and so win over it.
  query: query => ({
    ...query,
    DisplayStatus: '待派单',
    QueryType: WorkOrderQueryType.Dispatch,
    CatalogueIDs: query.CatalogueID ? undefined : workOrderCatalogueIdsText,
  }),
  id: ({ Order }) => Order.ID,
});

application.model<ProcessDispatchState>({
  namespace: 'processDispatch',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: { ...commonEffects, getList: list.load },
});
