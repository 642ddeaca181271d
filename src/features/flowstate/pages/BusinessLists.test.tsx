/*
 * Checks which values behind the subject control give visitor lines, and when a sub-table counts
 * as having lines of its own.
 */
import { expect, test } from 'vitest';
import type { FormControl } from '@/api/flowstate/records';
import { templateItems } from '@/forms/template';
import { mount } from '../../../../tests/mount';
import { keepsLines, Visitors } from './BusinessLists';

// Only an array gives lines: "31" parses to a number and the bare name fails to parse, so both
// leave just the heading. The L comes from the photo.
test.each([
  ['a list', JSON.stringify([{ Name: '柳青山', Company: '青柚文化' }]), '访客信息L柳青山｜青柚文化'],
  ['an ID', '31', '访客信息'],
  ['a name', '柳青山', '访客信息'],
])('visitors are shown as far as %s names them', async (_, HidValue, text) => {
  const controls = [{ ControlCode: 'TQWorkOrder_Subject', HidValue } as FormControl];
  const { host } = await mount(<Visitors controls={controls} open={() => {}} />);
  expect(host.textContent).toBe(text);
});

// Either the keeper's column or a parsed object is enough, so even "[]" counts. A title without a
// keeper never does.
test.each([
  ['领用物品', 'TQWorkOrder_wuply_GoodsName', undefined, true],
  ['领用物品', 'part', undefined, false],
  ['访客信息', 'name', '[]', true],
  ['访客信息', 'name', '31', false],
  ['维修明细', 'part', undefined, false],
])(
  'a sub-table 「%s」 with the column %s and %s behind the subject has lines of its own: %s',
  (title, column, HidValue, isOwn) => {
    const [table] = templateItems(`<div title="${title}" data-type="table"><div id="${column}"></div></div>`);
    const controls = [{ ControlCode: 'TQWorkOrder_Subject', HidValue } as FormControl];
    expect(keepsLines(table, controls)).toBe(isOwn);
  },
);
