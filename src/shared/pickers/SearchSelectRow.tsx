/*
 * Joins a form row to the modal that picks its value: a tap opens the modal, and its `close` hides
 * it again. The modal is rendered through `page`, while the choice goes to the `ok` of `list`.
 */
import { type ComponentProps, useState } from 'react';
import { FormRow } from '@/components/FormRow';
import type { ComponentBase } from '@/framework/ComponentBase';
import { Page as SearchSelect, type SearchSelectProps } from './SearchSelectModal';

interface SearchSelectRowProps extends Omit<ComponentProps<typeof FormRow>, 'onClick'> {
  list: Omit<SearchSelectProps, 'visible' | 'close'>;
  page: ComponentBase;
}

/** The row of a form that opens a `SearchSelectModal`. */
export function SearchSelectRow({ list, page, className = '', ...row }: SearchSelectRowProps) {
  // Held here, so the page needs no entry in its state for it.
  const [isOpen, setOpen] = useState(false);
  return (
    <>
      <FormRow {...row} className={`util-click-item ${className}`} onClick={() => setOpen(true)} />
      {page.renderEmbeddedView(SearchSelect, { ...list, visible: isOpen, close: () => setOpen(false) })}
    </>
  );
}
