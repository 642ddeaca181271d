import type { DeptTreeNode, PickedDept } from '@/api/contacts/records';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { getDepts, getPropertyOffice } from './depts';

export interface ContactDepartmentState {
  depts?: DeptTreeNode[];
  deptSelected: readonly PickedDept[];
}

/** The departments of the whole unit. */
export const contactDepartment = defineModel<ContactDepartmentState>('contactDepartment', {
  deptSelected: [],
})({ getDept: load('depts', getDepts) });

/** The property management office and what is below it. */
export const contactDepartment2 = defineModel<ContactDepartmentState>('contactDepartment2', {
  deptSelected: [],
})({ getDept: load('depts', getPropertyOffice) });
