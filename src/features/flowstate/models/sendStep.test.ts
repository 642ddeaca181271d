/*
 * Tests how a handled request is given a route and approvers and is then sent, through
 * `flowApprovalSubmit` and `flowApprovalDetail` in the real store. Before each test a fresh sample
 * record is opened as a form and put into both models, with route 7 and no approvers. `standsAt`
 * and `offer` set what the server says about the request's place and its open ways, which sending
 * asks for before the request itself goes out. The store outlives each test, so only the fields
 * set in `beforeEach` start anew.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import type { PickedUser } from '@/api/contacts/records';
import type { FlowRoute, RouteApprovers } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { openForm } from '@/forms/open';
import { stateDetail } from '@/forms/policies';
import { store } from '@/framework/application';
import { mayHaveArrived, RequestFailure } from '@/framework/http/failures';
import { dateAfterDays } from '@/framework/utils/dateSteps';
import { sampleRecord } from '../../../../dev/gallery/sampleForm';
import { flowApprovalDetail } from './flowApprovalDetail';
import { flowApprovalSubmit } from './flowApprovalSubmit';

const user = (ID: number): PickedUser => ({ ID, RealName: `员工${ID}`, UserName: `user${ID}` });
const route = { RouteID: 7, RouteName: '送审' } as FlowRoute;

/**
 * Made anew before each test, so that a test may change it freely.
 */
let record: ReturnType<typeof sampleRecord>;
beforeEach(() => {
  // Answers left over from an earlier `standsAt` or `offer` would otherwise decide the next test.
  vi.restoreAllMocks();
  localStorage.setItem('UnitID', '1');
  record = sampleRecord();
  record.CurrentNode!.LimitDays = 2;
  // User 77 shares the node, so a request can stay there after the current user's turn has ended.
  record.CurrentUserList = [record.CurrentUser, user(77)];
  const form = openForm(record, [], stateDetail, { saved: record.Flow.Form });
  // Both models need the form: `flowApprovalSubmit` asks for routes with the one kept in
  // `flowApprovalDetail`, but sends its own.
  void store.dispatch(flowApprovalDetail.input({ form }));
  void store.dispatch(flowApprovalSubmit.input({ form, route, approvals: [] }));
});

/** Where the request has got to, and whose turn it is there. */
const standsAt = (CurNodeID: number, ...handlers: number[]) =>
  vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue({
    State: { ...record.State, CurNodeID },
    CurrentUser: record.CurrentUser,
    CurrentUserList: handlers.map(ID => ({ ID })),
  } as any);

/** The ways that are open, each with those who can be asked. */
const offer = (...ways: [FlowRoute, ...number[]][]) =>
  vi
    .spyOn(stateFlowProcessService, 'getStateRoutes')
    .mockResolvedValue(ways.map(([Route, ...ids]) => ({ Route, Approvers: { Items: ids.map(user) } })));

test('a handled request goes to those who were chosen, with the opinions that were written', async () => {
  // The request still stands where the form was opened and it is the current user's turn;
  // otherwise nothing would be sent.
  standsAt(record.State.CurNodeID, record.CurrentUser.ID);
  const send = vi.spyOn(stateFlowProcessService, 'sendState').mockResolvedValue({});
  // Written into the record after the form was opened, so the opinion is sent only if the form
  // shares these controls.
  record.Flow.Form.Controls.find(({ ControlCode }) => ControlCode === 'opinion')!.Value = '同意';
  // Each row holds the chosen approvers, what the payload must have as `Approvers`, and the
  // route's name if it isn't the usual one. Nobody chosen goes out as false, the user with the ID
  // 0 as an empty list, and real people as they are.
  const chosen: [PickedUser[], unknown, name?: string][] = [
    [[], false],
    [[{ ...user(0), RealName: '结束' }], [], '同意并结束'],
    [[user(3)], [user(3)]],
  ];
  for (const [approvals, Approvers, RouteName = '送审'] of chosen) {
    // The way is offered under the row's name but keeps its `RouteID` of 7, so the stored route
    // still counts as open.
    offer([{ ...route, RouteName }, 3]);
    void store.dispatch(flowApprovalSubmit.input({ approvals }));
    await store.dispatch(flowApprovalSubmit.sendState());
    expect(send.mock.lastCall![0]).toMatchObject({
      StateID: 88,
      RouteID: 7,
      Approvers,
      Circulators: [],
      Opinions: [{ OpinionControlID: 'opinion', SignContent: '同意', SignFlag: 0 }],
      LimitTime: `${dateAfterDays(new Date(), 2)} 23:59:00`,
      UnitID: '1',
    });
  }
});

// The limit may be a text with a unit behind the number: `5天` counts as 5. With 0 or nothing set,
// 3 days apply.
test.each([
  ['5', 5],
  ['5天', 5],
  ['0', 3],
  [undefined, 3],
])('a flow that gives people %j days has them decide in time', async (LimitDays, days) => {
  // The form is already open at this point, so the limit has to be read when the request is sent.
  record.CurrentNode!.LimitDays = LimitDays as never;
  standsAt(record.State.CurNodeID, record.CurrentUser.ID);
  offer([route, 3]);
  const send = vi.spyOn(stateFlowProcessService, 'sendState').mockResolvedValue({});
  await store.dispatch(flowApprovalSubmit.sendState());
  expect(send.mock.lastCall![0].LimitTime).toBe(`${dateAfterDays(new Date(), days)} 23:59:00`);
});

test.each([
  ['another node', 9, 1],
  ['the same node, where others still decide', undefined, 77],
])('a request that has gone on to %s is not sent', async (_, node, handler) => {
  // Without a node of its own, a row keeps the record's. There the only handler left is 77, so the
  // current user's turn is over although the request hasn't moved.
  standsAt(node ?? record.State.CurNodeID, handler);
  const send = vi.spyOn(stateFlowProcessService, 'sendState').mockResolvedValue({});
  await expect(store.dispatch(flowApprovalSubmit.sendState())).rejects.toMatchObject({
    errmsg: '您已不是当前表单的处理人',
  });
  expect(send).not.toHaveBeenCalled();
});

test('what somebody else has filled in meanwhile is seen before the request is sent; opinions are left to each', async () => {
  // `standsAt` returns the spy, and calling it gives the same object that later calls will get.
  // `save` can therefore change what the server holds by writing into `fresh`.
  const fresh = await standsAt(record.State.CurNodeID, record.CurrentUser.ID)({});
  const send = vi.spyOn(stateFlowProcessService, 'sendState').mockResolvedValue({});
  offer([route, 3]);
  void store.dispatch(flowApprovalSubmit.input({ approvals: [user(3)] }));
  const save = (...Controls: object[]) => {
    fresh.State.FormData = JSON.stringify({ Controls });
  };
  const amount = { ControlCode: 'amount', Value: '100' };
  // The form was loaded with an amount of 100. A server that holds 80 stops the sending with
  // `isOutdated`. Once the amount is 100 again, only the opinion `said` differs, and that holds
  // nothing up.
  record.State.FormData = JSON.stringify({ Controls: [amount, { ControlCode: 'said', StorageRegion: 1 }] });
  save({ ...amount, Value: '80' });
  await expect(store.dispatch(flowApprovalSubmit.sendState())).rejects.toMatchObject({ isOutdated: true });
  expect(send).not.toHaveBeenCalled();
  save(amount, { ControlCode: 'said', StorageRegion: 1, Value: '同意' });
  await store.dispatch(flowApprovalSubmit.sendState());
  expect(send).toHaveBeenCalledOnce();
});

test('the first route comes with its approver, when there is no doubt who it is', async () => {
  record.Flow.Process.Nodes[0].DefaultApprover = { Users: [user(5)] };
  // Each row gives the route's name, who is offered and who must end up chosen. The default
  // approver 5 is taken if he is offered; failing that, a sole candidate is taken, and of several
  // nobody. The ending route gets the user with the ID 0 instead of the one offered.
  const ways: [name: string, offered: number[], chosen: number[]][] = [
    ['送审', [4, 5, 6], [5]],
    ['送审', [4], [4]],
    ['送审', [4, 6], []],
    ['同意并结束', [4], [0]],
  ];
  for (const [RouteName, offered, ids] of ways) {
    const answer: RouteApprovers = {
      Route: { ...route, RouteName },
      Approvers: { Items: offered.map(user) },
    };
    vi.spyOn(stateFlowProcessService, 'getStateRoutes').mockResolvedValue([answer]);
    await store.dispatch(flowApprovalSubmit.getStateRouter({ StateID: 88, FormData: '{}' }));
    const { route: first, approvals } = flowApprovalSubmit.state(store.getState()).toObject();
    expect([first, approvals?.map(({ ID }: PickedUser) => ID)]).toEqual([answer.Route, ids]);
  }
});

test('what was chosen while the first ways were still on their way stays', async () => {
  let answer!: (ways: RouteApprovers[]) => void;
  // The answer is held back, so that the choice below is made while the question is still open.
  const ways = new Promise<RouteApprovers[]>(resolve => {
    answer = resolve;
  });
  vi.spyOn(stateFlowProcessService, 'getStateRoutes').mockReturnValue(ways);
  const asked = store.dispatch(flowApprovalSubmit.getStateRouter({ StateID: 88, FormData: '{}' }));
  // `isChosen` marks a choice made by hand. Route 7 with user 4, which arrives afterwards, must
  // not replace route 8 with user 3.
  const chosen = { route: { ...route, RouteID: 8 }, approvals: [user(3)], isChosen: true };
  void store.dispatch(flowApprovalSubmit.input(chosen));
  answer([{ Route: route, Approvers: { Items: [user(4)] } }]);
  await asked;
  expect(flowApprovalSubmit.state(store.getState()).toObject()).toMatchObject(chosen);
  // `beforeEach` leaves `isChosen` alone, so it is put back here; otherwise later tests would
  // begin with a choice made by hand.
  void store.dispatch(flowApprovalSubmit.input({ isChosen: false }));
});

test.each([
  ['no route', []],
  ['a route without anybody to ask', [{ Route: route }]],
])('where there is %s, nobody is chosen', async (_, answer) => {
  vi.spyOn(stateFlowProcessService, 'getStateRoutes').mockResolvedValue(answer);
  // Somebody is chosen beforehand, so that the empty list at the end shows a choice that was
  // cleared, not one that was never made.
  void store.dispatch(flowApprovalSubmit.input({ approvals: [user(3)] }));
  await store.dispatch(flowApprovalSubmit.getStateRouter({ StateID: 88, FormData: '{}' }));
  expect(flowApprovalSubmit.state(store.getState()).get('approvals')).toEqual([]);
});

// Both values have to count as nothing saved: `JSON.parse` would throw on either of them.
test.each([undefined, ''])('a request without saved values or variables can be looked at', async FormData => {
  vi.spyOn(stateFlowProcessService, 'getState').mockResolvedValue({
    ...record,
    State: { ...record.State, FormData: FormData as string },
  });
  vi.spyOn(stateFlowProcessService, 'getStateVariables').mockResolvedValue(undefined as never);
  // Emptied first, so that the form found below can only come from the load.
  void store.dispatch(flowApprovalDetail.input({ form: undefined }));
  await store.dispatch(flowApprovalDetail.getWorkFlowDetail({ StateID: 88 }));
  expect(flowApprovalDetail.state(store.getState()).get('form')?.control('opinion')).toBeDefined();
});

test('what somebody has chosen stays while the form allows it, and is sent on no other way', async () => {
  standsAt(record.State.CurNodeID, record.CurrentUser.ID);
  const send = vi.spyOn(stateFlowProcessService, 'sendState').mockResolvedValue({});
  const other = { ...route, RouteID: 8, RouteName: '送总经理' };
  const shown = () => {
    const { route: way, approvals } = flowApprovalSubmit.state(store.getState()).toObject();
    return [way?.RouteID, approvals?.map(({ ID }: PickedUser) => ID)];
  };
  void store.dispatch(flowApprovalSubmit.input({ approvals: [user(4)], isChosen: true }));
  // Route 7 with user 4 is still on offer, though no longer in first place, so the choice stays.
  offer([other, 9], [route, 4, 5]);
  await store.dispatch(flowApprovalSubmit.getStateRouter({ StateID: 88, FormData: '{}' }));
  expect(shown()).toEqual([7, [4]]);

  // Now route 7 is gone. Sending must fail and clear the choice, and may not turn to route 8 by
  // itself.
  offer([other, 9]);
  const changed = { errmsg: expect.stringContaining('请确认审批人') };
  await expect(store.dispatch(flowApprovalSubmit.sendState())).rejects.toMatchObject(changed);
  expect(shown()).toEqual([undefined, []]);

  // What was only proposed gives way to the next proposal, which people see before it is sent.
  void store.dispatch(flowApprovalSubmit.input({ route, approvals: [user(4)], isChosen: false }));
  await expect(store.dispatch(flowApprovalSubmit.sendState())).rejects.toMatchObject(changed);
  expect(shown()).toEqual([8, [9]]);
  expect(send).not.toHaveBeenCalled();
  // The offer is the same as at the last try, so the proposal, route 8 with user 9, now goes out.
  await store.dispatch(flowApprovalSubmit.sendState());
  expect(send.mock.lastCall![0]).toMatchObject({ RouteID: 8, Approvers: [{ ID: 9 }] });
});

test('only when the request itself went out may it have arrived', async () => {
  // One failure serves for all three calls, so only the step at which it strikes can make the
  // difference.
  const lost = new RequestFailure(408, '服务器繁忙，请稍后重试。');
  // Tries to send, expects the failure and answers whether the request may have arrived in spite
  // of it.
  const doubts = async () => {
    const failure = await store.dispatch(flowApprovalSubmit.sendState()).catch((reason: unknown) => reason);
    expect(failure).toMatchObject({ errmsg: lost.errmsg });
    return mayHaveArrived(failure);
  };
  void store.dispatch(flowApprovalSubmit.input({ approvals: [user(3)] }));
  vi.spyOn(stateFlowProcessService, 'sendState').mockRejectedValue(lost);
  vi.spyOn(stateFlowProcessService, 'getState').mockRejectedValue(lost);
  // Here it fails while asking where the request stands, before anything was sent.
  expect(await doubts()).toBe(false);
  standsAt(record.State.CurNodeID, record.CurrentUser.ID);
  vi.spyOn(stateFlowProcessService, 'getStateRoutes').mockRejectedValue(lost);
  // The place is known now, but the open ways can't be loaded, so the request still hasn't gone
  // out.
  expect(await doubts()).toBe(false);
  offer([route, 3]);
  // Both questions are answered, so the failure comes from `sendState` itself: the server may have
  // taken the request and only its answer was lost.
  expect(await doubts()).toBe(true);
});
