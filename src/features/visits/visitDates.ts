import { dateAfter } from '@/framework/utils/dateSteps';
import { formatToday, parseDate } from '@/framework/utils/dates';

/** The week of a day, from Sunday to Saturday. */
export function getWeekRange(date = new Date()) {
  const weekday = date.getDay();
  return {
    weekStartDate: `${dateAfter(date, -weekday)} 00:00:00`,
    weekEndDate: `${dateAfter(date, 6 - weekday)} 23:59:59`,
  };
}

/** Months are counted from 0, here and below. */
export const getDaysInMonth = (year: number, month: number): number => new Date(year, month + 1, 0).getDate();

/** A month with the days of the weeks in which it begins and ends. */
export const getMonthRange = (year: number, month: number) => ({
  monthStartDate: getWeekRange(new Date(year, month, 1)).weekStartDate,
  monthEndDate: getWeekRange(new Date(year, month, getDaysInMonth(year, month))).weekEndDate,
});

const timeNow = (): string => {
  const now = new Date();
  return `${now.getHours()}:${now.getMinutes()}`;
};

/** Reads "20200105" out of an address, and adds the present time if asked to. Anything else is no date. */
export function parseCompactDate(text: string | undefined, withTime: boolean, asText: true): string | null;
export function parseCompactDate(text?: string, withTime?: boolean, asText?: false): Date | null;
export function parseCompactDate(text = '', withTime = false, asText = false): Date | string | null {
  const parts = /^(\d{4})(\d{2})(\d{2})$/.exec(text)?.slice(1);
  if (!parts) return null;
  const day = parts.map(Number).join('/');
  const date = withTime ? `${day} ${timeNow()}` : day;
  return asText ? date : parseDate(date);
}

export const nowToMinute = (): string => `${formatToday()} ${timeNow()}`;
