import { expect, test, vi } from 'vitest';
import { equipmentRepairService, topicService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { workorderDetail } from './workorderDetail';

test('a patrol line knows when it was begun and left, and may have no points yet', async () => {
  const times = ['2026-12-23 21:40:00', undefined, '2026-12-23 21:05:00'];
  const lines = [{ ID: 1, PointResults: times.map(CheckTime => ({ CheckTime })) }, { ID: 2 }];
  vi.spyOn(equipmentRepairService, 'getRecordLinePoints').mockResolvedValue(lines as any);
  expect(await store.dispatch(workorderDetail.getRecordLinePoints(7))).toMatchObject([
    { ID: 1, FirstCheckTime: times[2], LastCheckTime: times[0] },
    { ID: 2, PointResults: [], FirstCheckTime: undefined },
  ]);
});

test('an order can be rated as long as nothing has been said about it, however the server puts that', async () => {
  vi.spyOn(topicService, 'httpGet').mockResolvedValue(undefined as any);
  const query = { BindTableName: 'TQWorkOrder', BindTableID: 7 };
  expect(await store.dispatch(workorderDetail.getCommentList(query))).toMatchObject({ TotalItems: 0 });
});
