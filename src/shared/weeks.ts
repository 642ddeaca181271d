import { WeeklyType } from '../api/projects/weeklyRecords.ts';
import { type DateValue, formatDate, parseDate } from '../framework/utils/dates.ts';

/** The word for a period. What the server hasn't set is a week. */
export function weeklyPeriodLabel(type: unknown): string {
  if (type === WeeklyType.HalfMonth) return '半月';
  return type === WeeklyType.Month ? '月' : '周';
}

/** The day so many days later, at the same time. */
export function addDays(date: Date, days: number): Date {
  const moved = new Date(date);
  moved.setDate(moved.getDate() + days);
  return moved;
}

/** The Monday on which the first week of a year begins. */
export function firstWeekStart(year: number): Date {
  const weekday = new Date(year, 0, 1).getDay() || 7;
  return new Date(year, 0, 1 + (weekday <= 2 ? 1 - weekday : 8 - weekday));
}

/** Whole days; one with a change of the clock counts like any other. */
const daysBetween = (start: Date, end: Date): number =>
  Math.round((new Date(end).setHours(0, 0, 0, 0) - start.getTime()) / 86_400_000);

export interface WeekInfo {
  year: number;
  /** 0 for the days before the first week. */
  num: number;
  weekFirstDay: string;
  weekLastDay: string;
}

/** The week of a date, or the one with the given number in the date's year. */
export function weekOfDate(date: NonNullable<DateValue>, weekNumber?: number | string | null): WeekInfo {
  const day = parseDate(date, new Date());
  const year = day.getFullYear();
  const start = firstWeekStart(year);
  const isGiven = weekNumber !== undefined && weekNumber !== null && weekNumber !== '';
  const num = isGiven ? Number(weekNumber) : Math.floor(daysBetween(start, day) / 7) + 1;
  const weekFirstDay = addDays(start, 7 * (num - 1));
  return {
    year,
    num,
    weekFirstDay: formatDate(weekFirstDay),
    weekLastDay: formatDate(addDays(weekFirstDay, 6)),
  };
}

/** A leap year that begins on a Sunday reaches into one week more. */
export function weekCountOfYear(year: number): number {
  const isLeapYear = new Date(year, 1, 29).getDate() === 29;
  return isLeapYear && new Date(year, 0, 1).getDay() === 0 ? 54 : 53;
}

/** The weeks of a year as the rows of a picker. */
export function weeksOfYear(_: unknown, year?: number | string | null) {
  const number = Number(year) || new Date().getFullYear();
  return Array.from({ length: weekCountOfYear(number) }, (_, index) => {
    const num = index + 1;
    return { year: number, num, label: `第${num}周`, value: num };
  });
}

/** The pages of the weekly reports know these by other names. */
export {
  weekCountOfYear as weeksInYear,
  weeklyPeriodLabel as weeklyTypeText,
  weekOfDate as weekOfYear,
  weeksOfYear as weekNumberOptions,
};
