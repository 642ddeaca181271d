import type { ReportWeek } from '@/api/projects/weeklyRecords';
import { weeklyReportService } from '@/api/projects/weeklyServices';
import { load } from '@/framework/load';
import { formatDate, parseDate } from '@/framework/utils/dates';

const isYear = (date: string | null | undefined): boolean => /^\d{4}$/.test(date ?? '');

/** The period that holds a day. The number counts only where the day is a bare year. */
export function periodOf(
  periods: readonly ReportWeek[],
  date: string | null | undefined,
  number: number,
): ReportWeek | undefined {
  if (isYear(date)) return periods.find(({ WeekNumber }) => Number(WeekNumber) === number);
  const day = formatDate(date || new Date());
  return periods.find(({ StartDate, EndDate }) => formatDate(StartDate) <= day && day <= formatDate(EndDate));
}

/** The periods of a day's year. The first week of a year may begin in December, and the last one end in January. */
export const getCurrentDate = load('getCurrentDate', async ({ data: date }: { data?: string }) => {
  const day = parseDate(date) ?? new Date();
  const year = day.getFullYear();
  const periods = await weeklyReportService.GetCurrentDate({ YearT: year });
  if (isYear(date) || periodOf(periods, date, 0)) return periods;
  const others = await weeklyReportService.GetCurrentDate({ YearT: day.getMonth() ? year + 1 : year - 1 });
  return periodOf(others, date, 0) ? others : periods;
});

export const optionsOf = (periods: readonly ReportWeek[]) =>
  periods.map(period => ({ label: `${period.Year}年 第${period.WeekNumber}周`, value: period.WeekNumber }));
