/*
 * Runs effects of the home model through the real store, with spies in place of the services, and
 * checks what they answer, store on the device and tell in a toast. The setup before each test
 * gives the questions of handleMenus good answers, so a test changes just what it is about. Both
 * storages are emptied first, because a menu kept by an earlier test would be used instead of new
 * requests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { firmAddressBookService } from '@/api/contacts/services';
import {
  bannerPictureService,
  noticeAnnouncementService,
  parkService,
  processCenterService,
} from '@/api/home/services';
import { warehouseService } from '@/api/stock/services';
import { workOrderService } from '@/api/workorder/services';
import { application, store } from '@/framework/application';
import { toast } from '@/framework/toast';
import { settle } from '../../../../tests/pending';
import { HomeMenu } from '../menu';
import { home } from './home';

const getStockWareHouse = vi.spyOn(warehouseService, 'getStockWareHouse');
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

  // Both are still waiting when the session ends, so neither the menu nor the name may be written.
  // The second load, after the sign-out, shows that later work is kept as usual.
  load();
  application.endSession();
  await settle();
  expect(kept()).toEqual([false, null]);

  load();
  await vi.waitFor(() => expect(kept()).toEqual([true, '远禾供应链']));
});

test('a question without an answer takes away its entry, which is told, and is asked again at the next visit', async () => {
  // Only the first call fails; the second falls back to the list with one warehouse from
  // beforeEach. mockClear drops the calls counted so far but leaves that answer in place.
  getStockWareHouse.mockClear().mockRejectedValueOnce({ errmsg: '服务暂时不可用' });
  const answers = [await store.dispatch(home.handleMenus()), await store.dispatch(home.handleMenus())];
  expect(answers.map(({ menus }) => menus.includes(HomeMenu.wpkc))).toEqual([false, true]);
  expect(answers.map(({ isMenuPartial }) => isMenuPartial)).toEqual([true, false]);
  // The second answer was whole and so was kept, which lets this third visit do without the
  // warehouse request: two calls, not three.
  await store.dispatch(home.handleMenus());
  expect(getStockWareHouse).toHaveBeenCalledTimes(2);
});

test('whoever is in no address book has a whole menu, whatever the server says for "no"', async () => {
  vi.mocked(firmAddressBookService.isInAddressbook).mockResolvedValue(undefined as any);
  expect(await store.dispatch(home.handleMenus())).toMatchObject({ isMenuPartial: false });
});

test('the orders that are due are those of the user', async () => {
  // Stored as text, but the request is expected to carry the number 7.
  localStorage.setItem('userID', '7');
  const orders = vi.spyOn(workOrderService, 'getPaged').mockResolvedValue({ Items: [] } as any);
  await store.dispatch(home.getTimeoutOrder());
  expect(orders.mock.lastCall).toMatchObject([{ PrincipalUserID: 7, IsDue: true }]);
});

test('a company that could not be loaded is told, unless the page already shows what has failed', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const nothing = { Items: [] } as any;
  const banners = vi.spyOn(bannerPictureService, 'getPaged').mockResolvedValue(nothing);
  vi.spyOn(noticeAnnouncementService, 'getPaged').mockResolvedValue(nothing);
  vi.spyOn(workOrderService, 'getPaged').mockResolvedValue(nothing);
  vi.spyOn(processCenterService, 'getProcessCountList').mockResolvedValue([]);
  vi.spyOn(parkService, 'getPaged').mockResolvedValue({ Items: [{ ID: 1, ParkName: '云栖园区' }] } as any);
  vi.mocked(processCenterService.getCustomerName).mockRejectedValue({ errmsg: '服务暂时不可用' });
  await store.dispatch(home.initPage());
  expect(fail).toHaveBeenCalledTimes(1);
  application.endSession();
  // With the banners failing too, one of the shown parts is rejected, so initPage leaves the toast
  // out and the count stays at 1.
  banners.mockRejectedValue({ errmsg: '服务暂时不可用' });
  await store.dispatch(home.initPage());
  expect(fail).toHaveBeenCalledTimes(1);
});
