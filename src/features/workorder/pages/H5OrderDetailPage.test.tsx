/*
 * Mounts the detail page with a mocked order service and checks the notice for an order whose flow
 * state ID is 0.
 */
import { expect, test, vi } from 'vitest';
import type { Order } from '@/api/workorder/records';
import { workOrderService } from '@/api/workorder/services';
import { mount } from '../../../../tests/mount';
import { Page } from './H5OrderDetailPage';

test('an order that has lost its flow says so', async () => {
  const Order = { Subject: '2号冷却塔', OrderNo: 'SB01', FlowStateID: 0 } as Order;
  vi.spyOn(workOrderService, 'get').mockResolvedValue({ Order });
  const match = { params: { workorderID: '7' } } as any;
  const { find } = await mount(<Page match={match} />);
  // Compares the whole text, so anything drawn besides subject, number and notice would fail too.
  expect(find('main')!.textContent).toBe('2号冷却塔SB01工单的流程信息不存在，请联系管理员');
});
