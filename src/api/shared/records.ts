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

/** A member of a park, with the companies that he is certified for. */
export interface Member {
  Account: { Mobile?: string; RealName?: string; Email?: string };
  Certify?: { IsValid: boolean; ParkID: Id; CompanyID: Id; CompanyName: string }[];
}

export interface Park {
  ID: number;
  ParkName: string;
}
