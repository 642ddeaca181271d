/*
 * Draws a list of records as numbered panels whose fields edit the records in place. Adding,
 * removing and typing change the array or one of its row objects, then call `store`, which hands
 * the array to the page under `dataAttr`. The page's own renderers draw the single fields. React
 * keys follow object identity, so a row has to stay the same object from one render to the next.
 */
import plus from '@tabler/icons/outline/circle-plus.svg?raw';
import trash from '@tabler/icons/outline/trash.svg?raw';
import { Fragment, type ReactNode } from 'react';
import { FormBlock } from '@/components/FormRow';
import { Panel } from '@/components/Panel';
import { Icon } from '@/framework/frame/Icon';
import type { FieldPage, FormValues } from './FieldPage';
import { cellName } from './formChecks';
import type { GroupField, GroupOptions } from './formFields';

interface RowGroupProps {
  options: GroupOptions;
  page: FieldPage;
  fault?: string;
}

let lastKey = 0;
/**
 * Held weakly, so a removed row can be collected together with its key. With keys 4 and 5,
 * removing the first row leaves 5 on the other, though its title now counts 1.
 */
const keys = new WeakMap<object, number>();

/** The React key of a row. It belongs to the record, so pictures stay in their row when one before it is removed. */
function keyOf(row: object): number {
  if (!keys.has(row)) keys.set(row, ++lastKey);
  return keys.get(row)!;
}

/** Rows that the user adds and removes. They are changed in place, and the form keeps the list of them. */
export function RowGroup({ options, page, fault }: RowGroupProps) {
  const { title, subtitle, dataAttr, children, add } = options;
  // `options.data` wins over what the form holds. With neither, this is a new empty array at each
  // render, and the form gets it with the first `store`.
  const rows: FormValues[] = options.data ?? page.valueAt(dataAttr) ?? [];
  const store = () => page.inputPostData({ [dataAttr]: rows });
  const addRow = () => {
    // A custom `add` gets the array itself and has to change it in place; `store` follows without
    // waiting for it.
    if (add) add(rows);
    else rows.push({});
    store();
  };
  const removeRow = (index: number) => {
    rows.splice(index, 1);
    store();
  };
  const addButton = (
    <button type="button" aria-label={`添加${title}`} onClick={addRow}>
      <Icon name="jia22" svg={plus} className="size-20 black" />
    </button>
  );
  const removeButton = (index: number) => (
    <button type="button" aria-label={`删除${subtitle} ${index + 1}`} onClick={() => removeRow(index)}>
      <Icon svg={trash} />
    </button>
  );
  return (
    <FormBlock className="accordion-list util-add-list" title={title} fault={fault} extra={addButton}>
      {rows.map((row, index) => (
        <Panel key={keyOf(row)} title={`${subtitle} ${index + 1}`} extra={removeButton(index)}>
          {children.map(field => (
            <Fragment key={field.label}>{renderField(page, field, row, index, dataAttr, store)}</Fragment>
          ))}
        </Panel>
      ))}
      {rows.length === 0 && <div className="adm-list-item" />}
    </FormBlock>
  );
}

/** The fields of a row read and write the row alone, whatever the form holds under the same name. */
function renderField(
  page: FieldPage,
  field: GroupField,
  row: FormValues,
  index: number,
  group: string,
  store: () => void,
): ReactNode {
  const { type = 'input', label: title, attr = '', valueAttr = '', labelAttr = '', dataSource } = field;
  const write = (values: object) => {
    Object.assign(row, values);
    store();
  };
  const onChange = (text?: string) => write({ [attr]: text });
  const value = row[attr];
  switch (type) {
    case 'input':
      return page.renderInput({ title, value, onChange });
    case 'num':
      // The same `attr` occurs in each row, so the name is built from group and index as well.
      // Only null and undefined become an empty text; 0 stays.
      return page.renderNum({ title, attr: cellName(group, index, attr), value: value ?? '', onChange });
    case 'textarea':
      return page.renderTextarea({ title, value, onChange });
    case 'date':
      return page.renderDate({ title, value, onOk: onChange });
    case 'select':
      return page.renderSelect({
        title,
        dataSource,
        value: row[valueAttr],
        label: row[labelAttr],
        // Value and label go out in one write, so the form never stores a new value beside the old
        // label.
        onChange: option => write({ [valueAttr]: option.value, [labelAttr]: option.label }),
      });
    case 'clickItem': {
      // Stays undefined when the field has no handler; otherwise the handler learns which row was
      // tapped.
      const onClick = field.onClick && (() => field.onClick!(index));
      return page.renderClickItem({ title, value, openAttr: field.openAttr, onClick });
    }
    case 'pic':
      // Spread last, so a title from the row's own table data would win.
      return page.renderPiceture({ title, ...field.getTableData!(row) });
    default:
      return null;
  }
}
