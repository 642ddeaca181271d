import type { ReportWeek } from '@/api/projects/weeklyRecords';
import { formatDate, parseDate } from '@/framework/utils/dates';

export const yearOf = (date: string | null | undefined): number =>
  (parseDate(date) ?? new Date()).getFullYear();

/** The period that holds a day. The number counts only where the day is a bare year. */
export function periodOf(
  periods: readonly ReportWeek[],
  date: string | null | undefined,
  number: number,
): ReportWeek | undefined {
  if (date && /^\d{4}$/.test(date)) return periods.find(({ WeekNumber }) => Number(WeekNumber) === number);
  const day = formatDate(date || new Date());
  return periods.find(({ StartDate, EndDate }) => formatDate(StartDate) <= day && day <= formatDate(EndDate));
}

export const optionsOf = (periods: readonly ReportWeek[]) =>
  periods.map(period => ({ label: `${period.Year}年 第${period.WeekNumber}周`, value: period.WeekNumber }));
