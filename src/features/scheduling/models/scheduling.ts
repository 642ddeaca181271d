import type { ClassSet, SheduleChange, SheduleGroupAccount, SheduleRecord } from '@/api/scheduling/records';
import { classSetService, sheduleSetService } from '@/api/scheduling/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { stepDate } from '@/framework/utils/dateSteps';
import { formatDate, formatToday } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { mergeRows, type ShiftDay, toShiftDays } from '../calendarEntries';
import { SchedulingNamespace } from './namespaces';

export type AccountOption = SheduleGroupAccount & { label: string; value: number };

export interface SchedulingState {
  /** The month on show, 1 to 12. */
  year: number;
  month: number;
  /** "yyyy-MM-dd". */
  selectDate: string;
  /** The employee on show. */
  UserID?: number;
  accounts?: AccountOption[];
  /** The shifts that there are, the day off last. */
  classes?: ClassSet[];
  records?: ShiftDay[];
}

export const dayOff: ClassSet = { ID: 0, ClassName: '休息' };

/** The shift of the selected day, as long as it belongs to the employee on show. */
export const classRecordOf = ({
  records,
  selectDate,
}: Pick<SchedulingState, 'records' | 'selectDate'>): SheduleRecord | undefined =>
  records?.find(({ date }) => date === selectDate)?.schedule;

const thisMonth = () => {
  const today = new Date();
  return { year: today.getFullYear(), month: today.getMonth() + 1, selectDate: formatToday() };
};

export const scheduling = defineModel<SchedulingState>(
  SchedulingNamespace.scheduling,
  thisMonth(),
)({
  initPage: (_, { put, getState }) => {
    const showFirst = ([first]: AccountOption[]) => {
      if (first && !getState().get('UserID')) put(scheduling.showMonth({ UserID: first.value }));
    };
    put(scheduling.input(thisMonth()));
    put(scheduling.getClasses());
    // The employees may come with a later attempt only.
    put(scheduling.getAccounts(undefined, { callback: showFirst }));
  },

  getAccounts: load('accounts', async (): Promise<AccountOption[]> => {
    const { Items = [] } = await sheduleSetService.GetSheduleGroupAccountPaged({ PageSize: 999 });
    return Items.map(account => ({
      ...account,
      label: joinNonEmpty([account.RealName, account.GroupName], '-'),
      value: account.AccountID,
    }));
  }),

  getClasses: load('classes', async () => {
    const { Items = [] } = await classSetService.getPaged({ PageSize: 99 });
    return [...Items, dayOff];
  }),

  /** Shows another employee, month or day; whose shifts are not there yet are asked for. */
  showMonth: ({ data = {} }: { data?: Partial<SchedulingState> }, { put, getState }) => {
    put(scheduling.input(data));
    const UserID = getState().get('UserID');
    if (UserID) put(scheduling.getClassRecords(UserID));
  },

  /**
   * The month on show, with the days of its neighbours on the same board. What is held of this employee stays until
   * the answer; nothing of another one does.
   */
  getClassRecords: load('records', async ({ data: UserID }: { data: number }, { getState }) => {
    const [year, month] = [getState().get('year'), getState().get('month')];
    const { Items } = await sheduleSetService.GetSheduleRecordPaged({
      PageSize: 99,
      IsSchedule: true,
      UserID,
      StartDate: formatDate(stepDate(new Date(year, month - 1, 1), -40, 'day')),
      EndDate: formatDate(stepDate(new Date(year, month - 1, 28), 40, 'day')),
    });
    return toShiftDays(mergeRows(Items?.[0]?.List));
  }),

  /** The calendar shows what has become of it, also when the answer gets lost. */
  modifySheduleRecord: async ({ data }: { data: SheduleChange }, { call, put }) => {
    try {
      return await call(sheduleSetService.ModifySheduleRecord, data);
    } finally {
      put(scheduling.showMonth());
    }
  },
});
