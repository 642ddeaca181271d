import { expect, test, vi } from 'vitest';
import { firmAddressBookService } from '@/api/contacts/services';
import { oaNotificationService, parkService, processCenterService } from '@/api/home/services';
import { warehouseService } from '@/api/stock/services';
import { application, store } from '@/framework/application';
import { toast } from '@/framework/toast';
import { settle } from '../../../tests/pending';
import { toastText } from '../../../tests/toastText';
import './home';
import '@/my/models/setting';

test('what was on its way at the sign-out is not kept for the next person', async () => {
  vi.spyOn(firmAddressBookService, 'getByUserID').mockResolvedValue([]);
  vi.spyOn(firmAddressBookService, 'isInAddressbook').mockResolvedValue(true);
  vi.spyOn(warehouseService, 'getStockWareHouse').mockResolvedValue([]);
  vi.spyOn(processCenterService, 'getControlMenuList').mockResolvedValue([]);
  vi.spyOn(processCenterService, 'getCustomerName').mockResolvedValue('远禾供应链');
  const load = () => {
    void store.dispatch({ type: 'home/handleMenus' });
    void store.dispatch({ type: 'home/getCustomerName' });
  };
  const kept = () => [sessionStorage.getItem('menus') !== null, localStorage.getItem('CompanyName')];

  load();
  application.endSession();
  await settle();
  expect(kept()).toEqual([false, null]);

  load();
  await vi.waitFor(() => expect(kept()).toEqual([true, '远禾供应链']));
});

test.each([
  ['home/getPics', () => vi.spyOn(parkService, 'getPaged')],
  ['setting/getAllSceneAction', () => vi.spyOn(oaNotificationService, 'getAllScene')],
])('%s tells its failure only to the person who is still there', async (type, request) => {
  request().mockRejectedValue({ errmsg: '会话超时' });
  void store.dispatch({ type });
  application.endSession();
  await settle();
  expect(toastText()).toBeUndefined();

  void store.dispatch({ type });
  await vi.waitFor(() => expect(toastText()).toContain('会话超时'));
  toast.hide();
});
