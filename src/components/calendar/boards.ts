import { type DateValue, parseDate } from '@/framework/utils/dates';

export type CalendarType = 'month' | 'week';

export interface CalendarDay {
  year: number;
  /** 0 is January. */
  month: number;
  day: number;
}

/** What a page knows about a day. The calendar reads the date and hands the entry back with the day's cell. */
export interface ScheduleEntry {
  date: DateValue;
  title?: string;
  schedule?: unknown;
}

export interface CalendarCell extends CalendarDay {
  /** -1 for a day of the month before the board's own, 1 for one of the month after. */
  monthIndex: -1 | 0 | 1;
  today?: true;
  data?: ScheduleEntry;
}

/** Six weeks; the places of days outside the calendar's years are empty. */
export type Board = (CalendarCell | undefined)[];

export const firstYear = 1900;
export const lastYear = 2099;
export const isYearCovered = (year: number): boolean => year >= firstYear && year <= lastYear;

/** Without a date it is today. */
export const toDay = (date: DateValue): CalendarDay => {
  const value = parseDate(date, new Date());
  return { year: value.getFullYear(), month: value.getMonth(), day: value.getDate() };
};
/** The day as text: "2024-3-5". */
export const nameDay = ({ year, month, day }: CalendarDay): string => `${year}-${month + 1}-${day}`;
export const toDate = ({ year, month, day }: CalendarDay): Date => new Date(year, month, day);
export const isSameDay = (one: CalendarDay, other: CalendarDay): boolean =>
  one.day === other.day && one.month === other.month && one.year === other.year;

/** The date itself, or the nearest one that the calendar covers; today when there is none. */
export function dateToValid(date?: DateValue): Date {
  const value = parseDate(date, new Date());
  if (value.getFullYear() < firstYear) return new Date(firstYear, 0, 1);
  return value.getFullYear() > lastYear ? new Date(lastYear, 11, 31) : value;
}

const weekdays = [
  { day: 0, 'zh-cn': '日', en: 'Sun' },
  { day: 1, 'zh-cn': '一', en: 'Mon' },
  { day: 2, 'zh-cn': '二', en: 'Tue' },
  { day: 3, 'zh-cn': '三', en: 'Wed' },
  { day: 4, 'zh-cn': '四', en: 'Thu' },
  { day: 5, 'zh-cn': '五', en: 'Fri' },
  { day: 6, 'zh-cn': '六', en: 'Sat' },
];

export const turnWeekNumToChar = (weekday: number): string | undefined => weekdays[weekday]?.['zh-cn'];

/** The weekdays, from the one in the first column on. */
export const getDataOfHeader = (first: number) => [...weekdays.slice(first), ...weekdays.slice(0, first)];

/** The day before the first of the next month. */
const countDays = (year: number, month: number): number => new Date(year, month + 1, 0).getDate();

export function getDaysOfPerMonth(date: DateValue): number[] {
  const { year } = toDay(date);
  return Array.from({ length: 12 }, (_, month) => countDays(year, month));
}

/** How many days the board of a month shows of the month before (-1), of the month itself (0), of the next (1). */
export function getComposeDaysOfBoard(date: DateValue, first: number, part: -1 | 0 | 1): number {
  const { year, month } = toDay(date);
  const leading = (new Date(year, month, 1).getDay() - first + 7) % 7;
  const count = countDays(year, month);
  return { '-1': leading, 0: count, 1: 42 - count - leading }[part];
}

export function getDataOfBoard(date: DateValue, first: number): Board {
  const { year, month } = toDay(date);
  const leading = getComposeDaysOfBoard(date, first, -1);
  const count = getComposeDaysOfBoard(date, first, 0);
  const today = toDay(undefined);
  return Array.from({ length: 42 }, (_, place) => {
    const day = place + 1 - leading;
    const monthIndex = day < 1 ? -1 : day > count ? 1 : 0;
    // Days before the first and after the last one fall into the neighbouring months.
    const cell: CalendarCell = { ...toDay(toDate({ year, month, day })), monthIndex };
    if (monthIndex === 0 && isSameDay(cell, today)) cell.today = true;
    return isYearCovered(year) && isYearCovered(cell.year) ? cell : undefined;
  });
}

/** The board with the first entry of each day. */
export function getComputedDataOfBoard(date: DateValue, first: number, schedule: ScheduleEntry[]): Board {
  const entries = new Map<string, ScheduleEntry>();
  for (const entry of schedule) {
    const day = entry.date ? nameDay(toDay(entry.date)) : '';
    if (!entries.has(day)) entries.set(day, entry);
  }
  return getDataOfBoard(date, first).map(cell => {
    const data = cell && entries.get(nameDay(cell));
    return data ? { ...cell, data } : cell;
  });
}

/** The row of the date's own week. */
export function getWeekRowOfBoard(date: DateValue, first: number): number {
  const { year, day } = toDay(date);
  const place = getComposeDaysOfBoard(date, first, -1) + day - 1;
  return isYearCovered(year) ? Math.floor(place / 7) : 0;
}

/**
 * The week's number in two digits. Weeks from Sunday belong to the year of their Saturday, so that the first
 * one holds 1 January; all others are counted as in ISO 8601, where the Thursday decides.
 */
export function getWeekNumber({ year, month, day }: CalendarDay, first: number): string {
  const weekday = new Date(year, month, day).getDay();
  const decisive = new Date(year, month, day + (first === 0 ? 6 - weekday : 4 - (weekday || 7)));
  const newYear = new Date(decisive.getFullYear(), 0, 1);
  const dayOfYear = Math.round((decisive.getTime() - newYear.getTime()) / 86_400_000) + 1;
  return String(Math.ceil(dayOfYear / 7)).padStart(2, '0');
}
