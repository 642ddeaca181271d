import type { ReactNode } from 'react';
import { findTableRows } from '../lookups';
import { anyItemVisible } from '../shown';
import type { TemplateItem } from '../template';
import { StaticHtml } from './controls/StaticHtml';
import { Field } from './Field';
import { TableRows } from './TableRows';
import { useForm, useReading } from './useForm';

const Card = ({ title, children }: { title: string; children: ReactNode }) => (
  <section className="adm-list">
    {title && <h2 className="adm-list-header">{title}</h2>}
    {children}
  </section>
);

/** Fields under a title, as long as one of them is shown. */
function Group({ title, items }: { title: string; items: readonly TemplateItem[] }) {
  const { form } = useForm();
  if (!useReading(form, () => anyItemVisible(form, items))) return null;
  return (
    <Card title={title}>
      {items.map(item => (
        <Field key={item.code} item={item} />
      ))}
    </Card>
  );
}

/** An item of the template that holds others, or a text. */
export function Section({ item }: { item: TemplateItem }) {
  const { form, host } = useForm();
  const { type, title, children } = item;
  const table = findTableRows(form.tables, item.table);
  if (table) {
    const own = anyItemVisible(form, children) ? host.ownItem?.(item) : null;
    return own !== undefined ? own : <TableRows title={title} table={table} />;
  }
  if (type !== 'text') return <Group title={title} items={children.length ? children : [item]} />;
  return (
    <Card title={title}>
      <div className="form-block-content">
        <StaticHtml item={item} />
      </div>
    </Card>
  );
}
