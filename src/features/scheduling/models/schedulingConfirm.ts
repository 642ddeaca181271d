/*
 * Loads a set of shifts that waits for a decision, together with the people in it, and sends the
 * decision. getDetail comes first, because the query of getShedule is made of the period, the
 * group and the ID in its answer.
 */
import type { PersonalShedule, SheduleDecision, SheduleSet } from '@/api/scheduling/records';
import { sheduleSetService } from '@/api/scheduling/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { formatDate } from '@/framework/utils/dates';
import { type ShiftDay, toShiftDays } from '../calendarEntries';
import { SchedulingNamespace } from './namespaces';

/**
 * Serves the picker by label and value, and the calendar by datas.
 */
export type SheduleOption = PersonalShedule & { label: string; value: number; datas: ShiftDay[] };

export interface SchedulingConfirmState {
  detail?: SheduleSet;
  shedules?: SheduleOption[];
  /** The employee on show; the first one until another is chosen. */
  curShedule?: SheduleOption;
}

export const schedulingConfirm = defineModel<SchedulingConfirmState>(SchedulingNamespace.schedulingConfirm)({
  getDetail: load('detail', async ({ data }: { data: Id }, { call, put }) => {
    const detail = await call(sheduleSetService.getSheduleSet, data);
    const { ID: SheduleSetID, GroupID, StartDate, EndDate } = detail;
    // Not awaited, so the detail does not wait for the people's shifts, and their failure is not
    // the detail's.
    put(
      schedulingConfirm.getShedule({
        StartDate: formatDate(StartDate),
        EndDate: formatDate(EndDate),
        SheduleSetID,
        GroupID,
      }),
    );
    return detail;
  }),

  getShedule: load('shedules', async ({ data }: { data: PagedQuery }): Promise<SheduleOption[]> => {
    // The query is spread last, so a PageSize in it would replace the 99.
    const { Items = [] } = await sheduleSetService.getSheduleRecordDetailPaged({ PageSize: 99, ...data });
    return Items.map(shedule => ({
      ...shedule,
      label: shedule.RealName,
      value: shedule.AccountID,
      datas: toShiftDays(shedule.RecordList),
    }));
  }),

  // Leaves the state as it is; nothing is loaded again from here.
  audit: ({ data }: { data: SheduleDecision }, { call }) => call(sheduleSetService.audit, data),
});
