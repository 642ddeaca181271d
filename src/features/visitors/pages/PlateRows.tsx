/*
 * Shows licence plates as swipeable rows, with a link to add one. The array belongs to the caller:
 * an addition, an edit or a removal hands a new array to onChange and leaves the old one as it
 * was. One prompt serves adding and editing, told apart by the index it opens with.
 */
import type { ReactNode } from 'react';
import { showPrompt } from '@/components/dialogs';
import { FormBlock, ReadOnlyRow } from '@/components/FormRow';
import { SwipeAction } from '@/components/SwipeAction';
import { plateFault } from '@/shared/plates';
import './PlateRows.css';

interface PlateRowsProps {
  /**
   * Duplicates are kept, because rows are keyed, edited and removed by position.
   */
  plates: readonly string[];
  onChange: (plates: string[]) => void;
  required?: boolean;
  fault?: string;
  children?: ReactNode;
}

/** The licence plates of the visitors' cars. */
export function PlateRows({ plates, onChange, required, fault, children }: PlateRowsProps) {
  // An index equal to plates.length adds: the prompt starts without a value, and the new plate
  // lands after the whole list. With two plates, ask(1) replaces the second and ask(2) appends a
  // third.
  const ask = (index: number) =>
    showPrompt({
      title: '车牌号',
      placeholder: '请输入车牌号',
      value: plates[index],
      // Blank text passes here, and onOk then changes nothing, so emptying the prompt doesn't
      // remove a plate.
      check: text => (text.trim() ? plateFault(text.trim()) : undefined),
      onOk: text => {
        const plate = text.trim();
        if (plate) onChange([...plates.slice(0, index), plate, ...plates.slice(index + 1)]);
      },
    });
  const addButton = (
    <button type="button" className="link" onClick={() => ask(plates.length)}>
      添加
    </button>
  );
  return (
    <FormBlock title="车牌号码" required={required} fault={fault} extra={addButton}>
      {plates.map((plate, index) => (
        <SwipeAction
          key={index}
          rightActions={[
            { key: 'edit', text: '编辑', onClick: () => void ask(index) },
            {
              key: 'remove',
              text: '删除',
              color: 'danger',
              onClick: () => onChange(plates.filter((_, place) => place !== index)),
            },
          ]}
        >
          <ReadOnlyRow label={`车牌号${index + 1}`}>{plate}</ReadOnlyRow>
        </SwipeAction>
      ))}
      {children}
    </FormBlock>
  );
}
