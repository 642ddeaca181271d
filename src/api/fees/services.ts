/*
 * Asks three controllers of the server about bills, payments and receivables. Every request takes
 * its options from ofUnit: queries are handed to it, while the posting methods send their filter
 * as the body and call it without one. The services keep no state here, so the calls need no
 * order.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type {
  ArrearsCustomerItem,
  ArrearsSummary,
  BillingDetail,
  ChargeSubjectGroup,
  CustomerSelectItem,
  ReceivableFilter,
  ReceivableTotals,
} from './records';

class BillService extends HttpService {
  constructor() {
    super('Bill/Bill');
  }

  getReceivableSumCustomerList(query?: PagedQuery): Promise<PagedResult<ArrearsCustomerItem>> {
    return this.httpGetPage('GetReceivableSumCustomerList', ofUnit(query));
  }

  getReceviables(query?: object) {
    // The action name is part of the request, so its spelling has to match what the server answers
    // to.
    return this.httpGet('GetReceviables', ofUnit(query));
  }

  /**
   * Both fields of the answer are optional, so a caller has to allow for a missing count or
   * amount.
   */
  getSumReceivableSumCustomer(query?: object): Promise<ArrearsSummary> {
    return this.httpFindRecord('GetSumReceivableSumCustomer', ofUnit(query));
  }

  getCustomerSelect(query?: PagedQuery): Promise<PagedResult<CustomerSelectItem>> {
    return this.httpGetPage('GetCustomerSelect', ofUnit(query));
  }

  getSum(query?: object) {
    return this.httpGet('GetSum', ofUnit(query));
  }
}

class BillingService extends HttpService {
  constructor() {
    super('Bill/Billing');
  }

  getTotalReceviables(query?: object) {
    return this.httpGet('GetTotalReceviables', ofUnit(query));
  }

  getBills(query?: object) {
    return this.httpGet('GetBills', ofUnit(query));
  }

  getBill(id: Id): Promise<BillingDetail> {
    // The id travels in the action that recordAction builds, so ofUnit gets no query.
    return this.httpGetRecord(recordAction('GetBill', id), ofUnit(), 'Billing');
  }

  getCount(query?: object) {
    return this.httpGet('GetCount', ofUnit(query));
  }
}

class ReceivableService extends HttpService {
  constructor() {
    super('Bill/Receivable');
  }

  getReceivableCustomerYearArrears(body?: object) {
    return this.httpPost('GetReceivableCustomerYearArrears', body, ofUnit());
  }

  getReceiveablePaged(body?: object) {
    return this.httpPost('GetPaged', body, ofUnit());
  }

  getSum(filter: ReceivableFilter): Promise<ReceivableTotals> {
    // This filter goes through ofUnit, whereas the two methods below post theirs as a body.
    return this.httpFindRecord('GetSum', ofUnit(filter));
  }

  getChargeSubjectReceivables(filter: ReceivableFilter): Promise<ChargeSubjectGroup[]> {
    return this.httpPostList('GetChargeSubjectReceivables', filter, ofUnit());
  }

  /**
   * The filter type has no status, years or months: the years are asked for by customer and bound
   * tables alone.
   */
  getReceivableStartYears(
    filter: Pick<ReceivableFilter, 'CustomerID' | 'BindTableIDList'>,
  ): Promise<{ Year: number }[]> {
    return this.httpPostList('GetReceivableStartYears', filter, ofUnit());
  }
}

export const billService = getSingleton(BillService);
export const billingService = getSingleton(BillingService);
export const receivableService = getSingleton(ReceivableService);
