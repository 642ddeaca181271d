/*
 * Cuts a year into reporting periods and dates the sample weekly reports by them. periodsOf()
 * lists the weeks, half months or months of a year, periodWith() finds the one that a day falls
 * in, and weeklyReports() uses it to give each report its week number and dates.
 */
import { type ProjectWeekly, WeeklyEditStatus, WeeklyType } from '../../../src/api/projects/weeklyRecords.ts';
import { formatDate, parseDate } from '../../../src/framework/utils/dates.ts';
import { addDays, firstWeekStart, weekCountOfYear } from '../../../src/shared/weeks.ts';
import type { Person } from './people.ts';
import { inDays } from './times.ts';

export interface Period {
  Year: number;
  Month: number;
  WeekNumber: number;
  StartDate: string;
  EndDate: string;
}

/**
 * next is the first day after the period, so EndDate lies one day before it. A week that spans two
 * months counts for the one in which it starts.
 */
const period = (WeekNumber: number, start: Date, next: Date, Year = start.getFullYear()): Period => ({
  Year,
  Month: start.getMonth() + 1,
  WeekNumber,
  StartDate: formatDate(start),
  EndDate: formatDate(addDays(next, -1)),
});

/** The periods of a year that reports are written for: weeks, halves of months, or months. */
export function periodsOf(year: number, type: string): Period[] {
  // start is also called one step past the end: for months, index 12 gives 1 January of the next
  // year, so December ends on the 31st.
  const numbered = (length: number, start: (index: number) => Date) =>
    Array.from({ length }, (_, index) => period(index + 1, start(index), start(index + 1), year));
  if (type === WeeklyType.Month) return numbered(12, index => new Date(year, index, 1));
  if (type === WeeklyType.HalfMonth)
    return numbered(24, index => new Date(year, Math.floor(index / 2), index % 2 ? 16 : 1));
  const first = firstWeekStart(year);
  const next = firstWeekStart(year + 1).getTime();
  // Drops a week that starts on or after the first week of the next year, so it isn't listed under
  // both.
  return numbered(weekCountOfYear(year), index => addDays(first, index * 7)).filter(
    ({ StartDate }) => parseDate(StartDate).getTime() < next,
  );
}

/**
 * A week around New Year can be numbered with the neighbouring year, so three years are searched.
 * Dates are compared as text, so day needs the form that formatDate() gives.
 */
export const periodWith = (day: string, type: string): Period => {
  const year = Number(day.slice(0, 4));
  return [year - 1, year, year + 1]
    .flatMap(each => periodsOf(each, type))
    .find(({ StartDate, EndDate }) => StartDate <= day && day <= EndDate)!;
};

export interface StoredReport extends ProjectWeekly {
  ID: number;
  OperatorID: number;
  WeekNumber: number;
  StartDate: string;
}

/** What was reported in the last weeks. */
export function weeklyReports(staff: Person[]): StoredReport[] {
  const rows: [by: string, weeksAgo: number, Status: WeeklyEditStatus, done: string, planned: string][] = [
    ['邹明辉', 2, WeeklyEditStatus.ISEDIT, '带看5组客户，远汀直播基地完成报价。', '推进远汀直播基地审核。'],
    [
      '邹明辉',
      1,
      WeeklyEditStatus.ISEDIT,
      '知微检测确认排风井位置。',
      '1. 推动知微检测定稿签约。\n2. 约看禾曜、拓界两组客户。\n3. 整理12月到期租户名单。',
    ],
    ['方雨桐', 0, WeeklyEditStatus.ISEDIT, '见深算力已参观园区。', '准备人才公寓方案。'],
    ['顾晨', 1, WeeklyEditStatus.NOEDIT, '云杉精密仪器量房。', '答复免租期。'],
  ];
  return rows.map(([Operator, weeksAgo, Status, CurrentWeekSummary, NextWeekSummary], index) => {
    const { WeekNumber, StartDate, EndDate } = periodWith(inDays(-7 * weeksAgo), WeeklyType.Week);
    // The name has to be among the staff, else reading ID throws.
    const OperatorID = staff.find(({ RealName }) => RealName === Operator)!.ID;
    const said = { Status, CurrentWeekSummary, NextWeekSummary };
    return { ID: 695_001 + index, Operator, OperatorID, WeekNumber, StartDate, EndDate, ...said };
  });
}
