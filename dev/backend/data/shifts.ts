/*
 * Works out who is on which shift on a given day, without storing a roster. A day's number and the
 * person's ID pick a place in an eight-day rotation, and a change recorded under the same combined
 * ID takes precedence. The groups, shift times and the one forgotten clock-in stand beside it as
 * data.
 */
import type { AttendanceRecord } from '../../../src/api/attendance/records.ts';
import type { ClassSet, SheduleChange, SheduleRecord } from '../../../src/api/scheduling/records.ts';
import { formatDate, parseDate } from '../../../src/framework/utils/dates.ts';
import type { Person } from './people.ts';
import { inDays } from './times.ts';

export interface ClassGroup {
  ID: number;
  /** 2 for those that clock in. */
  Type: number;
  GroupName: string;
  DeptName: string;
}

/**
 * The default comes first in the spread, so a group's own `Type` wins: 35 keeps 1, the others get
 * 2.
 */
export const classGroups: ClassGroup[] = [
  { ID: 31, GroupName: '秩序维护一班', DeptName: '秩序维护部' },
  { ID: 32, GroupName: '工程维修一班', DeptName: '工程部' },
  { ID: 33, GroupName: '保洁一班', DeptName: '保洁部' },
  { ID: 34, GroupName: '客服前台', DeptName: '客服部' },
  { ID: 35, GroupName: '外包绿化班', DeptName: '', Type: 1 },
].map(group => ({ Type: 2, ...group }));

/**
 * The night shift ends before it begins by the clock, as it runs into the next morning. 64 isn't
 * in the rotation and is reached through a change.
 */
export const classes: ClassSet[] = [
  { ID: 61, ClassName: '早班', OnWorkTime: '07:30', OffWorkTime: '15:30', Color: '#ffe08a' },
  { ID: 62, ClassName: '中班', OnWorkTime: '15:30', OffWorkTime: '23:30', Color: '#bfe3c6' },
  { ID: 63, ClassName: '夜班', OnWorkTime: '23:30', OffWorkTime: '07:30', Color: '#3f4b73' },
  { ID: 64, ClassName: '行政班', OnWorkTime: '09:00', OffWorkTime: '18:00', Color: '#c9d7f5' },
];

const day = 86_400_000;
/**
 * 0 matches no shift and means a day off.
 */
const rotation = [61, 61, 62, 62, 63, 63, 0, 0];

/** What a person works on a day: two days of each shift, then two off, but for what has been changed. */
export function shiftOf(person: Person, date: string, changes: Map<number, SheduleChange>): SheduleRecord {
  // Rounding absorbs the hours by which local midnight differs from a full day since 1970.
  const number = Math.round(parseDate(date).getTime() / day);
  // Person 7 on day 20000 gets 720000. Changes are looked up by this ID, so whoever records one
  // must build it the same way.
  const ID = person.ID * 100_000 + number;
  // `??` lets a change to 0, a day off, stand. The person's ID shifts the start: on day 20000,
  // person 3 is at place 3 and works shift 62.
  const ClassID = changes.get(ID)?.ClassID ?? rotation[(number + person.ID) % rotation.length];
  const set = classes.find(entry => entry.ID === ClassID);
  return {
    ID,
    DutyDate: date,
    ClassID,
    ClassName: set?.ClassName ?? '休息',
    ClassSet: set,
    RealName: person.RealName,
  };
}

export function daysBetween(start: string, end: string): string[] {
  const [first, last] = [parseDate(start).getTime(), parseDate(end).getTime()];
  // Both ends count, so equal dates give one day. An end before the start gives an empty list.
  const count = Math.round((last - first) / day) + 1;
  // Noon keeps clear of the hours that summer time moves.
  return Array.from({ length: Math.max(0, count) }, (_, index) =>
    formatDate(new Date(first + index * day + day / 2)),
  );
}

/** A clock of today. */
export interface Clock {
  Inputer: string;
  GroupID: number;
  WorkDate: string;
  WorkType: number;
  time: string;
}

export type Repair = AttendanceRecord & { UserID?: number };

export const repairs = (people: Person[]): Repair[] => {
  const { ID, RealName } = people[0];
  return [
    {
      ID: 9001,
      WorkDate: inDays(-1),
      GroupName: '工程维修一班',
      Inputer: RealName,
      IsOnReissue: true,
      ReissueReason: '手机没电',
      UserID: ID,
    },
  ];
};
