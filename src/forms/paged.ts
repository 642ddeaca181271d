import { CommandType, type ControlOption, type TriggerEvent } from '@/api/flowstate/records';
import { enter } from './change';
import { chosenRows } from './choices';
import type { OpenForm } from './OpenForm';
import { pagedSource, requestOf } from './triggers';

/* Rows of long sources come page by page. The form keeps what others need to show them again. */

/** Notes where the rows of a control come from. */
export function notePagedSource(form: OpenForm, code: string, trigger: TriggerEvent): void {
  const source = pagedSource(form, trigger);
  if (!source || !form.policy.notesPages) return;
  const request = requestOf(form, code, trigger);
  const address = source.CommandType === CommandType.Api && request && 'type' in request && request;
  form.write({
    code,
    IsloadCustomPage: true,
    loadCustomDataSource: source,
    loadcustomTriggerEvent: trigger,
    ...(address &&
      address.type === 'action' && {
        IsloadCustomControlName: address.controller,
        IsloadCustomUrl: address.action,
        IsloadCustomParams: address.params,
      }),
  });
}

/** The control takes the rows that were picked from its source. */
export function takeRows(
  form: OpenForm,
  code: string,
  { ShowField = '', BindField = '' }: TriggerEvent,
  picked: readonly ControlOption[],
): void {
  enter(form, chosenRows(form, code, picked));
  if (!form.isNew) return;
  const noted: { ControlCode: string }[] = form.form.CheckControlInits ?? [];
  const others = noted.filter(entry => entry.ControlCode !== code);
  const Data = JSON.stringify(picked.map(({ id, label }) => ({ [BindField]: id, [ShowField]: label })));
  const Event = form.control(code)?.TriggerEvent?.[0];
  form.form.CheckControlInits = [...others, { ControlCode: code, Event, Data }];
}
