/*
 * Checks how a form's condition is decided: single comparisons in a table, then chains of
 * conditions, then comparisons that can't be made. The cases look their controls up in one fixed
 * record and build conditions with one helper, so that each states little more than code, operator
 * and operand. Messages already told are remembered for as long as the module lives, so the steps
 * of the last test depend on their order.
 */
import { expect, test } from 'vitest';
import {
  ConditionLogical,
  DataType,
  type FormControl,
  ConditionOperator as Is,
  OperationType,
  type TriggerCondition,
} from '@/api/flowstate/records';
import { toast } from '@/framework/toast';
import { toastText } from '../../tests/toastText';
import { evalCondition } from './conditions';

/**
 * `empty` has no Value at all, `none` and `noDay` have an empty one; all three reach the
 * comparison as an empty text.
 */
const controls: Record<string, Partial<FormControl>> = {
  kind: { DataType: DataType.String, Value: '租户报修' },
  empty: { DataType: DataType.String },
  cost: { DataType: DataType.Number, Value: '1000.50' },
  none: { DataType: DataType.Number, Value: '' },
  day: { DataType: DataType.Date, Value: '2026-12-20' },
  slashed: { DataType: DataType.Date, Value: '2026/12/20' },
  noDay: { DataType: DataType.Date, Value: '' },
  photos: { DataType: DataType.Picture, Value: '1' },
};
const facts = { control: (code: string) => controls[code] as FormControl | undefined };

const when = (
  ParameterID: string,
  Operation: Is,
  ValueText: TriggerCondition['ValueText'],
  more: Partial<TriggerCondition> = {},
): TriggerCondition => ({
  ParameterID,
  ParameterText: ParameterID,
  Operation,
  OperationType: OperationType.Value,
  ValueText,
  ...more,
});

// `none` equals 0 because Number('') is 0, while '一百' becomes NaN and is not greater than
// anything.
test.each<[string, Is, TriggerCondition['ValueText'], boolean]>([
  ['kind', Is.Equal, '租户报修', true],
  ['kind', Is.Contains, '租户', true],
  ['kind', Is.Contains, '', true],
  ['kind', Is.NotContains, '公区', true],
  ['empty', Is.NotEqual, '公区', true],
  ['cost', Is.GreaterThan, '999', true],
  ['cost', Is.Equal, '1000.5', true],
  ['none', Is.Equal, '0', true],
  ['none', Is.LessThan, '一百', false],
  ['day', Is.Equal, { ControlName: '', ControlCode: 'slashed' }, true],
  ['day', Is.LessThanOrEqual, '2026-12-19 23:59:59', false],
  ['noDay', Is.Equal, '', false],
  ['noDay', Is.NotEqual, '2026-12-20', true],
])('%s %s %j: %s', (code, operation, operand, holds) => {
  expect(evalCondition(when(code, operation, operand), facts)).toBe(holds);
});

test('conditions join from left to right, and what no longer matters is not looked at', () => {
  const no = (Logical: ConditionLogical) => when('kind', Is.Equal, '公区报修', { Logical });
  const unreadable = when('photos', Is.Equal, '1', { Logical: ConditionLogical.Or });
  const first = when('kind', Is.Equal, '租户报修');
  // True at first, so the Or is skipped; the And then brings false.
  expect(evalCondition({ ...first, Conditions: [unreadable, no(ConditionLogical.And)] }, facts)).toBe(false);
  expect(evalCondition({ ...first, Conditions: [no(ConditionLogical.Or)] }, facts)).toBe(true);
  // Looking at `photos` would have raised a toast, as pictures can't be compared.
  expect(toastText()).toBeUndefined();
});

test('a condition that makes no sense does not hold, and says so once', () => {
  const ordered = when('kind', Is.GreaterThan, '甲');
  expect(evalCondition(ordered, facts)).toBe(false);
  expect(toastText()).toBe('无法将控件kind的值与甲进行“大于”比较');
  // Hidden first, so that a toast seen below could only be a new one.
  toast.hide();
  expect(evalCondition(ordered, facts)).toBe(false);
  expect(toastText()).toBeUndefined();
  evalCondition(when('photos', Is.Equal, { ControlName: '费用', ControlCode: 'cost' }), facts);
  expect(toastText()).toBe('无法将控件photos的值与费用比较');
});
