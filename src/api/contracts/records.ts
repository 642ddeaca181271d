import type { Billing, ReceivableItem } from '../fees/records';

/** The kind of a contract, in its record. */
export enum ContractType {
  /** Also stands for every charge subject in the filter of receivables. */
  ALL = -1,
  RENTCONTRACT = 1,
  PROPERTYCONTRACT = 2,
  SALESCONTRACT = 4,
  VIRTUALCONTRACT = 6,
  BUSINESS = 7,
}

/** The catalogues that the list of contracts goes by. Their numbers differ from those in the record. */
export enum MainContractType {
  RENTCONTRACT = 1,
  PROPERTYCONTRACT = 2,
  SALESCONTRACT = 3,
  VIRTUALCONTRACT = 4,
}

export const mainContractTypeOptions = [
  { label: '租赁合同', value: MainContractType.RENTCONTRACT },
  { label: '销售合同', value: MainContractType.SALESCONTRACT },
  { label: '挂靠合同', value: MainContractType.VIRTUALCONTRACT },
  { label: '物业合同', value: MainContractType.PROPERTYCONTRACT },
];

export enum ContractStatus {
  RUNNING = 1,
  WAITTING = 0,
  BACK = -1,
  MEMORY = -2,
  CHECKOUT = 101,
  RELET = -5,
  DISCONTINUE = -50,
  FINISH = -60,
  SURRENDER = 100,
}

const { RENTCONTRACT, PROPERTYCONTRACT, SALESCONTRACT, VIRTUALCONTRACT } = MainContractType;
const everyCatalogue = [RENTCONTRACT, VIRTUALCONTRACT, SALESCONTRACT, PROPERTYCONTRACT];

/** The statuses that a list can be narrowed to, and the catalogues in which each occurs. */
export const contractSubStatusOptions = [
  { value: '1', label: '执行中', catalogues: everyCatalogue },
  { value: '101', label: '退房中', catalogues: [RENTCONTRACT, PROPERTYCONTRACT] },
  { value: '0', label: '待确认', catalogues: everyCatalogue },
  { value: '-1', label: '已退回', catalogues: everyCatalogue },
  { value: '-2', label: '暂存', catalogues: everyCatalogue },
  { value: '-5', label: '已续租', catalogues: [RENTCONTRACT, VIRTUALCONTRACT, PROPERTYCONTRACT] },
  { value: '100', label: '已退租', catalogues: [RENTCONTRACT, PROPERTYCONTRACT] },
  { value: '-50', label: '合同终止', catalogues: [VIRTUALCONTRACT, SALESCONTRACT] },
  { value: '-60', label: '履行完成', catalogues: [SALESCONTRACT] },
];

/** How far a contract has come. `All` can't be told from `Sign`. */
export enum ContractStage {
  Sign = 0,
  Running = 1,
  History = -100,
  Due = -60,
  All = Sign,
}

/** In the order of the tabs. */
export const contractStageLabels = ['即将到期', '执行中', '签约', '历史'];

const stageClasses: Record<number, string | undefined> = {
  [ContractStage.Sign]: 'back-3',
  [ContractStage.Running]: 'back-0',
  [ContractStage.History]: 'back-2',
  [ContractStage.Due]: 'back-1',
};

export const contractStageClass = (stage: ContractStage): string | undefined => stageClasses[stage];

export enum SurrenderStatus {
  Create = 0,
  Settle = 1,
  Finish = 999,
}

/** How the rent of a business contract is worked out. */
export enum CalculationMode {
  Rent = 1,
  FlowRent = 2,
  Royalty = 3,
  RoyaltyRent = 4,
}

export const calculationModeOptions = [
  { value: CalculationMode.Rent, label: '固定租金', tag: '' },
  { value: CalculationMode.FlowRent, label: '固定租金或流水租金(两者取高)', tag: '流水租金' },
  { value: CalculationMode.Royalty, label: '固定租金+超额提成', tag: '超额提成' },
  { value: CalculationMode.RoyaltyRent, label: '流水租金(无固定租金)', tag: '无固定租金' },
];

const modeOption = (mode?: CalculationMode) => calculationModeOptions.find(({ value }) => value === mode);
export const calculationModeText = (mode?: CalculationMode): string => modeOption(mode)?.label ?? '';
export const calculationModeTag = (mode?: CalculationMode): string => modeOption(mode)?.tag ?? '';

/** Months that are paid, or deposited, at once. */
export enum PayMonth {
  AllPeriod = 365,
  NoMonth = 0,
  OneMonth = 1,
  TwoMonth = 2,
  Quarter = 3,
  HalfYear = 6,
  Year = 12,
}

export enum DayPriceType {
  yuanDay = 1,
  yuanMonth = 2,
  yuanDayArea = 3,
  yuanMonthArea = 4,
  yuanArea = 10,
  yuanRoom = 11,
  yuanQuarter = 21,
  yuanYear = 23,
  yuanQuarterArea = 24,
  yuanYearArea = 26,
  yuanDailyArea = 27,
  yuanDaily = 28,
  yuan = 29,
}

const priceUnits: Record<number, string | undefined> = {
  [DayPriceType.yuanDay]: '元/天',
  [DayPriceType.yuanMonth]: '元/月',
  [DayPriceType.yuanDayArea]: '元/天/㎡',
  [DayPriceType.yuanMonthArea]: '元/月/㎡',
  [DayPriceType.yuanArea]: '元/㎡',
  [DayPriceType.yuanRoom]: '元/间',
  [DayPriceType.yuanQuarter]: '元/季',
  [DayPriceType.yuanYear]: '元/年',
  [DayPriceType.yuanQuarterArea]: '元/季/㎡',
  [DayPriceType.yuanYearArea]: '元/年/㎡',
  [DayPriceType.yuanDailyArea]: '元/按天/㎡',
  [DayPriceType.yuanDaily]: '元/按天',
};

export const priceUnitText = (unit: DayPriceType, type: ContractType): string =>
  (type !== ContractType.VIRTUALCONTRACT && priceUnits[unit]) || '元';

/** 202607 as "2026年07月". */
export function formatChargingMonth(month?: number | null): string {
  const text = month ? String(month) : '';
  return text && `${text.slice(0, 4)}年${text.slice(4)}月`;
}

export interface Contract {
  ID: number;
  ContractNo: string;
  ContractType: ContractType;
  SubStatus: ContractStatus;
  CustomerName: string;
  RoomFullNames: string;
  StartDate?: string;
  EndDate?: string;
  /** Months; see `PayMonth`. */
  DepositMonth?: number;
  PayMonth?: number;
  /** Business contracts: the rent mode, the guaranteed sales and the deposit. */
  CalculationMode?: CalculationMode;
  SalesAmount?: number;
  RentDepositAmount?: number;
  /** Names joined with ",". */
  Tags?: string;
  Remarks?: string;
  Operator?: string;
  ParkID?: number | string;
}

export interface ContractListItem {
  Contract: Contract;
  /** Sales contracts: what is to be paid next. */
  Receviable?: { ChargingMonth?: number; FeeDeadlineDate?: string };
  /** Left before the contract ends; below zero when it has. */
  Days?: number;
}

/** A room, or a unit inside one, that a contract occupies. */
export interface RoomOccupy {
  ID: number;
  RoomID: number;
  BuildingID: number;
  BuildingName: string;
  ProjectName: string;
  RoomName: string;
  /** Above 1 for a unit inside a parent room. */
  RoomTypeID: number;
  ParentRoomID?: number;
  ParentRoomName?: string;
  /** Square metres. */
  ChargingArea?: number;
}

export interface ContractPeriod {
  Period?: {
    StartDate?: string;
    EndDate?: string;
    DayPrice?: number;
    DayPriceType?: DayPriceType;
    SubjectName?: string;
  };
  Rooms?: { RoomID: number; RoomOccupyID: number }[];
  /** Set by the client. */
  RoomFullName?: string;
}

export interface ContractSubject {
  Subject?: { SubjectName: string; SettlementMode?: number };
  Periods?: ContractPeriod[];
}

/** The unit price of one room of a sales contract. */
export interface ContractReceivable {
  ReceivableID: number;
  RoomID: number;
  DayPrice?: number;
  DayPriceType?: DayPriceType;
}

export interface ContractSalesRate {
  /** Absent where one rate is that of all sales. */
  ProductName?: string;
  /** Percent. */
  DeductionRate?: number;
  MinSalesAmount?: number;
  MaxSalesAmount?: number;
}

export interface ContractDetail {
  Contract: Contract;
  Receivables?: ReceivableItem[];
  OneReceivables?: ReceivableItem[];
  OtherReceivables?: ReceivableItem[];
  Subjects?: ContractSubject[];
  ContractReceivables?: ContractReceivable[];
  RoomOccupys?: RoomOccupy[];
  Contacts?: {
    ContactName?: string;
    Mobile?: string;
    Email?: string;
    CertificateNo?: string;
    CertificateAddress?: string;
  };
  InvoiceCustomerData?: {
    InvoiceType?: string;
    Title?: string;
    TaxNo?: string;
    Tel?: string;
    BankName?: string;
    BankNo?: string;
    Address?: string;
  };
  ContractSalesRates?: ContractSalesRate[];
  HistoryContracts?: Pick<Contract, 'ID' | 'ContractNo' | 'StartDate' | 'EndDate'>[];
  ContractProcessLogs?: { ProcessTime?: string; InputTime?: string; Description?: string }[];
  EarnestAccount?: number;
  TotalAmount?: number;
  PayedAmount?: number;
  /** Percent. */
  PayedRate?: number;
}

export interface SurrenderForm {
  CustomerName: string;
  Status: SurrenderStatus;
  /** The rooms given back. */
  RoomFullNames: string;
  IsWholeQuit?: boolean;
  QuitDate?: string;
  QuitReasonTypeDesc?: string;
  SettlementAmount?: number;
  CustomerTitle?: string;
  TaxNo?: string;
  CustomerAddress?: string;
  BankName?: string;
  BankNo?: string;
  Remarks?: string;
}

export interface SurrenderSettlement {
  Form: SurrenderForm;
  BillingList?: { Billing: Billing }[];
  Contract?: { Contract: Contract };
}

/** A tab over the list of contracts. */
export interface ContractStageCount {
  ID: ContractStage;
  CatalogueName: string;
  Count: number | string;
}

export interface PayMonthOption {
  Value: number | string;
  Description: string;
}

export interface BusinessConfig {
  /** Subjects may have pay cycles of their own. */
  IsSetDifferentPayMonth?: boolean;
}
