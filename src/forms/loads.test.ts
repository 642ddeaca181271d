/*
 * Checks what happens to a form's fields when lists, numbers and files arrive: which requests go
 * out, which answers are used, and when something entered or saved wins over something loaded.
 * Most tests build a small form, start the loading with runLoadTriggers, fillOptions or
 * loadMissing against a mocked host, wait for the promises to settle and then read the values. The
 * later ones leave the host alone and ask which field owns a file and which category a field has.
 * The two mocks of the host are shared, so they are reset before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import {
  ActionType,
  CommandType,
  DataType,
  EventType,
  type FormControl,
  type StateRecord,
  type TriggerEvent,
  VariableTag,
} from '@/api/flowstate/records';
import { pending, settle } from '../../tests/pending';
import { cell, smallForm, valuesOf } from '../../tests/smallForm';
import { enter } from './change';
import { faultsOf } from './checks';
import type { FormHost, ListPage } from './FormHost';
import { ownsFile, takeFiles } from './files';
import { fillMore, fillOptions, loadMissing, redrawNumbers, runLoadTriggers } from './loads';
import { takeRows } from './paged';
import { packageFill, projectDetail, projectFill } from './policies';
import { addRow, deleteTableRow } from './rows';
import { withChanges } from './savedForm';
import { categoryOf } from './send';
import { viewOf } from './shown';
import { requestOf, triggersOn } from './triggers';

/**
 * An answer with nothing after it, so that no further page is asked for.
 */
const whole = (rows: unknown[]) => ({ rows, hasMore: false });
const host = { ask: vi.fn<FormHost['ask']>(), drawNumber: vi.fn<NonNullable<FormHost['drawNumber']>>() };
beforeEach(() => {
  host.ask.mockReset();
  // The reset also drops answers queued for one call, which would otherwise reach the next test.
  // By default each control gets a number made from its own code.
  host.drawNumber.mockReset().mockImplementation(async (_, code) => `${code}-001`);
});

const onLoad = (ActionType: ActionType, more: Partial<TriggerEvent> = {}): Partial<FormControl> => ({
  TriggerEvent: [{ EventType: EventType.LOAD, ActionType, ...more }],
});
/**
 * SelectedValue is a JSON text that holds either bare IDs, as in '[2]', or rows, as in
 * '[{"PartID":2}]'. PartID is what gets stored, Name what is shown.
 */
const parts = (SelectedValue = '') =>
  onLoad(ActionType.API, {
    ControllerName: 'Park/Part',
    ActionApi: 'GetAll',
    ShowField: 'Name',
    BindField: 'PartID',
    SelectedValue,
  });
const rows = [
  { PartID: 1, Name: '风机' },
  { PartID: 2, Name: '水泵' },
];

test.each([
  ['', false, [{}]],
  [', and every other field', true, [{}]],
  [' of a request that was made elsewhere', false, undefined],
])(
  'the balance of a leave stays that of whoever takes it where others correct his days%s',
  async (_, IsEditable, SourceData) => {
    // The answer says 0 days, the saved form 12. With 5 days taken, validNx passes only against
    // the saved 12, so a fault here would mean that the answer has replaced the balance.
    host.ask.mockResolvedValue(whole([{ PartID: 1, Name: '0' }]));
    const enough = { ValidationType: 3, ValidationArgs: 'validNx', ErrorMessage: '年假余额不足' };
    const columns = { kind: {}, txtsc: { ValidationRule: [enough] } };
    const change = ({ CurrentNode }: StateRecord) => {
      CurrentNode!.Permissions![0].IsEditable = IsEditable;
    };
    const saved = {
      Controls: [
        {
          ControlCode: 'txtRemindAnnuals',
          ...parts(),
          Datas: [{ label: '12', value: '12' }],
          SourceData,
        },
        { ControlCode: 't_kind_abcd', Value: '年假' },
        { ControlCode: 't_txtsc_abcd', Value: '5', ValidationRule: [enough] },
      ] as FormControl[],
    };
    const controls = { txtRemindAnnuals: parts() };
    const form = smallForm(controls, { policy: projectDetail, columns, change, saved });
    // Both ways of loading run, as neither the first load nor the later catching up may touch the
    // balance.
    runLoadTriggers(form, host);
    loadMissing(form, host);
    await settle();
    expect(faultsOf(form)).toEqual([]);
  },
);

test('a late answer brings options, and chooses only where nothing has been chosen', async () => {
  const answer = pending<ListPage>();
  host.ask.mockReturnValue(answer.promise);
  const form = smallForm({
    early: parts('[2]'),
    left: parts('[{"PartID":2},{"PartID":1}]'),
    none: parts('[9]'),
  });
  runLoadTriggers(form, host);
  // Three controls want the same list, and one request serves them all.
  expect(host.ask).toHaveBeenCalledTimes(1);
  // Entered while the answer is still on its way. The text is not in the list either, and stays
  // all the same.
  enter(form, [{ code: 'early', Value: '电机' }]);
  answer.resolve(whole(rows));
  await settle();
  // The chosen rows keep the order of SelectedValue, 2 before 1, while the options below keep that
  // of the list. ID 9 is in no row, so nothing is chosen there.
  expect(valuesOf(form)).toEqual({ early: '电机', left: '水泵,风机', none: undefined });
  expect(form.control('left')).toMatchObject({
    HidValue: '2,1',
    Datas: [{ label: '风机', id: 1 }, { id: 2 }],
  });
});

test('a saved form keeps its choices and its number whatever it loads', async () => {
  host.ask.mockResolvedValue(whole(rows));
  const controls = { part: parts('[2]'), number: onLoad(ActionType.NUM) };
  const saved = {
    Controls: [
      { ControlCode: 'part', Value: '' },
      { ControlCode: 'number', Value: 'WX-7' },
    ] as FormControl[],
  };
  const form = smallForm(controls, { saved });
  runLoadTriggers(form, host);
  await settle();
  expect(valuesOf(form)).toEqual({ part: '', number: 'WX-7' });
  // Drawing would use up a number, so it isn't enough that the saved one stays on show.
  expect(host.drawNumber).not.toHaveBeenCalled();
});

test('a list that did not come at first is asked for again; what came has been seen, and may have been emptied', async () => {
  // The first request is that of `part`, the second that of `days`, which fails without stopping
  // the rest.
  host.ask.mockResolvedValueOnce(whole(rows)).mockRejectedValueOnce({ errmsg: '网络不稳定' });
  const days = onLoad(ActionType.TAG, { ActionArgs: 'days' });
  const form = smallForm({ part: parts('[2]'), days });
  runLoadTriggers(form, host);
  await settle();
  // Emptied after its list has come, so loading again must not put the preselected row back.
  enter(form, [{ code: 'part', Value: '' }]);
  host.ask.mockResolvedValue(whole([{ ID: 1, TagName: '5' }]));
  loadMissing(form, host);
  await settle();
  // Two requests at first and one more for `days`; `part` has its list and isn't asked for again.
  expect(host.ask).toHaveBeenCalledTimes(3);
  expect(valuesOf(form)).toMatchObject({ part: '' });
  expect(form.control('days')?.Datas).toMatchObject([{ value: '5' }]);
});

test('what is chosen beforehand by its ID is found on any page, and stays gone once it has been taken back', async () => {
  // Each page has a single row whose ID is the page number, and the list never ends.
  host.ask.mockImplementation(async (_, page) => ({
    rows: [{ PartID: page, Name: `${page}号泵` }],
    hasMore: true,
  }));
  const form = smallForm({ part: parts('[3,1]'), gone: parts('[99]') });
  runLoadTriggers(form, host);
  // Page 1 comes before page 3, yet the values stand in the order of '[3,1]'.
  await vi.waitFor(() => expect(valuesOf(form)).toMatchObject({ part: '3号泵,1号泵' }));
  // No page up to here has the ID 99; the last one asked for has to be page 20, although the host
  // keeps promising more.
  await vi.waitFor(() => expect(host.ask).toHaveBeenLastCalledWith(expect.anything(), 20));
  enter(form, [{ code: 'part', Value: '' }]);
  // Fills the options once more, which must not choose again what has been taken back.
  await fillOptions(form, host, 'part', form.control('part')!.TriggerEvent![0]);
  await settle();
  expect(valuesOf(form)).toEqual({ part: '', gone: undefined });
});

test('each control has its own number, and a failure uses up none', async () => {
  const form = smallForm(
    { a: onLoad(ActionType.NUM, { ActionArgs: 'WX' }) },
    { columns: { b: onLoad(ActionType.NUM) } },
  );
  // The control `a` asks first and so gets the failure; `b` has its number regardless.
  host.drawNumber.mockRejectedValueOnce({ errmsg: '编号规则不存在' });
  runLoadTriggers(form, host);
  await settle();
  const second = cell(form, 'b');
  expect(valuesOf(form)).toEqual({ a: undefined, 'b 1': `${second}-001` });
  loadMissing(form, host);
  // Called twice in a row while the first draw is still under way. Three calls in all, two at
  // first and one here, show that the second run draws nothing.
  loadMissing(form, host);
  await settle();
  expect(host.drawNumber).toHaveBeenCalledTimes(3);
  // Listed in the order in which the numbers arrived, so `a` comes last. Key is the ActionArgs of
  // the trigger, or empty without any.
  expect(form.numbers).toEqual([
    { ControlCode: second, Key: '', Value: `${second}-001` },
    { ControlCode: 'a', Key: 'WX', Value: 'a-001' },
  ]);
});

test('after a number turns out to be in use, each control gets a new one in place of its own', async () => {
  const form = smallForm({
    a: onLoad(ActionType.NUM, { ActionArgs: 'WX' }),
    b: { TriggerEvent: [{ EventType: EventType.BLUR, ActionType: ActionType.NUM, ActionArgs: 'HT' }] },
  });
  runLoadTriggers(form, host);
  await settle();
  // This control draws on blur and not on load, and its number was typed in. It has to be replaced
  // as well.
  enter(form, [{ code: 'b', Value: 'HT-1' }]);
  host.drawNumber.mockImplementation(async (_, code) => `${code}-002`);
  await redrawNumbers(form, host);
  expect(valuesOf(form)).toEqual({ a: 'a-002', b: 'b-002' });
  // One entry for each control: the new numbers take the place of the old ones instead of being
  // added.
  expect(form.numbers).toEqual([
    { ControlCode: 'a', Key: 'WX', Value: 'a-002' },
    { ControlCode: 'b', Key: 'HT', Value: 'b-002' },
  ]);
  // Where no new number can be had, the fields keep the ones they have, and redrawNumbers doesn't
  // reject.
  host.drawNumber.mockRejectedValue({ errmsg: '编号规则不存在' });
  await redrawNumbers(form, host);
  expect(valuesOf(form)).toEqual({ a: 'a-002', b: 'b-002' });
});

test('the answer to an earlier question gives way to that of the present one', async () => {
  const source = {
    Name: '配件',
    CommandType: CommandType.Sql,
    Params: [{ VariableTag: VariableTag.Table, Variable: '单元格.类别', Field: 'kind' }],
  };
  // It is handed to fillOptions directly, so the test alone decides when each request starts.
  const trigger = {
    EventType: EventType.LOAD,
    ActionType: ActionType.CUSTOM,
    Source: '配件',
    ShowField: 'Name',
  };
  const form = smallForm(
    { kind: { Value: '空调' }, part: { TriggerEvent: [trigger] } },
    {
      variables: [{ Text: '单元格.类别', ControlCode: 'kind' }],
      change: ({ Flow }) => Flow.Form.DataSource.push(source),
    },
  );
  const late = pending<ListPage>();
  // The request carries the value of `kind`, which tells the two questions apart: the one about 空调
  // waits, the other is answered at once.
  host.ask.mockImplementation(request =>
    JSON.stringify(request).includes('空调') ? late.promise : Promise.resolve(whole([{ Name: '钢丝绳' }])),
  );
  // Not awaited here, since it can't finish before `late` is resolved below.
  const first = fillOptions(form, host, 'part', trigger);
  enter(form, [{ code: 'kind', Value: '电梯' }]);
  await fillOptions(form, host, 'part', trigger);
  late.resolve(whole([{ Name: '风机' }]));
  await first;
  // The older answer arrives last, and must not overwrite the options that fit the present value.
  expect(form.control('part')?.Datas).toMatchObject([{ value: '钢丝绳' }]);
});

test('a list that has failed is asked for again', async () => {
  const form = smallForm({ part: parts() });
  const [trigger] = form.control('part')!.TriggerEvent!;
  host.ask.mockRejectedValueOnce({}).mockResolvedValue(whole(rows));
  // The failure reaches the caller. It must not be kept as the answer for this list, or the next
  // call would fail too.
  await expect(fillOptions(form, host, 'part', trigger)).rejects.toEqual({});
  await fillOptions(form, host, 'part', trigger);
  expect(form.control('part')!.Datas).toHaveLength(2);
});

test('the options of a field grow page by page, for all who need the same list', async () => {
  // Several rows share an ID, which is that of their supplier.
  const [first, second] = [15, 40].map(count =>
    Array.from({ length: count }, (_, row) => ({ ID: row % 4, Name: `配件${row}` })),
  );
  const form = smallForm({ part: parts(), other: parts() });
  const [trigger] = form.control('part')!.TriggerEvent!;
  // Page two begins with 配件14, which page one ended with: 15 and 26 rows make 41, of which 40
  // differ. The ID can't tell them apart, as it repeats after every four rows.
  host.ask.mockImplementation(async (_, page) =>
    page === 1 ? { rows: first, hasMore: true } : { rows: second.slice(14), hasMore: false },
  );
  const count = () => form.control('part')!.Datas!.length;
  await fillOptions(form, host, 'part', trigger);
  expect(count()).toBe(15);
  // A row that has moved to the next page meanwhile is there already.
  await fillMore(form, host, 'part', trigger);
  // Page two was the last, so this call has nothing to ask for.
  await fillMore(form, host, 'part', trigger);
  await fillOptions(form, host, 'other', trigger);
  expect([count(), form.control('other')!.Datas!.length]).toEqual([40, 40]);
  // `other` has all 40 options without a request of its own, out of the pages fetched for `part`.
  expect(host.ask.mock.calls.map(([, page]) => page)).toEqual([1, 2]);
});

// Parameters are filled from the row that asks, and a missing one is reported by the name of its
// control. The variable 单元格.类 begins like 单元格.类别 and must not be taken for it; 单元格.类别ID has no
// control, yet gets the stored ID of 类别.
test('a data source is asked with what other fields hold now, and without its command', () => {
  const source = {
    Name: '配件',
    CommandType: CommandType.Sql,
    CommandText: 'SELECT …',
    Params: [
      { VariableTag: VariableTag.Table, Variable: '单元格.类别', Field: 'kind' },
      { VariableTag: VariableTag.Table, Variable: '单元格.类别ID', Field: 'kindID' },
      { VariableTag: VariableTag.Url, Variable: 'Url参数.room', Field: 'room' },
      { VariableTag: VariableTag.System, Variable: '系统变量.无', Field: 'none' },
    ],
  };
  const trigger: TriggerEvent = { EventType: EventType.CLICK, ActionType: ActionType.CUSTOM, Source: '配件' };
  const open = (policy?: typeof projectFill) =>
    smallForm(
      { part: {} },
      {
        policy,
        columns: { kind: { ControlName: '类别' }, part2: {} },
        variables: [
          { Text: '单元格.类', ControlCode: 'part' },
          { Text: '单元格.类别', ControlCode: 'kind' },
          { Text: '单元格.类别ID' },
          { Text: 'Url参数.room', Value: '1206' },
        ],
        change: ({ Flow }) => Flow.Form.DataSource.push(source),
      },
    );
  const form = open();
  addRow(form, 't');
  expect(requestOf(form, cell(form, 'part2'), trigger)).toEqual({ missing: '类别' });
  enter(form, [{ code: cell(form, 'kind', 2), Value: '空调', HidValue: '7' }]);
  // The second row has its 类别 now, but that doesn't answer for the first.
  expect(requestOf(form, cell(form, 'part2', 1), trigger)).toEqual({ missing: '类别' });
  const { CommandText: _, ...sent } = source;
  const params = { kind: '7', kindID: '7', room: '1206' };
  // `kind` is sent as the stored 7, not as the text 空调. The system variable has no value anywhere
  // and doesn't hold the request back.
  expect(requestOf(form, cell(form, 'part2', 2), trigger)).toEqual({ type: 'source', source: sent, params });

  const project = open(projectFill);
  enter(project, [{ code: cell(project, 'kind'), Value: '空调', HidValue: '7' }]);
  // Under this policy `kind` is sent as its text, while `kindID` is still the stored ID.
  expect(requestOf(project, cell(project, 'part2'), trigger)).toMatchObject({
    params: { ...params, kind: '空调' },
  });
});

test.each([
  ['fills in', packageFill],
  ['handles', projectDetail],
])(
  'whoever %s a request picks rows that come page by page elsewhere, and the form notes them',
  async (_, policy) => {
    const source = {
      Name: '客户',
      CommandType: CommandType.Api,
      CommandText: 'Crm/Customer/GetPaged',
      IsPage: true,
    };
    // This row isn't in the host's answer, so the value below can only come from SelectedValue.
    const chosen = { ID: 8, Name: '远航国际' };
    const trigger: TriggerEvent = {
      EventType: EventType.LOAD,
      ActionType: ActionType.CUSTOM,
      Source: '客户',
      ShowField: 'Name',
      BindField: 'ID',
      SelectedValue: JSON.stringify([chosen]),
    };
    // It opens nothing by itself, and keeps nobody from the list.
    const script = { EventType: EventType.CLICK, ActionType: ActionType.SCRIPT, ActionArgs: 'note()' };
    host.ask.mockResolvedValue(whole([{ ID: 1, Name: '澄明数据' }]));
    const form = smallForm(
      { customer: { TriggerEvent: [trigger, script], HiddenID: 'ids' }, ids: {} },
      { policy, change: ({ Flow }) => Flow.Form.DataSource.push(source) },
    );
    runLoadTriggers(form, host);
    await settle();
    // The command is split at its last slash: 'Crm/Customer' names the controller, 'GetPaged' the
    // action.
    expect(form.control('customer')).toMatchObject({
      Value: '远航国际',
      HidValue: '8',
      IsloadCustomPage: true,
      IsloadCustomControlName: 'Crm/Customer',
      IsloadCustomUrl: 'GetPaged',
    });
    // The list trigger answers a tap although it is meant for loading, and the script is not among
    // those that do.
    expect(triggersOn(form, 'customer', 'tap')).toEqual([trigger]);
    expect(viewOf(form, 'customer').isTypable).toBe(false);
    const pick = (id: number, label: string) => ({ id, label, value: label });
    takeRows(form, 'customer', trigger, [pick(1, '澄明数据')]);
    // Picking again replaces the earlier choice, so 澄明数据 appears once. The IDs also go to the
    // field that HiddenID names.
    takeRows(form, 'customer', trigger, [pick(1, '澄明数据'), pick(2, '云栖生物')]);
    expect(valuesOf(form)).toEqual({ customer: '澄明数据,云栖生物', ids: '1,2' });
    // One entry for the control after two picks. Its data has the rows under the field names of
    // the source, ID and Name.
    expect(form.form.CheckControlInits).toEqual([
      {
        ControlCode: 'customer',
        Event: trigger,
        Data: '[{"ID":1,"Name":"澄明数据"},{"ID":2,"Name":"云栖生物"}]',
      },
    ]);
  },
);

test('fields of one category tell their files apart by their values, and the first has those that none names', () => {
  const file = { DataType: DataType.File, StorageRegion: 4 };
  const form = smallForm(
    {
      plan: { ...file, Value: '7' },
      report: { ...file, Value: '8,9' },
      other: { ...file, StorageRegion: 5 },
    },
    { policy: projectFill },
  );
  const owned = (code: string) => [7, 8, 9, 10].filter(id => ownsFile(form, code, id));
  // No field names 10, so it goes to `plan`, the first of its category. `other` is alone in
  // category 5 and therefore takes any ID it is asked about.
  expect(['plan', 'report', 'other'].map(owned)).toEqual([
    [7, 10],
    [8, 9],
    [7, 8, 9, 10],
  ]);
});

test('photos stand in their own fields also where the server writes their kind as a text', () => {
  // Both fields begin with the same region and the same files. The second has to get a category of
  // its own, which fails if '5' is not recognised as the kind for pictures.
  const photo = { DataType: '5' as never, StorageRegion: 2, Value: '7,8' };
  const form = smallForm({ before: photo, after: photo });
  expect(['before', 'after'].map(code => categoryOf(form, code))).toEqual([2, 4]);
});

test.each([2, undefined])('photos of the category %s are found after their field has got another', region => {
  const photo = { DataType: DataType.Picture, Value: '7' };
  const saved = { Controls: [{ ControlCode: 'photo', ...photo, StorageRegion: region } as FormControl] };
  const form = smallForm({ photo: { ...photo, StorageRegion: 4 } }, { saved });
  // The region in the saved form wins over the 4 that the field has now; a saved field without one
  // counts as 0.
  expect(categoryOf(form, 'photo')).toBe(region ?? 0);
});

test('documents and pictures of one category stand each in their own field', () => {
  const form = smallForm({
    photo: { DataType: DataType.Picture, Value: '7' },
    paper: { DataType: DataType.File, Value: '8' },
  });
  const owned = (code: string) => [7, 8, 9].filter(id => ownsFile(form, code, id));
  // File 9 is named nowhere and stands in the first field of each kind. File 8 is kept out of the
  // photos because a document of the same category names it.
  expect(['photo', 'paper'].map(owned)).toEqual([
    [7, 9],
    [8, 9],
  ]);
});

test('a file stays where it is named, also when a field of another kind or category names it, too', () => {
  const photo = { DataType: DataType.Picture };
  const form = smallForm({
    photo: { ...photo, Value: '7,8' },
    paper: { DataType: DataType.File, Value: '8' },
    later: { ...photo, StorageRegion: 4, Value: '8,9' },
  });
  // Nothing is added or removed, so no value is written, but 8 and 9 are now noted as files of
  // `later`. Being named by a field has to count before that note does.
  takeFiles(form, 'later', { files: [], addFileIDs: [], delFileIDs: [] });
  expect(['photo', 'paper'].map(code => ownsFile(form, code, 8))).toEqual([true, true]);
});

test('a new row has no files of one that has moved up, or is gone', () => {
  const form = smallForm({}, { columns: { photo: { DataType: DataType.Picture, StorageRegion: 4 } } });
  addRow(form, 't');
  // Each call also removes file 6, which from then on belongs to no row.
  const show = (row: number, ID: number) =>
    takeFiles(form, cell(form, 'photo', row), { files: [{ ID }], addFileIDs: [], delFileIDs: [6] });
  show(1, 7);
  show(2, 8);
  // The second row moves up and takes its file 8 along; the row added next must find neither 7 nor
  // 8.
  deleteTableRow(form, 't', form.tables[0].rows[0]);
  addRow(form, 't');
  const owned = (row: number) => [6, 7, 8, 9].filter(id => ownsFile(form, cell(form, 'photo', row), id));
  // File 9 is new to the form and named by nobody, so either row may show it.
  expect([1, 2].map(owned)).toEqual([[8, 9], [9]]);
});

test('the photos of a row that is not on show are found after the one before it has gone', () => {
  const columns = { photo: { DataType: DataType.Picture, StorageRegion: 2 } };
  const form = smallForm({}, { columns });
  addRow(form, 't');
  const code = cell(form, 'photo', 2);
  form.write({ code, Value: '8' });
  // Noted while the row is still the second one, as its place changes below and its category must
  // not.
  const category = categoryOf(form, code);
  // Copied before the row is deleted, since withChanges needs the earlier state to compare with.
  const loaded = structuredClone(form.form);
  deleteTableRow(form, 't', form.tables[0].rows[0]);
  const saved = withChanges(loaded, form.form, loaded);
  // Checked in the open form and in one built anew from what was saved, as both have to find the
  // photos.
  expect([form, smallForm({}, { columns, saved })].map(each => categoryOf(each, code))).toEqual([
    category,
    category,
  ]);
});

test('a field keeps the IDs of files that have not been listed yet', () => {
  const form = smallForm({ photos: { Value: '7,8' } });
  const take = (files: number[], addFileIDs: number[], delFileIDs: number[]) => {
    takeFiles(form, 'photos', { files: files.map(ID => ({ ID })), addFileIDs, delFileIDs });
    return form.control('photos')?.Value;
  };
  // File 9 is listed but was neither added nor removed here, so the value isn't written.
  expect(take([7, 8, 9], [], [])).toBe('7,8');
  // Only 11 is listed, yet 7 and 8 stay: not being listed doesn't mean being removed.
  expect(take([11], [11], [])).toBe('7,8,11');
  // Only an ID in delFileIDs goes, here 8.
  expect(take([7, 11], [11], [8])).toBe('7,11');
});
