import { ActionType, type TriggerEvent } from '@/api/flowstate/records';
import { toChineseAmount } from './amounts';
import { chosen } from './choices';
import type { OpenForm, Patch } from './OpenForm';
import { viewOf } from './shown';
import { totalsAfter } from './totals';
import { triggersOn } from './triggers';

/** An amount, and the control that shows it in words: convertCurrency('amount','words'). */
type CurrencyScript = [amount: string, words: string];

const scripts = new WeakMap<OpenForm, readonly CurrencyScript[]>();

/** They run as soon as the amount changes, whatever event the form has tied them to, and stay as the form opens. */
function scriptsOf(form: OpenForm): readonly CurrencyScript[] {
  const triggers = () => form.patterns.flatMap(({ TriggerEvent }) => TriggerEvent ?? []);
  const read = ({ ActionType: type, ActionArgs = '' }: TriggerEvent): CurrencyScript[] => {
    const found = type === ActionType.SCRIPT && /convertCurrency\(.([^,]*).,.([^)]*).\)/.exec(ActionArgs);
    return found ? [[found[1], found[2]]] : [];
  };
  const found = scripts.get(form) ?? triggers().flatMap(read);
  scripts.set(form, found);
  return found;
}

const isRowScript = ({ ActionType: type, ActionArgs }: TriggerEvent) =>
  type === ActionType.SCRIPT && !!ActionArgs?.includes('rowConvertMoney');

/** The controls that show the value of this one in words. */
export function wordsOf(form: OpenForm, code: string): string[] {
  const column = form.columnOf(code);
  const names = scriptsOf(form).flatMap(([amount, words]) => (amount === column ? words : []));
  const isRow = form.cell(code) && triggersOn(form, code, 'change').some(isRowScript);
  return [...names, ...(isRow ? ['jedx'] : [])].map(name => form.linked(code, name));
}

/** The control whose amount this one shows in words. */
export const amountBehind = (form: OpenForm, code: string): string | undefined =>
  scriptsOf(form).find(([, words]) => words === code)?.[0];

/** Writes, and lets what is worked out from these values follow: amounts in words, and totals with what they feed. */
export function settle(form: OpenForm, patches: Iterable<Patch>, path: readonly string[] = []): void {
  for (const patch of patches) {
    const { code } = patch;
    if (!form.write(patch) || path.includes(code) || !('Value' in patch)) continue;
    const deeper = [...path, code];
    const Value = toChineseAmount(form.control(code)?.Value);
    for (const words of wordsOf(form, code)) form.write({ code: words, Value });
    settle(form, totalsAfter(form, code), deeper);
  }
}

/** Empties the controls whose choices depend on this one, and those that depend on them. */
function emptyDependents(form: OpenForm, code: string, path: readonly string[] = []): void {
  for (const { ActionType: type, SubordiLabel } of triggersOn(form, code, 'change')) {
    const dependent = SubordiLabel && form.linked(code, SubordiLabel);
    if (type !== ActionType.UnitedLevel || !dependent || path.includes(dependent)) continue;
    // Whoever handles a request can't choose anew what is only shown to him.
    if (!form.policy.emptiesAll && !viewOf(form, dependent).isEditable) continue;
    settle(form, chosen(form, dependent));
    emptyDependents(form, dependent, [...path, code]);
  }
}

/** Takes in what the user has entered: the first patch is that of the control that he has changed. */
export function enter(form: OpenForm, patches: readonly Patch[]): void {
  form.together(() => {
    emptyDependents(form, patches[0].code);
    settle(form, patches);
  });
}

/** A new form may begin with amounts. What is written in words already stays. */
export function fillWords(form: OpenForm): void {
  for (const [amount, words] of scriptsOf(form)) {
    const value = form.control(amount)?.Value;
    if (value && !form.control(words)?.Value) form.write({ code: words, Value: toChineseAmount(value) });
  }
}
