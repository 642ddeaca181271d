/*
 * Checks which controls of a form are looked at and what message a failing one gives. The tables
 * put one control on a form from `smallForm` and compare the text of `checkedValidation`, where
 * `undefined` means that it passes. The later tests go through `faultsOf`, which first picks the
 * codes to check and then validates each. The forms are changed in place by `enter`, `addRow` and
 * `takeFiles`, so what a test expects depends on the steps before it.
 */
import { expect, test } from 'vitest';
import { ActionType, DataType, type FormControl, type ValidationRule } from '@/api/flowstate/records';
import { cell, smallForm } from '../../tests/smallForm';
import { enter } from './change';
import { checkedValidation, faultsOf } from './checks';
import { takeFiles } from './files';
import { validNum, validNx, validPositive, validTx, validTxNum } from './leave';
import { stateDetail } from './policies';
import { addRow } from './rows';

/**
 * The empty `ErrorMessage` makes a failing rule fall back to the wording of the check itself.
 * `more` is spread last, so a case can put a message of its own in its place.
 */
const rule = (
  ValidationType: number,
  ValidationArgs: string,
  more: Partial<ValidationRule> = {},
): ValidationRule => ({
  ValidationType,
  ValidationArgs,
  ErrorMessage: '',
  ...more,
});
/**
 * Only the first `{0}` gives way to the name, since `replace` with a text as its pattern swaps one
 * match. The second is there to show that it stays in the message.
 */
const required = rule(1, '\\S', { RuleName: '不允许为空', ErrorMessage: '{0}不能为空，{0}' });
const unsaid = '金额请输入正确的内容';

// An empty value passes an expression without being evaluated, while a pattern is still tried on
// it. For pictures the number of files counts: '7,8' makes two, one more than `picture` allows,
// and the pattern '.' is never matched, because the rule's name alone asks for a file.
test.each<[string, Partial<FormControl>, ValidationRule, string | undefined]>([
  ['an expression', { Value: '-5' }, rule(0, '>0'), unsaid],
  ['a number as a text', { Value: '5' }, rule(0, '>0'), undefined],
  ['an expression on nothing', { Value: '' }, rule(0, '>0'), undefined],
  ['an expression that can’t be read', { Value: '5' }, rule(0, '>limit()'), unsaid],
  ['a name with a message', { Value: '' }, required, '金额不能为空，{0}'],
  ['an anchored pattern', { Value: '12a' }, rule(4, '^\\d+$'), unsaid],
  ['a pattern anywhere', { Value: 'a1b' }, rule(1, '\\d'), undefined],
  ['several lines', { Value: '漏水\n请尽快' }, rule(1, '^.+$'), undefined],
  ['a pattern that can’t be read', { Value: 'x' }, rule(1, '(?i)['), unsaid],
  ['two pictures', { DataType: DataType.Picture, Value: '7,8' }, rule(1, 'picture'), '金额只能有一张图片'],
  ['a kind as a text', { DataType: '5' as never, Value: '7,8' }, rule(1, 'picture'), '金额只能有一张图片'],
  [
    'a missing picture',
    { DataType: DataType.Picture },
    rule(4, '.', { RuleName: '不允许为空' }),
    '请上传金额',
  ],
  ['any other kind of rule', { Value: '' }, rule(2, 'x'), undefined],
])('%s', (_, control, validation, message) => {
  const form = smallForm({ sum: { ControlName: '金额', ValidationRule: [validation], ...control } });
  expect(checkedValidation(form, 'sum')).toBe(message);
});

test('documents on show are there, also where the value that was saved names none', () => {
  const form = smallForm({ papers: { DataType: DataType.File, ValidationRule: [required] } });
  // Both calls work on the same form, so the second takes its file after the first has left none.
  // The control has no value of its own: no files give an empty text, in which `\S` finds nothing.
  const faultWith = (...files: { ID: number }[]) => {
    takeFiles(form, 'papers', { files, addFileIDs: [], delFileIDs: [] });
    return checkedValidation(form, 'papers');
  };
  expect([faultWith(), faultWith({ ID: 7 })]).toEqual(['papers不能为空，{0}', undefined]);
});

const wrong = '金额格式不正确';
const { Number: NUMBER, String: TEXT } = DataType;
// The format comes before the rules, so '12,5' never reaches the message of '>0'. A comma is fine
// where it parts thousands, as in '1,200.00'. 1e-7 passes because only texts are examined, and an
// empty text is left to the rules.
test.each<[value: unknown, control: Partial<FormControl>, message?: string]>([
  ['12,5', { DataType: NUMBER }, wrong],
  ['3-4', { DataType: NUMBER }, wrong],
  ['-', { DataType: NUMBER }, wrong],
  ['-3.50', { DataType: NUMBER }],
  ['1,200.00', { DataType: NUMBER }],
  [1e-7, { DataType: NUMBER }],
  ['', { DataType: NUMBER }],
  ['12,5', { DataType: NUMBER, ValidationRule: [rule(0, '>0', { ErrorMessage: '{0}应大于0' })] }, wrong],
  ['12,5', { DataType: TEXT }],
  // Nobody has typed these.
  ['12,5', { DataType: NUMBER, disabled: true }],
  ['WX-07', { DataType: NUMBER, TriggerEvent: [{ EventType: 2, ActionType: ActionType.NUM }] as never }],
])('%s as a number, without a rule or with one: %o', (Value, control, message) => {
  const form = smallForm({ sum: { ControlName: '金额', Value, ...control } as Partial<FormControl> });
  expect(checkedValidation(form, 'sum')).toBe(message);
});

test('only what is shown and asked for is checked, in the order of the template', () => {
  const ValidationRule = [required];
  const form = smallForm(
    {
      first: { ValidationRule },
      readOnly: { ValidationRule },
      hidden: { ValidationRule, hide: true },
      unwanted: { ValidationRule, ShowID: 'first', ShowValue: '是' },
    },
    {
      columns: { cell: { ValidationRule }, free: {} },
      // Permissions stand in the order of the controls, so index 1 is that of `readOnly`.
      change: ({ CurrentNode }) => {
        CurrentNode!.Permissions![1].IsEditable = false;
      },
    },
  );
  addRow(form, 't');
  // A function, because the faults have to be worked out anew after each entry.
  const failing = () => faultsOf(form).map(({ code }) => code);
  // `unwanted` is missing as long as `first` isn't '是'. The added row brings a second `cell`, and
  // `free` has no rule that could fail.
  expect(failing()).toEqual(['first', cell(form, 'cell', 1), cell(form, 'cell', 2)]);
  // This one entry does two things: `first` now passes, and `unwanted` is shown. It stands before
  // the table, so it leads the list.
  enter(form, [{ code: 'first', Value: '是' }]);
  expect(failing()[0]).toBe('unwanted');
});

test('whoever handles a request is asked for the fields of the body, and with a single opinion for all', () => {
  const ValidationRule = [required];
  const controls = { body: { ValidationRule }, opinion: { ValidationRule, StorageRegion: 1 } };
  // The second argument of `faultsOf` is left out on purpose: its default counts the editable
  // opinion fields and takes opinions in only when there is exactly one.
  const failing = (more: object) =>
    faultsOf(smallForm({ ...controls, ...more }, { policy: stateDetail })).map(({ code }) => code);
  expect(failing({})).toEqual(['body', 'opinion']);
  // `second` has no rule and can't fail itself. It only raises the count to two, which leaves
  // `opinion` unchecked.
  expect(failing({ second: { StorageRegion: 2 } })).toEqual(['body']);
});

// With 2 days left, 1.5 + 0.5 of 年假 just fits, and the 9 of 事假 don't count; 2.5 is too much. A
// balance of -2 matters only if a row asks for 调休. 1.5 fails in 小时 but passes in 天, and an empty
// duration is no fault for `validNum`.
test.each<[string, (form: ReturnType<typeof leave>) => boolean, string[][], object, boolean]>([
  [
    'annual leave that is left',
    validNx,
    [
      ['年假', '1.5'],
      ['年假', '0.5'],
      ['事假', '9'],
    ],
    {},
    true,
  ],
  ['annual leave that is used up', validNx, [['年假', '2.5']], {}, false],
  [
    'lieu time below zero, without such a leave',
    validTx,
    [['事假', '1']],
    { txtRemindLieu: { Value: '-2' } },
    true,
  ],
  ['lieu time below zero', validTx, [['调休', '0.5']], { txtRemindLieu: { Value: '-2' } }, false],
  ['half hours of lieu time', validTxNum, [['调休', '1.5']], { txtLieuUseUnit: { Value: '小时' } }, false],
  ['half days of lieu time', validTxNum, [['调休', '1.5']], { txtLieuUseUnit: { Value: '天' } }, true],
  [
    'halves',
    validNum,
    [
      ['年假', '1.5'],
      ['年假', ''],
    ],
    {},
    true,
  ],
  ['a fifth', validNum, [['年假', '1.2']], {}, false],
  ['nothing', validPositive, [['年假', '0']], {}, false],
])('%s', (_, isValid, rows, more, expected) => {
  expect(isValid(leave(rows, more))).toBe(expected);
});

/**
 * Builds a form with one table row for each pair of kind and duration. `more` comes after the two
 * balances and can replace them.
 */
function leave(rows: string[][], more: object) {
  const form = smallForm(
    { txtRemindAnnuals: { Value: '2' }, txtRemindLieu: { Value: '0' }, ...more },
    { columns: { kind: {}, txtsc: {} } },
  );
  rows.forEach(([kind, Value], index) => {
    // The table starts with one row, so the first pair needs no new one. `cell` counts rows from
    // 1, hence `index + 1`.
    if (index) addRow(form, 't');
    enter(form, [{ code: cell(form, 'kind', index + 1), Value: kind }]);
    enter(form, [{ code: cell(form, 'txtsc', index + 1), Value }]);
  });
  return form;
}
