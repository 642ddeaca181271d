/*
 * Answers the requests of the home pages: the process center, messages, scenes, notices, banners
 * and parks. The entries of the process center are not stored. They are worked out per request
 * from the orders and documents, seen through the eyes of the calling user, and the same filtered
 * list feeds both the counts and the paged list, so the two agree. Messages are reached through
 * ownMessages, which keeps users to their own. Reading, deleting, muting scenes and noting who
 * read a notice change the shared data in place, so later requests see the result.
 */
import type { NoticeReading, ProcessCount, ProcessItem } from '../../../src/api/home/records.ts';
import {
  type Order,
  OrderOverStatus,
  ProcessItemType,
  WorkOrderTrigger,
} from '../../../src/api/workorder/records.ts';
import { type Call, type Controllers, Refusal } from '../backend.ts';
import { couponStatus } from '../coupons.ts';
import type { Document } from '../data/documents.ts';
import type { Message } from '../data/news.ts';
import { groups, isTenant } from '../data/people.ts';
import { companyOf } from '../data/places.ts';
import { inDays } from '../data/times.ts';
import { concerns, decisions, isPropertyStaff, overStatus, showOrder } from '../flow.ts';
import { asked, found, paged, requireFixed, requireRow, requireSelf } from '../lists.ts';

// ---- Process center: what waits for a user, and what he has decided ----

enum Progress {
  /**
   * The values double as positions in the list of labels in processCounts and are compared with
   * the Status of the query in GetProcessList, so they cannot be renumbered on their own.
   */
  Waiting = 0,
  Handled = 1,
  Returned = 2,
}

/**
 * One order or document as a single user sees it. The time is that of filing while it waits and
 * that of the user's decision afterwards; the period filter and the sorting both use it.
 */
interface Entry {
  status: Progress;
  time: string;
  item: ProcessItem;
}

/** An item waits for a user since it was filed, or the user has decided on it; otherwise it is none of theirs. */
function progressOf(
  waits: boolean,
  filed: string,
  last?: { time: string; isReturn: boolean },
): Pick<Entry, 'status' | 'time'> | undefined {
  // Waiting wins over an earlier decision: an item that comes back to somebody who has decided on
  // it before shows as waiting again, under its filing time.
  if (waits) return { status: Progress.Waiting, time: filed };
  return last && { status: last.isReturn ? Progress.Returned : Progress.Handled, time: last.time };
}

function orderEntries(call: Call): Entry[] {
  const { data, user } = call;
  return data.orders.flatMap((order): Entry[] => {
    // An order whose flow state is not in the map would fail on the next line, so an order has to
    // be stored together with its state.
    const state = data.states.get(order.FlowStateID)!;
    // All three conditions must hold for the same route: it leaves the current node, its trigger
    // is a decision, and it concerns this user.
    const waits = state.plan.routes.some(
      way => way.from.includes(state.node) && decisions.includes(way.trigger) && concerns(state, way, user),
    );
    // Relies on the logs standing in order of time. Whoever returned an order and approved it
    // later counts as having handled it, not returned it.
    const last = state.logs.findLast(
      ({ userID, trigger }) => userID === user.ID && decisions.includes(trigger),
    );
    const progress = progressOf(
      waits,
      order.InputTime,
      last && { time: last.InputTime, isReturn: last.trigger === WorkOrderTrigger.AuditReturn },
    );
    if (!progress) return [];
    // Built only once it is clear that the order belongs in the user's list.
    const orderObj: Order = showOrder(order, user, data);
    return [
      {
        ...progress,
        item: {
          type: orderObj.CatalogueID,
          overStatus: orderObj.OverStatus,
          orderObj,
          stateObj: { ID: state.ID, FormData: JSON.stringify(state.form) },
        },
      },
    ];
  });
}

const { czsq, cgsp, thsp, rkqr, bfqr, kcwbf, qxbg, ygzx, rlbg, kcpd, pbqr, tcqsp, jysq, ghsq } =
  ProcessItemType;

/** Under which name each kind of document travels. */
const members: Partial<Record<ProcessItemType, keyof ProcessItem>> = {
  [czsq]: 'permanentObj',
  [cgsp]: 'purchaseObj',
  [thsp]: 'returnObj',
  [rkqr]: 'housingObj',
  [bfqr]: 'outRegister',
  [kcwbf]: 'outRegister',
  [qxbg]: 'authLogObj',
  [ygzx]: 'authLogObj',
  [rlbg]: 'authLogObj',
  [kcpd]: 'takeStockObj',
  [pbqr]: 'scheduleObj',
  [tcqsp]: 'ticketObj',
  [jysq]: 'outRegister',
  [ghsq]: 'housingObj',
};

/**
 * Unlike an order, a document waits for exactly one person, its auditor, and carries the decisions
 * already made in handled, oldest first.
 */
function documentEntry({ type, record, auditor, due, handled }: Document, userID: number): Entry[] {
  const waits = auditor === userID;
  const last = handled.findLast(decision => decision.userID === userID);
  const progress = progressOf(waits, record.InputTime, last);
  if (!progress) return [];
  // The name of the status goes into a copy, so the stored record stays without it.
  const shown = type === tcqsp ? { ...record, StatusName: couponStatus[record.Status] } : record;
  // A kind of document that members does not list would travel under the key "undefined", so a new
  // kind needs its entry there. The due time matters only to the user it waits for; for others the
  // status is 0.
  const item = { type, overStatus: waits ? overStatus(due) : 0, [members[type]!]: shown };
  return [{ ...progress, item }];
}

/** The entries that a query covers, newest first. */
function processEntries(call: Call): Entry[] {
  const { data, query, user } = call;
  const type = asked(query, 'OrderTypeID');
  // DateType 2 gives 7 days and so inDays(-6), because today counts as one of the seven. A
  // DateType outside the table leaves since empty, and then no time is too early.
  const days = { 1: 1, 2: 7, 3: 30, 4: 365 }[asked(query, 'DateType')];
  const since = days ? inDays(1 - days) : '';
  // Times are compared as text, which needs a format that sorts by time. A type that is empty, 0
  // or not a number lets every kind through.
  return [...orderEntries(call), ...data.documents.flatMap(document => documentEntry(document, user.ID))]
    .filter(({ item, time }) => (!Number(type) || String(item.type) === type) && time >= since)
    .sort((a, b) => (a.time < b.time ? 1 : -1));
}

/**
 * Counts after the filters for kind and period, but regardless of any Status in the query.
 */
function processCounts(call: Call): ProcessCount[] {
  requireSelf(call, 'AccountID');
  const entries = processEntries(call);
  // The position of a label is its status: the second one has index 1, which is Progress.Handled.
  // A status without entries is still listed, with a count of 0.
  return ['待办理', '已办理', '已退回'].map((StatusDesc, Status) => ({
    Status,
    StatusDesc,
    Count: entries.filter(({ status }) => status === Status).length,
  }));
}

const processCenter: Controllers[string] = {
  'GET GetProcessCountList': processCounts,
  'GET GetProcessList': call => {
    // An empty Status turns into 0 and thus means Waiting.
    const status = Number(asked(call.query, 'Status'));
    const isDue = asked(call.query, 'IsDue') === '1';
    // AccountID is checked only for the due list; the entries are those of the signed-in user
    // either way.
    if (isDue) requireSelf(call, 'AccountID');
    const items = processEntries(call)
      .filter(
        entry => entry.status === status && (!isDue || entry.item.overStatus !== OrderOverStatus.Normal),
      )
      .map(({ item }) => item);
    return paged(items, call.query, 10);
  },
  'GET GetControlMenuList': ({ user }) =>
    Object.entries({
      ProcessCenter: true,
      GoodsApply: !isTenant(user),
      GoodsRepair: true,
      GoodsTenantRepair: isTenant(user) || user.GroupCodes.includes(groups.dispatcher),
      MyReceiver: isPropertyStaff(user),
      Equipment: isPropertyStaff(user),
      SecurityVideo: isPropertyStaff(user),
      RemoteControl: user.GroupCodes.includes(groups.dispatcher),
      LightingControl: user.GroupCodes.includes(groups.dispatcher),
    }).map(([Key, Value]) => ({ Key, Value })),
  'GET GetCustomerName': ({ user, data }) => companyOf(user, data.tenants).CustomerName,
  'GET GetRoleUsers': ({ data, query }) =>
    data.people
      .filter(({ GroupCodes }) => GroupCodes.includes(query.get('code')!))
      .map(({ RealName }) => RealName),
};

// ---- Messages ----

/** Those of the kinds that are asked for. */
function ownMessages({ data, query, user }: Call): Message[] {
  const types = Number(asked(query, 'NotificationType'));
  // The kinds are bits: a NotificationType of 6 covers messages of kind 2 and of kind 4, since 6 &
  // 2 and 6 & 4 are both above 0. With 0 or no number, all kinds pass.
  return data.messages.filter(({ ownerID, kind }) => ownerID === user.ID && (!types || (types & kind) > 0));
}

/**
 * Searches only the user's own messages, so the ID of somebody else's gets the same refusal as one
 * that does not exist.
 */
function findMessage(call: Call): Message {
  const id = Number(call.id || asked(call.query, 'deliveryID'));
  const message = ownMessages(call).find(({ Delivery }) => Delivery.ID === id);
  if (!message) throw new Refusal('消息不存在');
  return message;
}

function deleteMessage(call: Call): true {
  const message = findMessage(call);
  // The filter in ownMessages hands on the stored objects themselves, so indexOf finds this one.
  // With a copy it would give -1, and splice would remove the last message instead.
  call.data.messages.splice(call.data.messages.indexOf(message), 1);
  return true;
}

const messages: Controllers[string] = {
  'GET GetPaged': call => {
    const { query } = call;
    requireSelf(call, 'OwnerID');
    requireFixed(query, { Mailbox: 2 });
    // Compared as text, so "false" leaves the unread ones and an empty value leaves both.
    const isRead = asked(query, 'IsRead');
    // Only these two parts go out; ownerID and kind serve the filtering and stay behind.
    const rows = ownMessages(call)
      .filter(({ Delivery }) => !isRead || String(Delivery.IsRead) === isRead)
      .map(({ Message, Delivery }) => ({ Message, Delivery }));
    return paged(rows, query);
  },
  'POST Read': call => {
    findMessage(call).Delivery.IsRead = true;
    return true;
  },
  'POST ReadAll': call => {
    // Empty for messages of every scene, which is all that the client asks for.
    requireFixed(call.query, { sceneID: '' });
    // A NotificationType in the query narrows this too, because ownMessages applies it.
    for (const { Delivery } of ownMessages(call)) Delivery.IsRead = true;
    return true;
  },
  'DELETE Delete': deleteMessage,
};

// ---- Scenes: the kinds of messages that a user has switched on ----

const scenesOf = ({ data, query, user }: Call) =>
  data.scenes
    .filter(({ SceneName }) => SceneName.includes(asked(query, 'Key')))
    .map(scene => ({ ...scene, IsTake: !data.mutedScenes.get(user.ID)?.has(scene.ID), NoReadCount: 0 }));

/**
 * What is stored is what a user has muted, not what he takes. Somebody without an entry therefore
 * takes every scene, and switching on means deleting.
 */
const switchScenes =
  (isOn: boolean) =>
  ({ body, data, user }: Call): true => {
    const muted = data.mutedScenes.get(user.ID) ?? new Set();
    data.mutedScenes.set(user.ID, muted);
    // Accepts an object with SceneIDs, a bare list or a single ID, as Remove passes it. Number
    // makes "3" match the numeric ID that scenesOf looks up.
    for (const id of [body?.SceneIDs ?? body].flat()) {
      if (isOn) muted.delete(Number(id));
      else muted.add(Number(id));
    }
    return true;
  };

// ---- Notices ----

const notices: Controllers[string] = {
  'GET GetPaged': ({ data, query }) =>
    paged(
      found(data.notices, query, { search: { Key: ['Title'] }, same: ['Status', 'TerminalTypeID'] }),
      query,
    ),
  'GET Get': ({ data, id, query }) =>
    requireRow(data.notices, id || asked(query, 'ID'), '通告不存在或已撤下'),
};

function readersOf({ data, query }: Call): NoticeReading[] {
  const id = asked(query, 'ArticleID');
  return data.noticeReadings.filter(({ BindTableID }) => String(BindTableID) === id);
}

/** The messages of one kind, which count as read once they are listed. */
function listMessages(call: Call) {
  const { query } = call;
  requireFixed(query, { IsSetRead: true });
  const [key, sceneID] = ['Key', 'sceneID'].map(name => asked(query, name));
  const isInbox = asked(query, 'Mailbox') === '2';
  // An unknown or missing scene gives undefined, which does not narrow the list below.
  const scene = call.data.scenes.find(({ ID }) => String(ID) === sceneID);
  // Each folder has its place, which changes nothing about what lies in it.
  asked(query, 'Index');
  // Folders other than the inbox are empty, and so is every known scene except the one for work
  // orders.
  const rows = ownMessages(call).filter(
    ({ Message }) => isInbox && Message.Subject.includes(key) && (!scene || scene.SceneCode === 'WORKORDER'),
  );
  // Happens before paging, so everything that matches becomes read, not just the page that is
  // sent.
  for (const { Delivery } of rows) Delivery.IsRead = true;
  return paged(rows, query);
}

export const home: Controllers = {
  'ProcessCenter/ProcessCenter': processCenter,
  'Notification/Index': messages,
  'OA/Notification': {
    'GET GetAllScene': scenesOf,
    'GET GetNotificationMain': call => scenesOf(call).filter(({ IsTake }) => IsTake),
    'GET GetSearch': scenesOf,
    'POST Take': switchScenes(true),
    'POST CancelTake': switchScenes(false),
    'GET Remove': call => switchScenes(false)({ ...call, body: asked(call.query, 'SceneID') }),
    'GET Get': listMessages,
    'GET Delete': deleteMessage,
  },
  'Notice/Index': {
    'GET GetAll': notices['GET GetPaged'],
    'GET Get': notices['GET Get'],
    'GET GetAllBrowser': call => paged(readersOf(call), call.query),
    'GET GetBrowserCount': call => readersOf(call).length,
    'POST PostBrowser': call => {
      // The reader who is stored comes from the signed-in user, not from the body.
      const { ID: AccountID, RealName: AccountName } = call.user;
      const { BindTableID, BrowserTime } = call.body;
      requireFixed(call.body, { AccountID, AccountName, BindTableName: 'STDArticle' });
      // Each post adds a row, so GetBrowserCount counts readings rather than different people.
      call.data.noticeReadings.push({
        AccountID,
        AccountName,
        BrowserTime,
        BindTableID,
        BindTableName: 'STDArticle',
      });
      return true;
    },
  },
  'Q7415SystemManage/Q7415NoticeAnnouncement': notices,
  'Q7415SystemManage/Q7415BannerPictures': {
    'GET GetPaged': ({ data, query }) =>
      paged(found(data.banners, query, { same: ['IsValid', 'TerminalTypeID'] }), query),
  },
  'Park/Index': { 'GET GetPaged': ({ data, query }) => paged(data.parks, query) },
};
