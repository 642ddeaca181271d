/*
 * Switches the type while counting fails, and checks that the old rows vanish, the error shows,
 * and a reload asks for the new type.
 */
import { expect, test, vi } from 'vitest';
import { ProcessItemType } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { mount, tap } from '../../../../tests/mount';
import { Page } from './WorkorderMySubmitPage';

const { wxgd, sjgd } = ProcessItemType;
const order = { ID: 7, CatalogueID: wxgd, CatalogueName: '维修工单', OrderNo: 'WX7', Subject: '门锁故障' };
const list = vi
  .spyOn(workOrderService, 'httpGet')
  .mockResolvedValue({ Items: [{ Order: order }], TotalItems: 1 });
/**
 * A function, so that each use reads the latest request and not the one made when this line ran.
 */
const asked = () => list.mock.lastCall?.[1]?.params;
const count = vi.spyOn(workOrderService, 'getWorkOrderCountList');

test('repairs are not passed off as events when those could not be counted', async () => {
  count.mockResolvedValue([{ Status: '处理中', Count: 1, QueryStatus: '1' }]);
  const { host } = await mount(<Page />);
  expect(host.textContent).toContain('WX7');
  count.mockRejectedValue({ errmsg: '服务暂时不可用' });
  await tap('筛选');
  await tap('事件工单');
  expect(host.textContent).not.toContain('WX7');
  expect(host.textContent).toContain('服务暂时不可用');
  // The status is '2' here and was '1' before, so the last check would notice a tab left over from
  // repairs.
  count.mockResolvedValue([{ Status: '待派单', Count: 1, QueryStatus: '2' }]);
  await tap('重新加载');
  expect(asked()).toMatchObject({ CatalogueID: sjgd, FlowStateStatuses: '2' });
});
