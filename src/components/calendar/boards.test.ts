/*
 * Checks the date arithmetic behind the calendar without drawing anything. Most cases are tables
 * of a date and a first weekday, 0 for Sunday, with the expected result worked out beforehand.
 * Days are compared as text from nameDay, whose months count from 1 and have no leading zero. The
 * last group checks how schedule entries find their day.
 */
import { describe, expect, test } from 'vitest';
import {
  dateToValid,
  getComposeDaysOfBoard,
  getComputedDataOfBoard,
  getDataOfBoard,
  getDataOfHeader,
  getDaysOfPerMonth,
  getWeekNumber,
  getWeekRowOfBoard,
  nameDay,
  toDay,
} from './boards';

/**
 * Empty places become empty strings, so the 42 positions are kept.
 */
const days = (date: string, first: number) =>
  getDataOfBoard(date, first).map(cell => (cell ? nameDay(cell) : ''));

test.each([
  // month, first weekday, days of the month before, its own, of the next
  ['2024-03-31', 0, 5, 31, 6],
  ['2024-03-31', 1, 4, 31, 7],
  ['2023-10-01', 1, 6, 31, 5],
  ['2026-02-28', 0, 0, 28, 14],
  ['2026-02-28', 6, 1, 28, 13],
])('the board of %s from weekday %i', (date, first, ...parts) => {
  // The three parts add up to 42. March 2024 begins on a Friday: from Sunday that leaves 5 places
  // before it and 42 - 31 - 5 = 6 after it.
  expect([-1, 0, 1].map(part => getComposeDaysOfBoard(date, first, part as 0))).toEqual(parts);
});

test.each([
  ['2024-03-15', 0, '2024-2-25', '2024-4-6'],
  ['2023-03-15', 0, '2023-2-26', '2023-4-8'],
  ['2024-01-01', 0, '2023-12-31', '2024-2-10'],
  ['2023-12-31', 1, '2023-11-27', '2024-1-7'],
  ['1900-01-15', 0, '', '1900-2-10'],
  ['2099-12-15', 0, '2099-11-29', ''],
])('the board of %s from weekday %i runs from %s to %s without a gap', (date, first, start, end) => {
  const board = days(date, first);
  expect([board[0], board[41]]).toEqual([start, end]);
  const dates = board.filter(Boolean).map(name => {
    const [year, month, day] = name.split('-').map(Number);
    // Days in UTC all last 86,400,000 ms, so the division gives whole numbers that summer time
    // cannot shift.
    return Date.UTC(year, month - 1, day) / 86_400_000;
  });
  expect(dates).toEqual(dates.map((_, index) => dates[0] + index));
});

test('outside its years the calendar is empty, and starts at the nearest end', () => {
  // The last places of this board would be days of January 1900, yet they are empty too, because
  // the board's own year is not covered.
  expect(days('1899-12-01', 0).join('')).toBe('');
  expect(days('2100-01-01', 0).join('')).toBe('');
  expect(nameDay(toDay(dateToValid('1850-06-01')))).toBe('1900-1-1');
  expect(nameDay(toDay(dateToValid('2150-06-01')))).toBe('2099-12-31');
  expect(nameDay(toDay(dateToValid(null)))).toBe(nameDay(toDay(new Date())));
});

test('February has its 29th day in leap years', () => {
  const lengths = ['1900-05-01', '2000-05-01', '2024-05-01', '2025-05-01'].map(
    date => getDaysOfPerMonth(date)[1],
  );
  // 1900 is divisible by 100 but not by 400, so it is no leap year; 2000 is one.
  expect(lengths).toEqual([28, 29, 29, 28]);
});

test('the first column may be any weekday', () => {
  expect(getDataOfHeader(3).map(({ en }) => en)).toEqual(['Wed', 'Thu', 'Fri', 'Sat', 'Sun', 'Mon', 'Tue']);
});

test.each([
  ['2024-03-01', 0, 0],
  ['2024-03-03', 0, 1],
  ['2024-03-03', 1, 0],
  ['2024-03-31', 0, 5],
  ['2023-10-31', 1, 5],
  ['1899-12-31', 0, 0],
])('%s from weekday %i stands in row %i', (date, first, row) => {
  // 3 March 2024 is a Sunday. From Sunday its place is 5 + 3 - 1 = 7, which is row 1; from Monday
  // it is 4 + 3 - 1 = 6, still row 0. A year that is not covered gives row 0.
  expect(getWeekRowOfBoard(date, first)).toBe(row);
});

test.each([
  // day, number of the week from Sunday, number by ISO 8601
  ['2021-01-02', '01', '53'],
  ['2021-01-03', '02', '53'],
  ['2021-01-04', '02', '01'],
  ['2020-12-31', '01', '53'],
  ['2024-12-28', '52', '52'],
  ['2024-12-29', '01', '52'],
  ['2024-12-30', '01', '01'],
  ['2023-01-01', '01', '52'],
  ['2024-02-29', '09', '09'],
  ['2022-12-31', '53', '52'],
])('%s lies in week %s from Sunday, in week %s from Monday', (date, fromSunday, fromMonday) => {
  // 29 December 2024 is a Sunday: from Sunday its week ends on 4 January 2025 and is week 01,
  // while from Monday it closes the week of Thursday 26 December, week 52.
  expect([0, 1].map(first => getWeekNumber(toDay(date), first))).toEqual([fromSunday, fromMonday]);
});

describe('entries', () => {
  const dataOn = (name: string, schedule: Parameters<typeof getComputedDataOfBoard>[2]) =>
    getComputedDataOfBoard('2024-03-15', 0, schedule).find(cell => cell && nameDay(cell) === name)?.data;

  test('a day takes its first entry, grey days too', () => {
    const schedule = [
      { date: '2024-03-08 23:30:00', title: 'late' },
      { date: new Date(2024, 2, 8), title: 'second' },
      { date: '2024-04-02', title: 'next month' },
    ];
    // The entry itself is handed back, not a copy, and its time of day plays no part.
    expect(dataOn('2024-3-8', schedule)).toBe(schedule[0]);
    expect(dataOn('2024-4-2', schedule)).toBe(schedule[2]);
  });

  test('an entry without a readable date matches no day', () => {
    // Today's month is used because a missing date is otherwise read as today: without the check
    // for an empty date, such entries would turn up on today's cell.
    const today = getComputedDataOfBoard(new Date(), 0, [
      { date: '' },
      { date: undefined },
      { date: null },
      { date: 'soon' },
    ]);
    expect(today.filter(cell => cell?.data)).toEqual([]);
  });
});
