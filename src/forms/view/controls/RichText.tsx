import { lazy, Suspense } from 'react';
import { FormBlock } from '@/components/FormRow';
import { HtmlContent } from '@/components/HtmlContent';
import { enter } from '../../change';
import { loadingNote } from '../useOptions';
import type { ControlProps } from './ControlProps';
import { shownText } from './rows';

const RichTextEditor = lazy(() => import('../../widgets/RichTextEditor'));

/** An opinion: a text with bold words, colours and lists. */
export function RichText(props: ControlProps) {
  const { form, code, control, view, row } = props;
  const html = shownText(control);
  return (
    <FormBlock {...row}>
      {view.isEditable ? (
        <Suspense fallback={loadingNote}>
          <RichTextEditor
            value={html}
            placeholder={control.Placeholder || row.title}
            onChange={Value => enter(form, [{ code, Value }])}
          />
        </Suspense>
      ) : (
        <HtmlContent html={html} />
      )}
    </FormBlock>
  );
}
