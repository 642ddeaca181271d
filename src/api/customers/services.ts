/*
 * Fetches customers and the many lists and figures kept about an enterprise. The larger class
 * builds most of its methods from four private helpers, which differ in whether they answer one
 * record or a list, and in whether they take a query or a customer's ID. Every request passes
 * through ofUnit when it is made, not when the service is built.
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
  BillingGroup,
  CompanyCustomer,
  ContributionYear,
  CustomerArrears,
  CustomerProfile,
  CustomerRecord,
  CustomerTagCount,
  CustomerTypeOption,
  EquityDetails,
  FinanceIndicators,
  PersonalCustomerProfile,
  SimpleCustomer,
} from './records';

class CustomerService extends HttpService<PersonalCustomerProfile> {
  constructor() {
    super('Customer/Index');
  }

  getSimple(query?: PagedQuery): Promise<PagedResult<SimpleCustomer>> {
    return this.httpGetPage('GetSimple', ofUnit(query));
  }

  /** The types of customers, by the values that records keep. */
  getCustomerType(): Promise<CustomerTypeOption[]> {
    return this.httpGetList('GetCustomerType', ofUnit());
  }
}

class CompanyService extends HttpService<CustomerProfile> {
  /**
   * Takes an action name and returns the method that asks for it. The helper adds no undefined to
   * R, so a method that may find nothing has to say so in its type argument, as getFinanceinfo
   * does.
   */
  private readonly one =
    <R>(action: string) =>
    (query?: object): Promise<R> =>
      this.httpFindRecord(action, ofUnit(query));
  private readonly list =
    <R = CustomerRecord>(action: string) =>
    (query?: object): Promise<R[]> =>
      this.httpGetList(action, ofUnit(query));
  /**
   * Takes a whole record but sends only its ID, as part of the action: { ID: 12, CustomerName: 'A'
   * } asks about 12 and drops the name. Without an argument the destructuring throws at once,
   * before there is a promise to reject.
   */
  private readonly ofCustomer =
    (action: string) =>
    ({ ID }: { ID: Id }): Promise<CustomerRecord[]> =>
      this.httpGetList(recordAction(action, ID), ofUnit());
  private readonly oneOf =
    <R>(action: string) =>
    ({ ID }: { ID: Id }): Promise<R> =>
      this.httpFindRecord(recordAction(action, ID), ofUnit());

  /**
   * Written out because the helpers answer a record or a plain array, not a PagedResult. As arrow
   * fields, this and the methods below keep their this when passed around as bare functions.
   */
  getCustomerPage = (query?: PagedQuery): Promise<PagedResult<CompanyCustomer>> =>
    this.httpGetPage('GetPaged', ofUnit(query));
  /**
   * The wrapper takes no arguments, so whatever a caller passes by chance never reaches the query.
   */
  getCustomerTagNumber = () => this.list<CustomerTagCount>('GetCompanyTagsStatistics')();
  getEnumRegisteredCapitalSection = this.list<{ Key: string; Value: unknown }>(
    'GetEnumRegisteredCapitalSection',
  );
  getCustomerBasicStatistics = this.list<number>('GetCustomerBasicStatistics');
  getCustomerOtherStatistics = this.list<number>('GetCustomerOtherStatistics');
  GetEquityByCustomerID = this.ofCustomer('GetEquityByCustomerID');
  getEquityDetailsVM = this.oneOf<EquityDetails>('GetEquityDetailsVM');
  getLinkmanAll = this.list('GetLinkmanAll');
  getProductByCustomerID = this.oneOf<{ Products?: CustomerRecord[] } | undefined>('GetProductByCustomerID');
  getCustomerMajorByCustomerID = this.ofCustomer('GetCustomerMajorByCustomerID');
  getLandUseByCustomerID = this.ofCustomer('GetLandUseByCustomerID');
  getListByCustomerID = this.ofCustomer('GetListByCustomerID');
  getFinanceinfo = this.one<FinanceIndicators | undefined>('GetDataIndicatiorCompare');
  getFinancinginfo = this.ofCustomer('GetFinancingByCustomerID');
  getJobSalaryinfo = this.list('GetDataIndicatorsByCustomerID');
  getJobSalaryinfoOther = this.one<{ ChildData?: { Value?: number }[] } | undefined>(
    'GetDataIndicatorDetail',
  );
  getTrademarkByCustomerID = this.ofCustomer('GetTrademarkByCustomerID');
  getPatentByCustomerID = this.ofCustomer('GetPatentByCustomerID');
  getCopyRightByCustomerID = this.ofCustomer('GetCopyRightByCustomerID');
  getContributionsStatistics = this.list<ContributionYear>('getContributionsStatistics');
  getRentContractByCustomerID = this.list('GetRentContractByCustomerID');
  getReceivableSumByCustomerID = this.one<CustomerArrears | undefined>('GetReceivableSumByCustomerID');
  getBillByCustomerID = this.list('GetBillByCustomerID');
  getInvoiceByCustomerID = this.list('GetInvoiceByCustomerID');
  getBillingByCustomerID = this.list<BillingGroup>('GetBillingByCustomerID');
  getJudgmentDocByCustomerID = this.ofCustomer('GetJudgmentDocByCustomerID');
  getBreakPromiseByCustomerID = this.ofCustomer('GetBreakPromiseByCustomerID');

  /**
   * Fields are set in the order they are written, once super() has returned; the four helpers must
   * therefore stay above the methods that call them.
   */
  constructor() {
    super('Company/CompanyIndex');
  }
}

export const customerService = getSingleton(CustomerService);
export const companyService = getSingleton(CompanyService);
/**
 * The same object as companyService under a second name, not a second instance.
 */
export const enterpriseCustomerService = companyService;
