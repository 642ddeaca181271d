/*
 * Checks when `withVisitOver` marks an invitation as over, using form dates around today.
 */
import { expect, test, vi } from 'vitest';
import { dateAfter } from '@/framework/utils/dateSteps';
import { type Order, ProcessItemType } from './records';
import { withVisitOver } from './visits';

const { fkyy, fksq } = ProcessItemType;
// Freezes only the date, so the days computed next still fit if midnight passes during the run.
vi.useFakeTimers({ toFake: ['Date'] });
const [yesterday, today, tomorrow] = [-1, 0, 1].map(days => dateAfter(undefined, days));

// A visit lasts through 23:59:59 of its last day, so today's stays open. An end date outranks the
// other two.
test.each([
  [fkyy, '待来访', { 到访时间: yesterday }, '已结束'],
  [fkyy, '待来访', { 到访时间: today }, '待来访'],
  [fkyy, '待来访', { 到访开始时间: yesterday }, '已结束'],
  [fkyy, '待来访', { 到访开始时间: yesterday, 到访结束时间: tomorrow }, '待来访'],
  [fkyy, '待来访', { 到访时间: yesterday, 到访结束时间: today }, '待来访'],
  [fkyy, '已取消', { 到访时间: yesterday }, '已取消'],
  [fksq, '待来访', { 到访时间: yesterday }, '待来访'],
  [fkyy, '待来访', {}, '待来访'],
])('a visit of %i in %s, %o: %s', (CatalogueID, FlowStateStatus, form, status) => {
  const order = { CatalogueID, FlowStateStatus, FormXML: JSON.stringify(form) } as Order;
  expect(withVisitOver(order).FlowStateStatus).toBe(status);
});
