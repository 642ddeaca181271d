import { HtmlContent } from '@/components/HtmlContent';
import type { TemplateItem } from '../../template';

/** A text of the template. */
export const StaticHtml = ({ item }: { item: TemplateItem }) => <HtmlContent html={item.html} />;
