import { currentUser } from '@/api/account/currentUser';
import type { DeptTreeNode } from '@/api/contacts/records';
import { deptTreeService } from '@/api/contacts/services';
import { firmSettings } from '../firmSettings';

/** The departments of the unit, with the first one open. */
export async function getDepts(): Promise<DeptTreeNode[]> {
  const depts = await deptTreeService.getDeptTree({ UnitID: currentUser.unitID });
  if (depts[0]) depts[0].expanded = true;
  return depts;
}

/** Only those of the firm itself. */
export async function getFirmDepts(): Promise<DeptTreeNode[]> {
  const depts = (await getDepts()).filter(({ ID }) => String(ID) === String(firmSettings.qcID));
  if (depts[0]) depts[0].expanded = true;
  return depts;
}

/** The property management office, wherever it stands below a department. */
function findPropertyOffice({ Childs }: DeptTreeNode): DeptTreeNode | undefined {
  const children = Childs ?? [];
  const office = children.find(({ DeptName }) => DeptName === firmSettings.wyglc.DeptName);
  if (office) return office;
  for (const child of children) {
    const found = findPropertyOffice(child);
    if (found) return found;
  }
}

/** The property management office alone, open down to its second level. */
export async function getPropertyOffice(): Promise<DeptTreeNode[]> {
  const [firm] = await getFirmDepts();
  const office = firm && findPropertyOffice(firm);
  if (!office) return [];
  for (const dept of [office, ...(office.Childs ?? [])]) dept.expanded = true;
  return [office];
}
