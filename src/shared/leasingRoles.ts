import { roleConfigService } from '@/api/clues/services';
import { rentalProjectService } from '@/api/projects/services';
import { load } from '@/framework/load';

/** What the user may do with clues, projects and reports that aren't his own. The name of the first is older than what it says. */
export interface ManagerState {
  /** The user manages the leasing. */
  isMerchantsStaff?: boolean;
  /** The user heads the department. */
  isInMultiRoles?: boolean;
}

export const IsMerchantsStaff = load(
  'isMerchantsStaff',
  async () => !!(await rentalProjectService.isMerchantsManager()),
);

export const isInMultiRoles = load(
  'isInMultiRoles',
  async () => !!(await roleConfigService.isInMultiRoles({ RoleCodes: 'zhaosbmjl' })),
);
