/*
 * Draws a sub-table as numbered row cards, with adding and deleting where canChangeRows allows it.
 * TableRows decides on visibility and the right to change, then hands both the table and one row's
 * key to each Row. Row arranges the columns into lines and gives every Item the code of its cell,
 * so one column definition serves all rows.
 */
import plus from '@tabler/icons/outline/plus.svg?raw';
import { memo, useRef } from 'react';
import { DataType } from '@/api/flowstate/records';
import { showAlert } from '@/components/dialogs';
import { SwipeAction } from '@/components/SwipeAction';
import { Icon } from '@/framework/frame/Icon';
import { dataTypeOf } from '../lookups';
import { cellCode, type FormTable, type OpenForm } from '../OpenForm';
import { addRow, deleteTableRow } from '../rows';
import { canChangeRows } from '../shown';
import type { TemplateItem } from '../template';
import { Item } from './Field';
import { useAnyShown, useForm, useReading } from './useForm';

/** A row may want what its column, which holds nothing, does not. */
const columnsAndCells = ({ code, columns, rows }: FormTable): TemplateItem[] => [
  ...columns,
  ...rows.flatMap(row => columns.map(column => ({ ...column, code: cellCode(code, column.code, row) }))),
];

/** The rows of a sub-table, each a card with its number. */
export function TableRows({ title, table }: { title: string; table: FormTable }) {
  const { form } = useForm();
  useReading(form, () => form.version(table.code));
  // Two columns and three rows give 2 + 6 = 8 items to test. With no rows the columns alone
  // decide, so an empty table can still show its add button.
  const isShown = useAnyShown(form, columnsAndCells(table));
  const section = useRef<HTMLElement>(null);
  if (isShown === undefined) return null;
  const canChange = canChangeRows(form, table.columns);

  const onAddTableRow = () => {
    addRow(form, table.code);
    // The card of the new row is there after the next rendering.
    requestAnimationFrame(() => {
      // Takes the last card as the new one, so it relies on addRow appending and on row cards
      // being the last to bear this class. If the section is gone by then, nothing scrolls.
      const cards = section.current?.querySelectorAll('.adm-list');
      cards?.[cards.length - 1]?.scrollIntoView({ behavior: 'smooth', block: 'nearest' });
    });
  };
  return (
    <section ref={section} hidden={!isShown}>
      {title && <h2 className="group-title">{title}</h2>}
      {table.rows.map((row, index) => (
        <Row key={row} {...{ form, table, row, canChange }} number={index + 1} />
      ))}
      {canChange && (
        <button type="button" className="add-row" onClick={onAddTableRow}>
          <Icon svg={plus} />
          添加
        </button>
      )}
    </section>
  );
}

/**
 * The row is deleted only from the confirming button; the other one has no handler.
 */
function showDeleteModal(form: OpenForm, table: string, row: string): void {
  showAlert('确定删除？', undefined, [
    { text: '取消' },
    { text: '确认', onTap: () => deleteTableRow(form, table, row) },
  ]);
}

/** Numbers stand side by side, three at most; texts take the whole width. */
function linesOf(form: OpenForm, columns: readonly TemplateItem[]): TemplateItem[][] {
  const lines: TemplateItem[][] = [];
  const isNumber = ({ code }: TemplateItem) => dataTypeOf(form.control(code)) === DataType.Number;
  for (const column of columns) {
    const last = lines[lines.length - 1];
    // Testing the first column of a line is enough, as only a line begun by a number ever grows.
    // Four numbers and a text give lines of 3, 1 and 1.
    if (last && last.length < 3 && isNumber(column) && isNumber(last[0])) last.push(column);
    else lines.push([column]);
  }
  return lines;
}

interface RowProps {
  form: OpenForm;
  table: FormTable;
  row: string;
  number: number;
  canChange: boolean;
}

/**
 * With memo, a row is drawn again only when a prop differs by identity, so a change made inside
 * the same table object does not redraw it by itself. Deleting the second of three rows gives the
 * third the number 2, yet its key keeps its fields mounted.
 */
const Row = memo(function Row({ form, table, row, number, canChange }: RowProps) {
  // A line of several fields needs a wrapper to stand side by side, keyed by its first column; a
  // single field goes in without one.
  const cells = linesOf(form, table.columns).map(columns => {
    const fields = columns.map(item => (
      <Item key={item.code} item={item} code={cellCode(table.code, item.code, row)} />
    ));
    return columns.length > 1 ? (
      <div key={columns[0].code} className="cells">
        {fields}
      </div>
    ) : (
      fields
    );
  });
  const content = (
    <>
      <p className="row-number">序号 {number}</p>
      {cells}
    </>
  );
  // Both branches below share the content, but a change of canChange swaps its parent element and
  // so mounts the fields anew.
  const remove = () => showDeleteModal(form, table.code, row);
  return (
    <section className="adm-list form-row">
      {canChange ? (
        <SwipeAction rightActions={[{ key: 'delete', text: '删除', color: 'danger', onClick: remove }]}>
          {content}
        </SwipeAction>
      ) : (
        content
      )}
    </section>
  );
});
