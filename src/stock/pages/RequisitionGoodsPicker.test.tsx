/*
 * Mounts the picker while the request for the warehouses is still open, then lets them arrive and
 * looks at what the picker asks for and shows. The order matters: with the warehouses there first,
 * the test would prove nothing about waiting.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { Goods, WareHouse } from '@/api/stock/records';
import { goodsService, warehouseService } from '@/api/stock/services';
import { store } from '@/framework/application';
import { wholeList } from '@/framework/pagedList';
import { mount } from '../../../tests/mount';
import { itemRequisitionAdd } from '../models/itemRequisitionAdd';
import { Page } from './RequisitionGoodsPicker';

test('a picker that was opened before the warehouses had come lists the goods of the first', async () => {
  // The promise hands its resolver out here, so the test chooses the moment of the answer.
  let arrive = (_: WareHouse[]) => {};
  vi.spyOn(warehouseService, 'getAll').mockReturnValue(new Promise(resolve => (arrive = resolve)));
  const find = vi.spyOn(goodsService, 'httpGet');
  find.mockResolvedValue(wholeList([{ ID: 7, GoodsName: '球阀', HouseID: 11, StockTotalNum: 3 } as Goods]));
  void store.dispatch(itemRequisitionAdd.getWareHouse());
  const { host } = await mount(<Page onClose={() => {}} />);
  await act(async () =>
    arrive([
      { ID: 11, HouseName: '工程备件仓' },
      { ID: 12, HouseName: '保洁物资仓' },
    ]),
  );
  await expect.poll(() => host.textContent).toContain('球阀');
  // Exactly one query, for house 11: none went out before the house was known.
  expect(find.mock.calls.map(([, query]) => query?.params)).toMatchObject([{ HouseID: 11 }]);
});
