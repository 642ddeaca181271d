/*
 * Mounts the page with three batches that say less and less about themselves, and checks the title
 * that each tab falls back to.
 */
import { expect, test, vi } from 'vitest';
import { pictureService } from '@/api/files/services';
import type { WareHousing } from '@/api/stock/records';
import { purchaseService, warehousingService } from '@/api/stock/services';
import { mount } from '../../../../tests/mount';
import { Page } from './WarehousingDetailPage';

test('batches are told apart by their codes, their names and their numbers', async () => {
  const batches: Partial<WareHousing>[] = [{ HousingCode: 'RK001' }, { Title: '五金入库' }, {}];
  vi.spyOn(pictureService, 'getAll').mockResolvedValue([]);
  vi.spyOn(purchaseService, 'getPurchaseHousing').mockResolvedValue({ CanConfirm: false });
  vi.spyOn(warehousingService, 'getLogs').mockResolvedValue([]);
  // The IDs run from 1 to 3, as the tabs are keyed by them.
  const housings = batches.map((batch, index) => ({ ...batch, ID: index + 1 }) as WareHousing);
  vi.spyOn(warehousingService, 'getHousings').mockResolvedValue(housings);
  const place = { match: { params: { warehousingID: '7' } } } as object;
  const { host } = await mount(<Page {...place} />);
  // A function, so that each poll reads the tabs afresh.
  const tabs = () => [...host.querySelectorAll('[role=tab]')].map(({ textContent }) => textContent);
  // The first batch shows its code. The second has none, so its name is joined with its place, 2.
  // The third has neither and is left with 3.
  await expect.poll(tabs).toEqual(['RK001', '五金入库-2', '3']);
});
