import { formatDateTime } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { type Order, ProcessItemType, workOrderTypeOptions } from './records';

export interface SummaryLine {
  text: string;
  value?: string;
}

type FormValues = Record<string, string | undefined>;

/** The values of an order's form by the names of its controls. A form that can't be read counts as empty. */
export function readFormXml(formXml?: string): FormValues {
  try {
    return JSON.parse(formXml || '{}') ?? {};
  } catch {
    return {};
  }
}

/** Lines that are named as the form's controls are. */
const named = (form: FormValues, ...names: string[]): SummaryLine[] =>
  names.map(text => ({ text, value: form[text] }));

/** The forms of alarms say "告警类型" or "报警类型". */
const ofAlarm = (form: FormValues, ...names: string[]): SummaryLine[] =>
  names.map(text => ({
    text,
    value: form[text] ?? form[text.replace('告', '报')] ?? form[text.replace('报', '告')],
  }));

const period = (from?: string, to?: string) => joinNonEmpty([from, to], ' ~ ');

const rowLines: Record<number, ((form: FormValues, order: Partial<Order>) => SummaryLine[]) | undefined> = {
  [ProcessItemType.wxgd]: (form, { Subject }) => [
    { text: '报修类型', value: Subject },
    { text: '报修时间', value: formatDateTime(form.报修时间) },
  ],
  [ProcessItemType.wbgd]: (form, { Subject }) => [
    { text: '维保计划', value: Subject },
    ...named(form, '维保维度'),
    { text: '维保周期', value: period(form.开始日期, form.截止日期) },
  ],
  [ProcessItemType.xjgd]: (form, { Subject }) => [
    { text: '巡检计划', value: Subject },
    ...named(form, '巡检维度'),
    { text: '巡检日期', value: form.开始日期 },
  ],
  [ProcessItemType.xggd]: (_, { Subject }) => [{ text: '巡更计划', value: Subject }],
  [ProcessItemType.bjgd]: form => ofAlarm(form, '告警类型', '告警时间'),
  [ProcessItemType.sjgd]: form => named(form, '事件类型', '事件描述'),
};

/** What a list row says about an order. */
export function orderSummaryLines(order: Partial<Order>): SummaryLine[] {
  const lines = rowLines[order.CatalogueID ?? 0];
  return lines
    ? [{ text: '工单编号', value: order.OrderNo }, ...lines(readFormXml(order.FormXML), order)]
    : [];
}

const cardLines: Record<number, (form: FormValues) => SummaryLine[]> = {
  [ProcessItemType.wxgd]: form => [
    ...named(form, '报修数量'),
    { text: '报修时间', value: formatDateTime(form.报修时间) },
  ],
  [ProcessItemType.wbgd]: form => [
    ...named(form, '维保维度'),
    { text: '维保周期', value: period(form.开始日期, form.截止日期) },
  ],
  [ProcessItemType.xjgd]: form => [...named(form, '巡检维度'), { text: '巡检日期', value: form.开始日期 }],
  [ProcessItemType.xggd]: form => [
    { text: '巡更点位（数量）', value: form.巡更点位 },
    // The patrol form may spell its end date differently from the maintenance form.
    { text: '巡更周期', value: period(form.开始日期, form.截至日期 ?? form.截止日期) },
  ],
  [ProcessItemType.bjgd]: form => ofAlarm(form, '报警类型', '报警级别', '报警设备'),
  [ProcessItemType.sjgd]: form => named(form, '事件类型', '事件描述'),
};

/** One card for each type of work order; the order's own is the one with its `CatalogueID`. */
export function orderTypeSummaries(formXml?: string): { title: string; id: number; data: SummaryLine[] }[] {
  const form = readFormXml(formXml);
  return workOrderTypeOptions.map(({ title, value }) => ({
    title,
    id: value,
    data: cardLines[value](form),
  }));
}
