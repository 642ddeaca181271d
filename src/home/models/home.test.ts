/*
 * Runs the effects of the home model in the real store, with the answers of the services replaced.
 * The tests look at what the effects answer and at what they leave in the browser's storage. One
 * ends the session while answers are pending, the other lets a single question fail.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { firmAddressBookService } from '@/api/contacts/services';
import { processCenterService } from '@/api/home/services';
import { warehouseService } from '@/api/stock/services';
import { application, store } from '@/framework/application';
import { settle } from '../../../tests/pending';
import { HomeMenu } from '../menu';
import { home } from './home';

const getStockWareHouse = vi.spyOn(warehouseService, 'getStockWareHouse');
// The effects write to both storages, so a menu or name left by one test would show up in the
// next.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  vi.spyOn(firmAddressBookService, 'getByUserID').mockResolvedValue([]);
  vi.spyOn(firmAddressBookService, 'isInAddressbook').mockResolvedValue(true);
  vi.spyOn(processCenterService, 'getControlMenuList').mockResolvedValue([]);
  vi.spyOn(processCenterService, 'getCustomerName').mockResolvedValue('远禾供应链');
  getStockWareHouse.mockResolvedValue([{ ID: 1 }] as any);
});

test('what was on its way at the sign-out is not kept for the next person', async () => {
  const load = () => {
    void store.dispatch(home.handleMenus());
    void store.dispatch(home.getCustomerName());
  };
  const kept = () => [sessionStorage.getItem('menus') !== null, localStorage.getItem('CompanyName')];

  load();
  // Ends the session before an answer of `load` can be handled, as nothing has been awaited yet.
  application.endSession();
  await settle();
  expect(kept()).toEqual([false, null]);

  // The same calls without a sign-out do store both, which shows that the sign-out made the
  // difference above.
  load();
  await vi.waitFor(() => expect(kept()).toEqual([true, '远禾供应链']));
});

test('a question without an answer takes away its entry, and is asked again at the next visit', async () => {
  // Only the first question fails; the next one gets the answer set in `beforeEach`.
  getStockWareHouse.mockClear().mockRejectedValueOnce({ errmsg: '服务暂时不可用' });
  const answers = [await store.dispatch(home.handleMenus()), await store.dispatch(home.handleMenus())];
  expect(answers.map(menus => menus.includes(HomeMenu.wpkc))).toEqual([false, true]);
  await store.dispatch(home.handleMenus());
  expect(getStockWareHouse).toHaveBeenCalledTimes(2);
});
