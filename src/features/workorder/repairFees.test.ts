/*
 * Puts two new fees into a form that already holds one, and compares codes and values in order:
 * kept controls first, then two cells for each fee.
 */
import { expect, test } from 'vitest';
import { withCheck } from './repairFees';

test('fees take the place of those that were registered before, whatever else is in the form', () => {
  const controls = {
    检查情况描述: 'text',
    费用项目: 'item',
    费用金额: 'sum',
    维修项目: 'items',
    维修费用: 'total',
    说明: null,
  };
  // The first two cells share the row key abcd, so the unit leaves with its fee; row wxyz has no
  // fee column and stays.
  const Controls = [
    ...Object.entries(controls).map(([ControlName, ControlCode]) => ({ ControlName, ControlCode })),
    { ControlName: '费用项目', ControlCode: 'table1_item_abcd', Value: '旧阀门' },
    { ControlName: '单位', ControlCode: 'table1_unit_abcd', Value: '个' },
    { ControlName: '故障位置', ControlCode: 'table1_place_wxyz', Value: '茶水间' },
  ];
  // 19.9 × 3 + 50 gives 109.7. Without an ID, the second is described without its count.
  const fees = [
    { ID: 4, ProjectName: '电源插座', Price: 19.9, num: 3 },
    { ProjectName: '自定义', Price: 50, num: 1 },
  ];
  const form = withCheck({ Controls } as any, { 检查情况描述: '接触不良', 协助人: undefined }, fees);
  // Row keys of new cells are random, so the last four characters are cut off.
  const values = form.Controls.map(({ ControlCode, Value }) => [ControlCode?.replace(/_\w{4}$/, ''), Value]);
  expect(values).toEqual([
    ['text', '接触不良'],
    ['item', undefined],
    ['sum', undefined],
    ['items', '电源插座 * 19.9元 * 3个、自定义 * 50元'],
    ['total', '109.7 元'],
    [undefined, undefined],
    ['table1_place', '茶水间'],
    ['table1_item', '电源插座'],
    ['table1_sum', 19.9],
    ['table1_item', '自定义'],
    ['table1_sum', 50],
  ]);
});
