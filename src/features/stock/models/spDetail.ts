/*
 * Keeps one document of each kind in the state and carries the decisions on them to the services.
 * The loading effects store their result under the key they name. The deciding effects hand the
 * service's answer to the caller and leave the state as it is, so a new status shows only after
 * the document is loaded again; `checkAuthorityChange` starts that by itself. IDs and documents
 * arrive as `data`, while `workOrderID` or `extra` beside it choose the service.
 */
import type {
  AlarmRecord,
  AuthDataChange,
  BorrowReturn,
  GoodsBorrow,
  MaterialApplication,
  MaterialLog,
  ParkingTicket,
  ScrapRegister,
  TakeStock,
  WareHousing,
} from '@/api/stock/records';
import { MaterialAuditStatus } from '@/api/stock/records';
import {
  alarmRecordService,
  authDataChangeLogService,
  goodsBorrowService,
  houseGoodsRegisterService,
  parkingTicketService,
  purchaseService,
  returnOrderService,
  takeStockService,
  warehousingService,
} from '@/api/stock/services';
import { ProcessItemType } from '@/api/workorder/records';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

/** A document whose log comes by itself. */
interface Logged<T> {
  /**
   * Kept apart from `Logs`, because the two come from separate requests.
   */
  detail: T;
  Logs: MaterialLog[];
}

/**
 * Here `detail` is just the right to confirm, which `purchaseService` answers; the goods
 * themselves are in `housings`.
 */
interface ArrivedGoods extends Logged<{ CanConfirm: boolean }> {
  /** What came in at one time. */
  housings: WareHousing[];
}

/** Each page of the model has a state of its own, with the document that it was opened for. */
export interface SpDetailState {
  /**
   * Undefined before the first answer. For `warehousingDetail` and `borrowRevertDetail` it is also
   * the result when the server has no such document, and `loads` tells whether a request is still
   * running.
   */
  purchaseDetail?: MaterialApplication;
  returnDetail?: MaterialApplication;
  warehousingDetail?: ArrivedGoods;
  scrapDetail?: Logged<ScrapRegister>;
  borrowDetail?: Logged<GoodsBorrow>;
  borrowRevertDetail?: Logged<Partial<BorrowReturn>>;
  takeStockDetail?: TakeStock;
  authorityChangeDetail?: AuthDataChange;
  ticketApprovalDetail?: ParkingTicket;
  alarmRecordDetail?: AlarmRecord;
}

interface Decided {
  ID: Id;
  AuditStatus: MaterialAuditStatus;
  /** With a rejection. */
  Reason?: string;
}

interface ApplicationDecision {
  data: Decided;
  /** Purchases or returns. */
  workOrderID: ProcessItemType;
}

/**
 * Any type other than `cgsp` goes to the returns, so a new kind of application needs a case of its
 * own here.
 */
const applicationService = ({ workOrderID }: ApplicationDecision) =>
  workOrderID === ProcessItemType.cgsp ? purchaseService : returnOrderService;

/**
 * The two reason fields are not interchangeable: a refused borrow is sent with
 * `ConfirmReturnReason`, a refused return with `Reason`.
 */
interface BorrowDecision {
  data: { ID: Id; ConfirmReturnReason?: string; Reason?: string };
  /** A borrow or the return of borrowed goods, and whether it is passed. */
  extra: { orderType: ProcessItemType; statusFlag: MaterialAuditStatus };
}

/** The documents that auditors decide on. */
export const spDetail = defineModel<SpDetailState>('spDetail')({
  getPurchaseDetail: load('purchaseDetail', ({ data }: { data: Id }) => purchaseService.get(data)),

  getReturnDetail: load('returnDetail', ({ data }: { data: Id }) => returnOrderService.get(data)),

  // The ID is passed on its own and also stays within the data. `recall` and `cancel` pass the
  // data alone.
  audit: (action: ApplicationDecision, { call }) =>
    call(applicationService(action).audit, action.data.ID, action.data),

  recall: (action: ApplicationDecision, { call }) => call(applicationService(action).recall, action.data),

  cancel: (action: ApplicationDecision, { call }) => call(applicationService(action).cancel, action.data),

  // Goes to the purchases without looking at a type, unlike the decisions above; 1 is the one
  // status that the type admits.
  settle: ({ data }: { data: { ID: Id; SettlementStatus: 1 } }, { call }) =>
    call(purchaseService.settle, data),

  getWarehousingDetail: load('warehousingDetail', async ({ data }: { data: Id }) => {
    // The three requests run side by side, and if one fails, the whole load fails with it.
    const [detail, housings, Logs] = await Promise.all([
      purchaseService.getPurchaseHousing(data),
      warehousingService.getHousings(data),
      warehousingService.getLogs(data),
    ]);
    // Where nothing has come in, there is nothing to confirm.
    return housings.length > 0 ? { detail, housings, Logs } : undefined;
  }),

  confirmHousing: ({ data }: { data: Id }, { call }) => call(warehousingService.confirmHousing, data),

  getScrapDetail: load('scrapDetail', async ({ data }: { data: Id }) => {
    // The order of the names has to match the order of the requests, here and in the other loaders
    // that wait for several answers.
    const [detail, Logs] = await Promise.all([
      houseGoodsRegisterService.get(data),
      houseGoodsRegisterService.getLogs(data),
    ]);
    return { detail, Logs };
  }),

  confirmHouseRegister: ({ data }: { data: Id }, { call }) =>
    call(houseGoodsRegisterService.confirmHouseRegister, data),

  returnHouseRegister: ({ data }: { data: { ID: Id; ConfirmReturnReason: string } }, { call }) =>
    call(houseGoodsRegisterService.returnHouseRegister, data),

  getBorrowDetail: load('borrowDetail', async ({ data }: { data: Id }) => {
    const [detail, Logs] = await Promise.all([
      goodsBorrowService.get(data),
      goodsBorrowService.getLogs(data),
    ]);
    return { detail, Logs };
  }),

  getBorrowRevertDetail: load('borrowRevertDetail', async ({ data }: { data: Id }) => {
    // Of the list of housings only the first is used; for an empty list `housing` is undefined,
    // which the spread below takes as no fields.
    const [[housing], header, Logs] = await Promise.all([
      goodsBorrowService.getHousings(data),
      purchaseService.getPurchaseHousing(data),
      goodsBorrowService.getReturnLogs(data),
    ]);
    // The header is spread last, so its fields win where both have the same name.
    const detail = { ...housing, ...header };
    // A header can come without a document. With no housing and a header of `{ CanConfirm: true
    // }`, `detail` has neither a title nor goods, so the result is undefined. A title or one line
    // of goods is enough to keep it.
    return detail.Title || detail.GoodsDetails?.length ? { detail, Logs } : undefined;
  }),

  // Chooses one of four calls, by the type of the order and by whether it is passed. A status
  // other than `Pass` counts as a rejection, and a type other than `jysq` as the return of
  // borrowed goods.
  conmonAudit: ({ data, extra: { orderType, statusFlag } }: BorrowDecision, { call }): Promise<unknown> => {
    // A reason left out is sent as an empty text rather than as a missing field.
    const { ID, ConfirmReturnReason = '', Reason = '' } = data;
    const isPassed = statusFlag === MaterialAuditStatus.Pass;
    if (orderType === ProcessItemType.jysq) {
      return isPassed
        ? call(goodsBorrowService.auditHouseRegister, ID)
        : call(goodsBorrowService.returnBorrow, { ID, ConfirmReturnReason });
    }
    // Passing needs just the ID; a rejection takes the reason along.
    return isPassed
      ? call(goodsBorrowService.confirmHousing, ID)
      : call(goodsBorrowService.rejectHousing, { ID, Reason });
  },

  getTakeStockDetail: load('takeStockDetail', ({ data }: { data: Id }) => takeStockService.get(data)),

  takeStockAudit: ({ data }: { data: Decided }, { call }) => call(takeStockService.audit, data),

  getAuthorityChangeDetail: load('authorityChangeDetail', ({ data }: { data: Id }) =>
    authDataChangeLogService.get(data),
  ),

  /** The record on show tells whose card it is about. */
  checkAuthorityChange: async (
    { data }: { data: { ID: Id } & Partial<Omit<AuthDataChange, 'ID'>> },
    { call, getState, put },
  ) => {
    // The record must have been loaded before this runs: without it there is nothing to take the
    // two fields from.
    const { CardNo, Type } = getState().get('authorityChangeDetail')!;
    // `CardNo` and `Type` follow the spread, so values for them in `data` give way to those of the
    // loaded record.
    const answer = await call(authDataChangeLogService.put, data.ID, { ...data, CardNo, Type });
    // Reached only when the change was accepted. The reload is not awaited, so the caller gets its
    // answer while the old record may still be on show.
    void put(spDetail.getAuthorityChangeDetail(data.ID));
    return answer;
  },

  getTicketApprovalDetail: load('ticketApprovalDetail', ({ data }: { data: Id }) =>
    parkingTicketService.get(data),
  ),

  // The status is a plain number here, not a `MaterialAuditStatus`.
  ticketApproval: ({ data }: { data: { ID: Id; Status: number; Reason?: string } }, { call }) =>
    call(parkingTicketService.put, data.ID, data),

  getAlarmRecordDetail: load('alarmRecordDetail', ({ data }: { data: Id }) => alarmRecordService.get(data)),
});
