/*
 * Builds the sample contracts, with their dates counted from today, so that their states stay the
 * same whenever the data is made. The table in rows() holds short descriptions; contracts() turns
 * each into a StoredContract and puts what its receivables need into a ContractTerms under the
 * same ID. On the way chargesOf() picks the charges for the kind of contract and subjectsOf()
 * spreads them over periods and rooms. IDs come from the position in the table, and tenants are
 * picked by their position in tenants(), so the order of both lists matters.
 */
import {
  CalculationMode,
  type Contract,
  type ContractDetail,
  ContractStatus,
  type ContractSubject,
  ContractType,
  DayPriceType,
  PayMonth,
  type RoomOccupy,
} from '../../../src/api/contracts/records.ts';
import { daysBetween, formatDate, parseDate } from '../../../src/framework/utils/dates.ts';
import { type StoredFile, sampleDocument } from './files.ts';
import { parks, tenants } from './places.ts';
import { inDays } from './times.ts';

const { RENTCONTRACT, PROPERTYCONTRACT, SALESCONTRACT, VIRTUALCONTRACT, BUSINESS } = ContractType;
const { RUNNING, WAITTING, BACK, MEMORY, CHECKOUT, RELET, DISCONTINUE, FINISH, SURRENDER } = ContractStatus;

export interface StoredContract extends Contract {
  CustomerID: number;
  /** The contract that this one follows. */
  FormerID?: number;
  /** The project that it came from. */
  RentalProjectID?: number;
}

/** What else a contract says, and what its receivables are worked out from. */
export interface ContractTerms
  extends Pick<ContractDetail, 'ContractSalesRates' | 'ContractProcessLogs' | 'EarnestAccount'> {
  Subjects: ContractSubject[];
  RoomOccupys: RoomOccupy[];
  /**
   * Square metres of all rooms together: two rooms of 160 give 320, and a contract without rooms
   * has 0.
   */
  area: number;
  /** How many of the periods that are due have not been paid; the first of them has been in part. */
  unpaid: number;
  /** Sales contracts: what each batch comes to. */
  batches?: { due: string; amount: number }[];
}

/**
 * The four omitted fields are worked out from tenant, begin and months. The other contract fields
 * are optional, and contracts() fills in defaults for some of them.
 */
interface Row extends Partial<Omit<StoredContract, 'CustomerID' | 'CustomerName' | 'StartDate' | 'EndDate'>> {
  /** The number of the tenant among the customers. */
  tenant: number;
  begin: string;
  months?: number;
  building?: string;
  /**
   * Names joined with ",". An empty string means that the contract has no rooms, as with a virtual
   * office.
   */
  rooms: string;
  /** Square metres of each room. */
  size?: number;
  /** Yuan a day and square metre; sales contracts: yuan a square metre. */
  price?: number;
  unpaid?: number;
  /**
   * Spread last over the worked-out terms, so whatever is given here wins.
   */
  terms?: Partial<ContractTerms>;
}

/** The day so many months later; a month that lacks it gives its last one. */
export function monthsAfter(date: string, months: number): string {
  const start = parseDate(date);
  // The month may run below 0 or above 11; Date carries it into the right year. That is why
  // negative months work.
  const [year, month] = [start.getFullYear(), start.getMonth() + months];
  // Day 0 of the following month is the last day of the wanted one. 31 January 2024 plus 1 month
  // compares 31 with 29 and gives 29 February. Going back doesn't undo this: a month before 29
  // February is 29 January, not the 31st.
  return formatDate(new Date(year, month, Math.min(start.getDate(), new Date(year, month + 1, 0).getDate())));
}

export const daysAfter = (date: string, days: number): string => {
  const start = parseDate(date);
  // Counts in calendar days, not in milliseconds, so a change to summer time can't shift the date.
  // Days may be negative or run past the month: 1 March 2025 and -1 give 28 February.
  return formatDate(new Date(start.getFullYear(), start.getMonth(), start.getDate() + days));
};

/** Contracts that end in so many days, or whose next period begins today. */
const endsIn = (days: number, months: number) => ({ begin: monthsAfter(inDays(days + 1), -months), months });
const dueToday = (months: number) => monthsAfter(inDays(0), -months);

/**
 * Negative days lie in the past, 0 is due today. The batches of a sales contract add up to rooms ×
 * size × price: two rooms of 220 at 21,000 come to 9,240,000, which is 2 × 2,772,000 + 2 ×
 * 1,848,000.
 */
const batch = (days: number, amount: number) => ({ due: inDays(days), amount });

/**
 * A function, so that the dates are reckoned anew with each call. A `months` after endsIn()
 * overrides the one that it returns: endsIn(53, 48) with 24 months begins four years before day 54
 * and runs for two, ending the day before its successor begins. FormerID links such terms: 620_002
 * follows 620_003, which follows 620_004. These numbers stand for places in this table, so a row
 * put in before them breaks the links; new rows belong after them.
 */
const rows = (): Row[] => [
  // 620001: bound to what the users have marked.
  { tenant: 1, ...endsIn(17, 24), rooms: '801,802', size: 160, unpaid: 1, Tags: '重点客户,商贸' },
  {
    tenant: 0,
    ...endsIn(53, 24),
    rooms: '1206,1207,1208',
    size: 148,
    PayMonth: PayMonth.Quarter,
    FormerID: 620_003,
    RentalProjectID: 630_001,
    Tags: '重点客户,研发办公,含装修免租',
    Remarks: '1208室按现状交付，退租时恢复隔断；到期前三个月内可优先续租。',
  },
  { tenant: 0, ...endsIn(53, 48), months: 24, rooms: '1206', size: 148, SubStatus: RELET, FormerID: 620_004 },
  { tenant: 0, ...endsIn(53, 72), months: 24, rooms: '1205', size: 96, SubStatus: RELET },
  {
    tenant: 8,
    ...endsIn(23, 48),
    building: 'C座',
    rooms: '101,102',
    size: 120,
    price: 5.2,
    ContractType: BUSINESS,
    PayMonth: PayMonth.Quarter,
    unpaid: 2,
    CalculationMode: CalculationMode.Royalty,
    SalesAmount: 1_200_000,
    RentDepositAmount: 60_000,
    terms: {
      ContractSalesRates: [
        { ProductName: '堂食', DeductionRate: 6, MinSalesAmount: 1_200_000, MaxSalesAmount: 2_000_000 },
        { ProductName: '外卖', DeductionRate: 4.5 },
      ],
    },
  },
  // Something is due today, on 29 February as well.
  { tenant: 3, begin: dueToday(48), months: 60, rooms: '603', size: 210, PayMonth: PayMonth.Quarter },
  // Has ended, and the tenant is still there.
  { tenant: 4, ...endsIn(-3, 24), rooms: '1801,1802,1803,1805', size: 185, unpaid: 2 },
  {
    tenant: 7,
    begin: dueToday(5),
    building: 'B座',
    rooms: '1101',
    size: 230,
    SubStatus: CHECKOUT,
    DepositMonth: PayMonth.AllPeriod,
    PayMonth: PayMonth.AllPeriod,
  },
  // Has not begun, so nothing is owed yet.
  { tenant: 9, begin: inDays(20), building: 'C座', rooms: '208', size: 90, SubStatus: WAITTING },
  {
    tenant: 10,
    begin: inDays(12),
    building: 'C座',
    rooms: '402',
    size: 260,
    SubStatus: BACK,
    terms: { ContractProcessLogs: [{ ProcessTime: inDays(-2), Description: '租金低于底价，请重新报批。' }] },
  },
  { tenant: 11, begin: inDays(30), building: 'B座', rooms: '906', size: 140, SubStatus: BACK },
  { tenant: 6, begin: inDays(45), building: 'B座', rooms: '501', size: 175, SubStatus: MEMORY },
  { tenant: 5, ...endsIn(-40, 12), building: 'B座', rooms: '305', size: 130, SubStatus: SURRENDER },
  // Lets its subjects be paid in cycles of their own.
  {
    tenant: 5,
    ...endsIn(82, 24),
    building: 'B座',
    rooms: '305,306',
    size: 130,
    ContractType: PROPERTYCONTRACT,
    PayMonth: PayMonth.Year,
    unpaid: 1,
  },
  { tenant: 4, begin: dueToday(6), rooms: '1801', size: 185, ContractType: PROPERTYCONTRACT },
  {
    tenant: 6,
    begin: inDays(-200),
    building: 'B座',
    rooms: '701,702',
    size: 220,
    price: 21_000,
    ContractType: SALESCONTRACT,
    terms: {
      EarnestAccount: 200_000,
      batches: [batch(-190, 2_772_000), batch(-60, 2_772_000), batch(0, 1_848_000), batch(90, 1_848_000)],
    },
  },
  {
    tenant: 11,
    begin: inDays(-80),
    building: 'B座',
    rooms: '1001',
    size: 180,
    price: 20_500,
    ContractType: SALESCONTRACT,
    unpaid: 1,
    terms: { EarnestAccount: 100_000, batches: [batch(-75, 1_845_000), batch(-8, 1_845_000)] },
  },
  {
    tenant: 7,
    begin: inDays(-700),
    building: 'B座',
    rooms: '1102',
    size: 150,
    price: 19_800,
    ContractType: SALESCONTRACT,
    SubStatus: FINISH,
    terms: { batches: [batch(-690, 2_970_000)] },
  },
  { tenant: 2, begin: dueToday(12), months: 36, rooms: '', price: 500, ContractType: VIRTUALCONTRACT },
  {
    tenant: 9,
    ...endsIn(200, 12),
    rooms: '',
    price: 500,
    ContractType: VIRTUALCONTRACT,
    SubStatus: DISCONTINUE,
    terms: { ContractProcessLogs: [{ InputTime: inDays(-30), Description: '客户迁出注册地址。' }] },
  },
  // Enough for a second page.
  ...Array.from(
    { length: 18 },
    (_, index): Row => ({
      tenant: index % 12,
      ...endsIn(150 + index * 31, 36),
      building: 'A座',
      rooms: `${index + 2}10`,
      size: 60 + index * 5,
      PayMonth: index % 3 ? PayMonth.HalfYear : PayMonth.OneMonth,
      unpaid: index % 6 ? 0 : 1,
    }),
  ),
];

/**
 * A charge without an ownPrice takes the price of the row; the property fee brings its own 12
 * along. Rental and business contracts fall through to the last line and get both rent and
 * property fee.
 */
const chargesOf = (type: ContractType): [SubjectName: string, unit: DayPriceType, ownPrice?: number][] => {
  if (type === SALESCONTRACT) return [['购房款', DayPriceType.yuanArea]];
  if (type === VIRTUALCONTRACT) return [['挂靠费', DayPriceType.yuanMonth]];
  const property: [string, DayPriceType, number] = ['物业费', DayPriceType.yuanMonthArea, 12];
  return type === PROPERTYCONTRACT ? [property] : [['租金', DayPriceType.yuanDayArea], property];
};

function subjectsOf(contract: StoredContract, occupied: RoomOccupy[], price: number): ContractSubject[] {
  const { StartDate = '', EndDate, ContractType: type } = contract;
  const Rooms = occupied.map(({ ID, RoomID }) => ({ RoomID, RoomOccupyID: ID }));
  // Inside this callback DayPriceType is the unit of the charge and hides the imported enum. The
  // default for DayPrice steps in only where chargesOf() gave no price.
  return chargesOf(type).map(([SubjectName, DayPriceType, DayPrice = price], index) => {
    const period = { StartDate, EndDate, DayPrice, DayPriceType, SubjectName };
    const freeUntil = monthsAfter(StartDate, 1);
    // Rent is free for the first month, so it needs two periods that meet without a gap: a start
    // on 15 January gives 15 January to 14 February at 0, then 15 February to the end at the full
    // price. Other charges run from the first day in a single period.
    const periods =
      SubjectName === '租金'
        ? [
            { ...period, EndDate: daysAfter(freeUntil, -1), DayPrice: 0 },
            { ...period, StartDate: freeUntil },
          ]
        : [period];
    return {
      Subject: { SubjectName, SettlementMode: type === BUSINESS ? index : 0 },
      Periods: periods.map(Period => ({ Period, Rooms })),
    };
  });
}

/**
 * Kinds that are missing here, rental and business contracts, get "HT" in contracts().
 */
const prefixes: Partial<Record<ContractType, string>> = {
  [PROPERTYCONTRACT]: 'WY',
  [SALESCONTRACT]: 'XS',
  [VIRTUALCONTRACT]: 'GK',
};

/** The contracts of the firm: five kinds in every status, and what each of them says. */
export function contracts() {
  // All contracts lie in the first park; without a park this line throws.
  const [{ ID: ParkID, ParkName }] = parks();
  const customers = tenants();
  const terms = new Map<number, ContractTerms>();
  const list = rows().map((row, index): StoredContract => {
    const { tenant, begin, months = 24, building = 'A座', rooms, size = 0, price = 3.2, unpaid = 0 } = row;
    // Only the fields named in the contract below are taken over from the row. A new field in Row
    // has to be added there as well, or it gets lost.
    const { terms: given, ...fields } = row;
    const ID = 620_001 + index;
    // Splitting an empty string gives one empty name, which the filter removes; otherwise a
    // contract without rooms would occupy a nameless one.
    const names = rooms.split(',').filter(Boolean);
    const type = fields.ContractType ?? RENTCONTRACT;
    // Sales contracts have neither an end nor months of deposit and payment; their due dates come
    // from the batches.
    const isSale = type === SALESCONTRACT;
    // EndDate is the last day that still counts: 24 months from 15 January 2025 end on 14 January
    // 2027. The array of names in RoomFullNames turns into text joined with ",", as in
    // "A座/…/801,802".
    const contract: StoredContract = {
      ID,
      ContractNo: `${prefixes[type] ?? 'HT'}-${begin.slice(0, 4)}-${String(index + 1).padStart(4, '0')}`,
      ContractType: type,
      SubStatus: fields.SubStatus ?? RUNNING,
      CustomerID: customers[tenant].ID,
      CustomerName: customers[tenant].CustomerName,
      RoomFullNames: names.length ? `${building}/${ParkName}/${names}` : `${ParkName}（注册地址）`,
      StartDate: begin,
      EndDate: isSale ? undefined : daysAfter(monthsAfter(begin, months), -1),
      DepositMonth: isSale ? undefined : (fields.DepositMonth ?? 3),
      PayMonth: isSale ? undefined : (fields.PayMonth ?? PayMonth.HalfYear),
      CalculationMode: fields.CalculationMode,
      SalesAmount: fields.SalesAmount,
      RentDepositAmount: fields.RentDepositAmount,
      Tags: fields.Tags,
      Remarks: fields.Remarks,
      Operator: index % 2 ? '邹明辉' : '顾晨',
      ParkID,
      FormerID: fields.FormerID,
      RentalProjectID: fields.RentalProjectID,
    };
    // Ten numbers are set aside for each contract: 620_001 has the occupancies 6_200_010 and
    // 6_200_011. More than ten rooms would run into the numbers of the next contract.
    const RoomOccupys = names.map((RoomName, room) => ({
      ID: ID * 10 + room,
      RoomID: 660_000 + index * 10 + room,
      BuildingID: building.charCodeAt(0),
      BuildingName: building,
      ProjectName: ParkName,
      RoomName,
      RoomTypeID: 1,
      ChargingArea: size,
    }));
    terms.set(ID, {
      Subjects: subjectsOf(contract, RoomOccupys, price),
      RoomOccupys,
      area: size * names.length,
      unpaid,
      ...given,
    });
    return contract;
  });
  return { contracts: list, contractTerms: terms };
}

/**
 * Both the first and the last day count, so a start and end on the same day make 1.
 */
export const daysIn = (start: string, end: string): number => daysBetween(start, end) + 1;

/** The first contracts have their papers attached, each in a category of its own. */
export const contractFiles = (list: StoredContract[]): StoredFile[] =>
  list
    .slice(0, 3)
    .flatMap(({ ID, ContractNo }) =>
      ['房屋租赁合同', '物业管理服务协议', '房屋交接确认单'].map((title, index) =>
        sampleDocument(`${title} ${ContractNo}`, ['TQContract', ID, index * 10]),
      ),
    );
