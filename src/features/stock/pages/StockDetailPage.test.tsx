/*
 * Mounts the page for goods whose `ID` is 5 and whose `GoodsID` is 77, and expects one request for
 * pictures, made under 77.
 */
import { expect, test, vi } from 'vitest';
import { pictureService } from '@/api/files/services';
import { store } from '@/framework/application';
import { mount } from '../../../../tests/mount';
import { stock } from '../models/stock';
import { Page } from './StockDetailPage';

test('the picture is that of the goods, whatever number their row in the warehouse has', async () => {
  const listed = vi.spyOn(pictureService, 'getAll').mockResolvedValue([]);
  // Has to come before mounting, because the page asks for the pictures as it mounts.
  void store.dispatch(stock.input({ detail: { ID: 5, GoodsID: 77, GoodsName: '球阀' } as any }));
  await mount(<Page />);
  expect(listed).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ BindTableID: 77 }));
});
