import { type BillingGroup, type CustomerArrears, CustomerNamespace } from '@/api/customers/records';
import { enterpriseCustomerService } from '@/api/customers/services';
import type { ArrearsCustomerItem } from '@/api/fees/records';
import { billService } from '@/api/fees/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { rowsWith } from '@/framework/utils/lists';

export interface ArrearageState {
  arrearageData?: CustomerArrears;
  /** The contracts that something is owed for. */
  bills?: ArrearsCustomerItem[];
}

interface OfCustomer {
  data: { CustomerID: Id; PaymentStatus?: number };
}

export const arrearageData = defineModel<ArrearageState>(CustomerNamespace.arrearageData)({
  initPage: ({ data }: OfCustomer, { put }) => {
    void put(arrearageData.getarrearageDataList(data));
    void put(arrearageData.getbillReceivableList({ CustomerID: data.CustomerID }));
  },
  getarrearageDataList: load('arrearageData', ({ data }: OfCustomer) =>
    enterpriseCustomerService.getReceivableSumByCustomerID(data),
  ),
  getbillReceivableList: load('bills', async ({ data }: OfCustomer) => {
    const { Items } = await billService.getReceivableSumCustomerList({ PageSize: 999, ...data });
    return Items;
  }),
});

export interface ReceivedState {
  receivedData?: BillingGroup[];
  /** How many payments there are in all groups. */
  total?: number;
}

const getreceivedDataList = load(['receivedData', 'total'], async ({ data }: { data: object }) => {
  const groups = await enterpriseCustomerService.getBillingByCustomerID(data);
  const receivedData = groups.map(group => ({ ...group, Billings: rowsWith('Billing', group.Billings) }));
  return { receivedData, total: receivedData.reduce((sum, { Billings }) => sum + Billings.length, 0) };
});

export const receivedData = defineModel<ReceivedState>(CustomerNamespace.receivedData)({
  initPage: getreceivedDataList,
  getreceivedDataList,
});
