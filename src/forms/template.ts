import type { ControlOption, FormControl } from '@/api/flowstate/records';

const links = {
  hiddenid: 'HiddenID',
  rowto: 'RowTo',
  columnto: 'ColumnTo',
  totalto: 'TotalTo',
  multiplyto: 'MultiplyTo',
  valueto: 'ValueTo',
  showid: 'ShowID',
  showvalue: 'ShowValue',
} as const;

/** The codes of other controls that follow a control, or that it follows. */
export type Links = Pick<FormControl, (typeof links)[keyof typeof links]>;

/** One item of a flow's template: a field, a group of fields, a sub-table with its columns, or a text. */
export interface TemplateItem {
  /** The `ControlCode` of its control. */
  code: string;
  /** A `TemplateItemType`, or "table". */
  type: string;
  /** Stands over the item. */
  title: string;
  /** Stands beside the value. */
  label: string;
  /** What a text item shows. */
  html?: string;
  options: ControlOption[];
  /** How a date is shown. */
  format?: string;
  /** Begins the codes of a sub-table's cells. */
  table?: string;
  links: Links;
  children: TemplateItem[];
}

const isDiv = (element: Element) => element.tagName === 'DIV';

/** The options of a list such as "是,否". */
export const textOptions = (list?: string | null): ControlOption[] =>
  list ? list.split(',').map(text => ({ label: text, value: text })) : [];

function readLinks(element: Element): Links {
  const found: Links = {};
  for (const [name, field] of Object.entries(links)) {
    const value = element.getAttribute(name) || element.getAttribute(name.replace(/(to|id|value)$/, '-$1'));
    if (value) found[field] = value;
  }
  return found;
}

function readItem(element: Element): TemplateItem {
  const read = (name: string) => element.getAttribute(name) ?? '';
  const children = [...element.children].filter(isDiv).map(readItem);
  const type = read('data-type');
  return {
    code: element.id,
    type,
    title: read('title'),
    label: children.length ? '' : (element.textContent ?? '').trim(),
    html: type === 'text' ? element.innerHTML : undefined,
    options: textOptions(element.getAttribute('data-value')),
    format: element.getAttribute('format') ?? undefined,
    table: element.getAttribute('data-ctrl') ?? undefined,
    links: readLinks(element),
    children,
  };
}

/** Reads a template. Nothing in it is loaded or run. */
export function templateItems(html?: string | null): TemplateItem[] {
  const template = document.createElement('template');
  template.innerHTML = html ?? '';
  return [...template.content.children].filter(isDiv).map(readItem);
}

/** The sub-tables among the items. */
export const templateTables = (items: readonly TemplateItem[]): TemplateItem[] =>
  items.filter(({ type }) => type === 'table');

/** Copies the links of the template onto the controls. */
export function applyTemplateLinks(items: readonly TemplateItem[], controls: Map<string, FormControl>): void {
  for (const item of items) {
    const control = controls.get(item.code);
    if (control) Object.assign(control, item.links);
    applyTemplateLinks(item.children, controls);
  }
}
