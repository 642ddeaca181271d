/*
 * Checks how filters become a query, which status tab opens, and what happens when the server
 * refuses both requests of the page. The first two are plain functions called directly; the last
 * goes through the store with `workorderAll`.
 */
import { expect, test, vi } from 'vitest';
import { ProcessItemType, RepairCategoryKind, workOrderCatalogueIdsText } from '@/api/workorder/records';
import { workOrderExtensionService, workOrderService } from '@/api/workorder/services';
import { store } from '@/framework/application';
import { type OrderFilters, orderQuery, statusTabs } from './orderLists';
import { workorderAll } from './workorderAll';

const { wxgd, sjgd } = ProcessItemType;
/**
 * All the repair fields are set at once, so that each case shows which of them survive for its
 * kind and category.
 */
const repairs = { RepairType: '门锁故障', RepairDeptID: 11, CustomerName: '衡信' };

test.each<[string, OrderFilters, object]>([
  ['all kinds', { CatalogueID: undefined }, { CatalogueIDs: workOrderCatalogueIdsText }],
  [
    'the whole last day',
    { CatalogueID: sjgd, InputTimeStart: '2026-12-01', InputTimeEnd: '2026-12-31' },
    { CatalogueID: sjgd, InputTimeStart: '2026-12-01', InputTimeEnd: '2027-01-01' },
  ],
  [
    'a department with repairs of the public area',
    { CatalogueID: wxgd, RepairCategory: RepairCategoryKind.gq, ...repairs },
    { CatalogueID: wxgd, RepairCategory: RepairCategoryKind.gq, RepairType: '门锁故障', RepairDeptID: 11 },
  ],
  [
    'a tenant with repairs of tenants',
    { CatalogueID: wxgd, RepairCategory: RepairCategoryKind.zh, ...repairs },
    {
      CatalogueID: wxgd,
      RepairCategory: RepairCategoryKind.zh,
      RepairType: '门锁故障',
      CustomerName: '衡信',
    },
  ],
  ['nothing of repairs with other kinds', { CatalogueID: sjgd, ...repairs }, { CatalogueID: sjgd }],
])('a list asks for %s', (_, filters, query) => {
  // Merged in the same order as in the list's own query, so an undefined from `orderQuery`
  // overrides a held filter. The trip through JSON then drops such keys, as the expected objects
  // leave them out.
  expect(JSON.parse(JSON.stringify({ ...filters, ...orderQuery(filters) }))).toEqual(query);
});

test('a tab stays open for as long as there are orders in it', () => {
  // The index serves as the count: 0, 1 and 2, so the first status has no orders and gets no tab.
  const counts = ['待接单', '处理中', '待确认'].map((Status, Count) => ({
    Status,
    Count,
    QueryStatus: Status,
  }));
  expect(statusTabs(counts, '待确认')).toEqual({ tabs: counts.slice(1), FlowStateStatuses: '待确认' });
  // The tab asked for is empty, so the first remaining one opens instead.
  expect(statusTabs(counts, '待接单').FlowStateStatuses).toBe('处理中');
  expect(statusTabs([])).toEqual({ tabs: [], FlowStateStatuses: undefined });
  // Here the statuses are the numbers 0 to 2. The text '2' finds its tab only because they are
  // turned into text first; otherwise the first tab left, '1', would open.
  const numbered = counts.map((count, QueryStatus) => ({ ...count, QueryStatus }) as any);
  expect(statusTabs(numbered, '2').FlowStateStatuses).toBe('2');
});

test('a list without an answer is told on the page, and is no error of the client', async () => {
  const failure = { errmsg: '服务暂时不可用' };
  vi.spyOn(workOrderExtensionService, 'getWorkOrderCountListNew').mockRejectedValue(failure);
  vi.spyOn(workOrderService, 'getPaged').mockRejectedValue(failure);
  // `initPage` starts both requests without waiting for them, so it resolves either way. A
  // rejection that nobody handled would still make the test run fail.
  await expect(store.dispatch(workorderAll.initPage())).resolves.toBeUndefined();
});
