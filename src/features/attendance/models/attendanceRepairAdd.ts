import { type ClockForm, WorkType } from '@/api/attendance/records';
import { defineModel } from '@/framework/defineModel';
import { type ClassSetState, getClassSet, postClock } from './clock';
import { AttendanceNamespace } from './namespaces';

export interface AttendanceRepairAddState extends ClassSetState {
  isLoading?: boolean;
}

export const attendanceRepairAdd = defineModel<AttendanceRepairAddState>(
  AttendanceNamespace.attendanceRepairAdd,
  { isLoading: false },
)({
  getClassSet,

  clock: async ({ data: form }: { data: ClockForm }, { call, getState }) => {
    const classSet = getState().get('classSet');
    const { RecordID } = await call(postClock, {
      classSet,
      position: { Longitude: classSet?.Longitude, Latitude: classSet?.Latitude },
      WorkType: form.IsOnReissue ? WorkType.OnWork : WorkType.OffWork,
      form,
    });
    return RecordID;
  },
});
