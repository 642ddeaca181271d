import dayjs, { type ConfigType } from 'dayjs';

export type CalendarType = 'month' | 'week';

export interface CalendarDay {
  year: number;
  /** 0 is January. */
  month: number;
  day: number;
}

/** What a page knows about a day. The calendar reads the date and hands the entry back with the day's cell. */
export interface ScheduleEntry {
  date: ConfigType;
  title?: string;
  schedule?: any;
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

export const toDay = (date: ConfigType): CalendarDay => {
  const value = dayjs(date);
  return { year: value.year(), month: value.month(), day: value.date() };
};
/** The day as text: "2024-3-5". */
export const nameDay = ({ year, month, day }: CalendarDay): string => `${year}-${month + 1}-${day}`;
export const toDate = ({ year, month, day }: CalendarDay): Date => new Date(year, month, day);
export const isSameDay = (one: CalendarDay, other: CalendarDay): boolean =>
  one.day === other.day && one.month === other.month && one.year === other.year;

/** The date itself, or the nearest one that the calendar covers; today when there is none. */
export function dateToValid(date?: ConfigType): Date {
  const value = dayjs(date ?? undefined);
  if (value.year() < firstYear) return new Date(firstYear, 0, 1);
  if (value.year() > lastYear) return new Date(lastYear, 11, 31);
  return value.toDate();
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

export function getDaysOfPerMonth(date: ConfigType): number[] {
  const year = dayjs(date).year();
  // The day before the first of the next month.
  return Array.from({ length: 12 }, (_, month) => new Date(year, month + 1, 0).getDate());
}

/** How many days the board of a month shows of the month before (-1), of the month itself (0), of the next (1). */
export function getComposeDaysOfBoard(date: ConfigType, first: number, part: -1 | 0 | 1): number {
  const leading = (dayjs(date).startOf('month').day() - first + 7) % 7;
  const count = dayjs(date).daysInMonth();
  return { '-1': leading, 0: count, 1: 42 - count - leading }[part];
}

export function getDataOfBoard(date: ConfigType, first: number): Board {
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
export function getComputedDataOfBoard(date: ConfigType, first: number, schedule: ScheduleEntry[]): Board {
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
export function getWeekRowOfBoard(date: ConfigType, first: number): number {
  const place = getComposeDaysOfBoard(date, first, -1) + dayjs(date).date() - 1;
  return isYearCovered(dayjs(date).year()) ? Math.floor(place / 7) : 0;
}

/**
 * The week's number in two digits. Weeks from Sunday belong to the year of their Saturday, so that the first
 * one holds 1 January; all others are counted as in ISO 8601, where the Thursday decides.
 */
export function getWeekNumber(day: CalendarDay, first: number): string {
  const date = dayjs(toDate(day));
  const decisive = first === 0 ? date.day(6) : date.add(4 - (date.day() || 7), 'day');
  const dayOfYear = Math.round(decisive.diff(decisive.startOf('year'), 'day', true)) + 1;
  return String(Math.ceil(dayOfYear / 7)).padStart(2, '0');
}
