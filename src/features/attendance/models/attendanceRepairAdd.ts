/*
 * Sends a repair of a missed clock and can look it up again when the answer was lost. The class
 * set of the chosen group has to be in the state before `clock` runs, since `postClock` rejects
 * without it. `find` needs no class set and works from the form alone.
 */
import { type AttendanceRecord, type ClockForm, WorkType } from '@/api/attendance/records';
import { attendanceService } from '@/api/attendance/services';
import { defineModel } from '@/framework/defineModel';
import { requireDone } from '@/framework/http/failures';
import { currentUser } from '@/shared/currentUser';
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
    // A repair is entered with the coordinates of the group's place of work, not with those of the
    // phone.
    const answer = await call(postClock, {
      classSet,
      position: { Longitude: classSet?.Longitude, Latitude: classSet?.Latitude },
      WorkType: form.IsOnReissue ? WorkType.OnWork : WorkType.OffWork,
      form,
    });
    // The answer is checked before its ID is handed on as that of a new record.
    requireDone(answer);
    return answer.RecordID;
  },

  /** After a lost answer: nobody enters the same clock twice a day. */
  find: async ({ data: form }: { data: ClockForm }, { call }): Promise<number | undefined> => {
    const { WorkDate, Inputer, GroupName, IsOnReissue = false } = form;
    const { Items } = await call(attendanceService.getPagedExt, {
      WorkDate,
      IsReissue: true,
      UserID: currentUser.id,
      PageSize: 50,
    });
    // A repair for leaving work carries no `IsOnReissue`, so a missing flag and false count as the
    // same on both sides.
    const isSame = (record: AttendanceRecord) =>
      record.Inputer === Inputer && record.GroupName === GroupName && !!record.IsOnReissue === IsOnReissue;
    return Items.find(isSame)?.ID;
  },
});
