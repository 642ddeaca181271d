import {
  ActionType,
  type ControlPermission,
  EventType,
  type FlowForm,
  type FlowVariable,
  type FormControl,
  type WorkflowRecord,
} from '@/api/flowstate/records';
import { withoutNulls } from '@/framework/http/withoutNulls';
import { fillWords } from './change';
import { findNode, holdsFiles } from './lookups';
import { cellCode, type FormTable, OpenForm } from './OpenForm';
import type { FormPolicy } from './policies';
import { expandTemplateTables, rebuildTableRows } from './rows';
import { isOpinion } from './send';
import { viewOf } from './shown';
import { applyTemplateLinks, templateItems, templateTables } from './template';

export interface OpenOptions {
  /** What has been filled in before. The record's own form, when that is open already, keeps the opinions in it. */
  saved?: Partial<FlowForm>;
  /** The request has just been created, so defaults take the places that `saved` leaves empty. It is unless something was saved. */
  isNew?: boolean;
  isReadOnly?: boolean;
  /** The way that the request is about to take, and the node that it leads to. */
  routeID?: number | string;
  nodeID?: number | string;
}

// ---- Permissions ----

interface Governing {
  /** Those of the node where the request stands. */
  own: ControlPermission[];
  /** Those that take their place on the way to another one. */
  other?: ControlPermission[];
}

function permissionsFor(record: WorkflowRecord, { governs }: FormPolicy, options: OpenOptions): Governing {
  const { CurrentNode, PrimaryNode, Flow } = record;
  const { Nodes, Routes } = Flow.Process ?? {};
  const isAtStart = governs === 'route' && CurrentNode?.NodeType === 0;
  const own = (!isAtStart && CurrentNode?.Permissions) || PrimaryNode?.Permissions || [];
  const way = Routes?.find(({ RouteID }) => RouteID === Number(options.routeID));
  const route = way?.Permissions ?? [];
  const node = findNode(Nodes, options.nodeID);
  const next =
    node &&
    (node.Permissions ?? [])
      .filter(({ IsEditable }) => IsEditable)
      .map(permission => ({ ...permission, IsVisible: true }));
  if (governs === 'route') return { own, other: route.length ? route : next };
  // A route that says nothing leaves it to the node; of an unknown one nothing is shown.
  const decides = route.length > 0 || (!!options.routeID && !way);
  return { own, other: next ?? (decides ? route : undefined) };
}

// ---- Values ----

const isFilled = (value: unknown) => value !== '' && value !== undefined && value !== null;
const addressVariable = 'Url参数.';

/** The value of the variable with this name, else `current`, unless that names a parameter that the address lacks. */
function defaultOf<V>(name: string, current: V, variables: readonly FlowVariable[]): V | '' {
  const variable = variables.find(({ Text }) => Text === name);
  if (variable) return variable.Value ?? '';
  return [name, String(current ?? '')].every(text => text.includes(addressVariable)) ? '' : current;
}

function fillDefaults(control: FormControl, variables: readonly FlowVariable[], literals?: boolean): void {
  const { DefaultValue, DefaultHidValue } = control;
  if (DefaultValue) {
    control.Value = defaultOf(DefaultValue, control.Value, variables);
    if (literals && !isFilled(control.Value) && !DefaultValue.includes('.')) control.Value = DefaultValue;
  }
  if (DefaultHidValue && (literals || DefaultValue)) {
    control.HidValue = defaultOf(DefaultHidValue, control.HidValue, variables);
  }
}

/** What is sent says which controls have had their triggers run. */
const noteTriggers = (control: FormControl): void => {
  if (control.TriggerEvent?.length) control.IsLoadDefault = true;
};

const present = <T extends object>(record: T): Partial<T> =>
  Object.fromEntries(Object.entries(record).filter(([, value]) => isFilled(value))) as Partial<T>;

/** What says where the files of a control are kept, or nothing where it said nothing. */
function placeOf(control: FormControl): Partial<FormControl> {
  const { StorageRegion, DefaultHidValue } = control;
  return holdsFiles(control) ? { StorageRegion, DefaultHidValue } : {};
}

/** A saved control under the rules that the flow has now. */
const renew = (saved: FormControl, defined: FormControl): FormControl => ({
  ...saved,
  ...present(defined),
  ...present({ Datas: saved.Datas, SourceData: saved.SourceData }),
  ...placeOf(saved),
  ControlCode: saved.ControlCode,
  Value: saved.Value,
  HidValue: saved.HidValue,
  TriggerEvent: defined.TriggerEvent,
  ValidationRule: defined.ValidationRule,
});

type Controls = readonly FormControl[];
const codesOf = (controls: Controls) => new Map(controls.map(control => [control.ControlCode, control]));

/** What was saved, in its order, then the controls that the flow has gained since. */
function reopened(saved: Controls, defined: Controls, tables: readonly FormTable[], policy: FormPolicy) {
  const definitions = codesOf(defined);
  const columns = new Map(
    tables.flatMap(({ code, columns, rows }) =>
      rows.flatMap(row => columns.map(column => [cellCode(code, column.code, row), column.code])),
    ),
  );
  const kept = saved.map(control => {
    const definition = definitions.get(columns.get(control.ControlCode) ?? control.ControlCode);
    return policy.renews && definition ? renew(control, definition) : control;
  });
  const codes = codesOf(saved);
  const added = policy.addsControls ? defined.filter(({ ControlCode }) => !codes.has(ControlCode)) : [];
  return { kept, added };
}

/** The cells that rows lack, because the flow has gained a column since they were saved. They begin empty. */
function missingCells(controls: Controls, tables: readonly FormTable[]): FormControl[] {
  const known = codesOf(controls);
  return tables.flatMap(({ code, columns, rows }) =>
    rows.flatMap(row =>
      columns.flatMap(column => {
        const ControlCode = cellCode(code, column.code, row);
        const pattern = known.get(column.code);
        return pattern && !known.has(ControlCode) ? { ...pattern, ControlCode, Value: '', HidValue: '' } : [];
      }),
    ),
  );
}

const variableName = /^(系统变量|单元格|Url参数)\./;

/** What the server has put into a new request goes before the defaults, unless it only names them. */
function takeOver(controls: Controls, given: Controls): void {
  const values = codesOf(given);
  for (const control of controls) {
    const { Value, HidValue } = values.get(control.ControlCode) ?? {};
    if (isFilled(Value) && !variableName.test(String(Value))) Object.assign(control, { Value, HidValue });
  }
}

const { TAG, DICTIONARY, SCRIPT } = ActionType;

/** What is tried out has its lists on a tap, and no rules. */
const forTrial = (control: FormControl): FormControl => ({
  ...control,
  ValidationRule: [],
  TriggerEvent: control.TriggerEvent?.filter(
    ({ EventType: type, ActionType: action }) =>
      type === EventType.CLICK && [TAG, DICTIONARY, SCRIPT].includes(action),
  ),
});

/** Whoever has a request now writes what he thinks of it himself. */
function startOpinions(form: OpenForm): void {
  for (const control of form.form.Controls) {
    const { ControlCode: code } = control;
    if (isOpinion(control) && viewOf(form, code).isEditable) form.write({ code, Value: '', HidValue: '' });
  }
}

/** Opens the form of a request. A saved one is as it was saved: nothing is filled in or worked out anew. */
export function openForm(
  record: WorkflowRecord,
  variables: FlowVariable[],
  policy: FormPolicy,
  options: OpenOptions = {},
): OpenForm {
  const { Flow } = record;
  const { isNew = !options.saved, isReadOnly = false } = options;
  // It has been kept as a text, with the nulls of whoever wrote it.
  const saved = withoutNulls(options.saved ?? {}) as Partial<FlowForm>;
  const items = templateItems(Flow.Template || Flow.FormMobileHtml);
  const isOpenAlready = options.saved === Flow.Form;
  const definition = Flow.Form.Controls ?? [];
  const defined = policy.isTrial ? definition.map(forTrial) : definition;
  const given = saved.Controls ?? [];
  const tables = templateTables(items).map(({ table = '', children }) => ({
    code: table,
    columns: children,
    rows: isNew ? [] : rebuildTableRows(given, table, children),
  }));
  const { kept, added } = reopened(isNew ? [] : given, defined, tables, policy);
  const Controls = isNew ? defined : [...kept, ...added];
  if (!policy.isTrial) applyTemplateLinks(items, codesOf(Controls));
  for (const control of isNew ? defined : policy.renews ? added : []) {
    fillDefaults(control, variables, policy.literals);
  }
  if (!isNew && !isReadOnly && policy.addsControls) Controls.push(...missingCells(Controls, tables));
  if (isNew) takeOver(Controls, given);
  if (isNew && policy.notesPages) Controls.forEach(noteTriggers);

  const { own, other } = permissionsFor(record, policy, options);
  const Permissions = own.map(permission => ({ ...permission }));
  Flow.Form = { ...saved, ...present(Flow.Form), Controls, Permissions } as FlowForm;
  const form = new OpenForm(record, policy, {
    items,
    tables,
    variables,
    permissions: other,
    defined,
    isNew,
    isReadOnly,
  });
  if (isNew) {
    expandTemplateTables(form);
    fillWords(form);
  } else if (policy.asksOpinions && !isOpenAlready && !form.isForRoute) {
    // On the way to another node, those on show have been given there.
    startOpinions(form);
  }
  return form;
}
