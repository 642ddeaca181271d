/*
 * Loads a list through the store and checks that one unreadable form costs only its own row's
 * fields, not the row or the list.
 */
import { expect, test, vi } from 'vitest';
import { workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { workorderAddList } from './workorderAddList';

test('a report whose form can not be read is listed without what stood in it', async () => {
  // A readable form, broken JSON and no form at all; a fourth row below lacks even the inner
  // state.
  const forms = ['{"Controls":[{"ControlName":"事件类型","Value":"地库积水"}]}', '{', undefined];
  const Items = [
    ...forms.map((FormData, ID) => ({ Order: { ID }, State: { State: { FormData } } })),
    { Order: { ID: 3 }, State: {} },
  ];
  vi.spyOn(workOrderService, 'httpGet').mockResolvedValue({ Items, TotalItems: 4 });
  await store.dispatch(workorderAddList.getList());
  const rows = workorderAddList.state(store.getState()).get('Items');
  expect(rows?.map(({ obj }) => obj)).toEqual([{ 事件类型: '地库积水' }, {}, {}, {}]);
});
