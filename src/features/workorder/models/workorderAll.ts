/*
 * Keeps one set of filters in the state and asks for two things with it: the counts for the tabs
 * and the pages of orders. The filters are translated just before each request, so the state holds
 * them as they were chosen.
 */
import { type OrderRow, RepairCategoryKind, type WorkOrderCount } from '@/api/workorder/records';
import { workOrderExtensionService, workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { dayAfter, type OrderFilters, orderFilters, orderQuery, repairFilters } from './orderLists';

export interface WorkorderAllState extends ListState<OrderRow>, OrderFilters {
  tabs?: WorkOrderCount[];
  /** The status of the open tab, or of the counter that has led here. */
  DisplayStatus?: string;
  /** The month that the counters stood for. */
  Year?: number;
  Month?: number;
}

/** Two counters stand for a repair category, in place of a status. */
const categories: Record<string, RepairCategoryKind | undefined> = {
  公区报修: RepairCategoryKind.gq,
  租户报修: RepairCategoryKind.zh,
};

/**
 * A category chosen as a filter goes before the one that the counter stands for. Any other status
 * finds no entry and leaves the category undefined.
 */
const withCategory = ({ DisplayStatus = '', ...filters }: WorkorderAllState): OrderFilters => ({
  ...filters,
  RepairCategory: filters.RepairCategory ?? categories[DisplayStatus],
});

const list = pagedList<OrderRow, WorkorderAllState>(
  workOrderService.getPaged,
  [...orderFilters, 'DisplayStatus', 'Year', 'Month'],
  {
    // The translated filters come last so that their undefined values replace what is still held,
    // such as a tenant's name after a change of kind.
    query: query => ({ ...query, ...orderQuery(withCategory(query as WorkorderAllState)) }),
    record: 'Order',
  },
);

export const workorderAll = defineModel<WorkorderAllState>('workorderAll')(
  {
    /** Either shows by itself when it fails. */
    initPage: (_, { put }) => {
      put(workorderAll.getTabs());
      put(workorderAll.getList({ PageIndex: 1 }));
    },

    getTabs: load('tabs', async (_, { call, getState }) => {
      // These are taken out because most go under other names or are converted; the rest passes
      // through `repairFilters`, which needs the kind handed back to it.
      const { CatalogueID, Year, Month, InputTimeStart, InputTimeEnd, CustomKey, ...filters } =
        getState().toObject();
      // The last day is moved on here as it is for the list, so both cover the same days:
      // 2026-12-31 is sent as 2027-01-01.
      const counts = await call(workOrderExtensionService.getWorkOrderCountListNew, {
        OrderTypeID: CatalogueID || undefined,
        Year,
        Month,
        StartDate: InputTimeStart,
        EndDate: dayAfter(InputTimeEnd),
        CustomKey,
        ...repairFilters({ ...filters, CatalogueID }),
      });
      // At most the first four counts are kept, in the order in which they arrive.
      return counts.slice(0, 4);
    }),

    getList: list.load,
  },
  list.reducers,
);
