/*
 * Lists the visitors of a visit with photo, name, company and phone, and offers to add, edit or
 * remove one. It holds no state: the actions go to the callbacks, and the caller renders it again
 * with the changed list.
 */
import edit from '@tabler/icons/outline/edit.svg?raw';
import type { VisitorEntry } from '@/api/visitors/records';
import { FormBlock } from '@/components/FormRow';
import { PersonPhoto } from '@/components/PersonPhoto';
import { SwipeAction } from '@/components/SwipeAction';
import { Icon } from '@/framework/frame/Icon';
import './VisitorRows.css';

interface VisitorRowsProps {
  /**
   * The customType of a visitor serves as the key of his row, so it has to differ within the list.
   */
  visitors: readonly VisitorEntry[];
  /** Why the visitors have failed the check. */
  fault?: string;
  onAdd: () => void;
  /**
   * Gets the place in visitors, which the form puts into the editor's address as idx. The array
   * must therefore keep the order of the stored list.
   */
  onEdit: (index: number) => void;
  /**
   * Gets the entry itself, as the form needs its table number and categories to delete the
   * pictures too.
   */
  onRemove: (visitor: VisitorEntry) => void;
}

/** Who comes, in the form of a visit. */
export const VisitorRows = ({ visitors, fault, onAdd, onEdit, onRemove }: VisitorRowsProps) => (
  <FormBlock title="访客信息" className="visitor-rows" fault={fault}>
    {visitors.map((visitor, index) => (
      <SwipeAction
        key={visitor.customType}
        rightActions={[
          { key: 'edit', text: '编辑', onClick: () => onEdit(index) },
          { key: 'remove', text: '删除', color: 'danger', onClick: () => onRemove(visitor) },
        ]}
      >
        <div className="record">
          <PersonPhoto src={visitor.url} name={visitor.Name} />
          <div className="lines">
            <p>
              <strong>{visitor.Name}</strong>
              {visitor.Company && `｜${visitor.Company}`}
            </p>
            <p className="soft">{visitor.Mobile}</p>
          </div>
        </div>
      </SwipeAction>
    ))}
    <button type="button" className="visitor-add" onClick={onAdd}>
      <Icon svg={edit} />
      点击添加访客信息
    </button>
  </FormBlock>
);
