/*
 * Runs the fill page against mocked flow services and checks which fields it marks, when it sends,
 * and which device it fills in. The requests are built by `smallForm`. Where the order of events
 * matters, `pending` holds an answer back until the test releases it, so that the page can be
 * looked at in between.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { ActionType, EventType, type FlowRoute, type StateRecord } from '@/api/flowstate/records';
import { flowNumberService, stateFlowProcessService } from '@/api/flowstate/services';
import { mount } from '../../../../tests/mount';
import { pending } from '../../../../tests/pending';
import { smallForm } from '../../../../tests/smallForm';
import { type FillPage, FlowStateApprovalFrom } from './FlowStateApprovalFrom';

test('every field that fails is marked, also the one that finds tenants', async () => {
  // `\S` wants at least one character that is not blank, so both empty fields fail.
  const ValidationRule = [{ ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '{0}不能为空' }];
  const record = smallForm({
    note: { ValidationRule },
    TQWorkOrder_CustomerName: { ControlName: '租户名称', ValidationRule },
  }).record as StateRecord;
  // The tenant field gets its search row from `ownItem` only if `isRepair` accepts the record.
  // That row has to show its fault by itself.
  record.Flow.FlowCode = 'WorkOrder_weixiu';
  vi.spyOn(stateFlowProcessService, 'createState').mockResolvedValue(record);
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  let page: FillPage;
  const { host } = await mount(
    <FlowStateApprovalFrom flowID={101} isEdit onRef={(opened: FillPage) => (page = opened)} />,
  );
  await act(async () => void page.getFormData());
  expect(host.querySelectorAll('.failed')).toHaveLength(2);
});

test('a form goes out with its serial number, though nothing in it asks for one', async () => {
  const TriggerEvent = [{ EventType: EventType.LOAD, ActionType: ActionType.NUM, ActionArgs: 'WX' }];
  const change = ({ Flow }: StateRecord) => {
    // The route has no `ShowType`, and with a form around the bar it asks nothing: one tap leads
    // straight to sending.
    Flow.Process.Routes = [{ RouteID: 5, RouteName: '提交', FromNodeID: 1, ToNodeID: 2 } as FlowRoute];
  };
  const record = smallForm({ number: { TriggerEvent } }, { change }).record as StateRecord;
  vi.spyOn(stateFlowProcessService, 'createState').mockResolvedValue(record);
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  const number = pending<string>();
  vi.spyOn(flowNumberService, 'getSerialNumber').mockReturnValue(number.promise);
  const send = vi.spyOn(stateFlowProcessService, 'transitState').mockResolvedValue({ State: record.State });
  const { click } = await mount(<FlowStateApprovalFrom flowID={101} />);
  await click('.route button');
  // The tap is still held in `awaitNumbers`. Sending now would send the form without its number.
  expect(send).not.toHaveBeenCalled();
  await act(async () => number.resolve('WX-1'));
  await vi.waitFor(() => expect(send).toHaveBeenCalledOnce());
  expect(JSON.parse(send.mock.lastCall![0].FormData!).Controls[0].Value).toBe('WX-1');
});

test('a form is about the device that it was opened for, also when an earlier one arrives after all', async () => {
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue([]);
  const create = vi.spyOn(stateFlowProcessService, 'createState');
  const open = async (EquipmentName: string) => {
    // Stored before mounting, because the page takes the device when it mounts and not when its
    // form arrives.
    sessionStorage.setItem('DeviceTemplateRelation', JSON.stringify({ EquipmentName }));
    const answer = pending<StateRecord>();
    create.mockReturnValueOnce(answer.promise);
    const arrive = () =>
      act(async () => answer.resolve(smallForm({ EquipmentName: {} }).record as StateRecord));
    return { arrive, ...(await mount(<FlowStateApprovalFrom flowID={124} isEdit />)) };
  };
  const first = await open('1号冷却塔');
  await first.unmount();
  const next = await open('2号冷却塔');
  // The first page is gone and its form comes late, while the second still waits. It must not use
  // up the device of the second.
  await first.arrive();
  await next.arrive();
  expect((next.find('input') as HTMLInputElement).value).toBe('2号冷却塔');
});
