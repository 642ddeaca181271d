import type { PagedQuery } from '@/framework/http/HttpService';
import type { StateRecord } from '../flowstate/records';

export enum WorkorderNamespace {
  workorderCenter = 'workorderCenter',
  workorderMy = 'workorderMy',
  workorderMySubmit = 'workorderMySubmit',
  workorderAll = 'workorderAll',
  workorderGrab = 'workorderGrab',
  workorderDetail = 'workorderDetail',
  workorderAddList = 'workorderAddList',
  h5Workorder = 'h5Workorder',
  h5WBDetail = 'h5WBDetail',
  itemRequisition = 'itemRequisition',
  itemRequisitionAdd = 'itemRequisitionAdd',
  repairRegister = 'repairRegister',
  spDetail = 'spDetail',
  h5xg = 'h5xg',
  purchase = 'purchase',
  purchaseAdd = 'purchaseAdd',
  purchaseGoodAdd = 'purchaseGoodAdd',
  takeStockGood = 'takeStockGood',
}

// ---- Orders and their kinds ----

/** Catalogues of the flow orders, and the codes of the other documents that the process center lists. */
export enum ProcessItemType {
  /** 维修工单 */
  wxgd = 2582072010997999,
  /** 维保工单 */
  wbgd = 2583577497698499,
  /** 巡检工单 */
  xjgd = 2583577078267997,
  /** 巡更工单 */
  xggd = 2583577648693353,
  /** 报警工单 */
  bjgd = 2583577984237763,
  /** 事件工单 */
  sjgd = 2583578152009895,
  /** 访客预约: an invitation */
  fkyy = 1904863160041671,
  /** 访客申请 */
  fksq = 1905027106996430,
  /** 物品放行 */
  wpfx = 2585047399923878,
  /** 物品领用 */
  wply = 2608309177679997,
  /** 意见反馈 */
  yjfk = 829329646813688,
  /** 常驻申请 */
  czsq = 1,
  /** No page lists it. */
  yksq = 2,
  /** 采购审批 */
  cgsp = 10,
  /** 退货审批 */
  thsp = 11,
  /** 入库确认 */
  rkqr = 12,
  /** 报废确认: goods held in stock */
  bfqr = 13,
  /** 权限变更 */
  qxbg = 14,
  /** 卡片注销 */
  ygzx = 15,
  /** 人脸变更 */
  rlbg = 16,
  /** 库存盘点 */
  kcpd = 17,
  /** 排班确认 */
  pbqr = 18,
  /** 库存外报废 */
  kcwbf = 19,
  /** 借用申请 */
  jysq = 20,
  /** 归还申请 */
  ghsq = 21,
  /** 停车券审批 */
  tcqsp = 2556061521281268,
}

export const workOrderTypeOptions = [
  { title: '维修工单', value: ProcessItemType.wxgd },
  { title: '维保工单', value: ProcessItemType.wbgd },
  { title: '巡检工单', value: ProcessItemType.xjgd },
  { title: '巡更工单', value: ProcessItemType.xggd },
  { title: '报警工单', value: ProcessItemType.bjgd },
  { title: '事件工单', value: ProcessItemType.sjgd },
];

export const workOrderCatalogueIds = workOrderTypeOptions.map(({ value }) => value);
export const workOrderCatalogueIdsText = workOrderCatalogueIds.join();

/** The choices of a filter, where inspections stand before maintenance. */
export function workOrderTypeFilterOptions(withAll = false): { label: string; value: number | '' }[] {
  const [repair, maintenance, inspection, ...others] = workOrderTypeOptions;
  const types = [repair, inspection, maintenance, ...others].map(({ title, value }) => ({
    label: title,
    value,
  }));
  return withAll ? [{ label: '全部工单', value: '' }, ...types] : types;
}

export enum WorkOrderCatalogueCode {
  /** 维修工单 */
  wxgd = 'weixiu',
  /** 事件工单 */
  sjgd = 'shijgd',
}

const idsByCode: Record<string, ProcessItemType | undefined> = {
  [WorkOrderCatalogueCode.wxgd]: ProcessItemType.wxgd,
  [WorkOrderCatalogueCode.sjgd]: ProcessItemType.sjgd,
};

export const catalogueIdOfCode = (code: string): ProcessItemType | undefined => idsByCode[code];

export enum WorkOrderStatus {
  All = '',
  Wating = 0,
  Hadling = 1,
  Finish = 5,
  ToBeEvaluate = All,
  Back = -1,
  AllBack = -8,
  cancel = -5,
}

export enum OrderOverStatus {
  Normal = 0,
  WillTimeout = 1,
  Timeout = 2,
}

export enum OrderSource {
  PC = 1,
  App = 2,
  MiniApp = 3,
  Web = 4,
}

/** Tag IDs: repairs of public areas, and those of tenants. */
export enum RepairCategoryKind {
  /** 公区报修 */
  gq = 2582210758574166,
  /** 租户报修 */
  zh = 2582210842460345,
}

export interface Order {
  ID: number;
  OrderNo: string;
  Subject: string;
  CatalogueID: number;
  CatalogueName: string;
  BindTableName?: string;
  BindTableID?: string;
  CustomerID?: number | string;
  CustomerName?: string;
  FlowStateID: number;
  /** The status to show, see `orderDisplayStatus`. */
  FlowStateStatus: WorkOrderDisplayStatus;
  Q7415DisplayStatus?: RequisitionDisplayStatus;
  Status: WorkOrderStatus;
  OverStatus?: OrderOverStatus;
  /** The form as JSON: the names of its controls with their values. */
  FormXML?: string;
  Inputer?: string;
  InputerMobile?: string;
  InputTime: string;
  PrincipalUserID?: number | string;
  PrincipalUser?: string;
  Sources?: string;
  SourcesValue?: OrderSource | string;
  ParkID?: number | string | null;
  ParkName?: string | null;
  /** The signed-in user may act on the order. */
  IsAuth?: boolean;
  [field: string]: unknown;
}

/** A new order together with the first step of its flow. */
export interface WorkOrderSubmission {
  Order: Partial<Order>;
  State?: {
    StateID: number;
    RouteID: number;
    /** The whole form as JSON. */
    FormData: string;
    IsDefault: true;
    ViewAsCreator: true;
    IsFavorite: false;
    Opinions?: unknown[];
    Numbers?: unknown[];
    DefaultApprovers?: { ID: number; Name: string }[];
  };
}

export interface CatalogDTO {
  /** The flow to create a state of. */
  FlowID: number;
  Catalog: { ID: number; CatalogName: string };
}

/** A row of an order list. */
export interface OrderRow {
  Order: Order;
  State?: { State?: { ID: number; FormData: string } } & Pick<StateRecord, 'CurrentNode'>;
  /** The path of a picture. */
  Image?: string;
}

export interface WorkOrderDetailData {
  Order: Order;
  /** Absent when the order has lost its flow. */
  StateVM?: StateRecord;
  /** Who accepted the order. */
  Receiver?: { Avatar?: string; RealName?: string; NickName?: string; UserName?: string; Mobile?: string };
}

export interface WorkOrderLogEntry {
  InputTime: string;
  Inputer: string;
  Description: string;
  Remarks?: string;
}

export interface RepairFeeItem {
  ID: number;
  ProjectName: string;
  Price: number;
  FeeUnit: string;
}

/** A licence plate of a visitor order and what became of its parking coupon. */
export interface VehicleEntry {
  PlateNumber: string;
  Status: number;
  StatusName: string;
  Reason?: string;
  WorkOrderID: number;
}

// ---- Lists and counts ----

export enum WorkOrderQueryType {
  Normal = 0,
  /** Orders that wait to be dispatched. */
  Dispatch = 1,
  /** Orders that the user accepts. */
  MyAccept = 2,
}

export interface WorkOrderQuery extends PagedQuery {
  CatalogueID?: number;
  /** Several catalogue IDs, joined by ",". */
  CatalogueIDs?: string;
  Codes?: string;
  /** A `QueryStatus` of the count list. */
  FlowStateStatuses?: string;
  FlowStateStatus?: string;
  DisplayStatus?: string;
  QueryType?: WorkOrderQueryType;
  /** Only orders that are about to time out, or late. */
  IsDue?: boolean;
  IsGrab?: boolean;
  InputerID?: number | string | null;
  PrincipalUserID?: number | string | null;
  /** Searches submitter, content and order number. */
  CustomKey?: string;
  RepairType?: string;
  RepairCategory?: RepairCategoryKind;
  RepairDeptID?: number;
  CustomerName?: string;
  HouseID?: number;
  InputTimeStart?: string;
  /** The day after the last one. */
  InputTimeEnd?: string;
  Year?: number;
  Month?: number;
}

export interface WorkOrderCount {
  Status: string;
  Count: number;
  /** What to send as `FlowStateStatuses` for these orders. */
  QueryStatus?: string;
}

export enum StatisticsDateType {
  Day = 1,
  Week = 2,
  Month = 3,
  Year = 4,
}

// ---- Steps of the flow ----

/** What the routes of order flows mean; pages choose by it which to offer. */
export enum WorkOrderTrigger {
  WorkOrderAcceptTrigger = 'WorkOrderAcceptTrigger',
  WorkOrderAssignTrigger = 'WorkOrderAssignTrigger',
  WorkOrderTransferTrigger = 'WorkOrderTransferTrigger',
  WorkOrderCancelTrigger = 'WorkOrderCancelTrigger',
  WorkOrderFinishTrigger = 'WorkOrderFinishTrigger',
  WorkOrderReturnTrigger = 'WorkOrderReturnTrigger',
  WorkOrderSubmitTrigger = 'WorkOrderSubmitTrigger',
  WorkOrderTransferThirdPartyTrigger = 'WorkOrderTransferThirdPartyTrigger',
  WorkOrderRepairUserConfirmTrigger = 'WorkOrderRepairUserConfirmTrigger',
  WorkOrderRepairAssessmentTrigger = 'WorkOrderRepairAssessmentTrigger',
  WorkOrderRepairCancelTrigger = 'WorkOrderRepairCancelTrigger',
  WorkOrderRepairContinueTrigger = 'WorkOrderRepairContinueTrigger',
  WorkOrderRepairCompleteTrigger = 'WorkOrderRepairCompleteTrigger',
  WorkOrderRepairSuccessTrigger = 'WorkOrderRepairSuccessTrigger',
  WorkOrderRepairFailTrigger = 'WorkOrderRepairFailTrigger',
  WorkOrderResubmitTrigger = 'WorkOrderResubmitTrigger',
  UserConfirm = WorkOrderRepairUserConfirmTrigger,
  CancelAssign = 'WorkOrderCancelAssignTrigger',
  AuditPass = 'WorkOrderAuditPassTrigger',
  AuditReturn = 'WorkOrderAuditReturnTrigger',
  WorkOrderFreeRepairTrigger = 'WorkOrderFreeRepairTrigger',
  WorkOrderCheckRegisterTrigger = 'WorkOrderCheckRegisterTrigger',
  WBSubmit = 'WBSubmitTrigger',
  HideButton = 'WorkOrderHideButtonTrigger',
  Revoke = 'WorkOrderRevokeTrigger',
  Edit = 'WorkOrderEditTrigger',
  Edit2 = 'WorkOrderEdit2Trigger',
  Temp = 'WorkOrderTempTrigger',
  Grab = 'WorkOrderGrabTrigger',
}

/** Routes that send an edited order again. */
export const resubmitTriggers: string[] = [WorkOrderTrigger.WorkOrderResubmitTrigger, WorkOrderTrigger.Edit];

// ---- Status to show ----

/** The class of a status, and the colour where its text stands without a label: there each kind of waiting has its own. */
const statusLooks = {
  暂存: ['orderstatus1'],
  待派单: ['orderstatus1', '#6f6200'],
  待接单: ['orderstatus2', '#b34700'],
  处理中: ['orderstatus3', 'var(--progress)'],
  待审批: ['orderstatus3'],
  延时审核: ['orderstatus3'],
  待确认: ['orderstatus4', '#634ff8'],
  待检查: ['orderstatus4'],
  待审核: ['orderstatus5', 'var(--refused)'],
  驳回: ['orderstatus5'],
  已退回: ['orderstatus5'],
  已完成: ['orderstatus6', 'var(--done)'],
  完成: ['orderstatus6'],
  待来访: ['orderstatus6'],
  关闭待审核: ['orderstatus7', 'var(--closed)'],
  已关闭: ['orderstatus7', 'var(--closed)'],
  主管确认: ['orderstatus7', '#8f1fb0'],
} satisfies Record<string, [className: string, color?: string]>;

/** "已结束" never comes from the server: the client sets it when the day of a visit has passed. */
export type WorkOrderDisplayStatus =
  keyof typeof statusLooks | '关闭审核' | '延时驳回' | '关闭驳回' | '延时审核驳回' | '已取消' | '已结束';

export type RequisitionDisplayStatus = '待审批' | '待领取' | '待审批已领取' | '驳回' | '已领取' | '已撤回';

const looksOf = (status: string): [className: string, color?: string] | undefined =>
  statusLooks[status as keyof typeof statusLooks];

export const orderStatusClass = (status: string): string => looksOf(status)?.[0] ?? 'orderstatus7';

export const orderStatusColor = (status: string): string | undefined => looksOf(status)?.[1];

export function orderDisplayStatus(
  order: Partial<Order> = {},
): WorkOrderDisplayStatus | RequisitionDisplayStatus | undefined {
  const { CatalogueID, FlowStateStatus, Q7415DisplayStatus } = order;
  const isRequisition = CatalogueID === ProcessItemType.wply;
  return isRequisition && FlowStateStatus !== '暂存' ? Q7415DisplayStatus : FlowStateStatus;
}

// ---- Inspection, maintenance and patrol ----

export enum InspectionStatus {
  Normal = 1,
  Abnormal = -1,
  Unregistered = 0,
  Skip = 2,
}

const inspectionLooks: Record<number, [className: string, text: string] | undefined> = {
  [InspectionStatus.Normal]: ['equipment-green', '点位正常'],
  [InspectionStatus.Abnormal]: ['equipment-red', '点位异常'],
  [InspectionStatus.Skip]: ['equipment-yellow', '点位跳过'],
};

export const inspectionStatusClass = (status?: InspectionStatus): string =>
  inspectionLooks[status ?? 0]?.[0] ?? 'equipment-gray';

export const inspectionStatusText = (status?: InspectionStatus): string =>
  inspectionLooks[status ?? 0]?.[1] ?? '';

export enum QuestionCategoryKind {
  Radio = 1,
  Checkbox = 2,
  Select = 3,
  Text = 4,
  Textarea = 5,
  File = 6,
}

/** An equipment or a room that an order has to look after. */
export interface EquipmentRecord {
  ID: number;
  Status: InspectionStatus;
  /** The catalogue code of its registration flow; empty without a template. */
  DeviceFlowCode: string;
  DeviceOrderID?: number;
  FlowStateID?: number;
  EquipmentName: string;
  /** "TQRoom" for a room. */
  BindTableName?: string;
  DeviceTemplateRelation?: {
    BindTableName?: string;
    RoomName?: string;
    DetailAdress?: string;
    EquipmentName?: string;
    EquipmentNum?: string;
    BuildingName?: string;
    Q7415FloorName?: string;
  };
  RepairUnit?: { RepairUnitName: string; Mobile: string };
  /** Only in the answer for a single record. */
  EquipmentInfo?: {
    EquipmentName: string;
    EquipmentTypeName: string;
    BuyDate: string;
    ResponsibleUserName: string;
    EquipmentCode: string;
  };
}

export interface QuestionOption {
  ID: number;
  OptionName: string;
  IsSelected?: boolean;
  label?: string;
  value?: number;
}

export interface RecordQuestion {
  QuestionTitle: string;
  QuestionCategory: QuestionCategoryKind;
  QuestionOptionList?: QuestionOption[];
  AnswerValue?: string;
  Inputer?: string;
  InputTime?: string;
  /** Set by the client: the option that is chosen. */
  selected?: QuestionOption;
}

/** The questions about one equipment and its result, sent back whole. */
export interface RecordQuestionSheet {
  QuestionList: RecordQuestion[];
  Status?: InspectionStatus;
  ResultDesc?: string;
  [field: string]: unknown;
}

export interface PatrolLineRecord {
  ID: number;
  LineName: string;
  ExecStatus: string;
  StartExecTime: string;
  EstimateTime: string;
  Status?: number;
  PointResults: Pick<PatrolPointRecord, 'ID' | 'PointName' | 'Status' | 'CheckTime'>[];
  /** Set by the client, from the points. */
  FirstCheckTime?: string;
  LastCheckTime?: string;
}

/** The result of one patrol point, sent back whole. */
export interface PatrolPointRecord {
  ID: number;
  PointName: string;
  GroupName: string;
  PointCode: string;
  PosionDetail: string;
  EventType?: string;
  Status: InspectionStatus;
  ExceptionDesc?: string;
  CheckName?: string;
  CheckTime?: string;
}

/** The models of orders in the making. */
export enum ServiceCenterNamespace {
  wrokorderCreate = 'wrokorderCreate',
  common = 'common',
}

// ---- Comments and evaluations ----

export enum CommentNamespace {
  comment = 'comment',
  commentInput = 'commentInput',
  commentFooter = 'commentFooter',
  evaluate = 'evaluate',
}

/** What can be liked or followed: a comment, or the record that it is about. */
export enum FollowType {
  Comment = 3,
  Record = 20,
}

export interface FollowQuery {
  BindTableName: string;
  BindTableID: number | string;
  followType: FollowType;
}

export interface TopicRecord {
  ID: number;
  /** May hold "<br/>". */
  Title: string;
  RateScore?: number;
  InputTime: string;
  Inputer: string;
  InputerID: number;
  IsValid: boolean;
  IsEvaluate: boolean;
  IsAnonymous: boolean;
  BindTableName: string;
  BindTableID: number;
  BindTableValue?: string;
  ParkID?: number | string | null;
  Remarks?: string;
  Source?: string;
  TopicPosts?: unknown[];
}

// ---- Changes of access rights and faces, scrap ----

export enum AuthChangeType {
  AuthorityChange = 0,
  Cancellation = 1,
  FaceChange = 2,
}

export enum AuthChangeAuditStatus {
  Pending = 0,
  Pass = 1,
  Reject = -1,
}

export enum FaceChangeAuditStatus {
  Wait = 5,
  Reject = -1,
  Pass = 10,
}

export enum ScrapSourceKind {
  /** 库存内报废: goods held in stock. */
  kcn = 3,
  /** 库存外报废: goods outside the stock. */
  kcw = 4,
}
