/*
 * Mounts the detail page of a request over stubbed services and checks what the user sees, may do
 * and finally sends. A shared record is rebuilt before each test; a test bends it to its situation
 * first and mounts afterwards. The tests of sending go through decide, which offers given ways and
 * hands back the spies and taps. Some of them change the record or the ways after mounting, to
 * play what others do meanwhile.
 */
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import type { ProjectRecord } from '@/api/approvals/records';
import { flowProcessService, workFlowIndexService } from '@/api/approvals/services';
import { attachService } from '@/api/files/services';
import {
  ActionType,
  DataType,
  EventType,
  type FormControl,
  OperateKind,
  TaskFlag,
} from '@/api/flowstate/records';
import { myDictService } from '@/api/flowstate/services';
import { tagService } from '@/api/shared/services';
import type { OpenForm } from '@/forms/OpenForm';
import { history } from '@/framework/history';
import { PageBase } from '@/framework/PageBase';
import { matchPath } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { countHandled } from '@/shared/counters';
import { mount, write } from '../../../../tests/mount';
import { pending } from '../../../../tests/pending';
import { smallProject } from '../../../../tests/smallForm';
import { ApprovalDetail, type ApprovalDetailPage, V3ApprovalDetail } from './ApprovalDetail';

// The rest of the module stays real; only the tracking of events does nothing.
vi.mock('@/api/analytics/analytics', async original => ({
  ...(await original<object>()),
  trackEvent: () => {},
}));

let record: ProjectRecord;
const getProject = vi.spyOn(flowProcessService, 'getProject');

// The user is 1, and the request waits for him. Tests that change one of these need no cleaning
// up, since it is all set again here.
beforeEach(() => {
  localStorage.setItem('userID', '1');
  record = smallProject({
    note: { Value: '首次走访' },
    reason: {},
    opinion: { StorageRegion: 1, Value: '别人的意见' },
  });
  // The saved values travel as JSON text beside the form's definition. Whoever replaces the record
  // or its controls in a test has to write this text again.
  record.Project.FormData = JSON.stringify(record.Flow.Form);
  record.CurrentUserList = [{ ID: 1 }] as never;
  // The record is looked up at each call, so a test may still assign another one before it mounts.
  // All answers share one object, though; tests that change it after mounting answer with copies
  // instead.
  getProject.mockReset().mockImplementation(async () => record);
  vi.spyOn(flowProcessService, 'getProjectVariables').mockResolvedValue([]);
  vi.spyOn(flowProcessService, 'getProjectRoutes').mockResolvedValue([]);
  vi.spyOn(flowProcessService, 'getRelateFiles').mockResolvedValue([]);
  vi.spyOn(workFlowIndexService, 'getTaskLogs').mockResolvedValue({
    ProjectTaskWriteLogs: [{ CurUser: '周敏', CurNode: '提交申请', Status: -10 }],
  });
  vi.spyOn(workFlowIndexService, 'isCanRecover').mockResolvedValue(true);
  vi.spyOn(myDictService, 'getAll').mockResolvedValue([]);
});

// Starts in reading mode and switches back and forth by the link in the header, which names the
// mode that a tap leads to.
test('whoever has made a request can change it, look at it meanwhile, and hand it over with all changes', async () => {
  const operation = vi.fn();
  const { host, find, click } = await mount(
    <V3ApprovalDetail id={1} isReadOnly isShowEdit operation={operation} />,
  );
  // While reading there is neither a footer nor a field to write in.
  expect([find('.foot'), find('input')]).toEqual([null, null]);
  // Checks the link's text before the tap, so a switch that didn't happen shows up at the next
  // call.
  const switchTo = async (text: string) => {
    expect(find('.adm-nav-bar .link')!.textContent).toBe(text);
    await click('.adm-nav-bar .link');
  };
  await switchTo('编辑');
  const input = find('input')!;
  await write(input, '二次走访');
  await switchTo('查看');
  expect(find('.reading')!.textContent).toContain('二次走访');
  await switchTo('编辑');
  // The same field as before: files that were chosen in it are still there.
  expect(host.contains(input)).toBe(true);
  await click('.foot button');
  // The first argument of the first call: the whole record, with the changed value in its form.
  const [[sent]] = operation.mock.calls;
  expect(sent.Flow.Form.Controls[0].Value).toBe('二次走访');
});

test('nobody but the maker is offered to change a request', async () => {
  // Only the user differs from the test above; the record and the props are the same.
  localStorage.setItem('userID', '2');
  const { find } = await mount(<V3ApprovalDetail id={1} isReadOnly isShowEdit operation={vi.fn()} />);
  expect(find('.adm-nav-bar .link')).toBeNull();
});

const { SEND, RETURN, CIRCULATE, RECYCLE } = OperateKind;
const all = [SEND, RETURN, CIRCULATE, RECYCLE];

/**
 * What a case leaves out takes the defaults below: he is asked (YBJD, handler 1), all four
 * operations are allowed, and the request stands at node 1.
 */
interface Situation {
  /**
   * Left out where the request was opened to be decided on; 2 is the list of own requests.
   */
  type: number;
  Flag: TaskFlag;
  /**
   * The ID of the one whom the request waits for. The user is 1, so with 9 he is not asked.
   */
  handler: number;
  codes: OperateKind[];
  /** Where it stands; it has begun at 5. */
  node: number;
}

// The last text holds the buttons in their order on the page. The codes alone don't decide: all
// four are allowed in the case of countersigning, yet 退回 is missing there, and a copy leaves only
// 已阅.
test.each<[string, Partial<Situation>, string]>([
  ['decides on a request', {}, '传阅 退回 提交'],
  ['may only send it on', { codes: [SEND] }, '提交'],
  ['countersigns', { Flag: TaskFlag.HQJD }, '传阅 提交'],
  ['has received a copy', { Flag: TaskFlag.CY }, '已阅'],
  ['has made it', { type: 2 }, '回收 传阅'],
  ['is not asked any more', { handler: 9 }, '回收 传阅'],
  ['has got his own back', { node: 5 }, '传阅 提交'],
])(
  'whoever %s is offered what he can do',
  async (_, { type, Flag = TaskFlag.YBJD, handler = 1, codes = all, node = 1 }, buttons) => {
    // The first step and the one after it may have one name.
    vi.spyOn(workFlowIndexService, 'getTaskLogs').mockResolvedValue({
      ProjectTaskWriteLogs: [-10, 20].map(Status => ({ CurUser: '周敏', CurNode: '填报', Status })),
    });
    record.Task = { Flag } as never;
    record.CurrentNode!.OperateCode = codes;
    record.CurrentUserList = [{ ID: handler }] as never;
    record.Project.CurNodeID = node;
    // The beginning is at 5. At node 1 there is a step to go back to; at node 5 there is none, and
    // 退回 goes away.
    record.PrimaryNode = { ...record.PrimaryNode!, NodeID: 5 };
    const { host, find } = await mount(
      <V3ApprovalDetail id={1} type={type} showFlow showRecord showBottom />,
    );
    expect([...host.querySelectorAll('.foot button')].map(({ textContent }) => textContent).join(' ')).toBe(
      buttons,
    );
    // Opening a request to decide on it also marks it as read. With type 2 the query is just the
    // ProjectID.
    expect(getProject.mock.calls[0][0]).toEqual({ ProjectID: 1, ...(!type && { MarkAsRead: true }) });
    // Only whoever decides can write, and what another one has written doesn't stand in the box.
    const isAsked = buttons.endsWith('提交');
    // An empty box is there for whoever decides, although the record holds another one's opinion.
    // For the others there is no box at all, hence undefined.
    expect((find('.opinion textarea') as HTMLTextAreaElement | null)?.value).toBe(isAsked ? '' : undefined);
    expect(!!find('input')).toBe(isAsked);
  },
);

// Brackets mark a button that stands in its place but can't be tapped yet, so that nothing moves
// under the finger when the answers arrive.
test.each([
  ['decides', undefined, '传阅 (退回) 提交'],
  ['has made the request', 2, '(回收) 传阅'],
])('whoever %s finds each button in its place before all is known', async (_, type, expected) => {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  record.CurrentNode!.OperateCode = all;
  record.PrimaryNode = { ...record.PrimaryNode!, NodeID: 5 };
  // Neither promise ever settles, which holds the page in the state before the log and the right
  // to recall are known.
  vi.spyOn(workFlowIndexService, 'getTaskLogs').mockReturnValue(new Promise(() => {}));
  vi.spyOn(workFlowIndexService, 'isCanRecover').mockReturnValue(new Promise(() => {}));
  const { host } = await mount(<V3ApprovalDetail id={1} type={type} showFlow showRecord showBottom />);
  const buttons = [...host.querySelectorAll<HTMLButtonElement>('.foot button')];
  const shown = buttons.map(({ textContent, disabled }) => (disabled ? `(${textContent})` : textContent));
  expect(shown.join(' ')).toBe(expected);
});

// RETURN is allowed and the request is not at its beginning, but with no log to go by, only one
// button is left.
test('a request without any log has no way back', async () => {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  record.CurrentNode!.OperateCode = [SEND, RETURN];
  record.PrimaryNode = { ...record.PrimaryNode!, NodeID: 5 };
  // The service may answer with nothing at all, and the page has to show its empty text then.
  vi.spyOn(workFlowIndexService, 'getTaskLogs').mockResolvedValue(undefined);
  const { host, find } = await mount(<V3ApprovalDetail id={1} showFlow showRecord showBottom />);
  expect(host.querySelectorAll('.foot button')).toHaveLength(1);
  expect(find('.tabs-card')!.textContent).toContain('暂无数据');
});

// The type is read from the matched address. In 3/2/detail/4 the 2 belongs to the outer request;
// the inner one has no type of its own and is open to a decision.
test.each([
  ['decided on from the list where it waits', '/approval/detail/3/1', '/detail/:id/:type', true],
  ['only looked at from the list of own ones', '/approval/detail/3/2', '/detail/:id/:type', false],
  [
    'decided on where it belongs to an own one',
    '/approval/detail/3/2/detail/4',
    '/detail/:id/:type/detail/:id',
    true,
  ],
])('a request can be %s', async (_, address, path, isOpen) => {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  // With a single operation allowed, the footer has one button or none.
  record.CurrentNode!.OperateCode = [SEND];
  const match = matchPath(`/approval${path}`, address)!;
  // The match is a real one, made by matchPath, so the names in the path are tested along with the
  // page.
  const { host } = await mount(
    <ApprovalDetail match={match} location={history.location} history={history} />,
  );
  expect(host.querySelectorAll('.foot button').length).toBe(Number(isOpen));
});

// Three taps on the same button meet three obstacles in turn: a picture that is being uploaded,
// another file, and at last the missing opinion.
test('a request does not go back before the files in its form have arrived', async () => {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  // Only returning is allowed, so the one button in the footer is 退回.
  record.CurrentNode!.OperateCode = [RETURN];
  record.PrimaryNode = { ...record.PrimaryNode!, NodeID: 5 };
  const { click } = await mount(<V3ApprovalDetail id={1} showFlow showRecord showBottom />);
  const fail = vi.spyOn(toast, 'fail');
  const isInProgress = vi.spyOn(PageBase.prototype, 'attachIsInProgress').mockReturnValue(true);
  // Only the type of the file matters: it decides between the two messages.
  const picked = (type: string) => [{ files: [{ file: new File([], '1', { type }) }] }];
  const info = vi.spyOn(PageBase.prototype, 'getAttachInfo').mockReturnValue(picked('image/png'));
  await click('.foot button');
  info.mockReturnValue(picked('application/pdf'));
  await click('.foot button');
  isInProgress.mockReturnValue(false);
  await click('.foot button');
  expect(fail.mock.calls.map(([text]) => text)).toEqual([
    '图片正在上传中',
    '附件上传中',
    '请填写退回的审批意见',
  ]);
  // Both spies sit on the prototype that the pages share, so they would reach into the tests that
  // follow.
  isInProgress.mockRestore();
  info.mockRestore();
});

// Each case gives the maker of the request, the tags that the server answers with, the balance
// that is shown, and the fault expected after submitting. The user is 1, so the maker 9 is
// somebody else.
test.each<[string, number, (string | undefined)[], string, string, isEditable?: boolean]>([
  ['whoever has made it and has it back', 1, ['5'], '5', ''],
  ['its maker where he may change all fields', 1, ['5'], '5', '', true],
  ['whoever has made it and has none left', 1, [], '0', '年假余额不足'],
  ['nobody else', 9, ['5'], '', ''],
])('the balance of a leave is shown to %s', async (_, maker, days, shown, fault, isEditable = false) => {
  // When the form loads, this event fills the field from the user's tags.
  const list = { EventType: EventType.LOAD, ActionType: ActionType.TAG, ActionArgs: 'days' };
  // The rule sits on another field than the balance. The table below asks for 1 day: against 5
  // that passes, against none the message appears.
  const enough = { ValidationType: 3, ValidationArgs: 'validNx', ErrorMessage: '年假余额不足' };
  record = smallProject({ txtRemindAnnuals: { TriggerEvent: [list] }, note: { ValidationRule: [enough] } });
  record.Flow.Template = `<div title="假期余额"><div id="txtRemindAnnuals" data-type="input">可用年假(天)</div></div>
    <div id="note" data-type="input">事由</div>
    <div data-type="table" data-ctrl="t"><div id="kind"></div><div id="txtsc"></div></div>`;
  // The balance is shown even where its field is not editable; one case makes it editable.
  record.CurrentNode!.Permissions![0].IsEditable = isEditable;
  // A cell's code is put together from the table, the column and the row: t_kind_abcd is the
  // column kind of table t in row abcd.
  const cells = { t_kind_abcd: '年假', t_txtsc_abcd: '1' };
  record.Project = {
    ...record.Project,
    InputerID: maker,
    FormData: JSON.stringify({
      Controls: [
        // Whoever had it before has left his own balance in it.
        { ...record.Flow.Form.Controls[0], Datas: [{ label: '12', value: '12' }], SourceData: [{}] },
        record.Flow.Form.Controls[1],
        ...Object.entries(cells).map(([ControlCode, Value]) => ({ ControlCode, Value })),
      ],
    }),
  };
  record.CurrentUserList = [{ ID: 1 }] as never;
  // Held back until the test resolves it, so the moment before the answer can be looked at: the 12
  // that was saved with the form must not appear then.
  const answer = pending<void>();
  const rows = days.map(TagName => ({ ID: 1, TagName }));
  vi.spyOn(tagService, 'getTagByTagClass').mockReturnValue(answer.promise.then(() => rows) as never);
  const { find, submit } = await decide(way(7, 4));
  // Cuts off the label and leaves the number. Where no such item is shown, this gives an empty
  // text.
  const balance = () => find('.flowstate-readonly-item')?.textContent?.replace('可用年假(天)', '') ?? '';
  expect(balance()).toBe('');
  await act(async () => answer.resolve());
  expect(balance()).toBe(shown);
  // For a request of somebody else there is no balance to check the days against.
  if (maker !== 1) return;
  await submit();
  expect(find('.failed')?.textContent ?? '').toContain(fault);
});

// The number after each name is the maker, then the node where requests begin. The last one tells
// how many columns are editable, one if left out.
test.each<[string, number, number, boolean, open?: number]>([
  ['whoever has made it and has it back', 1, 1, true],
  ['its maker where only others fill in the rows', 1, 1, false, 0],
  ['its maker where he only decides', 1, 2, false],
  ['nobody else', 9, 1, false],
])('beside an amount that is worked out, %s can add rows', async (_, maker, start, canAdd, open = 1) => {
  record = smallProject({ price: {}, amount: {} });
  record.Flow.Template = `<div data-type="table" data-ctrl="t"><div id="price" data-type="input">单价</div>
    <div id="amount" data-type="input">金额</div></div>`;
  // With 1 the price stays editable and the amount is locked; with 0 both are locked, and there is
  // nothing that the user could fill in.
  for (const column of record.CurrentNode!.Permissions!.slice(open)) column.IsEditable = false;
  record.PrimaryNode = { ...record.PrimaryNode!, NodeID: start };
  record.Project = { ...record.Project, InputerID: maker, FormData: JSON.stringify(record.Flow.Form) };
  record.CurrentUserList = [{ ID: 1 }] as never;
  const { find } = await mount(<V3ApprovalDetail id={1} showFlow showBottom />);
  expect(!!find('.add-row')).toBe(canAdd);
});

/**
 * way(7, 4) is the route 送7 with 员工4 on it. The tests find both by these texts.
 */
const way = (RouteID: number, ID: number) => ({
  Route: { RouteID, RouteName: `送${RouteID}` } as never,
  Approvers: { Items: [{ ID, RealName: `员工${ID}`, UserName: `user${ID}` }] },
});

/** Somebody decides, with these ways before him. */
async function decide(...ways: ReturnType<typeof way>[]) {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  // Only sending is allowed, so the first button in the footer, which submit taps, is 提交.
  record.CurrentNode!.OperateCode = [SEND];
  // Handed back to the test, which can change the ways after the page has loaded them.
  const ask = vi.spyOn(flowProcessService, 'getProjectRoutes').mockResolvedValue(ways);
  // The reset drops the calls of earlier tests, on which the checks that nothing was sent depend.
  const send = vi
    .spyOn(flowProcessService, 'sendProject')
    .mockReset()
    .mockResolvedValue({ Project: { ID: 1 } });
  // Filled by onRef while mounting, before anybody reads it.
  let page!: ApprovalDetailPage;
  const onRef = (mounted: typeof page) => (page = mounted);
  const { find, click } = await mount(<V3ApprovalDetail id={1} showFlow showBottom onRef={onRef} />);
  // Searches the whole document, not just the mounted host, for what a popup shows. The last match
  // is taken, and a text that isn't there makes the tap fail.
  const tap = (text: string) =>
    act(async () =>
      [...document.querySelectorAll<HTMLElement>('button, summary, .choice')]
        .findLast(each => each.textContent?.includes(text))!
        .click(),
    );
  return { page, find, ask, send, tap, submit: () => click('.foot button') };
}

// Two ways make the first submit open the list. Way 7 vanishes between the tick and 确定, so nothing
// goes out at first; the next submit takes way 8 without asking.
test('where the chosen way has gone, the only one that is left is taken', async () => {
  const { ask, send, tap, submit } = await decide(way(7, 4), way(8, 5));
  await submit();
  await tap('员工4');
  // Changed only after the list was loaded, so the user has ticked somebody who is no longer
  // offered.
  ask.mockResolvedValue([way(8, 5)]);
  await tap('确定');
  expect(send).not.toHaveBeenCalled();
  await submit();
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0]).toMatchObject({ RouteID: 8, Approvers: [{ ID: 5 }] });
});

test('a way without a name can be taken, too', async () => {
  // The route has an ID and no name, and the choice must hold by the ID alone. The second way is
  // there to make the list open, since a single choice is taken at once.
  const { send, tap, submit } = await decide({ ...way(7, 4), Route: { RouteID: 7 } as never }, way(8, 5));
  await submit();
  await tap('员工4');
  await tap('确定');
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0]).toMatchObject({ RouteID: 7, Approvers: [{ ID: 4 }] });
});

// Without a RealName the login name stands in the list, and it goes out as the Name of the
// approver too.
test('whoever has only a login name can be asked, too', async () => {
  const outside = { ID: 5, UserName: 'waibao01' } as never;
  const { send, tap, submit } = await decide({ ...way(7, 4), Approvers: { Items: [outside] } }, way(8, 6));
  await submit();
  await tap('waibao01');
  await tap('确定');
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0]).toMatchObject({ Approvers: [{ ID: 5, Name: 'waibao01' }] });
});

// The same person twice on the only way counts as one choice, so he is sent to without a list and
// stands once among the approvers.
test('whoever is named twice is the only one who can be asked', async () => {
  const [only] = way(7, 4).Approvers.Items;
  const { send, submit } = await decide({ ...way(7, 4), Approvers: { Items: [only, only] } });
  await submit();
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0].Approvers).toMatchObject([{ ID: 4 }]);
});

// The page has loaded a single way and could send at once. Submitting asks for the ways again,
// finds two and opens the list instead.
test('where changes have opened a second way, people choose before anything is sent', async () => {
  const { ask, send, tap, submit } = await decide(way(7, 4));
  ask.mockResolvedValue([way(7, 4), way(8, 5)]);
  await submit();
  await vi.waitFor(() => expect(document.querySelector('.ways')).not.toBeNull());
  expect(send).not.toHaveBeenCalled();
  // Unfolds the second panel, as only the first one begins open.
  await tap('送8');
  await tap('员工5');
  await tap('确定');
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0]).toMatchObject({ RouteID: 8, Approvers: [{ ID: 5 }] });
});

/** Others save the request meanwhile, with this note. */
function saveNote(note: string | null) {
  // The form's control and the JSON text are changed together, so the two don't contradict each
  // other.
  record.Flow.Form.Controls[0].Value = note as string;
  record.Project.FormData = JSON.stringify({ Controls: record.Flow.Form.Controls });
}

test('what somebody else has changed is seen before a decision goes out; what was written here stays', async () => {
  // Each answer is a copy, as from a server. With a shared object, saveNote would also change what
  // the page already holds, and there would be no difference to find.
  getProject.mockImplementation(async () => structuredClone(record));
  saveNote('首次走访');
  const { page, send, submit } = await decide(way(7, 4));
  // Kept to prove later that the page has merged the changes into this form and hasn't built
  // another.
  const { form } = page;
  const [note, reason] = document.querySelectorAll('input');
  const opinion = document.querySelector<HTMLTextAreaElement>('.opinion textarea')!;
  await write(reason, '客户要求');
  await write(opinion, '同意');
  // The change comes after the page has loaded and before the user submits.
  saveNote('二次走访');
  // The first submit only brings in the new note and stops. The user has to submit again, now that
  // he can see it.
  await submit();
  await vi.waitFor(() => expect(note.value).toBe('二次走访'));
  expect(send).not.toHaveBeenCalled();
  // The same form as before: files that were chosen in it are still there.
  expect(page.form).toBe(form);
  expect([reason.value, opinion.value]).toEqual(['客户要求', '同意']);
  await submit();
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  const [{ FormData, Opinions }] = send.mock.lastCall!;
  const sent: FormControl[] = JSON.parse(FormData).Controls;
  // The note is the one that was saved meanwhile, the other two are what the user wrote. His
  // opinion goes out twice: among the controls and in Opinions.
  expect(sent.map(({ Value }) => Value)).toEqual(['二次走访', '客户要求', '同意']);
  expect(Opinions).toMatchObject([{ SignContent: '同意' }]);
});

test('a document that somebody else has added meanwhile stands in its own field', async () => {
  record = smallProject({ contract: { Value: '1' }, invoice: { Value: '2' } });
  // The small form is made of inputs; here both fields have to take files, in the template and in
  // their DataType below.
  record.Flow.Template = record.Flow.Template!.replaceAll('"input"', '"file"');
  record.CurrentUserList = [{ ID: 1 }] as never;
  const [contract, invoice] = record.Flow.Form.Controls;
  contract.DataType = invoice.DataType = DataType.File;
  const save = () => (record.Project.FormData = JSON.stringify({ Controls: [contract, invoice] }));
  save();
  getProject.mockImplementation(async () => structuredClone(record));
  const files = [1, 2].map(ID => ({ ID, FileName: `${ID}.pdf` }));
  // A fresh array for each call, so the file that is pushed later appears only in answers given
  // after that.
  vi.spyOn(attachService, 'getAll').mockImplementation(async () => [...files] as never);
  const { find, submit } = await decide(way(7, 4));
  // The field names its files by ID: 2 before, 2 and 3 now.
  invoice.Value = '2,3';
  save();
  files.push({ ID: 3, FileName: '3.pdf' });
  await submit();
  // The order in the text proves the place: 3.pdf has to come after the name of the field invoice,
  // not under contract.
  await vi.waitFor(() =>
    expect(find('.view')!.textContent).toMatch(/contract.*1\.pdf.*invoice.*2\.pdf.*3\.pdf/s),
  );
});

// Both documents have a StorageRegion, as the opinion does, but only region 1 counts as an opinion
// here. The two runs differ in whether the opinion is editable.
test.each([true, false])('documents of any category are no opinion; one is asked for: %s', async isAsked => {
  // The pattern asks for at least one character that isn't blank, so an emptied field fails.
  const ValidationRule = [{ ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '请上传发票' }];
  record = smallProject({
    invoice: { DataType: DataType.File, StorageRegion: 2, Value: '7', ValidationRule },
    contract: { DataType: DataType.File, StorageRegion: 5, Value: '8' },
    opinion: { StorageRegion: 1 },
  });
  record.Project.FormData = JSON.stringify(record.Flow.Form);
  record.CurrentUserList = [{ ID: 1 }] as never;
  // The permissions stand in the order of the fields; the third is the opinion's.
  record.CurrentNode!.Permissions![2].IsEditable = isAsked;
  const { page, send, submit } = await decide(way(7, 4));
  expect(document.querySelectorAll('.opinion').length).toBe(Number(isAsked));
  const { form } = page;
  // Emptied first, to see that the rule of a document holds back the submit, and filled again to
  // let it pass.
  await act(async () => void form!.write({ code: 'invoice', Value: '' }));
  await submit();
  expect(form!.faultOf('invoice')).toBe('请上传发票');
  await act(async () => void form!.write({ code: 'invoice', Value: '7' }));
  await submit();
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  const [{ FormData, Opinions }] = send.mock.lastCall!;
  expect(
    JSON.parse(FormData)
      .Controls.map(({ Value }: FormControl) => Value)
      .slice(0, 2),
  ).toEqual(['7', '8']);
  // One opinion goes out if it was asked for, otherwise an empty list and not one made from the
  // documents.
  expect(Opinions).toHaveLength(Number(isAsked));
});

test('before a page that asks only for signatures, all else has to be there', async () => {
  const ValidationRule = [{ ValidationType: 1, ValidationArgs: '\\S', ErrorMessage: '请填写意见' }];
  record = smallProject({
    opinion: { StorageRegion: 1, ValidationRule },
    sign: { StorageRegion: 5, ValidationRule },
  });
  // Two titled parts make two pages, and the second one holds nothing but a signature.
  record.Flow.Template = `<div title="审批意见"><div id="opinion" data-type="textarea">部门意见</div></div>
    <div title="签字"><div id="sign" data-type="picture">签字</div></div>`;
  record.Project.FormData = JSON.stringify(record.Flow.Form);
  record.CurrentUserList = [{ ID: 1 }] as never;
  const { page, submit } = await decide(way(7, 4));
  // Replaced by nothing, so the test stays on this page and only sees where it would have led.
  const goTo = vi.spyOn(page, 'goTo').mockImplementation(() => {});
  await submit();
  expect(page.form!.faultOf('opinion')).toBe('请填写意见');
  expect(goTo).not.toHaveBeenCalled();
  // Nobody signs with a photo, nor in the form.
  expect(document.querySelector('.form-body')!.textContent).not.toContain('签字');
  await write(document.querySelector('.form-body textarea')!, '同意');
  await submit();
  // The signature is required as well and still empty, yet that doesn't hold the user back here:
  // it is given on the next page.
  expect(goTo).toHaveBeenCalledWith('submit');
});

// The note goes from null to an empty text between loading and submitting. If that counted as a
// change, the first submit would stop to show it and nothing would be sent.
test('an empty text in place of nothing is no change', async () => {
  getProject.mockImplementation(async () => structuredClone(record));
  saveNote(null);
  const { send, submit } = await decide(way(7, 4));
  saveNote('');
  await submit();
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
});

test('whoever comes second goes back: the request may wait for him again, at another step', async () => {
  getProject.mockImplementation(async () => structuredClone(record));
  const { page, send, submit } = await decide(way(7, 4));
  const goBack = vi.spyOn(page, 'goBack');
  // The counter may have been raised by other tests, so only the difference is checked.
  const handled = countHandled();
  // The request still names the user among those it waits for; only the node has changed. His
  // decision was meant for the earlier step, so it must not go out.
  record.Project.CurNodeID = 2;
  await submit();
  await vi.waitFor(() => expect(goBack).toHaveBeenCalledOnce());
  expect(send).not.toHaveBeenCalled();
  expect(countHandled()).toBe(handled + 1);
});

// The person from the search is in none of the ways that are offered without one. Checking the
// choice against those alone would lose him.
test('whoever was found by name is sent to, though the server offers others first', async () => {
  const { ask, send, tap, submit } = await decide(way(7, 4), way(8, 5));
  const search = { Items: [...way(8, 9).Approvers.Items, ...way(8, 10).Approvers.Items] };
  // A search is known by its key, which getRoutes adds only when there is a name to look for.
  ask.mockImplementation(async body =>
    'key' in body ? [{ ...way(8, 9), Approvers: search }] : [way(7, 4), way(8, 5)],
  );
  await submit();
  await write(document.querySelector('[role=dialog] input[type=search]')!, '员工');
  // Waits up to three seconds, as the search doesn't start at the first letter.
  await vi.waitFor(() => expect(document.body.textContent).toContain('员工9'), 3000);
  await tap('员工9');
  await tap('确定');
  await vi.waitFor(() => expect(send).toHaveBeenCalled());
  expect(send.mock.lastCall![0]).toMatchObject({ RouteID: 8, Approvers: [{ ID: 9 }] });
});

// Once something is written, leaving would lose it, so send is told to stay with leave false.
// Undefined keeps what send does by itself.
test.each([
  ['goes back', () => {}, undefined],
  ['who has filled in a field stays', (form: OpenForm) => form.write({ code: 'note', Value: '二次' }), false],
  [
    'who has written his opinion stays',
    (form: OpenForm) => form.write({ code: 'opinion', Value: '同意' }),
    false,
  ],
])('whoever passes a request on to be read %s', async (_, fill, leave) => {
  record.Task = { Flag: TaskFlag.YBJD } as never;
  // The one button in the footer is then 传阅.
  record.CurrentNode!.OperateCode = [CIRCULATE];
  let page!: ApprovalDetailPage;
  const { click } = await mount(
    <V3ApprovalDetail id={1} showBottom onRef={(mounted: typeof page) => (page = mounted)} />,
  );
  // Nothing goes out; what matters is the second argument that the page passes.
  const send = vi.spyOn(page, 'send').mockResolvedValue(undefined);
  // Stands in for the popup in which people are picked, and answers at once with one person.
  page.pickUsers = async () => [{ ID: 4, RealName: '顾晨', UserName: 'guchen' }];
  await act(async () => void fill(page.form!));
  await click('.foot button');
  expect(send.mock.lastCall![1]!.leave).toBe(leave);
});
