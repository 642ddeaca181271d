import type { FormControl } from '@/api/flowstate/records';
import type { ProcessItem } from '@/api/home/records';
import { materialAuditStatusText } from '@/api/stock/records';
import { permanentStatusText } from '@/api/visitors/records';
import { type Order, ProcessItemType } from '@/api/workorder/records';
import type { RecordLine } from '@/components/RecordRow';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { findControls } from '@/shared/flowControls';

const { wxgd, wbgd, xjgd, bfqr, qxbg, ygzx, rlbg, kcpd, pbqr, fksq, tcqsp, jysq, ghsq } = ProcessItemType;

const timeText = (time?: string | number): string => formatDate(time, 'yyyy.MM.dd hh:mm');

// ---- What an order's form adds ----

/** A later control of the same name wins. */
const controlsByName = (controls: readonly FormControl[]): Record<string, FormControl['Value']> =>
  Object.fromEntries(controls.map(({ ControlName, Value }) => [ControlName, Value]));

function detailLines(order: Order, controls: readonly FormControl[]): ProcessItem['datas'] {
  const form = controlsByName(controls);
  switch (order.FlowStateStatus) {
    case '延时审核':
      return [
        { title: '预计延时时间', value: timeText(form.预计延时时间) },
        { title: '延时原因', value: form.申请延时原因 },
      ];
    case '关闭审核':
      return [
        [wbgd, xjgd].includes(order.CatalogueID)
          ? { title: '申请时间', value: timeText(order.InputTime) }
          : { title: '申请人', value: order.Inputer },
        { title: '关闭原因', value: form.关闭原因 },
      ];
  }
}

function readForm({ orderObj, stateObj }: ProcessItem): Pick<ProcessItem, 'datas' | 'remark'> {
  const { Controls }: { Controls: FormControl[] } = JSON.parse(stateObj!.FormData);
  const isConfirmed = orderObj!.CatalogueID === wxgd && orderObj!.FlowStateStatus === '主管确认';
  const remark = findControls({ Controls, ControlCode: 'TQWorkOrder_Q7415Remark' }).Value;
  return { datas: detailLines(orderObj!, Controls), remark: isConfirmed ? remark : undefined };
}

/** Adds what only the form of an order tells: why it is to be delayed or closed, and what was remarked. */
export const annotateProcessItems = (items: readonly ProcessItem[] = []): ProcessItem[] =>
  items.map(item => {
    if (!item.orderObj) return item;
    try {
      return { ...item, ...readForm(item) };
    } catch {
      // An order whose form can't be read is listed without these lines.
      return item;
    }
  });

// ---- What a row says ----

/** What a row says about an item, and the route that it opens, below the page that lists it. */
interface ProcessLook {
  title: string;
  lines: RecordLine[];
  route: string;
}

const together = (...values: (string | undefined)[]): RecordLine => ({ value: joinNonEmpty(values, ' | ') });
const at = (time: string): RecordLine => ({ value: timeText(time), look: 'soft' });

/** A record that may come under any of several names; its kind says what it holds. */
type Carried = NonNullable<ProcessItem['takeStockObj']> &
  NonNullable<ProcessItem['scheduleObj']> &
  NonNullable<ProcessItem['ticketObj']> &
  NonNullable<ProcessItem['outRegister']>;

const carriedBy = ({ takeStockObj, scheduleObj, ticketObj, outRegister, housingObj }: ProcessItem) =>
  (takeStockObj ?? scheduleObj ?? ticketObj ?? outRegister ?? housingObj) as Carried | undefined;

const looksByType: Record<number, ((record: Carried) => ProcessLook) | undefined> = {
  [jysq]: ({ ID, FlowStatus, Title, Inputer, InputTime }) => ({
    title: joinNonEmpty(['借用申请', FlowStatus], '-'),
    lines: [{ value: Title, isCut: true }, together(Inputer, timeText(InputTime))],
    route: `borrowDetail/${ID}`,
  }),
  [ghsq]: ({ ID, Title, Inputer, InputTime }) => ({
    title: '归还申请',
    lines: [{ value: Title }, together(Inputer, timeText(InputTime))],
    route: `borrowRevertDetail/${ID}`,
  }),
  [kcpd]: ({ ID, TakeTime, Operator, WareHouse, InputTime }) => ({
    title: `${formatDate(TakeTime, 'yyyy年MM月')}库存盘点`,
    lines: [together(Operator, WareHouse), at(InputTime)],
    route: `takeStockDetail/${ID}`,
  }),
  [pbqr]: ({ ID, Inputer, GroupName, InputTime }) => ({
    title: '排班确认',
    lines: [together(Inputer, GroupName), at(InputTime)],
    route: `schedulingConfirm/${ID}`,
  }),
  [tcqsp]: ({ ID, StatusName, Applyer, ApplyNo, InputTime }) => ({
    title: joinNonEmpty(['停车券审批', StatusName], '-'),
    lines: [together(Applyer, ApplyNo), at(InputTime)],
    route: `ticketApprovalDetail/${ID}`,
  }),
};

/** The first that the item has decides. */
const looksByName: ((item: ProcessItem) => ProcessLook | undefined)[] = [
  ({ permanentObj: application }) =>
    application && {
      title: `常驻申请-${permanentStatusText(application)}`,
      lines: [together(application.Name, application.Mobile), at(application.InputTime)],
      route: `permanentDetail/${application.ID}`,
    },
  ({ purchaseObj: purchase }) =>
    purchase && {
      title: `采购-${materialAuditStatusText(purchase.AuditStatus)}`,
      lines: [together(purchase.Inputer, purchase.Dept), at(purchase.InputTime)],
      route: `purchaseDetail/${purchase.ID}`,
    },
  ({ returnObj: goods }) =>
    goods && {
      title: `退货-${materialAuditStatusText(goods.AuditStatus)}`,
      lines: [together(goods.Inputer, goods.Dept), { text: '退货理由', value: goods.ReturnReason }],
      route: `returnDetail/${goods.ID}`,
    },
  ({ housingObj: housing }) =>
    housing && {
      title: '入库确认',
      lines: [{ text: '入库名称', value: housing.Title }, at(housing.InputTime)],
      route: `warehousingDetail/${housing.ID}`,
    },
  ({ type, outRegister: scrap }) =>
    scrap && {
      title: `${type === bfqr ? '库存内' : '库存外'}报废确认`,
      lines: [{ value: scrap.Title }, together(scrap.Inputer, timeText(scrap.InputTime))],
      route: `scrapDetail/${scrap.ID}`,
    },
  ({ type, authLogObj: change }) =>
    change && {
      title: type === qxbg ? '权限变更' : type === ygzx ? '卡片注销' : '人脸变更',
      lines: [
        together(change.Proposer, timeText(change.InputTime)),
        { text: '申请描述', value: change.Remark, isCut: true },
      ],
      route: type === rlbg ? `face/${change.ProposerID}?isProcess=1` : `authorityChangeDetail/${change.ID}`,
    },
  ({ type, orderObj: order, datas, remark }) =>
    order && {
      title: joinNonEmpty([order.CatalogueName, order.FlowStateStatus], '-'),
      lines: datas?.map(({ title, value }) => ({ text: title, value })) ?? [
        together(type === fksq ? order.PrincipalUser : order.Inputer, timeText(order.InputTime)),
        ...(remark ? [{ text: '备注', value: remark }] : []),
      ],
      route: `workorderDetail/${order.ID}?isProcess=1`,
    },
];

function lookOf(item: ProcessItem): ProcessLook | undefined {
  const carried = carriedBy(item);
  const look = carried && looksByType[item.type]?.(carried);
  if (look) return look;
  for (const describe of looksByName) {
    const found = describe(item);
    if (found) return found;
  }
}

/** The lines of an item's row, and the route that it opens. An item of a kind that the client doesn't know has neither. */
export function describeProcessItem(item: ProcessItem): { lines: RecordLine[]; route?: string } {
  const look = lookOf(item);
  if (!look) return { lines: [] };
  return { lines: [{ value: look.title, look: 'strong' }, ...look.lines], route: look.route };
}

/** Where time is short, an order says whom to call. */
export function describeDueItem(item: ProcessItem): ReturnType<typeof describeProcessItem> {
  const { lines, route } = describeProcessItem(item);
  const { orderObj: order, datas } = item;
  if (!order || datas) return { lines, route };
  return { lines: [lines[0], together(order.Inputer, order.InputerMobile), at(order.InputTime)], route };
}

/** Whether the time of an item runs out: an order's own word comes first. */
export const overStatusOf = ({ orderObj, overStatus }: ProcessItem): number | undefined =>
  orderObj?.OverStatus || overStatus;

/** Names the order or document behind an item; the kinds count their records each by themselves. */
export function processItemKey(item: ProcessItem): string | undefined {
  const record = Object.values(item).find(member => member?.ID);
  return record && `${item.type}-${record.ID}`;
}
