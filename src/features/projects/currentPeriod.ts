import { WeeklyType } from '@/api/projects/weeklyRecords';
import { daysBetween, formatDate } from '@/framework/utils/dates';
import { addDays } from '@/shared/weeks';

/** What opens the report of today's period: for a week its Monday, for a longer period today, as Monday may lie before it. */
export function currentPeriod(type?: string, today = new Date()): string {
  const monday = addDays(today, 1 - (today.getDay() || 7));
  const weeks = Math.ceil(daysBetween(new Date(monday.getFullYear(), 0, 1), monday) / 7);
  const isWeekly = type !== WeeklyType.HalfMonth && type !== WeeklyType.Month;
  return `defaultDate=${formatDate(isWeekly ? monday : today)}&defaultWeekNumber=${weeks}`;
}
