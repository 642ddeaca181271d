/*
 * Pins down what the validators answer, mostly as the texts a user would read. The table runs
 * single checks through `compose` on a field titled 字段 and compares the joined messages. The tests
 * after it cover the facts of a failure, the speed of the mail check, messages that replace others
 * and values given as functions. The last one puts several fields together and sets the two form
 * functions against each other.
 */
import { expect, test, vi } from 'vitest';
import { compose, composeControl, ValidatorControl, ValidatorControlAll, Validators } from './validators';

const { required, requiredTrue, cellphone, email, min, max, minLength, maxLength, pattern } = Validators;
/**
 * Gives undefined for a value that passes, because `compose` answers undefined then and the chain
 * stops before `join`.
 */
const message = (check: typeof required, value: unknown) =>
  compose([check])!({ name: '字段', value })?.msg.join();

// An empty value passes all checks here but the two required ones. `min` reads the number at the
// start of a text: "12.5元" counts as 12.5, and 面议 gives NaN, which passes. "1|812345678" has
// eleven characters, so only its second one can make it fail.
test.each([
  ['required', required, '', '字段必填。'],
  ['required', required, [], '字段必填。'],
  ['required', required, null, '字段必填。'],
  ['required', required, 0, undefined],
  ['required', required, false, undefined],
  ['required', required, ' ', undefined],
  ['requiredTrue', requiredTrue, 'true', '字段必选。'],
  ['requiredTrue', requiredTrue, true, undefined],
  ['cellphone', cellphone, '', undefined],
  ['cellphone', cellphone, '13812345678', undefined],
  ['cellphone', cellphone, 13812345678, undefined],
  ['cellphone', cellphone, '23812345678', '字段格式错误。'],
  ['cellphone', cellphone, '1|812345678', '字段格式错误。'],
  ['cellphone', cellphone, '1381234567', '字段格式错误。'],
  ['cellphone', cellphone, '138123456789', '字段格式错误。'],
  ['email', email, 'wang.li_2@mail.firm.com', undefined],
  ['email', email, 'wang@firm.cn', undefined],
  ['email', email, '.wang@firm.cn', '字段格式错误。'],
  ['email', email, 'wang_@firm.cn', '字段格式错误。'],
  ['email', email, 'wang..li@firm.cn', '字段格式错误。'],
  ['email', email, 'wang-li@firm.cn', '字段格式错误。'],
  ['email', email, 'wang@firm.c', '字段格式错误。'],
  ['email', email, 'wang@firm.info', '字段格式错误。'],
  ['min(10)', min(10), '9.5', '字段最小值为10实际值为9.5。'],
  ['min(10)', min(10), '12.5元', undefined],
  ['min(10)', min(10), '面议', undefined],
  ['min()', min(undefined), 1, undefined],
  ['max(0)', max(0), 5, '字段最大值为0实际值为5。'],
  ['minLength(4)', minLength(4), 'abc', '字段最小长度为4实际长度为3。'],
  ['minLength(4)', minLength(4), '', undefined],
  ['minLength(4)', minLength(4), 12, undefined],
  ['maxLength(4)', maxLength(4), 'abcde', '字段最大长度为4实际长度为5。'],
  ['pattern(digits)', pattern('\\d+'), '12a', '字段格式错误。'],
  ['pattern(a|b)', pattern('a|b'), 'ac', '字段格式错误。'],
  ['pattern(a|b)', pattern('a|b'), 'b', undefined],
  ['pattern()', pattern(''), 'b', undefined],
])('%s of %j', (_, check, value, expected) => expect(message(check, value)).toBe(expected));

test('a failed check says what it found', () => {
  expect(pattern('\\d+')({ value: 'a' })).toMatchObject({
    pattern: { requiredPattern: '^\\d+$', actualValue: 'a' },
  });
  // A RegExp with the flag g remembers where its last match ended. With `test` in the check, the
  // second "a" would be searched from index 1 and refused.
  const everyA = pattern(/a/g);
  expect([everyA({ value: 'a' }), everyA({ value: 'a' })]).toEqual([undefined, undefined]);
});

test('a long text without "@" is refused at once', () => {
  const start = performance.now();
  // 150,000 characters with many points: a pattern that could split them in more than one way
  // would try the splits one after another.
  expect(email({ value: 'a.b'.repeat(50_000) })).toBeDefined();
  expect(performance.now() - start).toBeLessThan(500);
});

test('one message an error key, the last check’s, or the caller’s own', () => {
  const input = { value: '', name: '', errors: { required: '请输入6-20位新密码！' } };
  expect(composeControl([required, null, requiredTrue], input)!()?.msg).toEqual(['请输入6-20位新密码！']);
  // Both checks fail under the key `required`, so the second replaces the first and 必选 is what
  // remains.
  expect(compose([required, requiredTrue])!({ value: '', name: '协议' })?.msg).toEqual(['协议必选。']);
  expect([compose([null]), composeControl([required], null), ValidatorControl(null)]).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

test('a value given as a function is asked for once', () => {
  const value = vi.fn(() => '1');
  const control = composeControl([required, minLength(2)], { name: '姓名', value })!;
  // The first run puts "1" in place of the function, and the second run finds that text. Both fail
  // with length 1 against 2.
  expect(control()).toEqual(control());
  expect(value).toHaveBeenCalledTimes(1);
});

test('a form reports its first failing field, or all', () => {
  const field = (name: string, value: string) => composeControl([required], { name, value });
  const fields = [field('手机号码', '1'), false, field('姓名', ''), field('部门', '')] as const;
  expect(ValidatorControl(...fields)!()).toEqual(['姓名必填。']);
  expect(ValidatorControlAll(...fields)!()).toEqual(['姓名必填。', '部门必填。']);
  // Without a failure the two differ: `ValidatorControl` gives undefined, `ValidatorControlAll` an
  // empty list, which is truthy.
  expect(ValidatorControl(fields[0])!()).toBeUndefined();
  expect(ValidatorControlAll(fields[0])!()).toEqual([]);
});
