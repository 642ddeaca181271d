/*
 * Runs `fitMoment` on moments within and beyond one pair of bounds, and compares the corrected
 * moment and the first and last choice of each column.
 */
import { expect, test } from 'vitest';
import { type DateMode, fitMoment } from './DatePicker';

const early = [2024, 3, 10, 9, 30];
const late = [2024, 5, 6, 18, 0];

// In "date" mode 7:00 survives, since the loop ends before the hour. Below the minimum, the
// bound's whole rest is copied, so 9 30 appears there.
test.each<[string, number[], DateMode, string, string]>([
  ['inside the bounds', [2024, 4, 15, 7, 0], 'date', '2024 4 15 7 0', '2024-2024 3-5 1-30'],
  ['before the first day', [2023, 12, 31, 0, 0], 'date', '2024 3 10 9 30', '2024-2024 3-5 10-31'],
  ['after the last hour', [2024, 5, 6, 20, 5], 'datetime', '2024 5 6 18 0', '2024-2024 3-5 1-6 0-18 0-0'],
  ['at the first minute', early, 'datetime', '2024 3 10 9 30', '2024-2024 3-5 10-31 9-23 30-59'],
  ['on a day that the month lacks', [2024, 4, 31, 7, 0], 'date', '2024 4 30 7 0', '2024-2024 3-5 1-30'],
])('the columns of a moment %s', (_, moment, mode, nearest, ranges) => {
  const { fitted, columns } = fitMoment(moment, mode, early, late);
  expect(fitted.join(' ')).toBe(nearest);
  expect(columns.map(column => `${column[0]}-${column.at(-1)}`).join(' ')).toBe(ranges);
});
