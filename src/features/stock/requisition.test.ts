/*
 * Runs `goodsSummary` on saved forms, from none at all to one with null fields, and compares the
 * resulting text.
 */
import { expect, test } from 'vitest';
import { goodsSummary } from './requisition';

const cell = (ControlName: string, ControlCode: string, Value: unknown) => ({
  ControlName,
  ControlCode,
  Value,
});

// In the last case the field without a ControlCode must be passed over, and the null count of row
// efgh has to read as 0.
test.each([
  ['no form', undefined, ''],
  ['a form that holds nothing', '{"Controls":null}', ''],
  [
    'fields that are not set',
    JSON.stringify({
      Controls: [
        cell('说明', null as never, null),
        cell('物品名称', 'table1_TQWorkOrder_wuply_GoodsName_abcd', '球阀'),
        cell('物品名称', 'table1_TQWorkOrder_wuply_GoodsName_efgh', '生料带'),
        cell('数量', 'table1_TQWorkOrder_wuply_Num_abcd', 2),
        cell('数量', 'table1_TQWorkOrder_wuply_Num_efgh', null),
      ],
    }),
    '球阀 * 2、生料带 * 0',
  ],
])('a requisition with %s stands in its list', (_, formData, summary) => {
  expect(goodsSummary(formData)).toBe(summary);
});
