import { type ComponentType, memo, useRef } from 'react';
import { type FormControl, TemplateItemType } from '@/api/flowstate/records';
import type { OpenForm } from '../OpenForm';
import { isDrawn, isRichText, viewOf } from '../shown';
import type { TemplateItem } from '../template';
import { isPicked } from '../triggers';
import { ChoiceInput } from './controls/ChoiceInput';
import type { ControlProps } from './controls/ControlProps';
import { DateInput } from './controls/DateInput';
import { FileInput } from './controls/FileInput';
import { LongText } from './controls/LongText';
import { PictureInput } from './controls/PictureInput';
import { RichText } from './controls/RichText';
import { SelectInput } from './controls/SelectInput';
import { StaticHtml } from './controls/StaticHtml';
import { TextInput } from './controls/TextInput';
import { useForm, useReading } from './useForm';

const { INPUT, NUMBER, DATE, TIME, DATETIME, TEXT, TEXTAREA, FILL, PICTURE, CHECKBOX, RADIO, SELECT } =
  TemplateItemType;

const kinds: Record<string, ComponentType<ControlProps>> = {
  [INPUT]: TextInput,
  [NUMBER]: TextInput,
  [DATE]: DateInput,
  [TIME]: DateInput,
  [DATETIME]: DateInput,
  [TEXTAREA]: LongText,
  [FILL]: FileInput,
  [PICTURE]: PictureInput,
  [CHECKBOX]: ChoiceInput,
  [RADIO]: ChoiceInput,
  [SELECT]: SelectInput,
};

/** What draws a field, if anything does. */
function kindOf(
  form: OpenForm,
  item: TemplateItem,
  control: FormControl,
): ComponentType<ControlProps> | undefined {
  const { isRich, selectInputs } = form.policy;
  const { ControlType, TriggerEvent } = control;
  if (isRich && isRichText(control)) return RichText;
  const kind = isDrawn(form, item) ? kinds[item.type] : undefined;
  if (selectInputs && ControlType === 'SelectControl' && kind === TextInput) return SelectInput;
  // What is picked elsewhere has no list here.
  return kind === SelectInput && TriggerEvent?.some(trigger => isPicked(form, trigger)) ? TextInput : kind;
}

interface FieldProps {
  item: TemplateItem;
  /** A cell has a code of its own. */
  code?: string;
}

/** One field of the form. It renders again only when something about it has changed. */
export const Field = memo(function Field({ item, code = item.code }: FieldProps) {
  const tools = useForm();
  const { form, host } = tools;
  useReading(form, () => form.version(code));
  const wasShown = useRef(false);

  const control = form.control(code);
  const view = viewOf(form, code);
  const Kind = control && kindOf(form, item, control);
  const holdsFiles = Kind === FileInput || Kind === PictureInput;
  // Files end with their field: once it has been shown, it stays.
  if (!Kind || !(view.isShown || (holdsFiles && wasShown.current))) return null;
  wasShown.current = true;

  const own = host.ownItem?.(item, control);
  if (own !== undefined) return own;
  const row = { title: item.label || item.title, required: view.isRequired, fault: form.faultOf(code) };
  const field = <Kind {...tools} {...{ code, control, item, view, row }} />;
  return holdsFiles ? <div hidden={!view.isShown}>{field}</div> : field;
});

/** What the template has among others: a field, or a text. */
export const Item = (props: FieldProps) =>
  props.item.type === TEXT ? <StaticHtml {...props} /> : <Field {...props} />;
