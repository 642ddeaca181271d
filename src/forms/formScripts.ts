import type { ControlOption, FormControl } from '@/api/flowstate/records';
import { config } from '@/framework/config';
import { currentUser } from '@/shared/currentUser';
import { defaultNo, normalStatusRadios } from '@/shared/flowControls';
import type { OpenForm, Patch } from './OpenForm';

/** What a choice in a control changes in others. */
type FormScript = (form: OpenForm, code: string, option: ControlOption) => Patch[];

const fault = '异常情况描述';
const normal = '正常';

/** The controls of the row that a cell stands in, else all that are no cells' patterns. */
function around(form: OpenForm, code: string): FormControl[] {
  const cell = form.cell(code);
  return cell
    ? cell.table.columns.map(column => form.control(form.linked(code, column.code))!).filter(Boolean)
    : form.form.Controls.filter(({ ControlCode }) => !form.isColumn(ControlCode));
}

/** What is wrong has to be described only where something is. */
const xjChangeStatus: FormScript = (form, code, option) => {
  const controls = around(form, code);
  const statuses = normalStatusRadios(controls).map(radio =>
    radio.ControlCode === code ? option.value : radio.Value,
  );
  const hide = form.cell(code) ? !statuses.includes('异常') : statuses.every(status => status === normal);
  const described = controls.find(({ ControlName }) => ControlName === fault);
  return described ? [{ code: described.ControlCode, hide }] : [];
};

/** What "全部正常" has hidden is wanted again as soon as something turns out otherwise. */
export function showFault(form: OpenForm, code: string, { value }: ControlOption): Patch[] {
  if (value === normal || !normalStatusRadios([form.control(code)!]).length) return [];
  const hidden = around(form, code).filter(({ ControlName, hide }) => ControlName === fault && hide);
  return hidden.map(({ ControlCode }) => ({ code: ControlCode, hide: false }));
}

/** Repairs for tenants have a contact of their own; for others it is the person who reports. */
const bxlbChange: FormScript = (_form, _code, { value }) => {
  const { name = '', id = '' } =
    value === '租户报修' ? (config.client.tenantRepairContact ?? {}) : currentUser;
  return [{ code: 'TQWorkOrder_ContactPerson', Value: name, HidValue: String(id || '') }];
};

/** The scripts that a form may name. */
export const formScripts: Record<string, FormScript> = { xjChangeStatus, bxlbChange };

// New rows begin as their columns are.
const isOpen = (form: OpenForm, { ControlCode }: FormControl): boolean =>
  !form.isColumn(ControlCode) && !!form.permission(ControlCode)?.IsEditable;

/**
 * The radios of an inspection that say whether something is in order. What others have found there, and can only be
 * read here, is none of them.
 */
export const statusesOf = (form: OpenForm): FormControl[] =>
  normalStatusRadios(form.form.Controls.filter(control => isOpen(form, control)));

export const isAllNormal = (form: OpenForm): boolean =>
  statusesOf(form).every(({ Value }) => Value === normal);

/** "全部正常": finds everything in order with one tap, or takes it back. The IDs of earlier answers go. */
export function setAllNormal(form: OpenForm, isOn: boolean, hidesAll: boolean): void {
  const named = (...names: string[]) =>
    form.form.Controls.filter(control => names.includes(control.ControlName) && isOpen(form, control));
  const answer = (controls: FormControl[], Value: string) => {
    for (const { ControlCode: code } of controls) {
      form.write({ code, Value: isOn ? Value : '', HidValue: '' });
    }
  };
  const statuses = statusesOf(form);
  form.together(() => {
    answer(statuses, normal);
    answer(
      named(...defaultNo).filter(control => !statuses.includes(control)),
      '否',
    );
    for (const { ControlCode: code } of named(fault).slice(0, hidesAll ? undefined : 1)) {
      form.write({ code, hide: isOn });
    }
  });
}
