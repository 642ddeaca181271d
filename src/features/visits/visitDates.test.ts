/*
 * Checks the ranges of weeks and months and the reading of compact dates against a clock that
 * stands still.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { getMonthRange, getWeekRange, nowToMinute, parseCompactDate } from './visitDates';

// A Sunday, at five past nine: the hour and minute below 10 show that the time is written without
// leading zeros, as "9:5".
beforeEach(() => void vi.useFakeTimers({ now: new Date(2020, 0, 5, 9, 5) }));
afterEach(() => void vi.useRealTimers());

// Months count from 0, so 5 is June 2020: it ends on a Tuesday, and its calendar runs on to
// Saturday, 4 July.
test.each([
  // The first on a Monday, on a Sunday, in February of a leap year.
  [2020, 5, '2020-05-31 00:00:00', '2020-07-04 23:59:59'],
  [2020, 10, '2020-11-01 00:00:00', '2020-12-05 23:59:59'],
  [2020, 1, '2020-01-26 00:00:00', '2020-02-29 23:59:59'],
])('the calendar of %i, month %i, has whole weeks', (year, month, monthStartDate, monthEndDate) => {
  expect(getMonthRange(year, month)).toEqual({ monthStartDate, monthEndDate });
});

test('a week ends on Saturday', () => {
  const week = { weekStartDate: '2020-01-05 00:00:00', weekEndDate: '2020-01-11 23:59:59' };
  expect(getWeekRange()).toEqual(week);
  expect(getWeekRange(new Date(2020, 0, 11, 23))).toEqual(week);
});

test('a day out of an address gets the present time', () => {
  expect(parseCompactDate('20200308', true, true)).toBe('2020/3/8 9:5');
  expect(parseCompactDate('20200308')).toEqual(new Date(2020, 2, 8));
  expect([undefined, '', '2020', 'tomorrow'].map(text => parseCompactDate(text))).toEqual(
    Array(4).fill(null),
  );
  expect(nowToMinute()).toBe('2020-01-05 9:5');
});
