import { ActionType, type TriggerEvent } from '@/api/flowstate/records';
import { toast } from '@/framework/toast';
import { quiet } from '@/framework/utils/quiet';
import { enter } from '../change';
import { departmentsPicked, pickedBefore, usersPicked } from '../choices';
import type { FormHost } from '../FormHost';
import { drawNumber } from '../loads';
import type { OpenForm } from '../OpenForm';
import { notePagedSource, takeRows } from '../paged';
import type { FieldView } from '../shown';
import type { TemplateItem } from '../template';
import { pagedSource, requestOf, triggersOn } from '../triggers';
import type { Choosing } from './useForm';

interface Tools {
  form: OpenForm;
  host: FormHost;
  choose: (choosing: Choosing) => void;
}

async function pickUsers({ form, host }: Tools, code: string, trigger: TriggerEvent): Promise<void> {
  const users = await host.pickUsers?.(trigger, pickedBefore(form, code).users);
  if (users) enter(form, usersPicked(form, code, users));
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
  if (form.policy.pagedPicker && pagedSource(form, trigger)) {
    void quiet(pickRows(tools, code, trigger));
    return;
  }
  if (action === ActionType.USER) void quiet(pickUsers(tools, code, trigger));
  if (action === ActionType.DEPT) void quiet(pickDepartments(tools, code, trigger));
  if (action === ActionType.NUM) void drawNumber(form, host, code, trigger);
  const request = requestOf(form, code, trigger, '');
  if (request && 'missing' in request) toast.info(`请先选择${request.missing}`, 1);
  else if (request) choose({ code, item, trigger });
}

/** A tap fills the field, as typing doesn't. A number that has been drawn stays. */
export const isTapped = (form: OpenForm, code: string, { isEditable, isTypable }: FieldView): boolean =>
  isEditable &&
  !isTypable &&
  triggersOn(form, code, 'tap').some(
    ({ ActionType: action }) =>
      action !== ActionType.SCRIPT && (action !== ActionType.NUM || !form.control(code)?.Value),
  );

/** What a tap on a field opens; a field without triggers offers the choices of the template. */
export function tap(tools: Tools, code: string, item: TemplateItem): void {
  const triggers = triggersOn(tools.form, code, 'tap');
  for (const trigger of triggers) run(tools, code, item, trigger);
  if (!triggers.length && item.options.length) tools.choose({ code, item });
}

/** Entering and leaving a field may open a list or draw a number. */
export function focusOrBlur(tools: Tools, code: string, item: TemplateItem, event: 'focus' | 'blur'): void {
  for (const trigger of triggersOn(tools.form, code, event)) {
    const { ActionType: action } = trigger;
    const opens = action === ActionType.TAG || action === ActionType.DICTIONARY;
    if (event === 'focus' ? opens : action === ActionType.NUM) run(tools, code, item, trigger);
  }
}
