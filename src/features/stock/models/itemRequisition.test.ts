/*
 * Sends the list request of the model through the real store, with just the HTTP answer replaced,
 * and reads the goods text of each row back from the state.
 */
import { expect, test, vi } from 'vitest';
import { workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { itemRequisition } from './itemRequisition';

test('a requisition whose form is lost is listed without its goods', async () => {
  // The first row lacks the inner `State`, the second the outer one as well; neither may break the
  // list.
  const Items = [{ Order: { ID: 1 }, State: {} }, { Order: { ID: 2 } }];
  vi.spyOn(workOrderService, 'httpGet').mockResolvedValue({ Items, TotalItems: 2 });
  await store.dispatch(itemRequisition.getList());
  expect(
    itemRequisition
      .state(store.getState())
      .get('Items')
      ?.map(({ wps }) => wps),
  ).toEqual(['', '']);
});
