import type { PickedUser } from '../contacts/records';

/*
 * What the workflow server exchanges. The client keeps every field that comes with a form, known to it or not, and
 * sends the whole form back; what it adds to the controls travels too.
 */

export enum FlowStateNamespace {
  /** Lists of tasks. */
  approval = 'f-approval',
  approvalWeChat = 'f-approvalWeChat',
  /** The step that sends a request on. */
  approvalSubmit = 'f-approvalSubmit',
  approvalDetail = 'f-approvalDetail',
  approvalFrom = 'f-approvalFrom',
  approvalFromPreview = 'f-approvalFromPreview',
  /** The routes under a request. */
  approvalFromSubmit = 'f-approvalFromSubmit',
  approvalCatalogue = 'f-approvalCatalogue',
  approvalChoose = 'f-approvalChoose',
  approvalReturn = 'f-approvalReturn',
  approvalReturnChoose = 'f-approvalReturnChoose',
}

// ---- The enumerations behind the numbers ----

export enum DataType {
  String = 0,
  Number = 1,
  Date = 2,
  File = 3,
  Time = 4,
  Picture = 5,
}

/** The `data-type` of a template's items. */
export enum TemplateItemType {
  INPUT = 'input',
  DATE = 'date',
  TIME = 'time',
  DATETIME = 'datetime',
  TEXTAREA = 'textarea',
  FILL = 'file',
  PICTURE = 'picture',
  CHECKBOX = 'checkbox',
  RADIO = 'radio',
  TEXT = 'text',
  SPAN = 'span',
  SELECT = 'select',
  NUMBER = 'number',
}

export enum EventType {
  CLICK = 0,
  FOCUS = 1,
  BLUR = 2,
  INPUT = 3,
  LOAD = 4,
  CHANGE = 5,
}

export enum ActionType {
  DICTIONARY = 0,
  TAG = 1,
  TIME = 2,
  NUM = 3,
  SCRIPT = 4,
  USER = 5,
  DEPT = 6,
  API = 7,
  CUSTOM = 8,
  UnitedLevel = 9,
}

export enum CommandType {
  Storage = 0,
  Sql = 1,
  Api = 2,
}

export enum VariableTag {
  System = 0,
  Table = 1,
  Url = 2,
}

/** Where the right side of a condition comes from. */
export enum OperationType {
  Value = 1,
  Field = 2,
  Variable = 3,
  DataSource = 4,
}

export enum ConditionOperator {
  GreaterThan = 0,
  GreaterThanOrEqual = 1,
  Equal = 2,
  LessThan = 3,
  LessThanOrEqual = 4,
  NotEqual = 5,
  Contains = 6,
  NotContains = 7,
}

/** How a condition joins those before it. */
export enum ConditionLogical {
  And = 0,
  Or = 1,
}

/** How a route asks for input: with a question, a form in a dialog, or a form that fills the screen. */
export enum RouteShowType {
  ModalTip = 1,
  ModalInput = 2,
  FullScreenInput = 3,
}

export enum DisplayMode {
  None = 0,
  Quest = 1,
}

export enum TaskFlag {
  /** A copy to read. */
  CY = 0,
  /** An ordinary step. */
  YBJD = 1,
  YBDRWJD = 2,
  ZLCJD = 3,
  DRWZLC = 4,
  /** Countersigning. */
  HQJD = 5,
}

export enum OperateKind {
  SEND = 'SendOperate',
  RETURN = 'ReturnOperate',
  CIRCULATE = 'CirculateOperate',
  RECYCLE = 'RecycleOperate',
}

export enum ApprovalListStatus {
  APPROVALING = 20,
  FINISH = -10,
}

export enum TaskTab {
  TODO = 1,
  MYSTART = 2,
  MYHAND = 3,
}

/** The installation's tags that colour the nodes of a flow. */
export enum NodeColorTag {
  green = 2617032843460755,
  red = 2617033044787390,
  blue = 2617033397108991,
  orange = 2617033564881058,
  purple = 2617033883648056,
  pink = 2617034017865757,
  yellow = 2617035343265855,
}

// ---- The form ----

export interface ControlOption {
  label: string;
  value: string;
  /** The identifier of the row behind the option. */
  id?: number | string;
  /** The value of the tag, when the rows are tags. */
  tagValue?: string;
}

/** A condition of a CHANGE trigger; `Conditions` join it in their order. */
export interface TriggerCondition {
  ParameterID: string;
  ParameterText?: string;
  Operation: ConditionOperator;
  OperationType: OperationType;
  ValueText: string | { ControlName: string; ControlCode: string };
  BindField?: string;
  Logical?: ConditionLogical;
  Conditions?: TriggerCondition[];
}

export interface TriggerEvent {
  EventType: EventType;
  ActionType: ActionType;
  /** A tag class, a number code, parameters as JSON, or a script with its arguments. */
  ActionArgs?: string;
  /** The title of the drawer with the choices. */
  ActionName?: string;
  /** API: the controller and its action. */
  ControllerName?: string;
  ActionApi?: string;
  /** CUSTOM: the name of a data source of the form. */
  Source?: string;
  /** The fields of a row that are shown and kept. */
  ShowField?: string;
  BindField?: string;
  Multiple?: boolean;
  /** The rows to choose at first, as a JSON list of their `BindField` values. */
  SelectedValue?: string;
  /** CHANGE: the controls that `Condition` shows. */
  DisplayField?: { ControlCode: string }[];
  Condition?: TriggerCondition;
  /** UnitedLevel: the control that a change empties. */
  SubordiLabel?: string;
}

export interface ValidationRule {
  /** 0 expression, 1 and 4 pattern or count of pictures, 3 named validator. */
  ValidationType: number;
  ValidationArgs: string;
  /** "{0}" stands for the name of the control. */
  ErrorMessage: string;
  RuleName?: string;
}

/** What a form keeps in a field: its template says what that is. */
// biome-ignore lint/suspicious/noExplicitAny: the templates come from the server, and no type follows from them.
type FormValue = any;

export interface FormControl {
  ControlID: number | string;
  /** Unique in the form; in a sub-table the code of the table, of the column and of the row, joined by "_". */
  ControlCode: string;
  ControlName: string;
  ControlType?: string;
  DataType: DataType;
  Placeholder?: string;
  DefaultValue?: string;
  DefaultHidValue?: string;
  /** The category of its files. 1 marks an opinion, 5 a signature by hand. */
  StorageRegion?: number;
  TriggerEvent?: TriggerEvent[];
  ValidationRule?: ValidationRule[];

  Value?: string | number;
  /** The identifiers behind `Value`, joined by ",". */
  HidValue?: string;
  Datas?: ControlOption[];
  SourceData?: FormValue[];

  /** The codes of other controls that follow this one. */
  HiddenID?: string;
  ValueTo?: string;
  RowTo?: string;
  MultiplyTo?: string;
  ColumnTo?: string;
  TotalTo?: string;
  /** The control takes part only while the one named by `ShowID` has one of the values in `ShowValue`. */
  ShowID?: string;
  ShowValue?: string;

  /** Set by the client. */
  hide?: boolean;
  disabled?: boolean;
  editable?: boolean;
  tagcode?: string;
  [field: string]: FormValue;
}

export interface ControlPermission {
  ControlCode: string;
  IsEditable: boolean;
  IsVisible: boolean;
  /** Set by the client: no rule of the control is checked; the conditions to show it hold. */
  IsChecked?: boolean;
  IsSwitchShow?: boolean;
}

export interface DataSourceParam {
  VariableTag: VariableTag;
  /** The `Text` of a variable. */
  Variable: string;
  /** The field of the request that receives its value. */
  Field: string;
}

export interface DataSource {
  Name: string;
  CommandType: CommandType;
  CommandText?: string;
  IsPage?: boolean;
  Params?: DataSourceParam[];
}

export interface FlowVariable {
  /** Begins with its kind: "系统变量.", "单元格." or "Url参数.". */
  Text: string;
  Value?: FormValue;
  ControlCode?: string;
  HidValue?: string;
  ControlName?: string;
}

export interface FlowForm {
  Controls: FormControl[];
  Permissions: ControlPermission[];
  DataSource: DataSource[];
  [field: string]: FormValue;
}

// ---- The flow ----

/** A part of the note for the handlers of a node: a text, or a control whose value is inserted. */
export interface TipPart {
  DefaultValueType: 0 | 1;
  DefaultValue: string;
}

export interface FlowNode {
  NodeID: number;
  NodeName?: string;
  NodeType?: number;
  NodeTagID?: NodeColorTag;
  /** Days for handling; 3 when there are none. */
  LimitDays?: number;
  Permissions?: ControlPermission[];
  DefaultApprover?: { Users: PickedUser[] };
  OperateCode?: OperateKind[];
  OperateCodes?: OperateKind[];
  TipsFormats?: TipPart[];
}

export interface RouteCondition {
  /** "单元格." and the name of a control. */
  Parameter?: string;
  Operation: number;
  Value?: { Values: string };
}

export interface FlowRoute {
  RouteID: number;
  /** The text of its button. */
  RouteName: string;
  FromNodeID: number;
  ToNodeID: number;
  TriggerCode?: string;
  ShowType?: RouteShowType;
  AllowParallel?: boolean;
  Permissions?: ControlPermission[];
  Conditions?: RouteCondition[];
  /** Set by the client: it can't be taken for the time being, and why. */
  disabled?: boolean;
  reason?: string;
}

export interface Flow {
  FlowID: number;
  FlowCode: string;
  FlowName: string;
  /** The unfilled form as JSON. */
  FormFormat: string;
  DisplayMode: DisplayMode;
  /** The layout of the form as HTML; the second one is used where the first is empty. */
  Template: string;
  FormMobileHtml?: string;
  Form: FlowForm;
  Process: { Nodes: FlowNode[]; Routes?: FlowRoute[] };
}

export interface State {
  ID: number;
  /** The saved `FlowForm` as JSON. */
  FormData: string;
  CurNodeID: number;
  CurNode: string;
  Title?: string;
  Inputer?: string;
  Bopomofo?: string;
  /** 1 is "急", 2 "紧急". */
  Importance?: number;
}

export interface Task {
  Flag: TaskFlag;
  Inputer?: string;
  Bopomofo?: string;
  Importance?: number;
}

/** What the server answers for one request, whatever the interface that it was asked through. */
export interface WorkflowRecord {
  /** The user's task, if there is one. */
  Task?: Task;
  Flow: Flow;
  /** Where the request stands; without one the start node governs. */
  CurrentNode?: FlowNode;
  PrimaryNode: FlowNode;
  CurrentUser: { ID: number };
  CurrentUserList?: { ID: number }[];
  /** Set by the client: some control holds files or pictures. */
  hasAttach?: boolean;
}

export interface StateRecord extends WorkflowRecord {
  State: State;
}

// ---- Sending ----

export interface RouteApprovers {
  Route: FlowRoute;
  Approvers?: { Items?: PickedUser[] };
}

export interface SerialNumberItem {
  ControlCode: string;
  Key: string;
  Value: string;
}

export interface OpinionItem {
  OpinionControlID: string;
  SignContent: string;
  /** 1 for a signature by hand. */
  SignFlag: 0 | 1;
}

/** What leads a request along a route. */
export interface StateTransitPayload {
  StateID: number;
  RouteID: number;
  /** The whole form as JSON. */
  FormData: string;
  IsDefault: true;
  ViewAsCreator: true;
  Opinions: OpinionItem[];
  Numbers: SerialNumberItem[];
  IsFavorite: false;
}

export interface TransitAnswer {
  State: Pick<State, 'ID'> & Partial<State>;
}

export interface FlowCatalogue {
  ID: number;
  CatalogueName: string;
}

/** One of the user's phrases for opinions. */
export interface QuickPhrase {
  Content: string;
}

export interface FlowSendPayload {
  StateID: number;
  FormData: string;
  RouteID: number;
  Approvers: PickedUser[] | false;
  Circulators: PickedUser[] | null;
  Numbers?: SerialNumberItem[];
  Opinions: OpinionItem[];
  Importance: 0;
  IsFavorite: false;
  LimitTime: string;
  UnitID: string | null;
}
