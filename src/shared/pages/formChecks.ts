import { isValidElement } from 'react';
import { isSame } from '@/framework/utils/isSame';
import { yesNoText } from '@/framework/utils/texts';
import { isMobileNumber } from '@/framework/validators';
import type { FormCheckItem, FormEntry, FormField } from './formFields';

interface FormValues {
  postData: Record<string, any>;
  fileOjb: Record<string, boolean>;
}

/** What a required field must hold, so that the check passes: what it shows. */
function checkOf(
  field: FormField,
  { postData, fileOjb }: FormValues,
): Omit<FormCheckItem, 'text'> | undefined {
  switch (field.type) {
    case 'select':
      return { attr: field.labelAttr ?? field.valueAttr, value: field.label ?? field.value };
    case 'yesSelect':
      return { value: yesNoText(postData[field.valueAttr]) };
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
      return undefined;
    case 'num':
    case 'textarea':
    case 'date':
      return { attr: field.attr, value: field.value };
    default:
      return { attr: field.attr, value: field.value, type: field.isMobile ? 'mobile' : undefined };
  }
}

export function checksOf(entries: readonly FormEntry[], values: FormValues): FormCheckItem[] {
  return entries.flatMap(entry => {
    if (!entry || typeof entry === 'string' || isValidElement(entry)) return [];
    const field = entry as FormField;
    const check = 'required' in field && field.required && checkOf(field, values);
    return check ? { text: field.title!, ...check } : [];
  });
}

/** A field that has not passed. */
export interface Fault {
  item: FormCheckItem;
  message: string;
  /** What it held then. */
  tested: unknown;
}

function testedValue({ value, attr }: FormCheckItem, postData: Record<string, any>): unknown {
  const tested = value || (attr && postData[attr]);
  return typeof tested === 'string' ? tested.trim() : typeof tested === 'number' ? String(tested) : tested;
}

export function faultOf(item: FormCheckItem, postData: Record<string, any>): Fault | undefined {
  if (item.ignore) return undefined;
  const tested = testedValue(item, postData);
  if (!tested) return { item, tested, message: item.tip ?? `请填写${item.text}` };
  if (item.type === 'mobile' && !isMobileNumber(tested)) {
    return { item, tested, message: `${item.text}格式不正确` };
  }
  return undefined;
}

/** Whether the field holds something else by now, or isn't asked for any more. */
export function hasChanged(
  { item, tested }: Fault,
  checks: FormCheckItem[],
  postData: Record<string, any>,
): boolean {
  const current = checks.find(({ text, ignore }) => text === item.text && !ignore);
  return !current || !isSame(testedValue(current, postData), tested);
}
