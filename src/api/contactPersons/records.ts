/** The records that contact persons belong to. */
export type BindTable = 'TQCustomer' | 'TQRentalProject' | 'TQContract' | 'TQClue';

/** A person attached to a customer, clue, project or contract. */
export interface PersonalContact {
  ID: number;
  BindTableName?: BindTable;
  BindTableID?: number;
  BindTableValue?: string;
  /** The name, unless there is only the other one. */
  FullName?: string;
  ContactName?: string;
  /** The park in which the customer has the person. */
  ParkID?: number;
  ParkName?: string;
  /** The letter that stands for the person; the client works it out. */
  Avatar?: string;
  Mobile?: string;
  Tel?: string;
  Email?: string;
  Fax?: string;
  Wechat?: string;
  QQ?: string;
  /** 1 for men, 2 for women. */
  Gender?: number;
  CompanyName?: string;
  DeptName?: string;
  Position?: string;
  PositionValue?: string;
  /** The paper that the person can show. */
  CertificateType?: string;
  CertificateTypeValue?: string;
  CertificateNo?: string;
  Resume?: string;
  /** Values of tags, joined with ",". */
  TagIDs?: string;
  /** Their names, in the same order. */
  TagNames?: string;
  /** Anybody may call. */
  IsShare?: boolean;
  /** The user who asks may call. */
  IsAuthority?: boolean;
  /** Who entered the person, and answers for it. */
  InputerID?: number;
  Inputer?: string;
  InputerMobile?: string;
  /** The picture of the card that the person was read from. */
  Attach?: unknown;
}

/** What a contact person is called. */
export const contactName = ({ FullName, ContactName }: Partial<PersonalContact>): string | undefined =>
  FullName || ContactName;

/** What a save answers. */
export interface PersonalAnswer {
  ID?: number;
  /** Why the person has not been saved. With an ID somebody with this number is there already. */
  ErrorMsg?: string;
}

export const contactTagClass = 'V3INIT/lianxrbq';
