/*
 * Answers the requests about documents that need a decision: purchase and return applications,
 * arrivals, registers, borrowings, stock takes and more. A handler looks the document up in
 * call.data by type and ID, and approvals and refusals then go through decide, which checks the
 * user, changes the stored record in place, logs the step and hands the document on. Goods are
 * booked only after decide has returned, because it throws when the user may not act. Small
 * factories build the handlers for given document types, and the table at the end binds them to
 * their routes.
 */
import {
  type GoodsLine,
  MaterialAuditStatus,
  type MaterialLog,
  type WareHousing,
} from '../../../src/api/stock/records.ts';
import { ProcessItemType, ScrapSourceKind } from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, type Handler, Refusal } from '../backend.ts';
import { couponsOf } from '../coupons.ts';
import type { Document } from '../data/documents.ts';
import { asGoods } from '../data/goods.ts';
import { handTo } from '../data/news.ts';
import { groups, type Person } from '../data/people.ts';
import { now } from '../data/times.ts';
import { mayOnlyLook } from '../flow.ts';
import { asked, entered, found, newID, paged, requireFixed, requireRow } from '../lists.ts';
import { arrivals, book, deliver, requireReturnable, returnable } from '../warehouse.ts';

const { cgsp, thsp, rkqr, bfqr, kcwbf, kcpd, jysq, ghsq, tcqsp, czsq } = ProcessItemType;
const { Temp, Cancel, Recall, Reject, Pending, PropertyPending, Pass } = MaterialAuditStatus;

// ---- Documents that are approved ----

function findDocument({ data }: Pick<Call, 'data'>, types: ProcessItemType[], id: unknown): Document {
  // The ID counts only together with the type, so a document of another type with the same number
  // is not found. call.id is text, hence Number(); text that is no number becomes NaN, which
  // equals nothing and ends in the refusal below.
  const document = data.documents.find(
    ({ type, record }) => types.includes(type) && record.ID === Number(id),
  );
  if (!document) throw new Refusal('单据不存在');
  return document;
}

/**
 * These are the stored records themselves and not copies, so a change to one changes the document.
 */
export const recordsOf = ({ data }: Call, ...types: ProcessItemType[]) =>
  data.documents.filter(({ type }) => types.includes(type)).map(({ record }) => record);

/** The record with what this user may do with it. */
function show({ record, auditor, logs }: Document, user: Person): Record<string, any> {
  // The flags are worked out for each user and follow the check in decide: the auditor may
  // approve, and a manager may send back even when the document waits for someone else. The spread
  // copies only the top level, so nested lists and Logs are still those of the stored document.
  const mayDecide = auditor === user.ID;
  const isManager = user.GroupCodes.includes(groups.manager);
  return { ...record, CanAudit: mayDecide, CanConfirm: mayDecide, CanReturn: isManager, Logs: logs };
}

/**
 * What decide needs besides the call and the document. Left empty, it means an approval without a
 * reason, with nobody next and no fields to change.
 */
interface Decision {
  isReturn?: boolean;
  reason?: string;
  /** Who decides next. */
  next?: number;
  /**
   * Fields to write over those of the record. Object.assign skips undefined, so leaving this out
   * keeps the record as it is.
   */
  changes?: Record<string, unknown>;
}

/**
 * Settles one step for the current user. Both checks come before the first write, so a refused
 * call leaves record, log and messages untouched, and callers that book goods afterwards rely on
 * that. The result is true so that a handler can pass it on as its answer.
 */
function decide(
  call: Call,
  document: Document,
  { isReturn = false, reason = '', next, changes }: Decision,
): true {
  const { user } = call;
  if (mayOnlyLook(user)) throw new Refusal('您只能查看流程，不能审批');
  // A manager may send back a document that waits for someone else, but to approve it he must be
  // its auditor himself.
  const maySendBack = isReturn && user.GroupCodes.includes(groups.manager);
  if (document.auditor !== user.ID && !maySendBack) throw new Refusal('您已不是当前单据的审批人');
  Object.assign(document.record, changes);
  document.handled.push({ userID: user.ID, isReturn, time: now() });
  log(document, user, isReturn ? '驳回' : '通过', reason);
  handTo(call.data.messages, document, next);
  return true;
}

/**
 * An empty or missing content falls back to the name of the operation, so an approval without a
 * reason is logged with '通过' in both fields.
 */
function log({ logs }: Document, { RealName }: Person, OperateType: string, OperateContent = ''): void {
  logs.push({
    InputTime: now(),
    Inputer: RealName,
    OperateType,
    OperateContent: OperateContent || OperateType,
  });
}

/**
 * Takes the first person in stored order who belongs to the group. The data must hold at least one
 * member of each group asked for, otherwise reading ID throws.
 */
const memberOf = ({ data }: Call, group: string) =>
  data.people.find(({ GroupCodes }) => GroupCodes.includes(group))!.ID;

/** The head of the applicant's department; for heads themselves the manager of the project. */
export const firstAuditor = (call: Call) => {
  const head = memberOf(call, groups.dispatcher);
  // Comparing the IDs keeps a head from becoming the auditor of his own application.
  return head === call.user.ID ? memberOf(call, groups.manager) : head;
};

/** The records as clients get them, which they send back whole. */
const shown = ({ data, user }: Call, kind: ProcessItemType) =>
  data.documents.filter(({ type }) => type === kind).map(document => show(document, user));

/** Purchase and return applications are handled alike. */
function applications(type: ProcessItemType): Record<string, Handler> {
  // The type is fixed by the surrounding call, so a purchase cannot be reached through the routes
  // for returns, nor the other way round.
  const find = (call: Call) => findDocument(call, [type], call.id);
  // The gate for what applicants do themselves: the application must be their own and be in one of
  // the given statuses. It returns the stored document, which the caller then changes.
  const own = (call: Call, ...statuses: MaterialAuditStatus[]) => {
    const document = find(call);
    if (document.record.InputerID !== call.user.ID) throw new Refusal('只能处理自己的申请');
    if (!statuses.includes(document.record.AuditStatus)) throw new Refusal('申请状态已变化');
    return document;
  };
  // Serves both POST and PUT. All refusals come before the record is written, so a rejected form
  // changes nothing.
  const store = (call: Call, document: Document): number => {
    const { AuditStatus } = call.body;
    if (!call.body.GoodsDetails?.length) throw new Refusal('请填写物品明细');
    if (type === thsp) requireReturnable(call);
    else requireRow(call.data.wareHouses, call.body.HouseID, '请选择申请仓库');
    // Applicants can only keep a draft or submit it. The later statuses are reached through Audit,
    // Recall and Cancel.
    if (AuditStatus !== Temp && AuditStatus !== Pending) throw new Refusal('申请状态不正确');
    // These four are set aside and written back last, so they win over whatever the body holds and
    // the application keeps its number and its applicant.
    const { ID, InputTime, Inputer, InputerID } = document.record;
    // On a POST the new document is not in the list yet, so its record is passed along beside
    // those already shown to clients.
    Object.assign(document.record, entered(call.body, [document.record, ...shown(call, type)]), {
      ID,
      InputTime,
      Inputer,
      InputerID,
    });
    log(document, call.user, AuditStatus === Pending ? '提交' : '暂存');
    // A draft waits for nobody, hence undefined. If the dispatcher has ID 5, a submitted
    // application goes to 5, but to the manager when applicant 5 sends it himself.
    handTo(call.data.messages, document, AuditStatus === Pending ? firstAuditor(call) : undefined);
    return ID;
  };
  return {
    'GET GetPaged': ({ data, query, user }) => {
      // show has to run before the filter, because CanAudit and CanReturn exist only on its
      // result. A manager has CanReturn on every row and so sees all applications; others see
      // their own and those that wait for them.
      const all = data.documents
        .filter(document => document.type === type)
        .map(document => show(document, user));
      const seen = all.filter(
        ({ InputerID, CanAudit, CanReturn }) => InputerID === user.ID || CanAudit || CanReturn,
      );
      const rows = found(seen, query, {
        search: { Key: ['Title', 'Inputer'] },
        same: ['AuditStatus', 'HouseID'],
      });
      return paged(rows, query, 10, 'InputTime Desc');
    },
    'GET Get': call => show(find(call), call.user),
    'POST Post': call => {
      const { ID: InputerID, RealName: Inputer } = call.user;
      // The number is drawn over the documents of all types, not only this one.
      const record = {
        ID: newID(call.data.documents.map(document => document.record)),
        InputTime: now(),
        Inputer,
        InputerID,
      };
      const document: Document = { type, record, logs: [], handled: [] };
      // The document joins the list only after store has accepted it, so a refused form leaves
      // nothing behind.
      const ID = store(call, document);
      call.data.documents.push(document);
      return ID;
    },
    'PUT Put': call => store(call, own(call, Temp, Reject, Recall)),
    'PUT Audit': call => {
      // Approval takes two steps: Pending becomes PropertyPending and goes to the manager, then
      // PropertyPending becomes Pass and nobody follows. A refusal ends the round at either step.
      const document = find(call);
      const { AuditStatus, Reason } = call.body;
      requireFixed(call.body, { ID: document.record.ID });
      if (AuditStatus === Reject) {
        return decide(call, document, { isReturn: true, reason: Reason, changes: { AuditStatus } });
      }
      // The one approving status that fits the current step. When the first approval is sent
      // twice, the record already stands at PropertyPending, so Pass is due and the second
      // PropertyPending is refused.
      const due = document.record.AuditStatus === Pending ? PropertyPending : Pass;
      if (AuditStatus !== due) throw new Refusal('申请状态已变化');
      const next = AuditStatus === PropertyPending ? memberOf(call, groups.manager) : undefined;
      decide(call, document, { next, changes: { AuditStatus } });
      // Goods move only on the final approval, and only after decide has let it through.
      if (AuditStatus === Pass && type === cgsp) deliver(call.data, document);
      if (AuditStatus === Pass && type === thsp) {
        // Returned goods leave the stock, so a line with StockNum 4 is booked as -4; a missing
        // count is taken as 0.
        for (const { ID, StockNum = 0 } of document.record.GoodsDetails) book(call.data, ID, -StockNum);
      }
      return true;
    },
    'PUT Recall': call => withdraw(call, own(call, Pending), Recall, '撤回'),
    'PUT Cancel': call => withdraw(call, own(call, Temp, Reject, Recall), Cancel, '取消'),
    'PUT Settle': call => {
      // Settling needs an application that has passed. AuditStatus stays at Pass, since the
      // settlement has a field of its own.
      const document = own(call, Pass);
      requireFixed(call.body, { ID: document.record.ID, SettlementStatus: 1 });
      document.record.SettlementStatus = 1;
      log(document, call.user, '结算完成');
      return true;
    },
  };
}

/**
 * Recall and cancel share this. It does not use decide, because the applicant is not the auditor,
 * so callers must first check owner and status with own.
 */
function withdraw(call: Call, document: Document, AuditStatus: MaterialAuditStatus, text: string): true {
  const { body, user } = call;
  requireFixed(body, { ID: document.record.ID, AuditStatus });
  document.record.AuditStatus = AuditStatus;
  // Without an auditor, show sets CanAudit to false for everyone and nobody can approve any more.
  document.auditor = undefined;
  log(document, user, text);
  return true;
}

// ---- Handlers for documents of given types ----

export const reader =
  (...types: ProcessItemType[]): Handler =>
  call =>
    show(findDocument(call, types, call.id), call.user);

const logsOf =
  (...types: ProcessItemType[]): Handler =>
  call =>
    findDocument(call, types, call.id).logs;

interface Passing {
  /**
   * Written to the record by decide, before any goods are booked.
   */
  changes?: Record<string, unknown>;
  /** What of a line comes into the warehouse then; a negative count leaves it. */
  moves?: (line: GoodsLine) => number;
}

/**
 * Builds a handler that approves a document and then books its goods. decide comes first, as it
 * throws for the wrong user and no stock may move then. Without moves, each line is booked with 0.
 */
const pass =
  (types: ProcessItemType[], { changes, moves = () => 0 }: Passing = {}): Handler =>
  call => {
    const document = findDocument(call, types, call.id);
    decide(call, document, { changes });
    // Lines lie either directly on the record or one level deeper, inside batches. The first list
    // that exists is used, even an empty one, since ?? passes over only null and undefined. With
    // none of the three there is nothing to book.
    const { GoodsRegisterDetails, GoodsDetails, batches = [] } = document.record;
    const lines: GoodsLine[] =
      GoodsRegisterDetails ?? GoodsDetails ?? batches.flatMap((batch: WareHousing) => batch.GoodsDetails);
    for (const line of lines) book(call.data, line.ID, moves(line));
    return true;
  };

/**
 * Goods come in, so StockNum 5 stays 5.
 */
const arrived = ({ StockNum = 0 }: GoodsLine) => StockNum;
/**
 * Goods go out, so ApplyNumber 3 becomes -3.
 */
const taken = ({ ApplyNumber = 0 }: GoodsLine) => -ApplyNumber;

/** The reason is required, under this name. */
const sendBack =
  (types: ProcessItemType[], reasonField: string, changes?: Record<string, unknown>): Handler =>
  call => {
    // A missing body ends in a refusal and not in a TypeError: ID is then undefined, and its text
    // does not match call.id.
    const { ID, [reasonField]: reason } = call.body ?? {};
    if (String(ID) !== call.id) throw new Refusal('单据不一致');
    if (!reason) throw new Refusal('请填写驳回原因');
    return decide(call, findDocument(call, types, call.id), { isReturn: true, reason, changes });
  };

/** Documents whose decision is a status in the body. */
export const byStatus =
  (types: ProcessItemType[], field: string, reasonField: string): Handler =>
  call => {
    const { body } = call;
    const document = findDocument(call, types, call.id);
    requireFixed(body, { ID: document.record.ID });
    const reason = body[reasonField];
    // ID, status and reason come after the spread, so they hold whatever entered returns for them.
    const changes = {
      ...entered(body, recordsOf(call, ...types)),
      ID: document.record.ID,
      [field]: body[field],
      [reasonField]: reason,
    };
    // A status below zero is a refusal: -1 sets isReturn, 1 does not. This also lets a manager
    // send back a document that waits for someone else.
    return decide(call, document, { isReturn: Number(body[field]) < 0, reason, changes });
  };

/**
 * The id here is that of a single batch, while GetHousings, GetLogs and ConfirmHousing of the same
 * controller take the id of the whole document.
 */
const findArrival = ({ data, id }: Call) => requireRow(arrivals(data), id, '入库单不存在');

/**
 * The factories run once, when the module loads, so each handler keeps its types, while documents
 * are looked up anew on each request.
 */
export const documents: Controllers = {
  'Q7415Purchase/Q7415Purchase': {
    ...applications(cgsp),
    'GET GetPurchaseHousing': reader(rkqr, ghsq),
  },
  'Q7415ReturnOrder/Q7415ReturnOrder': {
    ...applications(thsp),
    'GET GetHousings': ({ data }) =>
      arrivals(data)
        .filter(batch => returnable(data, batch).some(({ InStockNum }) => InStockNum))
        .map(({ ID, HousingCode, GoodsDetails: [{ WareHouse }] }) => ({ ID, HousingCode, WareHouse })),
  },
  'Q5827Material/Q7415WareHousing': {
    'GET Get': findArrival,
    'GET GetHousings': call => findDocument(call, [rkqr], call.id).record.batches,
    'GET GetDetails': call => returnable(call.data, findArrival(call)),
    'GET GetLogs': logsOf(rkqr),
    'PUT ConfirmHousing': pass([rkqr], { moves: arrived }),
  },
  'Q5827Material/Q7415HouseGoodsRegister': {
    'GET Get': reader(bfqr, kcwbf),
    'GET GetLogs': logsOf(bfqr, kcwbf),
    'PUT ConfirmHouseRegister': call => {
      const { record } = findDocument(call, [bfqr, kcwbf], call.id);
      // What lies outside the stock was no part of it.
      const moves = record.SourceValue === ScrapSourceKind.kcn ? taken : undefined;
      // The moves depend on the record, so the handler is built for this one call and run at once.
      // With undefined, pass falls back to booking 0 for each line.
      return pass([bfqr, kcwbf], { changes: { ConfirmStatus: Pass }, moves })(call);
    },
    'PUT ReturnHouseRegister': sendBack([bfqr, kcwbf], 'ConfirmReturnReason', { ConfirmStatus: Reject }),
  },
  'Q5827Material/Q7415GoodsBorrow': {
    'GET Get': reader(jysq),
    'GET GetLogs': logsOf(jysq),
    'GET GetHousings': call => [show(findDocument(call, [ghsq], call.id), call.user)],
    'GET GetReturnLogs': logsOf(ghsq),
    'PUT AuditHouseRegister': pass([jysq], {
      changes: { ConfirmStatus: Pass, FlowStatus: '已通过' },
      moves: taken,
    }),
    'PUT ReturnBorrow': sendBack([jysq], 'ConfirmReturnReason', {
      ConfirmStatus: Reject,
      FlowStatus: '已驳回',
    }),
    'PUT ConfirmHousing': pass([ghsq], { moves: arrived }),
    'PUT RejectHousing': sendBack([ghsq], 'Reason'),
  },
  'Q7415TakeStock/Q7415TakeStock': {
    'GET Get': reader(kcpd),
    'GET GetDetailPaged': ({ data, query }) => {
      // The stock take may be left out. When it is given it only has to exist; the rows do not
      // depend on it.
      const id = asked(query, 'TakeStockID');
      if (id) findDocument({ data }, [kcpd], id);
      const house = data.wareHouses.find(({ ID }) => ID === Number(asked(query, 'HouseID')));
      // The parameter ShelfCode carries the ID of a shelf, whereas goods keep the code itself, so
      // the shelf is looked up first. If none matches, the whole house is listed.
      const shelf = house?.Shelves.find(({ ID }) => ID === Number(asked(query, 'ShelfCode')));
      // The counts agree with each other: for 20 in stock, a history of 26 plus 10 in and minus 16
      // out gives 20 again.
      const rows = data.goods
        .filter(goods => goods.HouseID === house?.ID && (!shelf || goods.ShelfCodes === shelf.ShelfCode))
        .map(goods => ({
          ...asGoods(goods),
          TakeNum: goods.StockNum,
          HistoryStock: goods.StockNum + 6,
          HousingStock: 10,
          OutStock: 16,
        }));
      return paged(found(rows, query, { search: { Key: ['GoodsName', 'GoodsModel'] } }), query);
    },
    'PUT Audit': byStatus([kcpd], 'AuditStatus', 'Reason'),
  },

  'Q7415AuthCenter/Q7415AuthGroup': {
    'GET GetAll': () =>
      ['A座办公层', 'B座办公层', '地下车库', '设备机房'].map((GroupName, index) => ({
        ID: index + 1,
        GroupName,
        GroupCode: `MJ0${index + 1}`,
      })),
  },
  'Q7415VehicleManage/Q7415ParkingVehicleTicket': {
    'GET Get': reader(tcqsp),
    'PUT Put': byStatus([tcqsp], 'Status', 'Reason'),
    'GET GetTicket': call => couponsOf(call, call.query.get('VisitWorkOrderID'))[0]?.record,
  },
  'Q7415Security/Q7415AlarmRecord': {
    'GET Get': ({ data, id }) => data.alarms.find(({ ID }) => ID === Number(id)),
  },
  'Q7415PersonnelManage/Q7415PermanentStaffAuditRecord': {
    'GET GetPaged': ({ data, query, user }) =>
      paged(
        data.documents.filter(({ type }) => type === czsq).map(document => show(document, user)),
        query,
      ),
    'GET Get': call => {
      // Logs is taken out of the record and comes back as AuditLogs, with its fields under other
      // names, so this answer differs from that of reader.
      const { Logs, ...record } = show(findDocument(call, [czsq], call.id), call.user);
      return {
        ...record,
        AuditLogs: Logs.map(({ InputTime, Inputer, OperateType }: MaterialLog) => ({
          OperateTime: InputTime,
          Operate: Inputer,
          StatusDesc: OperateType,
        })),
      };
    },
    'PUT Put': byStatus([czsq], 'AuditStatus', 'AuditFailReason'),
  },
};
