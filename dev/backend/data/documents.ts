/*
 * Fills the approval queues with business documents of many kinds and ages. documents() appends
 * them through add(), which supplies the ID, the person who entered it, the deadline and the first
 * log entry; decide() then writes the later history of the one added last. Since IDs follow the
 * place in the list, the order of the calls fixes them. documentFiles() goes through the finished
 * list and attaches papers by kind, along with a picture for the first alarm.
 */
import type {
  AlarmRecord,
  AuthDataChange,
  BorrowReturn,
  GoodsBorrow,
  GoodsLine,
  MaterialApplication,
  MaterialLog,
  ParkingTicket,
  ScrapRegister,
  TakeStock,
  WareHousing,
} from '../../../src/api/stock/records.ts';
import { MaterialAuditStatus } from '../../../src/api/stock/records.ts';
import type { PermanentApplication } from '../../../src/api/visitors/records.ts';
import {
  AuthChangeAuditStatus,
  AuthChangeType,
  FaceChangeAuditStatus,
  ProcessItemType,
  ScrapSourceKind,
} from '../../../src/api/workorder/records.ts';
import { type StoredFile, sampleDocument, samplePicture } from './files.ts';
import type { StoredGoods } from './goods.ts';
import { cardOf, type Person } from './people.ts';
import { firm, tenants } from './places.ts';
import { dayNumber, inDays, inHours, minutesAfter } from './times.ts';

/** What is stored of a record; the flags that tell what a user may do are worked out when he asks. */
type Stored<T> = Omit<T, 'CanAudit' | 'CanReturn' | 'CanConfirm' | 'Logs' | 'AuditLogs'> & { ID: number };

/** A business document on its way through approval. */
export interface Document<T = any> {
  /**
   * Tells what shape `record` has, which its loose type doesn't; check it before reading fields of
   * one kind, as documentFiles() does.
   */
  type: ProcessItemType;
  record: Stored<T> & { InputTime: string; [field: string]: any };
  /** Who has to decide next. */
  auditor?: number;
  /**
   * 24 hours after the entry, so whatever was entered earlier than a day ago is overdue: 6 hours
   * ago leaves 18, and 30 hours ago is 6 too late.
   */
  due?: string;
  /**
   * Begins with the submission; later steps follow in order of time.
   */
  logs: MaterialLog[];
  /**
   * Starts out empty, even for documents that have been decided: decide() writes to the logs
   * alone.
   */
  handled: { userID: number; isReturn: boolean; time: string }[];
}

interface HousingDocument {
  ID: number;
  Title: string;
  InputTime: string;
  /**
   * At least one. The goods stand in the batches, not in the document itself, and each batch has
   * an ID of its own.
   */
  batches: WareHousing[];
}

const { cgsp, thsp, rkqr, bfqr, kcwbf, qxbg, ygzx, rlbg, kcpd, pbqr, jysq, ghsq, tcqsp, czsq } =
  ProcessItemType;
const { Temp, Cancel, Recall, Reject, Pending, PropertyPending, Pass } = MaterialAuditStatus;

/**
 * Turns the date at the front into "2025年03月07日" and drops the time behind it. Callers pass the
 * same hours as to add(), so that the title names the day of entry.
 */
const dayBefore = (hours: number) => inHours(-hours).replace(/(\d+)-(\d+)-(\d+).*/, '$1年$2月$3日');

export function documents(people: Person[], goods: StoredGoods[]): Document[] {
  // The `!` hides a missing name from the type check only: each name used below must be among the
  // people, or reading its fields throws.
  const named = (name: string) => people.find(({ RealName }) => RealName === name)!;
  const head = named('陈志远').ID;
  const manager = named('沈嘉宁').ID;
  const keeper = named('何桂兰');
  const list: Document[] = [];

  const add = <T>(
    type: ProcessItemType,
    inputer: string,
    hoursAgo: number,
    auditor: number | undefined,
    record: Partial<T> & Record<string, unknown>,
  ) => {
    const { ID: InputerID, RealName, DeptName, Mobile } = named(inputer);
    const InputTime = inHours(-hoursAgo);
    // The given record is spread last and so overrides the defaults; the applications of residents
    // replace Mobile this way. The ID is taken before the push, which makes the first one 900_001.
    list.push({
      type,
      auditor,
      due: inHours(24 - hoursAgo),
      record: {
        ID: 900_001 + list.length,
        InputTime,
        Inputer: RealName,
        InputerID,
        Applicant: RealName,
        Dept: DeptName,
        Mobile,
        ...record,
      } as Document['record'],
      logs: [{ InputTime, Inputer: RealName, OperateType: '提交', OperateContent: '提交申请' }],
      handled: [],
    });
  };

  // Copies the goods, so changes to a line don't reach the stock. StockTotalNum keeps what is in
  // stock, while StockNum is replaced by the quantity of the line: 2, 3, 4 and so on. The second
  // line buys 15, at a price of 2.5 for 37.5. Near the end of the goods fewer lines may come back
  // than asked for.
  const lines = (start: number, count: number): GoodsLine[] =>
    goods.slice(start, start + count).map((item, index) => ({
      ...item,
      ID: item.GoodsID,
      PurchaseNum: 10 + index * 5,
      TotalPrice: Math.round((10 + index * 5) * (item.Price ?? 0) * 100) / 100,
      StockTotalNum: item.StockNum,
      StockNum: 2 + index,
      InStockNum: 10 + index * 5,
      Picture: item.FilePath,
      ApplyNumber: 2 + index,
      OutNumber: 0,
      HousingUnit: item.GoodsUnit,
      Shelf: item.ShelfCodes,
    }));

  /** What has come in of the nth purchase, in one batch or in several. */
  const batchOf = (index: number, batch = 0): WareHousing => ({
    ID: 910_001 + index * 10 + batch,
    Title: `${dayBefore(4 + index * 20)}工程备件仓入库`,
    HousingCode: `RK${dayNumber(inHours(-4 - index * 20))}00${batch + 1}`,
    PurchaseApplyNo: `CG${dayNumber(inDays(-index - 6))}001`,
    Applicant: '吴海峰',
    Operator: keeper.RealName,
    InputTime: inHours(-4 - index * 20),
    Remark: '外包装完好',
    GoodsDetails: lines(index * 3 + batch * 2, 2).map(line => ({ ...line, StockNum: line.PurchaseNum })),
  });

  /** What has led the application that was added last to its status. */
  const decide = (status: MaterialAuditStatus) => {
    // Works on the last document, so it has to be called straight after the add() it belongs to.
    const { logs, record } = list.at(-1)!;
    const { InputTime, Inputer } = record;
    // The head doesn't decide on his own application; it goes to the manager first.
    const first = Inputer === '陈志远' ? '沈嘉宁' : '陈志远';
    // Statuses without an entry, Pending and Temp, leave the submission as the only log.
    const steps: Partial<Record<MaterialAuditStatus, [by: string, what: string, reason?: string][]>> = {
      [PropertyPending]: [[first, '通过']],
      [Pass]: [
        [first, '通过'],
        ['沈嘉宁', '通过'],
      ],
      [Reject]: [[first, '驳回', '数量超过本月预算']],
      [Recall]: [[Inputer, '撤回']],
      [Cancel]: [[Inputer, '取消']],
    };
    for (const [by, OperateType, OperateContent = OperateType] of steps[status] ?? []) {
      // The log grows with each step, which spaces them out: 50 minutes after the entry, then 100.
      const time = minutesAfter(InputTime, 50 * logs.length);
      logs.push({ InputTime: time, Inputer: by, OperateType, OperateContent });
    }
  };

  // Only those still waiting name an auditor; the others are decided, withdrawn or not yet handed
  // in.
  const applications: [status: MaterialAuditStatus, inputer: string, auditor?: number][] = [
    [Pending, '吴海峰', head],
    [PropertyPending, '何桂兰', manager],
    [Pass, '陈志远'],
    [Reject, '陈志远'],
    [Temp, '陈志远'],
    [Recall, '陈志远'],
    [Cancel, '陈志远'],
    [Pending, '陈志远', manager],
    [Pass, '何桂兰'],
    [Pending, '罗秀珍', head],
  ];
  // Two rounds make 20 purchases, each 26 hours older than the one before; from the second on they
  // are overdue. Ten is even, so both rounds give returns to the same five cases.
  for (let index = 0; index < 2 * applications.length; index++) {
    const [AuditStatus, inputer, auditor] = applications[index % applications.length];
    // One warehouse has them all.
    const first = index % applications.length;
    const GoodsDetails = lines(first, 2 + (index % 3));
    // The goods need at least as many entries as there are applications, or this throws.
    const { WareHouse, HouseID } = goods[first];
    add<MaterialApplication>(cgsp, inputer, 3 + index * 26, auditor, {
      Title: `${dayBefore(3 + index * 26)}${WareHouse}采购申请`,
      WareHouse,
      HouseID,
      DeptID: '',
      GoodsDetails,
      AuditStatus,
      SettlementStatus: index === 8 ? 1 : 0,
      Remark: '按季度用量补货',
    });
    decide(AuditStatus);
    // Only every other purchase is followed by a return.
    if (index % 2) continue;
    // What goes back has come in before.
    const arrival = batchOf(2 + ((index / 2) % 2));
    // Refers alternately to the batches 910_021 and 910_031. batchOf() works them out again from
    // the index alone, so they match the arrivals that are added further down; a change to its
    // numbering applies to both.
    add<MaterialApplication>(thsp, inputer, 5 + index * 2, auditor, {
      Title: `${dayBefore(5 + index * 2)}${WareHouse}退货申请`,
      PurchaseApplyID: arrival.ID,
      PurchaseApplyNo: arrival.HousingCode,
      DeptID: '',
      GoodsDetails: arrival.GoodsDetails.map(line => ({ ...line, StockNum: 1 })),
      AuditStatus,
      ReturnReason: '规格与申请不符',
    });
    decide(AuditStatus);
  }

  for (let index = 0; index < 4; index++) {
    // The first arrival comes in two batches, 910_001 and 910_002, the others in one.
    const batches = index === 0 ? [batchOf(0), batchOf(0, 1)] : [batchOf(index)];
    add<HousingDocument>(rkqr, '何桂兰', 4 + index * 20, index < 2 ? head : undefined, {
      Title: batches[0].Title,
      batches,
    });
  }

  add<ScrapRegister>(bfqr, '何桂兰', 8, head, {
    Title: '过期清洁剂报废',
    Receive: '罗秀珍',
    HouseAdmin: keeper.RealName,
    WareHouse: '保洁物资仓',
    ApplyReason: '超过有效期，无法使用',
    SourceValue: ScrapSourceKind.kcn,
    ConfirmStatus: Pending,
    GoodsRegisterDetails: lines(14, 2),
  });
  add<ScrapRegister>(kcwbf, '何桂兰', 30, head, {
    Title: '旧地弹簧报废',
    Receive: '吴海峰',
    HouseAdmin: keeper.RealName,
    WareHouse: '工程备件仓',
    ApplyReason: '更换下来的旧件，无维修价值',
    SourceValue: ScrapSourceKind.kcw,
    ConfirmStatus: Pending,
    GoodsRegisterDetails: lines(10, 1),
  });

  const borrow: Partial<GoodsBorrow> = {
    Receive: '林晓彤',
    ReceiveDept: '行政部',
    WareHouse: '工程备件仓',
    HouseAdmin: keeper.RealName,
    ReceiveTimeStr: inDays(0),
    ReturnTimeStr: inDays(7),
    ApplyReason: '年会布置临时照明',
    ConfirmStatus: Pending,
    GoodsRegisterDetails: lines(7, 1),
  };
  add<GoodsBorrow>(jysq, '林晓彤', 6, head, { ...borrow, Title: '应急灯借用', FlowStatus: '待审批' });
  add<BorrowReturn>(ghsq, '马东升', 9, head, {
    Title: '灭火器归还',
    HousingCode: `GH${dayNumber(inHours(-9))}001`,
    EstimateReturnTime: inHours(24),
    ActualReturnTime: inHours(-9),
    Remark: '设备完好',
    GoodsDetails: lines(11, 1),
  });

  add<TakeStock>(kcpd, '何桂兰', 20, head, {
    Title: '工程备件仓月度盘点',
    TakeTime: inHours(-20),
    Operator: keeper.RealName,
    WareHouse: '工程备件仓',
    HouseID: 1301,
  });
  // Both days count, which makes two full weeks from tomorrow.
  add(pbqr, '马东升', 15, head, {
    GroupID: 31,
    GroupName: '秩序维护一班',
    StartDate: inDays(1),
    EndDate: inDays(14),
  });

  // Card number and chip are looked up by name, so the proposer has to be the one who is passed to
  // add() as well.
  const change = (Proposer: string): Partial<AuthDataChange> => ({
    Status: AuthChangeAuditStatus.Pending,
    CardNo: cardOf(named(Proposer)).number,
    MicrochipNum: cardOf(named(Proposer)).chip,
    NoAudit: false,
    CompName: firm,
    Proposer,
    ProposerID: named(Proposer).ID,
  });
  add<AuthDataChange>(qxbg, '林晓彤', 7, head, {
    ...change('林晓彤'),
    Type: AuthChangeType.AuthorityChange,
    GroupNames: '',
    GroupCodes: '',
    Remark: '办公室搬至15层，申请开通15层门禁',
  });
  add<AuthDataChange>(ygzx, '顾晨', 22, head, {
    ...change('顾晨'),
    Type: AuthChangeType.Cancellation,
    Remark: '员工离职，注销门禁卡',
  });
  // Status is overridden after the spread, as changes of face count their statuses in an enum of
  // their own.
  add<AuthDataChange>(rlbg, '吴海峰', 5, head, {
    ...change('吴海峰'),
    Type: AuthChangeType.FaceChange,
    Status: FaceChangeAuditStatus.Wait,
    Remark: '更换人脸照片',
  });

  const coupon = {
    ApplyNo: `TC${dayNumber(inHours(-2))}001`,
    VisiterName: '郑书航',
    VisiterTel: '13957120163',
    CompanyName: '远禾供应链管理有限公司',
    PlateNumber: '浙A8K26T',
    StartDate: inHours(2),
    EndDate: inHours(8),
    Applyer: '林晓彤',
    Status: 0,
  };
  add<ParkingTicket>(tcqsp, '林晓彤', 2, head, coupon);

  const residents: [name: string, Sex: number][] = [
    ['翁立强', 1],
    ['章海波', 1],
    ['施琳', 0],
    ['温国平', 1],
    ['姚春燕', 0],
  ];
  // Those with 0 wait for the head; the one with -1 carries the reason for its refusal. The last
  // one's stay ended yesterday, the others begin tomorrow. The lookup by index + 4 needs at least
  // nine tenants.
  [0, 1, -1, 0, 1].forEach((AuditStatus, index) => {
    const [Name, Sex] = residents[index];
    add<PermanentApplication>(czsq, '孟雪', 3 + index * 40, AuditStatus === 0 ? head : undefined, {
      Name,
      Mobile: `1395712061${index}`,
      Sex,
      IDCard: `33010619900${index + 1}1223${Sex || 2}8`,
      Company: '杭州恒通机电设备有限公司',
      PermanentUnit: tenants()[index + 4].CustomerName,
      PermanentReason: '驻场调试设备',
      PermanentStartDate: inDays(index === 4 ? -60 : 1),
      PermanentEndDate: inDays(index === 4 ? -1 : 60),
      AuditStatus,
      AuditFailReason: AuditStatus === -1 ? '未上传在职证明' : undefined,
    });
  });

  // Takes its times and status from the first coupon and replaces the visitor. It stands at the
  // end, so the IDs of the documents before it don't depend on it.
  add<ParkingTicket>(tcqsp, '顾晨', 3, manager, {
    ...coupon,
    ApplyNo: `TC${dayNumber(inHours(-3))}002`,
    VisiterName: '骆冰',
    VisiterTel: '13957120311',
    CompanyName: '启帆建筑设计事务所',
    PlateNumber: '浙A3M58Q',
    Applyer: '顾晨',
  });
  // In the order of adding, not of time; whoever needs the newest first has to sort.
  return list;
}

/** What people have added to their documents. */
export const documentFiles = (list: Document[], [alarm]: AlarmRecord[]): StoredFile[] => [
  ...list.flatMap(({ type, record }) => {
    if (type === cgsp) return [sampleDocument('三家供应商询价单', ['Q7415Purchase', record.ID])];
    if (type === jysq) return [sampleDocument('年会布置方案', ['Q7415GoodsRegister', record.ID, 8])];
    if (type !== rkqr) return [];
    // One picture for each batch, under the batch's ID and not the document's.
    return record.batches.map(({ ID }: WareHousing) => samplePicture('送货单', ['Q7415WareHousing', ID]));
  }),
  samplePicture('配电间', ['Q7415AlarmRecord', alarm.ID]),
];

/**
 * documentFiles() reads the ID of the first one, so the list must not be empty.
 */
export const alarms = (): AlarmRecord[] => [
  {
    ID: 950_001,
    EventName: '动环监控系统',
    AlarmTypeName: '配电房温度过高',
    AlarmDate: inHours(-1),
    EquipmentName: 'B座配电间温感',
    AlarmLevelName: '二级',
    EquipmentTypeName: '温湿度传感器',
    Remark: '温度41℃，超过上限38℃',
  },
];
