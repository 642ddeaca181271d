/*
 * Sends the typed server calls for work orders, their equipment and patrol records, and comments
 * and likes. Each class hands one controller path to `HttpService`, and its methods add an action
 * name with parameters or a body. The methods here pass answers on as they get them; only
 * `getCatalogDTO` checks its answer first. A question sheet or a patrol point makes a round trip:
 * it is read, changed by the caller and sent back whole. Callers use the shared instances at the
 * end.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type {
  CatalogDTO,
  EquipmentRecord,
  FollowQuery,
  InspectionStatus,
  Order,
  OrderRow,
  PatrolLineRecord,
  PatrolPointRecord,
  RecordQuestionSheet,
  RepairFeeItem,
  TopicRecord,
  VehicleEntry,
  WorkOrderCount,
  WorkOrderDetailData,
  WorkOrderLogEntry,
  WorkOrderQuery,
  WorkOrderSubmission,
} from './records';

class WorkOrderService extends HttpService<OrderRow> {
  /**
   * An `OrderRow` keeps its ID inside `Order`, not at the top level, so the base class is told
   * which part holds the record.
   */
  protected override readonly recordPart = 'Order';

  constructor() {
    super('WorkOrder/Index');
  }

  /**
   * Only narrows the query's type to the order filters; the request is the base class's own.
   */
  override getPaged(query?: WorkOrderQuery): Promise<PagedResult<OrderRow>> {
    return super.getPaged(query);
  }

  /**
   * The answer is wider than a list row. Its `StateVM` may be absent, so check it before offering
   * steps of the flow.
   */
  override get(id: Id): Promise<WorkOrderDetailData> {
    return this.httpGetRecord(recordAction('Get', id));
  }

  /**
   * The order and the first step of its flow travel in one body. The answer is typed with the two
   * new IDs only, so load the rest with `get`.
   */
  override post(body: WorkOrderSubmission): Promise<Pick<Order, 'ID' | 'FlowStateID'>> {
    return this.httpPost('Post', body);
  }

  getLog(id: Id): Promise<WorkOrderLogEntry[]> {
    return this.httpGetList(recordAction('GetServiceOrderLog', id));
  }

  getRepairCost(query: { OrderID: Id }) {
    return this.httpGet('GetRepairCost', { params: query });
  }

  /**
   * The ID goes as a parameter, spelled `orderID` here, and the body stays null.
   */
  remindAdmin({ orderID }: { orderID: Id }) {
    return this.httpPost('ManagerAuditRemind', null, { params: { orderID } });
  }

  /** Whether the signed-in user sees work orders as a principal. */
  getIsViewPrincipal(): Promise<boolean> {
    return this.httpGet('GetIsViewPrincipal');
  }

  /**
   * An entry's `QueryStatus` is what `getPaged` takes as `FlowStateStatuses` to list the orders
   * counted.
   */
  getWorkOrderCountList(query?: object): Promise<WorkOrderCount[]> {
    return this.httpGetList('GetWorkOrderCountList', { params: query });
  }

  getVehicles(OrderID: Id): Promise<VehicleEntry[]> {
    return this.httpGetList('GetVehicles', { params: { OrderID } });
  }

  /** `PlateNumber` may hold several, joined by ",". */
  addTicket(body: { OrderID: Id; PlateNumber: string }) {
    return this.httpPost('AddTicket', body);
  }

  modifyOrder(body: { OrderID: Id; PlateNumber: string }) {
    return this.httpPut('ModifyOrder', body);
  }

  /** The flow and the catalogue behind a catalogue code. */
  async getCatalogDTO(catalogueCode: string): Promise<CatalogDTO> {
    // Typed as partial because the answer may lack either half. A `FlowID` of 0 counts as missing
    // too. The rejection is a plain object with `errmsg`, so `instanceof Error` doesn't match it.
    const answer = await this.httpGet<Partial<CatalogDTO> | undefined>('GetCatalogDTO', {
      params: { catalogueCode },
    });
    // Nothing could ever be filled in.
    if (!answer?.FlowID || !answer.Catalog) throw { errmsg: '流程信息不存在，请联系管理员' };
    // The cast is needed because checking the properties doesn't narrow a `Partial` as a whole.
    return answer as CatalogDTO;
  }
}

class WorkOrderExtensionService extends HttpService {
  constructor() {
    super('WorkOrder/IndexExtension');
  }

  getWorkOrderCountListNew(query?: object): Promise<WorkOrderCount[]> {
    return this.httpGetList('GetWorkOrderCountListNew', { params: query });
  }
}

class WorkOrderBackService extends HttpService {
  constructor() {
    super('WorkOrder/Back');
  }

  /**
   * Narrows the inherited `getAll` to the entries of one order.
   */
  getAllOrderBack(query: { OrderID: Id }) {
    return this.getAll(query);
  }
}

class WorkOrderLogService extends HttpService {
  constructor() {
    super('WorkOrder/Log');
  }
}

class InstitutionService extends HttpService {
  constructor() {
    super('Institution/Index');
  }
}

class RepairFeeConfigService extends HttpService<RepairFeeItem> {
  constructor() {
    super('Q7415PropertyManage/Q7415RepairFeeConfig');
  }
}

class EquipmentRepairService extends HttpService {
  constructor() {
    super('Q7415Equipment/Q7415EquipmentRepair');
  }

  getRecordEquipments(query: { WorkOrderID: Id }): Promise<EquipmentRecord[]> {
    return this.httpGetList('GetRecordEquipments', { params: query });
  }

  getRecordEquipment(query: { WorkOrderID?: Id; EquipmentID: Id }): Promise<EquipmentRecord> {
    return this.httpGet('GetRecordEquipment', { params: query });
  }

  /**
   * Sends a few fields rather than the whole `EquipmentRecord`: the result, and the flow state and
   * device order that belong to it.
   */
  updateRecordEquipment(record: { ID: Id; Status: InspectionStatus; FlowStateID: Id; DeviceOrderID: Id }) {
    return this.httpPut('UpdateRecordEquipment', record);
  }

  getRecordQuestions(query: { WorkOrderID?: Id; EquipmentID: Id }): Promise<RecordQuestionSheet> {
    return this.httpGet('GetRecordQuestions', { params: query });
  }

  /**
   * Expects the sheet from `getRecordQuestions` with its unnamed fields intact. Nothing is
   * stripped here, so a `selected` set by the client goes along.
   */
  updateRecordQuestion(sheet: RecordQuestionSheet) {
    return this.httpPost('UpdateRecordQuestion', sheet);
  }

  /**
   * The ID is sent twice, in the action and in the body. `getRecordEquipmentsResult` tells
   * afterwards whether the result is confirmed.
   */
  sureRecordEquipmentResult(WorkOrderID: Id) {
    return this.httpPut(recordAction('SureRecordEquipmentResult', WorkOrderID), { WorkOrderID });
  }

  /** Whether the maintenance result of the order is confirmed. */
  getRecordEquipmentsResult(WorkOrderID: Id): Promise<boolean> {
    return this.httpGet('GetRecordEquipmentsResult', { params: { WorkOrderID } });
  }

  /**
   * The points inside a line carry just ID, name, status and check time; `getRecordLinePoint`
   * fetches the full record that an update needs.
   */
  getRecordLinePoints(query: { WorkOrderID: Id }): Promise<PatrolLineRecord[]> {
    return this.httpGetList('GetRecordLinePoints', { params: query });
  }

  /** The server spells the key so. */
  getRecordLinePoint(query: { PoinId: Id }): Promise<PatrolPointRecord> {
    return this.httpGet('GetRecordLinePoint', { params: query });
  }

  updateRecordLinePoint(point: PatrolPointRecord) {
    return this.httpPut('UpdateRecordLinePoint', point);
  }

  getEquipmentRepairRecordPaged(query?: PagedQuery): Promise<PagedResult<OrderRow>> {
    return this.httpGetPage('GetEquipmentRepairRecordPaged', { params: query });
  }
}

class TopicService extends HttpService<TopicRecord> {
  constructor() {
    super('Interactive/Topic');
  }

  getCommentListPaged(query?: PagedQuery): Promise<PagedResult<TopicRecord>> {
    return this.httpGetPage('GetPaged', { params: query });
  }

  postComment(topic: Partial<TopicRecord>): Promise<TopicRecord> {
    return this.httpPost('Post', topic);
  }

  /**
   * Takes an object, so a list row can be passed as it is.
   */
  deletListItem({ ID }: { ID: Id }) {
    return this.delete(ID);
  }

  getAPPCommentListPaged(query?: PagedQuery): Promise<PagedResult<TopicRecord>> {
    return this.httpGetPage('GetAllTopicPage', { params: query });
  }
}

class TopicPostService extends HttpService {
  constructor() {
    super('Interactive/TopicPost');
  }

  getCommentReplyListPaged(query?: PagedQuery): Promise<PagedResult> {
    return this.httpGetPage('GetPaged', { params: query });
  }

  postCommentReply(reply: unknown) {
    return this.post(reply);
  }

  deletListItem({ ID }: { ID: Id }) {
    return this.delete(ID);
  }
}

class FollowService extends HttpService {
  constructor() {
    super('Interactive/Follow');
  }

  /**
   * The park is read at the moment of the call, so a switch of park counts from the next call on.
   * It is null when none is stored, and a `ParkID` in the query would override it, being spread
   * later.
   */
  private ask<R>(action: string, query: FollowQuery): Promise<R> {
    return this.httpGet(action, { params: { ParkID: localStorage.getItem('ParkID'), ...query } });
  }

  isFollow(query: FollowQuery): Promise<boolean> {
    return this.ask('IsFollow', query);
  }

  follow(query: FollowQuery): Promise<unknown> {
    return this.ask('Follow', query);
  }

  unFollow(query: FollowQuery): Promise<unknown> {
    return this.ask('UnFollow', query);
  }

  /** How many like the record. */
  GetFollowCount(query: FollowQuery): Promise<number> {
    return this.ask('GetCount', query);
  }
}

export const workOrderService = getSingleton(WorkOrderService);
/**
 * A second name for the same instance, so anything set on one shows on the other.
 */
export const serviceCenterOrderService = workOrderService;
export const workOrderExtensionService = getSingleton(WorkOrderExtensionService);
export const workOrderBackService = getSingleton(WorkOrderBackService);
export const workOrderLogService = getSingleton(WorkOrderLogService);
export const institutionService = getSingleton(InstitutionService);
export const repairFeeConfigService = getSingleton(RepairFeeConfigService);
export const equipmentRepairService = getSingleton(EquipmentRepairService);
export const topicService = getSingleton(TopicService);
export const topicPostService = getSingleton(TopicPostService);
export const followService = getSingleton(FollowService);
