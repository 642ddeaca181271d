/*
 * Checks how amounts are rounded, grouped and given a unit, with the edge cases at the limit of
 * scaling and around zero.
 */
import { expect, test } from 'vitest';
import { formatAmount, formatAmountScaled, moneyScaleUnit } from './money';

// 1.125 is exact in binary and rounds up, while 1.005 is held slightly below itself and rounds
// down.
test.each([
  [2345678.912, '2,345,678.91'],
  [1000, '1,000.00'],
  [999.995, '1,000.00'],
  [1.125, '1.13'],
  [1.005, '1.00'],
  [-123456.5, '-123,456.50'],
  [0.1 + 0.2 - 0.3 - 1e-9, '0.00'],
  [null, '0.00'],
  ['1205.2', '1,205.20'],
])('%s is written %s', (amount, text) => {
  expect(formatAmount(amount)).toBe(text);
});

test('the decimals can stay as they are, and the sign can go', () => {
  expect(formatAmount(1000, false)).toBe('1,000');
  expect(formatAmount(1234.5678, false)).toBe('1,234.5678');
  expect(formatAmount(-1234.5, true, true)).toBe('1,234.50');
});

// The limit itself isn't scaled, and neither are negative amounts, however large.
test.each([
  [234567, '23.46 万元'],
  [25000000, '2,500.00 万元'],
  [10000.01, '1.00 万元'],
  [10000, '10,000.00 元'],
  [-50000, '-50,000.00 元'],
  [undefined, '0.00 元'],
  ['25000000', '2,500.00 万元'],
])('%s reads %s with its unit', (amount, text) => {
  expect(`${formatAmountScaled(amount)} ${moneyScaleUnit(amount)}`).toBe(text);
});
