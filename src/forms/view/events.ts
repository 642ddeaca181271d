import { ActionType, type TriggerEvent } from '@/api/flowstate/records';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import { enter } from '../change';
import { departmentsPicked, pickedBefore, typedOver, usersPicked } from '../choices';
import type { FormHost } from '../FormHost';
import { drawNumber } from '../loads';
import type { OpenForm } from '../OpenForm';
import { notePagedSource, takeRows } from '../paged';
import type { FieldView } from '../shown';
import type { TemplateItem } from '../template';
import { isPicked, requestOf, triggersOn } from '../triggers';
import type { Choosing } from './useForm';

interface Tools {
  form: OpenForm;
  host: FormHost;
  choose: (choosing: Choosing) => void;
}

async function pickUsers({ form, host }: Tools, code: string, trigger: TriggerEvent): Promise<void> {
  const users = await host.pickUsers?.(trigger, pickedBefore(form, code).users);
  if (!users) return;
  form.pickedUsers.set(code, users);
  enter(form, usersPicked(form, code, users));
  host.onUsersPicked?.(code);
}

async function pickDepartments({ form, host }: Tools, code: string, trigger: TriggerEvent): Promise<void> {
  const depts = await host.pickDepartments?.(trigger, pickedBefore(form, code).departments);
  if (depts) enter(form, departmentsPicked(form, code, depts));
}

async function pickRows({ form, host }: Tools, code: string, trigger: TriggerEvent): Promise<void> {
  notePagedSource(form, code, trigger);
  const rows = await host.pickRows?.(trigger, form.control(code)!);
  if (rows) takeRows(form, code, trigger, rows);
}

function run(tools: Tools, code: string, item: TemplateItem, trigger: TriggerEvent): void {
  const { form, host, choose } = tools;
  const { ActionType: action } = trigger;
  if (isPicked(form, trigger)) {
    void quiet(pickRows(tools, code, trigger));
    return;
  }
  if (action === ActionType.USER) void quiet(pickUsers(tools, code, trigger));
  if (action === ActionType.DEPT) void quiet(pickDepartments(tools, code, trigger));
  if (action === NUM) void drawNumber(form, host, code, trigger);
  const request = requestOf(form, code, trigger, '');
  if (request && 'missing' in request) toast.info(`请先选择${request.missing}`, 1);
  else if (request || action === API) choose({ code, item, trigger });
}

const { SCRIPT, TIME, UnitedLevel, NUM, TAG, DICTIONARY, API } = ActionType;

/** The triggers that run when a field is tapped. A serial number that is there already is not drawn again. */
const opened = (form: OpenForm, code: string): TriggerEvent[] =>
  triggersOn(form, code, 'tap').filter(
    ({ ActionType: action }) =>
      ![SCRIPT, TIME, UnitedLevel].includes(action) && (action !== NUM || !form.control(code)?.Value),
  );

export const opensOnTap = (form: OpenForm, code: string): boolean => opened(form, code).length > 0;

/** Whether the field is filled by a tap, and not by typing. */
export const isTapped = (form: OpenForm, code: string, { isEditable, isTypable }: FieldView): boolean =>
  isEditable && !isTypable && opensOnTap(form, code);

/** A tap on a field; where it opens no list, the choices of the template are offered. */
export function tap(tools: Tools, code: string, item: TemplateItem): void {
  const triggers = opened(tools.form, code);
  for (const trigger of triggers) run(tools, code, item, trigger);
  if (!triggers.length && item.options.length) tools.choose({ code, item });
}

/** The trigger that runs when a field gets the focus. */
const entered = (form: OpenForm, code: string): TriggerEvent | undefined =>
  triggersOn(form, code, 'focus').find(({ ActionType: action }) => [TAG, DICTIONARY].includes(action));

/** Takes in text. Where a list is offered too, the ID of what was chosen from it goes. */
export function type(form: OpenForm, code: string, text: string): void {
  const hasList = opensOnTap(form, code) || !!entered(form, code);
  enter(form, hasList ? typedOver(form, code, text) : [{ code, Value: text }]);
}

/** Entering a field may open a list. Answers whether it does. */
export function focus(tools: Tools, code: string, item: TemplateItem): boolean {
  const trigger = entered(tools.form, code);
  if (trigger) run(tools, code, item, trigger);
  return !!trigger;
}

/** Leaving a field may draw a number. */
export function blur({ form, host }: Tools, code: string): void {
  const trigger = triggersOn(form, code, 'blur').find(each => each.ActionType === NUM);
  if (trigger) void drawNumber(form, host, code, trigger);
}
