/*
 * Checks how a new request is filled in and sent, from its own page and from the second one where
 * the approvers are picked. Each test replaces the service calls with spies, mounts a page, taps
 * its buttons, and then looks at what reached the server or what is shown. Calls that fail once or
 * stay pending bring about the states in between: a retry, a wait for a number, an answer that got
 * lost. Tests of the second page put the form into the store first, since that page reads it from
 * there.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import type { ProjectRecord } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import { ActionType, EventType } from '@/api/flowstate/records';
import { flowNumberService } from '@/api/flowstate/services';
import { openForm } from '@/forms/open';
import { projectFill } from '@/forms/policies';
import { store } from '@/framework/application';
import { RequestFailure } from '@/framework/http/failures';
import { noFiles } from '@/shared/pages/Sending';
import { mount, tap } from '../../../../tests/mount';
import { pending } from '../../../../tests/pending';
import { smallProject } from '../../../../tests/smallForm';
import { approvalFromSubmit } from '../models/approvalFromSubmit';
import { Page as ApprovalFormSubmit } from './ApprovalFormSubmit';
import { type ApprovalFillPage, V3ApprovalFrom } from './ApprovalFrom';

// Only `trackEvent` is replaced, because the form page calls it on mounting and on each submit;
// the rest of the module stays real.
vi.mock('@/api/analytics/analytics', async original => ({
  ...(await original<object>()),
  trackEvent: () => {},
}));

const submit = '.foot button';
/**
 * With this rule an empty control keeps the form from being sent or handed over.
 */
const required = [{ ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '{0}不能为空' }];

test('another try to open a form goes on with the request that has been made', async () => {
  const create = vi.spyOn(flowProcessService, 'createProject').mockResolvedValue(smallProject({ note: {} }));
  // The first opening fails after the request has been created. The retry gets its variables, and
  // `createProject` must still have been called just once, with the string id "1" turned into the
  // number 1.
  vi.spyOn(flowProcessService, 'getProjectVariables')
    .mockRejectedValueOnce({ errmsg: '网络不稳定' })
    .mockResolvedValue([]);
  const { host, click } = await mount(<V3ApprovalFrom id="1" operation={vi.fn()} />);
  expect(host.textContent).toContain('网络不稳定');
  await click('main button');
  expect(host.textContent).toContain('note');
  expect(create.mock.calls).toEqual([[{ FlowID: 1 }]]);
});

test('a page around the form takes it over once it is in order, and not again before it has answered', async () => {
  const record = smallProject({ note: { ValidationRule: required } });
  vi.spyOn(flowProcessService, 'createProject').mockResolvedValue(record);
  vi.spyOn(flowProcessService, 'getProjectVariables').mockResolvedValue([]);
  const askWays = vi.spyOn(flowProcessService, 'getProjectRoutes');
  // Holds the resolver of the latest call, so `operation` counts as unanswered until the test
  // calls it.
  let answer = () => {};
  const operation = vi.fn((_: ProjectRecord) => new Promise<void>(resolve => (answer = resolve)));
  const { click } = await mount(<V3ApprovalFrom id={1} operation={operation} />);
  await click(submit);
  // The required note is still empty, so the first tap stops at the check.
  expect(operation).not.toHaveBeenCalled();
  // Written straight into the record, on which the open form is based.
  record.Flow.Form.Controls[0].Value = '走访园区企业';
  await click(submit);
  // This tap falls into the time before the answer and must not lead to a second call.
  await click(submit);
  expect(operation.mock.calls).toEqual([[record]]);
  await act(async () => answer());
  await click(submit);
  expect(operation).toHaveBeenCalledTimes(2);
  // A page that takes the form over chooses no route here, so none may be asked for.
  expect(askWays).not.toHaveBeenCalled();
});

test('until it is known whether another step follows, nothing is sent', async () => {
  vi.spyOn(flowProcessService, 'createProject').mockResolvedValue(smallProject({ note: {} }));
  vi.spyOn(flowProcessService, 'getProjectVariables').mockResolvedValue([]);
  const Approvers = { Items: [{ ID: 4, RealName: '沈嘉宁', UserName: 'shenjianing' }] };
  const ways = [{ Route: { RouteID: 7, RouteName: '送审' }, Approvers }];
  vi.spyOn(flowProcessService, 'getProjectRoutes').mockResolvedValue(ways as never);
  // The first answer fails, so the footer offers a retry in place of the submit button. The second
  // says that no further step follows, and the button appears.
  vi.spyOn(flowProcessService, 'isMultiplyNode')
    .mockRejectedValueOnce({ errmsg: '网络不稳定' })
    .mockResolvedValue(false);
  const send = vi.spyOn(flowProcessService, 'sendProject').mockResolvedValue({ Project: { ID: 1 } });
  const { find, click } = await mount(<V3ApprovalFrom id={1} showFlow />);
  expect(find(submit)).toBeNull();
  await click('.list-footer button');
  await click(submit);
  // Nobody has picked anything: the only route and its only approver are taken by themselves.
  // `RealName` is sent as `Name`.
  expect(send.mock.lastCall![0]).toMatchObject({
    ProjectID: 1,
    RouteID: 7,
    Approvers: [{ ID: 4, Name: '沈嘉宁' }],
  });
});

/** A new request that can only go to one person. */
function offerOneWay(record: ProjectRecord): void {
  const Approvers = { Items: [{ ID: 4, RealName: '沈嘉宁', UserName: 'shenjianing' }] };
  const ways = [{ Route: { RouteID: 7, RouteName: '送审' }, Approvers }];
  vi.spyOn(flowProcessService, 'createProject').mockResolvedValue(record);
  vi.spyOn(flowProcessService, 'getProjectVariables').mockResolvedValue([]);
  vi.spyOn(flowProcessService, 'getProjectRoutes').mockResolvedValue(ways as never);
  // With false the approvers belong on the form page itself, so one tap can send.
  vi.spyOn(flowProcessService, 'isMultiplyNode').mockResolvedValue(false);
}

/**
 * A function and not a ready promise, so each rejection arises only when a number is drawn.
 */
const refused = () => Promise.reject({ errmsg: '编号规则不存在' });

// Each case lists the answers to the draws in order, then the number that must be sent. In the
// second the first draw is refused and the submit draws again, which gives BXD-2. In the third
// both are refused and the request goes without a number.
test.each<[string, (() => Promise<string>)[], string?]>([
  ['is still on its way', [async () => 'BXD-1'], 'BXD-1'],
  ['has failed, and comes with the next try', [refused, async () => 'BXD-2'], 'BXD-2'],
  ['fails again', [refused, refused]],
])(
  'a new request waits for its number, which nobody can fill in: one that %s',
  async (_, answers, number) => {
    const TriggerEvent = [{ EventType: EventType.LOAD, ActionType: ActionType.NUM, ActionArgs: 'BXD' }];
    // Where no number is expected the rule is left out, as a required number would stop the form.
    const record = smallProject({ number: { TriggerEvent, ValidationRule: number ? required : [] } });
    offerOneWay(record);
    // Reset, so that the counts below start from zero in each case.
    const send = vi
      .spyOn(flowProcessService, 'sendProject')
      .mockReset()
      .mockResolvedValue({ Project: { ID: 1 } });
    const first = pending<void>();
    const draw = vi.spyOn(flowNumberService, 'getSerialNumber').mockReset();
    // The first draw hangs on `first`, so the tap on submit meets a number that is still on its
    // way, even in the cases where it is refused later.
    draw.mockImplementationOnce(() => first.promise.then(answers[0]));
    for (const answer of answers.slice(1)) draw.mockImplementationOnce(answer);
    const { host, click } = await mount(<V3ApprovalFrom id={1} showFlow />);
    await click(submit);
    expect(send).not.toHaveBeenCalled();
    // Only the form waits: the rest of the client can be used.
    expect(host.textContent).toContain('加载中...');
    await act(async () => first.resolve());
    await vi.waitFor(() => expect(send).toHaveBeenCalledOnce());
    const [{ FormData, Numbers }] = send.mock.lastCall!;
    // The number has to stand both in the form's data and in the separate list; where both draws
    // fail, both are undefined.
    expect([JSON.parse(FormData).Controls[0].Value, Numbers![0]?.Value]).toEqual([number, number]);
    // One draw for the first case and two for the others: a refused draw is repeated once, not
    // over and over.
    expect(draw).toHaveBeenCalledTimes(answers.length);
  },
);

test.each(['its own page', 'a second page'])(
  'the files of a new request that is sent from %s go to the one that the server has made of it',
  async from => {
    const record = smallProject({ note: {} });
    offerOneWay(record);
    // A timeout leaves open whether the server has made the request, so the page has to look it up
    // before it can go on.
    vi.spyOn(flowProcessService, 'sendProject').mockRejectedValue(new RequestFailure(504, '网关超时'));
    const saveAttach = vi.fn(async () => {});
    const form = openForm(record, [], projectFill);
    // The second page takes the form and the holder of the files from the store; the first gets
    // its `saveAttach` through `onRef` instead.
    void store.dispatch(approvalFromSubmit.input({ form, page: { ...noFiles, saveAttach } }));
    const onRef = (page: ApprovalFillPage) => Object.assign(page, { saveAttach });
    const isOwn = from === 'its own page';
    const { click } = await mount(
      isOwn ? <V3ApprovalFrom id={1} showFlow onRef={onRef} /> : <ApprovalFormSubmit />,
    );
    await click(submit);
    await tap('知道了');
    // The answer got lost: the look-up names it as well.
    const made = { ...record, Project: { ...record.Project, ID: 2, CurNodeID: 2 } };
    // The look-up answers with request 2, although the form was opened on another one.
    vi.spyOn(flowProcessService, 'getProject').mockResolvedValue(made);
    await click(submit);
    // Saved once, and under the ID that was found, not the one in the form.
    expect(saveAttach.mock.calls).toEqual([[2]]);
  },
);

test.each([
  ['a typed name', '张三', '添加'],
  ['a picture', '<img class="img" src="File/Picture/GetPicture?BindTableName=TQFlowSign">', ''],
])('only a picture counts as a signature by hand: %s', async (_, Value, button) => {
  const form = openForm(smallProject({ signature: { StorageRegion: 5, Value } }), [], projectFill);
  void store.dispatch(approvalFromSubmit.input({ form, page: noFiles }));
  const { find } = await mount(<ApprovalFormSubmit />);
  // A typed name leaves the button to add a signature and no picture. With a picture it is the
  // other way round, so an empty `button` stands for the signed case.
  expect([find('.signature')?.textContent?.trim() ?? '', !!find('.signed')]).toEqual([button, !button]);
});

test.each([
  ['was removed', ['沈嘉宁'], ''],
  ['was picked', ['审批人', '周敏', '确定'], '周敏'],
])('the approver who %s stays so, whoever is proposed for the people in the form', async (_, taps, left) => {
  // The index serves as ID, so the two people are 0 and 1.
  const people = ['沈嘉宁', '周敏'].map((RealName, ID) => ({ ID, RealName, UserName: RealName }));
  const ways = [{ Route: { RouteID: 7, RouteName: '送审' }, Approvers: { Items: people } }];
  vi.spyOn(flowProcessService, 'createProject').mockResolvedValue(smallProject({ note: {} }));
  vi.spyOn(flowProcessService, 'getProjectVariables').mockResolvedValue([]);
  vi.spyOn(flowProcessService, 'getProjectRoutes').mockResolvedValue(ways as never);
  vi.spyOn(flowProcessService, 'isMultiplyNode').mockResolvedValue(false);
  // The server proposes the first person every time, which would undo both the removal and the
  // other pick if the proposal won.
  vi.spyOn(flowProcessService, 'getProjectRouteApprover').mockResolvedValue({ Items: [people[0]] });
  let page!: ApprovalFillPage;
  const { host } = await mount(<V3ApprovalFrom id={1} showFlow onRef={each => (page = each)} />);
  // Reads the names from the whole page in the order they appear; an empty string means that
  // nobody is set.
  const approvers = () => host.textContent!.match(/沈嘉宁|周敏/g)?.join() ?? '';
  const pickInForm = () => act(async () => page.onUsersPicked());
  await pickInForm();
  // As long as nothing was changed by hand, the proposal is taken.
  expect(approvers()).toBe('沈嘉宁');
  for (const text of taps) {
    await act(async () =>
      [...document.querySelectorAll<HTMLElement>('button, [role=button], .choice')]
        .findLast(each => each.textContent!.includes(text))!
        .click(),
    );
  }
  // The same proposal comes again and must leave the choice made by hand alone.
  await pickInForm();
  expect(approvers()).toBe(left);
});
