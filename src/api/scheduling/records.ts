/** Somebody whose shifts are planned. */
export interface SheduleGroupAccount {
  AccountID: number;
  RealName: string;
  GroupName: string;
}

/** A shift. */
export interface ClassSet {
  /** 0 is a day off. */
  ID: number;
  ClassName: string;
  OnWorkTime?: string;
  OffWorkTime?: string;
  Color?: string;
}

/** One person on one day. */
export interface SheduleRecord {
  ID: number;
  DutyDate: string;
  /** 0 on a day off. */
  ClassID: number;
  /** Absent on a day without a shift. */
  ClassName?: string;
  ClassSet?: ClassSet;
  RealName: string;
}

export interface SheduleLog {
  InputTime: string;
  Inputer: string;
  OperateType: string;
  OperateContent?: string;
}

/** What a group works in a period. */
export interface SheduleSet {
  ID: number;
  GroupID: number;
  StartDate: string;
  EndDate: string;
  CanAudit?: boolean;
  Logs?: SheduleLog[];
}

export interface PersonalShedule {
  AccountID: number;
  RealName: string;
  RecordList?: SheduleRecord[];
}

export interface SheduleChange {
  ID: number;
  ClassID: number;
  ClassName: string;
  Remark?: string;
}

export interface SheduleDecision {
  ID: number;
  /** A `ReviewResult`. */
  AuditStatus: number;
  Reason?: string;
}
