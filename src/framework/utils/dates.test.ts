/*
 * Pins how the date helpers read the server's texts and write them back. The clock is held at one
 * noon, so the helpers that ask for the present give fixed answers. Texts that are no dates must
 * come through the formatters unchanged.
 */
import { afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import {
  daysBetween,
  daysUntil,
  formatDate,
  formatDateTime,
  formatRelativeTime,
  formatTime,
  formatToday,
  parseDate,
} from './dates';

/**
 * Months count from 0, so 5 is June.
 */
const now = new Date(2024, 5, 15, 12, 0, 0);
beforeEach(() => void vi.useFakeTimers({ now }));
afterEach(() => void vi.useRealTimers());

// Reading stops after the seconds, so fractions, `Z` and `+08:00` are dropped. A missing month or
// day becomes 1, a missing time 0.
test.each([
  ['2024-01-05 15:05:09', new Date(2024, 0, 5, 15, 5, 9)],
  ['2024-01-05T15:05:09', new Date(2024, 0, 5, 15, 5, 9)],
  ['2024-01-05T15:05:09.1234567+08:00', new Date(2024, 0, 5, 15, 5, 9)],
  ['2024-01-05T15:05:09Z', new Date(2024, 0, 5, 15, 5, 9)],
  ['2024/1/5 8:05', new Date(2024, 0, 5, 8, 5)],
  ['2024-01-05', new Date(2024, 0, 5)],
  ['2024-03', new Date(2024, 2, 1)],
  ['2024', new Date(2024, 0, 1)],
])('%s is read as local time', (text, date) => expect(parseDate(text)).toEqual(date));

test('an empty value gives the fallback, a date itself', () => {
  expect(parseDate(null)).toBeUndefined();
  expect(parseDate('', now)).toBe(now);
  expect(parseDate(now)).toBe(now);
});

// `2024-13-01` fits the pattern and fails only once the Date is made from it; the others don't fit
// at all.
test.each(['A栋 12', '3', '08:30', '2024-13-01', '1203室'])('"%s" is no date and shows as it is', text => {
  expect(parseDate(text).getTime()).toBeNaN();
  expect([formatDate(text), formatTime(text), formatRelativeTime(text)]).toEqual([text, text, text]);
});

describe('patterns', () => {
  const date = new Date(2024, 0, 5, 15, 5, 9);
  test.each([
    [undefined, '2024-01-05'],
    ['hh:mm', '15:05'],
    ['yyyy年MM月dd日', '2024年01月05日'],
    ['yyyyMMddhhmmss', '20240105150509'],
    ['yyyy-MM-dd 23:59:59', '2024-01-05 23:59:59'],
  ])('%s', (pattern, text) => {
    expect(formatDate(date, pattern)).toBe(text);
    // Importing the module is what puts `format` on `Date.prototype`.
    expect(date.format(pattern)).toBe(text);
  });

  test('the defaults of each formatter', () => {
    expect(formatDateTime('2024-01-05T15:05:09')).toBe('2024-01-05 15:05:09');
    expect(formatTime('2024-01-05T15:05:09')).toBe('15:05');
    expect(formatToday()).toBe('2024-06-15');
    expect(formatDate('0001-01-01T00:00:00')).toBe('0001-01-01');
    expect([formatDate(''), formatDate(null), formatTime(null), formatRelativeTime('')]).toEqual([
      '',
      '',
      null,
      '',
    ]);
  });
});

const minutes = 60_000;
// The unit is chosen before rounding: 59.8 minutes are below an hour, so they round to 60 minutes,
// and 220 / 60 = 3.67 gives 4 hours. A time in the future falls under the first limit.
test.each([
  [-5 * minutes, '刚刚'],
  [0.5 * minutes, '刚刚'],
  [1.4 * minutes, '1分钟前'],
  [59.8 * minutes, '60分钟前'],
  [220 * minutes, '4小时前'],
  [(6 * 24 + 13) * 60 * minutes, '7天前'],
  [8 * 24 * 60 * minutes, '06-07 12:00'],
  [now.getTime() - new Date(2023, 10, 28, 12).getTime(), '2023-11-28 12:00'],
])('%d ms ago: %s', (ago, text) => expect(formatRelativeTime(new Date(now.getTime() - ago))).toBe(text));

test('days are counted by the calendar, not by the hour', () => {
  expect([
    daysUntil('2024-06-15'),
    daysUntil('2024-06-15T23:59:00'),
    daysUntil('2024-06-15T00:00:00'),
  ]).toEqual([0, 0, 0]);
  // From noon on the 15th back to 18:00 on the 13th is 42 hours, yet two midnights apart.
  expect([daysUntil('2024-06-18'), daysUntil('2024-06-13T18:00:00')]).toEqual([3, -2]);
  expect([daysBetween('2024-03-01', '2024-02-28'), daysBetween('2024-03-01', '2024-02-28', false)]).toEqual([
    2, -2,
  ]);
});
