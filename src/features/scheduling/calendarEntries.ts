import type { SheduleRecord } from '@/api/scheduling/records';
import { formatDate, getWeekdayName } from '@/framework/utils/dates';

/** A day of the calendar, with the shift on it. */
export interface ShiftDay {
  date: string;
  schedule: SheduleRecord;
}

export const toShiftDays = (records: readonly SheduleRecord[] = []): ShiftDay[] =>
  records.map(schedule => ({ date: formatDate(schedule.DutyDate), schedule }));

/** Makes one row of several that stand for the same days: a day that the first leaves open is filled from the next. */
export const mergeRows = ([first = [], ...others]: readonly SheduleRecord[][] = []): SheduleRecord[] =>
  first.map((record, day) =>
    record.ClassName
      ? record
      : (others.find(row => row.length >= first.length && row[day]?.ClassName)?.[day] ?? record),
  );

/** "2026-12-24  周四". */
export const dayText = (date: string): string => `${formatDate(date)}  ${getWeekdayName(date)}`.trim();
