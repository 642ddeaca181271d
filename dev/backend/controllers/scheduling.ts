/*
 * Serves the shift classes, the shifts of people day by day, changes to single shifts, and the
 * audit of shift plans. Shifts aren't stored as a table: shiftOf gives them for a person and a
 * date, with the changes kept in shiftChanges. Most requests about people go through plannedBy,
 * which settles whom the user may see and change.
 */
import { ProcessItemType } from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import type { Person } from '../data/people.ts';
import { classes, classGroups, daysBetween, shiftOf } from '../data/shifts.ts';
import { inDays } from '../data/times.ts';
import { asked, paged, requireFixed } from '../lists.ts';
import { byStatus, reader } from './documents.ts';

const { pbqr } = ProcessItemType;

const groupOf = ({ DeptName }: Person) => classGroups.find(group => group.DeptName === DeptName);

/** Whoever leads plans for the own people; everybody else sees himself. */
const plannedBy = ({ data, user }: Call): Person[] => {
  const own = data.people.filter(({ DeptName }) => DeptName === user.DeptName);
  // Leading is read from the wording of the position, so a new title must contain one of these
  // words to count.
  const isLead = /主管|经理|班长|领班/.test(user.Position);
  // The user comes first, and is taken out of the department's list so as not to appear twice.
  const seen = isLead ? [user, ...own.filter(({ ID }) => ID !== user.ID)] : [user];
  // Drops people whose department has no class group, possibly even the user. GroupName can
  // therefore be read below without a check.
  return seen.filter(groupOf);
};

/**
 * A missing date means today, so without both the span is today alone.
 */
const spanOf = ({ query }: Call) =>
  daysBetween(asked(query, 'StartDate') || inDays(0), asked(query, 'EndDate') || inDays(0));

export const scheduling: Controllers = {
  'Q7415SheduleSet/Q7415ClassSet': { 'GET GetPaged': ({ query }) => paged(classes, query) },
  'Q7415SheduleSet/Q7415SheduleSet': {
    'GET GetSheduleGroupAccountPaged': call =>
      paged(
        plannedBy(call).map(person => ({
          AccountID: person.ID,
          RealName: person.RealName,
          GroupName: groupOf(person)!.GroupName,
        })),
        call.query,
      ),
    'GET GetSheduleRecordPaged': call => {
      requireFixed(call.query, { IsSchedule: true });
      // A missing or zero UserID means the user.
      const userID = Number(asked(call.query, 'UserID')) || call.user.ID;
      const person = plannedBy(call).find(({ ID }) => ID === userID);
      if (!person) throw new Refusal('您不能查看此员工的排班', 403);
      // The whole span is one row with a list, so paging doesn't split the days.
      const List = [spanOf(call).map(date => shiftOf(person, date, call.data.shiftChanges))];
      return paged([{ List }], call.query);
    },
    'PUT ModifySheduleRecord': call => {
      const ID = Number(call.id);
      // The ID of a shift record carries the person's ID above its last five digits: 1200042
      // belongs to person 12.
      if (!plannedBy(call).some(person => person.ID === Math.floor(ID / 100_000))) {
        throw new Refusal('您不能调整此员工的排班', 403);
      }
      const { ClassID, ClassName, Remark } = call.body;
      const set = classes.find(entry => entry.ID === ClassID);
      // A ClassID that no class has stands for a day off, so the name sent along must then be
      // "休息".
      requireFixed(call.body, { ID, ClassName: set?.ClassName ?? '休息' });
      // Stored under the record's ID, so a later change to the same shift replaces the earlier
      // one.
      call.data.shiftChanges.set(ID, { ID, ClassID, ClassName, Remark });
      return true;
    },
    'GET GetSheduleSet': reader(pbqr),
    'GET GetSheduleRecordDetailPaged': call => {
      const set = call.data.documents.find(
        ({ record }) => String(record.ID) === asked(call.query, 'SheduleSetID'),
      );
      requireFixed(call.query, { GroupID: set?.record.GroupID });
      const group = classGroups.find(({ ID }) => ID === set?.record.GroupID);
      // The check for a group matters: without it an unknown plan would match everybody whose
      // department has no group.
      const members = call.data.people.filter(person => group && groupOf(person) === group);
      return paged(
        members.map(person => ({
          AccountID: person.ID,
          RealName: person.RealName,
          RecordList: spanOf(call).map(date => shiftOf(person, date, call.data.shiftChanges)),
        })),
        call.query,
      );
    },
    'PUT Audit': byStatus([pbqr], 'AuditStatus', 'Reason'),
  },
};
