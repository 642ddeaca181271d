/*
 * Keeps leasing projects from their creation, by hand or out of a clue, through audit, follow-ups
 * and the reservation of rooms to their deletion. Handlers fetch a project through findProject,
 * which asks for a leasing role, or findOwn, which asks for the person in charge, and then change
 * the stored row in place. Reserving rooms needs a passed audit and moves the project on, while a
 * posted follow-up sets whatever status it names. The fields returned, shelved and roomIDs are for
 * internal use and are taken off before a project is sent.
 */
import { ClueStatus } from '../../../src/api/clues/records.ts';
import {
  ProjectAuditStatus,
  type RentalProjectDetail,
  type RentalProjectRow,
  RentalProjectStatus,
  statusCountFields,
  type Track,
} from '../../../src/api/projects/records.ts';
import { formatDateTime } from '../../../src/framework/utils/dates.ts';
import { pick } from '../../../src/framework/utils/pick.ts';
import { attached, keepUpload } from '../attached.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import type { StoredRentalProject } from '../data/leasingProjects.ts';
import { leaseStatus } from '../data/leasingRooms.ts';
import { leasingRoleOf } from '../data/leasingTeam.ts';
import type { Person } from '../data/people.ts';
import { now } from '../data/times.ts';
import { asked, askedAll, found, ignored, newID, paged, requireRow } from '../lists.ts';
import { givenContact, inputerOf, withRights } from './contactPersons.ts';
import { isHead, isLeasingManager } from './leasing.ts';
import { floorsOf } from './leasingRooms.ts';

const { Reserve, Being, Success, Fail } = RentalProjectStatus;
const table = 'TQRentalProject';

const statuses = [
  { Value: Reserve, Description: '在谈' },
  { Value: Being, Description: '意向' },
  { Value: Success, Description: '落地' },
  { Value: Fail, Description: '搁置' },
];

/**
 * Stages count from 1, so the first label, at index 0, gets the value 1.
 */
const stages = ['初次接触', '需求确认', '方案报价', '合同谈判'].map((Description, index) => ({
  Value: index + 1,
  Description,
}));

const leasingStaff = (people: Person[]) => people.filter(person => leasingRoleOf(person).codes.length);

const isOwn = ({ ProjectManagerID }: StoredRentalProject, { user }: Call) => ProjectManagerID === user.ID;

/**
 * The role is checked before the lookup, so somebody without one is refused alike for known and
 * unknown IDs. Callers write to the result, which therefore has to be the stored row and not a
 * copy.
 */
function findProject({ data, user }: Call, id: unknown): StoredRentalProject {
  if (!leasingRoleOf(user).codes.length) throw new Refusal('您没有查看招商项目的权限');
  return requireRow(data.rentalProjects, id, '项目不存在');
}

/** For what only the person in charge may do. */
function findOwn(call: Call, id: unknown): StoredRentalProject {
  const project = findProject(call, id);
  if (!isOwn(project, call)) throw new Refusal('只有项目经理可以操作该项目');
  return project;
}

/**
 * Compares the times as text and puts rows without one last. toSorted returns a new array, so the
 * order of the stored rows does not change.
 */
const newestFirst = <T extends { InputTime?: string }>(rows: T[]): T[] =>
  rows.toSorted((one, other) => (other.InputTime ?? '').localeCompare(one.InputTime ?? ''));

/**
 * Only the follow-ups at the top. Those with a ParentID are answers, which detailOf hangs below
 * their parent.
 */
const tracksOf = ({ data }: Call, { ID }: StoredRentalProject): Track[] =>
  newestFirst(data.projectTracks.filter(({ ProjectID, ParentID }) => ProjectID === ID && !ParentID));

// ---- Lists ----

function findProjects(call: Call): StoredRentalProject[] {
  const { query, data } = call;
  const is = (name: string) => asked(query, name) === 'true';
  // IsAllotManager has three states: "true" keeps projects with a manager, "false" those without,
  // and an empty value keeps both.
  const [allotted, notStatus] = [asked(query, 'IsAllotManager'), asked(query, 'NotStatus')];
  const models = askedAll(query, 'EntryModelValueList');
  asked(query, 'IsSearchSelect');
  // Asking to skip the role check is what opens the whole library, so it is granted to managers
  // only.
  if (asked(query, 'NeedCheckRole') === 'false' && !isLeasingManager(call))
    throw new Refusal('您没有查看项目库的权限');
  // Managers and heads see all projects unless they ask for their own; everybody else gets only
  // their own whatever the query says.
  const isForAll = !is('IsSelfProjects') && (isLeasingManager(call) || isHead(call));
  asked(query, 'IsLibrary');
  // EntryModelValue holds several values joined by commas: "1,3" passes when 3 is among those
  // asked for. A project without any drops out as soon as the query names one.
  const rows = data.rentalProjects.filter(
    project =>
      (isForAll || isOwn(project, call)) &&
      (!allotted || String(!!project.ProjectManagerID) === allotted) &&
      (!notStatus || String(project.Status) !== notStatus) &&
      (!models.length || project.EntryModelValue?.split(',').some(value => models.includes(value))),
  );
  return newestFirst(
    found(rows, query, {
      search: { Key: ['ProjectName', 'ProjectManager'] },
      same: ['Status', 'AuditStatus', 'ImportanceValue', 'ProjectSourceValue', 'IntentionLevelValue'],
    }),
  );
}

const countOf = (rows: StoredRentalProject[], status: RentalProjectStatus) =>
  rows.filter(({ Status }) => Status === status).length;

function countStages(call: Call) {
  const isSelf = asked(call.query, 'IsSelfProjects') === 'true';
  // One of the two flags must be set, since the figures mean different things for them.
  if (!isSelf && asked(call.query, 'IsWholePlan') !== 'true') throw new Refusal('缺少参数');
  const rows = call.data.rentalProjects.filter(project => !isSelf || isOwn(project, call));
  return statuses.map(({ Value, Description }) => ({
    ID: Value,
    CatalogueName: Description,
    // Only those of the user: the others are counted by themselves.
    Count: isSelf ? countOf(rows, Value) : 0,
  }));
}

// ---- One project ----

function detailOf(call: Call): RentalProjectDetail {
  const { data, id } = call;
  // The rest pattern makes a copy without the internal fields. Two of them still reach the client
  // in another shape: returned as ReturnProcessLog and shelved as CancelProcessLog.
  const { returned, shelved, roomIDs: _, ...project } = findProject(call, id);
  return {
    RentalProject: project,
    Contacts: data.contacts
      .filter(({ BindTableName, BindTableID }) => BindTableName === table && BindTableID === project.ID)
      .map(contact => withRights(contact, call)),
    // Of how somebody was reached it tells only the name.
    TrackList: tracksOf(call, project).map(({ TrackMethodCode: _, ...track }) => ({
      Track: track,
      ChildTracks: data.projectTracks.filter(({ ParentID }) => ParentID === track.ID),
    })),
    ContractObjects: data.contracts
      .filter(({ RentalProjectID }) => RentalProjectID === project.ID)
      .map(({ ID, CustomerName, RoomFullNames }) => ({ ID, CustomerName, RoomFullNames })),
    ReturnProcessLog: returned ? { Description: returned } : undefined,
    CancelProcessLog: shelved,
  };
}

/**
 * What a form may set on a project. ID, the Inputer fields, roomIDs, returned and shelved are
 * absent, so saving a form cannot overwrite them; a new form field has to be added here to be
 * kept.
 */
const projectFields = [
  'ClueID',
  'ProjectName',
  'FirstVisitDate',
  'Importance',
  'ImportanceValue',
  'ProjectSource',
  'ProjectSourceValue',
  'EntryModel',
  'EntryModelValue',
  'IntentionLevel',
  'IntentionLevelValue',
  'NeedHelper',
  'NeedHelperValues',
  'IndustryCategory',
  'IndustryCategoryValue',
  'TrackMethod',
  'TrackMethodCode',
  'ProjectStage',
  'ProjectStageValue',
  'DemandArea',
  'Summary',
  'Remark',
  'Referee',
  'ProjectManager',
  'ProjectManagerID',
  'ParkName',
  'ParkID',
  'ContactPerson',
  'Position',
  'Mobile',
  'EMail',
  'Status',
  'AuditStatus',
];

/** The client tells moments in universal time. */
const localTime = (text?: string) => (text?.endsWith('Z') ? formatDateTime(new Date(text)) : text);

function takeProject({ body }: Call): Record<string, any> {
  const given = pick(body.RentalProject, projectFields);
  // Only a date that ends in Z is converted; other text passes unchanged.
  return { ...given, FirstVisitDate: localTime(given.FirstVisitDate) };
}

/**
 * The first contact is that of the form; it is the one that the project has already. Those of the clue that it was made
 * of go on with it.
 */
function keepContacts({ body, data, user }: Call, { ID, ProjectName, ClueID }: StoredRentalProject): void {
  // Looked up once before the loop, so a contact added on the way is not taken for the existing
  // one. A new project has none yet.
  const known = data.contacts.find(
    ({ BindTableName, BindTableID }) => BindTableName === table && BindTableID === ID,
  );
  for (const [index, contact] of body.Contacts.entries()) {
    const { EMail: Email } = contact;
    // People of a clue come with all that is known of them.
    ignored(contact, 'Inputer', 'InputerID', 'InputerMobile', 'IsAuthority');
    // The form spells it EMail, the stored contact Email. It is added only when filled, so that an
    // empty field does not itself put a blank over a stored address.
    const given = { ...givenContact(contact), ...(Email && { Email }) };
    // Laid over a contact of the clue, this moves it: it then belongs to the project and is no
    // longer found under the clue.
    const bound = { BindTableName: table, BindTableID: ID, BindTableValue: ProjectName } as const;
    const ofClue = data.contacts.find(
      ({ BindTableName, BindTableID, FullName }) =>
        BindTableName === 'TQClue' && BindTableID === ClueID && FullName === given.FullName,
    );
    // The first contact of the form updates the known one. Any other, or the first when none is
    // known, takes over a clue's contact of the same full name, and failing that becomes a new
    // row.
    if (known && !index) Object.assign(known, given);
    else if (ofClue) Object.assign(ofClue, given, bound);
    else
      data.contacts.push({
        IsShare: false,
        ...given,
        ...inputerOf(user),
        ...bound,
        ID: newID(data.contacts),
      });
  }
}

/**
 * Serves both the plain creation and the conversion of a clue. Everything that can be refused here
 * is checked before the project is stored.
 */
function addProject(call: Call): number {
  const { data, user } = call;
  if (!leasingRoleOf(user).codes.length) throw new Refusal('您没有新增招商项目的权限');
  const { ClueID, ...given } = takeProject(call);
  if (!given.ProjectName || !given.ParkID) throw new Refusal('项目名称和所属园区不能为空');
  // The order decides who wins: AuditStatus stands before the form's values and is only a default,
  // while ID, Status and the author come after them and cannot be set by the form.
  const project = {
    AuditStatus: ProjectAuditStatus.Wait,
    ...given,
    ClueID,
    ID: newID(data.rentalProjects),
    Status: Reserve,
    Inputer: user.RealName,
    InputerID: user.ID,
    InputTime: now(),
  } as StoredRentalProject;
  // Without a ClueID this stays empty and the steps for the clue are skipped. Looking it up before
  // the push means that a refusal leaves no project behind.
  const clue = ClueID && requireRow(data.clues, ClueID, '线索不存在');
  if (clue?.Status === ClueStatus.CONVERTED) throw new Refusal('线索已立项');
  data.rentalProjects.push(project);
  keepContacts(call, project);
  // Marking the clue as converted is what makes the check above refuse a second project for it.
  if (clue) {
    const { ID, ProjectName } = project;
    Object.assign(clue, { Status: ClueStatus.CONVERTED, ProjectObject: { ID, ProjectName } });
  }
  return project.ID;
}

function changeProject(call: Call): true {
  const project = findOwn(call, call.id);
  Object.assign(project, takeProject(call));
  // Runs after the new values are in place, because contacts that get bound here store the
  // project's name.
  keepContacts(call, project);
  return true;
}

function transfer(call: Call): true {
  const { ProjectIDs, UserId } = call.body;
  if (!isLeasingManager(call)) throw new Refusal('您没有分配项目的权限');
  const person = requireRow(call.data.people, UserId, '负责人不存在');
  // All projects are fetched and checked before the first one changes, so a transfer happens for
  // the whole list or not at all.
  const projects: StoredRentalProject[] = ProjectIDs.map((id: unknown) => findProject(call, id));
  // The new manager must look after the park of each project; a single one elsewhere refuses the
  // lot.
  if (projects.some(({ ParkID }) => !leasingRoleOf(person).parkIDs.includes(ParkID!)))
    throw new Refusal('负责人不在该项目的园区');
  for (const project of projects)
    Object.assign(project, { ProjectManager: person.RealName, ProjectManagerID: person.ID });
  return true;
}

function audit(call: Call): true {
  const { AfterAuditStatus, ID, Remark } = call.body;
  const project = findProject(call, ID);
  if (!isHead(call)) throw new Refusal('您没有审核项目的权限');
  // A decision is possible only while the project waits for one, so an audit cannot simply be
  // repeated.
  if (project.AuditStatus !== ProjectAuditStatus.Wait) throw new Refusal('项目已审核');
  // The remark is kept as returned, and detailOf shows it when it is not empty.
  Object.assign(project, { AuditStatus: AfterAuditStatus, returned: Remark });
  return true;
}

// ---- What is done about it ----

const trackFields = [
  'ProjectID',
  'ProjectName',
  'ParkID',
  'ParkName',
  'Content',
  'TrackDate',
  'TrackMethod',
  'TrackMethodCode',
  'Tracker',
  'TrackerID',
  'Layer',
  'ParentID',
  'ChildParentID',
  'ToInputer',
  'ToInputerID',
  'BeforProjectStatus',
  'AfterProjectStatus',
  'BeforeProjectStage',
  'AfterProjectStage',
  'IntentionalRoomIDs',
  'IntentionalRooms',
  'Attachs',
];

const takeTrack = (body: Record<string, any>): Record<string, any> => {
  const { Attachs, ...given } = pick(body, trackFields);
  const recordings = Attachs?.map(attached);
  // Without recordings the key is left out altogether. An undefined value would wipe the stored
  // ones when editTrack or postTrack assigns the result.
  return { ...given, ...(recordings && { Attachs: recordings }) };
};

function addTrack(call: Call, given: Record<string, any>): Track {
  const { data, user } = call;
  const author = { Inputer: user.RealName, InputerID: user.ID, InputTime: now() };
  // Author, time and ID come after the given values and win over them; Layer is 1 only when none
  // is given.
  const track = { Layer: 1, ...given, ...author, ID: newID(data.projectTracks) } as Track;
  data.projectTracks.push(track);
  return track;
}

/** A follow-up moves its project to the status that it names, be it right or wrong. */
function postTrack(call: Call): true {
  const { body, data } = call;
  const given = takeTrack(body);
  const project = findProject(call, given.ProjectID);
  const { ID, CreditCode, CompanyName } = body;
  ignored(body, 'Inputer', 'InputerID', 'CustomerType', 'Mobile');
  // Records of layer 2 are for managers alone. The others may come from a manager or from the
  // person in charge of the project.
  if (given.Layer === 2 ? !isLeasingManager(call) : !isOwn(project, call) && !isLeasingManager(call))
    throw new Refusal('您没有跟踪该项目的权限');
  // With an ID an existing record is changed, otherwise one is added. The project takes on the
  // status in both cases.
  if (ID) Object.assign(requireRow(data.projectTracks, ID, '跟踪记录不存在'), given);
  else addTrack(call, given);
  const Status: RentalProjectStatus = given.AfterProjectStatus;
  // Noted only on the way into Fail and before the status changes below. A project shelved from
  // Being keeps Being as BeforStatus, and a further record while it is shelved does not replace
  // that with Fail.
  if (Status === Fail && project.Status !== Fail)
    project.shelved = {
      Description: given.Content.replace('转为搁置项目，', ''),
      BeforStatus: project.Status,
    };
  // Company details change only when they are sent: Object.assign skips the undefined or empty
  // text that is left of a missing one.
  Object.assign(project, { Status }, CreditCode && { CreditCode }, CompanyName && { CompanyName });
  return true;
}

/**
 * Adds a record without touching the status of the project, and any leasing role will do, unlike
 * in postTrack.
 */
function reply(call: Call, given: Record<string, any>): true {
  findProject(call, given.ProjectID);
  addTrack(call, given);
  return true;
}

function editTrack(call: Call): true {
  const track = requireRow(call.data.projectTracks, call.id, '跟踪记录不存在');
  if (track.InputerID !== call.user.ID) throw new Refusal('只能修改自己的记录');
  // It comes back whole; who wrote it, and when, stays.
  ignored(call.body, 'ID', 'Inputer', 'InputerID', 'InputTime');
  Object.assign(track, takeTrack(call.body));
  return true;
}

function reserveRooms(call: Call): true {
  const { body, data } = call;
  const { StartDate, EndDate, Reason, projectTrackVM } = body;
  const { CompanyName, CreditCode } = projectTrackVM;
  const track = takeTrack(projectTrackVM);
  const project = findOwn(call, track.ProjectID);
  // This and the following checks come before the first change, so a refused reservation leaves
  // neither a record nor a new status.
  if (project.AuditStatus !== ProjectAuditStatus.Success) throw new Refusal('项目尚未通过审核');
  if (project.Status !== Reserve) throw new Refusal('项目已不在洽谈中');
  if (!StartDate || !EndDate || !Reason) throw new Refusal('请填写预订信息');
  // "12,15" becomes [12, 15]. A missing list becomes a single NaN, which matches no room and is
  // refused by the comparison of lengths below.
  const ids = String(track.IntentionalRoomIDs).split(',').map(Number);
  const rooms = data.leasingBuildings
    .flatMap(building => floorsOf(data, building).flatMap(({ Rooms = [] }) => Rooms))
    .filter(({ ID }) => ids.includes(ID));
  // A room whose lease is about to end can be reserved just like an empty one.
  const isFree = (status: number) => status === leaseStatus.free || status === leaseStatus.expiring;
  const taken = rooms.find(({ LeaseStatus }) => !isFree(LeaseStatus));
  // The lengths also differ for unknown IDs and for repeated ones: "12,12" gives two IDs but one
  // room. The message then names no room, since none was found taken.
  if (taken || rooms.length !== ids.length)
    throw new Refusal(`房源${taken?.RoomName ?? ''}已被预订，请重新选择`);
  addTrack(call, track);
  // Moving to Being also closes the way to a second reservation, which needs Reserve.
  Object.assign(
    project,
    { Status: Being, roomIDs: ids },
    CompanyName && { CompanyName },
    CreditCode && { CreditCode },
  );
  return true;
}

// ---- Spoken words ----

const heard = '客户希望下周三下午再来看一次房。';

const keepRecording = async (call: Call) => attached(await keepUpload(call, 'SourceVideo'));

/**
 * The form sends text, so a missing ID may arrive as the word "null". Both become undefined, which
 * lets tracksOf treat the record as one at the top.
 */
const idOrNone = (text?: string) => (text && text !== 'null' ? Number(text) : undefined);

async function addSpoken(call: Call): Promise<true> {
  const { ProjectID, Layer, ParentID, ChildParentID, ToInputer } = call.body;
  // The IDs are compared strictly with numbers later on; left as the text "7", this record would
  // not be found for project 7.
  return reply(call, {
    ProjectID: Number(ProjectID),
    Layer: Number(Layer ?? 1),
    ParentID: idOrNone(ParentID),
    ChildParentID: idOrNone(ChildParentID),
    ToInputer: ToInputer === 'null' ? undefined : ToInputer,
    Content: heard,
    Tracker: call.user.RealName,
    TrackerID: call.user.ID,
    Attachs: [await keepRecording(call)],
  });
}

export const leasingProjects: Controllers = {
  'RentalProject/Index': {
    'GET GetPaged': call => {
      // Paging comes first, so follow-ups are gathered only for the projects on the page.
      const page = paged(findProjects(call), call.query);
      const Items = page.Items.map(
        ({ returned: _, shelved: __, roomIDs: ___, ...project }): RentalProjectRow => ({
          RentalProject: project,
          TrackList: tracksOf(call, project),
        }),
      );
      return { ...page, Items };
    },
    'GET GetDetail': detailOf,
    'GET GetEnumRentalProjectStatus': () => statuses,
    'GET GetEnumRentalProjectStage': () => stages,
    'GET GetManagerNumbers': ({ data }) =>
      leasingStaff(data.people).map(({ ID, RealName }) => ({
        ID,
        UserName: RealName,
        Count: data.rentalProjects.filter(({ ProjectManagerID }) => ProjectManagerID === ID).length,
      })),
    'GET GetProjectManager': ({ data, query }) =>
      paged(
        leasingStaff(data.people).map(({ ID, RealName }) => ({ ID, UserName: RealName })),
        query,
      ),
    'GET GetCatalogueEnumRentalProjectStatus': countStages,
    'GET GetRentalProjectStatistics': ({ data, query }) => {
      asked(query, 'NeedCheckRole');
      return Object.fromEntries(
        Object.entries(statusCountFields).map(([status, field]) => [
          field,
          countOf(data.rentalProjects, Number(status)),
        ]),
      );
    },
    'GET GetRentalProjectConfig': ({ data }) => ({ weeklyType: data.weeklyType }),
    'GET GetRentalProjectByContractID': ({ data, query }) => {
      // A contract that belongs to no known project is not an error: the answer is then undefined.
      const { RentalProjectID } = requireRow(data.contracts, asked(query, 'contractID'), '合同不存在');
      const project = data.rentalProjects.find(({ ID }) => ID === RentalProjectID);
      return project && { ID: project.ID, ProjectName: project.ProjectName };
    },
    'POST Post': addProject,
    'PUT Put': changeProject,
    'DELETE Delete': call => {
      const { data, id } = call;
      // findOwn refuses before splice runs, so nothing is removed for anybody but the person in
      // charge.
      data.rentalProjects.splice(data.rentalProjects.indexOf(findOwn(call, id)), 1);
      // The ID of the call is converted because contacts store a number; compared as text, every
      // contact would stay.
      data.contacts = data.contacts.filter(
        ({ BindTableName, BindTableID }) => BindTableName !== table || BindTableID !== Number(id),
      );
      return true;
    },
    'POST Transfer': transfer,
    'POST ProjectAudit': audit,
    'POST PostTrack': postTrack,
    'POST QuickAddTrack': call => {
      const { TraceDate } = call.body;
      // This action calls the date TraceDate, but a TrackDate in the body comes later and wins.
      return reply(call, { TrackDate: TraceDate, ...takeTrack(call.body) });
    },
    'PUT PutTrack': editTrack,
    'POST ProjectToIntention': reserveRooms,
    // Whoever wants the same name is already there.
    'POST CheckRentalProjectRepeat': call => {
      const { ID, ProjectName } = findProject(call, call.body.RentalProjectID);
      return call.data.rentalProjects.filter(other => other.ID !== ID && other.ProjectName === ProjectName);
    },
    'GET Report': call => {
      const project = findProject(call, asked(call.query, 'rentalProjectID'));
      if (!isHead(call)) throw new Refusal('您没有上报项目的权限');
      // A project counts as reported by pointing to itself here.
      project.WholePlanRentalProjectID = project.ID;
      return true;
    },
  },
  'Clue/Clue': {
    'POST TransformClue': call => {
      // addProject treats the clue as optional, so the conversion has to insist on it first.
      if (!call.body.RentalProject.ClueID) throw new Refusal('线索不存在');
      return addProject(call);
    },
  },
  'RentalProject/Discern': {
    'POST GetDiscernVoice': async call => ({
      Attach: await keepRecording(call),
      ResponseData: { returnData: heard },
    }),
    'POST DiscernVoiceAddTrack': addSpoken,
  },
};
