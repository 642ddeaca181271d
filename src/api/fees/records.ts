import type { Id } from '@/framework/http/HttpService';

export enum PaymentStatus {
  Paymented = 999,
  Paymenting = 0,
  Arrears = -1,
}

const paymentLooks: Record<number, { text: string; className: string } | undefined> = {
  [PaymentStatus.Paymented]: { text: '已缴清', className: 'orderstatus6' },
  [PaymentStatus.Paymenting]: { text: '未缴清', className: 'orderstatus4' },
  [PaymentStatus.Arrears]: { text: '欠费', className: 'late' },
};

export const paymentStatusText = (status?: number): string => paymentLooks[status ?? Number.NaN]?.text ?? '';

/** The status label of a receivable, as data. */
export const paymentStatusLook = (status?: number) => paymentLooks[status ?? Number.NaN];

/** What the drawer of fees offers; null stands for all. */
export const paymentStatusOptions = [
  { label: '全部', value: null },
  { label: '未缴清', value: PaymentStatus.Paymenting },
  { label: '已欠费', value: PaymentStatus.Arrears },
  { label: '已缴清', value: PaymentStatus.Paymented },
];

export const startMonthOptions = [
  { label: '全部', value: null },
  ...Array.from({ length: 12 }, (_, index) => ({ label: `${index + 1}月`, value: index + 1 })),
];

/** What a contract makes a customer owe: one charge subject in one period. Amounts are in yuan. */
export interface Receivable {
  ID: number;
  SubjectName: string;
  SubjectCode: string;
  /** One-off receivables have no period. */
  StartDate?: string;
  EndDate?: string;
  /** 202607 for July 2026; the number of the batch for what is paid in batches. */
  ChargingMonth?: number;
  FeeDeadlineDate?: string;
  EstimateReceivable?: number;
  ActualReceivable?: number;
  ActualAccount?: number;
  InvoiceAccount?: number;
  PaymentStatus: PaymentStatus;
}

export interface ReceivableItem {
  Receivable: Receivable;
  /** When the payment arrived that settled it. */
  BillingDate?: string;
}

export interface ChargeSubjectGroup {
  SubjectName: string;
  TotalActualAmount: number;
  Receivables: ReceivableItem[];
}

/** Sums over nothing are absent. */
export interface ReceivableTotals {
  TotalActualReceivable?: number;
  TotalActualAccount?: number;
  TotalInvoiceAmount?: number;
}

/** A list that is empty or null stands for all. */
export interface ReceivableFilter {
  CustomerID: Id;
  PaymentStatusList?: readonly PaymentStatus[] | null;
  StartYears?: readonly number[] | null;
  StartMonths?: readonly number[] | null;
  BindTableIDList?: readonly number[] | null;
}

export interface ArrearsCustomerItem {
  CustomerID: number;
  ContractID: number;
  CustomerName: string;
  /** How long something has been owed. */
  Days: number;
  RoomFullNames: string;
  TotalArrearsAmount: number;
}

export interface ArrearsSummary {
  CustomerCount?: number;
  TotalArrearsAmount?: number;
}

export interface CustomerSelectItem {
  CustomerID: number;
  CustomerName: string;
  CustomerFullName: string;
}

/** A payment that has arrived. */
export interface Billing {
  ID: number;
  PaymentMethodDesc?: string;
  CustomerName?: string;
  RoomFullNames?: string;
  BillingAmount?: number;
  BillingDate?: string;
  ChargeUnit?: string;
  BillingCategory?: string;
  VoucherNo?: string;
  Remark?: string;
}

/** What a payment has settled of one receivable. */
export interface ReceivableProcess {
  ReceivableBindTableTitle: string;
  SubjectName: string;
  StartDate?: string;
  EndDate?: string;
  ActualReceivable?: number;
  ActualAccount?: number;
  Amount?: number;
}

export interface BillingDetail {
  Billing: Billing;
  ReceivableProcessList: ReceivableProcess[];
}
