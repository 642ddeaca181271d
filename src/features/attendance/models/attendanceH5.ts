import { type ClassSetQuery, type ClockForm, WorkType } from '@/api/attendance/records';
import { attendanceSettingService } from '@/api/attendance/services';
import type { GeoPosition } from '@/components/device';
import { defineModel } from '@/framework/defineModel';
import { type ClassSetState, getClassSet, postClock } from './clock';
import { AttendanceNamespace } from './namespaces';

export interface AttendanceH5State extends ClassSetState {
  isLoading?: boolean;
  /** Where the phone is; an empty record when that can't be told. */
  position?: GeoPosition;
}

export const attendanceH5 = defineModel<AttendanceH5State>(AttendanceNamespace.attendanceH5, {
  isLoading: false,
})({
  getClassSet,

  clock: ({ data: form }: { data: ClockForm }, { call, getState }) => {
    const classSet = getState().get('classSet');
    const { lng: Longitude, lat: Latitude } = getState().get('position') ?? {};
    return call(postClock, {
      classSet,
      position: { Longitude, Latitude },
      WorkType: classSet?.IsOnWork ? WorkType.OffWork : WorkType.OnWork,
      form,
    });
  },

  /** After a lost answer: whether that person has clocked in or out today. The page may show somebody else by now. */
  find: async ({ data, isOffWork }: { data: ClassSetQuery; isOffWork: boolean }, { call }) => {
    const { IsOnWork, TodayOffWorkTime } = await call(attendanceSettingService.getClassSet, data);
    return (isOffWork ? TodayOffWorkTime : IsOnWork) ? { RecordID: 0 } : undefined;
  },
});
