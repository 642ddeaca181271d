import type { Contract } from '@/api/contracts/records';
import { contractService } from '@/api/contracts/services';
import type { ChargeSubjectGroup, ReceivableFilter, ReceivableTotals } from '@/api/fees/records';
import { receivableService } from '@/api/fees/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { rowsWith } from '@/framework/utils/lists';
import { BillNamespace } from './namespaces';

/** What is chosen in the drawer; null stands for all. */
export interface ChosenFees {
  chosenPaymentStatuses: readonly number[] | null;
  chosenYears: readonly number[] | null;
  chosenMonths: readonly number[] | null;
  /** Contracts of the customer. */
  chosenCustomers: readonly number[] | null;
}

export interface OweDetailState extends ChosenFees {
  receivables?: ChargeSubjectGroup[];
  sum?: ReceivableTotals;
  years?: { label: string; value: number | null }[];
  /** The customer's contracts. */
  customers?: { Contract: Contract }[];
  /** The drawer is open. */
  open: boolean;
}

const all = { label: '全部', value: null };

/** What a customer owes and has paid. */
export const oweDetail = defineModel<OweDetailState>(BillNamespace.oweDetail, {
  chosenPaymentStatuses: null,
  chosenYears: null,
  chosenMonths: null,
  chosenCustomers: null,
  open: false,
})({
  getChargeSubjectReceivables: load('receivables', ({ data }: { data: ReceivableFilter }) =>
    receivableService.getChargeSubjectReceivables(data),
  ),

  getReceivableSum: load('sum', ({ data }: { data: ReceivableFilter }) => receivableService.getSum(data)),

  getReceivableStartYears: load(
    'years',
    async ({ data }: { data: Pick<ReceivableFilter, 'CustomerID' | 'BindTableIDList'> }) => {
      const years = await receivableService.getReceivableStartYears(data);
      // What is charged for no period may come as a row without a year.
      return [all, ...rowsWith('Year', years).map(({ Year }) => ({ label: String(Year), value: Year }))];
    },
  ),

  getRentContractByCustomerID: load('customers', async ({ data: CustomerID }: { data: Id }) =>
    rowsWith('Contract', await contractService.getRentContractByCustomerID({ CustomerID })),
  ),
});
