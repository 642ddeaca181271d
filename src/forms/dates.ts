/*
 * Settles which of three kinds a date field is, how a picked date is written into the form and how
 * a stored one is shown. The kind comes from the policy, the template or a trigger, and both
 * writing and showing depend on it.
 */
import { ActionType, type FormControl } from '@/api/flowstate/records';
import { formatDate } from '@/framework/utils/dates';
import type { FormPolicy } from './policies';
import type { TemplateItem } from './template';
import { parseFormDate } from './values';

type DateKind = 'date' | 'datetime' | 'time';

const patterns: Record<string, DateKind> = { 'yyyy-MM-dd hh:mm': 'datetime', 'hh:mm': 'time' };

export function dateKindOf({ dateKind }: FormPolicy, control: FormControl, { type }: TemplateItem): DateKind {
  if (dateKind === 'dataType') return type as DateKind;
  // The first TIME trigger counts. Without one, or with a pattern not listed above, the field is a
  // plain date.
  const trigger = control.TriggerEvent?.find(({ ActionType: action }) => action === ActionType.TIME);
  return patterns[trigger?.ActionArgs ?? ''] ?? 'date';
}

/** How a picked date is kept. */
export function storedDate({ day, time }: FormPolicy, kind: DateKind, date: Date): string {
  if (kind === 'datetime') return formatDate(date, 'yyyy/MM/dd hh:mm:ss');
  if (kind === 'date') return formatDate(date, day);
  // toISOString gives the whole instant in UTC, day included.
  return time === 'iso' ? date.toISOString() : formatDate(date, 'hh:mm');
}

const shownPatterns: Record<DateKind, string> = {
  date: 'yyyy-MM-dd',
  datetime: 'yyyy-MM-dd hh:mm',
  time: 'hh:mm',
};

/** `format` is the template's, such as "YYYY-MM-DD HH:mm". A text that is no date shows as it is. */
export function shownDate(kind: DateKind, value: unknown, format?: string): string {
  const date = parseFormDate(value);
  if (!date) return String(value ?? '');
  // M stays, as its case tells months from minutes: "YYYY-MM-DD HH:mm" becomes "yyyy-MM-dd hh:mm".
  const pattern = format?.replace(/[YDH]/g, letter => letter.toLowerCase());
  return formatDate(date, pattern || shownPatterns[kind]);
}
