/*
 * Chooses how a template item with its own card is drawn: as a table, a titled group or a bare
 * heading. Section looks for a table first, then for children, and falls back to the item itself.
 * Group leaves the card out or hides it, depending on what useAnyShown returns.
 */
import type { ReactNode } from 'react';
import { TemplateItemType } from '@/api/flowstate/records';
import { findTableRows } from '../lookups';
import { anyItemVisible } from '../shown';
import type { TemplateItem } from '../template';
import { Item } from './Field';
import { TableRows } from './TableRows';
import { useAnyShown, useForm } from './useForm';

const { TEXT, SPAN } = TemplateItemType;

interface CardProps {
  title: string;
  className?: string;
  hidden?: boolean;
  children?: ReactNode;
}

const Card = ({ title, className = '', hidden, children }: CardProps) => (
  <section className={`adm-list ${className}`} hidden={hidden}>
    {title && <h2 className="adm-list-header">{title}</h2>}
    {children}
  </section>
);

interface GroupProps {
  title: string;
  items: readonly TemplateItem[];
  className?: string;
}

/** Fields and texts under a title, as long as one of them is shown. */
function Group({ title, items, className }: GroupProps) {
  const { form } = useForm();
  // Undefined draws nothing at all, while false keeps the items mounted in a hidden card.
  const isShown = useAnyShown(form, items);
  if (isShown === undefined) return null;
  return (
    <Card title={title} className={className} hidden={!isShown}>
      {items.map((item, index) => (
        <Item key={index} item={item} />
      ))}
    </Card>
  );
}

/** An item of the template that has a card of its own. */
export function Section({ item }: { item: TemplateItem }) {
  const { form, host } = useForm();
  const { type, title, children } = item;
  const table = findTableRows(form.tables, item.table);
  if (table) {
    // The host is asked only if a child is visible. Its null counts as an answer and draws
    // nothing; just undefined leads to the plain rows.
    const own = anyItemVisible(form, children) ? host.ownItem?.(item) : undefined;
    return own !== undefined ? own : <TableRows title={title} table={table} />;
  }
  if (children.length && type !== TEXT)
    return <Group title={title} items={children} className="form-group" />;
  // A TEXT comes here even with children and becomes a group of one, itself. A SPAN gets here only
  // when it has no children, and shows its title alone.
  return type === SPAN ? <Card title={title} /> : <Group title={title} items={[item]} />;
}
