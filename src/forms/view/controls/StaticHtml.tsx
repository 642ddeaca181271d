import { HtmlContent } from '@/components/HtmlContent';
import { isTextShown } from '../../shown';
import type { TemplateItem } from '../../template';
import { useForm, useReading } from '../useForm';

/** A text of the template. One that stands in a row of a sub-table has a code of its own there. */
export function StaticHtml({ item, code = item.code }: { item: TemplateItem; code?: string }) {
  const { form } = useForm();
  const isShown = useReading(form, () => isTextShown(form, { ...item, code }));
  return (
    isShown && (
      <div className="form-block-content">
        <HtmlContent html={item.html} />
      </div>
    )
  );
}
