import { formatDate, formatDateTime, parseDate } from '../../../src/framework/utils/dates.ts';

/** "2026-12-22 08:41:20", so many hours from now; the past is negative. */
export const inHours = (hours: number): string => formatDateTime(new Date(Date.now() + hours * 3600_000));

export const inDays = (days: number): string => formatDate(new Date(Date.now() + days * 86_400_000));

export const now = (): string => inHours(0);

/** "20261222", as the numbers of documents tell their day. */
export const dayNumber = (time: string): string => time.slice(0, 10).replaceAll('-', '');

export const minutesAfter = (time: string, minutes: number): string =>
  formatDateTime(parseDate(time).getTime() + minutes * 60_000);
