// No page uses this; clocking in runs on `attendanceH5.ts`.
import { WorkType } from '@/api/attendance/records';
import { oaAttendanceService, oaAttendanceSettingService } from '@/api/attendance/services';
import { defineModel } from '@/framework/defineModel';
import { OaAttendanceNamespace } from './namespaces';
import {
  clockAddress,
  clockBody,
  covered,
  type OaClockState,
  positionEffects,
  readPosition,
  type Tell,
} from './oaClock';

interface AttendanceOutState extends OaClockState {
  submiting: boolean;
  isOpen: boolean;
  /** The appointment that the person is out for. */
  schedule?: { ID: number; Title: string };
}

interface Told {
  fail?: Tell;
}

/** A clock away from the place of work. */
export const attendanceOut = defineModel<AttendanceOutState>(OaAttendanceNamespace.attendanceOut, {
  submiting: false,
  isOpen: false,
  Address: '',
  DeviceID: '',
})({
  ...positionEffects,

  // The first step clears what an earlier visit left in the state, so it has to come before the
  // location is asked for.
  initPage: (_, { put }) => {
    put(attendanceOut.init());
    put(attendanceOut.getUserLocation());
  },

  // Stores the position before `getData` runs, because `getData` takes no coordinates and reads
  // them from the state. When the shell gives no position, the two requests are still made with
  // whatever the state holds.
  getUserLocation: ({ fail }: Told, tools) =>
    covered(tools, fail, async () => {
      const position = await tools.call(readPosition);
      if (position) tools.put(attendanceOut.input(position));
      tools.put(attendanceOut.getData(undefined, { fail }));
      tools.put(attendanceOut.input({ isLocation: false }));
    }),

  getData: ({ fail }: Told, { put, getState }) => {
    // A coordinate that is not stored yet counts as 0, so both requests carry numbers.
    const [latitude, longitude] = [getState().get('Latitude') ?? 0, getState().get('Longitude') ?? 0];
    put(attendanceOut.getAttenceSetting({ latitude, longitude }, { fail }));
    // `getAddress` comes from `positionEffects` and takes its callback as `errorCall`, not as
    // `fail` like its neighbours.
    put(attendanceOut.getAddress({ lat: latitude, lng: longitude }, { errorCall: fail }));
  },

  getAttenceSetting: ({ data, fail }: Told & { data: { latitude: number; longitude: number } }, tools) =>
    covered(tools, fail, async () => {
      const setting = await tools.call(oaAttendanceSettingService.getSettingByUser, data);
      tools.put(attendanceOut.input({ setting }));
    }),

  attence: async ({ callback, fail }: Told & { callback?: (id: number) => void }, tools) => {
    tools.put(attendanceOut.input({ submiting: true }));
    // `covered` catches a failure and passes it to `fail`, so the line after it still runs and
    // `submiting` goes back to false.
    await covered(tools, fail, async () => {
      const state = tools.getState().toObject();
      // Without a chosen appointment both fields are sent as null.
      const { ID: CalendarID = null, Title: CalendarName = null } = state.schedule ?? {};
      // `WorkType` and `Address` must follow the spread: `clockBody` sets a `WorkType` for on or
      // off work, and `OutWork` has to replace it.
      const body = {
        ...clockBody(state),
        WorkType: WorkType.OutWork,
        Address: clockAddress(state),
        CalendarID,
        CalendarName,
      };
      // The callback runs only after the post has succeeded. If it throws, that is told through
      // `fail` as well, although the record has been entered.
      callback?.((await tools.call(() => oaAttendanceService.post(body))).ID);
    });
    tools.put(attendanceOut.input({ submiting: false }));
  },
});
