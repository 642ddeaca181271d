/*
 * Runs loads of the process models through the real store against a replaced service, to check how
 * counts become tabs and what a missing answer becomes.
 */
import { expect, test, vi } from 'vitest';
import { processCenterService } from '@/api/home/services';
import { store } from '@/framework/application';
import { processCenter } from './processCenter';
import { processWait } from './processWait';

test('tabs are named by two characters and their count; what is overdue has none', async () => {
  // "待办理" is cut to "待办", the single character "完" stays whole, and a count of 0 still gets its
  // tab.
  const counts = vi.spyOn(processCenterService, 'getProcessCountList').mockResolvedValue([
    { Status: 0, StatusDesc: '待办理', Count: 12 },
    { Status: 3, StatusDesc: '超时', Count: 2 },
    { Status: 1, StatusDesc: '完', Count: 0 },
  ]);
  // The type is put into the state first, because getTabs reads it from there and not from an
  // argument.
  void store.dispatch(processWait.input({ CatalogueID: 20 }));
  expect(await store.dispatch(processWait.getTabs())).toEqual([
    { title: '待办 (12)', value: 0 },
    { title: '完 (0)', value: 1 },
  ]);
  expect(counts.mock.lastCall?.[0]).toMatchObject({ OrderTypeID: 20 });
});

test('where the server answers nothing, nothing is running late', async () => {
  vi.spyOn(processCenterService, 'getProcessList').mockResolvedValue(undefined as any);
  expect(await store.dispatch(processCenter.getTimeoutOrder())).toEqual([]);
});
