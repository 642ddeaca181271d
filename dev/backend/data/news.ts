import type { NotificationItem, NotificationKind } from '../../../src/api/home/records.ts';
import { ProcessItemType } from '../../../src/api/workorder/records.ts';
import { isPropertyStaff, type OrderData } from '../flow.ts';
import type { Document } from './documents.ts';
import { bind, picture, type StoredFile } from './files.ts';
import type { Person } from './people.ts';
import { inDays, inHours } from './times.ts';

export interface Notice {
  ID: number;
  Title: string;
  Type: string;
  PublishTime: string;
  Images?: string[];
  Inputer: string;
  Content: string;
}

const notices: [title: string, type: string, hoursAgo: number, content: string][] = [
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
];

/** By the type of the notice; the others have none. */
const noticePictures: Record<string, string | undefined> = {
  停运通知: 'notice-1',
  活动通知: 'notice-2',
  施工公告: 'notice-3',
};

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

const { cgsp, thsp, rkqr, bfqr, qxbg, kcpd, pbqr, jysq, ghsq, tcqsp, czsq } = ProcessItemType;

/** Notices about documents: what they say, and where their address leads on the web side. */
const subjects: [type: ProcessItemType, subject: string, page: string, table?: string][] = [
  [czsq, '常驻申请待审核', ':personnelmanage_permanentaudit'],
  [cgsp, '采购申请待审批', ':warehouse_warehousemanage/purchase'],
  [thsp, '退货申请待审批', ':warehouse_warehousemanage/returnOrder', 'Q7415ReturnOrder'],
  [rkqr, '入库单待确认', ':warehouse_warehousemanage/housingRegisterConfirm'],
  [kcpd, '库存盘点待审核', ':warehouse_takestock/audit'],
  [pbqr, '排班表待确认', ':propertymanageschedule_workforce'],
  [bfqr, '报废登记待确认', ':warehouse_warehousemanage/scrapConfirm'],
  [tcqsp, '停车券申请待审批', ':vehiclemanage_vehicle/audit'],
  [ghsq, '借用物品归还待审核', ':warehouse_goodsborrow/audithousing'],
  [jysq, '物品借用待审核', ':warehouse_goodsborrow/audit'],
  [qxbg, '会员资料已更新', ':member/detail'],
];

export function news(people: Person[], orders: OrderData[], documents: Document[], alarmID: number) {
  const messages: Message[] = [];
  const tell = (
    ownerID: number,
    Subject: string,
    page: string,
    id: number,
    BindTableName: string,
    hoursAgo: number,
  ) =>
    messages.push({
      ownerID,
      kind: 2,
      Message: {
        Subject,
        SendTime: inHours(-hoursAgo),
        ExternalUrl: `https://web.invalid/#/${page}?ID=${id}#detail`,
        BindTableName,
      },
      Delivery: { ID: 970_001 + messages.length, IsRead: hoursAgo > 30 },
    });
  for (const person of people.filter(({ LoginName }) => LoginName)) {
    const { ID } = person;
    // Only the property office sees every order.
    for (const [index, order] of orders.slice(0, isPropertyStaff(person) ? 24 : 0).entries()) {
      tell(ID, `工单${order.OrderNo}有新的进度`, ':ticket_gdgl/', order.ID, 'TQWorkOrder', 1 + index * 9);
    }
    for (const [index, [type, subject, page, table = '']] of subjects.entries()) {
      const document = documents.find(candidate => candidate.type === type)!;
      tell(ID, subject, page, document.record.ID, table, 2 + index * 7);
    }
    tell(ID, '配电房温度过高告警', ':security_manage/view', alarmID, 'Q7415AlarmRecord', 1);
    tell(ID, '物品领用待审批', ':warehouse_warehousemanage/goodsApplyEdit', 1, 'Q7415GoodsRegister', 4);
    tell(ID, '物品领用已登记', ':warehouse_warehousemanage/goodsApplyEdit', 1, '', 40);
    tell(ID, '出库登记待补充', ':warehouse_warehousemanage/goodsRegisterEdit', 1, '', 11);
  }
  messages.sort((a, b) => (a.Message.SendTime < b.Message.SendTime ? 1 : -1));

  const pictures: StoredFile[] = [];
  const address = (file: StoredFile) => {
    pictures.push(file);
    return file.Url;
  };
  return {
    messages,
    pictures,
    notices: notices.map(([Title, Type, hoursAgo, Content], index): Notice => {
      const ID = 801 + index;
      const photo = noticePictures[Type];
      const Images = photo ? [address(bind(picture(photo), ['Q7415NoticeAnnouncement', ID]))] : undefined;
      return { ID, Title, Type, PublishTime: inHours(-hoursAgo), Images, Inputer: '周敏', Content };
    }),
    banners: [1, 2, 3].map(Sort => ({
      ID: 820 + Sort,
      Sort,
      IsValid: true,
      Images: [address(picture(`banner-${Sort}`))],
      Link: '',
    })),
    scenes: scenes.map(([SceneCode, SceneName], index) => ({ ID: 41 + index, SceneCode, SceneName })),
    /** The scenes that a person has switched off. */
    mutedScenes: new Map<number, Set<number>>(),
  };
}
