import { expect, test, vi } from 'vitest';
import { type FlowNode, type FlowRoute, RouteShowType, type StateRecord } from '@/api/flowstate/records';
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

test.each([
  ['opens nothing itself', [{ ControlCode: 'note', IsVisible: true }], '您确定撤回吗?'],
  ['leaves it to the next node', [], '您确认撤回吗？'],
])(
  'where people may write at the next node, a route that %s asks for as much',
  async (_, Permissions, question) => {
    vi.spyOn(stateFlowProcessService, 'getState').mockReturnValue(new Promise(() => {}));
    const change = ({ Flow: { Process } }: StateRecord) => {
      const way = { RouteID: 15, RouteName: '撤回', FromNodeID: 1, ToNodeID: 11, Permissions };
      Process.Routes = [way as unknown as FlowRoute];
      Process.Nodes = [{ NodeID: 11, Permissions: [{ ControlCode: 'note', IsEditable: true }] } as FlowNode];
    };
    const record = smallForm({ note: {} }, { change }).record as StateRecord;
    const { click } = await mount(<FlowStateSubmitBar stateData={record} isAutoSubmit />);
    await click('.route button');
    expect([...document.querySelectorAll('[role=dialog]')].pop()?.textContent).toContain(question);
  },
);
