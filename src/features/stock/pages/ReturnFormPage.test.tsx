import { expect, test, vi } from 'vitest';
import type { GoodsLine } from '@/api/stock/records';
import { returnOrderService, warehousingService } from '@/api/stock/services';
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
