/*
 * Replays a batch inspection of one equipment whose order was already sent from its own page, with
 * all services mocked, and checks what is registered at the equipment.
 */
import { expect, test, vi } from 'vitest';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { type EquipmentRecord, InspectionStatus } from '@/api/workorder/records';
import {
  equipmentRepairService,
  serviceCenterOrderService,
  workOrderService,
} from '@/api/workorder/services';
import { batchInspect } from './batchInspect';
import { sentOrders } from './models/wrokorderCreate';

test('an equipment whose own page got no answer keeps the order from there, and what it has found', async () => {
  const [ID, FlowStateID, DeviceOrderID] = [7, 31, 40];
  const Status = InspectionStatus.Abnormal;
  sentOrders.set(ID, { step: { ID: FlowStateID, CurNodeID: 1 }, Status });
  vi.spyOn(serviceCenterOrderService, 'getCatalogDTO').mockResolvedValue({ Catalog: { ID: 5 } } as never);
  // The remembered step stood at node 1 and the server now reports node 2: the order did go
  // through.
  vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue({ State: { CurNodeID: 2 } } as never);
  const rows = { Items: [{ Order: { ID: DeviceOrderID, FlowStateID } }] };
  vi.spyOn(workOrderService, 'getPaged').mockResolvedValue(rows as never);
  const register = vi.spyOn(equipmentRepairService, 'updateRecordEquipment').mockResolvedValue(true);
  await batchInspect([{ ID, Status: 0, DeviceFlowCode: 'xunjian' } as EquipmentRecord], () => {});
  // One registration, with order 40 and the remembered abnormal status rather than the normal one
  // of a batch; afterwards the memory of the order is cleared.
  expect(register.mock.calls).toEqual([[{ ID, Status, FlowStateID, DeviceOrderID }]]);
  expect(sentOrders.size).toBe(0);
});
