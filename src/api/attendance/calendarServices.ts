// No page uses this.
import { getSingleton } from '@/framework/getSingleton';
import { HttpService, type Id, recordAction } from '@/framework/http/HttpService';

interface CalendarChange {
  Calendar: { ID: Id };
}

/** Appointments of the office. */
class CalendarService extends HttpService {
  constructor() {
    super('Calendar/Index');
  }

  /**
   * The arrows below read `this.ask` only when they are called, so their order doesn't matter.
   * Without `params` the request carries an undefined query, as for the two tag lists.
   */
  private ask = (action: string, params?: object) => this.httpGet(action, { params });

  /**
   * Goes past `ask` to give the answer a type: this is the one list here declared as an array.
   */
  getSchedule = (params: object) => this.httpGet<unknown[]>('GetConCreteCalendars', { params });
  getAllSchedule = (params: object) => this.ask('GetAllCalendars', params);
  /**
   * Same action as `getAllSchedule`. Nothing here limits the answer to a month; the caller's
   * parameters must do that.
   */
  getOneMouthSchedule = (params: object) => this.ask('GetAllCalendars', params);
  cancelCalendar = (ID: Id) => this.ask('CancelCalendar', { ID });
  getLeadUsers = (params: object) => this.ask('GetLeadUsers', params);
  getLeadUsersSchedule = (params: object) => this.ask('GetAppLeadCalendars', params);
  /**
   * Same action as `getLeadUsersSchedule`, so one person or several is again a matter of the
   * parameters.
   */
  getLeadUserSchedule = (params: object) => this.ask('GetAppLeadCalendars', params);
  getMyHistoryAddress = (params: object) => this.ask('GetMyHistoryAddr', params);
  saveSchedule = (body: object) => this.httpPost('Post', body);
  /**
   * The ID is taken from the body and also becomes part of the action: `{ Calendar: { ID: 5 } }`
   * calls `recordAction('Put', 5)`. A change without `Calendar` would throw before any request
   * goes out.
   */
  modifierSchedule = (body: CalendarChange) => this.httpPut(recordAction('Put', body.Calendar.ID), body);
  getScheduleRemindTags = () => this.ask('GetRemindTags');
  getScheduleRepeatTags = () => this.ask('GetRepeatTags');
  getScheduleGetMyDept = (params: object) => this.ask('GetMyDept', params);
  getHaveCalendarDays = (params: object) => this.ask('GetHaveCalendarDays', params);
  CalendarJoinConfirm = (body: object) => this.httpPost('CalendarJoinConfirm', body);
}

class MeetingRoomService extends HttpService {
  constructor() {
    super('MeetingRoom/Index');
  }

  /**
   * Unlike the helper in `CalendarService`, this one requires parameters.
   */
  private ask = (action: string, params: object) => this.httpGet(action, { params });

  getRoomDetailByID = (params: object) => this.ask('Get', params);
  getResource = (params: object) => this.ask('GetProjects', params);
  getRoomStatistics = (params: object) => this.ask('GetRoomStatistics', params);
  /**
   * Sends exactly what `getRoomStatistics` sends; a change to the action has to be made in both.
   */
  getGetRoomStatistics = (params: object) => this.ask('GetRoomStatistics', params);
  getProjectStatistics = (params: object) => this.ask('GetProjectStatistics', params);
  getMeetingRoomStatus = (params: object) => this.ask('GetMeetingRoomStatus', params);
}

class OrganizationDeptService extends HttpService {
  constructor() {
    super('Organization/Dept');
  }

  /**
   * The parameters go out as the query just as they are given.
   */
  getSmartTree = (params: object) => this.httpGet('GetSmartTree', { params });
}

export const calendarService = getSingleton(CalendarService);
export const meetingRoomService = getSingleton(MeetingRoomService);
export const organizationDeptService = getSingleton(OrganizationDeptService);
