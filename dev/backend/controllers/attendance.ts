/*
 * Serves clocking in and out at one site, together with make-up records and the class groups to
 * choose from. The settings call tells a client its distance and which clocks of today exist; the
 * clock call checks the posted record against the same constants and the same lookup, so the two
 * have to change together. An accepted clock lands in data.clocks, and a reissued one also adds
 * the row in data.repairs that the two record reads serve.
 */
import { type AttendanceClassSet, WorkType } from '../../../src/api/attendance/records.ts';
import { formatToday } from '../../../src/framework/utils/dates.ts';
import { type Call, type Controllers, Refusal, requireToken } from '../backend.ts';
import { classGroups } from '../data/shifts.ts';
import { now } from '../data/times.ts';
import { asked, found, newID, paged, requireFixed, requireRow, requireSelf } from '../lists.ts';

/** Where people clock in, and how far away they may be, in metres. */
const site = { Address: '滨江区江南大道588号', Longitude: 120.2105, Latitude: 30.2084, NormalScope: 300 };

/**
 * Derived instead of stored, so that both calls agree on it: group 3 has setting 503.
 */
const settingOf = (groupID: number): number => groupID + 500;

const metresPerDegree = 111_000;

/**
 * Treats the surroundings as flat: a degree of longitude shrinks with the cosine of the latitude,
 * after which both differences are in degrees of equal length. A point 0.001 degrees due north is
 * 111 metres away. A missing coordinate gives NaN.
 */
function distanceTo(lng: number, lat: number): number {
  const [x, y] = [(lng - site.Longitude) * Math.cos((lat * Math.PI) / 180), lat - site.Latitude];
  return Math.round(Math.hypot(x, y) * metresPerDegree);
}

/**
 * GroupID is compared strictly, so a caller has to pass a number. Clocks of other days are passed
 * over.
 */
const clockOf = ({ data }: Call, name: string, groupID: number, workType: WorkType) =>
  data.clocks.find(
    ({ Inputer, GroupID, WorkDate, WorkType }) =>
      Inputer === name && GroupID === groupID && WorkDate === formatToday() && WorkType === workType,
  );

const classSet = (call: Call): AttendanceClassSet => {
  requireToken(call);
  const [id, name] = [Number(asked(call.query, 'id')), asked(call.query, 'name')];
  requireRow(classGroups, id, '请选择考勤班组');
  const [lng, lat] = ['longitude', 'latitude'].map(field => Number(asked(call.query, field)));
  const on = clockOf(call, name, id, WorkType.OnWork);
  return {
    ID: settingOf(id),
    ...site,
    // Nobody knows how far away a phone without a position is.
    Distance: lng && lat ? distanceTo(lng, lat) : 99_999,
    IsOnWork: !!on,
    OnWorkTime: `${formatToday()} 09:00:00`,
    OffWorkTime: `${formatToday()} 18:00:00`,
    TodayOnWorkTime: on?.time,
    TodayOffWorkTime: clockOf(call, name, id, WorkType.OffWork)?.time,
  };
};

/** Enters a clock of today, or one that was missed. */
const clock = (call: Call) => {
  requireToken(call);
  const { data, body } = call;
  const { Inputer, GroupID, WorkDate, WorkType: type, IsOnReissue, IsOffReissue } = body;
  const { GroupName } = requireRow(classGroups, GroupID, '请选择考勤班组');
  requireFixed(body, { SettingID: settingOf(GroupID), Address: site.Address, GroupName });
  if (!Inputer || !body.DeviceType) throw new Refusal('打卡信息不完整');
  const isReissue = IsOnReissue || IsOffReissue;
  // Negated instead of written with ">", because NaN fails every comparison: without coordinates
  // the clock is refused. 300 metres still passes, 301 does not, and a reissue is excused from the
  // distance.
  if (!(distanceTo(body.Longitude, body.Latitude) <= site.NormalScope) && !isReissue)
    throw new Refusal('不在考勤范围内');
  // When both flags are set, IsOnReissue decides which type is expected.
  if (isReissue && type !== (IsOnReissue ? WorkType.OnWork : WorkType.OffWork))
    throw new Refusal('补卡类型不正确');
  if (WorkDate !== formatToday()) throw new Refusal('只能登记当天的考勤');
  // Has to come before the push, or the new clock would find itself. Reissued clocks are stored in
  // the same list and so block a second one, too.
  if (clockOf(call, Inputer, GroupID, type)) throw new Refusal('您已打过卡');
  data.clocks.push({ Inputer, GroupID, WorkDate, WorkType: type, time: now() });
  const RecordID = newID(data.repairs);
  if (isReissue) {
    const { ReissueReason, Remark } = body;
    data.repairs.push({
      ID: RecordID,
      WorkDate,
      GroupName,
      Inputer,
      IsOnReissue,
      ReissueReason,
      Remark,
      UserID: call.user.ID,
    });
  }
  return { RecordID };
};

export const attendance: Controllers = {
  'Attence/Setting': { 'GET GetClassSet': classSet },
  'Attence/Index': {
    'POST Post': clock,
    'GET GetPagedExt': call => {
      requireSelf(call, 'UserID');
      requireFixed(call.query, { IsReissue: true });
      return paged(found(call.data.repairs, call.query, { same: ['WorkDate', 'UserID'] }), call.query);
    },
    'GET Get': ({ data, id, user }) => {
      const record = requireRow(data.repairs, id, '没有这条补卡记录');
      // The row is found by its ID alone, so its owner has to be compared here.
      if (record.UserID !== user.ID) throw new Refusal('只能查看自己的补卡记录');
      return record;
    },
  },
  'Q7415SheduleSet/Q7415ClassGroupSet': {
    'GET GetPaged': call => {
      requireToken(call);
      return paged(
        found(classGroups, call.query, { search: { Key: ['GroupName'] }, same: ['Type'] }),
        call.query,
      );
    },
  },
};
