import { expect, test, vi } from 'vitest';
import type { GoodsLine, MaterialApplication } from '@/api/stock/records';
import { returnOrderService, warehousingService } from '@/api/stock/services';
import { toast } from '@/framework/toast';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './ReturnFormPage';

vi.spyOn(returnOrderService, 'getHousings').mockResolvedValue([{ ID: 7, HousingCode: 'RK001' }]);
const count = () => document.querySelector<HTMLInputElement>('.quantity-field input')?.value;

test('nothing of an arrival goes back before somebody says so', async () => {
  const line = { GoodsName: '球阀', StockNum: 20, InStockNum: 12 } as GoodsLine;
  vi.spyOn(warehousingService, 'getDetails').mockResolvedValue([line]);
  const { click } = await mount(<Page />);
  await click('.adm-list-item-content-arrow');
  await tap('确定');
  await expect.poll(count).toBe('0');
});

test('a quantity that was stored as a text counts', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const line = { GoodsName: '球阀', StockNum: '2.00' as unknown, InStockNum: 12 } as GoodsLine;
  const application = { ID: 5, PurchaseApplyNo: 'RK001', GoodsDetails: [line] } as MaterialApplication;
  vi.spyOn(returnOrderService, 'get').mockResolvedValue(application);
  const place = { match: { params: { returnID: '5' } } } as object;
  await mount(<Page {...place} />);
  await expect.poll(count).toBeTruthy();
  await tap('提交');
  expect(fail.mock.lastCall?.[0]).toBe('请填写退货理由');
});
