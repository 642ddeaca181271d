import type { ReactNode } from 'react';
import { findTableRows } from '../lookups';
import { anyItemVisible, isTextShown } from '../shown';
import type { TemplateItem } from '../template';
import { StaticHtml } from './controls/StaticHtml';
import { Field } from './Field';
import { TableRows } from './TableRows';
import { useAnyShown, useForm, useReading } from './useForm';

interface CardProps {
  title: string;
  className?: string;
  hidden?: boolean;
  children: ReactNode;
}

const Card = ({ title, className = '', hidden, children }: CardProps) => (
  <section className={`adm-list ${className}`} hidden={hidden}>
    {title && <h2 className="adm-list-header">{title}</h2>}
    {children}
  </section>
);

/** A text among fields, or in a card of its own. */
function Text({ item, isCard }: { item: TemplateItem; isCard?: boolean }) {
  const { form } = useForm();
  if (!useReading(form, () => isTextShown(form, item))) return null;
  const text = (
    <div className="form-block-content">
      <StaticHtml item={item} />
    </div>
  );
  return isCard ? <Card title={item.title}>{text}</Card> : text;
}

interface GroupProps {
  title: string;
  items: readonly TemplateItem[];
  className?: string;
}

/** Fields under a title, as long as one of them is shown. */
function Group({ title, items, className }: GroupProps) {
  const { form } = useForm();
  const isShown = useAnyShown(form, items);
  if (isShown === undefined) return null;
  return (
    <Card title={title} className={className} hidden={!isShown}>
      {items.map((item, index) =>
        item.type === 'text' ? <Text key={index} item={item} /> : <Field key={item.code} item={item} />,
      )}
    </Card>
  );
}

/** An item of the template that holds others, or a text. */
export function Section({ item }: { item: TemplateItem }) {
  const { form, host } = useForm();
  const { type, title, children } = item;
  const table = findTableRows(form.tables, item.table);
  if (table) {
    const own = anyItemVisible(form, children) ? host.ownItem?.(item) : undefined;
    return own !== undefined ? own : <TableRows title={title} table={table} />;
  }
  if (type !== 'text') {
    return children.length ? (
      <Group title={title} items={children} className="form-group" />
    ) : (
      <Group title={title} items={[item]} />
    );
  }
  return <Text item={item} isCard />;
}
