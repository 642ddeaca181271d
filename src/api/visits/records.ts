/** The models of the visits to customers. */
export enum VisitNamespace {
  /** The calendar, the plans of a day, and the lists to visit and to audit. */
  interview = 'interview',
  /** A new plan. */
  interviewadd = 'interviewadd',
  /** A new contact person for it. */
  interviewaddcontact = 'interviewaddcontact',
  interviewregister = 'interviewregister',
  /** Changes a plan, or cancels it. */
  interviewregisterchange = 'interviewregisterchange',
  /** What visits have brought. */
  interviewdetails = 'interviewdetails',
  interviewplanAudit = 'interviewplanAudit',
}

/** The server sets it; the client only reads it. */
export enum VisitPlanStatus {
  Canceled = -999,
  Due = -4,
  CancelBack = -3,
  ChangeBack = -2,
  WillVisit = 1,
  ChangeWillAudit = 2,
  CancelWillAudit = 3,
  Finish = 999,
}

export enum VisitAuditResult {
  PassCancel = 4,
  PassChange = 3,
  FailCancel = -2,
  FailChange = -1,
}

/** How the calendar is looked at. */
export enum VisitButtonType {
  Calendar = 1,
  Enterprise = 2,
  Plan = 3,
}

export enum PlanChangeType {
  Change = 1,
  Cancel = 2,
}

export enum VisitHandleType {
  Join = 1,
  Quit = 2,
}

/** The thirty days up to today, or those from today on. */
export enum PlanMonthType {
  Last = 1,
  Next = 2,
}

/** Whom a plan leads to. */
export interface PlanContact {
  ID: number;
  ContactName: string;
  /** As it was offered when the plan was made. */
  Text?: string;
  Position?: string;
}

export interface VisitMember {
  ID: number;
  /** The user who comes along. */
  OperatorID: number;
}

export interface VisitPlan {
  ID: number;
  CustomerID: number;
  CustomerName?: string;
  ParkID?: number;
  ParkName?: string;
  PlanDate: string;
  /** The day of the week; Sunday is 0. */
  DayNumber?: number;
  Status: VisitPlanStatus;
  /** The user who asks has made it. */
  IsCreater?: boolean;
  CreateDeptName?: string;
  VisitMembers?: VisitMember[];
  Contact?: PlanContact;
}

export interface CalendarDay {
  Year: number;
  /** 1 to 12. */
  Month: number;
  Day: number;
  MyVisitPlans?: VisitPlan[];
  /** Those of everybody. */
  AllVisitPlans?: VisitPlan[];
}

/** What a visit has brought. */
export interface VisitRecord {
  VisitDate: string;
  DeptName?: string;
  Operator?: string;
  CustomerSituation?: string;
  CustomerSuggestion?: string;
  CustomerDemand?: string;
  /** The request whose form it was written in. */
  FlowProjectID: number;
}

/** A form for visits of one kind; the ID is that of its flow. */
export interface VisitTemplate {
  ID: number;
  Name: string;
}

export interface VisitFrequency {
  Value: number | string | null;
  Description: string;
}
