/*
 * Works out who is to hear of an order, a document or an alarm, and fills the inboxes with it; it
 * also supplies notices, banners and message scenes. documentNews and orderNews only describe news
 * as recipients, subject and page, while tell turns each description into one message per
 * recipient. The function news runs this over the sample records and sorts the result by time.
 * handTo does the same for a single document when it gets a new auditor.
 */
import { type NotificationItem, type NotificationKind, TerminalType } from '../../../src/api/home/records.ts';
import { ProcessItemType } from '../../../src/api/workorder/records.ts';
import { type FlowState, isHandler, nodeOf, type OrderData } from '../flow.ts';
import type { Document } from './documents.ts';
import { bind, picture, type StoredFile } from './files.ts';
import { groups, type Person } from './people.ts';
import { inDays, inHours, now } from './times.ts';

export interface Notice {
  ID: number;
  Title: string;
  Type: string;
  PublishTime: string;
  Images?: string[];
  Inputer: string;
  Content: string;
  /** Published, and in which client. */
  Status: number;
  /**
   * Tells the clients apart: tenantClient for the tenants' own, TerminalType.OA for the staff's.
   */
  TerminalTypeID: number;
}

/** Where the tenants read theirs. */
const tenantClient = 1;

/**
 * A function, so that the date in the first title is worked out anew at each call. From a date
 * such as 2026-03-08 the slice leaves 03-08, and the replacement makes it 03月08, with 日 following
 * in the template.
 */
const notices = (): [title: string, type: string, hoursAgo: number, content: string][] => [
  [
    `B座货梯${inDays(2).slice(5).replace('-', '月')}日夜间停运检修通知`,
    '停运通知',
    3,
    '<p>因年度检验需要，B座货梯将于当日22:00至次日6:00停运。</p><p>请提前安排大件物品的搬运，紧急情况请联系值班电话。</p>',
  ],
  [
    '消防疏散演练安排',
    '活动通知',
    27,
    '<p>本周五15:00将在A座进行<b>消防疏散演练</b>，请各单位指定一名联络人。</p>',
  ],
  ['地库B2层C区排水沟改造公告', '施工公告', 51, '<p>施工期间C区车位临时封闭，请停放至B区。</p>'],
  ['冬季用电安全提醒', '安全提示', 99, '<p>离开办公室前请关闭取暖设备。</p>'],
  ['空调主机切换时间调整', '服务通知', 170, '<p>工作日空调开启时间调整为7:30。</p>'],
  ['园区班车时刻调整', '服务通知', 290, '<p>晚间末班车延至21:10。</p>'],
  ['【草稿】春节值班安排', '服务通知', 1, '<p>待补充。</p>'],
  ['租户满意度调查邀请', '租户通知', 2, '<p>请各租户填写问卷。</p>'],
];

/** By the type of the notice; the others have none. */
const noticePictures: Record<string, string | undefined> = {
  停运通知: 'notice-1',
  活动通知: 'notice-2',
  施工公告: 'notice-3',
};

/**
 * The position counts: the scene IDs run from 41 in this order, so a new scene in the middle would
 * shift those after it.
 */
const scenes = Object.entries({
  WORKORDER: '工单提醒',
  WorkAndWebNews: '待办消息',
  ywxx: '业务消息',
  ParkPush: '园区通知',
  RentalProject: '招商项目',
  Contract: '合同',
  Bill: '账单',
  Clue: '线索',
  Invoice: '发票',
  Visit: '走访',
  ParkReport: '周报',
});

export interface Message extends NotificationItem {
  ownerID: number;
  kind: NotificationKind;
}

const { cgsp, thsp, rkqr, bfqr, kcpd, pbqr, jysq, ghsq, tcqsp, czsq } = ProcessItemType;

/** What people are told of a record, and where its address leads on the web side. */
interface News {
  /**
   * May hold undefined, for instance when an order has no principal; tell skips such recipients.
   */
  to: (number | undefined)[];
  subject: string;
  page: string;
  id: number;
  table?: string;
}

type Subject = [subject: string, page: string, table?: string];

/** What whoever decides on a document is told. */
const subjects: Partial<Record<ProcessItemType, Subject>> = {
  [czsq]: ['常驻申请待审核', ':personnelmanage_permanentaudit'],
  [cgsp]: ['采购申请待审批', ':warehouse_warehousemanage/purchase'],
  [thsp]: ['退货申请待审批', ':warehouse_warehousemanage/returnOrder', 'Q7415ReturnOrder'],
  [rkqr]: ['入库单待确认', ':warehouse_warehousemanage/housingRegisterConfirm'],
  [kcpd]: ['库存盘点待审核', ':warehouse_takestock/audit'],
  [pbqr]: ['排班表待确认', ':propertymanageschedule_workforce'],
  [bfqr]: ['报废登记待确认', ':warehouse_warehousemanage/scrapConfirm'],
  [tcqsp]: ['停车券申请待审批', ':vehiclemanage_vehicle/audit'],
  [ghsq]: ['借用物品归还待审核', ':warehouse_goodsborrow/audithousing'],
  [jysq]: ['物品借用待审核', ':warehouse_goodsborrow/audit'],
};

/**
 * Yields nothing when the document has no auditor or its type has no entry in subjects, so callers
 * needn't check either.
 */
export function documentNews({ type, auditor, record }: Document): News[] {
  const [subject, page, table] = subjects[type] ?? [];
  return subject && page && auditor ? [{ to: [auditor], subject, page, id: record.ID, table }] : [];
}

/** Requisitions have registers of their own, which lead back to them. */
export const registerOffset = 1_000_000;

const applyEdit = ':warehouse_warehousemanage/goodsApplyEdit';

/** By the status of a requisition: what is told to its submitter, or to whoever has the next step. */
const requisitionSubjects: Record<string, { by?: Subject; submitter?: Subject[] }> = {
  待审批: { by: ['物品领用待审批', applyEdit, 'Q7415GoodsRegister'] },
  处理中: {
    by: ['物品待出库', applyEdit, 'Q7415GoodsRegister'],
    submitter: [
      ['物品领用已审批', applyEdit, 'Q7415GoodsRegister'],
      ['出库登记待补充', ':warehouse_warehousemanage/goodsRegisterEdit'],
    ],
  },
  已完成: { submitter: [['物品领用已登记', applyEdit]] },
};

/** An order concerns whoever has reported it, does it, or has the next step. Whoever has moved it knows. */
export function orderNews(
  { ID, OrderNo }: OrderData,
  state: FlowState,
  people: Person[],
  mover?: number,
): News[] {
  const { name } = nodeOf(state);
  // Worked out from the present node, so the state must have been moved before its news is asked
  // for.
  const handlers = people.filter(person => isHandler(state, person)).map(person => person.ID);
  if (name === '暂存') return [];
  if (state.plan.code !== 'wuply') {
    // The set keeps somebody who is both submitter and handler from being told twice.
    const concerned = new Set([state.submitter?.ID, state.principal?.ID, ...handlers]);
    const to = [...concerned].filter(id => id !== mover);
    const subject = `工单${OrderNo}有新的进度`;
    return [{ to, subject, page: ':ticket_gdgl/', id: ID, table: 'TQWorkOrder' }];
  }
  // Requisitions go by the name of their node: 处理中 gives one item to the handlers and two to the
  // submitter, while a name without an entry gives none. The mover isn't left out here, unlike
  // with the other orders.
  const { by, submitter = [] } = requisitionSubjects[name] ?? {};
  // The shift sets the register's ID apart from the order's: order 200001 leads to register
  // 1200001.
  const about = ([subject, page, table]: Subject, to: News['to']) => ({
    to,
    subject,
    page,
    table,
    id: ID + registerOffset,
  });
  return [
    ...(by ? [about(by, handlers)] : []),
    ...submitter.map(entry => about(entry, [state.submitter?.ID])),
  ];
}

/** Puts news on top of the inboxes of those whom it is for. */
export function tell(messages: Message[], news: News[], SendTime = now()): void {
  for (const { to, subject, page, id, table: BindTableName = '' } of news) {
    for (const ownerID of to) {
      if (!ownerID) continue;
      // The ID is worked out before the message is inserted, so the first gets 970001 and the next
      // 970002. They stay unique as long as messages are only added. Whatever was sent more than
      // four and a half hours ago starts as read.
      messages.unshift({
        ownerID,
        kind: 2,
        Message: {
          Subject: subject,
          SendTime,
          ExternalUrl: `https://web.invalid/#/${page}?ID=${id}#detail`,
          BindTableName,
        },
        Delivery: { ID: 970_001 + messages.length, IsRead: SendTime < inHours(-4.5) },
      });
    }
  }
}

/** Gives a document to whoever decides on it next: he learns of it, and has a day for it. */
export function handTo(messages: Message[], document: Document, auditor?: number): void {
  // The auditor has to be set before tell runs, because documentNews reads it from the document.
  // Without an auditor the old one and the due time are cleared, and nobody is told.
  Object.assign(document, { auditor, due: auditor && inHours(24) });
  tell(messages, documentNews(document));
}

interface Work {
  orders: OrderData[];
  states: Map<number, FlowState>;
}

export function news(people: Person[], { orders, states }: Work, documents: Document[], alarmID: number) {
  const messages: Message[] = [];
  for (const order of orders) {
    const state = states.get(order.FlowStateID)!;
    // The last log entry gives both the person who needs no message and the time of sending. With
    // empty logs both are undefined: nobody is left out, and tell falls back to the present time.
    const { userID, InputTime } = state.logs.at(-1) ?? {};
    tell(messages, orderNews(order, state, people, userID), InputTime);
  }
  for (const document of documents) tell(messages, documentNews(document), document.record.InputTime);
  const guards = people.filter(({ GroupCodes }) =>
    GroupCodes.some(code => code === groups.patrol || code === groups.dispatcher),
  );
  const alarm = { subject: '配电房温度过高告警', page: ':security_manage/view', table: 'Q7415AlarmRecord' };
  tell(messages, [{ ...alarm, to: guards.map(({ ID }) => ID), id: alarmID }], inHours(-1));
  // Messages were put on top record by record, which isn't the order of time, so they are sorted
  // once at the end. Their IDs still follow the order of creation.
  messages.sort((a, b) => (a.Message.SendTime < b.Message.SendTime ? 1 : -1));

  const pictures: StoredFile[] = [];
  // Notes the file in pictures while handing out its address, so that every image named in the
  // notices and banners is also returned as a file. The five banners share three pictures: 1, 2,
  // 3, 1, 2.
  const address = (file: StoredFile) => {
    pictures.push(file);
    return file.Url;
  };
  return {
    messages,
    pictures,
    notices: notices().map(([Title, Type, hoursAgo, Content], index): Notice => {
      const ID = 801 + index;
      const photo = noticePictures[Type];
      const Images = photo ? [address(bind(picture(photo), ['Q7415NoticeAnnouncement', ID]))] : undefined;
      // The mark in the title is what makes a draft: its Status becomes 0, while the others get 1.
      const isDraft = Title.startsWith('【草稿】');
      return {
        ID,
        Title,
        Type,
        PublishTime: inHours(-hoursAgo),
        Images,
        Inputer: '周敏',
        Content,
        Status: isDraft ? 0 : 1,
        TerminalTypeID: Type === '租户通知' ? tenantClient : TerminalType.OA,
      };
    }),
    // The last two are past, and for the tenants' client.
    banners: [1, 2, 3, 4, 5].map(Sort => ({
      ID: 820 + Sort,
      Sort,
      IsValid: Sort !== 4,
      TerminalTypeID: Sort === 5 ? tenantClient : TerminalType.OA,
      Images: [address(picture(`banner-${((Sort - 1) % 3) + 1}`))],
      Link: '',
    })),
    scenes: scenes.map(([SceneCode, SceneName], index) => ({ ID: 41 + index, SceneCode, SceneName })),
    /** The scenes that a person has switched off. */
    mutedScenes: new Map<number, Set<number>>(),
  };
}
