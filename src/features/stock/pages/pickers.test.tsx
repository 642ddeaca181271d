/*
 * Mounts the goods pickers, the purchase form and the goods editor with the services replaced by
 * spies, and checks both what they request and what they leave in the store. The store and the
 * `ask` spy belong to all tests here, so a test first dispatches the state that it depends on and
 * then mounts. Requests are read back through `asked`, while chosen goods are read from the page
 * or from the models' state.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { Goods, GoodsLine, WareHouse } from '@/api/stock/records';
import { goodsService, warehouseService } from '@/api/stock/services';
import { store } from '@/framework/application';
import { wholeList } from '@/framework/pagedList';
import { mount, popupsGone, tap, write } from '../../../../tests/mount';
import { itemRequisitionAdd } from '../models/itemRequisitionAdd';
import { purchaseAdd } from '../models/purchaseAdd';
import { purchaseGoodAdd } from '../models/purchaseGoodAdd';
import { Page as PurchaseForm } from './PurchaseFormPage';
import { Page as PurchaseGoodsEditor } from './PurchaseGoodsEditor';
import { Page as PurchaseGoodsPicker } from './PurchaseGoodsPicker';
import { Page as RequisitionGoodsPicker } from './RequisitionGoodsPicker';

const houses: WareHouse[] = [
  { ID: 11, HouseName: '工程备件仓', GoodsTypeIDs: '维修材料' },
  { ID: 12, HouseName: '保洁物资仓', GoodsTypeIDs: '保洁用品' },
];
const ask = vi.spyOn(goodsService, 'httpGet');
// The answer to any goods request for which a test sets nothing else. `mockResolvedValueOnce` goes
// before it for a single request, while `mockResolvedValue` replaces it from then on.
ask.mockResolvedValue(wholeList([{ ID: 7, GoodsName: '球阀', HouseID: 11, StockTotalNum: 3 } as Goods]));
/**
 * The params of the requests so far, in the order of the calls; the query is the second argument
 * of `httpGet`.
 */
const asked = () => ask.mock.calls.map(([, query]) => query?.params);

/** The warehouses are on their way until somebody says that they arrive. */
function lateHouses(action: 'getAll' | 'getWareHouseGoods') {
  // The promise runs its executor at once, so `arrive` is already the real `resolve` when the
  // function below can be called; the empty one only gives the variable its type.
  let arrive = (_: WareHouse[]) => {};
  vi.spyOn(warehouseService, action).mockReturnValue(new Promise(resolve => (arrive = resolve)));
  // `act` lets React take in the updates that the arrival causes before the test goes on.
  return () => act(async () => arrive(houses));
}

test('a picker that was opened before the warehouses had come lists the goods of the first', async () => {
  const arrive = lateHouses('getAll');
  // Not awaited, because the answer only comes with `arrive()` below and the test would hang here.
  void store.dispatch(itemRequisitionAdd.getWareHouse());
  const { host, unmount } = await mount(<RequisitionGoodsPicker onClose={() => {}} />);
  await arrive();
  await expect.poll(() => host.textContent).toContain('球阀');
  // An array in `toMatchObject` must match in length too, so a request sent before the warehouse
  // was known would fail this. 11 is the ID of the first house.
  expect(asked()).toMatchObject([{ HouseID: 11 }]);

  // What was searched for doesn't narrow the next choice.
  await act(() => store.dispatch(itemRequisitionAdd.input({ Key: '阀' })));
  await unmount();
  const { find } = await mount(<RequisitionGoodsPicker onClose={() => {}} />);
  expect(find('input')).toHaveProperty('value', '');
  // Index 1 is the next request after that of the first opening; it must not carry the '阀' that
  // was put into the store above.
  expect(asked()[1]).toMatchObject({ Key: undefined });
});

test('a tick asks for one, or for what is left of it', async () => {
  vi.spyOn(warehouseService, 'getAll').mockResolvedValue(houses);
  ask.mockResolvedValueOnce(
    wholeList([
      { ID: 7, GoodsName: '球阀', HouseID: 11, StockTotalNum: 3 } as Goods,
      { ID: 8, GoodsName: '护套线', HouseID: 11, StockTotalNum: 0.5 } as Goods,
    ]),
  );
  // Awaited, unlike in the test above: here the warehouses are known before the picker opens.
  await store.dispatch(itemRequisitionAdd.getWareHouse());
  const { host, click } = await mount(<RequisitionGoodsPicker onClose={() => {}} />);
  await expect.poll(() => host.textContent).toContain('护套线');
  for (const name of ['球阀', '护套线']) await click(`[type=checkbox][aria-label=${name}]`);
  // Of the 3 valves in stock a tick takes 1, but of the cable only 0.5 is there, so the tick takes
  // that 0.5 and not a whole one.
  expect([...host.querySelectorAll('.goods-chosen .badge')].map(each => each.textContent)).toEqual([
    '1',
    '0.5',
  ]);
});

test('what a warehouse may not have is not asked for, nor is what was chosen of another one', async () => {
  vi.spyOn(warehouseService, 'getAll').mockResolvedValue(houses);
  const valve = { ID: 7, GoodsName: '球阀', HouseID: 12, StockTotalNum: 3 } as Goods;
  // The second goods come without a StockTotalNum, which has to read as nothing in stock and to
  // block their button for adding.
  ask.mockResolvedValueOnce(wholeList([valve, { ID: 8, GoodsName: '面盆龙头', HouseID: 12 } as Goods]));
  await store.dispatch(itemRequisitionAdd.getWareHouse());
  const { host, find } = await mount(<RequisitionGoodsPicker onClose={() => {}} />);
  await expect.poll(() => host.textContent).toContain('面盆龙头暂无库存');
  expect(find('[aria-label=增加面盆龙头]')).toHaveProperty('disabled', true);
  // The chosen valve has the ID 7 of the listed one, but house 11 instead of 12. Were the choice
  // compared by ID alone, the box below would be ticked.
  await act(() =>
    store.dispatch(itemRequisitionAdd.input({ selectItems: [{ ...valve, HouseID: 11, num: 2 }] })),
  );
  expect(find('[type=checkbox][aria-label=球阀]')).toHaveProperty('checked', false);
});

test('a purchase is chosen among what its warehouse takes, also when that becomes known late', async () => {
  const arrive = lateHouses('getWareHouseGoods');
  const picker = <PurchaseGoodsPicker onClose={() => {}} onAdd={() => {}} onOk={() => {}} />;
  // Form and picker stand in one mount, so the picker is already on the page while
  // `getWareHouseGoods` is still pending.
  await mount([<PurchaseForm key="form" />, <div key="picker">{picker}</div>]);
  await arrive();
  // Polled, as the request follows the arrival. `asked()` builds a new array at each call, so
  // `pop()` takes nothing away from the spy's record.
  await expect.poll(() => asked().pop()).toMatchObject({ GoodsTypeID: '维修材料' });
});

test('goods of a stored purchase are told by their own ID, not by that of their line', async () => {
  // The first line has an ID of its own, 7, next to that of its goods, 8; the second has only an
  // ID, which then counts as that of the goods. Hence 8 and 9 are taken.
  const GoodsDetails = [{ ID: 7, GoodsID: 8 } as GoodsLine, { ID: 9 } as GoodsLine];
  await mount(<PurchaseForm />);
  await act(() => store.dispatch(purchaseAdd.input({ GoodsDetails })));
  await tap('添加物品');
  expect(purchaseGoodAdd.state(store.getState()).get('taken')).toEqual([8, 9]);
});

test('other goods in a stored line leave nothing of the ID and the price of the former ones', async () => {
  ask.mockResolvedValue(wholeList([{ ID: 9, GoodsName: '胶圈' }]));
  // GoodsID 8 and Price 2 are the leftovers to look for: the goods chosen below have neither.
  const line = { ID: 7, GoodsID: 8, GoodsName: '球阀', Price: 2, PurchaseNum: 3 } as GoodsLine;
  await store.dispatch(purchaseGoodAdd.input({ line }));
  const { find, click } = await mount(<PurchaseGoodsEditor />);
  await click('.adm-list-item');
  // The popup is looked up in the whole document, not within the mounted host.
  await expect.poll(() => document.querySelector('.popup-body')?.textContent).toContain('胶圈');
  for (const name of ['胶圈', '确认选择']) await tap(name);
  await popupsGone();
  const price = find('[placeholder=请输入采购单价]') as HTMLInputElement;
  expect(price.value).toBe('');
  await write(price, '1.5');
  for (const name of ['保存', '确定']) await tap(name);
  // A function, so that each poll reads the store anew; the line is expected at the end of the
  // list.
  const saved = () => purchaseAdd.state(store.getState()).get('GoodsDetails')?.at(-1);
  await expect.poll(saved).toMatchObject({ ID: 9, GoodsName: '胶圈' });
  // `toMatchObject` lets further properties pass, so this needs a check of its own. A GoodsID of 8
  // left here would count before the new ID 9 when goods are told apart.
  expect(saved()?.GoodsID).toBeUndefined();
});

test('a price goes with its goods, and what was typed before they were chosen stays', async () => {
  const goods: Partial<Goods>[] = [
    { ID: 7, GoodsName: '球阀', Price: 28.5 },
    { ID: 8, GoodsName: '胶圈' },
  ];
  ask.mockResolvedValue(wholeList(goods));
  // Takes away a line that an earlier test may have left in the shared store, so that the editor
  // starts empty.
  await store.dispatch(purchaseGoodAdd.input({ line: undefined }));
  const { find, click } = await mount(<PurchaseGoodsEditor />);
  const price = () => find('[placeholder=请输入采购单价]') as HTMLInputElement;
  const prices: string[] = [];
  // Goes once through the picker and notes the price that the editor shows after the popup has
  // closed.
  const choose = async (name: string) => {
    await click('.adm-list-item');
    await expect.poll(() => document.querySelector('.popup-body')?.textContent).toContain(name);
    await tap(name);
    await tap('确认选择');
    await popupsGone();
    prices.push(price().value);
  };
  const code = find('[placeholder=请输入物品编号]') as HTMLInputElement;
  await write(price(), '2');
  await write(code, 'JQ20');
  // The second choice of the same goods is no change, so it must not clear what was typed.
  for (const name of ['胶圈', '胶圈']) await choose(name);
  expect(code.value).toBe('JQ20');
  for (const name of ['球阀', '胶圈']) await choose(name);
  // The typed 2 outlasts both choices of goods without a price. The valve brings its own 28.5, and
  // that leaves with the valve, so the last choice ends with an empty field and not with 28.5 or
  // 2.
  expect(prices).toEqual(['2', '2', '28.5', '']);
  expect(code.value).toBe('');
});

test('goods without a model say so on the page of their line, too', async () => {
  await store.dispatch(
    purchaseGoodAdd.input({ line: { ID: 4, GoodsName: '面盆龙头', GoodsModel: '-' } as GoodsLine }),
  );
  const { host } = await mount(<PurchaseGoodsEditor />);
  // Label and value follow each other directly in `textContent`; the model '-' has to be shown as
  // 无规格.
  expect(host.textContent).toContain('规格型号无规格');
});

test('a line whose goods are changed leaves nothing of the former ones, also where the server numbers no lines', async () => {
  // Both lines have the ID 0, so only their place can tell them apart.
  const GoodsDetails = ['球阀', '胶圈'].map(GoodsName => ({ ID: 0, GoodsName }) as GoodsLine);
  const { host } = await mount(<PurchaseForm />);
  await act(() => store.dispatch(purchaseAdd.input({ GoodsDetails })));
  const line = { ID: 9, GoodsName: '水管' } as GoodsLine;
  await act(() => store.dispatch(purchaseGoodAdd.addGood(line, { idx: 0 })));
  const names = [...host.querySelectorAll('.goods strong')].map(({ textContent }) => textContent);
  // Just the line at index 0 is replaced and the order stays. A search by ID could not have told
  // the two lines apart.
  expect(names).toEqual(['水管', '胶圈']);
});
