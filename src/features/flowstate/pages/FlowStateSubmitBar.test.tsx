/*
 * Checks what the submit bar asks before a route is taken, and what it makes of a route whose
 * answer was lost or refused. Each test gives the bar a small request with one route, taps that
 * route's button and reads the dialogs or toasts. In the later tests `getState` plays the server
 * that is asked where the request stands now; the node and the handlers it reports decide between
 * success and refusal.
 */
import { expect, test, vi } from 'vitest';
import { type FlowNode, type FlowRoute, RouteShowType, type StateRecord } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { WorkOrderTrigger as Trigger } from '@/api/workorder/records';
import { RequestFailure } from '@/framework/http/failures';
import { mount, popupsGone, tap } from '../../../../tests/mount';
import { smallForm } from '../../../../tests/smallForm';
import { toastText } from '../../../../tests/toastText';
import { FlowStateSubmitBar, type RequestForm } from './FlowStateSubmitBar';

test.each([
  ['is not taken while the form around has a fault', false],
  ['asks its questions when all is filled in', true],
])('a route with questions %s', async (_, isFilled) => {
  // These promises never settle, so the dialog has to open without waiting for them.
  vi.spyOn(stateFlowProcessService, 'getState').mockReturnValue(new Promise(() => {}));
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockReturnValue(new Promise(() => {}));
  const change = ({ Flow }: StateRecord) => {
    const way = { RouteID: 5, RouteName: '申请延时', FromNodeID: 1, ToNodeID: 2 };
    Flow.Process.Routes = [{ ...way, ShowType: RouteShowType.ModalInput } as FlowRoute];
  };
  const record = smallForm({ note: {} }, { change }).record as StateRecord;
  const form = {
    awaitNumbers: async () => {},
    // Undefined is how a page says that something in its form is wrong; the bar then opens no
    // dialog over it.
    getFormData: () => (isFilled ? record : undefined),
  } as RequestForm;
  const { click } = await mount(<FlowStateSubmitBar stateData={record} form={form} isAutoSubmit />);
  await click('.route button');
  expect(!!document.querySelector('[role=dialog]')).toBe(isFilled);
});

/**
 * `seen` can only be read, `open` can be written in.
 */
const seen = [{ ControlCode: 'note', IsVisible: true }];
const open = [{ ControlCode: 'note', IsVisible: true, IsEditable: true }];

// The questions differ slightly: 您确定…吗? is the plain alert, 您确认…吗？ belongs to the dialog with
// fields. In the second row the route's empty list forbids nothing, so the next node decides and
// the fields are shown.
test.each([
  ['people may write at the next node, but not on the way', seen, open, '您确定撤回吗?'],
  ['the way leaves it to the next node, where people may write', [], open, '您确认撤回吗？'],
  ['nobody may write at the next node, whatever the way says', open, seen, '您确定撤回吗?'],
  ['people may write on the way and at the next node', open, open, '您确认撤回吗？'],
])('where %s, a route asks for as much', async (_, ofRoute, ofNode, question) => {
  vi.spyOn(stateFlowProcessService, 'getState').mockReturnValue(new Promise(() => {}));
  const change = ({ Flow: { Process } }: StateRecord) => {
    const way = { RouteID: 15, RouteName: '撤回', FromNodeID: 1, ToNodeID: 11, Permissions: ofRoute };
    Process.Routes = [way as unknown as FlowRoute];
    Process.Nodes = [{ NodeID: 11, Permissions: ofNode } as unknown as FlowNode];
  };
  const record = smallForm({ note: {} }, { change }).record as StateRecord;
  const { click } = await mount(<FlowStateSubmitBar stateData={record} isAutoSubmit />);
  await click('.route button');
  // Several dialogs may be in the document; the last one is the newest.
  expect([...document.querySelectorAll('[role=dialog]')].pop()?.textContent).toContain(question);
});

/** A request that waits at node 1, with one way on. */
function recordWith(way: Partial<FlowRoute>): StateRecord {
  const change = ({ Flow: { Process } }: StateRecord) => {
    Process.Routes = [{ RouteID: 5, RouteName: '催办', FromNodeID: 1, ...way } as FlowRoute];
    // The nodes have no `Permissions`, so nobody writes at the next one. A route that leads there
    // asks plainly, and the request goes as it was saved.
    Process.Nodes = [1, 2].map(NodeID => ({ NodeID }) as FlowNode);
  };
  return smallForm({ note: {} }, { change }).record as StateRecord;
}

const handler = [{ ID: 1 }];
// The node is where the server says the request stands after the lost answer. Route to 2 and
// request at 2 means taken; request at 3 means somebody else led it on. A grab leads to 2 for
// whoever was first, so there the handlers decide. A route from 1 to 1 leaves no trace when
// nothing was filled in, so the user is told that it may have succeeded.
test.each<[string, { ToNodeID: number; TriggerCode?: string }, node: number, handlers: object[], string]>([
  ['it was taken', { ToNodeID: 2 }, 2, [], '催办成功'],
  ['somebody else has sent it elsewhere', { ToNodeID: 2 }, 3, [], '您已不是当前表单的处理人'],
  ['the user has grabbed it', { ToNodeID: 2, TriggerCode: Trigger.Grab }, 2, handler, '催办成功'],
  ['a colleague has', { ToNodeID: 2, TriggerCode: Trigger.Grab }, 2, [], '您已不是当前表单的处理人'],
  ['it stays, and says nothing', { ToNodeID: 1 }, 1, handler, '上次提交可能已经成功'],
])(
  'after a lost answer the server is asked what has become of a route: %s',
  async (_, way, node, users, said) => {
    const record = recordWith(way);
    const getState = vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue(record);
    // A timeout leaves open whether the route was taken, unlike the refusal in the last test.
    vi.spyOn(stateFlowProcessService, 'transitState').mockRejectedValue(new RequestFailure(504, '网关超时'));
    const { click } = await mount(<FlowStateSubmitBar stateData={record} isAutoSubmit />);
    const answer = async (text: string) => {
      await tap(text);
      await popupsGone();
    };
    await click('.route button');
    await answer('确认');
    await answer('知道了');
    const State = { ...record.State, CurNodeID: node };
    getState.mockResolvedValue({ ...record, State, CurrentUserList: users } as StateRecord);
    // The second tap first finds out what became of the lost try.
    await click('.route button');
    // Only a request that is still at node 1 brings the question up again; otherwise the outcome
    // is known before anything is asked.
    if (node === 1) await answer('确认');
    expect(document.body.textContent).toContain(said);
  },
);

test.each([
  ['the user alone could take it', handler, '催办成功'],
  ['a colleague may have been faster', [...handler, { ID: 2 }], '您已不是当前表单的处理人'],
])('a route is refused that the request has taken all the same: %s', async (_, users, said) => {
  const record = { ...recordWith({ ToNodeID: 2 }), CurrentUserList: users } as StateRecord;
  // The handlers are counted in the record that the page shows, not in this newer one, whose list
  // is empty. One handler and the request at node 2 means the user's own earlier try came in; with
  // two, a colleague may have done it.
  const now = { ...record, State: { ...record.State, CurNodeID: 2 }, CurrentUserList: [] };
  vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue(now as StateRecord);
  vi.spyOn(stateFlowProcessService, 'transitState').mockRejectedValue({
    errmsg: '您已不是当前表单的处理人',
  });
  const { click } = await mount(<FlowStateSubmitBar stateData={record} isAutoSubmit />);
  await click('.route button');
  await tap('确认');
  await popupsGone();
  await expect.poll(toastText).toContain(said);
});
