/*
 * Checks that the detail page of a return shows a quantity for goods that have none stored.
 */
import { expect, test, vi } from 'vitest';
import type { MaterialApplication } from '@/api/stock/records';
import { returnOrderService } from '@/api/stock/services';
import { mount } from '../../../../tests/mount';
import { Page } from './ReturnDetailPage';

test('goods of the arrival that stay say 0', async () => {
  // The second line has no StockNum on purpose; the page has to show 0 instead of leaving a gap.
  const GoodsDetails = [
    { GoodsName: '水管', GoodsUnit: '米', StockNum: 2 },
    { GoodsName: '龙头', GoodsUnit: '个' },
  ];
  vi.spyOn(returnOrderService, 'get').mockResolvedValue({ GoodsDetails } as MaterialApplication);
  const place = { match: { params: { returnID: '7' } } } as object;
  const { host } = await mount(<Page {...place} />);
  await expect.poll(() => host.textContent).toMatch(/退货数量：2 米.*退货数量：0 个/);
});
