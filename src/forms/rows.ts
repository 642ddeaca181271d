import type { FormControl } from '@/api/flowstate/records';
import { settle } from './change';
import { findTableRows } from './lookups';
import { cellCode, type FormTable, type OpenForm } from './OpenForm';
import { subTotal } from './totals';

const letters = 'abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ';

export const randomLetters = (count: number): string =>
  Array.from({ length: count }, () => letters[Math.floor(Math.random() * letters.length)]).join('');

function newKey(table: FormTable): string {
  const key = randomLetters(4);
  return table.rows.includes(key) ? newKey(table) : key;
}

/** Adds a row that starts as its columns are. */
export function newTableRow(form: OpenForm, table: FormTable): string {
  const key = newKey(table);
  const columns = table.columns.map(({ code }) => form.control(code)).filter(column => !!column);
  const cells = columns.map(column => ({
    ...column,
    ControlCode: cellCode(table.code, column.ControlCode, key),
  }));
  form.addRow(table, key, cells);
  return key;
}

export function addRow(form: OpenForm, table: string): string | undefined {
  const found = findTableRows(form.tables, table);
  return found && newTableRow(form, found);
}

/** Takes the row out of the form and of its totals. */
export function deleteTableRow(form: OpenForm, table: string, row: string): void {
  const found = findTableRows(form.tables, table);
  if (!found?.rows.includes(row)) return;
  form.together(() => {
    form.removeRow(found, row);
    for (const { code } of found.columns) settle(form, subTotal(form, code));
  });
}

/** A new request starts with one row in each sub-table. */
export function expandTemplateTables(form: OpenForm): void {
  for (const table of form.tables) newTableRow(form, table);
}

/** The rows of a saved form: cells with the same key belong together, whatever stands between them. */
export function rebuildTableRows(
  controls: readonly FormControl[],
  table: string,
  columns: readonly { code: string }[],
): string[] {
  const starts = columns.map(({ code }) => cellCode(table, code, ''));
  const keys = controls.flatMap(({ ControlCode }) =>
    starts
      .filter(start => ControlCode.startsWith(start) && /^[A-Za-z]{4}$/.test(ControlCode.slice(start.length)))
      .map(start => ControlCode.slice(start.length)),
  );
  return [...new Set(keys)];
}
