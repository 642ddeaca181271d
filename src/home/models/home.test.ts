import { expect, test, vi } from 'vitest';
import { firmAddressBookService } from '@/contacts/services';
import { application, store } from '@/framework/application';
import { warehouseService } from '@/stock/services';
import { processCenterService } from '../services';
import './home';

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
  await new Promise(resolve => setTimeout(resolve));
  expect(kept()).toEqual([false, null]);

  load();
  await vi.waitFor(() => expect(kept()).toEqual([true, '远禾供应链']));
});
