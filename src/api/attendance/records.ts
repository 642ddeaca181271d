export enum WorkType {
  OnWork = 1,
  OffWork = 2,
  OutWork = 3,
}

export enum DeviceType {
  unknow = 0,
  iphone = 1,
  ipad = 2,
  android = 3,
  androidipad = 4,
}

/** Where and when a group works, as the server finds it for a position. */
export interface AttendanceClassSet {
  ID: number;
  Address: string;
  Longitude: number;
  Latitude: number;
  /** How far away one may clock in, and how far away the phone is. */
  NormalScope: number;
  Distance: number;
  /** Today's clock at the beginning of work exists. */
  IsOnWork?: boolean;
  OnWorkTime: string;
  OffWorkTime: string;
  TodayOnWorkTime?: string;
  TodayOffWorkTime?: string;
}

export interface ClassSetQuery {
  /** The class group. */
  id?: number;
  /** The person. */
  name?: string;
  longitude?: number;
  latitude?: number;
}

/** What a person says about a clock, or about one that was missed. */
export interface ClockForm {
  WorkDate: string;
  Inputer: string;
  GroupName: string;
  GroupID: number;
  IsOnReissue?: true;
  IsOffReissue?: true;
  ReissueReason?: string;
  Remark?: string;
}

/** A clock that was missed and entered later. */
export interface AttendanceRecord {
  ID: number;
  WorkDate: string;
  GroupName: string;
  Inputer: string;
  /** The one at the beginning of work; else that at its end. */
  IsOnReissue?: boolean;
  ReissueReason: string;
  Remark?: string;
}

// ---- The office's own attendance ----

export enum AttendanceSection {
  DK = 1,
  KQJL = 2,
  ZJ = 3,
}

export enum AttendanceStatus {
  Unopened = 0,
  Normal = 1,
  OutWork = 2,
  Late = 4,
  Early = 5,
  Beyound = 7,
}

export interface AttendanceSetting {
  ID: number;
  IsOnWork?: boolean;
  Distance?: number;
  NormalScope?: number;
  Address?: string;
  /** Today's record, if there is one. */
  RecordID?: number;
  IsShowExpception?: boolean;
}

export interface AttendanceDay {
  Date: string;
  WorkStatus: number;
  RecordID?: number;
}

export interface AttendanceMonth {
  Details?: AttendanceDay[];
}
