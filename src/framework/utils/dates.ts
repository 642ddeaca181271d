export type DateValue = Date | string | number | null | undefined;

const minute = 60_000;
const hour = 60 * minute;
const day = 24 * hour;

const isValid = (date: Date) => !Number.isNaN(date.getTime());

const dateText =
  /^(\d{4})(?:[-/.](\d{1,2}))?(?:[-/.](\d{1,2}))?(?:$|[T ]+(\d{1,2}):(\d{1,2})(?::(\d{1,2}))?)/;

/** Browsers read other forms each in their own way, and some take "A栋 12" for a date; so only this form counts. */
function readText(text: string): Date {
  const found = dateText.exec(text.trim());
  if (!found) return new Date(Number.NaN);
  const [year, month = '1', day = '1', ...time] = found.slice(1);
  const [hours, minutes, seconds] = [0, 1, 2].map(index => (time[index] ?? '').padStart(2, '0'));
  return new Date(`${year}-${month.padStart(2, '0')}-${day.padStart(2, '0')}T${hours}:${minutes}:${seconds}`);
}

/** Reads the server's texts as local time, whatever zone they end with; an empty value gives the fallback. */
export function parseDate(value: Date | string): Date;
export function parseDate<F = undefined>(value: DateValue, fallback?: F): Date | F;
export function parseDate(value: DateValue, fallback?: unknown): unknown {
  if (!value) return fallback;
  if (value instanceof Date) return value;
  return typeof value === 'string' ? readText(value) : new Date(value);
}

const parts: Record<string, (date: Date) => number> = {
  yyyy: date => date.getFullYear(),
  MM: date => date.getMonth() + 1,
  dd: date => date.getDate(),
  hh: date => date.getHours(),
  mm: date => date.getMinutes(),
  ss: date => date.getSeconds(),
};

/** `hh` is the hour of the day, 00 to 23. A text that is no date comes back as it is. */
export function formatDate(value: DateValue, pattern = 'yyyy-MM-dd'): string {
  const date = parseDate(value);
  if (!date) return '';
  if (!isValid(date)) return typeof value === 'string' ? value : '';
  return pattern.replace(/yyyy|MM|dd|hh|mm|ss/g, part =>
    String(parts[part](date)).padStart(part.length, '0'),
  );
}

export function formatDateTime(value: DateValue, pattern = 'yyyy-MM-dd hh:mm:ss'): string {
  return formatDate(value, pattern);
}

export function formatToday(pattern?: string): string {
  return formatDate(new Date(), pattern);
}

export function formatTime<V extends DateValue>(value: V, pattern = 'hh:mm'): string | V {
  return value ? formatDate(value, pattern) : value;
}

const weekdays = ['周日', '周一', '周二', '周三', '周四', '周五', '周六'];

export const getWeekdayName = (value: DateValue): string =>
  weekdays[parseDate(value, new Date(Number.NaN)).getDay()] ?? '';

/** How long ago, as lists show it: "刚刚", "5分钟前", after a week the date. */
export function formatRelativeTime(value: DateValue, now: Date | number = Date.now()): string {
  const date = parseDate(value);
  if (!date || !isValid(date)) return formatDate(value);
  const passed = Number(now) - date.getTime();
  if (passed < minute) return '刚刚';
  if (passed < hour) return `${Math.round(passed / minute)}分钟前`;
  if (passed < day) return `${Math.round(passed / hour)}小时前`;
  if (passed < 7 * day) return `${Math.round(passed / day)}天前`;
  const isThisYear = date.getFullYear() === new Date(now).getFullYear();
  return formatDate(date, isThisYear ? 'MM-dd hh:mm' : 'yyyy-MM-dd hh:mm');
}

/** Roughly how long ago, or in how long: "1天内", "3天前", "2周后". */
export function elapsedTimeText(value: DateValue, now = Date.now()): string {
  const passed = now - (parseDate(value, new Date(now)) as Date).getTime() || 0;
  const days = Math.floor(Math.abs(passed) / day);
  if (days === 0) return '1天内';
  const units: [most: number, length: number, name: string][] = [
    [7, 1, '天'],
    [30, 7, '周'],
    [365, 30, '月'],
    [Number.POSITIVE_INFINITY, 365, '年'],
  ];
  const [, length, name] = units.find(([most]) => days <= most)!;
  return `${Math.floor(days / length)}${name}${passed < 0 ? '后' : '前'}`;
}

/**
 * Days of the phone's calendar from one date to another, whatever their hours: what is due today has none left all
 * day. `absolute` drops the sign.
 */
export function daysBetween(start: DateValue, end: DateValue, absolute = true): number {
  const [from, to] = [start, end].map(value => (parseDate(value, new Date(Number.NaN)) as Date).getTime());
  const days = Math.round((new Date(to).setHours(0, 0, 0, 0) - new Date(from).setHours(0, 0, 0, 0)) / day);
  return absolute ? Math.abs(days) : days;
}

/** Below zero for a day that has passed. */
export const daysUntil = (date: DateValue): number => daysBetween(new Date(), date, false);

declare global {
  interface Date {
    format(pattern?: string): string;
  }
}

Object.defineProperty(Date.prototype, 'format', {
  configurable: true,
  writable: true,
  value(this: Date, pattern?: string) {
    return formatDate(this, pattern);
  },
});
