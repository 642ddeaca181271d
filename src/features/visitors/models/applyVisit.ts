/*
 * Joins the entering of a visit under the code FKYY_sfz with a paged list of visit orders, so that
 * one model serves both the form and the records.
 */
import { VisitorNamespace } from '@/api/visitors/records';
import type { OrderRow } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { withVisitOver } from '@/api/workorder/visits';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';
import type { FormRecordsState } from '@/shared/pages/FormRecordsPage';
import { type VisitState, visitFlow } from './visitFlow';

/**
 * Both parents declare `isLoading`; leaving out one lets that of `VisitState` count.
 */
export interface ApplyVisitState extends VisitState, Omit<FormRecordsState, 'isLoading'> {}

const list = pagedList<OrderRow, ApplyVisitState>(query => workOrderService.getPaged(query), [], {
  pageSize: 10,
  // The user's ID is read when a query is made, not when the module loads.
  query: query => ({ ...query, Codes: 'FKYY_sfz,FKYY_fk', PrincipalUserID: currentUser.id }),
  // Changes copies, not the rows that the server answered with.
  rows: items => items.map(row => ({ ...row, Order: withVisitOver(row.Order) })),
  record: 'Order',
});

/** The user's visitors: those whom he invites, and the list of all. */
export const applyVisit = defineModel<ApplyVisitState>(VisitorNamespace.applyVisit)(
  { ...visitFlow('FKYY_sfz'), getList: list.load },
  list.reducers,
);
