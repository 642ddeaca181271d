/*
 * Works out what contracts owe and have paid, from their terms and today's date. Terms become
 * charges by subject and pay cycle, or by batch; `receivables` then takes older charges as paid
 * and leaves the latest due ones open, as many as the terms say. Status, sums and arrivals are
 * derived from these rows on each call and not stored, so a changed row shows up the next time
 * they are asked for. Dates are compared as text, which works because year, month and day stand in
 * that order.
 */
import { ContractStatus, ContractType, DayPriceType, PayMonth } from '../../../src/api/contracts/records.ts';
import {
  type BillingDetail,
  PaymentStatus,
  type Receivable,
  type ReceivableItem,
} from '../../../src/api/fees/records.ts';
import { type ContractTerms, daysAfter, daysIn, monthsAfter, type StoredContract } from './contracts.ts';
import { firm } from './places.ts';
import { inDays } from './times.ts';

/**
 * The status is left out because it depends on today's date; `statusOf` derives it when it is
 * needed.
 */
export interface StoredReceivable extends Omit<Receivable, 'PaymentStatus'> {
  ContractID: number;
  CustomerID: number;
  /** When the payment arrived that settled it, or part of it. */
  BillingDate?: string;
  /** Paid once, and for no period. */
  IsOnce?: boolean;
}

/**
 * A charge before it is known whether it has been paid: `amount` is not yet rounded, and `due`
 * later becomes the deadline.
 */
type Charge = Pick<StoredReceivable, 'SubjectName' | 'SubjectCode'> &
  Partial<StoredReceivable> & { amount: number; due: string };

const subjectCodes: Record<string, string> = {
  租金: '101',
  物业费: '102',
  租赁保证金: '105',
  挂靠费: '106',
  购房款: '201',
};

const subject = (SubjectName: string) => ({ SubjectName, SubjectCode: subjectCodes[SubjectName] });
/**
 * The result is still in yuan, rounded to two decimals: 0.1 + 0.2 gives 0.3 instead of
 * 0.30000000000000004.
 */
const inCents = (amount: number) => Math.round(amount * 100) / 100;

/** What one subject comes to from one day to another, both included. */
function priceOf(terms: ContractTerms, place: number, start: string, end: string): number {
  // The last period holds the price that counts; where there are several, the first is the free
  // one.
  const { DayPrice = 0, DayPriceType: unit } = terms.Subjects[place].Periods!.at(-1)!.Period!;
  const { StartDate: free, EndDate: freeEnd } = terms.Subjects[place].Periods![0].Period!;
  // Free days are taken off just once, from the charge that starts on the first day of the free
  // period.
  const isFree = terms.Subjects[place].Periods!.length > 1 && start === free;
  const days = daysIn(start, end) - (isFree ? daysIn(free!, freeEnd!) : 0);
  if (unit === DayPriceType.yuanDayArea) return DayPrice * terms.area * days;
  // Turns days into whole months: 90, 91 and 92 days each give 3. With 30 free days, 90 becomes 60
  // and gives 2.
  const months = Math.round(days / 30.4);
  return DayPrice * months * (unit === DayPriceType.yuanMonthArea ? terms.area : 1);
}

/** By subject, one charge a pay cycle. */
function periodic({ StartDate, EndDate, PayMonth: cycle }: StoredContract, terms: ContractTerms): Charge[] {
  return terms.Subjects.flatMap(({ Subject }, place) => {
    const charges: Charge[] = [];
    // A contract from 2026-01-01 to 2026-12-31 with a cycle of 3 gets charges starting in January,
    // April, July and October, the first ending on 2026-03-31.
    for (let start = StartDate!, count = 1; start < EndDate!; count++) {
      // Counted from the contract's start each time and not from the previous charge, so a shift
      // at the end of a short month isn't carried on. For the whole period, `next` lies one day
      // past the end, which leaves a single charge.
      const next =
        cycle === PayMonth.AllPeriod ? daysAfter(EndDate!, 1) : monthsAfter(StartDate!, count * cycle!);
      // The last charge is cut off at the end of the contract when its cycle would run beyond it.
      const end = daysAfter(next, -1) < EndDate! ? daysAfter(next, -1) : EndDate!;
      const amount = priceOf(terms, place, start, end);
      // "2026-01-01" becomes the number 202601.
      const ChargingMonth = Number(start.slice(0, 7).replace('-', ''));
      charges.push({
        ...subject(Subject!.SubjectName),
        StartDate: start,
        EndDate: end,
        ChargingMonth,
        amount,
        due: start,
      });
      start = next;
    }
    return charges;
  });
}

function chargesOf(contract: StoredContract, terms: ContractTerms): Charge[] {
  // Purchases are paid in batches instead of periods; `ChargingMonth` then holds the batch's
  // place, from 1, and no calendar month.
  if (terms.batches) {
    return terms.batches.map(({ amount, due }, index) => ({
      ...subject('购房款'),
      ChargingMonth: index + 1,
      amount,
      due,
    }));
  }
  const charges = periodic(contract, terms);
  // Taken from the first charge of the first subject: 18000 for a cycle of 3 is 6000 a month. A
  // charge for the whole period is divided by 24.
  const monthly =
    charges[0] && charges[0].amount / (contract.PayMonth === PayMonth.AllPeriod ? 24 : contract.PayMonth!);
  if (contract.ContractType !== ContractType.RENTCONTRACT) return charges;
  const due = contract.StartDate!;
  // The deposit is three months' worth, due on the first day. `IsOnce` keeps it out of the open
  // charges in `receivables`, so it counts as paid once that day has passed.
  return [...charges, { ...subject('租赁保证金'), amount: monthly * 3, due, IsOnce: true }];
}

const unsigned: ContractStatus[] = [ContractStatus.WAITTING, ContractStatus.BACK, ContractStatus.MEMORY];

/**
 * All that is owed and has been, by contract, subject and period. Sums, groups, arrears, arrivals, bills and invoices
 * are worked out from it, so they agree.
 */
export const receivables = (
  contracts: StoredContract[],
  terms: Map<number, ContractTerms>,
): StoredReceivable[] => {
  const today = inDays(0);
  const rows = contracts
    .filter(({ SubStatus }) => !unsigned.includes(SubStatus))
    .flatMap(contract => {
      const own = terms.get(contract.ID)!;
      const charges = chargesOf(contract, own);
      // Newest first, so that the slice below picks the most recent dues.
      const past = charges
        .filter(({ due, IsOnce }) => due < today && !IsOnce)
        .sort((a, b) => b.due.localeCompare(a.due));
      const open = past.slice(0, own.unpaid);
      return charges.map(({ amount, due, ...charge }): Omit<StoredReceivable, 'ID'> => {
        const place = open.findIndex(held => held.due === due && held.SubjectName === charge.SubjectName);
        // With three unpaid, the two newest have received nothing and the oldest of them half. A
        // single open charge has place 0 and stays wholly unpaid. What is due today or later has
        // received nothing, and older charges are paid in full.
        const paidPart = due >= today ? 0 : place < 0 ? 1 : place && place === open.length - 1 ? 0.5 : 0;
        const EstimateReceivable = inCents(amount);
        // A payment is dated two days before its deadline; where nothing was paid there is no
        // date, and `arrivals` skips the row.
        const paid = inCents(amount * paidPart);
        return {
          ...charge,
          ContractID: contract.ID,
          CustomerID: contract.CustomerID,
          FeeDeadlineDate: due,
          EstimateReceivable,
          ActualReceivable: EstimateReceivable,
          ActualAccount: paid,
          InvoiceAccount: paid,
          BillingDate: paid ? daysAfter(due, -2) : undefined,
        };
      });
    });
  // Numbered after flattening, so an ID depends on the order of the contracts and on how many
  // charges come before.
  return rows.map((row, index) => ({ ID: 670_001 + index, ...row }));
};

/** What is due today can still be paid in time. */
export function statusOf({
  EstimateReceivable = 0,
  ActualAccount = 0,
  FeeDeadlineDate = '',
}: StoredReceivable) {
  // Payment is checked before the date, so a row that was settled late is no longer in arrears,
  // and a row of 0 counts as paid.
  if (ActualAccount >= EstimateReceivable) return PaymentStatus.Paymented;
  return FeeDeadlineDate < inDays(0) ? PaymentStatus.Arrears : PaymentStatus.Paymenting;
}

/** As the server answers it. */
export const asReceivable = (stored: StoredReceivable): ReceivableItem => {
  // Takes out the fields that serve lookups here; `BillingDate` goes beside the receivable and not
  // into it.
  const { ContractID: _, CustomerID: __, IsOnce: ___, BillingDate, ...receivable } = stored;
  return { Receivable: { ...receivable, PaymentStatus: statusOf(stored) }, BillingDate };
};

/**
 * Missing amounts count as 0, and rounding happens once, after adding.
 */
export const sumOf = (
  rows: StoredReceivable[],
  field: 'ActualReceivable' | 'ActualAccount' | 'InvoiceAccount',
) => inCents(rows.reduce((sum, row) => sum + (row[field] ?? 0), 0));

/** What has been billed so far: contracts know beforehand what is to come. */
export const billed = (rows: StoredReceivable[]) => {
  const today = inDays(0);
  return rows.filter(({ FeeDeadlineDate = '' }) => FeeDeadlineDate <= today);
};

/**
 * Takes the rows as they come, future ones included; to leave those out, pass them through
 * `billed` first.
 */
export const owedOf = (rows: StoredReceivable[]) =>
  inCents(sumOf(rows, 'ActualReceivable') - sumOf(rows, 'ActualAccount'));

/** What has become due so far: the rest of it is what is owed. */
export function totalsOf(rows: StoredReceivable[]) {
  // Keeps what is settled or in arrears. An unpaid row due today is left out here, though `billed`
  // includes it.
  const due = rows.filter(row => statusOf(row) !== PaymentStatus.Paymenting);
  return {
    TotalActualReceivable: sumOf(due, 'ActualReceivable'),
    TotalActualAccount: sumOf(due, 'ActualAccount'),
    TotalInvoiceAmount: sumOf(due, 'InvoiceAccount'),
  };
}

export interface Arrival extends BillingDetail {
  ContractID: number;
  CustomerID: number;
}

/** The payments that have arrived: one for all that a contract has settled on a day. */
export function arrivals(rows: StoredReceivable[], contracts: StoredContract[]): Arrival[] {
  const paid = new Map<string, StoredReceivable[]>();
  for (const row of rows.filter(({ BillingDate }) => BillingDate)) {
    // Contract and day form the key, so rent and property fee settled on the same day end up in
    // one payment.
    const key = `${row.ContractID} ${row.BillingDate}`;
    paid.set(key, [...(paid.get(key) ?? []), row]);
  }
  // A Map keeps the order of insertion, so payments follow the rows. Places 0, 3, 6 and so on are
  // paid by cheque, the others by transfer.
  return [...paid.values()].map((settled, index): Arrival => {
    // The rows of a group share contract and day, so the first speaks for them.
    const { ContractID, CustomerID, BillingDate } = settled[0];
    const { CustomerName, RoomFullNames, ContractNo } = contracts.find(({ ID }) => ID === ContractID)!;
    return {
      ContractID,
      CustomerID,
      Billing: {
        ID: 680_001 + index,
        PaymentMethodDesc: index % 3 ? '银行转账' : '支票',
        CustomerName,
        RoomFullNames,
        BillingAmount: sumOf(settled, 'ActualAccount'),
        BillingDate,
        ChargeUnit: firm,
      },
      ReceivableProcessList: settled.map(row => ({
        ReceivableBindTableTitle: ContractNo,
        SubjectName: row.SubjectName,
        StartDate: row.StartDate,
        EndDate: row.EndDate,
        ActualReceivable: row.ActualReceivable ?? 0,
        ActualAccount: row.ActualAccount ?? 0,
        Amount: row.ActualAccount ?? 0,
      })),
    };
  });
}
