import type { Park } from '@/api/shared/records';
import type { Id } from '@/framework/http/HttpService';
import type { PersonalContact } from '../contactPersons/records';

export enum RentalProjectStatus {
  Reserve = 0,
  Being = 1,
  Success = 999,
  Fail = -999,
}

export enum ProjectAuditStatus {
  Success = 999,
  Wait = 0,
  Back = -1,
}

/** The customer type of a deal. */
export enum CustomerType {
  Enterprise = 1,
  Team = 2,
  Personal = 3,
  Other = 10,
}

export enum ProjectListTab {
  All = '1',
  My = '2',
  Waiting = '3',
}

/** What waits for a manager: a principal is missing, or the audit. */
export enum ProjectWaitingKind {
  Allot = '1',
  Audit = '2',
}

/** What the room picker goes on with; a part of its address. */
export enum HouseButtonType {
  Next = 1,
  Confirm = 2,
}

export enum ProjectNamespace {
  project = 'project',
  projectadd = 'projectadd',
  projectdetail = 'projectdetail',
  projectallocation = 'projectallocation',
  projectHouses = 'projectHouses',
  projectChose = 'projectChose',
  projectAddLinkman = 'projectAddLinkman',
}

const { Reserve, Being, Success, Fail } = RentalProjectStatus;

const statusLabels: Partial<Record<number, { text: string; className: string }>> = {
  [Reserve]: { text: '在谈', className: 'back-3' },
  [Being]: { text: '意向', className: 'back-0' },
  [Success]: { text: '落地', className: 'back-2' },
  [Fail]: { text: '搁置', className: 'back-1' },
};

const auditTexts: Partial<Record<number, string>> = {
  [ProjectAuditStatus.Success]: '审核成功',
  [ProjectAuditStatus.Wait]: '待审核',
  [ProjectAuditStatus.Back]: '审核退回',
};

export const projectStatusText = (status?: number) => statusLabels[status!]?.text;
export const projectStatusClass = (status?: number) => statusLabels[status!]?.className;
export const projectStatusTextOf = ({ Status }: Pick<RentalProject, 'Status'>) => projectStatusText(Status);
export const projectAuditStatusText = (status?: number) => auditTexts[status!];

interface PickerRow {
  label?: string;
  value?: Id;
  TagName?: string;
  UserName?: string;
  Description?: string;
  TagValue?: string;
  ID?: Id;
  Value?: Id;
  ParkSTD?: Park;
}

/** Names tags, users, statuses or parks for a picker. No page uses this; options are made where they are loaded. */
export function addPickerLabels(rows: PickerRow[] = []): void {
  for (const row of rows) {
    row.label = row.TagName || row.UserName || row.Description || row.ParkSTD?.ParkName;
    row.value = row.TagValue || row.ID || row.Value || row.ParkSTD?.ID;
  }
}

/** Which number of the statistics belongs to a status. */
export const statusCountFields = {
  [Reserve]: 'ReserveProjectCount',
  [Being]: 'BeingProjectCount',
  [Success]: 'SuccessProjectCount',
  [Fail]: 'FailProjectCount',
} as const;

export type ProjectStatistics = Record<(typeof statusCountFields)[RentalProjectStatus], number>;

/** What a prospective tenant wants of the firm, from the first talk to the signed contract. */
export interface RentalProject {
  ID: number;
  /** What it has come from. */
  ClueID?: number | null;
  ProjectName: string;
  FirstVisitDate?: string;
  Importance?: string;
  ImportanceValue?: string;
  ProjectSource?: string;
  ProjectSourceValue?: string;
  EntryModel?: string;
  EntryModelValue?: string;
  IntentionLevel?: string;
  IntentionLevelValue?: string;
  NeedHelper?: string;
  NeedHelperValues?: string;
  IndustryCategory?: string;
  IndustryCategoryValue?: string;
  TrackMethod?: string;
  TrackMethodCode?: string;
  ProjectStage?: string;
  ProjectStageValue?: number;
  /** Square metres. */
  DemandArea?: number | string;
  Summary?: string;
  Remark?: string;
  Referee?: string;
  /** Who is in charge. */
  ProjectManager?: string;
  ProjectManagerID?: number;
  ParkName?: string;
  ParkID?: number;
  ContactPerson?: string;
  Position?: string;
  Mobile?: string;
  EMail?: string;
  Status?: RentalProjectStatus;
  AuditStatus?: ProjectAuditStatus;
  CompanyName?: string;
  CreditCode?: string;
  Inputer?: string;
  InputerID?: number;
  InputTime?: string;
  /** What it goes by once it has been reported upwards. */
  WholePlanRentalProjectID?: number;
}

/** What a project's contact persons are sent as. Those of a clue keep the fields that they came with. */
export type ProjectContact = Partial<PersonalContact> & { EMail?: string };

export interface RentalProjectEntry {
  RentalProject: Partial<RentalProject>;
  Contacts: ProjectContact[];
}

/** What was done about a project, what a manager says to it, or a reply. */
export interface Track {
  ID: number;
  ProjectID: number;
  ProjectName?: string;
  ParkID?: number;
  ParkName?: string;
  Content: string;
  TrackDate?: string;
  TrackMethod?: string;
  TrackMethodCode?: string;
  Tracker?: string;
  TrackerID?: number;
  Inputer?: string;
  InputerID?: number;
  InputTime?: string;
  /** 2 for an instruction or a reply. */
  Layer?: number;
  ParentID?: number;
  /** What a reply answers. */
  ChildParentID?: number;
  ToInputer?: string;
  ToInputerID?: number;
  BeforProjectStatus?: RentalProjectStatus;
  AfterProjectStatus?: RentalProjectStatus;
  BeforeProjectStage?: number;
  AfterProjectStage?: number;
  IntentionalRoomIDs?: string;
  IntentionalRooms?: string;
  /** The first is the recording of what was spoken. */
  Attachs?: { FilePath: string }[];
  /** The tenant, where a follow-up moves the project. */
  CustomerType?: CustomerType;
  CompanyName?: string;
  CreditCode?: string;
  Mobile?: string;
}

export interface TrackEntry {
  Track: Track;
  ChildTracks?: Track[];
}

export interface RentalProjectDetail {
  RentalProject: RentalProject;
  Contacts?: PersonalContact[];
  /** The newest first. */
  TrackList?: TrackEntry[];
  ContractObjects?: { ID: number; CustomerName?: string; RoomFullNames?: string }[];
  /** Why the audit sent it back. */
  ReturnProcessLog?: { Description?: string };
  /** Why it was shelved, and where it stood before. */
  CancelProcessLog?: { Description?: string; BeforStatus?: RentalProjectStatus };
}

export interface RentalProjectRow {
  RentalProject: RentalProject;
  /** The newest first. */
  TrackList?: Track[];
}

export interface ProjectStatusCount {
  ID: RentalProjectStatus;
  CatalogueName: string;
  Count: number | string;
}

/** Reserves rooms for a project, which makes it an intention. */
export interface ProjectToIntention {
  StartDate: string;
  EndDate: string;
  Reason?: string;
  projectTrackVM: Partial<Track>;
}

/** What the server has heard. */
export interface DiscernedVoice {
  /** The stored recording. */
  Attach?: { FilePath: string };
  ResponseData?: { returnData?: string };
}
