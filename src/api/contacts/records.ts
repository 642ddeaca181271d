/** A department with those below it. */
export interface DeptTreeNode {
  ID: number;
  /** -1 on a top department. */
  ParentID: number;
  DeptName: string;
  Childs?: DeptTreeNode[] | null;
  /** How many people belong to it. */
  Num?: number;
  /** Kept by the tree, so that it opens again as it was left. */
  expanded?: boolean;
}

/** What tells which department it is. */
export type PickedDept = Pick<DeptTreeNode, 'ID' | 'DeptName'>;

/** A user as the pickers list and answer them. */
export interface PickedUser {
  ID: number;
  UserID?: number;
  RealName: string;
  UserName: string;
  /** One letter, shown in the badge of a user without a picture. */
  Avatar?: string;
  AvatarImg?: string;
  JoinUserDeptID?: number;
  /** The place in the loaded list. */
  Index?: number;
  /** Set when the user is picked: what other records call the real name and the login name. */
  Name?: string;
  Code?: string;
}

export interface InnerContact {
  ID: number;
  FullName: string;
  Mobile: string;
  /** One letter: contacts are grouped by it, and it stands for their picture. */
  Avatar: string;
  PositionName?: string;
  UnitName?: string;
  DeptName?: string;
  Remarks?: string;
  Position?: { UserName: string };
}

export interface OaDeptEntry {
  Dept: { ID: number; ParentID: number; DeptName: string };
  /** Has no departments below it. */
  IsLeaf: boolean;
}

/** A department or a person of one level of the firm's address book. */
export interface FirmAddressBookItem {
  /** "SYSDept" marks a department. */
  DataType: string;
  ID: number;
  Name: string;
  AccountCount?: number;
  Mobile?: string;
  PositionName?: string;
}

export interface FirmAddressBookRow {
  ID: number;
  RealName: string;
  PositionName?: string;
}

export interface FirmAddressBookEntry {
  ID: number;
  Name: string;
  DeptID: number;
  DeptName: string;
  Position: string;
  Mobile: string;
  Tel?: string;
  TelExtension?: string;
  SortWeight?: number;
}

/** The models of the address books and of the pickers of people and departments. */
export enum ContactNamespace {
  oacontact = 'oacontact',
  oacontactDetail = 'oacontactDetail',
  contactOrganization = 'contactOrganization',
  contactMember = 'contactMember',
  contactUse = 'contactUse',
  contactSelect = 'contactSelect',
  contactDepartment = 'contactDepartment',
  contactUser = 'contactUser',
  addressBook = 'addressBook',
  addressBookAdd = 'addressBookAdd',
}

/** The models of the address books and pickers of the firm's own people. */
export enum FirmContactNamespace {
  contact = 'contact',
  contactDetail = 'contactDetail',
  contactEdit = 'contactEdit',
  contactUser = 'contactUser2',
  contactDepartment = 'contactDepartment2',
}

/** What a level of the enterprise address book lists. */
export enum SelectType {
  COMPANY = 1,
  DEPT,
  CONTACT,
}
