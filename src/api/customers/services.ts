import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type { Company, CustomerType, SimpleCustomer } from './records';

class CustomerService extends HttpService {
  constructor() {
    super('Customer/Index');
  }

  getSimple(query?: PagedQuery): Promise<PagedResult<SimpleCustomer>> {
    return this.httpGetPage('GetSimple', ofUnit(query));
  }

  /** The types of customers, by the values that records keep. */
  getCustomerType(): Promise<CustomerType[]> {
    return this.httpGetList('GetCustomerType', ofUnit());
  }
}

class CompanyService extends HttpService<Company> {
  private readonly found = (action: string) => (query?: object) => this.httpGet(action, ofUnit(query));
  private readonly listed = (action: string) => () => this.httpGet(action, ofUnit());
  private readonly ofCustomer =
    (action: string) =>
    ({ ID }: { ID: Id }) =>
      this.httpGet(recordAction(action, ID), ofUnit());

  getCustomerPage = this.found('GetPaged');
  getCustomerTagNumber = this.listed('GetCompanyTagsStatistics');
  getEnumRegisteredCapitalSection = this.listed('GetEnumRegisteredCapitalSection');
  getCustomerBasicStatistics = this.found('GetCustomerBasicStatistics');
  getCustomerOtherStatistics = this.found('GetCustomerOtherStatistics');
  GetEquityByCustomerID = this.ofCustomer('GetEquityByCustomerID');
  getEquityDetailsVM = this.ofCustomer('GetEquityDetailsVM');
  getLinkmanAll = this.found('GetLinkmanAll');
  getProductByCustomerID = this.ofCustomer('GetProductByCustomerID');
  getCustomerMajorByCustomerID = this.ofCustomer('GetCustomerMajorByCustomerID');
  getLandUseByCustomerID = this.ofCustomer('GetLandUseByCustomerID');
  getListByCustomerID = this.ofCustomer('GetListByCustomerID');
  getFinanceinfo = this.found('GetDataIndicatiorCompare');
  getFinancinginfo = this.ofCustomer('GetFinancingByCustomerID');
  getJobSalaryinfo = this.found('GetDataIndicatorsByCustomerID');
  getJobSalaryinfoOther = this.found('GetDataIndicatorDetail');
  getTrademarkByCustomerID = this.ofCustomer('GetTrademarkByCustomerID');
  getPatentByCustomerID = this.ofCustomer('GetPatentByCustomerID');
  getCopyRightByCustomerID = this.ofCustomer('GetCopyRightByCustomerID');
  getContributionsStatistics = this.found('getContributionsStatistics');
  getRentContractByCustomerID = this.found('GetRentContractByCustomerID');
  getReceivableSumByCustomerID = this.found('GetReceivableSumByCustomerID');
  getBillByCustomerID = this.found('GetBillByCustomerID');
  getInvoiceByCustomerID = this.found('GetInvoiceByCustomerID');
  getBillingByCustomerID = this.found('GetBillingByCustomerID');
  getJudgmentDocByCustomerID = this.ofCustomer('GetJudgmentDocByCustomerID');
  getBreakPromiseByCustomerID = this.ofCustomer('GetBreakPromiseByCustomerID');

  constructor() {
    super('Company/CompanyIndex');
  }
}

export const customerService = getSingleton(CustomerService);
export const companyService = getSingleton(CompanyService);
export const enterpriseCustomerService = companyService;
