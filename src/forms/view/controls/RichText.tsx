/*
 * Draws a formatted text, in an editor that enters each change into the form, or as plain HTML
 * content where it can't be edited.
 */
import { FormBlock } from '@/components/FormRow';
import { HtmlContent } from '@/components/HtmlContent';
import { lazyPart } from '@/framework/lazy';
import { enter } from '../../change';
import { loadingNote } from '../useOptions';
import type { ControlProps } from './ControlProps';
import { shownText } from './rows';

/**
 * Imported lazily, so that a form that merely shows such texts can do without the editor's code;
 * `loadingNote` fills the gap.
 */
const RichTextEditor = lazyPart(() => import('../../widgets/RichTextEditor'));

/** An opinion: a text with bold words, colours and lists. */
export function RichText(props: ControlProps) {
  const { form, code, control, view, row } = props;
  const html = shownText(control);
  return (
    <FormBlock {...row}>
      {view.isEditable ? (
        <RichTextEditor
          loading={loadingNote}
          value={html}
          placeholder={control.Placeholder || row.title}
          onChange={Value => enter(form, [{ code, Value }])}
        />
      ) : (
        <HtmlContent html={html} />
      )}
    </FormBlock>
  );
}
