/*
 * Checks two changes made to an order's routes before they are offered: completion is disabled
 * while something is unregistered, and the grab route gets its trigger from its name. The records
 * hold little more than the fields these functions read, hence the casts.
 */
import { expect, test } from 'vitest';
import type { StateRecord } from '@/api/flowstate/records';
import {
  type EquipmentRecord,
  ProcessItemType,
  type WorkOrderDetailData,
  WorkOrderTrigger,
} from '@/api/workorder/records';
import { getRouteList } from '../flowstate/routeList';
import { offeredState, toGrab } from './offeredState';

test('an order is completed once all is registered; at a later step nobody could register it any more', () => {
  const { wbgd, xjgd } = ProcessItemType;
  const isPale = (CatalogueID: number, FlowStateStatus: string) => {
    const Routes = [{ RouteID: 7, RouteName: '确认完成' }];
    const detail = {
      Order: { CatalogueID, FlowStateStatus },
      StateVM: { Flow: { Process: { Routes } } },
    } as unknown as WorkOrderDetailData;
    const equipments = [{ Status: 0 } as EquipmentRecord];
    const { Flow } = offeredState(detail, { equipments, isWBSure: false });
    return !!Flow.Process.Routes![0].disabled;
  };
  for (const kind of [wbgd, xjgd]) {
    // The open equipment and the unconfirmed result stay the same throughout, so the status alone
    // decides: the first three count as under way, the last two do not.
    const statuses = ['处理中', '延时驳回', '关闭驳回', '待复核', '主管确认'];
    expect(statuses.map(status => isPale(kind, status))).toEqual([true, true, true, false, false]);
  }
});

test('an order can be grabbed by the way of that name, whatever trigger the firm gives it', () => {
  const Routes = ['抢单', '派单'].map(RouteName => ({ RouteName, FromNodeID: 2 }));
  // Neither route brings a TriggerCode. toGrab gives one to 抢单 alone, so 派单 has to drop out of the
  // filter.
  const record = { State: { CurNodeID: 2 }, Flow: { Process: { Routes } } } as unknown as StateRecord;
  const triggerCodes = [WorkOrderTrigger.Grab];
  expect(getRouteList(toGrab(record), { triggerCodes }).map(({ RouteName }) => RouteName)).toEqual(['抢单']);
});
