import {
  ActionType,
  CommandType,
  type DataSource,
  EventType,
  type FlowVariable,
  type FormControl,
  type TriggerEvent,
  VariableTag,
} from '@/api/flowstate/records';
import { findByName } from './lookups';
import type { OpenForm } from './OpenForm';

type Params = Record<string, unknown>;

/** A list that a form asks the server for. */
export type ListRequest =
  | { type: 'tags'; tagClass: string }
  | { type: 'action'; controller: string; action: string; params: Params }
  /** The server runs the command that it holds for this source: its text stays here. */
  | { type: 'source'; source: Omit<DataSource, 'CommandText'>; params: Params };

/** A control that has to be filled before a list can be asked for. */
export interface MissingParam {
  missing: string;
}

const { CLICK, LOAD, INPUT, CHANGE } = EventType;
type Event = 'tap' | 'focus' | 'blur' | 'change';

/** The triggers of a control that an event runs. */
export function triggersOn(form: OpenForm, code: string, event: Event): TriggerEvent[] {
  const triggers = form.control(code)?.TriggerEvent ?? [];
  const of = (...types: EventType[]) => triggers.filter(({ EventType: type }) => types.includes(type));
  if (event === 'change') return of(INPUT, CHANGE);
  if (event !== 'tap') return of(event === 'focus' ? EventType.FOCUS : EventType.BLUR).slice(0, 1);
  const [first] = of(CLICK);
  // A script alone fills no field: the list beside it is still offered.
  if (first && first.ActionType !== ActionType.SCRIPT) return [first];
  return of(LOAD).filter(trigger => form.policy.tapsLoad || isPicked(form, trigger));
}

/** The source of a trigger, if its rows come page by page. */
export function pagedSource(
  form: OpenForm,
  { ActionType: type, Source }: TriggerEvent,
): DataSource | undefined {
  const source = type === ActionType.CUSTOM ? findByName(form.form.DataSource, Source) : undefined;
  return source?.IsPage ? source : undefined;
}

/** Its rows are picked on a page of their own. */
export const isPicked = (form: OpenForm, trigger: TriggerEvent): boolean =>
  !!form.policy.pagedPicker && [CLICK, LOAD].includes(trigger.EventType) && !!pagedSource(form, trigger);

const { TAG, DICTIONARY, API, CUSTOM } = ActionType;
const listActions = [TAG, DICTIONARY, API, CUSTOM];

/** The trigger that gives a control its options. */
export const listTrigger = ({ TriggerEvent }: FormControl): TriggerEvent | undefined =>
  TriggerEvent?.find(
    ({ EventType: type, ActionType: action }) => [CLICK, LOAD].includes(type) && listActions.includes(action),
  );

/** The variables of the form. Those that stand for a control get its current value. */
function currentVariables(form: OpenForm, code: string): FlowVariable[] {
  const refreshed = form.variables.map(variable => {
    const control = variable.ControlCode && form.control(form.linked(code, variable.ControlCode));
    if (!control) return variable;
    const { Value, HidValue, ControlName } = control;
    return { ...variable, Value, HidValue, ControlName };
  });
  // Beside the variable of a control there may be one for the ID behind its value, named after it. Of names that are
  // parts of each other, the longest is meant.
  const byLength = [...refreshed].sort((one, other) => other.Text.length - one.Text.length);
  return refreshed.map(variable => {
    const named = byLength.find(
      ({ ControlCode, Text }) => ControlCode && Text !== variable.Text && variable.Text.includes(Text),
    );
    if (variable.ControlCode || !named) return variable;
    return { ...variable, Value: named.HidValue, ControlName: named.ControlName };
  });
}

const isEmpty = (value: unknown) => value === undefined || value === null || value === '';

/** The parameters of a data source, or the name of the control that has to be filled first. */
export function dataSourceParams(
  { Params, IsPage }: DataSource,
  variables: readonly FlowVariable[],
  filter: 'HidValue' | 'Value',
): Params | MissingParam {
  const params: Params = {};
  for (const { VariableTag: tag, Variable, Field } of Params ?? []) {
    const variable = variables.find(({ Text }) => Variable && Text === Variable);
    if (!variable) continue;
    const isByID = filter === 'HidValue' && tag !== VariableTag.Url;
    const value = (isByID && variable.HidValue) || variable.Value;
    if (isEmpty(value) && (filter === 'HidValue' || IsPage)) return { missing: variable.ControlName ?? '' };
    params[Field] = value;
  }
  return params;
}

/** Nothing when they can't be read: without them the list would be another one. */
function parseParams(text?: string): Params | undefined {
  try {
    const params = JSON.parse(text || '{}');
    return typeof params === 'object' && params ? params : undefined;
  } catch {
    return undefined;
  }
}

function sourceRequest(form: OpenForm, code: string, name?: string): ListRequest | MissingParam | undefined {
  const found = findByName(form.form.DataSource, name);
  if (!found) return undefined;
  const { CommandText = '', ...source } = found;
  const params = dataSourceParams(found, currentVariables(form, code), form.policy.filter);
  if ('missing' in params) return params as unknown as MissingParam;
  if (source.CommandType !== CommandType.Api) return { type: 'source', source, params };
  const end = CommandText.lastIndexOf('/');
  return {
    type: 'action',
    controller: CommandText.slice(0, end),
    action: CommandText.slice(end + 1),
    params,
  };
}

/**
 * What a trigger of a control asks the server for, if it asks for a list. Without `key`, the text that is searched for,
 * the list is the one that the form loads by itself.
 */
export function requestOf(
  form: OpenForm,
  code: string,
  trigger: TriggerEvent,
  key?: string,
): ListRequest | MissingParam | undefined {
  const { ActionType: type, ActionArgs = '', ControllerName = '', ActionApi = '', Source } = trigger;
  if (type === ActionType.TAG || type === ActionType.DICTIONARY)
    return { type: 'tags', tagClass: ActionArgs };
  if (type === CUSTOM) return sourceRequest(form, code, Source);
  if (type !== API) return undefined;
  const params = parseParams(ActionArgs);
  if (!params) return undefined;
  const ParkID = form.policy.namesPark && localStorage.getItem('ParkID');
  return {
    type: 'action',
    controller: ControllerName,
    action: ActionApi,
    params: key === undefined ? params : { key, ...params, ...(ParkID && { ParkID }) },
  };
}
