/*
 * Tests the return form on how it treats arrivals and quantities, with the services mocked. Where
 * a quantity has to be accepted, the sign is that submitting complains only about the reason,
 * which the tests leave empty.
 */
import { expect, test, vi } from 'vitest';
import type { GoodsLine, MaterialApplication, WareHousing } from '@/api/stock/records';
import { returnOrderService, warehousingService } from '@/api/stock/services';
import { toast } from '@/framework/toast';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './ReturnFormPage';

// Stands for the whole module; a test that needs another arrival overrides it for one call.
vi.spyOn(returnOrderService, 'getHousings').mockResolvedValue([{ ID: 7, HousingCode: 'RK001' }]);
const count = () => document.querySelector<HTMLInputElement>('.quantity-field input')?.value;

test('nothing of an arrival goes back before somebody says so', async () => {
  // Of 20 that arrived 12 are in stock, yet the field has to start at 0, with neither of these
  // numbers proposed.
  const line = { GoodsName: '球阀', StockNum: 20, InStockNum: 12 } as GoodsLine;
  vi.spyOn(warehousingService, 'getDetails').mockResolvedValue([line]);
  const { click } = await mount(<Page />);
  await click('.adm-list-item-content-arrow');
  await tap('确定');
  await expect.poll(count).toBe('0');
});

test('an arrival without a code can be told from others, and goes back', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const arrival = { ID: 8, WareHouse: '工程备件仓' } as unknown as WareHousing;
  // This arrival has no HousingCode, so the page has to name it by warehouse and ID, as 工程备件仓-8.
  vi.spyOn(returnOrderService, 'getHousings').mockResolvedValueOnce([arrival]);
  const line = { GoodsName: '球阀', InStockNum: 12 } as GoodsLine;
  vi.spyOn(warehousingService, 'getDetails').mockResolvedValue([line]);
  const { host, click } = await mount(<Page />);
  await click('.adm-list-item-content-arrow');
  await tap('确定');
  await expect.poll(() => host.textContent).toContain('工程备件仓-8');
  // The quantity starts at 0, so one is added before submitting.
  await tap('增加球阀');
  await tap('提交');
  expect(fail.mock.lastCall?.[0]).toBe('请填写退货理由');
});

test('a quantity that was stored as a text counts', async () => {
  const fail = vi.spyOn(toast, 'fail');
  // The cast lets a text into a number field, as a stored record may hold it; '2.00' has to pass
  // as 2.
  const line = { GoodsName: '球阀', StockNum: '2.00' as unknown, InStockNum: 12 } as GoodsLine;
  const application = { ID: 5, PurchaseApplyNo: 'RK001', GoodsDetails: [line] } as MaterialApplication;
  vi.spyOn(returnOrderService, 'get').mockResolvedValue(application);
  const place = { match: { params: { returnID: '5' } } } as object;
  await mount(<Page {...place} />);
  await expect.poll(count).toBeTruthy();
  await tap('提交');
  expect(fail.mock.lastCall?.[0]).toBe('请填写退货理由');
});
