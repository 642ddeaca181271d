/*
 * Answers the requests about weekly reports of leasing staff: the calendar of periods, a month or
 * week for the manager, the form for one report, and saving and reminding. Periods are worked out
 * from the weekly type in the data. A report belongs to a period through its writer's ID and its
 * StartDate, which is the match that reportFor makes. The status of a stored report separates a
 * draft (NOEDIT) from a submitted one (ISEDIT), and saveReport locks a report once it is
 * submitted.
 */
import {
  type MonthPeriod,
  type Reporter,
  type TrackDay,
  WeeklyEditStatus,
  type WeeklyMaintainVM,
  WeeklySubmitStatus,
} from '../../../src/api/projects/weeklyRecords.ts';
import { parseDate } from '../../../src/framework/utils/dates.ts';
import { addDays } from '../../../src/shared/weeks.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { type Period, periodsOf, periodWith, type StoredReport } from '../data/leasingReports.ts';
import { leasingRoleOf } from '../data/leasingTeam.ts';
import { tell } from '../data/news.ts';
import type { Person } from '../data/people.ts';
import { inDays } from '../data/times.ts';
import { asked, entered, ignored, newID, requireRow } from '../lists.ts';
import { isLeasingManager } from './leasing.ts';

/**
 * ISEDIT marks a submitted report here, despite its name: submitStatus shows it as submitted, and
 * saveReport refuses to change it. NOEDIT is the draft.
 */
const { ISEDIT, NOEDIT } = WeeklyEditStatus;

/**
 * Compares dates as text, which works because they run year, month, day with leading zeros. The
 * first and the last day both belong to the period.
 */
const isCurrent = ({ StartDate, EndDate }: Period) => StartDate <= inDays(0) && inDays(0) <= EndDate;

/**
 * StartDate must match exactly, so callers cut any time of day off first. Without a report the
 * result is undefined, which callers read as "nothing written yet".
 */
const reportFor = ({ data }: Call, { ID }: Pick<Person, 'ID'>, StartDate: string) =>
  data.weeklyReports.find(report => report.OperatorID === ID && report.StartDate === StartDate);

/** Those whom the manager leads: who has reported, and who hasn't. */
function reportersOf(call: Call, { StartDate, WeekNumber }: Period) {
  const staff = call.data.people.filter(person => {
    const { codes, isManager } = leasingRoleOf(person);
    // Zero codes count as false, so people without a leasing role drop out, and so do the managers
    // themselves.
    return codes.length && !isManager;
  });
  const rows = staff.map(person => {
    const report = reportFor(call, person, StartDate);
    // A draft doesn't count as reported, so its writer stays among those who can be reminded.
    const hasReported = report?.Status === ISEDIT;
    // The ID means two things: the report's own ID for those who have reported, so that it can be
    // opened, and the person's ID for the others. BatchRemind looks up the latter among the
    // people.
    const reporter: Reporter = {
      ID: hasReported ? report.ID : person.ID,
      Operator: person.RealName,
      AvatorSrc: 'default',
    };
    return { hasReported, reporter };
  });
  // Both lists come from the same rows, so each person stands in exactly one of them.
  const those = (isWanted: boolean) =>
    rows.filter(({ hasReported }) => hasReported === isWanted).map(({ reporter }) => reporter);
  return { WeekNumber, SubmitProjectWeeklyList: those(true), UnSubmitProjectWeeklyList: those(false) };
}

const submitStatus = (report?: StoredReport): WeeklySubmitStatus => {
  if (!report) return WeeklySubmitStatus.NOTSUBMIT;
  // A stored report that isn't submitted is a draft, so it shows as temporarily stored rather than
  // as missing.
  return report.Status === ISEDIT ? WeeklySubmitStatus.ISSUBMIT : WeeklySubmitStatus.TEMPORARYSTORAGE;
};

function monthOf(call: Call) {
  const { query, data, user } = call;
  const [month, year] = [Number(asked(query, 'MonthT')), Number(asked(query, 'YearT'))];
  const isManager = asked(query, 'IsMerchantsManager') === 'true';
  // Only the department's view needs the role; everybody may ask for the own month.
  if (isManager && !isLeasingManager(call)) throw new Refusal('您没有查看部门周报的权限');
  // The padding makes the text comparison below work: March 2024 gives "2024-03", and a week from
  // 2024-02-26 to 2024-03-03 then passes for February and for March. The years on both sides are
  // searched as well, so that a week across New Year is found whichever year lists it.
  const shown = `${year}-${String(month).padStart(2, '0')}`;
  // A week counts for both months that it lies in, or the present one would be missing on the first days of a month.
  const periods = [year - 1, year, year + 1]
    .flatMap(each => periodsOf(each, data.weeklyType))
    .filter(({ StartDate, EndDate }) => StartDate.slice(0, 7) <= shown && shown <= EndDate.slice(0, 7));
  return {
    MonthData: periods.map(
      (period): MonthPeriod => ({
        WeekNumber: period.WeekNumber,
        StartDate: period.StartDate,
        EndDate: period.EndDate,
        IsCurrentWeek: isCurrent(period),
        SubmitStatus: submitStatus(reportFor(call, user, period.StartDate)),
        CustomWeek: isManager ? { WeekData: [reportersOf(call, period)] } : undefined,
      }),
    ),
  };
}

/**
 * Indexed by getDay(), where 0 is Sunday, so the order must stay.
 */
const dayNames = ['星期日', '星期一', '星期二', '星期三', '星期四', '星期五', '星期六'];

/** What somebody has done about projects, day by day; days without anything come empty. */
function trackDays({ data }: Call, writer: number, { StartDate, EndDate }: Period): TrackDay[] {
  const last = parseDate(EndDate);
  const days: TrackDay[] = [];
  // The last day is included: a period from Monday to Sunday gives seven entries.
  for (let day = parseDate(StartDate); day <= last; day = addDays(day, 1)) {
    const [Year, Month, Day] = [day.getFullYear(), day.getMonth() + 1, day.getDate()];
    // Compares calendar days and ignores the time. A track without an input time falls back to
    // empty text, and the optional call lets an unparsable date match no day.
    const isThen = (time = '') => parseDate(time)?.toDateString() === day.toDateString();
    // Putting each day at the front leaves the latest day first. Tracks with a ParentID are left
    // out, and a project that can't be found gets an empty name.
    days.unshift({
      DayName: dayNames[day.getDay()],
      Year,
      Month,
      Day,
      ProjectTrackList: data.projectTracks
        .filter(
          ({ ParentID, InputerID, InputTime }) => !ParentID && InputerID === writer && isThen(InputTime),
        )
        .map(track => ({
          ProjectName: data.rentalProjects.find(({ ID }) => ID === track.ProjectID)?.ProjectName ?? '',
          Tracker: track.Tracker,
          InputTime: track.InputTime,
          TrackMethod: track.TrackMethod,
          BeforProjectStatus: track.BeforProjectStatus,
          AfterProjectStatus: track.AfterProjectStatus,
          Content: track.Content,
        })),
    });
  }
  return days;
}

function reportOf(call: Call): WeeklyMaintainVM {
  const { query, data, user } = call;
  const [id, start] = ['ID', 'StartDate'].map(name => asked(query, name));
  // These values aren't used further: the period follows from the start date alone.
  for (const name of ['MonthT', 'YearT', 'WeekNumber', 'EndDate']) asked(query, name);
  // An ID that isn't known is refused, whereas a start date without a report is normal and leads
  // to an empty form.
  const given = id
    ? requireRow(data.weeklyReports, id, '报告不存在')
    : reportFor(call, user, start.slice(0, 10));
  // This can only concern reports fetched by ID, as reportFor finds none but the user's own.
  if (given && given.OperatorID !== user.ID && !isLeasingManager(call))
    throw new Refusal('您没有查看该报告的权限');
  // The start date of a stored report takes precedence over the one in the query, so the tracks
  // shown fit the report.
  const period = periodWith(given?.StartDate ?? start.slice(0, 10), data.weeklyType);
  const { StartDate, EndDate, WeekNumber } = period;
  // A manager who opens somebody's report gets that person's tracks and previous report, not the
  // own ones.
  const writer = given?.OperatorID ?? user.ID;
  // The filter makes a new array, so the sorting below leaves the stored order alone. The latest
  // earlier report comes first, drafts included; without one the field is undefined.
  const before = data.weeklyReports.filter(
    report => report.OperatorID === writer && report.StartDate < StartDate,
  );
  return {
    ProjectWeekly: given ?? { Operator: user.RealName, StartDate, EndDate, WeekNumber },
    PrevProjectWeekly: before.sort((one, other) => other.StartDate.localeCompare(one.StartDate))[0],
    TrackList: trackDays(call, writer, period),
  };
}

const report = {
  ID: 0,
  Status: ISEDIT,
  CurrentWeekSummary: '',
  NextWeekSummary: '',
  Operator: '',
  OperatorID: 0,
  StartDate: '',
  EndDate: '',
  WeekNumber: 0,
};
const track = { ProjectName: '', Tracker: '', InputTime: '', TrackMethod: '', Content: '' };
const moves = { BeforProjectStatus: 0, AfterProjectStatus: 0 };
const day = { DayName: '', Year: 0, Month: 0, Day: 0, Week: 0, ProjectTrackList: [{ ...track, ...moves }] };
/** What a report that comes back may hold: all that was sent with it. */
const known: WeeklyMaintainVM = { ProjectWeekly: report, PrevProjectWeekly: report, TrackList: [day] };

/** A report counts for the period that it says; one that has been submitted stays as it is. */
function saveReport(call: Call): true {
  const { data, user, body } = call;
  const { ProjectWeekly } = entered(body, [known]);
  const { ID, Status, CurrentWeekSummary, NextWeekSummary, StartDate, EndDate, WeekNumber } = ProjectWeekly;
  const day = String(StartDate).slice(0, 10);
  // A new report comes with ID 0, which is false, so the lookup goes by user and day. Saving twice
  // without an ID therefore updates one report instead of adding a second for the same period.
  const held = ID ? requireRow(data.weeklyReports, ID, '报告不存在') : reportFor(call, user, day);
  if (held && held.OperatorID !== user.ID) throw new Refusal('只能填写自己的报告');
  // Looks at the stored status, so it must come before the new one is written. A draft may be
  // saved any number of times, but submitting is final.
  if (held?.Status === ISEDIT) throw new Refusal('报告已提交，不能修改');
  if (Status !== ISEDIT && Status !== NOEDIT) throw new Refusal('报告状态不正确');
  const said = { Status, CurrentWeekSummary, NextWeekSummary };
  // Only the status and the two summaries change; writer and period stay as they were first
  // stored.
  if (held) Object.assign(held, said);
  else {
    // The writer is taken from the signed-in user, never from the body.
    const own = { ID: newID(data.weeklyReports), Operator: user.RealName, OperatorID: user.ID };
    data.weeklyReports.push({ ...own, ...said, StartDate: day, EndDate, WeekNumber });
  }
  return true;
}

export const leasingReports: Controllers = {
  'RentalProject/RentalProjectWeekly': {
    'GET GetCurrentDate': ({ data, query }) => periodsOf(Number(asked(query, 'YearT')), data.weeklyType),
    'GET GetMonth': monthOf,
    'GET GetWeek': call => {
      if (!isLeasingManager(call)) throw new Refusal('您没有查看部门周报的权限');
      asked(call.query, 'YearT');
      const period = periodWith(asked(call.query, 'StartDate').slice(0, 10), call.data.weeklyType);
      return { WeekData: [{ ...reportersOf(call, period), IsCurrentWeek: true }] };
    },
    'GET GetWeeklyMaintainVM': reportOf,
    'POST Post': saveReport,
    'GET ReadWeekly': ({ data, id }) => !!requireRow(data.weeklyReports, id, '报告不存在'),
    'POST BatchRemind': ({ body, data }) => {
      const { WeekNumber, UnSubmitProjectWeeklyList: late } = body;
      ignored(body, 'YearT', 'StartDate', 'endDate');
      for (const person of late) ignored(person, 'Operator', 'AvatorSrc');
      // Resolving everybody first means that one unknown ID refuses the request before any message
      // goes out.
      const to = late.map(({ ID }: Reporter) => requireRow(data.people, ID, '人员不存在').ID);
      const subject = `请提交第${WeekNumber}周的周报`;
      tell(data.messages, [{ to, subject, page: ':rentalproject_weekly', id: WeekNumber }]);
      return true;
    },
  },
};
