import type { Id } from '@/framework/http/HttpService';

/** An option of the server's configurable lists. Records keep its `TagValue`, several joined by ",". */
export interface TagItem {
  ID: number;
  /** Tag classes that form a tree name the parent; 0 at the top. */
  ParentID?: number;
  /** How deep it lies in the tree; 0 at the top. */
  Layer?: number;
  TagName: string;
  TagValue: string;
  Description?: string;
  Count?: number;
}

/** A person attached to a customer, clue, project or contract. */
export interface PersonalContact {
  ID: number;
  BindTableName: string;
  BindTableID: number;
  BindTableValue?: string;
  /** The name, unless there is only the other one. */
  FullName?: string;
  ContactName: string;
  /** The letter that stands for the person; the client works it out. */
  Avatar?: string;
  Gender?: string;
  Mobile?: string;
  Email?: string;
  Position?: string;
  CompanyName?: string;
  TagIDs?: string;
  TagNames?: string;
  IsShare?: boolean;
  [field: string]: unknown;
}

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

/** A member of a park, with the companies that he is certified for. */
export interface Member {
  Account: { Mobile?: string; RealName?: string; Email?: string };
  Certify?: { IsValid: boolean; ParkID: Id; CompanyID: Id; CompanyName: string }[];
}
