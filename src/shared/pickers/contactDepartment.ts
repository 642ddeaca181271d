/*
 * Defines two models of the same shape: each starts with nothing selected, and its `getDept` loads
 * a department tree under `depts`, from `getDepts` or from `getPropertyOffice`. They are kept
 * under different namespaces, so a choice made in one is not in the other.
 */
import {
  ContactNamespace,
  type DeptTreeNode,
  FirmContactNamespace,
  type PickedDept,
} from '@/api/contacts/records';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { getDepts, getPropertyOffice } from './depts';

export interface ContactDepartmentState {
  depts?: DeptTreeNode[];
  deptSelected: readonly PickedDept[];
}

/** The departments of the whole unit. */
export const contactDepartment = defineModel<ContactDepartmentState>(ContactNamespace.contactDepartment, {
  deptSelected: [],
})({ getDept: load('depts', getDepts) });

/** The property management office and what is below it. */
export const contactDepartment2 = defineModel<ContactDepartmentState>(
  FirmContactNamespace.contactDepartment,
  {
    deptSelected: [],
  },
)({ getDept: load('depts', getPropertyOffice) });
