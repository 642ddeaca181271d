/*
 * Takes clues from entry through handing out, publishing and follow-up to being voided or
 * recovered, and turns uploaded recordings and card pictures into data for them. Handlers fetch a
 * clue through finders that differ in whom they let pass, then change the stored object in place.
 * Operator, IsAllot, Status and isPublished depend on each other, so forwarding and taking a clue
 * set them in one step. Traces and contacts lie in tables of their own and are joined to the clue
 * when it is read.
 */
import {
  type CardIdentifyResult,
  type ClueDetail,
  type ClueListRow,
  ClueStatus,
  type ClueTrace,
} from '../../../src/api/clues/records.ts';
import { pick } from '../../../src/framework/utils/pick.ts';
import { attached, keepUpload } from '../attached.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import type { StoredClue } from '../data/clues.ts';
import { bind } from '../data/files.ts';
import { leasingRoleOf } from '../data/leasingTeam.ts';
import { now } from '../data/times.ts';
import { asked, askedAll, found, newID, paged, requireRow } from '../lists.ts';
import { isLeasingManager } from './leasing.ts';

const { TOBEALLOCATED, FOLLOWIN, CONVERTED, INVALIDATED } = ClueStatus;

/**
 * The status counts are answered in this order, and a status without clues is still listed, with
 * 0.
 */
const statuses: [ClueStatus, string][] = [
  [TOBEALLOCATED, '待分配'],
  [FOLLOWIN, '跟进中'],
  [CONVERTED, '已转化'],
  [INVALIDATED, '已作废'],
];

/**
 * An operator displaces the inputer: with inputer 5 and operator 8, only user 8 owns the clue.
 * Until there is an operator, it belongs to the inputer.
 */
const isOwn = ({ OperatorID, InputerID }: StoredClue, { user }: Call) =>
  OperatorID ? OperatorID === user.ID : InputerID === user.ID;

/**
 * A clue without a park is open to any leasing manager, one with a park only to managers whose
 * role covers that park.
 */
const mayManage = ({ ParkID }: StoredClue, call: Call) =>
  isLeasingManager(call) && (!ParkID || leasingRoleOf(call.user).parkIDs.includes(ParkID));

/**
 * Checks only that the clue exists; questions of rights are left to the caller.
 */
function findClue(call: Call, id: unknown): StoredClue {
  return requireRow(call.data.clues, id, '线索不存在');
}

/** For whoever is in charge, and for managers. */
function findForChange(call: Call, id: unknown): StoredClue {
  const clue = findClue(call, id);
  if (!isOwn(clue, call) && !mayManage(clue, call)) throw new Refusal('您没有处理该线索的权限');
  return clue;
}

/**
 * Owning the clue is not enough here. A voided clue passes, and forwarding then puts it back to
 * FOLLOWIN.
 */
function findForManager(call: Call, id: unknown): StoredClue {
  const clue = findClue(call, id);
  if (!mayManage(clue, call)) throw new Refusal('只有招商管理人员可以分配和发布线索');
  if (clue.Status === CONVERTED) throw new Refusal('线索已立项');
  return clue;
}

/** The newest first. */
const tracesOf = ({ data }: Call, clue: StoredClue) =>
  data.clueTraces
    .filter(({ ClueID }) => ClueID === clue.ID)
    .sort((a, b) => b.InputTime.localeCompare(a.InputTime) || b.ID - a.ID);

/**
 * Offers three views, and IsPublish wins over IsSelfClue: published clues nobody has taken, the
 * user's own, or, with neither flag, those the user may manage. Only the last needs a manager.
 */
function listOf(call: Call) {
  const { data, query } = call;
  // The last three are compared as text, which keeps "false" apart from an absent filter:
  // IsAllot=false finds clues whose IsAllot is false or unset, while leaving it out finds both
  // kinds.
  const [isSelf, isPublic, isAllot, isCancel, status] = [
    'IsSelfClue',
    'IsPublish',
    'IsAllot',
    'IsCancel',
    'Status',
  ].map(name => asked(query, name));
  const sources = askedAll(query, 'SourceValue');
  if (!isSelf && !isPublic && !isLeasingManager(call)) throw new Refusal('您没有查看线索库的权限');
  const rows = data.clues.filter(
    clue =>
      (isPublic ? clue.isPublished && !clue.IsAllot : isSelf ? isOwn(clue, call) : mayManage(clue, call)) &&
      (!isAllot || String(!!clue.IsAllot) === isAllot) &&
      (!isCancel || String(clue.Status === INVALIDATED) === isCancel) &&
      (!status || String(clue.Status) === status) &&
      (!sources.length || sources.includes(clue.SourceValue ?? '')),
  );
  const matching = found(rows, query, { search: { key: ['FullName', 'Mobile'] } });
  // New clues are pushed at the end, so reversing shows the latest first. reverse works in place,
  // hence the copy.
  const page = paged([...matching].reverse(), query);
  // Traces come newest first, so find stops at the latest one that is not a reply. Only the rows
  // of the requested page are looked up.
  const withTrace = (Clue: StoredClue): ClueListRow => ({
    Clue,
    ClueTrace: tracesOf(call, Clue).find(({ Layer }) => Layer !== 2),
  });
  return { ...page, Items: page.Items.map(withTrace) };
}

/** Its people go on with the project that is made of it. */
function contactsOf({ data }: Call, { ID, ProjectObject }: StoredClue) {
  // Once a clue has a project, only contacts bound to the project are found; any still bound to
  // the clue no longer show.
  const [table, id] = ProjectObject ? ['TQRentalProject', ProjectObject.ID] : ['TQClue', ID];
  return data.contacts.filter(
    ({ BindTableName, BindTableID }) => BindTableName === table && BindTableID === id,
  );
}

function detailOf(call: Call): ClueDetail {
  const clue = findClue(call, call.id);
  // A published clue is open to people without a leasing role, too.
  if (!clue.isPublished && !leasingRoleOf(call.user).codes.length)
    throw new Refusal('您没有查看该线索的权限');
  const traces = tracesOf(call, clue);
  // The traces run newest first, and reversing puts replies in the order they were written. filter
  // has made a new array, so traces itself keeps its order.
  const repliesTo = ({ ID }: ClueTrace) => traces.filter(({ ParentID }) => ParentID === ID).reverse();
  return {
    Clue: clue,
    ClueTraces: traces
      .filter(({ Layer }) => Layer !== 2)
      .map(ClueTrace => ({ ClueTrace, ChildClueTraces: repliesTo(ClueTrace) })),
    Personals: contactsOf(call, clue),
    ProcessLog: clue.reason,
  };
}

/**
 * Used both for entering and for editing. ID, InputerID and isPublished are not listed, so a body
 * that names them does not set them through pick.
 */
const clueFields = [
  'FullName',
  'Mobile',
  'CompanyName',
  'ParkID',
  'ParkName',
  'IndustryCategory',
  'Source',
  'SourceValue',
  'IndustryCategoryValue',
  'Referee',
  'Remark',
  'Status',
  'IsAllot',
  'Operator',
  'OperatorID',
];

/** The person on a new clue becomes its first contact. */
function addClue(call: Call): unknown {
  const { body, data, user } = call;
  const { Position, Email, TagIDs, TagNames, IsShare, Attach } = body;
  const given = pick(body, clueFields) as Partial<StoredClue>;
  // If no stored file matches, card stays undefined and the clue is entered without binding one.
  const card = Attach && data.files.find(({ ID }) => ID === attached(Attach).ID);
  if (!given.FullName || !given.Mobile || !given.SourceValue) throw new Refusal('请填写姓名、手机和线索来源');
  // Within this function the name hides the module's known function, which cleans form text.
  const known = data.contacts.find(({ Mobile }) => Mobile === given.Mobile);
  // A body with TagIDs gets the existing contact's ID as an answer instead of an error. This has
  // to return before the clue is pushed, so that nothing is half entered.
  if (TagIDs && known) return { ID: known.ID, ErrorMsg: '该手机号已有联系人' };
  const author = { Inputer: user.RealName, InputerID: user.ID };
  // Author and ID are spread last and win over anything given.
  const clue = { ...given, ...author, ID: newID(data.clues) } as StoredClue;
  data.clues.push(clue);
  // Needs the clue's new ID, so it comes after the clue is made. A known contact that is already
  // bound elsewhere keeps its binding, and a second contact with the same number is added.
  const binding = { BindTableName: 'TQClue', BindTableID: clue.ID, BindTableValue: clue.FullName } as const;
  // Whoever was met before, and belongs to nothing yet, is the same person.
  if (known && !known.BindTableID) Object.assign(known, binding);
  else
    data.contacts.push({
      Position,
      Email,
      TagIDs,
      TagNames,
      IsShare: !!IsShare,
      ...author,
      InputerMobile: user.Mobile,
      FullName: given.FullName,
      Mobile: given.Mobile,
      CompanyName: given.CompanyName,
      ...binding,
      ID: newID(data.contacts),
    });
  if (card) bind(card, ['TQClue', clue.ID]);
  return clue.ID;
}

/**
 * The caller passes a test for the statuses it may start from and the status to reach. The client
 * has to name that same target and give a remark that is more than blanks.
 */
function changeStatus(call: Call, from: (status: ClueStatus) => boolean, to: ClueStatus): true {
  const { ID, AfterClueStatus, Remark } = call.body;
  const clue = findForChange(call, ID);
  if (!from(clue.Status)) throw new Refusal('线索状态已变更，请刷新后再试');
  if (AfterClueStatus !== to || !Remark?.trim()) throw new Refusal('请填写理由');
  // Only voiding keeps its reason, which the detail shows as ProcessLog; recovering clears it
  // again.
  Object.assign(clue, { Status: to, reason: to === INVALIDATED ? Remark : undefined });
  return true;
}

const traceFields = [
  'ClueID',
  'Title',
  'Summary',
  'TraceMode',
  'TraceModeValue',
  'TraceDate',
  'Layer',
  'ParentID',
  'ChildParentID',
  'ToInputer',
  'ToInputerID',
];

/**
 * Layer 2 marks a reply, which needs an existing parent trace but is not held to the operator
 * rule. Any other trace may come only from the clue's operator.
 */
function addTrace(call: Call, given: Partial<ClueTrace>): true {
  const { data, user } = call;
  const clue = findClue(call, given.ClueID);
  if ([INVALIDATED, CONVERTED].includes(clue.Status)) throw new Refusal('该线索不能再跟进');
  // On a clue without an operator this refuses even the person who entered it.
  if (given.Layer !== 2 && clue.OperatorID !== user.ID) throw new Refusal('只有负责人可以添加跟踪记录');
  if (given.Layer === 2) requireRow(data.clueTraces, given.ParentID, '跟踪记录不存在');
  const author = { Inputer: user.RealName, InputerID: user.ID, InputTime: now() };
  // Author, time and ID follow the given fields, so a body cannot choose them.
  data.clueTraces.push({ ...given, ...author, ID: newID(data.clueTraces) } as ClueTrace);
  return true;
}

/**
 * An absent value can arrive in a form as the word "null"; that and empty text both become
 * undefined.
 */
const known = (text?: string) => (text && text !== 'null' ? text : undefined);

/**
 * No speech is recognised: the summary is a fixed sentence, and the recording is kept as the
 * trace's attachment.
 */
async function addSpoken(call: Call): Promise<true> {
  const { ClueID, Layer, ParentID, ChildParentID, ToInputer } = call.body;
  const numbers = { Layer, ParentID, ChildParentID };
  // addTrace compares Layer strictly with the number 2, so the text "2" would pass for an ordinary
  // trace. "null" stays undefined instead of becoming NaN.
  const read = Object.entries(numbers).map(([name, text]) => [name, known(text) && Number(text)]);
  return addTrace(call, {
    ...Object.fromEntries(read),
    ClueID: Number(ClueID),
    ToInputer: known(ToInputer),
    Summary: '客户希望下周三下午再来看一次房。',
    Attachs: [attached(await keepUpload(call, 'SourceVideo'))],
  });
}

/** What stands on the cards, by the width of their pictures; the others are told apart by it, too. */
const shellCard = 540;
/**
 * Each row holds name, title, number, email and organization; empty text means that the card lacks
 * it.
 */
const cards = [
  ['沈佳怡', '招商总监', '13905712468', 'shenjy@yunqibiz.cn', '云栖商务服务有限公司'],
  ['白若溪', '', '13957120341', '', '观澜生物科技有限公司'],
  ['冯子墨', '创始人', '', 'feng@example.com', ''],
];

/** Reads the width that a JPEG names. */
function widthOf(picture: Uint8Array): number {
  // A byte array may be a window onto a larger buffer, so the view takes over its offset and
  // length.
  const view = new DataView(picture.buffer, picture.byteOffset, picture.byteLength);
  // Starts behind the two bytes that open a JPEG. A segment's length counts its own two bytes but
  // not the two of the marker: one at 2 with length 16 is followed by one at 20.
  for (let at = 2; at < picture.length; at += 2 + view.getUint16(at + 2)) {
    // These markers open baseline and progressive frames. Marker, length, precision and height
    // take up seven bytes, and the width comes next.
    if ([0xc0, 0xc2].includes(picture[at + 1])) return view.getUint16(at + 7);
  }
  return 0;
}

async function readCard(call: Call): Promise<CardIdentifyResult> {
  const file = await keepUpload(call, 'Sourceimage');
  const width = widthOf(file.content as Uint8Array);
  // Width 540 gives the first card, any other even width the second and an odd one the third: 800
  // reads as 1, 801 as 2. A picture without a frame header has width 0 and gets the second.
  const [name, title, number, email, organization] = cards[width === shellCard ? 0 : 1 + (width % 2)];
  // A field is either a list with one item or undefined, never an empty list.
  const read = <T>(value: string, item: T) => (value ? [{ item }] : undefined);
  return {
    Attach: attached(file),
    CardReader: {
      data: {
        formatted_name: read(name, name),
        title: read(title, title),
        telephone: read(number, { number }),
        email: read(email, email),
        organization: read(organization, { name: organization }),
      },
    },
  };
}

export const clues: Controllers = {
  'Clue/Clue': {
    'GET GetPaged': listOf,
    'GET GetEnumClueStatusCount': call => {
      // Counts what the user owns, for managers as well.
      const own = call.data.clues.filter(clue => isOwn(clue, call));
      return statuses.map(([ID, CatalogueName]) => ({
        ID,
        CatalogueName,
        Count: own.filter(({ Status }) => Status === ID).length,
      }));
    },
    'GET GetClueConfig': () => ({ IsPublishClue: true }),
    'GET Get': detailOf,
    'POST Post': addClue,
    'PUT put': call => {
      const clue = findForChange(call, call.id);
      Object.assign(clue, pick(call.body, clueFields));
      return clue.ID;
    },
    'POST Forwarding': call => {
      const { IDs, OperatorID, Operator } = call.body;
      const person = requireRow(call.data.people, OperatorID, '负责人不存在');
      // ID and name have to belong to the same person, since both are copied onto the clue.
      if (person.RealName !== Operator) throw new Refusal('负责人不存在');
      // map checks every ID before the loop changes the first clue. With IDs 4 and 9, of which 9
      // is converted, clue 4 stays as it was, too.
      for (const clue of IDs.map((id: unknown) => findForManager(call, id)))
        Object.assign(clue, { OperatorID, Operator, IsAllot: true, Status: FOLLOWIN, isPublished: false });
      return true;
    },
    'POST Loot': call => {
      const clue = findClue(call, call.body.ClueID);
      if (!leasingRoleOf(call.user).codes.length) throw new Refusal('只有招商人员可以抢单');
      // Taking a clue ends its publication, so a second taker is refused here.
      if (!clue.isPublished || clue.IsAllot) throw new Refusal('该线索已被其他人抢走');
      const { ID: OperatorID, RealName: Operator } = call.user;
      Object.assign(clue, { OperatorID, Operator, IsAllot: true, Status: FOLLOWIN, isPublished: false });
      return true;
    },
    'POST Publish': call => {
      const { IDs, IsPublish } = call.body;
      // As with forwarding, one refused ID leaves all of them unchanged. A false IsPublish
      // withdraws the clues.
      for (const clue of IDs.map((id: unknown) => findForManager(call, id))) clue.isPublished = IsPublish;
      return true;
    },
    'POST RepealClue': call =>
      changeStatus(call, status => ![INVALIDATED, CONVERTED].includes(status), INVALIDATED),
    'POST RecoverClue': call => changeStatus(call, status => status === INVALIDATED, FOLLOWIN),
  },
  'Clue/ClueTrace': {
    'POST Post': call => {
      const { Attach } = call.body;
      const recording = Attach && { Attachs: [attached(Attach)] };
      return addTrace(call, { ...pick(call.body, traceFields), ...recording });
    },
    'PUT put': call => {
      const trace = requireRow(call.data.clueTraces, call.id, '跟踪记录不存在');
      const { ID, InputerID, Inputer, InputTime, Attachs } = call.body;
      const isSame = ID === trace.ID && Inputer === trace.Inputer && InputTime === trace.InputTime;
      if (!isSame || InputerID !== call.user.ID) throw new Refusal('只能修改自己的记录');
      // Without Attachs in the body the held ones stay, as Object.assign skips undefined sources;
      // an empty list clears them.
      Object.assign(trace, pick(call.body, traceFields), Attachs && { Attachs: Attachs.map(attached) });
      return true;
    },
  },
  'Clue/Discern': { 'POST DiscernVoiceAddTrack': addSpoken },
  'CardIdentify/Index': { 'POST DiscernCard': readCard },
};
