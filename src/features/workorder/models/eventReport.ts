import { type OrderRow, ProcessItemType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';

export interface EventReportState extends ListState<OrderRow> {
  /** 1 while the reports are listed; nothing while one is being made. */
  menuValue?: number;
}

const list = pagedList<OrderRow, EventReportState>(workOrderService.getPaged, [], {
  pageSize: 10,
  query: query => ({ ...query, CatalogueID: ProcessItemType.sjgd, InputerID: currentUser.id }),
  record: 'Order',
});

/** The events that the user has reported. */
export const eventReport = defineModel<EventReportState>('eventReport')(
  {
    initPage: (_, { put }) => put(eventReport.getList({ PageIndex: 1 })),
    getList: list.load,
  },
  list.reducers,
);
