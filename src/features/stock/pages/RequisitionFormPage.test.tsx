/*
 * Tests the requisition form from the mounted page down to mocked services. The first test loses
 * the answer to a request and checks that a second try neither makes the request twice nor sends
 * it the wrong way. The second checks the message for a malformed quantity. Both put the chosen
 * goods straight into the store instead of going through the picker.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { stateFlowProcessService } from '@/api/flowstate/services';
import type { RequestedGoods } from '@/api/stock/records';
import { warehouseService } from '@/api/stock/services';
import { serviceCenterOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { RequestFailure } from '@/framework/http/failures';
import type { PageWrap } from '@/framework/PageWrap';
import { toast } from '@/framework/toast';
import { mount, popupsGone, tap, write } from '../../../../tests/mount';
import { itemRequisitionAdd } from '../models/itemRequisitionAdd';
import { Page } from './RequisitionFormPage';

/**
 * FormData is a JSON text here because the page parses it before reading or writing the form.
 */
const recordAt = (CurNodeID: number) =>
  ({ State: { ID: 31, CurNodeID, FormData: '{"Controls":[]}' } }) as Awaited<
    ReturnType<typeof stateFlowProcessService.getState>
  >;

// The columns are the first button, the node the request is then found at, the second button, the
// route expected, the message and the last answer. In the first row a draft did come in at node
// 10, so sending it takes route 13. At node 1 nothing came in, so the order is posted again and no
// route is taken.
test.each([
  ['暂存', 10, '提交', 13, '提交成功'],
  ['暂存', 10, '暂存', 14, '暂存成功'],
  ['暂存', 1, '提交', undefined, '提交成功'],
  ['提交', 2, '提交', undefined, '提交成功', ''],
  ['提交', 2, '暂存', undefined, '提交成功', '知道了'],
])(
  'after the answer to %s got lost at node %i, %s takes the request on from there',
  async (first, node, next, route, said, answer = '确定') => {
    // The form takes its department from here; without an ID the check of 申请部门 would stop it.
    localStorage.setItem('DeptID', '11');
    const success = vi.spyOn(toast, 'success').mockReset();
    vi.spyOn(warehouseService, 'getAll').mockResolvedValue([]);
    vi.spyOn(serviceCenterOrderService, 'getCatalogDTO').mockResolvedValue({
      FlowID: 1,
      Catalog: {},
    } as never);
    vi.spyOn(stateFlowProcessService, 'createState').mockResolvedValue(recordAt(1));
    vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue(recordAt(node));
    const transit = vi
      .spyOn(stateFlowProcessService, 'transitState')
      .mockReset()
      .mockResolvedValue(undefined);
    const post = vi.spyOn(serviceCenterOrderService, 'post').mockReset();
    // The first post fails with 504, which leaves open whether the request came in; later ones
    // succeed.
    post
      .mockRejectedValueOnce(new RequestFailure(504, ''))
      .mockResolvedValue({ ID: 5, FlowStateID: 31 } as never);

    await mount(<Page onSent={() => {}} wrap={{ isOnTop: () => true } as PageWrap} />);
    const selectItems = [{ ID: 7, GoodsName: '球阀', num: 2 } as RequestedGoods];
    await act(() => store.dispatch(itemRequisitionAdd.input({ selectItems })));
    await write(document.querySelector('[placeholder=请输入申请原因]')!, '漏水');
    // An empty answer is filtered out, for the row that expects no further dialog.
    for (const text of [first, '确定', '知道了', next, answer].filter(Boolean)) {
      await tap(text);
      await popupsGone();
    }
    await expect.poll(() => success.mock.lastCall?.[0]).toBe(said);
    expect(transit.mock.calls.map(([way]) => way.RouteID)).toEqual(route ? [route] : []);
    // A second post is right only where the request still stands at node 1.
    expect(post).toHaveBeenCalledTimes(node === 1 ? 2 : 1);
  },
);

test('a quantity that is no number is refused by the name of its goods', async () => {
  const fail = vi.spyOn(toast, 'fail');
  const { find } = await mount(<Page onSent={() => {}} />);
  // The reason is left empty as well, but getCheckData lists the quantities before it, so the
  // quantity is what the message names.
  const selectItems = [{ ID: 7, GoodsName: '球阀', StockTotalNum: 9, num: '2,5' } as RequestedGoods];
  await act(() => store.dispatch(itemRequisitionAdd.input({ selectItems })));
  expect(find('.quantity-field input')).toHaveProperty('value', '2,5');
  await tap('提交');
  expect(fail.mock.lastCall?.[0]).toBe('球阀的数量不正确');
});
