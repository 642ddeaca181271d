import type { AttendanceClassSet, ClassSetQuery, ClockForm, WorkType } from '@/api/attendance/records';
import { attendanceService, attendanceSettingService } from '@/api/attendance/services';
import { load } from '@/framework/load';
import { currentDeviceType } from '../currentDeviceType';

export interface ClassSetState {
  /** Of the group that is chosen now; there is none until it has been found. */
  classSet?: AttendanceClassSet;
}

/** The shifts of a group. They go when another group or position is asked for: nobody clocks in with the place of another group. */
export const getClassSet = load('classSet', ({ data }: { data: ClassSetQuery }) =>
  attendanceSettingService.getClassSet(data),
);

interface Clock {
  classSet?: AttendanceClassSet;
  position: { Longitude?: number; Latitude?: number };
  WorkType: WorkType;
  form: ClockForm;
}

/** Enters a clock, and answers its record. */
export function postClock({ classSet, position, WorkType, form }: Clock): Promise<{ RecordID: number }> {
  if (!classSet) return Promise.reject({ errmsg: '没有找到考勤班组的考勤点，请重新选择班组' });
  const { ID: SettingID, Address } = classSet;
  const body = { DeviceType: currentDeviceType(), SettingID, Address, ...position, WorkType, ...form };
  return attendanceService.post(body);
}
