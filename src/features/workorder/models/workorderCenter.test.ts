/*
 * Opens the overview on three successive days under a set clock and reads the year and month from
 * the latest count request. The services are stubbed but the store is shared, so each opening
 * starts from the state that the one before it left.
 */
import { expect, test, vi } from 'vitest';
import { processCenterService } from '@/api/home/services';
import { workOrderExtensionService, workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { workorderCenter } from './workorderCenter';

test('the overview keeps the month that was chosen, until the next one begins', async () => {
  const count = vi.spyOn(workOrderExtensionService, 'getWorkOrderCountListNew').mockResolvedValue([]);
  vi.spyOn(workOrderService, 'httpGet').mockResolvedValue(undefined);
  vi.spyOn(processCenterService, 'getControlMenuList').mockResolvedValue([]);
  const openOn = async (day: string) => {
    vi.setSystemTime(new Date(`${day}T09:00:00`));
    await store.dispatch(workorderCenter.initPage());
    const { Year, Month } = count.mock.lastCall![0] as { Year: number; Month: number };
    return [Year, Month];
  };
  expect(await openOn('2026-12-30')).toEqual([2026, 12]);
  void store.dispatch(workorderCenter.input({ Month: 10 }));
  expect(await openOn('2026-12-31')).toEqual([2026, 10]);
  // January differs from the stored "2026-12", so the chosen October gives way to 2027 and 1.
  expect(await openOn('2027-01-01')).toEqual([2027, 1]);
  vi.useRealTimers();
});
