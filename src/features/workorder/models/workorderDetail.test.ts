/*
 * Checks how the detail model reshapes what the server sends: the times of patrol lines, the kind
 * of an order and the topics that count as ratings. Each test stubs a service, dispatches one load
 * and looks at the value it resolves to. The rating test stubs the HTTP call beneath the service,
 * so that the service's own handling of an empty answer runs as well.
 */
import { expect, test, vi } from 'vitest';
import { type Order, ProcessItemType } from '@/api/workorder/records';
import { equipmentRepairService, topicService, workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { workorderDetail } from './workorderDetail';

test('a patrol line knows when it was begun and left, and may have no points yet', async () => {
  // Latest first and with a gap, so taking the points in the order they come would fail. Text of
  // this fixed form sorts by time: 21:05:00 comes before 21:40:00.
  const times = ['2026-12-23 21:40:00', undefined, '2026-12-23 21:05:00'];
  const lines = [{ ID: 1, PointResults: times.map(CheckTime => ({ CheckTime })) }, { ID: 2 }];
  vi.spyOn(equipmentRepairService, 'getRecordLinePoints').mockResolvedValue(lines as any);
  expect(await store.dispatch(workorderDetail.getRecordLinePoints(7))).toMatchObject([
    { ID: 1, FirstCheckTime: times[2], LastCheckTime: times[0] },
    { ID: 2, PointResults: [], FirstCheckTime: undefined },
  ]);
});

test('a firm has catalogues of its own: what an inspection looks after is found by its name', async () => {
  const Order = { ID: 7, CatalogueID: 77, CatalogueName: '巡检工单' } as Order;
  vi.spyOn(workOrderService, 'get').mockResolvedValue({ Order });
  const equipments = vi.spyOn(equipmentRepairService, 'getRecordEquipments').mockResolvedValue([]);
  const detail = await store.dispatch(workorderDetail.getMyApplyDetail(7));
  expect(detail.Order.CatalogueID).toBe(ProcessItemType.xjgd);
  // This load depends on the replaced CatalogueID, so the name has to be resolved before the parts
  // are chosen.
  expect(equipments).toHaveBeenCalledWith({ WorkOrderID: 7 });
});

test('an order can be rated as long as nobody has done so, however the server puts that', async () => {
  const answer = vi.spyOn(topicService, 'httpGet');
  const query = { BindTableName: 'TQWorkOrder', BindTableID: 7 };
  const [said, rated] = [
    { ID: 1, IsEvaluate: false },
    { ID: 2, IsEvaluate: true },
  ];
  for (const [Items, ratings] of [
    [undefined, []],
    [[said], []],
    [[said, rated], [rated]],
  ]) {
    // The first case answers with nothing at all, the second with plain talk only; both must end
    // as an empty page with a total of 0.
    answer.mockResolvedValue(Items && { Items, TotalItems: Items.length });
    const found = await store.dispatch(workorderDetail.getCommentList(query));
    expect(found).toMatchObject({ Items: ratings, TotalItems: ratings!.length });
  }
  // Much has been said since it was rated.
  const topics = [...Array.from({ length: 30 }, () => said), rated];
  answer.mockImplementation(async (_, options) => {
    // Cuts off at ten topics unless told otherwise. The rating is the 31st, so it is found only
    // because the model asks for 100.
    const { PageSize = 10 } = options!.params as { PageSize?: number };
    return { Items: topics.slice(0, PageSize), TotalItems: topics.length };
  });
  expect(await store.dispatch(workorderDetail.getCommentList(query))).toMatchObject({ Items: [rated] });
});
