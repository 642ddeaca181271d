import { rentalProjectService } from '@/api/projects/services';
import {
  type ReportWeek,
  type TrackDay,
  WeeklyEditStatus,
  type WeeklyMaintainVM,
  WeeklyNamespace,
} from '@/api/projects/weeklyRecords';
import { type PeriodQuery, weeklyReportService } from '@/api/projects/weeklyServices';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { ModelState } from '@/framework/models';
import { getWeeklyConfig, type WeeklyConfigState } from '@/shared/weeklyConfig';
import { getCurrentDate } from '../periods';

export interface WeeklyAddState extends WeeklyConfigState {
  getCurrentDate?: ReportWeek[];
  /** The period that is shown. */
  period?: ReportWeek;
  ChoseWeekData?: WeeklyMaintainVM;
  /** It has been submitted: it can only be read. */
  isEdit?: boolean;
  /** What was planned for this period, what was done, and what is planned for the next one. */
  lastweek?: string;
  thisweek?: string;
  nextweek?: string;
  /** The days on which something was done about projects. */
  TrackList?: TrackDay[];
  tab?: string;
}

const { ISEDIT, NOEDIT } = WeeklyEditStatus;

/** The report as it came, with what was written. Once submitted it says itself which period it is for. */
function reportOf(state: ModelState<WeeklyAddState>, Status: WeeklyEditStatus): WeeklyMaintainVM {
  const held = state.get('ChoseWeekData')!;
  const { StartDate, EndDate, WeekNumber } = state.get('period')!;
  const isFinal = Status === ISEDIT;
  return {
    ...held,
    ProjectWeekly: {
      ...(isFinal && { StartDate, EndDate }),
      ...held.ProjectWeekly,
      CurrentWeekSummary: state.get('thisweek'),
      NextWeekSummary: state.get('nextweek'),
      Status,
    },
    TrackList: state.get('TrackList')!.map(day => (isFinal ? { Week: WeekNumber, ...day } : day)),
  };
}

/** The report that is being written. */
export const weeklyAdd = defineModel<WeeklyAddState>(WeeklyNamespace.WeeklyAdd)({
  getWeeklyConfig,

  /** Here it asks whether the user belongs to the leasing staff. */
  IsMerchantsStaff: load('isMerchantsStaff', async () => !!(await rentalProjectService.isMerchantsStaff())),

  getCurrentDate,

  getChoseWeeklyHomeData: load(
    ['ChoseWeekData', 'isEdit', 'lastweek', 'thisweek', 'nextweek', 'TrackList'],
    async ({ data }: { data: PeriodQuery }) => {
      const report = await weeklyReportService.getWeeklyMaintainVM(data);
      const { Status, CurrentWeekSummary, NextWeekSummary } = report.ProjectWeekly;
      const isThere = Status === ISEDIT || Status === NOEDIT;
      return {
        ChoseWeekData: report,
        isEdit: Status === ISEDIT,
        lastweek: report.PrevProjectWeekly?.NextWeekSummary,
        thisweek: isThere ? CurrentWeekSummary : '',
        nextweek: isThere ? NextWeekSummary : '',
        TrackList: (report.TrackList ?? []).filter(({ ProjectTrackList }) => ProjectTrackList?.length),
      };
    },
  ),

  addWeeklyData: (_: {}, { call, getState }): Promise<unknown> =>
    call(() => weeklyReportService.post(reportOf(getState(), ISEDIT))),

  scratchWeeklyData: (_: {}, { call, getState }): Promise<unknown> =>
    call(() => weeklyReportService.post(reportOf(getState(), NOEDIT))),

  /** After a lost answer: a report that was only kept is changed by the next try. */
  findSubmitted: async (
    { data }: { data: PeriodQuery },
    { call, getState, put },
  ): Promise<true | undefined> => {
    const { ProjectWeekly } = await call(() => weeklyReportService.getWeeklyMaintainVM(data));
    if (ProjectWeekly.Status === ISEDIT) return true;
    const held = getState().get('ChoseWeekData')!;
    void put(weeklyAdd.input({ ChoseWeekData: { ...held, ProjectWeekly } }));
    return undefined;
  },
});
