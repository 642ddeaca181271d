/*
 * Drives a form page both through the DOM and through its own methods, with the model `visit`
 * behind it and with the upload and services replaced where pictures or lists are needed. A test
 * puts its entries into `fields`, and now and then its items into `checks`; `TestForm` reads both
 * whenever the form asks, and leaves itself in `form`, through which values are then written,
 * checked and submitted. A save goes from `beforeSubmit` through a dialog to the model's `submit`
 * effect, whose answer is whatever `send` gives. `beforeEach` has to run first, as it makes the
 * host that `open` draws into.
 */
import { act } from 'react';
import { beforeEach, expect, onTestFinished, test, vi } from 'vitest';
import { pictureService } from '@/api/files/services';
import { pathService } from '@/api/shared/services';
import type { AttachUploader } from '@/components/attachments/AttachUploader';
import { sendChunk } from '@/components/attachments/sendChunk';
import { application } from '@/framework/application';
import { connectPage } from '@/framework/connectPage';
import { standardReducers } from '@/framework/models';
import { toast } from '@/framework/toast';
import { Validators } from '@/framework/validators';
import { type Mounted, mount, popupsGone, tap, write } from '../../../tests/mount';
import { pending } from '../../../tests/pending';
import { FormPage } from './FormPage';
import type { FormCheckItem, FormEntry } from './formFields';

// Vitest moves this call above the imports, so the uploaders get the mocked `sendChunk` too. Tests
// that pick a picture have to give it an answer.
vi.mock('@/components/attachments/sendChunk');
/**
 * Plays the server for a save: the effect passes on what this returns, so a test can hold the
 * answer back, reject it or resolve it.
 */
const send = vi.fn();
// The one reason has the value 0, so a test that chooses it also shows that a falsy value counts
// as chosen.
application.model({
  namespace: 'visit',
  state: { isLoading: false, reasons: [{ label: '洽谈', value: 0 }] },
  reducers: { ...standardReducers },
  effects: { submit: ({ data }) => send(data) },
});

/**
 * The instance that was drawn last. It still points to the page after an unmount, which the tests
 * about pages that have gone rely on.
 */
let form: TestForm;
/**
 * Read at each call of `getFields`, so a test changes a mounted form by assigning here and then
 * calling `form.refresh()`.
 */
let fields: FormEntry[];
/**
 * While this is undefined the form makes its checks from its fields as `FormPage` does. An empty
 * list is something else: it replaces those checks by none.
 */
let checks: FormCheckItem[] | undefined;
/** The form is drawn within another page. */
let isBare = false;

class TestForm extends FormPage {
  static override namespace = 'visit';
  override showFooter = false;

  override getFields = () => fields;
  /**
   * Taken from the prototype, the base method needs `call(this)` to work on this page.
   */
  override getCheckData = () => checks ?? FormPage.prototype.getCheckData.call(this);
  /**
   * Nothing reaches `send` before the yes, so a test that wants a save has to press the last
   * button of the dialog as well.
   */
  override submit = () => this.confirm({ title: '确认？', data: this.postData, dispatchType: 'submit' });
  /**
   * Made anew for each instance, so a page opened later doesn't count the calls of an earlier one.
   */
  override afterSubmit = vi.fn();

  override render() {
    form = this;
    return isBare ? this.renderFrame(this.renderBody()) : super.render();
  }
}
const Page = connectPage<any>(TestForm);

let mounted: Mounted;
/**
 * After `mounted.render(null)` this makes a new instance and `form` changes with it; a reference
 * taken before then belongs to the old page.
 */
const open = async (entries: FormEntry[] = []) => {
  fields = entries;
  await mounted.render(<Page />);
};
/**
 * Looks inside the host only, in document order. Dialogs and pickers are sought in `document`
 * instead.
 */
const texts = (selector: string) =>
  [...mounted.host.querySelectorAll(selector)].map(found => found.textContent.trim());
const fail = vi.spyOn(toast, 'fail');

// `clearAllMocks` forgets calls but not implementations, so a test that depends on an answer of
// `send` or `sendChunk` sets it itself.
beforeEach(async () => {
  mounted = await mount(null);
  checks = undefined;
  vi.clearAllMocks();
});

test('the check asks for what is missing, in the order given', async () => {
  await open();
  const mobile = { text: '电话', attr: 'Mobile', type: 'mobile' } as const;
  // A case without a message has to pass. Spaces alone count as nothing and 0 as a value, while
  // false is not enough for a plain item. '1e3' is refused although JavaScript would read it as
  // 1000, and an optional number may be absent but not malformed.
  const cases: [values: object, item: FormCheckItem, message?: string][] = [
    [{ Name: '   ' }, { text: '姓名', attr: 'Name' }, '请填写姓名'],
    [{ Count: 0 }, { text: '数量', attr: 'Count' }],
    [{ IsVip: false }, { text: '贵宾', attr: 'IsVip' }, '请填写贵宾'],
    [{}, { text: '备注', attr: 'Remark', ignore: true }],
    [{}, { text: '照片', value: false, tip: '请上传人员照片' }, '请上传人员照片'],
    [{}, { text: '照片', value: true, tip: '请上传人员照片' }],
    [{ Mobile: '12800138021' }, mobile, '电话格式不正确'],
    [{ Mobile: '1380013802' }, mobile, '电话格式不正确'],
    [{ Mobile: ' 19800138021 ' }, mobile],
    ...['1e3', '-5', '1,5', '.'].map((Count): [object, FormCheckItem, string] => [
      { Count },
      { text: '数量', attr: 'Count', type: 'number', isOptional: true },
      '数量格式不正确',
    ]),
    [{}, { text: '数量', attr: 'Count', type: 'number', isOptional: true }],
  ];
  for (const [values, item, message] of cases) {
    form.postData = { ...values };
    // The second item has a value and can't fail, so the outcome rests with the item under test.
    checks = [item, { text: '最后', value: 1 }];
    fail.mockClear();
    await act(async () => expect(form.check()).toBe(!message));
    // After `mockClear` a case that passes has no last call, so both sides are undefined.
    expect(fail.mock.lastCall?.[0]).toBe(message);
    // The form was given a copy of `values`, so a check that trimmed in place would show here: '
    // 19800138021 ' passes as a mobile number but has to keep its spaces.
    expect(form.postData).toEqual(values);
  }
});

test('each required field is asked for by what it shows, and keeps its message until it changes', async () => {
  await open([
    { title: '姓名', attr: 'Name', required: true },
    { type: 'yesSelect', title: '开车', valueAttr: 'HasCar', required: true },
    {
      type: 'select',
      title: '事由',
      valueAttr: 'Reason',
      labelAttr: 'ReasonName',
      dataAttr: 'reasons',
      required: true,
    },
    { type: 'pic', title: '照片', required: true },
    false,
    { title: '公司', attr: 'Company' },
  ]);
  await act(async () => form.beforeSubmit());
  expect(send).not.toHaveBeenCalled();
  // Four answers are missing but one toast is enough; each field shows its own message besides.
  expect(fail).toHaveBeenCalledTimes(1);
  expect(texts('.fault')).toEqual(['请填写姓名', '请填写开车', '请填写事由', '请上传照片']);
  // "No" is an answer.
  await act(async () => form.inputPostData({ HasCar: false, Company: '澄明数据' }));
  // Here false settles a yes/no field, unlike the plain item `IsVip` in the test above. `Company`
  // had no message, and writing it leaves those of the other fields alone.
  expect(texts('.fault')).toEqual(['请填写姓名', '请填写事由', '请上传照片']);
  // A page may write its values directly, too.
  form.postData.Name = '吴';
  // The name was written past `inputPostData`, so the form can notice the change only when it is
  // drawn again.
  await act(async () => form.refresh());
  await act(async () => form.inputPostData({ Name: '' }));
  // The name is empty once more, yet its message stays away: it ended with the first change, and
  // no check has run since.
  expect(texts('.fault')).toEqual(['请填写事由', '请上传照片']);
});

test('a field may have checks and messages of its own, and keeps its message until it is changed', async () => {
  const { required, cellphone, email, requiredTrue } = Validators;
  await open([
    { title: '手机', name: '手机号码', attr: 'Mobile', required: true, checks: [required, cellphone] },
    { title: '电子邮箱', attr: 'Email', checks: [email] },
    { type: 'password', title: '密码', attr: 'Password', checks: [required] },
    {
      type: 'tags',
      title: '标签',
      valueAttr: 'Tags',
      labelAttr: 'TagNames',
      dataSource: [
        { label: '业主', value: 'A' },
        { label: '租户', value: 'B' },
      ],
      checks: [requiredTrue],
    },
    { type: 'switch', title: '是否共享联系人', attr: 'IsShare' },
  ]);
  await act(async () => expect(form.check()).toBe(false));
  expect(fail.mock.lastCall?.[0]).toBe('手机号码必填。');
  // The mobile is called by its `name` instead of its title, and its text comes from `checks`
  // although `required` is set too. The mail address has no message, since `email` accepts an
  // empty value.
  expect(texts('.fault')).toEqual(['手机号码必填。', '密码必填。', '标签必选。']);

  // The later tag first: both lists keep the order of choosing.
  const tap = (selector: string, index = 0) =>
    act(async () => mounted.host.querySelectorAll<HTMLElement>(selector)[index].click());
  // This is the local `tap`, which takes a selector and a position, not the imported one, which
  // goes by the text of a button.
  await tap('.tag-choice input', 1);
  await tap('.tag-choice input');
  await tap('[role=switch]');
  expect(form.postData).toEqual({ Tags: ['B', 'A'], TagNames: ['租户', '业主'], IsShare: true });
  // A second tap takes 租户 away again. It has to leave both lists, or values and labels would no
  // longer match entry by entry.
  await tap('.tag-choice input', 1);
  await act(async () => form.inputPostData({ Mobile: '12345678901', Email: 'wu@', Password: '1' }));
  expect(form.postData).toMatchObject({ Tags: ['A'], TagNames: ['业主'] });
  // The new mobile and mail address are wrong as well, but a change ends the old message without
  // judging the new value. That waits for the next check.
  expect(texts('.fault')).toEqual([]);
  await act(async () => expect(form.check()).toBe(false));
  // 12345678901 has the eleven digits of a mobile number and is refused all the same; the password
  // needs no more than to be there, so '1' will do.
  expect(texts('.fault')).toEqual(['手机号码格式错误。', '电子邮箱格式错误。']);
  await act(async () => form.inputPostData({ Mobile: '13800138001', Email: '' }));
  expect(form.check()).toBe(true);
});

test('the values may live in the model, where its effects fill them in', async () => {
  class ModelForm extends TestForm {
    /**
     * Turns the form's values from `postData` to the model's state: what is dispatched there fills
     * the fields, and what is typed can be read with `getState`.
     */
    override inModel = true;
  }
  const InModel = connectPage<any>(ModelForm);
  fields = [
    { title: '姓名', attr: 'Name', required: true },
    { type: 'select', title: '事由', valueAttr: 'Reason', dataAttr: 'reasons', required: true },
  ];
  await mounted.render(<InModel />);
  await act(async () => expect(form.check()).toBe(false));
  // Comes in as from an effect, past the form's own input methods. The messages have to end all
  // the same, and `Reason: 0` has to count as chosen.
  await act(async () => form.dispatch('input', { Name: '吴海峰', Reason: 0 }));
  expect(texts('.fault')).toEqual([]);
  expect(mounted.host.querySelector('input')!.value).toBe('吴海峰');
  await act(async () => form.inputPostData({ Name: ' ' }));
  // The space is stored as it was typed; it is the check that counts it as nothing.
  expect(form.getState('Name')).toBe(' ');
  await act(async () => expect(form.check()).toBe(false));
});

test('a picker stores value and label, and empties both', async () => {
  await open([
    { type: 'select', title: '事由', valueAttr: 'Reason', labelAttr: 'ReasonName', dataAttr: 'reasons' },
  ]);
  const row = () => mounted.host.querySelector<HTMLElement>('.adm-list-item')!;
  expect(row().textContent).toContain('请选择事由');
  await act(async () => row().click());
  await tap('确定');
  // Nothing was moved in the picker, so "确定" takes the option it opened with, the one whose value
  // is 0.
  expect(form.postData).toEqual({ Reason: 0, ReasonName: '洽谈' });
  expect(row().textContent).toContain('洽谈');
  await act(async () => row().click());
  await tap('清空');
  // `toEqual` passes over keys that are undefined, so this doesn't tell an emptied entry from one
  // that was never there. The next test does.
  expect(form.postData).toEqual({});
});

// An `id` in the route makes the form one that changes a record. There an emptied entry becomes
// null on submitting; without an `id` it stays as the field left it, undefined or ''.
test.each([{ id: '7' }, {}])('of a record that is changed, what was emptied is said: %o', async params => {
  fields = [
    { type: 'select', title: '事由', valueAttr: 'Reason', labelAttr: 'ReasonName', dataAttr: 'reasons' },
    { title: '备注', attr: 'Remark' },
    { title: '公司', attr: 'Company' },
    { type: 'date', title: '有效期', attr: 'Day' },
    { type: 'date', title: '日期', attr: 'Since', required: true },
  ];
  await mounted.render(<Page match={{ params }} />);
  // Of what the form doesn't show the record may have more.
  const kept = { Reason: 0, Since: '2026-12-23', Hidden: '' };
  await act(async () =>
    form.inputPostData({ ...kept, ReasonName: '洽谈', Remark: '渗水', Day: '2026-12-24' }),
  );
  // Waits until the picker has gone, so that the next "清空" can't meet the button of the last one.
  const empty = async (row: number) => {
    await act(async () => mounted.host.querySelectorAll<HTMLElement>('.adm-list-item')[row].click());
    await tap('清空');
    await popupsGone();
  };
  await empty(0);
  // Text fields count as rows too: 有效期 is the fourth entry and so has the position 3.
  await empty(3);
  // A day that is wanted can't be taken away.
  await act(async () => mounted.host.querySelectorAll<HTMLElement>('.adm-list-item')[4].click());
  await tap('取消');
  await act(async () => form.inputPostData({ Remark: '' }));
  // Replaces the dialog, so `postData` can be looked at just as `beforeSubmit` hands it on.
  form.submit = vi.fn();
  await act(async () => form.beforeSubmit());
  const emptied = params.id
    ? { Reason: null, ReasonName: null, Remark: null, Day: null }
    : { Reason: undefined, ReasonName: undefined, Remark: '', Day: undefined };
  // `toStrictEqual` tells null, undefined and a missing key apart. `Company` was never filled, so
  // it must have no key at all, not even in a changed record.
  expect(form.postData).toStrictEqual({ ...kept, ...emptied });
});

test.each([
  [{ id: '7' }, []],
  [{}, ['电子邮箱格式错误。', '备注最大长度为4实际长度为5。']],
])('whoever changes a record is not stopped by what others wrote into it: %o', async (params, faults) => {
  class SavedForm extends TestForm {
    /**
     * Set before the first drawing, so these count as values that the form began with and nobody
     * has changed. The remark has 5 characters where 4 are allowed.
     */
    override postData: Record<string, unknown> = { Email: 'li@tech-park.com', Remark: '已约复看。' };
  }
  const Saved = connectPage<any>(SavedForm);
  fields = [
    { title: '电子邮箱', attr: 'Email', checks: [Validators.email] },
    { type: 'textarea', title: '备注', attr: 'Remark', count: 4 },
    { title: '公司', attr: 'Company', required: true },
  ];
  await mounted.render(<Saved match={{ params }} />);
  await act(async () => expect(form.check()).toBe(false));
  // 公司 is required and empty, so it is asked for in both cases: a changed record is spared the
  // checks of what it already holds, not the question for what is missing.
  expect(texts('.fault')).toEqual([...faults, '请填写公司']);
  // From the first change on a value is judged in a changed record too. 已约周五复看 has 6 characters,
  // which the message then names instead of the 5 before.
  await act(async () => form.inputPostData({ Email: 'li@tech-park', Remark: '已约周五复看' }));
  await act(async () => expect(form.check()).toBe(false));
  expect(texts('.fault').slice(0, 2)).toEqual(['电子邮箱格式错误。', '备注最大长度为4实际长度为6。']);
});

test('a page may keep what was chosen from a long list itself', async () => {
  const company = { ID: 3, Name: '启帆建筑' };
  // The list has a single company, so the test can take the first `.choice` it finds.
  vi.spyOn(pathService, 'httpGet').mockResolvedValue({ Items: [company], CurrentPage: 1, TotalItems: 1 });
  const onChange = vi.fn();
  const field = {
    type: 'searchSelect',
    title: '公司',
    required: true,
    api: 'A/B/C',
    rowLabel: 'Name',
  } as const;
  await open([{ ...field, onChange }]);
  const row = () => mounted.find('.util-click-item')!;
  await act(async () => expect(form.check()).toBe(false));
  await act(async () => row().click());
  await tap('确认');
  // Confirming without a choice must not tell the page anything, or it would store an empty
  // company.
  expect(onChange).not.toHaveBeenCalled();
  await popupsGone();
  await act(async () => row().click());
  await act(async () => document.querySelector<HTMLElement>('.choice')!.click());
  await tap('确认');
  expect(onChange).toHaveBeenCalledWith(expect.objectContaining(company));

  // The field has no entry in `postData`. The `label` that the page hands back is what the row
  // shows, and also what the check takes for the answer.
  fields = [{ ...field, onChange, label: company.Name }];
  await act(async () => form.refresh());
  expect(row().textContent).toContain('启帆建筑');
  expect(form.check()).toBe(true);
});

test('dates are kept as text, and read-only fields show what there is', async () => {
  await open([
    { type: 'date', title: '日期', attr: 'Day', readonly: true },
    { type: 'date', title: '时间', attr: 'Time', mode: 'datetime', readonly: true },
    { title: '姓名', attr: 'Name', readonly: true },
    { type: 'readonly', title: '次数', value: 0, valueAttr: 'Name' },
    { type: 'select', title: '事由', labelAttr: 'ReasonName', readonly: true },
    { type: 'textarea', title: '说明', attr: 'Note', readonly: true },
  ]);
  const time = '2026-12-23T10:30:00';
  // Both fields get the same text: without a mode the time of day is left out, with `datetime` it
  // is shown after a space in place of the T.
  await act(async () => form.inputPostData({ Day: time, Time: time, Note: '渗水' }));
  // An empty read-only text field shows its placeholder and an empty select nothing, while the
  // number 0 is shown as '0' and not taken for empty.
  expect(texts('.value')).toEqual(['2026-12-23', '2026-12-23 10:30:00', '请输入姓名', '0', '', '渗水']);
});

test('rows of a group keep their own values when others go', async () => {
  await open([
    {
      type: 'group',
      title: '同行人',
      subtitle: '人员',
      dataAttr: 'Others',
      children: [
        { label: '姓名', attr: 'Name' },
        { label: '事由', type: 'select', valueAttr: 'Reason', labelAttr: 'ReasonName', dataSource: [] },
      ],
    },
  ]);
  await act(async () => form.inputPostData({ Name: '主访客' }));
  await tap('添加同行人');
  await tap('添加同行人');
  const inputs = () => [...mounted.host.querySelectorAll('input')];
  // The form's own name is not the one of a new row.
  expect(inputs().map(({ value }) => value)).toEqual(['', '']);
  // Written straight into the row's object, so a `refresh` is needed before the input shows it.
  form.postData.Others[1].Name = '李';
  await act(async () => form.refresh());
  const second = inputs()[1];
  await tap('删除人员 1');
  // The first row's object leaves the list and 李 moves up to position 0 with its own value.
  expect(form.postData.Others).toEqual([{ Name: '李' }]);
  expect(inputs()).toEqual([second]);
  // The number in the heading follows the position, so the row that was 人员 2 is now 人员 1.
  expect(texts('summary')).toEqual(['人员 1']);
});

test('a form is sent once, after a yes, and can be sent again when that failed', async () => {
  await open();
  form.postData = { Name: '吴海峰' };
  const submit = () => act(async () => form.beforeSubmit());
  await submit();
  await submit();
  // Asking twice before there is an answer leaves a single dialog. The no that follows has to free
  // the form again, or the rounds below could not begin.
  expect(document.querySelectorAll('[role=dialog]')).toHaveLength(1);
  await tap('取消');
  await popupsGone();

  let answer = pending<unknown>();
  // Each save gets a promise of its own. The functions in `answers` read `answer` when they are
  // called, so they settle the save of their own round.
  send.mockImplementation(() => {
    answer = pending();
    return answer.promise;
  });
  // A rejection, false and an object with `ErrorMsg` all count as failed; the 7 is the id of a
  // saved record.
  const answers = [
    () => answer.reject({ errmsg: '网络不稳定' }),
    () => answer.resolve(false),
    () => answer.resolve({ ErrorMsg: '已经有一个' }),
    () => answer.resolve(7),
  ];
  for (const [index, give] of answers.entries()) {
    await submit();
    await act(async () =>
      [...document.querySelectorAll<HTMLElement>('[role=dialog] button')].at(-1)!.click(),
    );
    // The save still hangs here, so this attempt must come to nothing. With it let through, the
    // count would run ahead of `index + 1`.
    await submit();
    expect(send).toHaveBeenCalledTimes(index + 1);
    await act(async () => give());
    await popupsGone();
  }
  // Three failures never reach `afterSubmit`; the fourth round does, with the id.
  expect(form.afterSubmit.mock.calls).toEqual([[7]]);
  expect(form.postData).toEqual({ Name: '吴海峰' });
});

test('a page that sends in its own way is not asked to twice at a time', async () => {
  await open();
  const work = pending<void>();
  // The promise that `submit` returns is what holds the form: until it settles, further calls do
  // nothing, and afterwards the next one goes through.
  const submit = vi.fn(() => work.promise);
  form.submit = submit;
  form.beforeSubmit();
  form.beforeSubmit();
  expect(submit).toHaveBeenCalledTimes(1);
  await act(async () => work.resolve());
  form.beforeSubmit();
  expect(submit).toHaveBeenCalledTimes(2);
});

test('a form that was left with a picker open, or busy, begins anew', async () => {
  await open();
  await act(async () => form.inputData({ openCompany: true, isLoading: true }));
  await mounted.render(null);
  await open();
  // The model outlives the page, so without a reset the next visit would find the picker open and
  // the form still busy.
  expect(form.store).toEqual({ isLoading: false, reasons: [{ label: '洽谈', value: 0 }] });
});

test.each([false, true])(
  'a picture reaches its record also when the form is left while it is being sent; drawn in another page: %s',
  async isInside => {
    isBare = isInside;
    // `isBare` is shared by the whole module and would otherwise change the drawing of later
    // tests.
    onTestFinished(() => void (isBare = false));
    const bind = vi.spyOn(pictureService, 'post').mockResolvedValue(undefined);
    vi.mocked(sendChunk).mockResolvedValue({ ID: 31, Url: '~/a.png' });
    const answer = pending<number>();
    send.mockReturnValue(answer.promise);
    await open([{ type: 'pic', title: '照片', tableName: 'TQVisitor' }]);
    // Leaving by `finish` with the new id is what gets the pictures bound, so the mock has to do
    // what a page would do here.
    form.afterSubmit.mockImplementation(id => form.finish('新增成功', id));
    const [picker] = form.filterAttachPlugins() as AttachUploader[];
    await act(async () => picker.getAttachProvider().pick([new File(['a'], 'a.png', { type: 'image/png' })]));
    await act(async () => form.beforeSubmit());
    await act(async () =>
      [...document.querySelectorAll<HTMLElement>('[role=dialog] button')].at(-1)!.click(),
    );
    // The page goes while the save is under way. The id 7 arrives only after that, at a form that
    // is no longer mounted.
    await mounted.render(null);
    await act(async () => answer.resolve(7));
    // The picture was uploaded as 31 before its record existed. Binding needs both ids, so it
    // can't happen before the save has answered.
    expect(bind.mock.calls).toEqual([
      [expect.objectContaining({ BindTableName: 'TQVisitor', BindTableID: 7, AddIDs: [31] })],
    ]);
    await popupsGone();
  },
);

test('a page that has gone can still have its pictures saved, but not those of a row that was removed', async () => {
  const bind = vi.spyOn(pictureService, 'post').mockResolvedValue(undefined);
  vi.mocked(sendChunk).mockResolvedValue({ ID: 31, Url: '~/a.png' });
  // Gets the values of the row, so each row binds its pictures under its own `customType`, 3 or 6
  // below.
  const getTableData = ({ customType }: any) => ({ tableName: 'TQVisitor', customType });
  await open([
    {
      type: 'group',
      title: '同行人',
      subtitle: '人员',
      dataAttr: 'Others',
      children: [{ label: '照片', type: 'pic', getTableData }],
    },
  ]);
  await act(async () => form.inputPostData({ Others: [{ customType: 3 }, { customType: 6 }] }));
  // There is an uploader for each row, and each gets a picture, so a binding for the removed row
  // would show up as a second call.
  for (const picker of form.filterAttachPlugins() as AttachUploader[]) {
    await act(async () => picker.getAttachProvider().pick([new File(['a'], 'a.png', { type: 'image/png' })]));
  }
  await tap('删除人员 1');
  await mounted.render(null);
  // The uploaders have to outlast the unmount of the whole page, but not the removal of their row:
  // of the two pictures the one with type 6 is left.
  await form.saveAttach(8);
  expect(bind.mock.calls).toEqual([[expect.objectContaining({ BindTableID: 8, CustomType: 6 })]]);
});

test('a picture field that comes after the record has loaded shows its pictures', async () => {
  const list = vi.spyOn(pictureService, 'getAll').mockResolvedValue([]);
  await open();
  await form.loadAttach(7);
  fields = [{ type: 'pic', title: '照片', tableName: 'TQVisitor' }];
  await act(async () => form.refresh());
  // The field came after `loadAttach(7)`, so the form has to keep the id for fields that appear
  // later.
  expect(list.mock.lastCall).toEqual([{ BindTableName: 'TQVisitor', BindTableID: 7 }]);

  // Their field says that they could not be listed; nobody else waits for them.
  list.mockRejectedValue({ errmsg: '网络不稳定' });
  await act(async () => void form.loadAttach(8));
  expect(mounted.host.textContent).toContain('附件没有加载出来');
});

test('pictures stay while a condition hides their field or puts others before it', async () => {
  vi.mocked(sendChunk).mockResolvedValue({ ID: 31, Url: '~/a.png' });
  const photos: FormEntry = { type: 'pic', title: '照片', tableName: 'TQVisitor' };
  // Swaps the fields of the mounted form and draws it again; the instance, and with it the picked
  // picture, goes on.
  const draw = (...entries: FormEntry[]) => {
    fields = entries;
    return act(async () => form.refresh());
  };
  await open([photos]);
  const [picker] = form.filterAttachPlugins() as AttachUploader[];
  await act(async () => picker.getAttachProvider().pick([new File(['a'], 'a.png', { type: 'image/png' })]));
  const isHidden = () => mounted.find('.photo')?.closest('[hidden]') !== null;
  await draw({ type: 'textarea', title: '备注', attr: 'Remark' });
  expect(isHidden()).toBe(true);
  // The picture field now stands second instead of first. If it were known by its position, it
  // would be built anew and lose what was picked.
  await draw({ type: 'textarea', title: '备注', attr: 'Remark' }, photos);
  expect(isHidden()).toBe(false);
  // Still a single uploader after hiding and moving: the field must not register another one when
  // it returns.
  expect(form.filterAttachPlugins()).toEqual([picker]);
});

test('a form inside another page leaves in its own way, while the user is still there', async () => {
  const goBack = vi.fn();
  const leave = vi.fn();
  // `isOnTop` says whether the user still sees this page. It begins with false, as if they had
  // gone on to another one.
  const wrap = { goBack, isOnTop: vi.fn(() => false) };
  await mounted.render(<Page wrap={wrap} />);
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  form.finish('提交成功', 7, leave);
  vi.advanceTimersByTime(1000);
  // A second has passed, but the user is elsewhere, and leaving now would take them away from
  // where they are.
  expect(leave).not.toHaveBeenCalled();
  wrap.isOnTop.mockReturnValue(true);
  form.finish('提交成功', 7, leave);
  vi.advanceTimersByTime(1000);
  expect(leave).toHaveBeenCalledTimes(1);
  // The `leave` that was handed over stands in place of `goBack`; with both, the user would go
  // back one page too far.
  expect(goBack).not.toHaveBeenCalled();
});

test('a text that is too long stays whole, and is refused with its length', async () => {
  await open([{ type: 'textarea', title: '项目简介', attr: 'Summary', count: 5 }]);
  // A page may check other things in its own way.
  checks = [];
  await act(async () => form.inputPostData({ Summary: '光学测量仪器' }));
  // The DOM gives -1 when no limit is set, so the browser doesn't cut the text off and the user
  // sees by how much it is too long.
  expect(mounted.host.querySelector('textarea')!.maxLength).toBe(-1);
  expect(texts('.color-red')).toEqual(['6/5']);
  // `checks` is empty, so the limit must be enforced apart from `getCheckData`: a page that
  // overrides that method keeps it.
  await act(async () => expect(form.check()).toBe(false));
  expect(texts('.fault')).toEqual(['项目简介最大长度为5实际长度为6。']);
  await act(async () => form.inputPostData({ Summary: '光学测量' }));
  expect(texts('.fault')).toEqual([]);
  expect(form.check()).toBe(true);
});

test('a number in a row that is none stays as it was typed, and is refused', async () => {
  const children = [{ label: '数量', type: 'num', attr: 'Count' }] as const;
  await open([{ type: 'group', title: '物品', subtitle: '物品', dataAttr: 'Goods', children }]);
  await tap('添加物品');
  await tap('添加物品');
  const inputs = () => [...mounted.host.querySelectorAll('input')];
  await write(inputs()[0], '1,200');
  await write(inputs()[1], '3-4');
  // '1,200' can be read as a number and loses its separator; '3-4' can't, and stays for the user
  // to correct.
  expect(inputs().map(({ value }) => value)).toEqual(['1200', '3-4']);
  await act(async () => expect(form.check()).toBe(false));
  // The message names the row by subtitle and number, since 数量 alone would fit both rows.
  expect(texts('.fault')).toEqual(['物品 2的数量格式不正确']);
  await write(inputs()[1], '3.5');
  expect(texts('.fault')).toEqual([]);
  expect(form.check()).toBe(true);
  // Numbers are kept as text, so '1200' and '3.5' are stored as strings.
  expect(form.postData.Goods).toEqual([{ Count: '1200' }, { Count: '3.5' }]);
});
