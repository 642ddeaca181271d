import type { MaterialApplication } from '@/api/stock/records';
import { purchaseService, returnOrderService } from '@/api/stock/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface PurchaseState extends ListState<MaterialApplication> {
  /** The list is that of the returns. */
  isReturn?: boolean;
}

const list = pagedList<MaterialApplication, PurchaseState>(
  ({ isReturn, ...query }) => (isReturn ? returnOrderService : purchaseService).getPaged(query),
  ['isReturn'],
  { pageSize: 10 },
);

/** The applications for purchases, or those for returns. */
export const purchase = defineModel<PurchaseState>('purchase')({ getList: list.load }, list.reducers);
