import { type MonthWeekData, WeeklyNamespace } from '@/api/projects/weeklyRecords';
import { type MonthQuery, weeklyReportService } from '@/api/projects/weeklyServices';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { IsMerchantsStaff } from '@/shared/leasingRoles';
import { getWeeklyConfig, type WeeklyConfigState } from '@/shared/weeklyConfig';

export interface WeeklyHomeState extends WeeklyConfigState {
  /** Lies in the month that is shown. */
  pick_date?: Date;
  MonthWeekData?: MonthWeekData;
}

/** The periods of one month, and what has been reported for them. */
export const weeklyHome = defineModel<WeeklyHomeState>(WeeklyNamespace.WeeklyHome)({
  getWeeklyConfig,
  IsMerchantsStaff,
  getWeeklyHomeData: load('MonthWeekData', ({ data }: { data: MonthQuery }) =>
    weeklyReportService.getMonth(data),
  ),
});
