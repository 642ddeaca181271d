import { DataType, TemplateItemType } from '@/api/flowstate/records';
import { dataTypeOf } from '../lookups';
import type { OpenForm } from '../OpenForm';
import type { TemplateItem } from '../template';

const { TEXT, TEXTAREA, FILL, PICTURE, SPAN } = TemplateItemType;

/** Single fields that share a card, or an item that has one of its own. */
export type FormCard = TemplateItem | TemplateItem[];

/** Where a request is handled, opinions and signatures are given elsewhere, unless its way on asks for them. */
function isInBody(form: OpenForm, { code }: TemplateItem): boolean {
  if (form.isForRoute && form.permission(code)?.IsEditable) return true;
  const control = form.control(code);
  const type = dataTypeOf(control);
  const holdsFiles = type === DataType.File || (type === DataType.Picture && form.policy.isRich);
  return holdsFiles || [0, 6].includes(Number(control?.StorageRegion ?? 0));
}

/** Fields that follow each other share a card; those that need the whole width stand alone. */
export function cardsOf(form: OpenForm): FormCard[] {
  const cards: FormCard[] = [];
  const documents = form.policy.tellsUploaders ? [FILL] : [];
  const wide: string[] = form.isOnlyRead ? documents : [FILL, PICTURE, TEXTAREA];
  const isWide = ({ type }: TemplateItem) => wide.includes(type);
  for (const item of form.items) {
    const { type, title, label, children } = item;
    const last = cards[cards.length - 1];
    const isTitle = type === SPAN && !!title && !!form.policy.showsTitles;
    if (type === TEXT || isTitle || children.length) cards.push(item);
    else if (type === SPAN || (form.policy.items === 'body' && !isInBody(form, item))) continue;
    else if (label && title && label !== title) cards.push(item);
    else if (Array.isArray(last) && !isWide(item) && !isWide(last[0])) last.push(item);
    else cards.push([item]);
  }
  return cards;
}
