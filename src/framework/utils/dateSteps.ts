import dayjs, { type ManipulateType } from 'dayjs';
import { type DateValue, formatDate, parseDate } from './dates';

/** The day so many days after (or before) a date, as "yyyy-MM-dd". */
export function dateAfterDays(date: DateValue, days: number): string | undefined {
  const start = parseDate(date);
  return start && formatDate(new Date(start.getTime() + days * 86_400_000));
}

/**
 * A date moved by an amount of days, or of any unit of the date library: "M" are months, "m" minutes. A month that
 * lacks the day gives its last one. Without a date it counts from now.
 */
export const stepDate = (date: DateValue, amount: number, unit: ManipulateType = 'd'): Date =>
  dayjs(parseDate(date, new Date())).add(amount, unit).toDate();

/** As `stepDate`, as "yyyy-MM-dd". */
export const dateAfter = (date: DateValue, amount: number, unit?: ManipulateType): string =>
  formatDate(stepDate(date, amount, unit));
