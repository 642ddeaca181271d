import dayjs, { type ManipulateType } from 'dayjs';
import { type DateValue, formatDate, parseDate } from './dates';

/** The day so many days after (or before) a date, as "yyyy-MM-dd". */
export function dateAfterDays(date: DateValue, days: number): string | undefined {
  const start = parseDate(date);
  return start && formatDate(new Date(start.getTime() + days * 86_400_000));
}

/** As `dateAfterDays`, in any unit of the date library: "M" are months, "m" minutes. Without a date it counts from today. */
export const dateAfter = (date: DateValue, amount: number, unit: ManipulateType = 'd'): string =>
  dayjs(date || undefined)
    .add(amount, unit)
    .format('YYYY-MM-DD');
