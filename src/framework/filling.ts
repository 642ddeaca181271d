/** A form beside its records is another one after it has been sent. */
const parts = '.form-beside-records > *, .container-page, .popup';
/** Photos that stand in no field are saved as soon as they are there. */
const fields =
  'input:not([type=search]), textarea, .util-value, .form-block-content, .signature-pad, .form-block-content .attach-remove, .or-picture .attach-remove';

function valueOf(field: Element, place: number): unknown {
  const { type, checked, value, textContent } = field as HTMLInputElement;
  if (type === 'button') return 'photo';
  if (/^(radio|checkbox)$/.test(type)) return checked && !field.closest('.adm-segmented') && `${place}`;
  return value ?? textContent;
}

/** What stands in the fields of a page or a popup. Where no button sends it, it only searches, or is saved already. */
function contentOf(part: Element): string | undefined {
  const own = [...part.querySelectorAll(fields)].filter(field => field.closest(parts) === part);
  if (!own.length || !part.querySelector('footer, .adm-dialog-footer')) return undefined;
  return own.map(valueOf).filter(Boolean).join('\n');
}

/** By page and popup, what they held when they were first touched. Choices and photos change fields without an event. */
const before = new WeakMap<Element, string>();

function look({ target }: Event): void {
  const part = (target as Element).closest?.(parts);
  // What a drawer chooses stands on the page, or filters it.
  if (!part || before.has(part) || part.matches('.popup-right')) return;
  const content = contentOf(part);
  if (content !== undefined) before.set(part, content);
}
for (const touch of ['pointerdown', 'focusin']) window.addEventListener(touch, look, true);

function isChanged(part: Element): boolean {
  const [old, now] = [before.get(part), contentOf(part)];
  return old !== undefined && now !== undefined && old !== now;
}

/** Whether a page is open that somebody has begun to fill in. */
export const isFillingIn = (): boolean => [...document.querySelectorAll(parts)].some(isChanged);
