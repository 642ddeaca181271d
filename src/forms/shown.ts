import {
  ActionType,
  DataType,
  EventType,
  type FormControl,
  TemplateItemType,
  type TriggerEvent,
} from '@/api/flowstate/records';
import { triggerConditionHolds } from './conditions';
import { balances } from './leave';
import { dataTypeOf, holdsFiles } from './lookups';
import type { OpenForm } from './OpenForm';
import { isSignature } from './send';
import type { Links, TemplateItem } from './template';
import { isPicked } from './triggers';

/** How a control is shown now. */
export interface FieldView {
  isShown: boolean;
  isEditable: boolean;
  /** Its text can be typed; otherwise a tap fills it. */
  isTypable: boolean;
  isRequired: boolean;
}

const hidden: FieldView = { isShown: false, isEditable: false, isTypable: false, isRequired: false };

/** Whether the control named by `ShowID` has one of the values in `ShowValue`. */
function isWantedBy(form: OpenForm, code: string, { ShowID, ShowValue }: Links): boolean {
  const leader = ShowID && form.control(form.linked(code, ShowID));
  return !leader || (ShowValue ?? '').split(',').includes(String(leader.Value ?? ''));
}

const isWanted = (form: OpenForm, control: FormControl): boolean =>
  isWantedBy(form, control.ControlCode, form.control(form.columnOf(control.ControlCode)) ?? control);

/** A text of the template may be meant for some answers only. */
export const isTextShown = (form: OpenForm, { code, links }: TemplateItem): boolean =>
  !form.policy.hidesTexts && (!links.ShowValue || !!form.policy.isTrial || isWantedBy(form, code, links));

/** No rule of the control counts: it is the pattern of a column, or the value of another control hides it. */
export function isSkipped(form: OpenForm, code: string): boolean {
  const control = form.control(code);
  return form.isColumn(code) || !control || !isWanted(form, control);
}

/** A rule for pictures limits their number, and asks for none. */
const asksForValue = (control?: FormControl): boolean =>
  control?.ValidationRule?.some(({ ValidationArgs }) => ValidationArgs !== 'picture') ?? false;

/** The region of an opinion is for files only a category. */
export const isRichText = (control: FormControl): boolean =>
  Number(control.StorageRegion) === 1 && !holdsFiles(control);

/** How much of a leave is left is told by the server, and by nobody else. */
const isBalance = (code: string, { EventType: type }: TriggerEvent): boolean =>
  type === EventType.LOAD && balances.includes(code);

export function viewOf(form: OpenForm, code: string): FieldView {
  const control = form.control(code);
  const permission = form.permission(code);
  if (!control || control.hide || !permission?.IsVisible) return hidden;
  const facts = {
    control: (other: string) => form.control(form.linked(code, other)),
    variables: form.variables,
  };
  if (!form.switchesOf(code).every(trigger => triggerConditionHolds(trigger, facts))) return hidden;
  // Without values to compare with, the link leaves the control in sight.
  if (control.ShowValue && !isWanted(form, control)) return hidden;

  const { untypable, untyped, hidesReadOpinions, isRich, items, drawsNumbers, asksOpinions } = form.policy;
  // Where a tap draws no serial number, it is typed.
  const isFilledByTap = ({ EventType: type, ActionType: action }: TriggerEvent) =>
    untypable.includes(type) && (drawsNumbers || action !== ActionType.NUM);
  // A signature may be a picture, and has a place of its own where people decide.
  const isAskedFor = isRich || (asksOpinions && isSignature(control));
  if (!isAskedFor && form.typeOf(code) === TemplateItemType.PICTURE) return hidden;
  const isEditable = !form.isReadOnly && permission.IsEditable && !control.disabled;
  if (!isEditable && items === 'editable' && form.isSingle(code)) return hidden;
  if (hidesReadOpinions && !isEditable && isRichText(control)) return hidden;
  return {
    isShown: true,
    isEditable,
    isTypable:
      isEditable &&
      !form.numbered.has(code) &&
      !control.TriggerEvent?.some(
        trigger => isFilledByTap(trigger) || isPicked(form, trigger) || isBalance(code, trigger),
      ) &&
      !untyped?.includes(code),
    isRequired: isEditable && asksForValue(control),
  };
}

/**
 * Whether a line takes a number. Where numbers are shortened, the template alone makes none: a phone number keeps its
 * leading zero.
 */
export function takesNumber(form: OpenForm, code: string): boolean {
  const type = form.typeOf(code);
  if (type === TemplateItemType.NUMBER && !form.policy.shortensNumbers) return true;
  return (
    (type === TemplateItemType.NUMBER || type === TemplateItemType.INPUT) &&
    dataTypeOf(form.control(code)) === DataType.Number
  );
}

/** Whether rows with these columns may be added and deleted. */
export function canChangeRows(form: OpenForm, columns: readonly TemplateItem[]): boolean {
  const { addsRows } = form.policy;
  const mayChange = ({ code }: TemplateItem) => form.permission(code)?.IsEditable;
  const isAllowed = addsRows === 'someColumns' ? columns.some(mayChange) : columns.every(mayChange);
  return !form.isReadOnly && (addsRows === 'always' || isAllowed);
}

export const anyItemVisible = (form: OpenForm, items: readonly TemplateItem[]): boolean =>
  items.some(({ code }) => viewOf(form, code).isShown);

const { TEXT, SPAN, PICTURE } = TemplateItemType;

/** Where pictures have no fields, one is a signature at most, and that is given elsewhere. */
export const isDrawn = ({ policy }: OpenForm, { type }: TemplateItem): boolean =>
  policy.isRich || type !== PICTURE;

/** Whether there is anything to show of some items. Their texts go with their fields; those without any stand alone. */
export function hasContent(form: OpenForm, items: readonly TemplateItem[]): boolean {
  const fields = items.filter(({ type }) => type !== TEXT && type !== SPAN);
  if (fields.length) return fields.some(item => isDrawn(form, item) && viewOf(form, item.code).isShown);
  return items.some(item => item.type === TEXT && isTextShown(form, item));
}
