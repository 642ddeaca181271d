/*
 * Pages through the orders whose InputerID is the current user, with status tabs beside them. The
 * same helper narrows both the counts and the rows, so the two agree on whose orders and which
 * kinds they cover. The tabs load also stores the status filter that the list then applies.
 */
import { type OrderRow, ProcessItemType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';
import { type StatusTabs, statusTabs, tabsThenList } from './orderLists';

export interface WorkorderMySubmitState extends ListState<OrderRow>, StatusTabs {
  /** Repairs or events; absent for both. */
  CatalogueID?: number;
}

const { wxgd, sjgd } = ProcessItemType;

/**
 * Without a CatalogueID, both kinds go out as one comma-separated text; with one, CatalogueIDs is
 * undefined and the single number does the narrowing. Being a function, it reads the user's id at
 * each request and not once when the module loads.
 */
const submitted = (CatalogueID?: number) => ({
  InputerID: currentUser.id,
  CatalogueIDs: CatalogueID ? undefined : [wxgd, sjgd].join(),
});

const list = pagedList<OrderRow, WorkorderMySubmitState>(
  workOrderService.getPaged,
  ['CatalogueID', 'FlowStateStatuses'],
  {
    query: query => ({ ...query, ...submitted(query.CatalogueID as number | undefined) }),
    record: 'Order',
  },
);

/** The repairs and events that the user has reported. */
export const workorderMySubmit = defineModel<WorkorderMySubmitState>('workorderMySubmit')(
  {
    initPage: (_, { put }) => put(workorderMySubmit.getTabsAndList({ PageIndex: 1 })),

    getTabsAndList: ({ data }: { data?: PagedQuery }, { put, getState }) =>
      tabsThenList(
        callback => put(workorderMySubmit.getTabs(undefined, { callback })),
        () => put(workorderMySubmit.getList(data)),
        getState,
      ),

    getTabs: load(['tabs', 'FlowStateStatuses'], async (_, { call, getState }) => {
      // The list sends this same value as CatalogueID.
      const OrderTypeID = getState().get('CatalogueID');
      const counts = await call(workOrderService.getWorkOrderCountList, {
        OrderTypeID,
        ...submitted(OrderTypeID),
      });
      return statusTabs(counts, getState().get('FlowStateStatuses'));
    }),

    getList: list.load,
  },
  list.reducers,
);
