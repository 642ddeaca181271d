export interface SimpleCustomer {
  ID: number;
  CustomerName: string;
}

export interface CompanyCustomer {
  TQCustomer: {
    ID: number;
    CustomerName: string;
    CustomerType?: string;
    LastVisitDate?: string;
    IndustryCategory?: string;
  };
  Settled?: { MerchantDate?: string; SubStatus?: string };
}

export interface CustomerType {
  Value: number | string;
  TagName?: string;
}

/** A company that rents from the firm, or the firm itself. */
export interface Company {
  Customer?: { Address?: string };
}
