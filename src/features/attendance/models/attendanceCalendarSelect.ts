// No page uses this; clocking in runs on `attendanceH5.ts`.
import { calendarService } from '@/api/attendance/calendarServices';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { failureText } from '@/framework/toastError';
import { formatToday } from '@/framework/utils/dates';
import { OaAttendanceNamespace } from './namespaces';

const loadSchedules = load('schedules', (_: object) =>
  calendarService.getSchedule({ Flag: 2, ConCreteDate: formatToday(), IsCancel: false }),
);

/** Today's appointments, to choose one from. */
export const attendanceCalendarSelect = defineModel<{ schedules?: unknown[] }>(
  OaAttendanceNamespace.attendanceCalendarSelect,
)({
  initPage: (_, { put }) => {
    put(attendanceCalendarSelect.init());
    put(attendanceCalendarSelect.getSchedules());
  },

  /** `fail` learns why they could not be loaded. */
  getSchedules: ({ fail }: { fail?: (message: string) => void }, tools) =>
    loadSchedules({}, tools).catch(failure => fail?.(failureText(failure))),
});
