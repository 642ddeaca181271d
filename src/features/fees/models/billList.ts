/*
 * Keeps the customers in arrears, page by page, and the total of what they owe. The list can be
 * narrowed to one customer through CustomerID, while the total is asked for without one.
 */
import { type ArrearsCustomerItem, type ArrearsSummary, PaymentStatus } from '@/api/fees/records';
import { billService } from '@/api/fees/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { BillNamespace } from './namespaces';

export interface BillListState extends ListState<ArrearsCustomerItem> {
  /** The only customer on the list, if it is that of one. */
  CustomerID?: string;
  sumReceivable?: ArrearsSummary;
}

/**
 * Shared by the list and the total, so that both go by the same payment status.
 */
const inArrears = { PaymentStatus: PaymentStatus.Arrears };

const list = pagedList<ArrearsCustomerItem, BillListState>(
  billService.getReceivableSumCustomerList,
  ['CustomerID'],
  {
    // Renames PageIndex to the pageIndex that this service takes. An undefined CustomerID leaves
    // the list open to all customers.
    query: ({ PageIndex, CustomerID }) => ({ pageIndex: PageIndex, ...inArrears, CustomerID }),
    // Joins both IDs, as in "502 17", so that rows of one customer with different contracts stay
    // apart.
    id: ({ CustomerID, ContractID }) => `${CustomerID} ${ContractID}`,
  },
);

/** The customers in arrears. */
export const billList = defineModel<BillListState>(BillNamespace.billList)(
  {
    getList: list.load,
    getSumReceivableSumCustomer: load('sumReceivable', () =>
      billService.getSumReceivableSumCustomer(inArrears),
    ),
  },
  list.reducers,
);
