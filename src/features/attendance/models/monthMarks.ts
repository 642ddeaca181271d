// No page uses this; clocking in runs on `attendanceH5.ts`.
import type { AttendanceDay } from '@/api/attendance/records';
import { type DateValue, formatDate, formatToday, parseDate } from '@/framework/utils/dates';

export interface CalendarMark {
  /** "yyyy-MM-dd". */
  date: string;
  schedule: [{ dot: 1 | 2 | 3 | 4 }];
}

const dots: Record<number, 1 | 2 | 3 | undefined> = { 5: 1, [-5]: 2, 10: 3 };

const isWorkday = (date: DateValue): boolean => ![0, 6].includes(parseDate(date, new Date()).getDay());

/** The dots under the days of a month. A working day that has passed without a clock has one, too. */
export const toCalendarMarks = (days: readonly AttendanceDay[]): CalendarMark[] =>
  days.flatMap(({ Date: day, WorkStatus }) => {
    const date = formatDate(day);
    const isMissed = WorkStatus === 0 && date < formatToday() && isWorkday(day);
    const dot = dots[WorkStatus] ?? (isMissed ? 4 : undefined);
    return dot ? [{ date, schedule: [{ dot }] }] : [];
  });

export const findDayDetail = (
  days: readonly AttendanceDay[] | undefined,
  date: string,
): AttendanceDay | undefined => days?.find(day => day.Date.includes(date));
