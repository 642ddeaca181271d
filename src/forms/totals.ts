import type { FormControl } from '@/api/flowstate/records';
import type { OpenForm, Patch } from './OpenForm';
import { productOf, sumOf } from './values';

type Link = 'RowTo' | 'ColumnTo' | 'MultiplyTo' | 'TotalTo';

/** The controls that feed the same target by the same link, each by the code of its pattern. */
const feeding = (controls: readonly FormControl[], link: Link, target: string): string[] =>
  controls
    .filter(control => control[link] === target && control.ControlCode !== target)
    .map(({ ControlCode }) => ControlCode);

const valuesOf = (form: OpenForm, codes: readonly string[]) => codes.map(code => form.control(code)?.Value);

/** The sum of all controls that name this target. */
function total(form: OpenForm, link: 'ColumnTo' | 'TotalTo', target: string): Patch {
  const feeders = feeding(form.patterns, link, target).flatMap(code => form.cellsOf(code));
  return { code: target, Value: sumOf(valuesOf(form, feeders)) };
}

/** What the cells of one row make together. */
function inRow(form: OpenForm, code: string, link: 'RowTo' | 'MultiplyTo', target: string): Patch {
  const columns = form
    .cell(code)!
    .table.columns.map(column => form.control(column.code)!)
    .filter(Boolean);
  const cells = feeding(columns, link, target).map(column => form.linked(code, column));
  const own = form.linked(code, target);
  const combine = link === 'RowTo' ? sumOf : productOf;
  return { code: form.control(own) ? own : target, Value: combine(valuesOf(form, cells)) };
}

/**
 * What the value of a control changes in others: the sum and the product of its row, the sum of its column, the grand
 * total. Each is worked out when it is asked for, after those before it have been written.
 */
export function* totalsAfter(form: OpenForm, code: string): Iterable<Patch> {
  const { RowTo, ColumnTo, MultiplyTo, TotalTo } = form.control(form.columnOf(code)) ?? {};
  if (form.cell(code)) {
    if (RowTo) yield inRow(form, code, 'RowTo', RowTo);
    if (ColumnTo) yield total(form, 'ColumnTo', ColumnTo);
    if (MultiplyTo) yield inRow(form, code, 'MultiplyTo', MultiplyTo);
  }
  if (TotalTo) yield total(form, 'TotalTo', TotalTo);
}

/** The sums that the cells of a column feed, once one of them has gone. */
export function* subTotal(form: OpenForm, column: string): Iterable<Patch> {
  const { ColumnTo, TotalTo } = form.control(column) ?? {};
  if (ColumnTo) yield total(form, 'ColumnTo', ColumnTo);
  if (TotalTo) yield total(form, 'TotalTo', TotalTo);
}

/** What a control shows of others: the result of its row, a sum, or the sum that goes into no other. */
export function totalKind(form: OpenForm, code: string): 'result' | 'sum' | 'grand' | undefined {
  const column = form.columnOf(code);
  const receives = (...links: Link[]) =>
    links.some(link => form.patterns.some(each => each[link] === column));
  if (receives('ColumnTo', 'TotalTo')) return form.control(column)?.TotalTo ? 'sum' : 'grand';
  return receives('RowTo', 'MultiplyTo') ? 'result' : undefined;
}
