import type { PersonalContact } from '../contactPersons/records.ts';

export interface SimpleCustomer {
  ID: number;
  CustomerName: string;
}

export enum CustomerType {
  Enterprise = 1,
  Team = 2,
  Personal = 3,
}

export enum ParkStatus {
  InPark = 1,
  OutPark = -999,
}

export const parkStatusText = (status?: ParkStatus): string =>
  status === ParkStatus.OutPark ? '离园' : '在园';

export enum CustomerNamespace {
  customerList = 'customerList',
  customerDetail = 'customerDetail',
  shareholderList = 'shareholderList',
  contactsList = 'contactsList',
  mainMemberList = 'mainMemberList',
  productService = 'productService',
  cilentData = 'cilentData',
  landData = 'landData',
  certifiateData = 'certifiateData',
  bankingInfoData = 'bankingInfoData',
  financeInfoData = 'financeInfoData',
  jobSalaryData = 'jobSalaryData',
  hrBasicData = 'hrBasicData',
  tradeMarkData = 'tradeMarkData',
  patentData = 'patentData',
  copyrightData = 'copyrightData',
  economicsData = 'economicsData',
  contractBillData = 'contractBillData',
  billData = 'billData',
  arrearageData = 'arrearageData',
  invoiceData = 'invoiceData',
  receivedData = 'receivedData',
  writData = 'writData',
  lawsuitData = 'lawsuitData',
  commonData = 'commonData',
}

export interface CompanyCustomer {
  TQCustomer?: {
    ID: number;
    CustomerName?: string;
    CustomerType?: CustomerType;
    LastVisitDate?: string;
    IndustryCategory?: string;
  };
  Settled?: { MerchantDate?: string; SubStatus?: ParkStatus };
}

/** How many customers carry a mark, which is a tab over their list. */
export interface CustomerTagCount {
  TagName: string;
  TagValue: string;
  Count: number | string;
}

interface CustomerRelation {
  CustomerID?: number;
  ParkID?: number;
  RelationCustomerName: string;
}

/** The marks that somebody carries, with counts short enough for a tab. */
export const shownTagCounts = (counts: readonly CustomerTagCount[]): CustomerTagCount[] =>
  counts
    .filter(({ Count }) => Count)
    .map(count => ({ ...count, Count: Number(count.Count) > 99 ? '99+' : count.Count }));

/** A customer's stay in one park. */
export interface Settlement {
  CustomerID?: number;
  ParkID: number;
  ParkName?: string;
  ParkProjectName?: string;
  MerchantManager?: string;
  Servicer?: string;
  MerchantDate?: string;
  SettledDate?: string;
  EmployeeNum?: number;
  MoveOutDate?: string;
  EnterpriseRatingValue?: number | string;
  /** Other customers that belong to it there. */
  Relations?: CustomerRelation[];
}

/** An enterprise with all that is registered about it. */
export interface CustomerProfile {
  CustomerName?: string;
  Customer?: {
    ID: number;
    CustomerName?: string;
    /** Joined with ",". */
    Identifying?: string;
    ParkName?: string;
    ParkProjectName?: string;
    Address?: string;
    [more: string]: unknown;
  };
  Company?: {
    LegalPerson?: string;
    /** In units of ten thousand. */
    RegisteredCapital?: number;
    RegistDate?: string;
    [more: string]: unknown;
  };
  CustomerRelations?: CustomerRelation[];
  Settleds?: Settlement[];
  Personals?: PersonalContact[];
}

/** A team, or a person. */
export interface PersonalCustomerProfile {
  Customer?: { ID: number; CustomerType: CustomerType; [more: string]: unknown };
  CustomerRelations?: CustomerRelation[];
  Personals?: { Mobile?: string; Tel?: string; Email?: string; Address?: string }[];
  Team?: Record<string, unknown>;
}

/** A row of one of the many lists about a customer. */
export interface CustomerRecord {
  ID?: number;
  [field: string]: unknown;
}

export enum BillPaymentStatus {
  BEDBETE = -100,
  AMOUNTOUTSTANDING = 0,
  PAIED = 999,
  Outstanding = -1,
}

const billTexts: Partial<Record<number, string>> = {
  [BillPaymentStatus.BEDBETE]: '坏账',
  [BillPaymentStatus.AMOUNTOUTSTANDING]: '未付清',
  [BillPaymentStatus.PAIED]: '已付清',
  [BillPaymentStatus.Outstanding]: '未付清',
};

export const billPaymentStatusText = (status?: number): string => billTexts[status!] ?? '';

export enum InvoiceType {
  PLAININVOICE = 10,
  SPECIALINVOICE = 2,
}

export const invoiceTypeText = (type?: number): string =>
  type === InvoiceType.PLAININVOICE ? '普通发票' : '专用发票';

export enum InvoiceStatus {
  NOOPENINVOICE = 0,
  INCVOICEING = 10,
  INVOICED = 999,
}

const invoiceTexts: Partial<Record<number, string>> = {
  [InvoiceStatus.NOOPENINVOICE]: '未开票',
  [InvoiceStatus.INCVOICEING]: '未开完',
  [InvoiceStatus.INVOICED]: '已开完',
};

export const invoiceProcessStatusText = (status?: number): string => invoiceTexts[status!] ?? '';

/** What staff is made up of; a part of the address of its page. */
export enum HrCompositionType {
  RECODEOFFORMALSCHOOLING = 2,
  ACADEMICTITLE = 3,
  POLITICALSTATUS = 4,
  OTHER = 5,
}

const compositionTitles: Partial<Record<number, string>> = {
  [HrCompositionType.RECODEOFFORMALSCHOOLING]: '学历构成',
  [HrCompositionType.ACADEMICTITLE]: '职称构成',
  [HrCompositionType.POLITICALSTATUS]: '政治面貌构成',
  [HrCompositionType.OTHER]: '其他',
};

export const hrCompositionTitle = (type?: number): string => compositionTitles[type!] ?? '';

export interface CustomerTypeOption {
  Value: number | string;
  TagName?: string;
}

/** One shareholder, with what he has paid in. */
export interface EquityDetails {
  CompanyEquity?: Record<string, unknown>;
  Personal?: { FullName?: string; Mobile?: string };
  CompanyEquityCatipal?: Record<string, unknown>[];
}

/** A year's figures, each with its change against the year before in percent. */
export interface FinanceIndicators {
  Profit?: number;
  ProfitRate?: number;
  IncomeTotal?: number;
  IncomeTotalRate?: number;
  BusinessProfit?: number;
  BusinessProfitRate?: number;
}

/** What a customer brings to the economy of the region. */
export interface ContributionYear {
  Year: number;
  Econimic?: Partial<Record<string, number>>;
}

export interface CustomerArrears {
  Days?: number;
  TotalActualReceivable?: number;
  TotalActualAccount?: number;
  TotalArrearsAmount?: number;
  TotalInvoiceAmount?: number;
}

/** What a customer has paid for some rooms. */
export interface BillingGroup {
  RoomFullNames?: string;
  Billings?: {
    Billing: { ID: number; PaymentMethodDesc?: string; BillingAmount?: number; BillingDate?: string };
    ReceivableProcessList?: {
      SubjectName?: string;
      StartDate?: string;
      EndDate?: string;
      Amount?: number;
    }[];
  }[];
}
