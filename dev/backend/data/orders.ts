/*
 * Creates the sample work orders together with the flow state behind each. A sample names a kind,
 * a status and the persons; forms fills in the fields, ways lists the routes that lead to the
 * status, and lead walks the state along them as if people had acted. orders joins the handwritten
 * samples with the generated past ones and returns the orders beside a map of states, linked by
 * FlowStateID. Times are counted back from the present, so the data stays recent.
 */
import type { WorkOrderDisplayStatus } from '../../../src/api/workorder/records.ts';
import { type FlowState, move, type OrderData } from '../flow.ts';
import { emptyForm, type FlowPlan, fill, findPlan, valueOf } from './flows.ts';
import type { Person } from './people.ts';
import { firm, parks, tenants } from './places.ts';
import { dayNumber, inDays, inHours } from './times.ts';

type Values = Record<string, string | number>;

const repairs = [
  ['空调不制冷', '会议室空调开机后只送风，室温29℃，下午两点有客户会议，请尽快处理。'],
  ['卫生间漏水', '男卫洗手台下方软管渗水，地面已有积水。'],
  ['门锁故障', '办公室玻璃门锁芯卡住，钥匙插入后转不动。'],
  ['插座没电', '靠窗一排工位插座全部没电，空气开关合上又跳。'],
  ['网络不通', '弱电间交换机指示灯不亮，整层无法上网。'],
];

const publicRepairs = [
  ['其他', '楼顶排水口被树叶堵住，雨后积水。', 'C座屋面'],
  ['灯具不亮', '电梯厅筒灯坏了两盏，晚上看不清台阶。', 'A座6层电梯厅'],
  ['电梯异响', '2号客梯经过8层时有金属摩擦声。', 'B座2号客梯'],
];

const events = [
  ['地库积水', 'B2层C区', 'B2层C区排水沟返水'],
  ['设施损坏', 'A座东门', '旋转门左侧玻璃出现裂纹'],
  ['车辆剐蹭', 'B1层入口', '两车在道闸前剐蹭，车主已到场'],
  ['环境卫生', 'C座卸货区', '纸箱堆放占用消防通道'],
  ['治安纠纷', 'A座大堂', '访客未登记强行进入，已劝离'],
];

const alarms = [
  ['配电房温度过高', '二级', 'B座配电间温感'],
  ['烟感报警', '一级', 'A座9层走廊烟感'],
  ['水浸报警', '二级', 'B2层集水坑探头'],
];

/** What stands in the form of the nth order of a kind that was reported so many hours ago. */
const forms: Record<string, (index: number, ago: number, submitter: Person) => Values> = {
  // Indexes 2, 5, 8 and so on are repairs of the public area, the others come from tenants. All
  // those public indexes leave the same remainder by 3, so the division is needed to vary them:
  // index 5 gives 1, the broken lights. Tenant repairs have no place of their own and take the
  // tenant's address.
  weixiu: (index, ago, submitter) => {
    const all = tenants();
    const tenant = all[index % all.length];
    const isTenant = index % 3 !== 2;
    const [报修类型, 报修内容, place] = isTenant
      ? repairs[index % repairs.length]
      : publicRepairs[Math.floor(index / 3) % publicRepairs.length];
    return {
      报修类别: isTenant ? '租户报修' : '公区报修',
      租户名称: isTenant ? tenant.CustomerName : '',
      报修地址: place ?? tenant.Address,
      报修类型,
      报修数量: 1,
      报修时间: inHours(-ago),
      联系人: isTenant ? tenant.Contact : submitter.RealName,
      联系电话: isTenant ? tenant.Mobile : submitter.Mobile,
      报修内容,
    };
  },
  // The hours are turned into days: an order of 30 hours ago starts 1.25 days back and ends 2.75
  // days ahead, four days in all.
  weibgd: (index, ago) => ({
    维保计划: ['3号客梯半月保养', '冷却塔季度清洗', '柴油发电机月度试机', '消防主机季度检测'][index % 4],
    维保维度: '设备',
    设备类型: ['电梯', '暖通', '强电', '消防'][index % 4],
    开始日期: inDays(-ago / 24),
    截止日期: inDays(4 - ago / 24),
  }),
  // The lists run in parallel, so an entry added to one needs its counterpart in the other and a
  // new divisor. Index 2, the water tanks, is the one inspected as a space.
  xunjgd: (index, ago) => ({
    巡检计划: ['A座消防泵房日检', 'B座配电间日检', '生活水箱周检', 'C座空调机房日检', 'A座客梯周检'][
      index % 5
    ],
    巡检维度: index % 5 === 2 ? '空间' : '设备',
    设备类型: ['消防', '强电', '给排水', '暖通', '电梯'][index % 5],
    开始日期: inDays(-ago / 24),
  }),
  xunggd: (index, ago) => ({
    巡更计划: ['园区夜间巡更二线', '地库日间巡更一线', '楼层消防通道巡更'][index % 3],
    巡更点位: 5,
    开始日期: inDays(-ago / 24),
    截至日期: inDays(1 - ago / 24),
  }),
  // Type and time are each stored under two field names, which must hold the same value.
  baojgd: (index, ago) => {
    const [告警类型, 报警级别, 报警设备] = alarms[index % alarms.length];
    return {
      告警类型,
      告警时间: inHours(-ago),
      报警时间: inHours(-ago),
      报警类型: 告警类型,
      报警级别,
      报警设备,
    };
  },
  shijgd: index => {
    const [事件类型, 详细位置, 事件描述] = events[index % events.length];
    return { 事件类型, 详细位置, 事件描述 };
  },
  // The index isn't wrapped for the opinion, so only the third sample carries one.
  wupfx: index => ({
    放行物品: ['办公桌椅6套', '展架和物料一批', '旧服务器4台'][index % 3],
    放行时间: inDays(1),
    车牌号码: '浙A8K26T',
    放行原因: '租户搬迁部分办公家具',
    审批意见: index === 2 ? '同意，请当面清点数量' : '',
  }),
};

/**
 * The common start of most ways; a change here moves every status built on it.
 */
const accepted = ['提交', '派单', '接单'];

/** The routes that lead an order to a status. */
const ways: Partial<Record<WorkOrderDisplayStatus, string[]>> = {
  暂存: ['暂存'],
  待派单: ['提交'],
  待接单: ['提交', '派单'],
  处理中: accepted,
  延时审核: [...accepted, '申请延时'],
  关闭审核: [...accepted, '申请关闭'],
  待确认: [...accepted, '确认完成'],
  主管确认: [...accepted, '确认完成', '确认', '审核通过'],
  延时驳回: [...accepted, '申请延时', '驳回'],
  关闭驳回: [...accepted, '申请关闭', '驳回'],
  已完成: [...accepted, '确认完成', '确认', '通过'],
  已关闭: [...accepted, '申请关闭', '通过'],
  已取消: ['提交', '取消工单'],
  待审批: ['提交'],
};

type Sample = [
  code: string,
  index: number,
  status: WorkOrderDisplayStatus,
  submitter: string,
  principal: string,
  hoursAgo: number,
  /** Hours until it ought to be done. */
  due: number,
];

/**
 * The position of a row gives its order ID, state ID and number, so inserting a row in the middle
 * renumbers those below. A negative last column means that the order is overdue.
 */
const samples: Sample[] = [
  ['weixiu', 0, '处理中', '周敏', '陈志远', 26, -2],
  ['xunjgd', 0, '处理中', '沈嘉宁', '陈志远', 7, 2],
  ['shijgd', 0, '处理中', '马东升', '陈志远', 6, 3],
  ['weixiu', 1, '待接单', '孟雪', '陈志远', 3, 20],
  ['weixiu', 2, '待接单', '罗秀珍', '陈志远', 2, 22],
  ['baojgd', 0, '待接单', '葛小军', '陈志远', 1, 7],
  ['weibgd', 0, '处理中', '沈嘉宁', '陈志远', 30, 70],
  ['xunggd', 0, '处理中', '马东升', '陈志远', 5, 9],
  ['weixiu', 3, '待确认', '周敏', '陈志远', 40, 30],
  ['weixiu', 4, '延时驳回', '林晓彤', '陈志远', 50, 8],
  ['weixiu', 6, '待派单', '林晓彤', '', 2, 22],
  ['weixiu', 9, '待派单', '孟雪', '', 1, 23],
  ['shijgd', 2, '待派单', '范立军', '', 1, 11],
  ['baojgd', 1, '待派单', '葛小军', '', 0.4, 3],
  ['weixiu', 10, '主管确认', '周敏', '吴海峰', 28, -1],
  ['shijgd', 1, '延时审核', '马东升', '吴海峰', 20, 2],
  ['weixiu', 12, '关闭审核', '孟雪', '吴海峰', 18, 26],
  ['weixiu', 7, '处理中', '江一帆', '吴海峰', 4, 20],
  ['xunjgd', 1, '待接单', '沈嘉宁', '吴海峰', 3, 5],
  ['weibgd', 1, '处理中', '沈嘉宁', '吴海峰', 40, 60],
  ['xunggd', 1, '处理中', '沈嘉宁', '马东升', 3, 6],
  ['weixiu', 5, '处理中', '陈志远', '吴海峰', 9, 15],
  ['weixiu', 8, '待派单', '陈志远', '', 1, 23],
  ['shijgd', 3, '待接单', '陈志远', '罗秀珍', 5, 12],
  ['weixiu', 11, '暂存', '陈志远', '', 12, 90],
  ['wupfx', 0, '待审批', '林晓彤', '', 4, 20],
  ['wupfx', 1, '待审批', '顾晨', '', 26, -3],
  ['xunjgd', 2, '处理中', '沈嘉宁', '许文博', 3, 6],
  ['wupfx', 2, '主管确认', '梁启航', '', 6, 18],
];

/** Orders of the last weeks, nearly all of them done. */
const past: Sample[] = Array.from({ length: 126 }, (_, index) => {
  const code = ['weixiu', 'weixiu', 'xunjgd', 'shijgd', 'weibgd', 'xunggd', 'baojgd'][index % 7];
  // Among the 126 orders, indexes 17, 48, 79 and 110 are cancelled and 11, 34, 57, 80 and 103 are
  // closed; the two series don't meet.
  const status = index % 31 === 17 ? '已取消' : index % 23 === 11 ? '已关闭' : '已完成';
  const submitter = ['周敏', '孟雪', '陈志远', '林晓彤', '马东升'][index % 5];
  const principal = ['吴海峰', '陈志远', '丁建国'][index % 3];
  // Each order lies 7.3 hours further back than the one before, from 48 hours to about 40 days.
  // The due time grows by 7 hours only, so it stays after the report and before the present.
  return [code, Math.floor(index / 2), status, submitter, principal, 48 + index * 7.3, -20 - index * 7];
});

/** An order number: its kind, its day and a count. */
export const orderNo = (plan: FlowPlan, time: string, count: number): string =>
  plan.prefix + dayNumber(time) + String(count).padStart(5, '0');

/** IDs of requests have 16 digits: some addresses hold more digits behind them. */
export const stateID = (count: number): number => 2_610_000_000_000_000 + count;

/**
 * A state starts at node 1 with an empty form and no logs; lead or move takes it from there.
 */
export const newState = (ID: number, plan: FlowPlan, submitter?: Person): FlowState => ({
  ID,
  plan,
  node: 1,
  form: emptyForm(plan),
  submitter,
  logs: [],
});

const remarks: Record<string, string> = {
  派单: '请优先处理',
  接单: '已联系报修人，十分钟内到场',
  申请延时: '配件明日到货',
  申请关闭: '现场已恢复正常',
  确认完成: '已修复并清理现场',
};
/** Nobody has reported what is done by plan. */
const planned = ['weibgd', 'xunjgd', 'xunggd'];
const plannedRemarks: Record<string, string> = {
  派单: '请按计划完成',
  接单: '收到，按计划到场',
  确认完成: '已按计划完成',
};

/**
 * Functions rather than values, so that the times are worked out when the step is taken.
 */
const extra: Record<string, () => Values> = {
  申请延时: () => ({ 预计延时时间: inHours(28), 申请延时原因: '配件明日到货' }),
  申请关闭: () => ({ 关闭原因: '报修人反馈故障已自行消除' }),
  驳回: () => ({ 备注: '请先到现场核实' }),
  通过: () => ({ 备注: '现场已核实' }),
};

/** Leads a state along routes, each taken by the person whose turn it is. */
export function lead(
  state: FlowState,
  names: string[],
  hoursAgo: number,
  [principal, dispatcher]: Person[],
): void {
  const { plan } = state;
  const said = planned.includes(plan.code) ? plannedRemarks : remarks;
  names.forEach((name, index) => {
    // A name alone may fit several routes: the route must also start at the present node, and its
    // condition, if it has one, must match a field of the form. A name without a fitting route is
    // skipped, and the walk goes on from the same node.
    const way = plan.routes.find(
      ({ name: known, from, only }) =>
        known === name && from.includes(state.node) && (!only || valueOf(state.form, only[0]) === only[1]),
    );
    // A repair of the public area needs no word of a tenant.
    if (!way) return;
    // Read before the move, as it is the present node that says whose turn it is. Managers' steps
    // fall to the dispatcher, and those of neither go to the submitter.
    const by = plan.nodes.find(({ id }) => id === state.node)!.by;
    if (name === '派单') state.principal = principal;
    const person =
      by === 'principal' ? principal : by === 'dispatcher' || by === 'manager' ? dispatcher : state.submitter;
    // Spreads the steps over the order's age without reaching the present: three steps of an order
    // of 26 hours ago fall 26, 18.2 and 10.4 hours back. Skipped names still take up their share.
    move(state, way, person, inHours(-hoursAgo * (1 - (index / names.length) * 0.9)), said[name]);
    if (extra[name]) fill(state.form, extra[name]());
  });
}

export function orders(people: Person[]): { states: Map<number, FlowState>; orders: OrderData[] } {
  const states = new Map<number, FlowState>();
  // Names in the samples must match a RealName exactly, as a missing person isn't caught here.
  const named = (name: string) => people.find(({ RealName }) => RealName === name)!;
  const dispatcher = named('陈志远');
  const [park] = parks();
  const list = [...samples, ...past].map(
    ([code, index, status, submitter, principal, ago, due], position): OrderData => {
      const plan = findPlan(code)!;
      const state = newState(stateID(300_001 + position), plan, named(submitter));
      // The form has to be filled before lead runs, since conditions on routes are checked against
      // its fields.
      fill(state.form, forms[code](index, ago, state.submitter!));
      lead(state, ways[status]!, ago, [named(principal), dispatcher]);
      states.set(state.ID, state);
      const InputTime = inHours(-ago);
      return {
        ID: 200_001 + position,
        OrderNo: orderNo(plan, InputTime, 186 - position),
        InputTime,
        FlowStateID: state.ID,
        due: inHours(due),
        CustomerName: firm,
        ParkID: park.ID,
        ParkName: park.ParkName,
      };
    },
  );
  return { states, orders: list };
}
