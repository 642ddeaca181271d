/*
 * Checks text, date, list and timing helpers by their results, then failure messages and dialogs
 * in the document, and last the loading of a page model. The dialog tests share one document, so
 * they find buttons by their text and wait for each dialog to go before the next step.
 */
import { expect, test, vi } from 'vitest';
import { application, store } from '@/framework/application';
import { RequestFailure } from '@/framework/http/failures';
import { standardReducers } from '@/framework/models';
import { toastError } from '@/framework/toastError';
import { dateAfter, dateAfterDays } from '@/framework/utils/dateSteps';
import { buildTree, chunkList } from '@/framework/utils/lists';
import { idCardPattern, joinNonEmpty, maskMobile, parseUrlQuery, withUnit } from '@/framework/utils/texts';
import { debounce } from '@/framework/utils/timing';
import { commonEffects } from '@/shared/commonEffects';
import { pending, settle } from '../../tests/pending';
import { toastText } from '../../tests/toastText';
import { confirmDialog, confirmSms, dialPhone } from './asking';

/**
 * Polls until a button with exactly this text exists, then looks it up again to return the
 * element.
 */
const button = async (name: string) => {
  const find = () => [...document.querySelectorAll('button')].find(({ textContent }) => textContent === name);
  await expect.poll(find).toBeTruthy();
  return find()!;
};

test('texts leave out what is missing, but not a price of 0', () => {
  expect(joinNonEmpty(['A', '', 'B', null])).toBe('A、B');
  // Here 0 is dropped like an empty text, while `withUnit` keeps it.
  expect(joinNonEmpty(['', undefined, 0], ' - ')).toBe('');
  expect(withUnit(0, '元')).toBe('0 元');
  expect(withUnit(null, '元')).toBe('');
});

test('only mobile numbers are masked', () => {
  expect(maskMobile('13800138001')).toBe('138****8001');
  expect(maskMobile('0755-26001234')).toBe('0755-26001234');
  // Begins like a mobile number but has ten digits, not eleven, so it comes back whole.
  expect(maskMobile('1380013800')).toBe('1380013800');
  expect(maskMobile(undefined)).toBeUndefined();
});

test('an address gives its query', () => {
  // Each part holds one rule: escapes are decoded, a plus stays a plus, a second equals sign ends
  // the value, a lone percent sign is kept, and what follows the hash isn't read, so ID stays 5.
  const address = 'Detail?ID=5&x=%E4%B8%AD&sum=1+1=2&broken=%#top?ID=6';
  expect(parseUrlQuery(address)).toEqual({ ID: '5', x: '中', sum: '1+1', broken: '%' });
  expect(parseUrlQuery(address, 'ID')).toBe('5');
  expect(parseUrlQuery(address, 'none')).toBeUndefined();
  expect(parseUrlQuery('Detail', 'ID')).toEqual({});
});

test('days are counted over the ends of months', () => {
  expect(dateAfterDays('2023-02-28', 1)).toBe('2023-03-01');
  expect(dateAfterDays('2023-03-01T08:00:00', -1)).toBe('2023-02-28');
  expect(dateAfterDays('', 1)).toBeUndefined();
  // February has no 31st, so the result is held to its last day, the 29th in a leap year.
  expect(dateAfter('2024-01-31', 1, 'M')).toBe('2024-02-29');
  // `Date` counts months from 0, so this is 29 February; the year before ends that month on the
  // 28th.
  expect(dateAfter(new Date(2024, 1, 29), -1, 'y')).toBe('2023-02-28');
  expect(dateAfter(undefined, 0)).toBe(dateAfterDays(new Date(), 0));
});

test('records hang below their parents, and those without a way to the root are left out', () => {
  // Record 3 stands before its parent 1, so the input needs no order. Record 9 names a parent that
  // isn't in the list and drops out.
  const tree = buildTree([
    { ID: 3, ParentID: 1 },
    { ID: 1, ParentID: 0 },
    { ID: 4, ParentID: 3 },
    { ID: 2, ParentID: 0 },
    { ID: 9, ParentID: 8 },
  ]);
  expect(tree).toEqual([
    {
      ID: 1,
      ParentID: 0,
      children: [{ ID: 3, ParentID: 1, children: [{ ID: 4, ParentID: 3, children: [] }] }],
    },
    { ID: 2, ParentID: 0, children: [] },
  ]);
});

test('lists are cut into pieces', () => {
  expect(chunkList([1, 2, 3, 4, 5], 2)).toEqual([[1, 2], [3, 4], [5]]);
});

// An X may stand at the end. The third number has 13 for its month, and the fourth is one digit
// short.
test.each([
  ['440305199001011234', true],
  ['11010519491231002X', true],
  ['440305199013011234', false],
  ['44030519900100123', false],
])('identity number %s: %s', (number, isValid) => {
  expect(idCardPattern.test(number)).toBe(isValid);
});

test('a burst of calls runs once', () => {
  vi.useFakeTimers();
  const after = vi.fn();
  const before = vi.fn();
  const [late, early] = [debounce(after), debounce(before, 600, true)];
  // The calls come at 0, 500 and 1000 ms, each before the wait of the last is over, and the loop
  // leaves the clock at 1500.
  for (const text of ['a', 'b', 'c']) {
    late(text);
    early(text);
    vi.advanceTimersByTime(500);
  }
  expect(after).not.toHaveBeenCalled();
  vi.advanceTimersByTime(100);
  // At 1600 ms, 600 after `c`, the late form has run with the last text. The early form ran at
  // once with `a`, ignored `b` and `c`, and is free again for `d`.
  early('d');
  expect(after.mock.calls).toEqual([['c']]);
  expect(before.mock.calls).toEqual([['a'], ['d']]);
  // The faked clock is global and would otherwise carry over into the tests below.
  vi.useRealTimers();
});

// Each row holds the failure, the context and the text expected. The context is added to a
// `RequestFailure` and to the general message, but not to an `errmsg`.
test.each([
  [{ errmsg: '库存不足' }, 'getList', '库存不足'],
  [new RequestFailure(404, '网络不稳定，请稍后再试。'), 'getList', '网络不稳定，请稍后再试。getList'],
  ['已离线', undefined, '已离线'],
  // A shell that stays silent fails without a value.
  [undefined, undefined, '操作没有完成，请稍后再试'],
  [{ code: 3 }, undefined, '操作没有完成，请稍后再试'],
  [new TypeError('rows is undefined'), 'getList', '操作没有完成，请稍后再试getList'],
])('a failure is told: %s', (failure, context, text) => {
  const log = vi.spyOn(console, 'error').mockReturnValue();
  toastError(failure, context);
  expect(toastText()).toBe(text);
  log.mockRestore();
});

test('a confirmation acts on "确定" alone', async () => {
  const onOk = vi.fn();
  toastError('库存不足');
  confirmDialog({ text: '是否删除？', onOk });
  // The last message doesn't cover the question.
  expect(toastText()).toBeUndefined();
  (await button('取消')).click();
  // Until the first dialog is gone, `button` could find a button of that one instead.
  await expect.poll(() => document.querySelector('[role=dialog]')).toBeNull();
  expect(onOk).not.toHaveBeenCalled();
  confirmDialog({ text: '是否删除？', onOk });
  (await button('确定')).click();
  expect(onOk).toHaveBeenCalledOnce();
  await expect.poll(() => document.querySelector('[role=dialog]')).toBeNull();
});

test('calls go to the dialler, with extensions, and with nothing that could lead elsewhere', async () => {
  // Collects the addresses instead of leaving the page.
  const open = vi.spyOn(window.location, 'assign').mockReturnValue();
  // Comma and plus pass unchanged, while the hash and the question mark come out as %23 and %3F.
  for (const number of ['0755-26001234,802', '+8613800138001', '110#?x']) {
    dialPhone(number);
    (await button('确认')).click();
    await expect.poll(() => document.querySelector('[role=dialog]')).toBeNull();
  }
  confirmSms('13800138001');
  (await button('确认')).click();
  await expect.poll(() => document.querySelector('[role=dialog]')).toBeNull();
  expect(open.mock.calls.flat()).toEqual([
    'tel:0755-26001234,802',
    'tel:+8613800138001',
    'tel:110%23%3Fx',
    'sms:13800138001',
  ]);
  dialPhone('');
  expect(toastText()).toBe('无电话可拨打');
  expect(document.querySelector('[role=dialog]')).toBeNull();
});

test('a page stays busy until its last load has ended, also when an earlier one failed', async () => {
  // Stays open until it is resolved by hand, which holds `getTags` back while `getList` fails at
  // once.
  const last = pending();
  application.model({
    namespace: 'commonPage',
    state: {},
    reducers: { ...standardReducers },
    effects: {
      ...commonEffects,
      // Stands after the spread, so it takes the place of an effect of that name in
      // `commonEffects`.
      getList: async () => {
        throw { errmsg: '服务暂时不可用' };
      },
      getTags: () => last.promise,
    },
  });
  const isLoading = () => store.getState().commonPage.get('isLoading');
  const [callback, fail] = [vi.fn(), vi.fn()];
  const run = store.dispatch({
    type: 'commonPage/initCommonPage',
    data: { names: ['getList', 'getTags'], callback, fail },
  });
  await settle();
  // The state began empty, and the failure alone must not set the flag to false while `getTags` is
  // still running.
  expect(isLoading()).toBeUndefined();
  last.resolve();
  await run;
  expect(isLoading()).toBe(false);
  // One failure is enough: `fail` gets its text once, and `callback` isn't called although
  // `getTags` succeeded.
  expect(fail.mock.calls).toEqual([['服务暂时不可用']]);
  expect(callback).not.toHaveBeenCalled();

  // Names its load by `actions` instead of `names`; with no failure, `callback` runs.
  await store.dispatch({
    type: 'commonPage/initCommonPage',
    data: { actions: [{ type: 'getTags' }], callback },
  });
  expect(callback).toHaveBeenCalledOnce();
});
