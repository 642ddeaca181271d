/*
 * Lists the orders of the query type MyAccept in pages, under tabs made from the counts by status.
 * Tabs and rows are separate requests built from the same state. The tabs load also stores
 * FlowStateStatuses, which the list uses as a filter, and tabsThenList ties the two loads
 * together.
 */
import { type OrderRow, WorkOrderQueryType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import {
  dayAfter,
  type OrderFilters,
  orderFilters,
  orderQuery,
  repairFilters,
  type StatusTabs,
  statusTabs,
  tabsThenList,
} from './orderLists';

export interface WorkorderMyState extends ListState<OrderRow>, OrderFilters, StatusTabs {}

const QueryType = WorkOrderQueryType.MyAccept;

const list = pagedList<OrderRow, WorkorderMyState>(
  workOrderService.getPaged,
  [...orderFilters, 'FlowStateStatuses'],
  {
    // Later entries win: what orderQuery derives replaces raw filters of the same name, and
    // QueryType overrides both.
    query: query => ({ ...query, ...orderQuery(query as OrderFilters), QueryType }),
    record: 'Order',
  },
);

/** The orders that the user accepts, or has accepted. */
export const workorderMy = defineModel<WorkorderMyState>('workorderMy')(
  {
    initPage: (_, { put }) => put(workorderMy.getTabsAndList({ PageIndex: 1 })),

    getTabsAndList: ({ data }: { data?: PagedQuery }, { put, getState }) =>
      tabsThenList(
        callback => put(workorderMy.getTabs(undefined, { callback })),
        () => put(workorderMy.getList(data)),
        getState,
      ),

    getTabs: load(['tabs', 'FlowStateStatuses'], async (_, { call, getState }) => {
      const filters = getState().toObject();
      const { RepairType, RepairCategory } = repairFilters(filters);
      // The counts know some filters by other names: CatalogueID goes in as OrderTypeID. A new
      // list filter has to be added here too, or the tabs will count other orders than the rows
      // show.
      const counts = await call(workOrderService.getWorkOrderCountList, {
        QueryType,
        OrderTypeID: filters.CatalogueID,
        CustomKey: filters.CustomKey,
        InputTimeStart: filters.InputTimeStart,
        InputTimeEnd: dayAfter(filters.InputTimeEnd),
        RepairType,
        RepairCategory,
      });
      // Dropped before the tabs are built, so 待派单 gets no tab and its count reaches nothing that
      // statusTabs works out.
      const accepted = counts.filter(({ Status }) => Status !== '待派单');
      return statusTabs(accepted, getState().get('FlowStateStatuses'));
    }),

    getList: list.load,
  },
  list.reducers,
);
