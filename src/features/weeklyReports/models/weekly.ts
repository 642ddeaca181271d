/*
 * Holds the state for the overview of one period: the periods to choose from, the one shown, and
 * the staff split into those who have reported and those who haven't. Both lists come out of one
 * answer, so they are replaced together; reminding and marking as read change neither of them.
 */
import { type Reporter, type ReportWeek, WeeklyNamespace } from '@/api/projects/weeklyRecords';
import { type Reminder, weeklyReportService } from '@/api/projects/weeklyServices';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { IsMerchantsStaff } from '@/shared/leasingRoles';
import { getWeeklyConfig, type WeeklyConfigState } from '@/shared/weeklyConfig';
import { getCurrentDate } from '../periods';

export interface WeeklyState extends WeeklyConfigState {
  getCurrentDate?: ReportWeek[];
  /** The period that is shown. */
  period?: ReportWeek;
  SubmitedDeptUser?: Reporter[];
  UnSubmitDeptUser?: Reporter[];
  /** Who is to be reminded. */
  remindUserIds?: readonly Reporter[];
}

/** Who has reported for one period, and who hasn't. */
export const weekly = defineModel<WeeklyState>(WeeklyNamespace.weekly)({
  getWeeklyConfig,
  IsMerchantsStaff,

  getCurrentDate,

  getWeeklyData: load(
    ['SubmitedDeptUser', 'UnSubmitDeptUser'],
    async ({ data }: { data: { StartDate: string; YearT: number } }) => {
      // No answer at all is treated like one without weeks.
      const { WeekData = [] } = (await weeklyReportService.getWeek(data)) ?? {};
      // If several weeks are flagged as current the last one counts; if none is, both lists become
      // empty.
      const current = WeekData.filter(({ IsCurrentWeek }) => IsCurrentWeek).pop();
      return {
        SubmitedDeptUser: current?.SubmitProjectWeeklyList ?? [],
        UnSubmitDeptUser: current?.UnSubmitProjectWeeklyList ?? [],
      };
    },
  ),

  weeklyHomeRemind: ({ data }: { data: Reminder }, { call }): Promise<unknown> =>
    call(() => weeklyReportService.batchRemind(data)),

  readWeekly: ({ data }: { data: Id }, { call }): Promise<unknown> =>
    call(() => weeklyReportService.readWeekly(data)),
});
