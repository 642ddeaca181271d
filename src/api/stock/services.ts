/*
 * Reaches the server controllers for goods, warehouses, material documents, alarms, parking
 * coupons and access changes. A concrete class hands its controller's path to HttpService, and its
 * methods add the action name, the arguments and the type of the answer. Calls about one record
 * pass its ID to recordAction, while filters travel as `params`. ApplicationService holds the
 * approval steps that purchases and returns share, DocumentService the log request of other
 * documents. The methods check neither the status of a record nor the user's rights, so callers
 * decide beforehand, for applications with materialActions.
 */
import type { TagItem } from '@/api/shared/records';
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type {
  AccountFaceInfo,
  AlarmRecord,
  AuthDataChange,
  BorrowReturn,
  Goods,
  GoodsBorrow,
  GoodsLine,
  GoodsStock,
  MaterialApplication,
  MaterialAuditStatus,
  MaterialLog,
  ParkingTicket,
  ScrapRegister,
  StockMovement,
  StockRecord,
  TakeStock,
  WareHouse,
  WareHousing,
} from './records';

/**
 * What a decision sends. Where a method takes only this body, it reads the ID from it for
 * recordAction and still sends the whole object, ID included.
 */
interface Decision {
  ID: Id;
  AuditStatus: MaterialAuditStatus;
  /** With a rejection. */
  Reason?: string;
}

/** Some controllers answer the ID of what was saved, others the whole record. */
export type Saved = Id | { ID: Id };

// ---- Goods and warehouses ----

class WareHouseService extends HttpService<WareHouse> {
  constructor() {
    super('Q7415WareHouse/Q7415WareHouse');
  }

  /**
   * Answers warehouses, not goods, in spite of the name; a WareHouse has GoodsTypeIDs but no goods
   * of its own.
   */
  getWareHouseGoods(): Promise<WareHouse[]> {
    return this.httpGetList('GetWareHouseGoods');
  }

  getStockWareHouse(): Promise<WareHouse[]> {
    return this.httpGetList('GetStockWareHouse');
  }

  /**
   * Answers tags instead of warehouses, so the type is stated apart from that of the class.
   */
  getGoodsUnits(): Promise<TagItem[]> {
    return this.httpGetList('GetGoodsUnits');
  }
}

class GoodsService extends HttpService<Goods> {
  constructor() {
    super('Q7415Goods/Q7415Goods');
  }

  /**
   * A caller that needs the new ID must handle both forms of Saved, for instance 12 and { ID: 12
   * }.
   */
  override post(body: unknown): Promise<Saved> {
    return this.httpPost('Post', body);
  }

  getGoodsPaged(query?: PagedQuery): Promise<PagedResult<Goods>> {
    return this.httpGetPage('GetGoodsPaged', { params: query });
  }
}

class GoodsDetailService extends HttpService<StockRecord> {
  constructor() {
    super('Q7415Goods/Q7415GoodsDetail');
  }
}

class GoodsStockService extends HttpService<GoodsStock> {
  constructor() {
    super('Q5827Material/Q7415GoodsStock');
  }
}

/**
 * Typed for the document behind a movement; getStatisticPaged answers the moved goods themselves,
 * as StockRecord.
 */
class OutWareHouseService extends HttpService<StockMovement> {
  constructor() {
    super('Q5827Material/Q7415OutWareHouse');
  }

  getStatisticPaged(query?: PagedQuery): Promise<PagedResult<StockRecord>> {
    return this.httpGetPage('GetStatisticPaged', { params: query });
  }
}

/** Answers the suppliers. */
class MaterialService extends HttpService<{ ID: number; SupplierName: string }> {
  constructor() {
    super('Q5827Material/Index');
  }
}

// ---- Purchases and returns ----

class ApplicationService extends HttpService<MaterialApplication> {
  override post(body: unknown): Promise<Saved> {
    return this.httpPost('Post', body);
  }

  /**
   * Here too the answer may be a bare ID or a record, so code that saves can treat post and put
   * alike.
   */
  override put(id: Id, body: unknown): Promise<Saved> {
    return this.httpPut(recordAction('Put', id), body);
  }

  /**
   * The ID comes in twice, as the argument for recordAction and inside the body. Nothing here
   * compares the two, so the caller must pass the same one.
   */
  audit(id: Id, body: Decision) {
    return this.httpPut(recordAction('Audit', id), body);
  }

  /**
   * materialActions offers this to the applicant while the status is Pending (0). At
   * PropertyPending (5) it is no longer offered.
   */
  recall(body: Decision) {
    return this.httpPut(recordAction('Recall', body.ID), body);
  }

  /**
   * Offered to the applicant for an application that is kept, rejected or recalled (-5, -1 or -2).
   * A pending one has to be recalled first.
   */
  cancel(body: Decision) {
    return this.httpPut(recordAction('Cancel', body.ID), body);
  }
}

/**
 * Adds settling to the shared approval steps; it stands here and not in the base class because
 * only purchases are settled.
 */
class PurchaseService extends ApplicationService {
  constructor() {
    super('Q7415Purchase/Q7415Purchase');
  }

  /**
   * The type admits only 1, the value that materialAuditLook shows as settled, so this call cannot
   * undo a settlement. It is offered to the applicant once the purchase has passed: status 10 with
   * SettlementStatus 0 or absent qualifies, status 5 does not.
   */
  settle(body: { ID: Id; SettlementStatus: 1 }) {
    return this.httpPut(recordAction('Settle', body.ID), body);
  }

  /** The header of a warehousing document or of a borrow return. */
  getPurchaseHousing(id: Id): Promise<{ CanConfirm: boolean; [field: string]: unknown }> {
    return this.httpGetRecord(recordAction('GetPurchaseHousing', id));
  }
}

/**
 * Inherits saving, auditing, recalling and cancelling unchanged; only the controller differs from
 * that of purchases.
 */
class ReturnOrderService extends ApplicationService {
  constructor() {
    super('Q7415ReturnOrder/Q7415ReturnOrder');
  }

  /** The warehousing records that a return can refer to. */
  getHousings(): Promise<Pick<WareHousing, 'ID' | 'HousingCode'>[]> {
    return this.httpGetList('GetHousings');
  }
}

// ---- Warehousing, scrap, borrowing, stock-taking ----

class DocumentService<T> extends HttpService<T> {
  /**
   * Asks the controller of the subclass, so the same ID means a different document in each
   * service.
   */
  getLogs(id: Id): Promise<MaterialLog[]> {
    return this.httpGetList(recordAction('GetLogs', id));
  }
}

class WareHousingService extends DocumentService<WareHousing> {
  constructor() {
    super('Q5827Material/Q7415WareHousing');
  }

  /**
   * Answers a list even for a single ID, so callers must allow for an empty one.
   */
  getHousings(id: Id): Promise<WareHousing[]> {
    return this.httpGetList(recordAction('GetHousings', id));
  }

  /**
   * Sends no body: the ID given to recordAction is all that the server gets from this method.
   */
  confirmHousing(id: Id) {
    return this.httpPut(recordAction('ConfirmHousing', id));
  }

  getDetails(id: Id): Promise<GoodsLine[]> {
    return this.httpGetList(recordAction('GetDetails', id));
  }
}

/** What a requisition has taken out of the store. */
class GoodsRegisterService extends HttpService<{ GoodsApplyID?: number }> {
  constructor() {
    super('Q5827Material/Q7415GoodsRegister');
  }
}

class HouseGoodsRegisterService extends DocumentService<ScrapRegister> {
  constructor() {
    super('Q5827Material/Q7415HouseGoodsRegister');
  }

  confirmHouseRegister(id: Id) {
    return this.httpPut(recordAction('ConfirmHouseRegister', id));
  }

  /**
   * Carries the reason as ConfirmReturnReason, not as the Reason of a Decision; the field names
   * are not interchangeable.
   */
  returnHouseRegister(body: { ID: Id; ConfirmReturnReason: string }) {
    return this.httpPut(recordAction('ReturnHouseRegister', body.ID), body);
  }
}

/**
 * Covers two approvals in turn. The borrow itself is passed by auditHouseRegister or rejected by
 * returnBorrow; when the goods come back, confirmHousing passes that return and rejectHousing
 * rejects it. Mind that returnBorrow sends back the application, not the goods.
 */
class GoodsBorrowService extends DocumentService<GoodsBorrow> {
  constructor() {
    super('Q5827Material/Q7415GoodsBorrow');
  }

  /** The first record is the return. */
  getHousings(id: Id): Promise<BorrowReturn[]> {
    return this.httpGetList(recordAction('GetHousings', id));
  }

  /**
   * The logs of the return; the inherited getLogs asks for those of the borrow.
   */
  getReturnLogs(id: Id): Promise<MaterialLog[]> {
    return this.httpGetList(recordAction('GetReturnLogs', id));
  }

  /** Passes a borrow. */
  auditHouseRegister(id: Id) {
    return this.httpPut(recordAction('AuditHouseRegister', id));
  }

  /** Rejects a borrow. */
  returnBorrow(body: { ID: Id; ConfirmReturnReason: string }) {
    return this.httpPut(recordAction('ReturnBorrow', body.ID), body);
  }

  /** Passes the return of borrowed goods. */
  confirmHousing(id: Id) {
    return this.httpPut(recordAction('ConfirmHousing', id));
  }

  /** Rejects the return of borrowed goods. */
  rejectHousing(body: { ID: Id; Reason: string }) {
    return this.httpPut(recordAction('RejectHousing', body.ID), body);
  }
}

class TakeStockService extends HttpService<TakeStock> {
  constructor() {
    super('Q7415TakeStock/Q7415TakeStock');
  }

  /**
   * Has no parameter for the document, so a caller that wants the lines of one stock-taking must
   * say so in the query.
   */
  getDetailPaged(query?: PagedQuery): Promise<PagedResult<GoodsLine>> {
    return this.httpGetPage('GetDetailPaged', { params: query });
  }

  /**
   * Unlike the audit of applications, takes the ID from the body alone, so path and body cannot
   * disagree.
   */
  audit(body: Decision) {
    return this.httpPut(recordAction('Audit', body.ID), body);
  }
}

// ---- Other documents that are approved ----

class AlarmRecordService extends HttpService<AlarmRecord> {
  constructor() {
    super('Q7415Security/Q7415AlarmRecord');
  }
}

class ParkingTicketService extends HttpService<ParkingTicket> {
  constructor() {
    super('Q7415VehicleManage/Q7415ParkingVehicleTicket');
  }

  /**
   * Finds the coupon by the work order of the visit, not by the coupon's own ID.
   */
  getTicket(query: { VisitWorkOrderID: Id }): Promise<ParkingTicket> {
    return this.httpGet('GetTicket', { params: query });
  }
}

class AuthDataChangeLogService extends HttpService<AuthDataChange> {
  constructor() {
    super('Q7415AuthCenter/Q7415AuthDataChangeLog');
  }

  /** Answers the ID of the new request. */
  override post(body: AuthDataChange): Promise<number> {
    return this.httpPost('Post', body);
  }

  /**
   * Answers the card and photo of an account, not a change; the latest request for another photo
   * is inside it, as FaceChange.
   */
  getByAccountID(query: { AccountID: Id }): Promise<AccountFaceInfo> {
    return this.httpGet('GetByAccountID', { params: query });
  }

  /** Withdraws a face change. */
  removeFace(body: unknown) {
    return this.httpPost('RemoveFace', body);
  }
}

/**
 * These calls run when the module loads. A class cannot be used before its declaration has run, so
 * they must stay below the classes.
 */
export const warehouseService = getSingleton(WareHouseService);
export const goodsService = getSingleton(GoodsService);
export const goodsDetailService = getSingleton(GoodsDetailService);
export const goodsStockService = getSingleton(GoodsStockService);
export const outWareHouseService = getSingleton(OutWareHouseService);
export const materialService = getSingleton(MaterialService);
export const purchaseService = getSingleton(PurchaseService);
export const returnOrderService = getSingleton(ReturnOrderService);
export const warehousingService = getSingleton(WareHousingService);
export const goodsRegisterService = getSingleton(GoodsRegisterService);
export const houseGoodsRegisterService = getSingleton(HouseGoodsRegisterService);
export const goodsBorrowService = getSingleton(GoodsBorrowService);
export const takeStockService = getSingleton(TakeStockService);
export const alarmRecordService = getSingleton(AlarmRecordService);
export const parkingTicketService = getSingleton(ParkingTicketService);
export const authDataChangeLogService = getSingleton(AuthDataChangeLogService);
