/*
 * Adds goods requisitions, visitor requests and one sick leave to the orders and flow states of
 * the caller. For each, a state is made from its plan, its form is filled, `lead` takes it along
 * its routes, and `file` enters state and order together. The two collections are changed in
 * place; what comes back is the photos of the leave, for the caller to keep. People are found by
 * name, and the first person serves as the host and as the one who is ill.
 */
import type { FlowForm } from '../../../src/api/flowstate/records.ts';
import { formatDate } from '../../../src/framework/utils/dates.ts';
import type { FlowState, OrderData } from '../flow.ts';
import { type StoredFile, samplePicture } from './files.ts';
import { fill, findPlan } from './flows.ts';
import { asGoods, type StoredGoods } from './goods.ts';
import { lead, newState, orderNo, stateID } from './orders.ts';
import type { Person } from './people.ts';
import { tenants } from './places.ts';
import { inDays, inHours } from './times.ts';

/** Adds a row to a sub-table of a form: its cells are copies of the column controls. */
export function addRow(
  { Controls }: FlowForm,
  key: string,
  cells: Record<string, { Value: string | number; HidValue?: string }>,
  table = 'table1',
): void {
  for (const [code, cell] of Object.entries(cells)) {
    // The exact code finds the column itself and not a row added earlier, because copies get
    // longer codes.
    const column = Controls.find(({ ControlCode }) => ControlCode === code)!;
    // The column is copied before the cell is laid over it, so what the cell doesn't give is kept
    // from the column. In the table `leaves`, row `rowa` of `leaveKind` becomes
    // `leaves_leaveKind_rowa`.
    Controls.push({ ...column, ...cell, ControlCode: `${table}_${code}_${key}` });
  }
}

const setHidden = ({ Controls }: FlowForm, code: string, value: unknown, text?: string) => {
  const control = Controls.find(({ ControlCode }) => ControlCode === code)!;
  // Text is kept as it is; other values become JSON. A plain ID such as "3" therefore gets no
  // extra quotes.
  control.HidValue = typeof value === 'string' ? value : JSON.stringify(value);
  if (text) control.Value = text;
};

/**
 * The place in this list matters: it gives the state's ID, the age and which goods are asked for.
 */
const requisitions: [submitter: string, routes: string[]][] = [
  ['陈志远', ['提交', '审核通过']],
  ['陈志远', ['提交']],
  ['陈志远', ['提交', '审核退回']],
  ['陈志远', ['提交', '撤回']],
  ['陈志远', ['提交', '审核通过', '确认出库']],
  ['陈志远', ['暂存']],
  ['吴海峰', ['提交']],
  ['罗秀珍', ['提交', '审核通过']],
  ['吴海峰', ['提交', '审核通过', '确认出库']],
];

/**
 * An empty submitter finds nobody in `named`, so these states are made without one.
 */
const visits: [code: string, submitter: string, visitor: string, daysFromNow: number, routes: string[]][] = [
  ['FKYY_sfz', '陈志远', '郑书航', 1, ['提交']],
  ['FKYY_sfz', '陈志远', '骆冰', -2, ['提交']],
  ['FKYY_sfz', '陈志远', '屈雅文', 0, ['提交', '取消邀约']],
  ['FKYY_fk', '', '柳青山', 1, ['提交']],
  ['FKYY_fk', '', '殷素', 0, ['提交', '审核通过']],
  ['FKYY_fk', '', '霍启明', 2, ['提交', '审核退回']],
];

/** How many days somebody was ill, and the photos that prove it. */
const sickDays = [
  ['1', '病历'],
  ['0.5', '复诊单'],
];

/** Requisitions of goods, invitations of visitors and their applications, and a leave: added to the orders. */
export function requests(
  people: Person[],
  goods: StoredGoods[],
  states: Map<number, FlowState>,
  orders: OrderData[],
): StoredFile[] {
  const named = (name: string) => people.find(({ RealName }) => RealName === name);
  const [host] = people;
  const manager = named('沈嘉宁')!;
  const file = (state: FlowState, hoursAgo: number) => {
    const InputTime = inHours(-hoursAgo);
    // Counted before the state is added, so an order's ID depends on how many states there already
    // are. Calling these in another order renumbers them.
    const ID = 210_001 + states.size;
    states.set(state.ID, state);
    // The deadline lies twenty hours after the entry: an order of 2 hours ago has 18 left, one of
    // 21 hours ago is an hour late.
    orders.push({
      ID,
      OrderNo: orderNo(state.plan, InputTime, ID % 1000),
      InputTime,
      FlowStateID: state.ID,
      due: inHours(20 - hoursAgo),
    });
  };

  const inStock = goods.filter(({ StockNum }) => StockNum);
  requisitions.forEach(([submitter, routes], index) => {
    const person = named(submitter)!;
    const state = newState(stateID(310_001 + index), findPlan('wuply')!, person);
    // A window of two goods that moves on by one for each requisition; the first is asked for
    // once, the second twice.
    const chosen = inStock
      .slice(index, index + 2)
      .map((item, position) => ({ ...asGoods(item), num: position + 1 }));
    // Nine requisitions need at least nine goods in stock: with fewer, a late one has nothing
    // chosen and this line throws. The first item's warehouse is used for the whole request.
    const { WareHouse = '', HouseID } = chosen[0];
    const hoursAgo = index * 19 + 2;
    const asked = inHours(-hoursAgo);
    // Kept apart because it goes both into the visible fields and into the hidden value of the
    // goods control, which must tell the same.
    const postData = {
      领用名称: `${formatDate(asked, 'yyyy年MM月dd日')}${WareHouse}物资领用申请`,
      申请原因: '日常维修更换',
      申请人: person.RealName,
      联系电话: person.Mobile,
    };
    fill(state.form, { ...postData, 申请日期: asked });
    setHidden(state.form, 'TQWorkOrder_wuply_GoodsName', { selectItems: chosen, Items: [], postData });
    setHidden(state.form, 'TQWorkOrder_wuply_WareHouse', String(HouseID), WareHouse);
    setHidden(state.form, 'TQWorkOrder_wuply_Dept', '1', person.DeptName);
    for (const item of chosen) {
      // The quantity picks the last letter: 1 gives `abcy`, 2 gives `abcz`. The quantities differ,
      // so the keys do too.
      addRow(state.form, `abc${'xyz'[item.num]}`, {
        TQWorkOrder_wuply_GoodsName: { Value: item.GoodsName, HidValue: String(item.ID) },
        TQWorkOrder_wuply_Num: { Value: String(item.num) },
        TQWorkOrder_wuply_WareHouse: { Value: WareHouse, HidValue: String(HouseID) },
      });
    }
    lead(state, routes, hoursAgo, [person, manager]);
    file(state, hoursAgo);
  });

  visits.forEach(([code, submitter, visitor, days, routes], index) => {
    const state = newState(stateID(320_001 + index), findPlan(code)!, named(submitter));
    state.principal = host;
    // The index plus 10 has two digits for these six visits, which keeps the mobile numbers of
    // equal length. The company comes from the tenant at the same place, so there must be as many
    // tenants as visits.
    const entry = {
      Name: visitor,
      Mobile: `139571203${index + 10}`,
      Company: tenants()[index].CustomerName,
      IDNumber: '',
      customType: 0,
      healthCustomType: -1,
      travelCodeCustomType: 100,
      tableId: String(state.ID),
    };
    addRow(state.form, 'abcd', {
      TQWorkOrder_Subject: { Value: entry.Name },
      '6912f6ad-ac8d-4f1d-8b60-59c2a14519e9': { Value: entry.Mobile },
      '22dff613-79b2-45ce-928c-9b938a17599e': { Value: entry.Company },
    });
    // The same visitor goes in twice: as cells of a row above, and here as a JSON list of one
    // entry.
    setHidden(state.form, 'TQWorkOrder_Subject', [entry]);
    fill(state.form, {
      访客姓名: entry.Name,
      受访公司: '澜湾物业服务有限公司',
      受访人: host.RealName,
      受访人电话: host.Mobile,
      受访楼宇: 'T1',
      到访时间: inDays(days),
      到访结束时间: inDays(days),
      来访事由: '商务洽谈',
      车牌号码: index % 2 ? '' : '浙A8K26T',
    });
    lead(state, routes, 5 + index, [host, manager]);
    file(state, 5 + index);
  });

  const leave = newState(stateID(330_001), findPlan('qingj')!, host);
  // The photos are made along with the rows, since a row's cell holds the ID of its photo.
  const photos = sickDays.map(([days, title], index) => {
    // The photos of a row have a category of their own, after those of the column and of the reason.
    const photo = samplePicture(title, ['TQFlowState', leave.ID, 4 * (index + 3)]);
    // No table is named, so the rows go to `table1`, under the keys `rowa` and `rowb`.
    addRow(leave.form, `row${'ab'[index]}`, {
      leaveKind: { Value: '病假' },
      txtsc: { Value: days },
      sctitle: { Value: '天' },
      leavePhoto: { Value: String(photo.ID) },
    });
    return photo;
  });
  fill(leave.form, {
    '可用年假(天)': 3,
    可用调休: 6,
    调休单位: '小时',
    请假事由: '感冒发烧',
    退回原因: '复诊单看不清，请重新拍照',
  });
  lead(leave, ['提交', '审核退回'], 3, [host, manager]);
  file(leave, 3);
  return photos;
}
