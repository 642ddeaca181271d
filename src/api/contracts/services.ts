/*
 * Fetches contracts, the settlements of surrendered ones and invoices. Queries pass through
 * ofUnit, which turns them into request options that carry the unit's headers; getBusinessConfig
 * takes just those headers and merges its own into them.
 */
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import { ofUnit } from '../account/currentUser';
import type {
  BusinessConfig,
  Contract,
  ContractDetail,
  ContractListItem,
  ContractStageCount,
  PayMonthOption,
  SurrenderSettlement,
} from './records';

class ContractService extends HttpService<ContractDetail> {
  /**
   * A ContractDetail has no ID at its top level: it sits in the Contract part, which this names
   * for the base class. As a field it is set after super() returns, so the base constructor can't
   * read it yet.
   */
  protected override readonly recordPart = 'Contract';

  constructor() {
    super('Contract/Index');
  }

  getContractPage(query?: PagedQuery): Promise<PagedResult<ContractListItem>> {
    return this.httpGetPage('GetPaged', ofUnit(query));
  }

  getContractTypes(query?: object) {
    return this.httpGet('GetContractTypes', ofUnit(query));
  }

  getPayMonths(query?: object): Promise<PayMonthOption[]> {
    return this.httpGetList('GetPayMonths', ofUnit(query));
  }

  getStatisticsByCatalogue(query?: object): Promise<ContractStageCount[]> {
    return this.httpGetList('GetStatisticsByCatalogue', ofUnit(query));
  }

  getRentContractByCustomerID(query?: object): Promise<{ Contract: Contract }[]> {
    return this.httpGetList('GetRentContractByCustomerID', ofUnit(query));
  }

  /** What it is asked about, the park, goes out as a header. */
  getBusinessConfig(extra: Record<string, string>): Promise<BusinessConfig | undefined> {
    // Spreading extra last lets it win over a unit header of the same name; sending extra alone
    // would drop the unit's headers.
    const { headers } = ofUnit();
    return this.httpGet('GetBusinessConfig', { headers: { ...headers, ...extra } });
  }
}

class ContractSurrenderService extends HttpService<SurrenderSettlement> {
  protected override readonly recordPart = 'Form';

  constructor() {
    super('Contract/Surrender');
  }
}

class InvoiceService extends HttpService {
  constructor() {
    super('Bill/Invoice');
  }
}

export const contractService = getSingleton(ContractService);
export const contractSurrenderService = getSingleton(ContractSurrenderService);
export const invoiceService = getSingleton(InvoiceService);
