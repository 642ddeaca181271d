/*
 * Checks what rows say about to-do items and which route they open. Small builders make an order
 * with a form or a document with a record, and linesOf flattens the described lines into plain
 * strings that tables of cases compare. Orders pass through annotateProcessItems first, because
 * their form details exist only after that step.
 */
import { expect, test } from 'vitest';
import type { ProcessItem } from '@/api/home/records';
import { ProcessItemType as Type } from '@/api/workorder/records';
import { annotateProcessItems, describeDueItem, describeProcessItem, processItemKey } from './processItems';

const InputTime = '2026-12-22 08:41:20';
/**
 * InputTime as rows print it: dots for dashes, and the seconds cut off.
 */
const time = '2026.12.22 08:41';

function orderItem(CatalogueID: number, FlowStateStatus: string, values: Record<string, string> = {}) {
  // The remark is looked up by its ControlCode and the other fields by ControlName, so only 备注
  // needs a code of its own.
  const Controls = Object.entries(values).map(([ControlName, Value]) => ({
    ControlName,
    ControlCode: ControlName === '备注' ? 'TQWorkOrder_Q7415Remark' : ControlName,
    Value,
  }));
  // Inputer and PrincipalUser differ, so the expected lines tell which one was taken: 陈志远 appears
  // for fksq alone.
  const orderObj = {
    ID: 7,
    CatalogueID,
    CatalogueName: '维修工单',
    FlowStateStatus,
    InputTime,
    Inputer: '周敏',
    InputerMobile: '13800138021',
    PrincipalUser: '陈志远',
  };
  return {
    type: CatalogueID,
    orderObj,
    stateObj: { ID: 3, FormData: JSON.stringify({ Controls }) },
  } as unknown as ProcessItem;
}

/**
 * The name is the field that carries the record, and it helps to decide the look. The record is
 * spread last, so a case can replace the ID 5 or the title.
 */
const document = (type: number, name: keyof ProcessItem, record: object) =>
  ({ type, [name]: { ID: 5, InputTime, Inputer: '何桂兰', Title: '对讲机', ...record } }) as ProcessItem;

/**
 * Annotates before describing, as datas and remark are filled in there. A line with a text becomes
 * text：value, one without it just the value.
 */
const linesOf = (item: ProcessItem, describe = describeProcessItem) =>
  describe(annotateProcessItems([item])[0]).lines.map(({ text, value }) =>
    text ? `${text}：${value}` : value,
  );

/**
 * The keys are control names of the form. The row shows 申请延时原因 under the shorter title 延时原因.
 */
const delay = { 预计延时时间: '2026-12-24 18:00:00', 申请延时原因: '配件明日到货' };
const close = { 关闭原因: '故障已消除' };

// Type and status decide together. At 关闭审核 a wxgd order names the applicant, but an xjgd order
// gives the time; at 主管确认 the remark shows for wxgd and is left out for wbgd.
test.each([
  [
    orderItem(Type.wxgd, '延时审核', delay),
    ['维修工单-延时审核', '预计延时时间：2026.12.24 18:00', '延时原因：配件明日到货'],
  ],
  [orderItem(Type.wxgd, '关闭审核', close), ['维修工单-关闭审核', '申请人：周敏', '关闭原因：故障已消除']],
  [
    orderItem(Type.xjgd, '关闭审核', close),
    ['维修工单-关闭审核', `申请时间：${time}`, '关闭原因：故障已消除'],
  ],
  [
    orderItem(Type.wxgd, '主管确认', { 备注: '已核实' }),
    ['维修工单-主管确认', `周敏 | ${time}`, '备注：已核实'],
  ],
  [orderItem(Type.wxgd, '主管确认'), ['维修工单-主管确认', `周敏 | ${time}`]],
  [orderItem(Type.wbgd, '主管确认', { 备注: '已核实' }), ['维修工单-主管确认', `周敏 | ${time}`]],
  [orderItem(Type.fksq, '待审批'), ['维修工单-待审批', `陈志远 | ${time}`]],
])('an order says what its form tells about it: %#', (item, lines) => {
  expect(linesOf(item)).toEqual(lines);
});

test('an order whose form can not be read takes only its own detail lines off the list', () => {
  // Three ways to fail: the first text doesn't parse, the second parses to null and can't be
  // destructured, and the third breaks once its controls are read.
  const broken = ['{', 'null', '{"Controls":null}'].map(FormData => ({
    ...orderItem(Type.wxgd, '延时审核'),
    stateObj: { ID: 3, FormData },
  }));
  // Without stateObj, reading FormData throws, which the same catch handles.
  const without = { ...orderItem(Type.wxgd, '延时审核'), stateObj: undefined };
  const sound = orderItem(Type.wxgd, '延时审核', delay);
  const items = annotateProcessItems([...broken, without, sound]);
  // Two lines are the title and the line of name and time; the sound order has its title and two
  // detail lines. One broken form must not affect its neighbours.
  expect(items.map(item => describeProcessItem(item).lines.length)).toEqual([2, 2, 2, 2, 3]);
  expect(annotateProcessItems(undefined)).toEqual([]);
});

// Each case gives the item, its lines and its route. A face change opens face/1002 by its
// ProposerID rather than its ID 5, and type 99, which carries no record, gets neither lines nor a
// route.
test.each([
  [
    // Borrowed goods come under any name; their type decides before it.
    document(Type.jysq, 'outRegister', { FlowStatus: '待审批' }),
    ['借用申请-待审批', '对讲机', `何桂兰 | ${time}`],
    'borrowDetail/5',
  ],
  [document(Type.ghsq, 'housingObj', {}), ['归还申请', '对讲机', `何桂兰 | ${time}`], 'borrowRevertDetail/5'],
  [
    document(Type.czsq, 'permanentObj', {
      Name: '林晓彤',
      Mobile: '13800138046',
      AuditStatus: 0,
      PermanentEndDate: '2999-01-01',
    }),
    ['常驻申请-审核中', '林晓彤 | 13800138046', time],
    'permanentDetail/5',
  ],
  [
    document(Type.thsp, 'returnObj', { AuditStatus: 0, Dept: '工程部', ReturnReason: '规格不符' }),
    ['退货-部门负责人审批', '何桂兰 | 工程部', '退货理由：规格不符'],
    'returnDetail/5',
  ],
  [
    document(Type.kcwbf, 'outRegister', {}),
    ['库存外报废确认', '对讲机', `何桂兰 | ${time}`],
    'scrapDetail/5',
  ],
  [
    document(Type.rlbg, 'authLogObj', { Proposer: '吴海峰', ProposerID: 1002, Remark: '更换照片' }),
    ['人脸变更', `吴海峰 | ${time}`, '申请描述：更换照片'],
    'face/1002?isProcess=1',
  ],
  [
    document(Type.ygzx, 'authLogObj', { Proposer: '顾晨', ProposerID: 1009, Remark: '离职' }),
    ['卡片注销', `顾晨 | ${time}`, '申请描述：离职'],
    'authorityChangeDetail/5',
  ],
  [
    document(Type.kcpd, 'takeStockObj', { TakeTime: InputTime, Operator: '何桂兰', WareHouse: '备件仓' }),
    ['2026年12月库存盘点', '何桂兰 | 备件仓', time],
    'takeStockDetail/5',
  ],
  [{ type: 99 } as ProcessItem, [], undefined],
])('a document says what it is and opens its page: %#', (item, lines, route) => {
  expect(linesOf(item)).toEqual(lines);
  // None of these items has an orderObj, so annotating would leave them unchanged and the raw item
  // can be described.
  expect(describeProcessItem(item).route).toBe(route);
});

test('a due order says whom to call', () => {
  const item = orderItem(Type.wxgd, '主管确认', { 备注: '已核实' });
  // Only the title survives from the usual lines: the remark 已核实 gives way to the phone number and
  // the time.
  expect(linesOf(item, describeDueItem)).toEqual(['维修工单-主管确认', '周敏 | 13800138021', time]);
  expect(describeDueItem(item).route).toBe('workorderDetail/7?isProcess=1');
});

test('two changes of one face are two items', () => {
  // Both open the same route, face/1002, so a key made from the route would clash. The key joins
  // type and record ID, and 5 and 6 keep them apart.
  const changes = [5, 6].map(ID => document(Type.rlbg, 'authLogObj', { ID, ProposerID: 1002 }));
  expect(new Set(changes.map(processItemKey)).size).toBe(2);
});
