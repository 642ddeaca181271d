// No page uses this; clocking in runs on `attendanceH5.ts`.
import type { AttendanceMonth } from '@/api/attendance/records';
import { oaAttendanceService, oaAttendanceSettingService, oaConfigService } from '@/api/attendance/services';
import { user } from '@/features/account/models/user';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { formatDateTime, formatToday } from '@/framework/utils/dates';
import { type CalendarMark, findDayDetail, toCalendarMarks } from './monthMarks';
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

interface AttendanceState extends OaClockState {
  myRecord: unknown[];
  monthRecord?: AttendanceMonth | unknown[];
  outRecord: unknown[];
  /** The chosen section. */
  index: number;
  date: string;
  currentTime: string;
  currentUser?: object;
  record?: unknown;
  isHaveRecord: boolean;
  hasDaysData?: CalendarMark[];
  marked: unknown[];
  weeks: number;
  isOpen: boolean;
  isShow: boolean;
  isShowException: boolean;
  openImg: boolean;
  /** There is no setting for this position. */
  isGetSetting: boolean;
  OAConfig?: unknown;
  attendance?: object;
}

/** A calendar on the screen that shows the marks. */
interface MarkedCalendar {
  settings: { marked: CalendarMark[] };
  redraw(): void;
}

/**
 * `errorCall` and `fail` serve the same purpose: both are handed to `covered` as the function to
 * tell. An action has to use the name that its effect reads.
 */
interface Asked {
  errorCall?: Tell;
}

/**
 * `callback` runs only after the server has answered; a failed call does not reach it.
 */
interface Told<R = unknown> {
  callback?: (answer: R) => void;
  fail?: Tell;
}

/** The office's clock: where the phone is decides on the place of work. */
export const attendance = defineModel<AttendanceState>(OaAttendanceNamespace.attendance, {
  myRecord: [],
  monthRecord: [],
  outRecord: [],
  index: 1,
  date: formatToday(),
  isHaveRecord: true,
  marked: [],
  currentTime: formatDateTime(new Date()),
  Latitude: 0,
  Longitude: 0,
  Address: '',
  currentaddress: '',
  DeviceID: '',
  isOpen: false,
  weeks: 6,
  isLocation: true,
  isShow: false,
  isShowException: false,
  openImg: false,
  isGetSetting: false,
})({
  ...positionEffects,

  // Starts everything without waiting. `getData` is missing from the list because
  // `getUserLocation` starts it once there is a position. The caller's `errorCall` goes along to
  // the user and the position, but not to the configuration.
  initPage: async ({ data }: { data: Asked }, { put }) => {
    put(attendance.getCurrentUser(undefined, data));
    put(attendance.getUserLocation(undefined, data));
    put(attendance.GetOACongig());
    // Drops the record that was shown; `getRecord` fills it again if the chosen day has one.
    put(attendance.input({ index: 1, record: undefined }));
  },

  getUserLocation: ({ errorCall }: Asked, tools) =>
    covered(tools, errorCall, async () => {
      const position = await tools.call(readPosition);
      // Without a position the loading ends here, and `isLocation` stays as it was.
      if (!position) return;
      // The position has to be in the state before `getData` starts, since that reads it from
      // there and not from its arguments.
      tools.put(attendance.input({ ...position, isLocation: false }));
      tools.put(attendance.getData(undefined, { errorCall }));
    }),

  /** What is known about the day, the month and the place. */
  getData: ({ errorCall }: Asked, { put, getState }) => {
    // One snapshot serves the requests below, so the setting and the address are asked for the
    // same position; a missing coordinate becomes 0. None of them is awaited, so a slow one does
    // not hold up the others, and each writes its own fields.
    const state = getState().toObject();
    const { Latitude = 0, Longitude = 0, date } = state;
    put(attendance.input({ attendance: state }));
    put(attendance.getAttenceSetting({ latitude: Latitude, longitude: Longitude }, { errorCall }));
    put(attendance.getAddress({ lat: Latitude, lng: Longitude }, { errorCall }));
    put(attendance.getMyWorkRecord(undefined, { errorCall }));
    put(attendance.getAttenceMonths(undefined, { date, errorCall }));
    put(attendance.getMyOutWorkRecord(undefined, { errorCall }));
  },

  getAttenceSetting: (
    { data, errorCall }: Asked & { data: { latitude: number; longitude: number } },
    tools,
  ) =>
    covered(tools, errorCall, async () => {
      const setting = await tools.call(oaAttendanceSettingService.getSettingByUser, data);
      // An empty answer gives false here and turns `isGetSetting` on.
      const isShowException = !!setting?.IsShowExpception;
      tools.put(attendance.input({ setting, isShowException, isGetSetting: !setting }));
    }),

  getMyWorkRecord: ({ errorCall }: Asked, tools) =>
    covered(tools, errorCall, async () => {
      const myRecord = (await tools.call(oaAttendanceService.getMyWorkRecord)) ?? [];
      tools.put(attendance.input({ myRecord }));
    }),

  getMyOutWorkRecord: ({ errorCall }: Asked, tools) =>
    covered(tools, errorCall, async () => {
      const outRecord = (await tools.call(oaAttendanceService.getMyOutWorkRecord)) ?? [];
      tools.put(attendance.input({ outRecord }));
    }),

  GetOACongig: ({ fail }: Told, tools) =>
    covered(tools, fail, async () => {
      tools.put(attendance.input({ OAConfig: await tools.call(() => oaConfigService.GetOAConfig()) }));
    }),

  // Loads the month for `date`, turns its days into marks and goes on to the record of that day.
  // `inst` is optional: a calendar passed there gets the marks directly, besides the state.
  getAttenceMonths: ({ date, inst, errorCall }: Asked & { date: string; inst?: MarkedCalendar }, tools) =>
    covered(tools, errorCall, async () => {
      const monthRecord = await tools.call(oaAttendanceService.getAttenceMonths, date);
      const hasDaysData = toCalendarMarks(monthRecord?.Details ?? []);
      if (inst) {
        // The marks have to be in the settings before `redraw`, so that the calendar draws the new
        // ones.
        inst.settings.marked = hasDaysData;
        inst.redraw();
      }
      tools.put(attendance.input({ hasDaysData, monthRecord }));
      // A day without an entry, or with an entry that has no `RecordID`, asks for nothing, and
      // `record` is left alone.
      const { RecordID } = findDayDetail(monthRecord?.Details, date) ?? {};
      if (RecordID) tools.put(attendance.getRecord(RecordID));
    }),

  getRecord: ({ data, fail }: Told & { data: Id }, tools) =>
    covered(tools, fail, async () => {
      try {
        // Called on the service inside an arrow, so that `this` is the service whatever kind of
        // method it is; `attence` does the same with `post`.
        tools.put(attendance.input({ record: await tools.call(() => oaAttendanceService.get(data)) }));
      } finally {
        // Also set when the request fails, so the flag says that the lookup has ended, not that it
        // found a record.
        tools.put(attendance.input({ isHaveRecord: true }));
      }
    }),

  getCurrentUser: ({ errorCall }: Asked, tools) =>
    covered(tools, errorCall, async () => {
      // Awaited, unlike the other `put` calls here, because the next line reads from the user
      // model what this one loads. Without the wait `currentUser` could be an earlier state.
      await tools.put(user.getCurrentUser());
      tools.put(attendance.input({ currentUser: tools.select(user.state).toJS() }));
    }),

  /** Clocks in or out. */
  attence: (
    {
      remark = '',
      settingDistance,
      currentaddress,
      callback,
      fail,
    }: Told & { remark?: string; settingDistance?: boolean; currentaddress?: string },
    tools,
  ) =>
    covered(tools, fail, async () => {
      const state = tools.getState().toObject();
      // With `settingDistance` the address of the setting counts. Otherwise it is the one the
      // caller passes, and the one in the state if none is passed; an empty string counts as
      // passed.
      const Address = settingDistance ? state.setting?.Address : (currentaddress ?? state.Address);
      const body = { ...clockBody(state), Remark: remark, Address };
      const answer = await tools.call(() => oaAttendanceService.post(body));
      // Loads the day, the month and the lists again so that they include the new clock. It is not
      // awaited, so `callback` may run before the fresh data is there, and its failures are not
      // told to `fail`.
      tools.put(attendance.getData());
      callback?.(answer);
    }),

  /** Changes a clock that there is. */
  updateAttence: ({ id, callback, fail }: Told & { id: Id }, tools) =>
    covered(tools, fail, async () => {
      const state = tools.getState().toObject();
      // The caller cannot pass an address here: `clockAddress` works it out from the state alone.
      const body = { ...clockBody(state), Address: clockAddress(state) };
      const answer = await tools.call(oaAttendanceService.putAttence, id, body);
      tools.put(attendance.getData());
      callback?.(answer);
    }),

  /** Enters the end of a day that has none. */
  updateExceptionAttence: ({ workDate, callback, fail }: Told & { workDate: string }, tools) =>
    covered(tools, fail, async () => {
      const state = tools.getState().toObject();
      // Without a setting, or without a `RecordID` in it, the ID is 0. The same ID goes out as the
      // first argument and inside the body.
      const ID = state.setting?.RecordID ?? 0;
      // The fields after the spread win over those of the same name from `clockBody`, so the entry
      // is made for `workDate`, whatever day the body would give.
      const body = { ...clockBody(state), ID, WorkType: 2, Address: clockAddress(state), WorkDate: workDate };
      const answer = await tools.call(oaAttendanceService.putExceptionAttence, ID, body);
      tools.put(attendance.getData());
      callback?.(answer);
    }),
});
