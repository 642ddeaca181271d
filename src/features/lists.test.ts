/*
 * Checks that what people choose for a list ends up in the query of its request. Each row of the
 * table names a model module, the state to put into its model and the parameters expected from it.
 * One test body serves all rows: it starts a client, answers requests with an empty page, loads
 * the module, writes the choice into the state, runs the list effect and reads the last request
 * that was sent.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { CluePoolTab, ClueStatus } from '@/api/clues/records';
import { EquipmentRecordType } from '@/api/equipment/records';
import { ProjectListTab, RentalProjectStatus } from '@/api/projects/records';
import { StockRecordType } from '@/api/stock/records';
import { json, serve, startClient } from '../../tests/fakeServer';

// Globals stubbed through vi would otherwise stay in place for the next row.
afterEach(() => vi.unstubAllGlobals());

/** What people have chosen, and what the server is asked for by it. */
const lists: [what: string, load: () => Promise<object>, chosen: object, asked: object][] = [
  [
    'clues of one’s own',
    () => import('./clues/models/clues'),
    { tabIndex: CluePoolTab.MYCLUES, cluesFromChose: '6', mytabTag: ClueStatus.FOLLOWIN, Key: '沈' },
    { IsSelfClue: 'true', SourceValue: '6', Status: String(ClueStatus.FOLLOWIN), key: '沈' },
  ],
  [
    'projects of one’s own',
    () => import('./projects/models/project'),
    {
      tabIndex: ProjectListTab.My,
      ProjectStageValue: RentalProjectStatus.Being,
      EntryModelValueList: '2',
      ImportanceValue: '3',
      ProjectSourceValue: '4',
      IntentionLevelValue: '5',
    },
    {
      IsSelfProjects: 'true',
      Status: String(RentalProjectStatus.Being),
      EntryModelValueList: '2',
      ImportanceValue: '3',
      ProjectSourceValue: '4',
      IntentionLevelValue: '5',
    },
  ],
  [
    'customers',
    () => import('./customers/models/customerList'),
    {
      tabTag: '1',
      selectedCustomerType: '2',
      selectedVirtualRegister: true,
      selectedCustomerSubStatus: 3,
      selectedIndustryCategoryValue: '4',
    },
    {
      IdentifyingValue: '1',
      CustomerType: '2',
      IsVirtualRegister: 'true',
      CustomerSubStatus: '3',
      IndustryCategoryValue: '4',
      IsSelf: 'true',
    },
  ],
  [
    'goods in stock',
    () => import('./stock/models/stock'),
    { Key: '护套线', HouseID: 1, GoodsCategoryValue: '2', UniformCategoryValue: '3', HasStock: true },
    { Key: '护套线', HouseID: '1', GoodsCategoryValue: '2', UniformCategoryValue: '3', HasStock: 'true' },
  ],
  [
    'records of goods in one warehouse',
    () => import('./stock/models/stockRecord'),
    { stockRecordType: StockRecordType.Out, goodDetail: { HouseID: 1, GoodsID: 2 } },
    { HouseID: '1', GoodsID: '2' },
  ],
  [
    'requisitions from one warehouse',
    () => import('./stock/models/itemRequisition'),
    { HouseID: 1 },
    { HouseID: '1' },
  ],
  [
    'goods that were counted on one shelf',
    () => import('./stock/models/takeStockGood'),
    { TakeStockID: 1, HouseID: 2, ShelfCode: 3 },
    { TakeStockID: '1', HouseID: '2', ShelfCode: '3' },
  ],
  [
    'records of one equipment',
    () => import('./equipment/models/equipmentRecord'),
    { EquipmentPlanCategory: EquipmentRecordType.wb, EquipmentID: '7' },
    { EquipmentPlanCategory: String(EquipmentRecordType.wb), EquipmentID: '7' },
  ],
  ['notices that are out', () => import('./notices/models/information'), {}, { Status: '1' }],
];

test.each(lists)('a list of %s asks for no others', async (_, load, chosen, asked) => {
  // The store and the model module are imported inside the test, after this step, and not at the
  // top of the file.
  await startClient({}, { stored: { Token: 'token' } });
  const { store } = await import('@/framework/application');
  // An empty page is enough, because the test looks at the request and not at what comes back.
  const sent = serve(() => json({ Items: [], TotalItems: 0 }));
  // Takes the first export that has a getList effect, since a module may export other things too.
  // If there were none, model would be undefined and the next line would throw.
  const [model] = Object.values(await load()).filter(each => each?.getList);
  // getList gets no arguments below, so the choice has to be in the state before it runs.
  await store.dispatch(model.input(chosen));
  await store.dispatch(model.getList());
  // Query values are text, which is why a HouseID of 1 is expected as '1'. Further parameters,
  // such as those for paging, don't fail the match, but a missing or different one does.
  expect(Object.fromEntries(sent.at(-1)!.query)).toMatchObject(asked);
});
