/*
 * Answers requests about customers: the paged list, the profile and the many lists and figures of
 * a customer's dashboard. A handler first finds the customer, either by the call's id or by the
 * CustomerID in the query, and then reads the rest from that customer's record or from
 * receivables, contracts, contacts and visits. Bills, invoices and incoming payments are not
 * looked up as records of their own but derived from receivables on each request. The dashboard's
 * counts reuse the functions that build the lists, so both agree. Nothing here changes the stored
 * data.
 */
import {
  type BillingGroup,
  BillPaymentStatus,
  type CompanyCustomer,
  type CustomerProfile,
  type CustomerRecord,
  CustomerType,
  HrCompositionType,
  InvoiceStatus,
  InvoiceType,
} from '../../../src/api/customers/records.ts';
import { PaymentStatus } from '../../../src/api/fees/records.ts';
import { daysUntil } from '../../../src/framework/utils/dates.ts';
import { type Call, type Controllers, type Handler, Refusal } from '../backend.ts';
import { type CustomerFile, customerMarks, isServedBy, parkStatusOf } from '../data/customers.ts';
import { arrivals, billed, owedOf, type StoredReceivable, statusOf, totalsOf } from '../data/receivables.ts';
import { visitsTo } from '../data/visits.ts';
import { asked, found, paged, requireRow } from '../lists.ts';

/**
 * The message for a customer that is not found, shared by the lookups below.
 */
const nameOf = '客户不存在';
/**
 * Takes the customer from the call's own id, whereas askedFor reads CustomerID from the query.
 * Which one a handler needs depends on how its route is called.
 */
const fileOf = ({ data, id }: Call): CustomerFile => requireRow(data.customers, id, nameOf);
const askedFor = (call: Call): CustomerFile =>
  requireRow(call.data.customers, asked(call.query, 'CustomerID'), nameOf);

/** With the first park that the customer came to. */
const rowOf = ({ data }: Call, customer: CustomerFile): CompanyCustomer => {
  const { ID, CustomerName, CustomerType: type, IndustryCategory, Settleds } = customer;
  // Takes the first visit that visitsTo lists, and stays undefined for a customer without visits.
  // Settled is likewise undefined for one who has come to no park.
  const LastVisitDate = visitsTo(data.projects, ID)[0]?.VisitDate;
  const SubStatus = parkStatusOf(customer);
  return {
    TQCustomer: { ID, CustomerName, CustomerType: type, LastVisitDate, IndustryCategory },
    Settled: Settleds[0] && { MerchantDate: Settleds[0].MerchantDate, SubStatus },
  };
};

function listed(call: Call): CompanyCustomer[] {
  const { data, query, user } = call;
  const mark = asked(query, 'IdentifyingValue');
  const status = asked(query, 'CustomerSubStatus');
  const isOwn = asked(query, 'IsSelf') === 'true';
  const industry = asked(query, 'IndustryCategoryValue');
  // found handles the fields that can be compared directly with the query. The conditions below
  // need more: the status is derived by parkStatusOf, and a mark has only to be contained in
  // Identifying.
  const wanted = found(data.customers, query, {
    search: { key: ['CustomerName'] },
    same: ['CustomerType', 'IsVirtualRegister'],
  });
  return wanted
    .filter(
      customer =>
        customer.Identifying.includes(mark) &&
        (!industry || industry === customer.IndustryCategory) &&
        (!status || String(parkStatusOf(customer)) === status) &&
        (!isOwn || isServedBy(customer, user.RealName)),
    )
    .map(customer => rowOf(call, customer));
}

/** How many rows of the user's own list bear a mark. */
function markCounts(call: Call) {
  const { data, user } = call;
  // Counts within the customers served by this user, whatever filters the list has. A customer
  // with two marks is counted under both.
  const own = data.customers.filter(customer => isServedBy(customer, user.RealName));
  return [...customerMarks, '上市企业'].map(TagName => ({
    TagName,
    TagValue: TagName,
    Count: own.filter(({ Identifying }) => Identifying.includes(TagName)).length,
  }));
}

/**
 * A contact can belong to rows of different tables, so its BindTableID means a customer only
 * together with the table's name.
 */
const personsOf = ({ data }: Call, { ID }: CustomerFile) =>
  data.contacts.filter(
    ({ BindTableName, BindTableID }) => BindTableName === 'TQCustomer' && BindTableID === ID,
  );

function profile(call: Call, customer: CustomerFile): CustomerProfile {
  const { ID, CustomerName, Address, Identifying, Settleds, Company, relations } = customer;
  // Undefined for a customer who has come to no park; the park fields below are then undefined as
  // well and the profile is still returned.
  const [first] = Settleds;
  // Relations are stored as bare names. The CustomerID put beside each is that of this customer,
  // not of the related one.
  return {
    CustomerName,
    Customer: {
      ID,
      CustomerName,
      Address,
      Identifying,
      ParkName: first?.ParkName,
      ParkProjectName: first?.ParkProjectName,
      AddrDisttictFull: '浙江省杭州市滨江区',
    },
    Company,
    Settleds,
    Personals: personsOf(call, customer),
    CustomerRelations: relations.map(RelationCustomerName => ({
      CustomerID: ID,
      ParkID: first?.ParkID,
      RelationCustomerName,
    })),
  };
}

/** The type of contact person that stands for a main member. */
const mainMember = '45';

function people(call: Call): unknown[] {
  const { data, query } = call;
  // The values are not used at this point; BindTableName takes effect only through found at the
  // end.
  for (const name of ['IsValid', 'BindTableName']) asked(query, name);
  const customer = requireRow(data.customers, asked(query, 'BindTableID'), nameOf);
  // Main members are kept on the customer, not among the contacts. For any other type the
  // customer's contacts are returned without being narrowed by that type.
  if (asked(query, 'PersonalType') === mainMember) return customer.members;
  return found(data.contacts, query, { same: ['BindTableName', 'BindTableID'] });
}

/** The newest first. */
const receivablesOf = ({ data }: Call, { ID }: CustomerFile): StoredReceivable[] =>
  billed(data.receivables)
    .filter(({ CustomerID }) => CustomerID === ID)
    .sort((one, other) => other.FeeDeadlineDate!.localeCompare(one.FeeDeadlineDate!));

/**
 * The status is compared as text because it comes from the query; without one, all contracts of
 * the customer are returned.
 */
const contractsOf = ({ data }: Call, { ID }: CustomerFile, status?: string) =>
  data.contracts.filter(
    ({ CustomerID, SubStatus }) => CustomerID === ID && (!status || String(SubStatus) === status),
  );

/**
 * Tests for the status Arrears itself, not merely for a receivable that is not fully paid.
 */
const owedBy = (call: Call, customer: CustomerFile) =>
  receivablesOf(call, customer).filter(row => statusOf(row) === PaymentStatus.Arrears);

function arrears(call: Call) {
  const customer = askedFor(call);
  asked(call.query, 'PaymentStatus');
  const all = receivablesOf(call, customer);
  // No receivables at all gives undefined, whereas a customer who has some but is not in arrears
  // gets the totals with 0 days.
  if (!all.length) return undefined;
  const owed = owedBy(call, customer);
  // Days is the longest delay: a deadline 12 days ago makes daysUntil -12, which counts as 12. The
  // leading 0 covers an empty list, for which Math.max would otherwise return -Infinity.
  return {
    ...totalsOf(all),
    Days: Math.max(0, ...owed.map(({ FeeDeadlineDate }) => -daysUntil(FeeDeadlineDate))),
    TotalArrearsAmount: owedOf(owed),
  };
}

/** Each receivable has its bill. */
const billsOf = (call: Call, customer: CustomerFile) =>
  receivablesOf(call, customer).map(row => ({
    Bill: {
      ID: row.ID + 20_000,
      BillNo: `ZD${row.ID}`,
      FeeDeadlineDate: row.FeeDeadlineDate,
      ActualReceivable: row.ActualReceivable,
      PaymentStatus:
        statusOf(row) === PaymentStatus.Paymented ? BillPaymentStatus.PAIED : BillPaymentStatus.Outstanding,
    },
    ArrearsDays: daysUntil(row.FeeDeadlineDate),
  }));

/** What has been paid has been invoiced. */
const invoicesOf = (call: Call, customer: CustomerFile) =>
  receivablesOf(call, customer)
    .filter(({ InvoiceAccount }) => InvoiceAccount)
    .map((row, place) => {
      const Amount = row.InvoiceAccount!;
      // ID and number are derived from the receivable, so they stay the same between requests:
      // receivable 105 becomes invoice 40105 with the number 3300105. Places 0, 3, 6 and so on are
      // plain invoices, the others special ones. The tax is 6 percent rounded to cents: 1234.56
      // gives 74.07.
      return {
        Invoice: {
          ID: row.ID + 40_000,
          InvoiceNo: `3300${row.ID}`,
          InvoiceType: place % 3 ? InvoiceType.SPECIALINVOICE : InvoiceType.PLAININVOICE,
          InvoiceDate: row.BillingDate,
          InvoiceAmount: Amount,
          InvoiceUnit: '澜湾物业服务有限公司',
          Title: customer.CustomerName,
          PaymentStatus: 999,
          ProcessStatus: InvoiceStatus.INVOICED,
        },
        IsBeRed: false,
        ReceivableProcessList: [
          {
            SubjectName: row.SubjectName,
            StartDate: row.StartDate,
            EndDate: row.EndDate,
            ActualReceivable: row.ActualReceivable,
            ActualAccount: row.ActualAccount,
            InvoiceAccount: Amount,
            TaxRate: 6,
            TaxAmount: Math.round(Amount * 6) / 100,
            Amount,
          },
        ],
      };
    });

/**
 * Payments under this subject are left out of the billings; the text must equal the SubjectName in
 * the data.
 */
const deposit = '租赁保证金';

function billings(call: Call, customer: CustomerFile): BillingGroup[] {
  const { data } = call;
  // Collects the payments by the rooms they are for. A Map keeps the order of insertion, so the
  // groups appear in the order in which their rooms first occur.
  const groups = new Map<string, NonNullable<BillingGroup['Billings']>>();
  for (const { CustomerID, Billing, ReceivableProcessList = [] } of arrivals(
    data.receivables,
    data.contracts,
  )) {
    // A payment that covers the deposit and something else keeps only the other parts; one that
    // covers nothing but the deposit disappears.
    const parts = ReceivableProcessList.filter(({ SubjectName }) => SubjectName !== deposit);
    if (CustomerID !== customer.ID || !parts.length) continue;
    const rooms = Billing.RoomFullNames ?? '';
    const row = { Billing: { ...Billing, ID: Billing.ID }, ReceivableProcessList: parts };
    // Each row is put in front of the earlier ones, so within a group the order of arrivals is
    // reversed.
    groups.set(rooms, [row, ...(groups.get(rooms) ?? [])]);
  }
  return [...groups].map(([RoomFullNames, Billings]) => ({ RoomFullNames, Billings }));
}

/** How much there is behind each entry of the dashboard, in the order that the client knows. */
const basicCounts = (call: Call, customer: CustomerFile): number[] => [
  customer.equities.length,
  personsOf(call, customer).length,
  customer.members.length,
  customer.products.length,
  customer.clients.length,
  customer.lands.length,
  customer.certificates.length,
  customer.years.filter(({ Econimic }) => Econimic).length,
  customer.financings.length,
];

/**
 * The client gets bare numbers, so the position is the only thing that says what each one counts.
 * A new entry must not shift the others.
 */
const otherCounts = (call: Call, customer: CustomerFile): number[] => {
  // This is 1 or 0 and not a head count: it tells whether there are figures for at least one year,
  // and fills the first five places.
  const staff = customer.years.length ? 1 : 0;
  return [
    staff,
    staff,
    staff,
    staff,
    staff,
    customer.trademarks.length,
    customer.patents.length,
    customer.copyrights.length,
    customer.years.length,
    contractsOf(call, customer, '1').length,
    owedBy(call, customer).length,
    billsOf(call, customer).length,
    invoicesOf(call, customer).length,
    billings(call, customer).reduce((sum, { Billings = [] }) => sum + Billings.length, 0),
    customer.broken.length,
    customer.judgments.length,
    visitsTo(call.data.projects, customer.ID).length,
  ];
};

/**
 * Gives undefined both for a year that is not on record and for one without economic figures, so
 * callers treat the two alike.
 */
const yearOf = ({ years }: CustomerFile, year: string) =>
  years.find(({ Year }) => String(Year) === year)?.Econimic;

/**
 * The change in percent, unrounded. Dividing by the absolute value keeps the sign right after a
 * loss: from -200 to -100 gives 50, a rise. A previous value that is missing or 0 gives 0.
 */
const rate = (value = 0, before?: number) => (before ? ((value - before) / Math.abs(before)) * 100 : 0);

function finance(call: Call) {
  const { query } = call;
  const customer = askedFor(call);
  for (const name of ['pageIndex', 'TagCodeRoot']) asked(query, name);
  const year = Number(asked(query, 'YearMonth'));
  // YearMonth has to hold a plain year here: '2023' compares 2023 with 2022. If the year itself
  // has no figures the answer is undefined; if only the year before lacks them, the rates become
  // 0.
  const [figures, before] = [year, year - 1].map(each => yearOf(customer, String(each)));
  if (!figures) return undefined;
  // The business profit is taken as 1.1 times the profit, rounded to a whole number, which is why
  // it shares the rate of the profit.
  return {
    Profit: figures.Profit,
    ProfitRate: rate(figures.Profit, before?.Profit),
    IncomeTotal: figures.PrincipalRevenue,
    IncomeTotalRate: rate(figures.PrincipalRevenue, before?.PrincipalRevenue),
    BusinessProfit: Math.round((figures.Profit ?? 0) * 1.1),
    BusinessProfitRate: rate(figures.Profit, before?.Profit),
  };
}

function salaries(call: Call) {
  const customer = askedFor(call);
  asked(call.query, 'TableCategoryCode');
  const year = asked(call.query, 'Year');
  const staff = yearOf(customer, year)?.ResearchStaffCount;
  // A missing year and a staff of 0 both give an empty list.
  if (!staff) return [];
  // The first number is the whole staff and the other three divide it: 30 gives 30, 26, 3 and 1,
  // where 26 + 3 + 1 is 30 again.
  const counts = [staff, staff - 4, 3, 1];
  // ExtendField1 to ExtendField4 hold the head counts, ExtendField5 to ExtendField8 the same
  // counts times 96000, so a staff of 30 puts 2880000 into ExtendField5. The client depends on
  // this order.
  const fields = [...counts, ...counts.map(count => count * 96_000)];
  return [
    {
      YearMonth: year,
      ...Object.fromEntries(fields.map((value, place) => [`ExtendField${place + 1}`, value])),
    },
  ];
}

/** How the staff divide: into groups that make up all of them, but for titles and special groups. */
const groupShares: Partial<Record<number, number[]>> = {
  [HrCompositionType.RECODEOFFORMALSCHOOLING]: [0.1, 0.2, 0.5, 0.2],
  [HrCompositionType.ACADEMICTITLE]: [0.2, 0.15, 0.05],
  [HrCompositionType.POLITICALSTATUS]: [0.6, 0.05, 0.15, 0.05, 0.15],
  [HrCompositionType.OTHER]: [0.1, 0.3, 0.05],
};

function composition(call: Call) {
  const customer = askedFor(call);
  for (const name of ['TableCategoryCode', 'TagCodeRoot']) asked(call.query, name);
  const staff = yearOf(customer, asked(call.query, 'Year'))?.ResearchStaffCount;
  // An Index without an entry in groupShares leaves this undefined, and ChildData with it.
  const shares = groupShares[Number(asked(call.query, 'Index'))];
  // Rounded from group to group, so that nobody is counted twice.
  const upTo = (place: number) =>
    Math.round(staff! * shares!.slice(0, place).reduce((sum, share) => sum + share, 0));
  // Each group is the difference between two rounded running totals. For a staff of 25 and the
  // shares 0.1, 0.2, 0.5 and 0.2 the totals are 3, 8, 20 and 25, so the groups are 3, 5, 12 and 5
  // and add up to 25; rounded one by one they would make 26. upTo runs only when staff and shares
  // are both present, as its assertions need.
  return {
    ChildData: staff && shares?.map((_, place) => ({ Value: upTo(place + 1) - upTo(place) })),
  };
}

/** Lists that are asked for by the customer's ID alone. */
const lists: Record<string, (customer: CustomerFile) => CustomerRecord[]> = {
  // Each key is the name of a route's action: the table of routes puts 'GET ' before it. These
  // routes find the customer by the call's id, not by a CustomerID in the query.
  GetEquityByCustomerID: ({ equities }) => equities,
  GetCustomerMajorByCustomerID: ({ clients }) => clients,
  GetLandUseByCustomerID: ({ lands }) => lands,
  GetListByCustomerID: ({ certificates }) => certificates,
  GetFinancingByCustomerID: ({ financings }) => financings,
  GetTrademarkByCustomerID: ({ trademarks }) => trademarks,
  GetPatentByCustomerID: ({ patents }) => patents,
  GetCopyRightByCustomerID: ({ copyrights }) => copyrights,
  GetJudgmentDocByCustomerID: ({ judgments }) => judgments,
  GetBreakPromiseByCustomerID: ({ broken }) => broken,
};

/**
 * Looks the customer up by the query's CustomerID before the answer is worked out, so the wrapped
 * function can rely on having one.
 */
const ofCustomer =
  (answer: (call: Call, customer: CustomerFile) => unknown): Handler =>
  call =>
    answer(call, askedFor(call));

function equity({ data, id }: Call) {
  // The request names just the equity entry, not its customer, so the entries of all customers are
  // searched. Their IDs must therefore be unique across customers.
  const all = data.customers.flatMap(({ equities }) => equities);
  const wanted = all.find(({ CompanyEquity }) => (CompanyEquity as { ID: number }).ID === Number(id));
  if (!wanted) throw new Refusal('股东不存在');
  return wanted;
}

export const customers: Controllers = {
  'Company/CompanyIndex': {
    'GET GetPaged': call => paged(listed(call), call.query),
    // The firm itself is customer 1.
    'GET Get': call =>
      call.id === '1' ? { Customer: { ID: 1, Address: '澜湾商务园A座1层' } } : profile(call, fileOf(call)),
    'GET GetCompanyTagsStatistics': markCounts,
    'GET GetEnumRegisteredCapitalSection': () => [
      { Key: '100万以下', Value: 1 },
      { Key: '100万至1000万', Value: 2 },
      { Key: '1000万以上', Value: 3 },
    ],
    'GET GetCustomerBasicStatistics': ofCustomer(basicCounts),
    'GET GetCustomerOtherStatistics': ofCustomer(otherCounts),
    'GET GetLinkmanAll': people,
    'GET GetEquityDetailsVM': equity,
    'GET GetProductByCustomerID': call => ({ Products: fileOf(call).products }),
    ...Object.fromEntries(
      Object.entries(lists).map(([action, of]) => [`GET ${action}`, (call: Call) => of(fileOf(call))]),
    ),
    'GET GetDataIndicatiorCompare': finance,
    'GET GetDataIndicatorsByCustomerID': salaries,
    'GET GetDataIndicatorDetail': composition,
    'GET getContributionsStatistics': call => {
      // Gives the three years that end with the one asked for: 2023 yields 2021, 2022 and 2023, as
      // far as they are on record.
      const year = Number(asked(call.query, 'Year'));
      return askedFor(call).years.filter(({ Year }) => Year <= year && Year > year - 3);
    },
    'GET GetRentContractByCustomerID': call =>
      contractsOf(call, askedFor(call), asked(call.query, 'Status')).map(Contract => ({ Contract })),
    'GET GetReceivableSumByCustomerID': arrears,
    'GET GetBillByCustomerID': ofCustomer(billsOf),
    'GET GetInvoiceByCustomerID': call => {
      asked(call.query, 'ProcessStatus');
      return invoicesOf(call, askedFor(call));
    },
    'GET GetBillingByCustomerID': call => {
      // These parameters are read but do not alter the answer; the deposit is left out whatever
      // NoSubjectCode says.
      for (const name of ['NoSubjectCode', 'NeedCheckRole', 'Status']) asked(call.query, name);
      return billings(call, askedFor(call));
    },
  },
  'Customer/Index': {
    'GET Get': call => {
      const customer = fileOf(call);
      // Only an enterprise has a profile to compose; for any other type the stored personal record
      // is the answer.
      return customer.CustomerType === CustomerType.Enterprise ? profile(call, customer) : customer.personal;
    },
  },
};
