import { expect, test, vi } from 'vitest';
import { WeeklyType } from '@/api/projects/weeklyRecords';
import { weeklyReportService } from '@/api/projects/weeklyServices';
import { store } from '@/framework/application';
import { periodsOf } from '../../../dev/backend/data/leasingReports';
import { weeklyAdd } from './models/WeeklyAdd';
import { periodOf } from './periods';

const { Week, HalfMonth, Month } = WeeklyType;

test.each([
  ['a week', Week, '2026-12-27', '2026-12-21'],
  ['the first week of a year that begins in December', Week, '2029-12-31', '2029-12-31'],
  ['the last week of a year that ends in January', Week, '2027-01-01', '2026-12-28'],
  ['half a month', HalfMonth, '2029-12-31', '2029-12-16'],
  ['a month that began before the Monday', Month, '2026-07-01', '2026-07-01'],
  ['a week by its number', Week, '2030', '2029-12-31'],
])('the report of a day is that of its period: %s', async (_, type, date, start) => {
  // Answers for the year asked, so 2027-01-01 is missed in the periods of 2027 and found only by
  // the second request, for 2026.
  vi.spyOn(weeklyReportService, 'GetCurrentDate').mockImplementation(async ({ YearT }) =>
    periodsOf(YearT, type),
  );
  const periods = await store.dispatch(weeklyAdd.getCurrentDate(date));
  expect(periodOf(periods, date, 1)?.StartDate).toBe(start);
});
