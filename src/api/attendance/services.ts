/*
 * Reads and enters clocks and the settings they are checked against, for two kinds of attendance.
 * Both kinds talk to the same two controllers, `Attence/Index` and `Attence/Setting`, but through
 * separate classes, because they use different actions and expect different answers. A setting is
 * looked up by position, and a clock is then posted or changed through the service of the same
 * kind.
 */
import { getSingleton } from '@/framework/getSingleton';
import {
  HttpService,
  type Id,
  type PagedQuery,
  type PagedResult,
  recordAction,
} from '@/framework/http/HttpService';
import type {
  AttendanceClassSet,
  AttendanceMonth,
  AttendanceRecord,
  AttendanceSetting,
  ClassSetQuery,
} from './records';

class AttendanceService extends HttpService<AttendanceRecord> {
  constructor() {
    super('Attence/Index');
  }

  /** Enters a clock. */
  override post(body: object): Promise<{ RecordID: number }> {
    // The new record's ID comes back as `RecordID`, while `OaAttendanceService` expects `ID` from
    // the same action.
    return this.httpPost('Post', body);
  }

  getPagedExt(params: PagedQuery): Promise<PagedResult<AttendanceRecord>> {
    return this.httpGetPage('GetPagedExt', { params });
  }
}

class AttendanceSettingService extends HttpService {
  constructor() {
    super('Attence/Setting');
  }

  /**
   * Every field of the query is optional, so the type also accepts a lookup without a position.
   */
  getClassSet(params: ClassSetQuery): Promise<AttendanceClassSet> {
    return this.httpGet('GetClassSet', { params });
  }
}

class OaAttendanceService extends HttpService {
  constructor() {
    super('Attence/Index');
  }

  override post(body: object): Promise<{ ID: number }> {
    return this.httpPost('Post', body);
  }

  getMyWorkRecord(): Promise<unknown[]> {
    return this.httpGetList('GetMyWorkRecord');
  }

  getMyOutWorkRecord(): Promise<unknown[]> {
    return this.httpGetList('GetMyOutWorkRecord');
  }

  /**
   * The month is chosen by a date given as text, which is passed on without any check of its
   * format.
   */
  getAttenceMonths(date: string): Promise<AttendanceMonth> {
    return this.httpGet('GetAttenceMonths', { params: { date } });
  }

  /**
   * The record's ID goes into the action and the changes into the body. The server's action is
   * spelled `PutAttendance`, unlike the method.
   */
  putAttence(id: Id, body: object): Promise<unknown> {
    return this.httpPut(recordAction('PutAttendance', id), body);
  }

  putExceptionAttence(id: Id, body: object): Promise<unknown> {
    return this.httpPut(recordAction('PutExceptionAttendance', id), body);
  }
}

class OaAttendanceSettingService extends HttpService {
  constructor() {
    super('Attence/Setting');
  }

  /**
   * May answer undefined when no setting is found, so callers must check before they read `ID` or
   * `Distance`.
   */
  getSettingByUser(params: { latitude: number; longitude: number }): Promise<AttendanceSetting | undefined> {
    return this.httpGet('GetSettingByUser', { params });
  }

  /** The address of a position. */
  getAddress(params: { lat: number; lng: number }): Promise<string> {
    // Expects `lat` and `lng`, not the `latitude` and `longitude` of `getSettingByUser`. The keys
    // are sent as they stand, so one object can't serve both calls.
    return this.httpGet('GetAddress', { params });
  }
}

class OaConfigService extends HttpService {
  constructor() {
    super('OA/Config');
  }

  GetOAConfig(params?: object): Promise<unknown> {
    return this.httpGet('GetOAConfig', { params });
  }
}

export const attendanceService = getSingleton(AttendanceService);
export const attendanceSettingService = getSingleton(AttendanceSettingService);
export const oaAttendanceService = getSingleton(OaAttendanceService);
export const oaAttendanceSettingService = getSingleton(OaAttendanceSettingService);
export const oaConfigService = getSingleton(OaConfigService);
