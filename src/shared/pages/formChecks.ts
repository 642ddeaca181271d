import { isValidElement } from 'react';
import type { Count } from '@/components/Quantity';
import { isSame } from '@/framework/utils/isSame';
import { isPlainNumber } from '@/framework/utils/numbers';
import { yesNoText } from '@/framework/utils/texts';
import { compose, isMobileNumber, Validators } from '@/framework/validators';
import type { Field, FieldValue, FormCheckItem, FormEntry, FormField, GroupOptions } from './formFields';

interface FormValues {
  valueAt: (attr: string) => FieldValue;
  fileOjb: Record<string, boolean>;
}

/** Whether a field holds nothing. */
export const isBlank = (value: FieldValue): boolean => value === undefined || value === null || value === '';

/** What is tested of a required field: the value that it shows. */
function checkOf(
  field: FormField,
  { valueAt, fileOjb }: FormValues,
): Omit<FormCheckItem, 'text'> | undefined {
  switch (field.type) {
    case 'select':
      return { attr: field.labelAttr ?? field.valueAttr, value: field.label ?? field.value };
    case 'yesSelect':
      return { value: yesNoText(valueAt(field.valueAttr)) };
    case 'tags':
      return { attr: field.valueAttr, value: !!valueAt(field.valueAttr)?.length };
    case 'searchSelect':
      return { attr: field.labelAttr, value: field.label };
    case 'clickItem':
      return { attr: field.valueAttr, value: field.value };
    case 'pic':
      // A page that looks at the pictures itself also knows when they are in order.
      return field.fileSuccess ? undefined : { value: fileOjb[field.title], tip: `请上传${field.title}` };
    case 'attach':
    case 'group':
    case 'readonly':
    case 'switch':
      return undefined;
    case 'password':
    case 'row':
      return { attr: field.attr };
    case 'num':
      return { attr: field.attr, value: field.value, type: 'number', isOptional: !field.required };
    case 'textarea':
    case 'date':
      return { attr: field.attr, value: field.value };
    default:
      return { attr: field.attr, value: field.value, type: field.isMobile ? 'mobile' : undefined };
  }
}

/** Refuses what was typed in place of a number of pieces, by the name of what is counted. */
export const countCheck = (name: string, count?: Count): FormCheckItem => ({
  text: name,
  value: typeof count !== 'string',
  tip: `${name}的数量不正确`,
});

/** The name by which a fault finds its field in a row of a group. */
export const cellName = (group: string, row: number, attr: string): string => `${group} ${row} ${attr}`;

/** The numbers in the rows of a group. */
function rowChecks(
  { dataAttr, data, subtitle, children }: GroupOptions,
  values: FormValues,
): FormCheckItem[] {
  const rows: FieldValue[] = data ?? values.valueAt(dataAttr) ?? [];
  return rows.flatMap((row, index) =>
    children
      .filter(({ type }) => type === 'num')
      .map(({ label, attr = '' }) => ({
        text: `${subtitle} ${index + 1}的${label}`,
        attr: cellName(dataAttr, index, attr),
        value: row[attr],
        type: 'number',
        isOptional: true,
      })),
  );
}

export function checksOf(entries: readonly FormEntry[], values: FormValues): FormCheckItem[] {
  return entries.flatMap(entry => {
    if (!entry || typeof entry === 'string' || isValidElement(entry)) return [];
    const field = entry as FormField;
    if (field.type === 'group') return rowChecks(field, values);
    const { title, required, checks, errors, name = title } = field as Field;
    const isChecked = required || checks || field.type === 'num';
    const check = isChecked && checkOf(field, values);
    return check ? { text: name, ...check, checks, errors } : [];
  });
}

/** Texts that are too long, whatever else the page checks. */
export const lengthChecks = (entries: readonly FormEntry[]): FormCheckItem[] =>
  entries.flatMap(entry => {
    if (!entry || typeof entry === 'string' || isValidElement(entry)) return [];
    const field = entry as FormField;
    if (field.type !== 'textarea' || !field.count || field.readonly) return [];
    const { title, name = title, attr, value, count } = field;
    return { text: name, attr, value, checks: [Validators.maxLength(count)] };
  });

/** A field that has not passed. */
export interface Fault {
  item: FormCheckItem;
  message: string;
  /** What it held then. */
  tested: unknown;
}

function testedValue({ value, attr, checks }: FormCheckItem, valueAt: FormValues['valueAt']): unknown {
  if (checks) return value ?? (attr && valueAt(attr));
  const tested = value || (attr && valueAt(attr));
  return typeof tested === 'string' ? tested.trim() : typeof tested === 'number' ? String(tested) : tested;
}

export function faultOf(item: FormCheckItem, valueAt: FormValues['valueAt']): Fault | undefined {
  const { text, type, isOptional, tip = `请填写${text}`, checks, errors, ignore } = item;
  if (ignore) return undefined;
  const tested = testedValue(item, valueAt);
  if (checks) {
    const result = compose(checks)?.({ value: tested, name: text, errors });
    return result && { item, tested, message: result.msg.join(',') };
  }
  if (!tested) return isOptional ? undefined : { item, tested, message: tip };
  const isWrong =
    (type === 'mobile' && !isMobileNumber(tested)) || (type === 'number' && !isPlainNumber(String(tested)));
  return isWrong ? { item, tested, message: `${text}格式不正确` } : undefined;
}

/** Whether the field holds something else by now, or isn't asked for any more. */
export function hasChanged(
  { item, tested }: Fault,
  checks: FormCheckItem[],
  valueAt: FormValues['valueAt'],
): boolean {
  return !checks.some(
    check =>
      !check.ignore &&
      check.text === item.text &&
      check.attr === item.attr &&
      isSame(testedValue(check, valueAt), tested),
  );
}
