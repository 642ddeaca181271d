/*
 * Checks what users read about work orders: the class and colour of a status, the status shown,
 * the order of the kinds, the summary lines and the badges. Most cases pin down what happens when
 * data is missing, unknown or broken, since the form of an order arrives as JSON text that may be
 * absent or cut off.
 */
import { renderToStaticMarkup } from 'react-dom/server';
import { expect, test } from 'vitest';
import { authChangeStatusBadge, orderStatusBadge } from '@/components/statusLabels';
import {
  catalogueIdOfCode,
  inspectionStatusClass,
  inspectionStatusText,
  type Order,
  orderDisplayStatus,
  orderStatusClass,
  orderStatusColor,
  ProcessItemType,
  WorkOrderStatus,
  workOrderCatalogueIdsText,
  workOrderTypeFilterOptions,
} from './records';
import { orderSummaryLines, orderTypeSummaries } from './summaries';

const { wxgd, wbgd, xjgd, xggd, bjgd, sjgd, wply, fksq } = ProcessItemType;

// "toString" is no status but a name that plain objects inherit. It must get the class for unknown
// texts and no colour, not a function found by the lookup.
test.each([
  ['暂存', 'orderstatus1', undefined],
  ['待派单', 'orderstatus1', '#6f6200'],
  ['主管确认', 'orderstatus7', '#8f1fb0'],
  ['已完成', 'orderstatus6', 'var(--done)'],
  ['延时驳回', 'orderstatus7', undefined],
  ['toString', 'orderstatus7', undefined],
])('the status %s has the class %s', (status, className, color) => {
  expect(orderStatusClass(status)).toBe(className);
  expect(orderStatusColor(status)).toBe(color);
});

test('where only the colour tells, no two kinds of waiting share one', () => {
  const colors = ['待派单', '待接单', '待确认', '主管确认'].map(orderStatusColor);
  expect(new Set(colors).size).toBe(4);
});

test('a requisition shows its own status, unless it is only kept', () => {
  const order: Partial<Order> = {
    CatalogueID: wply,
    FlowStateStatus: '处理中',
    Q7415DisplayStatus: '待领取',
  };
  // The requisition's own status wins over 处理中, but not over 暂存. Another kind of order ignores the
  // field even when it is filled.
  expect(orderDisplayStatus(order)).toBe('待领取');
  expect(orderDisplayStatus({ ...order, FlowStateStatus: '暂存' })).toBe('暂存');
  expect(orderDisplayStatus({ ...order, CatalogueID: wxgd })).toBe('处理中');
  expect(orderDisplayStatus()).toBeUndefined();
});

test('kinds of orders stand in the order of each place', () => {
  // The two lists differ on purpose in the places of wbgd and xjgd, so neither can be derived from
  // the other.
  expect(workOrderCatalogueIdsText).toBe([wxgd, wbgd, xjgd, xggd, bjgd, sjgd].join(','));
  expect(workOrderTypeFilterOptions(true).map(({ value }) => value)).toEqual([
    '',
    wxgd,
    xjgd,
    wbgd,
    xggd,
    bjgd,
    sjgd,
  ]);
  expect(['weixiu', 'shijgd', 'fwjgrz'].map(catalogueIdOfCode)).toEqual([wxgd, sjgd, undefined]);
});

test('a list row tells what each kind of order is about', () => {
  // Without a form, FormXML is undefined; otherwise it holds JSON, whatever its name says.
  const lines = (CatalogueID: number, form?: object) =>
    orderSummaryLines({
      CatalogueID,
      OrderNo: 'NO1',
      Subject: '主题',
      FormXML: form && JSON.stringify(form),
    }).map(({ text, value }) => `${text}：${value}`);

  expect(lines(wxgd, { 报修时间: '2026-12-22T08:41:20' })).toEqual([
    '工单编号：NO1',
    '报修类型：主题',
    '报修时间：2026-12-22 08:41:20',
  ]);
  // The period is the last line. With no end date the start stands alone, without a dangling "~".
  expect(lines(wbgd, { 开始日期: '2026-12-21' }).at(-1)).toBe('维保周期：2026-12-21');
  expect(lines(wbgd, { 开始日期: '2026-12-21', 截止日期: '2026-12-25' }).at(-1)).toBe(
    '维保周期：2026-12-21 ~ 2026-12-25',
  );
  expect(lines(xggd)).toEqual(['工单编号：NO1', '巡更计划：主题']);
  expect(lines(bjgd, { 报警类型: '烟感报警' })[1]).toBe('告警类型：烟感报警');
  // Kinds that have no summary give an empty list, not an error.
  expect([lines(fksq), lines(wply)]).toEqual([[], []]);
  // The JSON breaks off in the middle of a key. The lines must still come, with no values, as
  // number and subject are missing too.
  expect(orderSummaryLines({ CatalogueID: sjgd, FormXML: '{"事件' }).map(({ value }) => value)).toEqual([
    undefined,
    undefined,
    undefined,
  ]);
});

test('the cards of all kinds come from one form', () => {
  // Holds two spellings of the end date: wbgd reads 截止日期 (12-25), xggd prefers 截至日期 (12-22).
  const cards = orderTypeSummaries(
    JSON.stringify({ 开始日期: '12-21', 截至日期: '12-22', 截止日期: '12-25', 报警级别: '一级' }),
  );
  const values = Object.fromEntries(cards.map(({ id, data }) => [id, data.map(({ value }) => value)]));
  expect(values[wbgd]).toEqual([undefined, '12-21 ~ 12-25']);
  expect(values[xggd]).toEqual([undefined, '12-21 ~ 12-22']);
  expect(values[bjgd]).toEqual([undefined, '一级', undefined]);
  expect(orderTypeSummaries()).toHaveLength(6);
  // With only 截止日期 given, the fourth card falls back to it and shows the end alone.
  const otherwise = orderTypeSummaries(JSON.stringify({ 截止日期: '12-25', 告警设备: '烟感' }));
  expect(otherwise.slice(3, 5).map(({ data }) => data.at(-1)!.value)).toEqual(['12-25', '烟感']);
});

test('badges show what they know and nothing else', () => {
  const html = (node: React.ReactNode) => renderToStaticMarkup(node);
  // The text of the order itself takes the place of the general one for its status.
  expect(html(orderStatusBadge(WorkOrderStatus.Hadling, { FlowStateStatus: '待确认' }))).toContain('待确认');
  expect(html(orderStatusBadge(WorkOrderStatus.cancel))).toContain('已取消');
  // These two values get no markup at all, not an empty badge.
  expect(
    [WorkOrderStatus.All, WorkOrderStatus.AllBack].map(status => html(orderStatusBadge(status))),
  ).toEqual(['', '']);
  // The arrow function keeps the index that map adds from reaching the badge as a second argument.
  // Tags are stripped, so only the text counts; the unknown 5 leaves none.
  expect(
    [0, 1, -1, 5]
      .map(status => authChangeStatusBadge(status))
      .map(html)
      .map(text => text.replace(/<.*?>/g, '')),
  ).toEqual(['待审批', '已通过', '已退回', '']);
  expect([1, -1, 2, 0].map(inspectionStatusText)).toEqual(['点位正常', '点位异常', '点位跳过', '']);
  expect(inspectionStatusClass()).toBe('equipment-gray');
});
