import { calendarService } from '@/api/attendance/calendarServices';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { formatToday } from '@/framework/utils/dates';
import { OaAttendanceNamespace } from './namespaces';

/** Today's appointments, to choose one from. */
export const attendanceCalendarSelect = defineModel<{ schedules?: unknown[] }>(
  OaAttendanceNamespace.attendanceCalendarSelect,
)({
  initPage: (_, { put }) => {
    put(attendanceCalendarSelect.init());
    put(attendanceCalendarSelect.getSchedules());
  },

  getSchedules: load('schedules', () =>
    calendarService.getSchedule({ Flag: 2, ConCreteDate: formatToday(), IsCancel: false }),
  ),
});
