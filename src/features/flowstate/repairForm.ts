import {
  ActionType,
  type ControlOption,
  type FormControl,
  type WorkflowRecord,
} from '@/api/flowstate/records';
import { RepairCategoryKind } from '@/api/workorder/records';
import { enter } from '@/forms/change';
import type { OpenForm, Patch } from '@/forms/OpenForm';

/* What the report of a repair does beyond its form. */

const codes = {
  category: '2fda3e4e-7581-4e6e-9633-fa678bf66db7',
  tenant: 'TQWorkOrder_CustomerName',
  address: 'e760afc8-0887-4735-bc1a-10b633f786dc',
  reportTime: 'f3e68cca-66f3-4f02-8a1d-05fdb858bd66',
};

export const isRepair = ({ Flow }: WorkflowRecord): boolean => Flow.FlowCode === 'WorkOrder_weixiu';

/** Only some pages take repairs of tenants; elsewhere a new one is for the public area. */
export function setRepairCategory(form: OpenForm, canTenant: boolean): void {
  const code = codes.category;
  const control = isRepair(form.record) && form.control(code);
  if (!control) return;
  if (canTenant) {
    const triggers = control.TriggerEvent?.filter(trigger => trigger.ActionType !== ActionType.UnitedLevel);
    form.write({ code, TriggerEvent: triggers });
  } else if (form.isNew) {
    form.write({ code, Value: '公区报修', HidValue: String(RepairCategoryKind.gq), disabled: true });
  }
}

export const isCategory = (code: string): boolean => code === codes.category;

export const isForTenant = ({ value }: ControlOption): boolean => value === '租户报修';

/** Tenants report for the place where they are, unless they have named another. It is not that of other tenants. */
export function fillAddress(form: OpenForm, address?: string): void {
  const tenant = form.control(codes.tenant)?.HidValue || '';
  const isOwn = ['', localStorage.getItem('CompanyID')].includes(tenant);
  if (!address || !isOwn || !isRepair(form.record) || form.control(codes.address)?.Value) return;
  enter(form, [{ code: codes.address, Value: address }]);
}

export const isTenant = ({ ControlCode, ControlName }: FormControl): boolean =>
  ControlCode === codes.tenant && ControlName === '租户名称';

/** The address of one tenant is not that of another. */
export function tenantChosen(form: OpenForm, ID: number, CustomerName: string): Patch[] {
  const isOther = Number(form.control(codes.tenant)?.HidValue || 0) !== ID;
  return [
    { code: codes.tenant, Value: CustomerName, HidValue: String(ID) },
    ...(isOther ? [{ code: codes.address, Value: '', HidValue: '' }] : []),
  ];
}

/** A report counts from the moment when it is sent. */
export const isReportTime = ({ ControlCode }: FormControl): boolean => ControlCode === codes.reportTime;
