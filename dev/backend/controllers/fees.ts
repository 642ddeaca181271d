/*
 * Answers the requests about bills: which contracts are in arrears, what chosen customers owe and
 * have paid, and single payments that have arrived. Handlers filter the stored receivables, group
 * them where needed and add them up with the helpers of the data module, without changing what is
 * stored. arrears feeds both the list and its summary, and receivablesOf feeds totals, subject
 * groups and years, so each family of answers rests on the same rows.
 */
import {
  type ArrearsCustomerItem,
  type ArrearsSummary,
  type ChargeSubjectGroup,
  type CustomerSelectItem,
  PaymentStatus,
  type ReceivableTotals,
} from '../../../src/api/fees/records.ts';
import { daysUntil } from '../../../src/framework/utils/dates.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import {
  arrivals,
  asReceivable,
  billed,
  owedOf,
  type StoredReceivable,
  statusOf,
  sumOf,
  totalsOf,
} from '../data/receivables.ts';
import { asked, askedAll, found, paged } from '../lists.ts';

/**
 * Returns pairs of key and rows, in the order in which the keys first appear, because a Map keeps
 * that order. Rows with keys A, B, A give A with the first and third row, then B with the second.
 * Callers build on this order.
 */
const groupBy = <K>(rows: StoredReceivable[], keyOf: (row: StoredReceivable) => K) => {
  const groups = new Map<K, StoredReceivable[]>();
  for (const row of rows) groups.set(keyOf(row), [...(groups.get(keyOf(row)) ?? []), row]);
  return [...groups];
};

/** By contract, those that have waited longest first. */
function arrears({ data, query }: Call): ArrearsCustomerItem[] {
  // An empty status means arrears too, hence || and not ??. Statuses and IDs are compared as text,
  // as they come from the query.
  const status = asked(query, 'PaymentStatus') || String(PaymentStatus.Arrears);
  const customer = asked(query, 'CustomerID');
  const rows = data.receivables.filter(
    row => String(statusOf(row)) === status && (!customer || String(row.CustomerID) === customer),
  );
  // A customer with two contracts gets two entries. Days follows the oldest debt: daysUntil values
  // of -10 and -40 give 40.
  return groupBy(rows, ({ ContractID }) => ContractID)
    .map(([ContractID, owed]) => {
      // Each receivable must belong to a stored contract, otherwise reading its fields throws.
      const contract = data.contracts.find(({ ID }) => ID === ContractID)!;
      return {
        CustomerID: contract.CustomerID,
        ContractID,
        CustomerName: contract.CustomerName,
        Days: Math.max(...owed.map(({ FeeDeadlineDate }) => -daysUntil(FeeDeadlineDate))),
        RoomFullNames: contract.RoomFullNames,
        TotalArrearsAmount: owedOf(owed),
      };
    })
    .sort((a, b) => b.Days - a.Days);
}

function arrearsSummary(call: Call): ArrearsSummary {
  const rows = arrears(call);
  const total = rows.reduce((sum, { TotalArrearsAmount }) => sum + TotalArrearsAmount, 0);
  // The Set counts a customer with several contracts once. The sum is rounded to two places
  // because adding fractions drifts: 0.1 + 0.2 gives 0.30000000000000004.
  return {
    CustomerCount: new Set(rows.map(({ CustomerID }) => CustomerID)).size,
    TotalArrearsAmount: Math.round(total * 100) / 100,
  };
}

/** What a customer owes and has paid. A list that is missing or empty stands for all. */
function receivablesOf({ data }: Call, valuesOf: (name: string) => string[]): StoredReceivable[] {
  const customers = valuesOf('CustomerID');
  if (!customers.length) throw new Refusal('请选择客户');
  // Builds the test for one field. The wanted values are read once, not for each row, and compared
  // as text.
  const wanted = (name: string, valueOf: (row: StoredReceivable) => number) => {
    const values = valuesOf(name);
    return (row: StoredReceivable) => !values.length || values.includes(String(valueOf(row)));
  };
  // The date that places a row in a year and month; rows without StartDate use their deadline. It
  // is cut as text, so '2026-03-15' gives 2026 and 3, and a month is asked for as 3, not 03.
  const start = ({ StartDate, FeeDeadlineDate }: StoredReceivable) => (StartDate ?? FeeDeadlineDate)!;
  const filters = [
    wanted('CustomerID', ({ CustomerID }) => CustomerID),
    wanted('PaymentStatusList', statusOf),
    wanted('StartYears', row => Number(start(row).slice(0, 4))),
    wanted('StartMonths', row => Number(start(row).slice(5, 7))),
    wanted('BindTableIDList', ({ ContractID }) => ContractID),
  ];
  // filter makes a new array, so sorting leaves the stored order alone. The latest date comes
  // first.
  return billed(data.receivables)
    .filter(row => filters.every(fits => fits(row)))
    .sort((a, b) => start(b).localeCompare(start(a)));
}

const inBody =
  ({ body }: Call) =>
  (name: string): string[] =>
    [body[name] ?? []].flat().map(String);

/**
 * Subjects appear in the order of their latest row, since the rows arrive sorted.
 */
const subjectGroups = (call: Call): ChargeSubjectGroup[] =>
  groupBy(receivablesOf(call, inBody(call)), ({ SubjectName }) => SubjectName).map(([SubjectName, rows]) => ({
    SubjectName,
    TotalActualAmount: sumOf(rows, 'ActualReceivable'),
    Receivables: rows.map(asReceivable),
  }));

const totals = (call: Call): ReceivableTotals =>
  totalsOf(receivablesOf(call, name => askedAll(call.query, name)));

/**
 * The key is cut from the same date by which the rows are sorted, so the years come out latest
 * first and without repeats.
 */
const startYears = (call: Call) =>
  groupBy(receivablesOf(call, inBody(call)), ({ StartDate, FeeDeadlineDate }) =>
    Number((StartDate ?? FeeDeadlineDate)!.slice(0, 4)),
  ).map(([Year]) => ({ Year }));

const customers = ({ data, query }: Call): CustomerSelectItem[] =>
  found(data.tenants, query, { search: { key: ['CustomerName'] } }).map(({ ID, CustomerName }) => ({
    CustomerID: ID,
    CustomerName,
    CustomerFullName: CustomerName,
  }));

export const fees: Controllers = {
  'Bill/Bill': {
    'GET GetReceivableSumCustomerList': call => paged(arrears(call), call.query),
    'GET GetSumReceivableSumCustomer': arrearsSummary,
    'GET GetCustomerSelect': call => paged(customers(call), call.query),
  },
  'Bill/Billing': {
    'GET GetBill': ({ data, id }) => {
      const arrival = arrivals(data.receivables, data.contracts).find(
        ({ Billing }) => Billing.ID === Number(id),
      );
      if (!arrival) throw new Refusal('到账记录不存在');
      const { Billing, ReceivableProcessList } = arrival;
      // Only these two parts are sent, whatever else an arrival holds.
      return { Billing, ReceivableProcessList };
    },
  },
  'Bill/Receivable': {
    'GET GetSum': totals,
    'POST GetChargeSubjectReceivables': subjectGroups,
    'POST GetReceivableStartYears': startYears,
  },
};
