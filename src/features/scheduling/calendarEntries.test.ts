/*
 * Checks how several rows of shifts become one, how a day is written and which days of attendance
 * get a mark. The functions are called directly with plain data, and only today's date comes from
 * the clock.
 */
import { expect, test } from 'vitest';
import type { SheduleRecord } from '@/api/scheduling/records';
import { findDayDetail, toCalendarMarks } from '@/features/attendance/models/monthMarks';
import { formatDate } from '@/framework/utils/dates';
import { dayText, mergeRows } from './calendarEntries';

const record = (ID: number, ClassName?: string) => ({ ID, ClassName }) as SheduleRecord;

test('a day that one row leaves open is filled from the next row that has it', () => {
  // Day one keeps record 1. For day two the shorter row is passed over despite its shift, record 7
  // is open as well, and 10 fills it. Nobody has day three, so the open record 3 stays.
  const first = [record(1, '早班'), record(2), record(3)];
  const shorter = [record(4, '中班'), record(5, '中班')];
  const second = [record(6, '夜班'), record(7), record(8)];
  const third = [record(9), record(10, '夜班'), record(11)];
  expect(mergeRows([first, shorter, second, third]).map(({ ID }) => ID)).toEqual([1, 10, 3]);
  expect([mergeRows(undefined), mergeRows([])]).toEqual([[], []]);
});

test('a day is named with its weekday', () => {
  expect(dayText('2026-12-24T00:00:00')).toBe('2026-12-24  周四');
});

test('only working days that have passed without a clock are marked as missed', () => {
  const today = formatDate(new Date());
  const day = (Date: string, WorkStatus: number) => ({ Date, WorkStatus });
  const days = [
    day('2024-03-01', 5),
    day('2024-03-04', -5),
    day('2024-03-05', 10),
    // A Friday, a Saturday and a Sunday.
    day('2024-03-08T00:00:00', 0),
    day('2024-03-09', 0),
    day('2024-03-10', 0),
    day(today, 0),
    day('2024-03-11', 7),
  ];
  // The statuses 5, -5 and 10 give the dots 1, 2 and 3, and 0 gives 4 on the Friday. The weekend,
  // today and status 7 get no entry.
  expect(toCalendarMarks(days).map(({ date, schedule }) => [date, schedule[0].dot])).toEqual([
    ['2024-03-01', 1],
    ['2024-03-04', 2],
    ['2024-03-05', 3],
    ['2024-03-08', 4],
  ]);
  // Found by its plain date, although the record carries a time.
  expect(findDayDetail(days, '2024-03-08')?.WorkStatus).toBe(0);
});
