import { isMe } from '../account/currentUser.ts';

export enum MaterialAuditStatus {
  Temp = -5,
  Cancel = -3,
  Recall = -2,
  Reject = -1,
  /** Waits for the head of the applicant's department. */
  Pending = 0,
  /** Waits for the head of the property project. */
  PropertyPending = 5,
  Pass = 10,
}

const auditLooks: Record<number, { text: string; className: string } | undefined> = {
  [MaterialAuditStatus.Temp]: { text: '暂存', className: 'orderstatus7' },
  [MaterialAuditStatus.Cancel]: { text: '已取消', className: 'orderstatus7' },
  [MaterialAuditStatus.Recall]: { text: '已撤回', className: 'orderstatus7' },
  [MaterialAuditStatus.Reject]: { text: '已驳回', className: 'orderstatus5' },
  [MaterialAuditStatus.Pending]: { text: '部门负责人审批', className: 'orderstatus2' },
  [MaterialAuditStatus.PropertyPending]: { text: '物业项目负责人审批', className: 'orderstatus9' },
  [MaterialAuditStatus.Pass]: { text: '已通过', className: 'orderstatus6' },
};

export const materialAuditStatusText = (status: number): string => auditLooks[status]?.text ?? '';

/** The status label of an application, as data. */
export const materialAuditLook = ({
  AuditStatus,
  SettlementStatus,
}: Pick<MaterialApplication, 'AuditStatus' | 'SettlementStatus'>) =>
  SettlementStatus === 1 ? { text: '已结算', className: 'orderstatus6' } : auditLooks[AuditStatus];

export type MaterialAction = 'pass' | 'reject' | 'cancel' | 'edit' | 'recall' | 'settle';

/** What the signed-in user may do with an application; what leads it on comes last. Only purchases are settled. */
export function materialActions(
  { AuditStatus, SettlementStatus, CanAudit, CanReturn, InputerID }: Partial<MaterialApplication>,
  isPurchase: boolean,
): MaterialAction[] {
  const { Temp, Reject, Recall, Pending, PropertyPending, Pass } = MaterialAuditStatus;
  if (CanAudit && (AuditStatus === Pending || AuditStatus === PropertyPending)) return ['reject', 'pass'];
  if (isMe(InputerID)) {
    if (AuditStatus === Temp || AuditStatus === Reject || AuditStatus === Recall) return ['cancel', 'edit'];
    if (AuditStatus === Pending) return ['recall'];
    return AuditStatus === Pass && isPurchase && !SettlementStatus ? ['settle'] : [];
  }
  return CanReturn && AuditStatus !== Reject ? ['reject'] : [];
}

/** The status that a pass leads to. */
export const statusAfterPass = (status: MaterialAuditStatus): MaterialAuditStatus =>
  status === MaterialAuditStatus.Pending ? MaterialAuditStatus.PropertyPending : MaterialAuditStatus.Pass;

export interface MaterialLog {
  InputTime: string;
  Inputer: string;
  OperateType: string;
  OperateContent?: string;
}

/** A purchase or return application. */
export interface MaterialApplication {
  ID: number;
  Title: string;
  Applicant: string;
  Dept: string;
  DeptID: number | string | null;
  /** Purchases: the warehouse that the goods are for. */
  WareHouse?: string;
  HouseID?: number;
  GoodsDetails: GoodsLine[];
  AuditStatus: MaterialAuditStatus;
  /** Purchases: 1 when settled. */
  SettlementStatus?: number;
  Remark?: string;
  /** Returns: the warehousing record whose goods go back, and its number. */
  PurchaseApplyID?: number;
  PurchaseApplyNo?: string;
  ReturnReason?: string;
  Logs: MaterialLog[];
  /** Set by the server for the user who asks: may decide now; may send back. */
  CanAudit: boolean;
  CanReturn: boolean;
  InputerID: number;
  InputTime: string;
}

/** One goods of a material document; each kind of document uses some of the fields. */
export interface GoodsLine {
  /** On a new line that of the goods; a stored one may have its own, and name the goods beside it. */
  ID: number;
  GoodsID?: number;
  GoodsName: string;
  GoodsCode?: string;
  /** "-" for none. */
  GoodsModel: string;
  GoodsUnit: string;
  GoodsUnitID?: number;
  GoodsCategory?: string;
  Picture?: string;
  Supplier?: string;
  SupplierID?: number;
  Price?: number;
  PurchaseNum?: number;
  TotalPrice?: number;
  StockTotalNum?: number;
  /** In stock; on returns the quantity to return, on warehousing documents the quantity stored. */
  StockNum?: number;
  /** May still be returned. */
  InStockNum?: number;
  ApplyNumber?: number;
  OutNumber?: number;
  HousingUnit?: string;
  WareHouse?: string;
  Shelf?: string;
  ShelfCodes?: string;
  /** Stock-taking: carried from last month, received, issued, counted. */
  HistoryStock?: number;
  HousingStock?: number;
  OutStock?: number;
  TakeNum?: number;
  MinStock?: number;
  Remark?: string;
}

/** Goods as the pickers list them; with `HouseID` those of one warehouse. */
export interface Goods {
  ID: number;
  GoodsName: string;
  GoodsCode: string;
  GoodsModel: string;
  GoodsUnit: string;
  GoodsCategory?: string;
  Picture?: string;
  /** Absent where the warehouse never had any. */
  StockTotalNum?: number;
  WareHouse?: string;
  HouseID?: number;
  [field: string]: unknown;
}

/** Goods that somebody asks for, and how many of them: a text is still being typed. */
export type RequestedGoods = Goods & { num: number | string };

/** What a requisition keeps of its form, as JSON in the hidden value of its control for the goods. */
export interface RequisitionSnapshot {
  selectItems: RequestedGoods[];
  /** The list that they were chosen from. */
  Items?: Goods[];
  /** The other fields, by their labels. */
  postData: Record<string, string>;
}

/** Goods in one warehouse. */
export interface GoodsStock {
  ID: number;
  GoodsID: number;
  HouseID: number;
  GoodsName: string;
  GoodsModel: string;
  GoodsCode: string;
  Supplier: string;
  GoodsUnit: string;
  StockNum: number;
  WareHouse: string;
  ShelfCodes: string;
  StockStatus: string;
  ExpireDate?: string;
  FilePath?: string;
}

export enum StockRecordType {
  In = 1,
  Out = 2,
}

/** Goods that came into a warehouse, or left it. */
export interface StockRecord {
  GoodsID: number;
  GoodsName: string;
  GoodsModel: string;
  InputTime: string;
  WareHouse: string;
  Shelf?: string;
  /** What came in: its document, how much, and counted in what. */
  BindTableID?: number;
  StockNum?: number;
  HousingUnit?: string;
  /** What left: its document, how much, and counted in what. */
  OutWareHouseID?: number;
  ApplyNumber?: number;
  GoodsUnit?: string;
}

/** The document that moved the goods. */
export interface StockMovement {
  Operator?: string;
  HousingCode?: string;
  PurchaseApplyNo?: string;
  OutWareHouseCode?: string;
  /** The requisition that was served. */
  RegisterCode?: string;
}

export interface WareHouse {
  ID: number;
  HouseName: string;
  GoodsTypeIDs?: string;
  Shelves?: { ID: number; ShelfCode: string }[];
}

/** One batch of goods that came into a warehouse. */
export interface WareHousing {
  ID: number;
  Title: string;
  HousingCode: string;
  PurchaseApplyNo: string;
  Applicant: string;
  Operator: string;
  InputTime: string;
  Remark?: string;
  GoodsDetails: GoodsLine[];
}

export interface ScrapRegister {
  ID: number;
  Title: string;
  Receive: string;
  HouseAdmin: string;
  WareHouse: string;
  InputTime: string;
  ApplyReason: string;
  /** A `ScrapSourceKind`. */
  SourceValue: number;
  ConfirmStatus: MaterialAuditStatus;
  CanConfirm: boolean;
  CanReturn: boolean;
  GoodsRegisterDetails: GoodsLine[];
}

export interface GoodsBorrow {
  ID: number;
  Title: string;
  /** Given when the leader has approved it. */
  RegisterCode?: string;
  RegisterID?: number;
  Receive: string;
  ReceiveDept: string;
  WareHouse: string;
  HouseAdmin: string;
  ReceiveTimeStr: string;
  ReturnTimeStr: string;
  ApplyReason: string;
  ConfirmStatus: MaterialAuditStatus;
  CanConfirm: boolean;
  CanReturn: boolean;
  GoodsRegisterDetails: GoodsLine[];
}

export interface BorrowReturn {
  ID: number;
  Title: string;
  HousingCode: string;
  EstimateReturnTime: string;
  ActualReturnTime: string;
  Remark?: string;
  CanConfirm: boolean;
  GoodsDetails: GoodsLine[];
}

export interface TakeStock {
  ID: number;
  Title: string;
  TakeTime: string;
  Operator: string;
  WareHouse: string;
  HouseID: number;
  Logs: MaterialLog[];
  CanAudit: boolean;
}

export interface AlarmRecord {
  ID: number;
  EventName: string;
  AlarmTypeName: string;
  AlarmDate: string;
  EquipmentName: string;
  AlarmLevelName: string;
  EquipmentTypeName: string;
  Remark: string;
}

/** An application for a parking coupon. */
export interface ParkingTicket {
  ID: number;
  ApplyNo: string;
  VisiterName: string;
  VisiterTel: string;
  CompanyName: string;
  PlateNumber: string;
  StartDate: string;
  EndDate: string;
  Applyer: string;
  /** A `ReviewStatus`. */
  Status: number;
  Reason?: string;
}

/** A change of access rights, of a card or of a face. */
export interface AuthDataChange {
  ID: number;
  /** An `AuthChangeType`. */
  Type: number;
  /** An `AuthChangeAuditStatus`, or for faces a `FaceChangeAuditStatus`. */
  Status: number;
  Proposer: string;
  ProposerID: number;
  InputTime: string;
  Mobile?: string;
  CardNo?: string;
  CompName?: string;
  Remark?: string;
  ReturnReason?: string;
  GroupNames?: string;
  GroupCodes?: string;
  MicrochipNum?: string;
  /** Base64 of a JPEG, without the prefix of a data address. */
  FacePhoto?: string;
  NoAudit?: boolean;
}

/** The access card and the face photo of an account. */
export interface AccountFaceInfo {
  Company?: string;
  CardNumber?: string;
  MicrochipNum?: string;
  FacePhoto?: string;
  /** -1 when the photo failed the server's check, with its remark. */
  IsValidPic?: number;
  PicValidRemark?: string;
  /** The latest request for another photo. */
  FaceChange?: AuthDataChange;
}
