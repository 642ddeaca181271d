import { expect, test, vi } from 'vitest';
import { type FlowRoute, RouteShowType, type StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { mount } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import { FlowStateSubmitBar, type RequestForm } from './FlowStateSubmitBar';

test.each([
  ['is not taken while the form around has a fault', false],
  ['asks its questions when all is filled in', true],
])('a route with questions %s', async (_, isFilled) => {
  vi.spyOn(stateFlowProcessService, 'getState').mockReturnValue(new Promise(() => {}));
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockReturnValue(new Promise(() => {}));
  const change = ({ Flow }: StateRecord) => {
    const way = { RouteID: 5, RouteName: '申请延时', FromNodeID: 1, ToNodeID: 2 };
    Flow.Process.Routes = [{ ...way, ShowType: RouteShowType.ModalInput } as FlowRoute];
  };
  const record = smallForm({ note: {} }, { change }).record as StateRecord;
  const form = { getFormData: () => (isFilled ? record : undefined) } as RequestForm;
  const { click } = await mount(<FlowStateSubmitBar stateData={record} form={form} isAutoSubmit />);
  await click('.route button');
  expect(!!document.querySelector('[role=dialog]')).toBe(isFilled);
});
