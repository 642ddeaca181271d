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
