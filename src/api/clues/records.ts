import type { PersonalContact } from '../contactPersons/records';

export enum ClueStatus {
  TOBEALLOCATED = 0,
  OENDING = 1,
  FOLLOWIN = 2,
  CONVERTED = 999,
  INVALIDATED = -1,
}

const statusTexts: Partial<Record<number, string>> = {
  [ClueStatus.TOBEALLOCATED]: '待分配',
  [ClueStatus.OENDING]: '待处理',
  [ClueStatus.FOLLOWIN]: '跟进中',
  [ClueStatus.CONVERTED]: '已立项',
  [ClueStatus.INVALIDATED]: '已作废',
};

export const clueStatusText = (status?: number): string => statusTexts[status!] ?? '';

export enum CluePoolTab {
  /** Published clues that anybody may grab. */
  ALLCLUE = 1,
  MYCLUES = 2,
  /** The library, where managers allot them. */
  ALLOT = 3,
}

export enum ClueAllotFilter {
  TOBEALLOCATED = '1',
  BEALLOCATED = '2',
}

/** Whose staff the allot picker lists. */
export enum AllotType {
  Clue = '1',
  Project = '2',
}

/** Whom the page for a new contact person adds; a part of its address. */
export enum LinkmanKind {
  CLUELINKMAN = 1,
  PROJECT = 2,
  NOMALCONTACT = 3,
}

/** What becomes of a scanned card; a part of the address of its page. */
export enum CardScanOrigin {
  FROMCLUES = 1,
  FROMCONTACT = 2,
}

export enum ClueNamespace {
  clues = 'clues',
  clueDetail = 'clueDetail',
  clueAdd = 'clueAdd',
  clueAddLinkman = 'clueAddLinkman',
  clueContactList = 'clueContactList',
  choseProject = 'choseProject',
  cluesChose = 'cluesChose',
  clueContactDetail = 'clueContactDetail',
  clueAllotSelect = 'clueAllotSelect',
}

/** Somebody who may become a tenant. */
export interface Clue {
  ID: number;
  /** The person to talk to; the clue goes by this name. */
  FullName: string;
  Mobile?: string;
  CompanyName?: string;
  ParkID?: number;
  ParkName?: string;
  IndustryCategory?: string;
  IndustryCategoryValue?: string;
  Source?: string;
  SourceValue?: string;
  Referee?: string;
  Remark?: string;
  Status: ClueStatus;
  IsAllot?: boolean;
  /** Who is in charge. */
  Operator?: string;
  OperatorID?: number | '';
  IsShare?: boolean;
  Inputer?: string;
  InputerID?: number;
  /** What it has become. */
  ProjectObject?: { ID: number; ProjectName: string };
}

/** A clue as a scanned card makes it, with its first contact person. */
export interface ScannedClue extends Omit<Clue, 'ID'> {
  Position?: string;
  Email?: string;
  TagIDs?: string;
  TagNames?: string;
  Attach?: unknown;
}

/** What was done about a clue, what a manager says to it, or a reply. */
export interface ClueTrace {
  ID: number;
  ClueID: number;
  Title?: string;
  Summary: string;
  TraceMode?: string;
  TraceModeValue?: string;
  TraceDate?: string;
  /** The recording that the text was made of. */
  Attach?: unknown;
  /** 2 for an instruction or a reply. */
  Layer?: number;
  /** The follow-up that an instruction or reply belongs to. */
  ParentID?: number;
  /** What a reply answers. */
  ChildParentID?: number;
  ToInputer?: string;
  ToInputerID?: number;
  InputTime: string;
  Inputer: string;
  InputerID: number;
  /** The first is the recording of what was spoken. */
  Attachs?: { FilePath: string }[];
}

export interface ClueListRow {
  Clue: Clue;
  /** The newest. */
  ClueTrace?: ClueTrace;
}

export interface ClueThread {
  ClueTrace: ClueTrace;
  ChildClueTraces?: ClueTrace[];
}

export interface ClueDetail {
  Clue: Clue;
  ClueTraces?: ClueThread[];
  Personals?: PersonalContact[];
  /** Why it was voided. */
  ProcessLog?: string;
}

export interface ClueStatusCount {
  ID: ClueStatus;
  CatalogueName: string;
  Count: number;
}

type Read<T> = { item?: T }[];

/** What the server has read on a business card. */
export interface CardIdentifyResult {
  /** The stored picture. */
  Attach?: unknown;
  CardReader?: {
    data?: {
      formatted_name?: Read<string>;
      title?: Read<string>;
      telephone?: Read<{ number?: string }>;
      email?: Read<string>;
      organization?: Read<{ name?: string }>;
    };
  };
}

export interface RoleUser {
  ID: number;
  UserName: string;
}
