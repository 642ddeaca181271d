import type { PickedUser } from '../contacts/records';
import type {
  FlowCatalogue,
  FlowForm,
  OpinionItem,
  SerialNumberItem,
  TaskFlag,
  WorkflowRecord,
} from '../flowstate/records';

/*
 * Requests that go to people by name: leave, seals, expenses, contracts. The server calls them projects. What they have
 * in common with the other requests stands in `api/flowstate`.
 */

export enum ApprovalNamespace {
  /** Lists of tasks. */
  approval = 'approval',
  approvalWeChat = 'approvalWeChat',
  /** The step that sends a handled request on. */
  approvalSubmit = 'approvalSubmit',
  approvalDetail = 'approvalDetail',
  approvalFrom = 'approvalFrom',
  approvalFromPreview = 'approvalFromPreview',
  /** The step that sends a new request. */
  approvalFromSubmit = 'approvalFromSubmit',
  approvalCatalogue = 'approvalCatalogue',
  /** The choice of a route and its approvers. */
  approvalChoose = 'approvalChoose',
  approvalReturnChoose = 'approvalReturnChoose',
  approvalReturn = 'approvalReturn',
  /** Rows that come page by page. */
  approvalSelectds = 'approvalSelectds',
}

export interface Project {
  ID: number;
  /** The saved `FlowForm` as JSON. */
  FormData: string;
  /** The node where the request stands. */
  CurNodeID: number;
  Title?: string;
  /** Who has made it. */
  Inputer?: string;
  InputerID?: number;
  Bopomofo?: string;
  /** 1 is "急", 2 "紧急". */
  Importance?: number;
}

export interface ProjectRecord extends WorkflowRecord {
  Project: Project;
}

/** A form before there is any request. */
export interface FlowPreview {
  Template: string;
  Form: FlowForm;
}

/** What sends a request to the next people. */
export interface ProjectSendPayload {
  ProjectID: number;
  /** The whole form as JSON. */
  FormData: string;
  RouteID: number;
  Approvers: PickedUser[];
  /** Who receives it to read. */
  Circulators: PickedUser[] | null;
  /** For new requests. */
  Numbers?: SerialNumberItem[];
  /** For handled ones. */
  Opinions?: OpinionItem[];
  Importance: 0;
  IsFavorite: false;
  LimitTime: string;
  UnitID: string | null;
}

export interface ProjectAnswer {
  Project: Pick<Project, 'ID'> & Partial<Project>;
}

/** A row of the task lists. */
export interface ApprovalListItem {
  ID: number;
  Title: string;
  FlowName: string;
  ProjectNumber?: string;
  SerialNumber?: string;
  /** What the user has to do with it. */
  Flag: TaskFlag;
  IsRead?: boolean;
  Bopomofo?: string;
  /** Who has sent it on to the user. */
  PreUser?: string;
  /** Who has made it. */
  Inputer?: string;
  CurUser?: string;
  LastCurUser?: string;
  ConveyTime?: string;
  StartTime?: string;
  FinishTime?: string;
  /** Why it was sent back. */
  TaskRemark?: string;
  Importance?: number;
}

/** The forms of a catalogue that the user may fill in. */
export interface FlowCatalogueEntry {
  Catalogue: FlowCatalogue;
  Flows?: { ID: number; FlowName: string }[];
}

/** An earlier step that a request can go back to. */
export interface ParentTask {
  ID: number;
  /** The name of the node. */
  CurNode: string;
  CurUser?: string;
  Bopomofo?: string;
}

export interface TaskWriteLog {
  Bopomofo?: string;
  CurUser: string;
  CurNode: string;
  ConveyTime?: string;
  FinishTime?: string;
  Status: number;
  Flag?: TaskFlag;
  /** The opinion or the signature as HTML. Addresses of pictures begin at the server. */
  SignContent?: string;
}

export interface TaskReadLog {
  Bopomofo?: string;
  CurUser: string;
  ConveyTime: string;
  /** -1 once it has been read. */
  ReadedStatus: number;
  ReadTime?: string;
}

export interface TaskLogs {
  /** Oldest first; the first is the submission. */
  ProjectTaskWriteLogs?: TaskWriteLog[];
  ProjectTaskReadLogs?: TaskReadLog[];
}

/** A request that belongs to another one. */
export interface RelateFile {
  /** The ID of that request. */
  BindTableID: number;
  Title: string;
  Inputer?: string;
  InputTime?: string;
}
