import { ActionType, DataType, type FormControl, type ValidationRule } from '@/api/flowstate/records';
import { isAnyNumber, plainNumber } from '@/framework/utils/numbers';
import { evaluate } from './evaluate';
import { validNum, validNx, validPositive, validTx, validTxNum } from './leave';
import { dataTypeOf, findTableRows, holdsFiles } from './lookups';
import { cellCode, type OpenForm } from './OpenForm';
import { boxRegions, isBox, isSignature } from './send';
import { isSkipped, takesNumber, viewOf } from './shown';
import type { TemplateItem } from './template';

/** The first of these that a rule names counts. */
const validators = Object.entries({ validTxNum, validNx, validTx, validNum, validPositive });

/** "." stands for a new line, too: a text of several lines is not empty. */
function matches(pattern: string, text: string): boolean {
  try {
    return new RegExp(pattern, 's').test(text);
  } catch {
    return false;
  }
}

const messageFor = ({ ErrorMessage }: ValidationRule, name: string, otherwise: string): string =>
  ErrorMessage ? ErrorMessage.replace('{0}', () => name) : otherwise;

/** Why a rule fails. */
function faultIn(form: OpenForm, control: FormControl, rule: ValidationRule): string | undefined {
  const { ValidationType: type, ValidationArgs: args = '', RuleName } = rule;
  const { ControlName: name = '', Value } = control;
  const fault = (isRight: boolean, otherwise = `${name}请输入正确的内容`) =>
    isRight ? undefined : messageFor(rule, name, otherwise);

  if (type === 0) {
    const isEmpty = Value === undefined || Value === null || Value === '';
    const result = isEmpty || evaluate(Value, args);
    return fault(result !== false && result !== undefined);
  }
  if (type === 3) {
    const [, isValid] = validators.find(([each]) => args.includes(each)) ?? [];
    return fault(!isValid || isValid(form));
  }
  if (type !== 1 && type !== 4) return undefined;
  const files = holdsFiles(control) ? form.filesOf(control.ControlCode) : undefined;
  const isPicture = dataTypeOf(control) === DataType.Picture && form.policy.isRich;
  if (!files || !isPicture) return fault(matches(args, String(files ?? Value ?? '')));
  if (args === 'picture') return fault(files.length <= 1, `${name}只能有一张图片`);
  return fault(RuleName !== '不允许为空' || files.length > 0, `请上传${name}`);
}

/** A serial number is drawn, and may have letters. */
function isWrongNumber(form: OpenForm, code: string): boolean {
  const { Value, TriggerEvent } = form.control(code)!;
  return (
    typeof Value === 'string' &&
    Value !== '' &&
    !isAnyNumber(plainNumber(Value)) &&
    takesNumber(form, code) &&
    viewOf(form, code).isTypable &&
    !TriggerEvent?.some(({ ActionType: action }) => action === ActionType.NUM)
  );
}

/** That a number is none, or what the first failing rule of a control says; nothing when it passes. */
export function checkedValidation(form: OpenForm, code: string): string | undefined {
  const control = form.control(code);
  if (control && isWrongNumber(form, code)) return `${control.ControlName ?? ''}格式不正确`;
  for (const rule of control?.ValidationRule ?? []) {
    const fault = faultIn(form, control!, rule);
    if (fault !== undefined) return fault;
  }
  return undefined;
}

/** What whoever has the request now may fill in the regions of opinions. Files can be among it. */
const inBoxRegions = (form: OpenForm): TemplateItem[] =>
  form.items.filter(
    ({ code, children }) =>
      !children.length &&
      boxRegions.includes(Number(form.control(code)?.StorageRegion)) &&
      viewOf(form, code).isEditable,
  );

/** How much is asked for there decides on what is checked. */
export const isShowTextarea = (form: OpenForm): number => inBoxRegions(form).length;

/** The boxes in which he writes his opinion. */
export const opinionBoxes = (form: OpenForm): TemplateItem[] =>
  inBoxRegions(form).filter(({ code }) => isBox(form.control(code)!));

/** The places where he signs by hand. */
export const signaturePlaces = (form: OpenForm): FormControl[] =>
  form.form.Controls.filter(control => isSignature(control) && viewOf(form, control.ControlCode).isEditable);

/** Opinions are checked with the form; "later": the next page asks for them, and for nothing else. */
export type WithOpinions = boolean | 'later';

function* codesToCheck(form: OpenForm, withOpinions: WithOpinions): Iterable<string> {
  const { regions, checksGroups } = form.policy;
  const later =
    withOpinions === 'later' &&
    [opinionBoxes(form).map(({ code }) => code), signaturePlaces(form).map(each => each.ControlCode)].flat();
  const isWanted = (code: string, inGroup: boolean) => {
    const { isShown, isEditable } = viewOf(form, code);
    const region = Number(form.control(code)?.StorageRegion ?? 0);
    return (
      isShown &&
      (isEditable || (inGroup && !!checksGroups)) &&
      !isSkipped(form, code) &&
      (!regions || regions.includes(region) || (later ? !later.includes(code) : !!withOpinions))
    );
  };
  const codesIn = ({ code, table, children }: TemplateItem): string[] => {
    const rows = findTableRows(form.tables, table);
    if (!rows) return children.length ? children.map(child => child.code) : [code];
    return rows.rows.flatMap(row => rows.columns.map(column => cellCode(rows.code, column.code, row)));
  };
  for (const item of form.items) {
    const isGroup = item.children.length > 0 && !item.table;
    for (const code of codesIn(item)) if (isWanted(code, isGroup)) yield code;
  }
}

export interface Fault {
  code: string;
  message: string;
}

/**
 * All controls that fail, in the order of the template. Opinions are among them where they are given with the form; as a
 * rule that is where it asks for one.
 */
export function faultsOf(form: OpenForm, withOpinions: WithOpinions = isShowTextarea(form) === 1): Fault[] {
  return [...codesToCheck(form, withOpinions)].flatMap(code => {
    const message = checkedValidation(form, code);
    return message === undefined ? [] : { code, message };
  });
}
