import type { FormControl } from '@/api/flowstate/records';
import { settle } from './change';
import { findTableRows } from './lookups';
import { cellCode, type FormTable, type OpenForm } from './OpenForm';
import { attachCategories, uploadSettings } from './send';
import { subTotal, totalsAfter } from './totals';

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

/** Columns may give their cells a value to begin with: it counts from the start. */
function countRow(form: OpenForm, { code, columns }: FormTable, row: string): void {
  for (const column of columns) {
    const cell = cellCode(code, column.code, row);
    if (form.control(cell)?.Value) settle(form, totalsAfter(form, cell));
  }
}

export function addRow(form: OpenForm, table: string): string | undefined {
  const found = findTableRows(form.tables, table);
  if (!found) return undefined;
  return form.together(() => {
    const row = newTableRow(form, found);
    countRow(form, found, row);
    return row;
  });
}

/**
 * A row that goes gives the files of the fields after it other categories. Those that are not on show here can't follow:
 * they stay where they are.
 */
function keepFiles(form: OpenForm, before: ReadonlyMap<string, number>): void {
  for (const [code, category] of attachCategories(form)) {
    const control = form.control(code)!;
    const customType = before.get(code);
    if (customType === category || !control.Value || form.fileIDs.has(code)) continue;
    form.write({ code, DefaultHidValue: JSON.stringify({ ...uploadSettings(control), customType }) });
  }
}

/** Takes the row out of the form and of its totals. */
export function deleteTableRow(form: OpenForm, table: string, row: string): void {
  const found = findTableRows(form.tables, table);
  if (!found?.rows.includes(row)) return;
  form.together(() => {
    const categories = attachCategories(form);
    form.removeRow(found, row);
    keepFiles(form, categories);
    for (const { code } of found.columns) settle(form, subTotal(form, code));
  });
}

/** A new request starts with one row in each sub-table. */
export function expandTemplateTables(form: OpenForm): void {
  for (const { code } of form.tables) addRow(form, code);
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
