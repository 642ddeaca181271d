/*
 * Checks how contracts are asked for, counted, named and described. The plain functions are called
 * directly; the models are driven through the real store, with a method of `contractService`
 * stubbed first, and the outcome is read back from the state. The expected values double as worked
 * examples of the rules in the conditions, the lease terms and the room names.
 */
import { describe, expect, test, vi } from 'vitest';
import { ContractStage, MainContractType, type RoomOccupy } from '@/api/contracts/records';
import { contractService } from '@/api/contracts/services';
import { store } from '@/framework/application';
import { leaseTerms } from './leaseTerms';
import { contractDetail } from './models/contractDetail';
import { contractList, contractQuery } from './models/contractList';
import { monthsWithinText } from './monthsWithinText';
import { attachRoomFullNames, foldRoomNames } from './roomNames';

const { RENTCONTRACT, SALESCONTRACT, VIRTUALCONTRACT } = MainContractType;
const { Due, Running, Sign, History } = ContractStage;

describe('what the list asks for', () => {
  // Asks for the first page of rental contracts unless the state says otherwise. Values that are
  // undefined or turn into an empty text are dropped, so an empty SubStatusList vanishes from the
  // comparison, while a Status of 0 reads "0" and stays.
  const ask = (state: object) => {
    const query = contractQuery({ PageIndex: 1, catalogueId: RENTCONTRACT, ...state });
    return Object.fromEntries(Object.entries(query).filter(([, value]) => value !== undefined && `${value}`));
  };
  const page = { pageIndex: 1, MainContractType: RENTCONTRACT };
  const ticked = { contractTabChose: ['1', '-5'] };

  // Each row gives a title, the state, and what the query holds beside `page`. The running stage
  // is the one that ignores ticked statuses; the signing stage, whose value is 0, sends its Status
  // and the ticked ones together.
  test.each([
    ['即将到期', { contractStageValue: Due }, { IsExpireContracts: true, Status: 1 }],
    [
      'ticked statuses in place of its own',
      { contractStageValue: Due, ...ticked },
      { IsExpireContracts: true, SubStatusList: ['1', '-5'] },
    ],
    ['执行中', { contractStageValue: Running, ...ticked }, { Status: 1 }],
    ['签约', { contractStageValue: Sign, ...ticked }, { Status: 0, SubStatusList: ['1', '-5'] }],
    ['历史', { contractStageValue: History }, { isHistory: true }],
    [
      'ticked statuses of 历史',
      { contractStageValue: History, ...ticked },
      { isHistory: true, SubStatusList: ['1', '-5'] },
    ],
    ['no stage', ticked, { SubStatusList: ['1', '-5'] }],
  ])('%s', (_, state, query) => expect(ask(state)).toEqual({ ...page, ...query }));

  // One state is sent for three kinds of contract, and each picks out what its drawer offers.
  // '101' counts for rental contracts alone here, '-50' for sales and virtual ones, and the area
  // is left out for virtual ones.
  test('only the conditions that the drawer of the kind offers', () => {
    const state = {
      contractTabChose: ['101', '-50'],
      payMonthsChose: ['3'],
      minStartDate: '2026-01-01 00:00:00',
      maxSignDate: '2026-06-30 23:59:59',
      startMoney: '5000',
      MaxArea: '100',
      MinArea: '300',
    };
    const shared = { pageIndex: 1, MinTotalAmount: '5000' };
    // The names cross over on purpose: the field `MaxArea` holds the smaller value, 100, and goes
    // out as MinArea.
    const area = { MinArea: '100', MaxArea: '300' };
    expect(ask(state)).toEqual({
      ...shared,
      ...area,
      MainContractType: RENTCONTRACT,
      SubStatusList: ['101'],
      PayMonthList: ['3'],
      MinStartDate: '2026-01-01 00:00:00',
    });
    expect(ask({ ...state, catalogueId: SALESCONTRACT })).toEqual({
      ...shared,
      ...area,
      MainContractType: SALESCONTRACT,
      SubStatusList: ['-50'],
      MaxSignDate: '2026-06-30 23:59:59',
    });
    expect(ask({ ...state, catalogueId: VIRTUALCONTRACT })).toEqual({
      ...shared,
      MainContractType: VIRTUALCONTRACT,
      SubStatusList: ['-50'],
      MinStartDate: '2026-01-01 00:00:00',
    });
  });
});

// The nameless count is dropped before names are compared. "合同执行中" contains the label "执行中", so
// that tab keeps its ID but takes the short label, and 120 is cut to "99+". Labels without a count
// yield no tab.
test('a stage that the server counts without a name takes no tab from the others', async () => {
  const counts = [{ Count: 2 }, { ID: Running, CatalogueName: '合同执行中', Count: 120 }];
  vi.spyOn(contractService, 'httpGet').mockResolvedValue(counts);
  await store.dispatch(contractList.getStatisticsByCatalogue(RENTCONTRACT));
  expect(contractList.state(store.getState()).get('contractCatalogue')).toEqual([
    { ID: Running, CatalogueName: '执行中', Count: '99+' },
  ]);
});

// Units 1 and 3 lie in the same parent room and fold into "开放工位(2个)", which counts as one room.
// Rooms 2 and 4 share a name but remain two. Room 6 has no name, yet it still counts in the
// building of room 5.
test('rooms are named by building and kind, units by the room that they lie in', () => {
  const room = { BuildingID: 1, BuildingName: 'B座', ProjectName: '澜湾商务园', RoomTypeID: 1 };
  const unit = { ...room, RoomTypeID: 2, ParentRoomID: 9, ParentRoomName: '开放工位' };
  const rooms = [
    { ...unit, ID: 1, RoomName: '01' },
    { ...room, ID: 2, RoomName: '501' },
    { ...unit, ID: 3, RoomName: '02' },
    { ...room, ID: 4, RoomName: '501' },
    // The server doesn't say in which project this one is.
    { ...room, ID: 5, RoomName: '801', BuildingID: 2, BuildingName: 'C座', ProjectName: undefined },
    { ...room, ID: 6, BuildingID: 2, RoomName: undefined },
  ] as Partial<RoomOccupy>[] as RoomOccupy[];
  expect(foldRoomNames(rooms).map(({ RoomNames, RoomCount }) => [RoomNames, RoomCount])).toEqual([
    ['开放工位(2个)', 1],
    ['501,501', 2],
    ['801', 2],
  ]);
  // RoomID is 0 in both entries, so the right names can only be found through RoomOccupyID. The
  // second period has no rooms and gets an empty text.
  const Rooms = [2, 5].map(RoomOccupyID => ({ RoomOccupyID, RoomID: 0 }));
  const [{ Periods = [] }] = attachRoomFullNames([{ Periods: [{ Rooms }, {}] }], rooms);
  expect(Periods.map(({ RoomFullName }) => RoomFullName)).toEqual(['B座/澜湾商务园/501;C座/801', '']);
});

// The value 365 is expected to give the words for the whole period instead of a number. A deposit
// of 0 stands without blanks, and a missing cycle leaves nothing after "付". Without a common cycle
// that part is omitted altogether.
test('a lease says how it is paid', () => {
  const terms = (DepositMonth?: number, PayMonth?: number, hasOneCycle = true) =>
    leaseTerms({ DepositMonth, PayMonth }, hasOneCycle);
  expect(terms(3, 6)).toBe('[ 押 3 付 6 ]');
  expect(terms(365, 365)).toBe('[ 押 自定义 付 整周期 ]');
  expect(terms(0)).toBe('[ 押0付]');
  expect(terms(3, 6, false)).toBe('[ 押 3 ]');
});

// The month is the number of full 30 days plus one: 285 days give 9 + 1 = 10, 330 give 11 + 1 =
// 12, and 600 give 20 + 1 = 21. Day 30 already belongs to the second month.
test.each([
  [0, '一月内'],
  [30, '二月内'],
  [285, '十月内'],
  [330, '十二月内'],
  [600, '二十一月内'],
])('what is %d days away comes within %s', (days, text) => expect(monthsWithinText(days)).toBe(text));

// '0.00' is a non-empty text and therefore truthy, so the filter has to read it as a number. The
// index serves as the ID, which makes the row that remains number 1.
test('what comes to nothing is not listed, also where that is a text', async () => {
  const Receivables = ['0.00', '12.50'].map((ActualReceivable, ID) => ({
    Receivable: { ID, ActualReceivable },
  }));
  vi.spyOn(contractService, 'httpGet').mockResolvedValue({ Contract: { ID: 7 }, Receivables });
  await store.dispatch(contractDetail.getContractDetail(7));
  expect(contractDetail.state(store.getState()).get('receivablesDataArr')).toEqual([Receivables[1]]);
});

// Both rounds of the loop dispatch for park 7, but the second is answered from the models' own
// store of settings. Cleaning empties that store and the state, so the third dispatch reaches the
// service again.
test('the settings of a park are asked for once, until they are cleaned', async () => {
  const ask = vi
    .spyOn(contractService, 'getBusinessConfig')
    .mockResolvedValue({ IsSetDifferentPayMonth: true });
  const held = () => contractDetail.state(store.getState()).get('businessConfig');
  for (const _ of [1, 2]) await store.dispatch(contractDetail.getBusinessConfig(7));
  expect(ask).toHaveBeenCalledTimes(1);
  expect(held()).toEqual({ IsSetDifferentPayMonth: true });
  await store.dispatch(contractDetail.cleanConfig());
  expect(held()).toBeUndefined();
  await store.dispatch(contractDetail.getBusinessConfig(7));
  expect(ask).toHaveBeenCalledTimes(2);
});
