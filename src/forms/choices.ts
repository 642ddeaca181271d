import type { PickedUser } from '@/api/contacts/records';
import { ActionType, type ControlOption, type TriggerEvent } from '@/api/flowstate/records';
import { showFault } from './formScripts';
import { setLeaveUnit } from './leave';
import { joinDeptNames, joinIds, joinNames, joinUserIds } from './lookups';
import type { OpenForm, Patch } from './OpenForm';

type Row = Record<string, unknown>;

/** The options that the rows of a trigger's list make. What the form names as label and ID comes first. */
export function getEventDataSoure(
  { ActionType: action, ShowField, BindField }: TriggerEvent,
  rows: readonly unknown[],
): ControlOption[] {
  const isNamed = action === ActionType.API || action === ActionType.CUSTOM;
  return (rows as readonly Row[]).map(row => {
    const named = (field?: string) => {
      const value = isNamed && field && row[field];
      // A level or a number of days may be 0.
      return value === 0 ? '0' : value;
    };
    const label = String(named(ShowField) || row.TagName || '');
    const id = named(BindField) || row.ID;
    return { label, value: label, id: id as number, tagValue: (row.TagValue as string | null) ?? undefined };
  });
}

// Several values stand in one text, joined by ",". Each of them may hold commas of its own.

export const hasEntry = (list: unknown, entry: unknown): boolean => `,${list ?? ''},`.includes(`,${entry},`);

const withEntry = (list: unknown, entry: unknown): string =>
  !list ? String(entry) : hasEntry(list, entry) ? String(list) : `${list},${entry}`;

function withoutEntry(list: unknown, entry: unknown): string {
  let rest = `,${list ?? ''},`;
  while (rest.includes(`,${entry},`)) rest = rest.replace(`,${entry},`, () => ',');
  return rest.slice(1, -1);
}

/** What a control keeps behind its value: an option of the template has no ID, and its text stands for it. */
const idOf = ({ id, value }: ControlOption) => String(id ?? value);

/** Which of the options are chosen. Two may have one name: then the IDs tell, where the form keeps them. */
export function chosenAmong(
  form: OpenForm,
  code: string,
  options: readonly ControlOption[],
  isMultiple: boolean,
): ControlOption[] {
  const { Value, HidValue, HiddenID = '' } = form.control(code) ?? {};
  if (!Value) return [];
  const ids = HidValue || form.control(form.linked(code, HiddenID))?.Value;
  const holds = isMultiple ? hasEntry : (list: unknown, entry: unknown) => String(list) === String(entry);
  const named = options.filter(({ value }) => holds(Value, value));
  const known = new Set(named.filter(option => holds(ids, idOf(option))));
  return named.filter(option => known.has(option) || ![...known].some(({ value }) => value === option.value));
}

interface Choice {
  Value: string;
  /** What has no ID hands none on. */
  ids: string;
  tagValues?: string;
  /** What the control itself keeps of the IDs. */
  HidValue?: string;
}

/** What a choice makes of the control, and of those that receive the IDs and the tag values behind it. */
function patches(form: OpenForm, code: string, choice: Choice): Patch[] {
  const { Value, ids, tagValues = '', HidValue = ids } = choice;
  const { HiddenID, ValueTo } = form.control(code) ?? {};
  return [
    { code, Value, HidValue },
    ...(HiddenID ? [{ code: form.linked(code, HiddenID), Value: ids }] : []),
    ...(ValueTo ? [{ code: form.linked(code, ValueTo), Value: tagValues }] : []),
  ];
}

/** The control takes one option in place of what it had; none empties it. */
export const chosen = (form: OpenForm, code: string, option?: ControlOption): Patch[] =>
  patches(form, code, {
    Value: option?.value ?? '',
    ids: String(option?.id ?? ''),
    HidValue: option ? idOf(option) : '',
    tagValues: option?.tagValue,
  });

/** The control takes what is typed in place of an option: the ID of that one is not its own. */
export const typedOver = (form: OpenForm, code: string, text: string): Patch[] =>
  chosen(form, code, { label: text, value: text, id: '' });

/** What some of the options have, each in its place. */
const joined = (values: readonly unknown[]): string =>
  values.some(value => (value ?? '') !== '') ? values.join() : '';

/** The control takes the rows that these options stand for. */
export const chosenRows = (form: OpenForm, code: string, options: readonly ControlOption[]): Patch[] =>
  patches(form, code, {
    Value: options.map(({ value }) => value).join(),
    ids: joined(options.map(({ id }) => id)),
    HidValue: options.map(idOf).join(),
    tagValues: joined(options.map(({ tagValue }) => tagValue)),
  });

/** The control takes all that can be ticked. */
export function chosenAll(form: OpenForm, code: string, options: readonly ControlOption[]): Patch[] {
  const [own, ...linked] = chosenRows(form, code, options);
  return [form.policy.checkboxIDs ? own : { ...own, HidValue: '' }, ...linked];
}

/** The names without the one that stands where its ID does: others may be called the same. */
function withoutName(names: unknown, ids: unknown, option: ControlOption): string {
  const [each, keys] = [names, ids].map(list => String(list ?? '').split(','));
  const place = keys.indexOf(idOf(option));
  if (each.length !== keys.length || each[place] !== option.value) return withoutEntry(names, option.value);
  return each.filter((_, index) => index !== place).join();
}

/** Adds one of several options to what is chosen, or takes it away. */
export function toggled(form: OpenForm, code: string, option: ControlOption, isOn: boolean): Patch[] {
  const change = isOn ? withEntry : withoutEntry;
  const { Value, HidValue, HiddenID = '', ValueTo = '' } = form.control(code) ?? {};
  const linked = (name: string) => form.control(form.linked(code, name))?.Value;
  const { checkboxIDs } = form.policy;
  const handedOn = linked(HiddenID);
  const ids = checkboxIDs ? HidValue : handedOn;
  const isNamesake = !!Value && !!ids && !hasEntry(ids, idOf(option));
  const added = isNamesake ? `${Value},${option.value}` : withEntry(Value, option.value);
  return patches(form, code, {
    Value: isOn ? added : withoutName(Value, ids, option),
    ids: option.id === undefined ? String(handedOn ?? '') : change(ids, idOf(option)),
    tagValues: change(linked(ValueTo), option.tagValue ?? ''),
    HidValue: checkboxIDs ? change(ids, idOf(option)) : '',
  });
}

/** A choice of one among several also sets the unit of a leave, and runs the script that the control names. */
export function onRadioClick(form: OpenForm, code: string, option: ControlOption): Patch[] {
  const triggers = form.control(code)?.TriggerEvent ?? [];
  const name = triggers.find(trigger => trigger.ActionType === ActionType.SCRIPT)?.ActionArgs ?? '';
  const [, script] = Object.entries(form.policy.scripts ?? {}).find(([each]) => each === name) ?? [];
  return [
    ...chosen(form, code, option),
    ...setLeaveUnit(form, code, option.value),
    ...(form.policy.scripts ? showFault(form, code, option) : []),
    ...(script?.(form, code, option) ?? []),
  ];
}

export const usersPicked = (form: OpenForm, code: string, users: readonly PickedUser[]): Patch[] =>
  patches(form, code, {
    Value: joinNames(users),
    ids: joinIds(users),
    HidValue: form.policy.userID === 'ID' ? undefined : joinUserIds(users),
  });

export interface PickedDept {
  ID: number;
  DeptName: string;
}

export function departmentsPicked(form: OpenForm, code: string, all: readonly PickedDept[]): Patch[] {
  const depts = form.policy.departments === 'first' ? all.slice(0, 1) : all;
  return patches(form, code, { Value: joinDeptNames(depts), ids: joinIds(depts) });
}

/** What the pickers begin with: the earlier picks. */
export function pickedBefore(form: OpenForm, code: string) {
  const { Value, HidValue, HiddenID = '' } = form.control(code) ?? {};
  const names = String(Value || '').split(',');
  const ids = String(form.control(form.linked(code, HiddenID))?.Value || HidValue || '');
  const entries = ids
    .split(',')
    .filter(Boolean)
    .map((id, index) => ({ ID: Number(id), name: names[index] ?? '' }));
  const held = form.pickedUsers.get(code) ?? [];
  const isHeld = joinNames(held) === String(Value || '');
  // The IDs that are kept may be others than those that people are picked by.
  const isKnown = form.policy.userID === 'ID' || !!HiddenID;
  const named = entries.map(({ ID, name }): PickedUser => ({ ID, RealName: name, Name: name, UserName: '' }));
  return {
    users: isHeld ? [...held] : isKnown ? named : [],
    departments: entries.map(({ ID, name }): PickedDept => ({ ID, DeptName: name })),
  };
}

/**
 * The rows of a long source that a control holds already. Where it keeps no ID, the name stands alone. Names that can't
 * be told apart are picked anew.
 */
export function rowsPickedBefore(form: OpenForm, code: string, isMultiple: boolean): ControlOption[] {
  const { Value, HidValue } = form.control(code) ?? {};
  if (!Value) return [];
  const [names, ids] = [Value, HidValue || Value].map(list =>
    isMultiple ? String(list).split(',') : [String(list)],
  );
  if (names.length !== ids.length) return [];
  return names.map((name, index) => ({
    label: name,
    value: name,
    id: ids[index] === name ? undefined : ids[index],
  }));
}

/** A name without ID is that of the first row that is called so. What no row is called yet stays as it is. */
export function rowsNamed(
  picked: readonly ControlOption[],
  rows: readonly ControlOption[],
  isMultiple: boolean,
): ControlOption[] {
  const known = picked.filter(({ id }) => id);
  let names = picked.flatMap(({ id, value }) => (id ? [] : value)).join();
  if (!names) return known;
  for (const row of [...known, ...rows]) {
    if (isMultiple ? !hasEntry(names, row.value) : names !== row.value) continue;
    names = withoutEntry(names, row.value);
    if (!known.includes(row)) known.push(row);
  }
  return names ? [...known, { label: names, value: names }] : known;
}
