import type { RentalProjectStatus } from './records';

export enum WeeklyNamespace {
  weekly = 'weekly',
  WeeklyHome = 'WeeklyHome',
  WeeklyAdd = 'WeeklyAdd',
}

/** How often the firm reports. The server sends it as text. */
export enum WeeklyType {
  Week = '1',
  HalfMonth = '2',
  Month = '3',
}

/** Where a report stands. Any other value: there is none yet. */
export enum WeeklyEditStatus {
  /** Submitted: it can only be read. */
  ISEDIT = 1,
  /** Kept for later. */
  NOEDIT = 0,
}

export enum WeeklySubmitStatus {
  NOTSUBMIT = -1,
  TEMPORARYSTORAGE = 0,
  ISSUBMIT = 1,
}

/** The tabs of the page on which a report is written. */
export enum WeeklyTab {
  Write = '1',
  TrackList = '2',
}

export interface ProjectWeekly {
  ID?: number;
  Status?: WeeklyEditStatus;
  CurrentWeekSummary?: string;
  NextWeekSummary?: string;
  Operator?: string;
  StartDate?: string;
  EndDate?: string;
  [more: string]: unknown;
}

/** What happened to projects on one day. */
export interface TrackDay {
  DayName: string;
  Year: number;
  Month: number;
  Day: number;
  Week?: number;
  ProjectTrackList?: {
    ProjectName: string;
    Tracker?: string;
    InputTime?: string;
    TrackMethod?: string;
    BeforProjectStatus?: RentalProjectStatus;
    AfterProjectStatus?: RentalProjectStatus;
    Content?: string;
  }[];
}

export interface WeeklyMaintainVM {
  ProjectWeekly: ProjectWeekly;
  /** The report before it, by the same person. */
  PrevProjectWeekly?: ProjectWeekly;
  TrackList?: TrackDay[];
}

/** A period that reports are written for. */
export interface ReportWeek {
  WeekNumber: number;
  Year: number;
  Month: number;
  StartDate: string;
  EndDate: string;
}

export interface Reporter {
  /** Of the report, where there is one. */
  ID: number;
  Operator: string;
  /** "default" where there is none. */
  AvatorSrc?: string;
}

export interface ReportersOfPeriod {
  WeekNumber?: number;
  IsCurrentWeek?: boolean;
  SubmitProjectWeeklyList?: Reporter[];
  UnSubmitProjectWeeklyList?: Reporter[];
}

export interface MonthPeriod {
  WeekNumber: number;
  IsCurrentWeek?: boolean;
  StartDate: string;
  EndDate: string;
  SubmitStatus: WeeklySubmitStatus;
  /** What the manager sees of the others. */
  CustomWeek?: { WeekData?: ReportersOfPeriod[] };
}

export interface MonthWeekData {
  MonthData?: MonthPeriod[];
}
