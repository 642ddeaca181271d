/*
 * Fixes the numbering of weeks that begin on Monday, at the turns of the year where it is least
 * obvious.
 */
import { expect, test } from 'vitest';
import { formatDate } from '@/framework/utils/dates';
import { firstWeekStart, weekCountOfYear, weeklyPeriodLabel, weekOfDate, weeksOfYear } from './weeks';

// 1 January 2019, a Tuesday, belongs to a first week begun in December; in 2020 it is a Wednesday,
// and the first week begins on the Monday after.
test.each([
  [2024, '2024-01-01'],
  [2019, '2018-12-31'],
  [2023, '2023-01-02'],
  [2021, '2021-01-04'],
  [2020, '2020-01-06'],
])('the first week of %i begins on %s', (year, day) => {
  expect(formatDate(firstWeekStart(year))).toBe(day);
});

// Days before the first week have number 0. A given number picks that week of the date's year
// instead.
test.each<[string, number | undefined, object]>([
  ['2021-01-02', undefined, { year: 2021, num: 0, weekFirstDay: '2020-12-28', weekLastDay: '2021-01-03' }],
  ['2021-01-04', undefined, { year: 2021, num: 1, weekFirstDay: '2021-01-04', weekLastDay: '2021-01-10' }],
  ['2026-12-20 23:59:59', undefined, { num: 50, weekFirstDay: '2026-12-14', weekLastDay: '2026-12-20' }],
  ['2026-12-20', 2, { num: 2, weekFirstDay: '2026-01-12', weekLastDay: '2026-01-18' }],
])('%s with the week %s', (date, weekNumber, week) => {
  expect(weekOfDate(date, weekNumber)).toMatchObject(week);
});

// A leap year that begins on a Sunday touches 54 weeks: 1 day, 52 full weeks, and 1 last Monday.
test('a year has 53 weeks, or 54', () => {
  expect([2012, 2040, 2023, 2017, 2100].map(weekCountOfYear)).toEqual([54, 54, 53, 53, 53]);
  expect(weeksOfYear(undefined, '2012').at(-1)).toEqual({ year: 2012, num: 54, label: '第54周', value: 54 });
  expect(weeksOfYear(undefined)[0].year).toBe(new Date().getFullYear());
});

// The number 3 is not the text `'3'` and falls back to the week.
test('only the exact text names another period', () => {
  expect(['1', '2', '3', 3, undefined].map(weeklyPeriodLabel)).toEqual(['周', '半月', '月', '周', '周']);
});
