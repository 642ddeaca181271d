/*
 * Feeds the list one row of goods without a `StockNum` and expects 0 in front of its unit.
 */
import { expect, test, vi } from 'vitest';
import { tagService } from '@/api/shared/services';
import type { GoodsStock } from '@/api/stock/records';
import { goodsStockService, warehouseService } from '@/api/stock/services';
import { wholeList } from '@/framework/pagedList';
import { mount } from '../../../../tests/mount';
import { Page } from './StockListPage';

test('of goods that a warehouse never had there are 0', async () => {
  // `StockNum` is left out on purpose: its absence is the case under test.
  const goods = { ID: 0, GoodsName: '球阀', GoodsUnit: '个' } as GoodsStock;
  vi.spyOn(goodsStockService, 'httpGet').mockResolvedValue(wholeList([goods]));
  vi.spyOn(warehouseService, 'httpGet').mockResolvedValue([]);
  vi.spyOn(tagService, 'getTagMutiple').mockResolvedValue({});
  const { host } = await mount(<Page />);
  // The row is drawn after the answer arrives, so the text is polled.
  await expect.poll(() => host.textContent).toContain('库存：0 个');
});
