import { expect, test } from 'vitest';
import { type EquipmentRecord, ProcessItemType, type WorkOrderDetailData } from '@/api/workorder/records';
import { offeredState } from './offeredState';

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
    const statuses = ['处理中', '延时驳回', '关闭驳回', '待复核', '主管确认'];
    expect(statuses.map(status => isPale(kind, status))).toEqual([true, true, true, false, false]);
  }
});
