/*
 * Mounts whole forms and works them as a user would, by taps and typing, then compares what is
 * drawn with what the form holds. Most forms come from `smallForm`, whose template is altered by
 * replacing text in it, and the lists come from the mocked `ask` behind a `FormHost`. Answers that
 * are held back with `pending` put requests and taps into a fixed order. Where files matter, the
 * page's plugins are collected from the context and run by hand, as a load or a save of the page
 * would.
 */
import { act } from 'react';
import { beforeEach, expect, test, vi } from 'vitest';
import { attachService } from '@/api/files/services';
import {
  ActionType,
  DataType,
  DisplayMode,
  EventType,
  type FlowRoute,
  type FormControl,
  type TriggerEvent,
} from '@/api/flowstate/records';
import { PageContext } from '@/framework/PageContext';
import type { PagePlugin } from '@/framework/plugins';
import { pathPart } from '@/framework/routing';
import { device } from '@/framework/utils/device';
import { mount, popupsGone, tap, write } from '../../../tests/mount';
import { pending } from '../../../tests/pending';
import { cell, smallForm } from '../../../tests/smallForm';
import type { FormHost } from '../FormHost';
import { takeFiles } from '../files';
import { type FormPolicy, projectDetail, projectFill, stateDetail, stateFill } from '../policies';
import { addRow, deleteTableRow } from '../rows';
import type { ListRequest } from '../triggers';
import { FormBody } from './FormBody';

/** Answers the rows of a list, all at once. */
const ask = vi.fn<(request: ListRequest) => Promise<unknown[]>>();
/**
 * Everything comes as one page, so `hasMore` is false and no test with this host meets a second
 * request for further rows.
 */
const page: FormHost = { ask: async request => ({ rows: await ask(request), hasMore: false }) };
// The `void` matters: `mockReset` returns the mock, and Vitest would take a function returned from
// `beforeEach` for a cleanup and call it after the test.
beforeEach(() => void ask.mockReset());

const onTap = (ActionType: ActionType, more: Partial<TriggerEvent>) => ({
  TriggerEvent: [{ EventType: EventType.CLICK, ActionType, ...more }],
});
/**
 * IDs count from 1 in the order of the names, so the second of two tags is stored with the
 * `HidValue` "2".
 */
const tags = (...names: string[]) => names.map((TagName, index) => ({ ID: index + 1, TagName }));
const drawer = () => document.querySelector('.choices');
/**
 * Gives an empty list both for a drawer without options and for no drawer at all; where the
 * difference matters, a test has to look at `drawer()` too.
 */
const options = () => [...(drawer()?.querySelectorAll('.choice') ?? [])].map(row => row.textContent);
/**
 * Waits in real time, inside `act`, so that state set by timers meanwhile is drawn before the test
 * goes on.
 */
const after = (time: number) => act(() => new Promise(resolve => setTimeout(resolve, time)));

test('the choices of a field are its own: an answer for another one comes too late, and a failure can be retried', async () => {
  const form = smallForm({
    kind: onTap(ActionType.TAG, { ActionArgs: 'A' }),
    part: onTap(ActionType.TAG, { ActionArgs: 'B' }),
  });
  await mount(<FormBody form={form} host={page} />);
  const late = pending<unknown[]>();
  // The answers are used up in the order of the requests: the first, for `kind`, stays open, the
  // second, for `part`, fails, and the retry gets the two tags.
  ask.mockReturnValueOnce(late.promise).mockRejectedValueOnce({}).mockResolvedValue(tags('风机', '水泵'));
  await tap('kind请选择kind');
  // A tap beside the drawer closes it while the request for `kind` is still under way.
  await act(async () => drawer()!.parentElement!.querySelector<HTMLElement>('.popup-mask')!.click());
  await popupsGone();
  await tap('part请选择part');
  // The answer for `kind` arrives while the drawer shows `part`. If requests weren't kept apart,
  // "空调" would now be offered for the wrong field.
  await act(async () => late.resolve(tags('空调')));
  expect(options()).toEqual([]);
  await tap('重新加载');
  expect(options()).toEqual(['风机', '水泵']);
  await tap('水泵');
  expect(form.control('part')).toMatchObject({ Value: '水泵', HidValue: '2' });
  // `kind` was opened but nothing was picked for it, so the choice must not have landed there
  // either.
  expect(form.control('kind')?.Value).toBeUndefined();
});

test('only the newest search counts', async () => {
  const list = { ControllerName: 'Tag/Index', ActionApi: 'GetStateTag' };
  // The search box is drawn only where the trigger's `ActionApi` contains the `search` of the
  // policy, so the name of the action and the policy belong together here.
  const form = smallForm({ kind: onTap(ActionType.API, list) }, { policy: stateDetail });
  await mount(<FormBody form={form} host={page} />);
  const slow = pending<unknown[]>();
  // Only the search for "空" hangs; any other gets an answer that carries its own key, which shows
  // whose result is on screen.
  ask.mockImplementation(async request => {
    const { key } = (request as { params: { key?: string } }).params;
    return key === '空' ? slow.promise : tags(`结果${key}`);
  });
  await tap('kind请选择kind');
  const search = async (text: string) => {
    await write(drawer()!.querySelector('input')!, text);
    // Longer than the 300 ms for which the drawer holds back a search, so each text is really
    // asked for before the next is typed.
    await after(350);
  };
  await search('空');
  await search('空调');
  // The older search is answered last. Taking answers simply as they come would put "旧" in place
  // of "结果空调".
  await act(async () => slow.resolve(tags('旧')));
  expect(options()).toEqual(['结果空调']);
});

test('a search or a list without results says so', async () => {
  const list = { ControllerName: 'Tag/Index', ActionApi: 'GetStateTag' };
  const form = smallForm(
    {
      kind: { Datas: [{ label: '空调', value: '空调' }], ...onTap(ActionType.API, list) },
      part: onTap(ActionType.TAG, { ActionArgs: 'B' }),
    },
    { policy: stateDetail },
  );
  await mount(<FormBody form={form} host={page} />);
  // The first request, on opening, brings one tag; the search after it, and whatever follows,
  // finds nothing.
  ask.mockResolvedValueOnce(tags('空调')).mockResolvedValue([]);
  await tap('kind请选择kind');
  await write(drawer()!.querySelector('input')!, '电梯');
  // The search starts only after its delay, so this looks again and again until the second request
  // has gone out, with 50 ms for drawing at each turn.
  await vi.waitFor(async () => {
    await after(50);
    expect(ask).toHaveBeenCalledTimes(2);
  });
  // Neither the "空调" from `Datas` nor the one from the first answer may stay in the list of a
  // search without hits.
  expect(options()).toEqual([]);
  await act(async () => drawer()!.parentElement!.querySelector<HTMLElement>('.popup-mask')!.click());
  await popupsGone();
  ask.mockResolvedValue([]);
  await tap('part请选择part');
  // `part` has no options of its own either, so the drawer has only the note to show.
  expect(drawer()!.textContent).toContain('暂无数据');
});

test('what has been chosen stays when all is asked for before the list has come', async () => {
  const list = pending<unknown[]>();
  ask.mockReturnValue(list.promise);
  const more = { Multiple: true, ActionArgs: 'A' };
  // The field starts out with the first tag chosen, by name and by ID, so that a loss of either
  // would show.
  const form = smallForm({ kinds: { Value: '空调', HidValue: '1', ...onTap(ActionType.TAG, more) } });
  await mount(<FormBody form={form} host={page} />);
  await tap('kinds空调');
  // With no options yet the button is disabled. Were it not, it would enter an empty list over
  // "空调".
  await tap('全选');
  expect(form.control('kinds')).toMatchObject({ Value: '空调', HidValue: '1' });
  await act(async () => list.resolve(tags('空调', '照明')));
  // The list is there now, so the same tap adds "照明" with its ID 2 to what was chosen.
  await tap('全选');
  expect(form.control('kinds')).toMatchObject({ Value: '空调,照明', HidValue: '1,2' });
});

/** Three rows, and a fourth on the next page. */
const inPages: FormHost = {
  // The IDs are given before the list is cut, so "消防" on the second page keeps its 4. The request
  // itself is ignored; only the number of the page counts.
  ask: async (_, number) => {
    const rows = tags('空调', '照明', '电梯', '消防');
    return number === 1 ? { rows: rows.slice(0, 3), hasMore: true } : { rows: rows.slice(3), hasMore: false };
  },
};

test('"全选" also takes what nobody has scrolled to', async () => {
  const form = smallForm({ kinds: onTap(ActionType.TAG, { Multiple: true, ActionArgs: 'A' }) });
  await mount(<FormBody form={form} host={inPages} />);
  await tap('kinds请选择kinds');
  // Only three options are loaded at this moment. The button waits for `all()`, which brings the
  // rest, and then enters the complete list.
  await tap('全选');
  expect(form.control('kinds')).toMatchObject({ Value: '空调,照明,电梯,消防', HidValue: '1,2,3,4' });
  // The rows fetched for it also join the list on screen, rather than only the value.
  expect(options()).toHaveLength(4);
});

test('the wheel of a select goes on where its list does', async () => {
  const form = smallForm(
    { kind: onTap(ActionType.TAG, { ActionArgs: 'A' }) },
    {
      change: ({ Flow }) => {
        // A string as the pattern replaces the first match only, which is enough here as the form
        // has one field.
        Flow.Template = Flow.Template.replace('"input"', '"select"');
      },
    },
  );
  await mount(<FormBody form={form} host={inPages} />);
  await tap('kind请选择kind');
  const next = async (name: string) => {
    await act(async () => document.querySelector<HTMLElement>(`[aria-label="选择下一项：${name}"]`)!.click());
    // The wheel tells of a choice a moment later.
    await after(20);
  };
  // The wheel starts on "空调", so three steps lead to the last option. "消防" can be reached only if
  // the second page has been loaded on the way.
  for (const name of ['照明', '电梯', '消防']) await next(name);
  await tap('确定');
  expect(form.control('kind')).toMatchObject({ Value: '消防', HidValue: '4' });
});

test('a questionnaire has its answers under the questions', async () => {
  ask.mockResolvedValue(tags('正常', '异常'));
  const question = { ControlType: 'RadioControl', ...onTap(ActionType.TAG, { ActionArgs: 'A' }) };
  const form = smallForm(
    { pump: question, pipes: question },
    {
      change: ({ Flow }) => {
        Flow.DisplayMode = DisplayMode.Quest;
        // Both questions have to become radios, hence `replaceAll`.
        Flow.Template = Flow.Template.replaceAll('"input"', '"radio"');
      },
    },
  );
  await mount(<FormBody form={form} host={page} />);
  // The two questions ask for the same tags, and one request serves both.
  expect(ask).toHaveBeenCalledTimes(1);
  // Both questions offer this text, and the tap lands on the second. The first has to stay
  // unanswered, though they share their list.
  await tap('异常');
  expect([form.control('pump')?.Value, form.control('pipes')?.Value]).toEqual([undefined, '异常']);
});

test('an answer counts with the others as they are when it is given', async () => {
  ask.mockResolvedValue(tags('正常', '异常'));
  // The first trigger brings the answers; the second runs a script after each change, which looks
  // at the other questions and shows or hides the note.
  const TriggerEvent = [
    { EventType: EventType.CLICK, ActionType: ActionType.TAG, ActionArgs: 'TICKET/zhengcyc' },
    { EventType: EventType.CHANGE, ActionType: ActionType.SCRIPT, ActionArgs: 'xjChangeStatus' },
  ];
  const question = { ControlType: 'RadioControl', TriggerEvent };
  const form = smallForm(
    { pump: question, pipes: question, note: { ControlName: '异常情况描述' } },
    {
      change: ({ Flow }) => {
        Flow.DisplayMode = DisplayMode.Quest;
        Flow.Template = Flow.Template.replaceAll('"input"', '"radio"');
      },
    },
  );
  const { host } = await mount(<FormBody form={form} host={page} />);
  // Two answers for each question, in order: 0 and 1 belong to `pump`, 2 and 3 to `pipes`.
  const answers = host.querySelectorAll<HTMLElement>('.choice');
  await act(async () => answers[0].click());
  // `pump` is "正常" but `pipes` is still open, so the description is not hidden yet.
  expect(form.control('note')?.hide).toBeFalsy();
  await act(async () => answers[2].click());
  // With the second "正常" nothing is abnormal. This holds only if the script reads the answer to
  // `pump` as it is now, not as it was when the questions were first drawn.
  expect(form.control('note')?.hide).toBe(true);
});

test('the option that is chosen can be tapped again, and one that begins like it is not chosen', async () => {
  // The second name contains a comma, the very sign that joins several choices. Splitting the
  // stored value would tick "灯具" instead.
  ask.mockResolvedValue(tags('灯具', '灯具,插座'));
  const form = smallForm({ kind: { Value: '灯具,插座', ...onTap(ActionType.TAG, { ActionArgs: 'A' }) } });
  await mount(<FormBody form={form} host={page} />);
  await tap('kind灯具,插座');
  expect([...drawer()!.querySelectorAll('input')].map(({ checked }) => checked)).toEqual([false, true]);
  await tap('灯具,插座');
  await popupsGone();
  // Tapping what is already chosen doesn't take it away in a single choice; it closes the drawer
  // like any other pick.
  expect(drawer()).toBeNull();
});

test('a text may stand among the fields of a group', async () => {
  const form = smallForm(
    { note: {} },
    {
      change: ({ Flow }) => {
        // Puts the field and a text into one titled group. The text is an item of its own, told
        // apart by its `data-type`.
        Flow.Template = `<div title="说明">${Flow.Template}<div data-type="text"><p>请<b>如实</b>填写</p></div></div>`;
      },
    },
  );
  const { find } = await mount(<FormBody form={form} host={page} />);
  // The `b` has to be found as an element, so the text was drawn as HTML; its paragraph still
  // reads as one sentence.
  expect(find('section b')?.parentElement?.textContent).toBe('请如实填写');
});

test('notes under a title of their own show; those of a group go with its fields', async () => {
  const note = (text: string) => `<div data-type="text">${text}</div>`;
  const form = smallForm(
    { reason: { ShowID: 'kind', ShowValue: '其他' }, kind: {} },
    {
      change: ({ Flow }) => {
        // The lookahead splits before the tag without using it up, so both parts stay complete
        // elements.
        const [reason, kind] = Flow.Template.split(/(?=<div id="kind")/);
        // Gives a group with nothing but a note, then `kind`, then a group with a note and the
        // conditional `reason`.
        Flow.Template = `<div title="须知">${note('请如实填写')}</div>${kind}<div title="说明">${note('写明原因')}${reason}</div>`;
      },
    },
  );
  const { host } = await mount(<FormBody form={form} host={page} />);
  // Hidden sections stay in the document, so they have to be left out by the selector.
  const titles = () => [...host.querySelectorAll('section:not([hidden]) > h2')].map(each => each.textContent);
  // `kind` is empty, so `reason` is hidden, and its group goes along with the note in it. The
  // first group has no field that could hide it.
  expect(titles()).toEqual(['须知']);
  expect(host.textContent).toContain('请如实填写');
  await act(async () => form.write({ code: 'kind', Value: '其他' }));
  expect(titles()).toEqual(['须知', '说明']);
});

test('a note among the columns of a sub-table stands in each row that it is meant for', async () => {
  const form = smallForm(
    {},
    {
      columns: { kind: {} },
      change: ({ Flow }) => {
        // The last closing tag is that of the sub-table. The note is put in before it and brings
        // the tag along again, which is why it ends in two of them.
        const note = '<div data-type="text" showid="kind" showvalue="电梯">请先停梯</div></div>';
        Flow.Template = Flow.Template.replace(/<\/div>$/, note);
      },
    },
  );
  const { host } = await mount(<FormBody form={form} host={page} />);
  // The form starts with one row, so there are two now, both with an empty `kind`.
  await act(async () => void addRow(form, 't'));
  expect(host.textContent).not.toContain('请先停梯');
  await act(async () => form.write({ code: cell(form, 'kind', 2), Value: '电梯' }));
  const rows = [...host.querySelectorAll('.form-row')];
  // `showid` names the column, but the condition is read from the cell of the same row: only the
  // second row holds "电梯".
  expect(rows.map(({ textContent }) => textContent!.includes('请先停梯'))).toEqual([false, true]);
});

test('rows show a column that follows one which only others see', async () => {
  const form = smallForm(
    {},
    {
      policy: stateDetail,
      columns: { kind: {}, size: { ShowID: 'kind', ShowValue: '电梯' } },
      saved: { Controls: [{ ControlCode: 't_kind_abcd', Value: '电梯' }] as FormControl[] },
      change: ({ CurrentNode }) => {
        // The first permission is that of `kind`: the column is hidden from this user, while its
        // value still decides about `size`.
        CurrentNode!.Permissions![0].IsVisible = false;
      },
    },
  );
  const { host, find } = await mount(<FormBody form={form} host={page} />);
  // One input for the one row: `size` is drawn although the column it depends on is not.
  expect(host.querySelectorAll('.form-row input')).toHaveLength(1);
  await act(async () => form.write({ code: cell(form, 'kind'), Value: '空调' }));
  // With another `kind` nothing is left to see in the row, and it is hidden instead of standing
  // there empty.
  expect(find('[hidden] .form-row')).not.toBeNull();
});

test('a key renders its field and those that follow from it, and an unfinished number stays as it is typed', async () => {
  const form = smallForm({ count: { DataType: 1, TotalTo: 'sum' }, sum: {}, other: {} });
  const drawn: string[] = [];
  const host: FormHost = {
    ...page,
    // `Field` asks this each time it draws a shown field, which makes it a counter of renders.
    // `undefined` leaves the drawing to the field itself.
    ownItem: ({ code }) => {
      drawn.push(code);
      return undefined;
    },
  };
  const { find } = await mount(<FormBody form={form} host={host} />);
  // Drops the first drawing of all three fields, so that only what the key causes is counted.
  drawn.length = 0;
  const input = find('input') as HTMLInputElement;
  await write(input, '2');
  // `sum` follows through `TotalTo`, while `other` has no link and must not be drawn. The set
  // allows for a field that is drawn more than once.
  expect([...new Set(drawn)]).toEqual(['count', 'sum']);
  await write(input, '2.');
  // Writing the number back into the box would turn "2." into "2", and a fraction could never be
  // typed.
  expect(input.value).toBe('2.');
  await write(input, '2.05');
  // The field keeps its text; the total is a number, worked out as 205 units of a hundredth and so
  // exactly 2.05.
  expect([form.control('count')?.Value, form.control('sum')?.Value]).toEqual(['2.05', 2.05]);
});

test.each([stateFill, stateDetail])(
  'what is typed in place of a number stays, for the check to refuse',
  async policy => {
    const form = smallForm({ count: { DataType: 1 } }, { policy });
    const { find } = await mount(<FormBody form={form} host={page} />);
    const input = find('input') as HTMLInputElement;
    // A comma that doesn't set off three digits may be meant as a decimal point, so "12,5" is left
    // alone. In "－1,200" it does, so it is dropped, and the wide minus becomes a plain one.
    for (const [typed, shown] of [
      ['12,5', '12,5'],
      ['－1,200', '-1200'],
    ]) {
      await write(input, typed);
      // The box and the form have to agree, or the check would judge something other than what is
      // on screen.
      expect([input.value, form.control('count')?.Value]).toEqual([shown, shown]);
    }
  },
);

test('a text is kept as it is typed, also where the template asks for a number', async () => {
  const form = smallForm(
    { phone: {} },
    {
      change: ({ Flow }) => {
        // Only the template says "number"; the control has no numeric `DataType`, unlike `count`
        // in the tests above.
        Flow.Template = Flow.Template.replace('"input"', '"number"');
      },
    },
  );
  const { find } = await mount(<FormBody form={form} host={page} />);
  await write(find('input') as HTMLInputElement, '0571-88000000');
  // Read as a number this would lose the leading 0 and all that follows the hyphen.
  expect(form.control('phone')?.Value).toBe('0571-88000000');
});

test('a field without a name asks for nothing in particular', async () => {
  const form = smallForm({
    kind: { ControlName: undefined, ...onTap(ActionType.TAG, { ActionArgs: 'A' }) },
    note: { ControlName: undefined },
  });
  const { find } = await mount(<FormBody form={form} host={page} />);
  // The first field is chosen and the second typed. Neither may put the word "undefined" after its
  // prompt.
  expect(find('.placeholder')?.textContent).toBe('请选择');
  expect((find('input') as HTMLInputElement).placeholder).toBe('请输入');
});

test('pictures stay while a condition hides all of their rows', async () => {
  const form = smallForm(
    { kind: {} },
    {
      columns: { photo: { ShowID: 'kind', ShowValue: 'broken' } },
      change: ({ Flow }) => {
        // Only the column becomes a picture; `kind`, on which it depends, stands outside the
        // table.
        Flow.Template = Flow.Template.replace('"photo" data-type="input"', '"photo" data-type="picture"');
      },
    },
  );
  const { host, find } = await mount(<FormBody form={form} host={page} />);
  const choose = (Value: string) => act(async () => form.write({ code: 'kind', Value }));
  // A field of files is not drawn before its condition has held once.
  expect(find('.photos')).toBeNull();
  await choose('broken');
  // Keeps the element itself, to tell later whether it is still the same one or a new one in its
  // place.
  const photos = find('.photos')!;
  await choose('fine');
  // The rows are hidden together with their section, but the pictures stay in the document.
  expect(photos.closest('section[hidden]')).not.toBeNull();
  await choose('broken');
  // The same element is on show again. Had the field been taken out meanwhile, its files would
  // have gone with it and this would be a new element.
  expect(host.contains(photos) && !photos.closest('[hidden]')).toBe(true);
});

test('the files of a deleted row leave the record with the next save, also those that were not on show', async () => {
  const post = vi.spyOn(attachService, 'post').mockResolvedValue(undefined as never);
  // The file 9 in `paper` is known only from the value of the cell, since the column is drawn as a
  // plain input and loads no files.
  const form = smallForm(
    { cover: {} },
    { columns: { photo: {}, paper: { DataType: DataType.File, Value: '9' } } },
  );
  const plugins: PagePlugin[] = [];
  await mount(
    <PageContext value={{ registerPlugins: plugin => void plugins.push(plugin) }}>
      <FormBody form={form} host={page} />
    </PageContext>,
  );
  // Fields that stay release theirs by themselves.
  takeFiles(form, 'cover', { files: [], addFileIDs: [], delFileIDs: [6] });
  // Here 8 is still in the cell, and 7 had been removed from it before the row was deleted.
  takeFiles(form, cell(form, 'photo'), { files: [{ ID: 8 }], addFileIDs: [], delFileIDs: [7] });
  await act(async () => deleteTableRow(form, 't', form.tables[0].rows[0]));
  // The plugins are saved one after the other under the ID of the record, as when the page is
  // saved.
  for (const plugin of plugins) await plugin.save(88);
  const binding = { BindTableName: 'TQFlowState', BindTableID: 88, DeleteIDs: [7, 8, 9], AddIDs: [] };
  // Deleting the row releases 7 and 8 from the list of files and 9 from the value. The 6 of
  // `cover` is not among them, and there is just one request for the row.
  expect(post.mock.calls).toEqual([[expect.objectContaining(binding)]]);
});

test('documents that can only be read say who has brought them, and open above the page', async () => {
  device.versions.android = true;
  const paper = { ID: 7, FileName: '比价单.pdf', Ext: 'pdf', FileSize: 1, Url: '~/File/7.pdf' };
  const by = { Inputer: '周敏', InputTime: '2026-12-24T08:30:00' };
  vi.spyOn(attachService, 'getAll').mockResolvedValue([{ ...paper, ...by }]);
  const change = ({ Flow }: { Flow: { Template: string } }) => {
    // As a "file" the field is drawn by `FileInput`, which loads the papers through the plugin
    // that it registers.
    Flow.Template = Flow.Template.replace('"input"', '"file"');
  };
  const options = { policy: projectDetail, isReadOnly: true, change };
  const form = smallForm({ papers: { DataType: DataType.File } }, options);
  const goTo = vi.fn();
  const plugins: PagePlugin[] = [];
  const { host } = await mount(
    <PageContext value={{ goTo, registerPlugins: plugin => void plugins.push(plugin) }}>
      <FormBody form={form} host={page} />
    </PageContext>,
  );
  await act(async () => {
    // Nothing loads the files until the plugins are run, so this stands in for the page and lets
    // the mocked `getAll` answer.
    for (const plugin of plugins) await plugin.load(88);
  });
  // The number in the title comes from the files that were loaded.
  expect(host.textContent).toContain('papers（1）');
  expect(host.textContent).toContain('上传者：周敏上传时间：2026-12-24 08:30:00');
  await act(async () => host.querySelector('button')!.click());
  // The slashes of the file's address become "*", since a slash would split it into further parts
  // of the route. Name and ID follow as parts of their own.
  expect(goTo).toHaveBeenCalledWith(`preview/${pathPart('~*File*7.pdf')}/${pathPart('比价单.pdf')}/7`);
});

test('what nobody has chosen is not shown as chosen', async () => {
  // There is one option to choose from but no `Value`. A field that takes the first option for
  // granted would show "压缩机".
  const Datas = [{ label: '压缩机', value: '压缩机', id: 1 }];
  const show = async (isReadOnly: boolean) => {
    const change = ({ Flow }: { Flow: { Template: string } }) => {
      Flow.Template = Flow.Template.replace('"part" data-type="input"', '"part" data-type="select"');
    };
    const form = smallForm(
      { line: { Datas }, part: { Datas } },
      { policy: stateDetail, saved: {}, isReadOnly, change },
    );
    return (await mount(<FormBody form={form} host={page} />)).host;
  };
  // Only the two titles are left when the form can be read but not filled in.
  expect((await show(true)).textContent).toBe('linepart');
  const editable = await show(false);
  // `line` is an input, whose placeholder is no text of the page; `part` is a select and prompts
  // with a text of its own.
  expect(editable.textContent?.trim()).toBe('linepart请选择part');
  expect(editable.querySelector('input')?.value).toBe('');
});

test.each([
  ['select', '1'],
  ['input', 'kt'],
])(
  'whoever handles a request keeps of a tag that he chooses from a field of the type %s: %s',
  async (type, HidValue) => {
    // The tag has both an ID and a value, so the stored `HidValue` tells which of them was kept.
    ask.mockResolvedValue([{ ID: 1, TagName: '空调', TagValue: 'kt' }]);
    const kind = { ControlType: 'SelectControl', ...onTap(ActionType.TAG, { ActionArgs: 'A' }) };
    const change = ({ Flow }: { Flow: { Template: string } }) => {
      Flow.Template = Flow.Template.replace('"input"', `"${type}"`);
    };
    const form = smallForm({ kind }, { policy: stateDetail, change });
    await mount(<FormBody form={form} host={page} />);
    await tap('kind请选择kind');
    // The wheel isn't moved: confirming at once takes the option that it stands on, here the only
    // one.
    await tap('确定');
    expect(form.control('kind')).toMatchObject({ Value: '空调', HidValue });
  },
);

test.each([
  ['checkbox', '空调,照明'],
  ['radio', '照明'],
])('whoever handles a request chooses from a field of the type %s: %s', async (type, Value) => {
  ask.mockResolvedValue(tags('空调', '照明'));
  const change = ({ Flow }: { Flow: { Template: string } }) => {
    Flow.Template = Flow.Template.replace('"input"', `"${type}"`);
  };
  // `Multiple` is set against the type on purpose: false for the boxes, true for the radio. The
  // results show that under this policy the type decides.
  const kind = onTap(ActionType.TAG, { ActionArgs: 'A', Multiple: type === 'radio' });
  const form = smallForm({ kind }, { policy: stateDetail, change });
  await mount(<FormBody form={form} host={page} />);
  await tap('kind请选择kind');
  await tap('空调');
  // With boxes this adds to the first choice. With a radio the first tap has already told the
  // drawer to close, but its list is still there, and the second choice replaces the first.
  await tap('照明');
  expect(form.control('kind')?.Value).toBe(Value);
});

test.each([
  ['a tap opens', EventType.LOAD],
  ['opens as the field is entered', EventType.FOCUS],
])('where a text can be typed and also has a list that %s, the list comes first', async (_, event) => {
  ask.mockResolvedValue(tags('缺件', '待报价'));
  const TriggerEvent = [{ EventType: event, ActionType: ActionType.TAG, ActionArgs: 'A' }];
  const controls = { reason: { TriggerEvent, HiddenID: 'reasonID' }, reasonID: {} };
  const form = smallForm(controls, { policy: stateDetail });
  const { find } = await mount(<FormBody form={form} host={page} />);
  const input = find('input') as HTMLInputElement;
  // A finger both focuses and clicks, in this order. Sending both shows that either event opens
  // the list in its own case.
  const touch = () =>
    act(async () => {
      input.focus();
      input.click();
    });
  await touch();
  expect(options()).toEqual(['缺件', '待报价']);
  await tap('待报价');
  await popupsGone();
  expect(input.value).toBe('待报价');
  expect(form.control('reasonID')?.Value).not.toBe('');
  await touch();
  // Now that the field holds a choice, the touch leaves the list closed, and the text can be
  // edited.
  expect(drawer()).toBeNull();
  // What is typed has no ID, and keeps none of the choice before it.
  await write(input, '待报价 3 天');
  expect(form.control('reason')).toMatchObject({ Value: '待报价 3 天', HidValue: '' });
  // The linked `HiddenID` is emptied along with the field's own `HidValue`, or the ID of "待报价"
  // would go on with a different text.
  expect(form.control('reasonID')?.Value).toBe('');
});

test('a field with options of its own opens also when a script is tied to the tap', async () => {
  const form = smallForm(
    { kind: onTap(ActionType.SCRIPT, { ActionArgs: 'xjChangeStatus' }) },
    {
      change: ({ Flow }) => {
        // The options come from the template, so no request is needed and `ask` has no answer
        // prepared.
        Flow.Template = Flow.Template.replace('"input"', '"radio" data-value="是,否"');
      },
    },
  );
  await mount(<FormBody form={form} host={page} />);
  await tap('kind请选择kind');
  // `triggersOn` passes over a click that only runs a script, and the drawer falls back to the
  // list beside it.
  expect(options()).toEqual(['是', '否']);
});

test('a list that comes back empty offers what the template has, and nothing of an earlier one', async () => {
  ask.mockResolvedValue([]);
  // Options that the control was saved with, as against "其他", which stands in the template. Only
  // the latter may appear once the empty answer has come.
  const Datas = [{ label: '风机', value: '风机' }];
  const form = smallForm(
    { part: { Datas, ...onTap(ActionType.TAG, { ActionArgs: 'A' }) } },
    {
      change: ({ Flow }) => {
        Flow.Template = Flow.Template.replace('"input"', '"radio" data-value="其他"');
      },
    },
  );
  await mount(<FormBody form={form} host={page} />);
  await tap('part请选择part');
  expect(options()).toEqual(['其他']);
});

const balance = async () => [{ ID: 1, TagName: '5' }];

test.each<[string, FormPolicy, string, () => Promise<unknown[]>]>([
  ['the balance that its list brings', projectFill, '可用年假(天)5', balance],
  ['0 where there is none', projectFill, '可用年假(天)0', async () => []],
  ['nothing while it is not known', projectFill, '可用年假(天)', () => Promise.reject({})],
  ['nothing where somebody else handles the request', projectDetail, '可用年假(天)', balance],
])('a leave that can only be read shows %s', async (_, policy, text, answer) => {
  ask.mockImplementation(answer);
  const TriggerEvent = [{ EventType: EventType.LOAD, ActionType: ActionType.TAG, ActionArgs: 'A' }];
  const form = smallForm(
    { days: { TriggerEvent } },
    {
      policy,
      change: ({ CurrentNode, Flow }) => {
        // Without the right to edit, the field is drawn as text, and nobody can open its list; the
        // value has to come by itself.
        CurrentNode!.Permissions![0].IsEditable = false;
        Flow.Template = '<div title="假期"><div id="days" data-type="input">可用年假(天)</div></div>';
      },
    },
  );
  const { find } = await mount(<FormBody form={form} host={page} />);
  // The list is asked for on mounting. This empty turn lets its answer arrive, or fail, before the
  // text is read.
  await act(async () => {});
  expect(find('.flowstate-readonly-item')?.textContent).toBe(text);
});

test('the page hears of people that are picked for a field', async () => {
  const onUsersPicked = vi.fn();
  const pickUsers = async () => [{ ID: 12, RealName: '周敏', Name: '周敏', UserName: 'zhoumin' }];
  const form = smallForm({ manager: onTap(ActionType.USER, {}) }, { policy: projectFill });
  await mount(<FormBody form={form} host={{ ...page, pickUsers, onUsersPicked }} />);
  // The tap goes to `pickUsers` of the host instead of a drawer, and the name of the one person
  // returned becomes the value.
  await tap('manager请选择manager');
  expect(form.control('manager')?.Value).toBe('周敏');
  expect(onUsersPicked).toHaveBeenCalledWith('manager');
});

test('the dialog of a route draws the opinion that the route asks for', async () => {
  const show = async (options: object) => {
    const form = smallForm(
      { opinion: { StorageRegion: 2 } },
      {
        policy: stateDetail,
        ...options,
        change: ({ Flow, CurrentNode }) => {
          const Permissions = CurrentNode!.Permissions;
          // The route gets the same permissions as the node, so the two cases below differ only in
          // whether the form was opened for the route.
          Flow.Process.Routes = [{ RouteID: 5, Permissions } as FlowRoute];
        },
      },
    );
    return (await mount(<FormBody form={form} host={page} />)).host.querySelectorAll('input').length;
  };
  // Without a route the opinion isn't drawn in the form at all; with the ID of the route it gives
  // one input.
  expect([await show({}), await show({ routeID: 5 })]).toEqual([0, 1]);
});

test.each([
  ['date', { Value: '2026-12-24' }],
  ['select', { Value: '空调', HidValue: '1', Datas: [{ label: '空调', value: '空调', id: 1 }] }],
])('a %s that nobody has to fill in can be emptied again', async (type, control) => {
  const form = smallForm(
    { field: control },
    {
      change: ({ Flow }) => {
        Flow.Template = Flow.Template.replace('"input"', `"${type}"`);
      },
    },
  );
  await mount(<FormBody form={form} host={page} />);
  // The title and the value stand together in the text of the field, so this also checks that the
  // value was shown before it is emptied.
  await tap(`field${control.Value}`);
  await tap('清空');
  expect(form.control('field')).toMatchObject({ Value: '' });
});
