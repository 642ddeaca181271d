import { roleConfigService } from '@/api/clues/services';
import { rentalProjectService } from '@/api/projects/services';
import { load } from '@/framework/load';

/** What the user may do with projects that aren't his own. The name of the first is older than what it says. */
export interface ManagerState {
  /** The user manages the leasing. */
  isMerchantsStaff?: boolean;
  /** The user heads the department. */
  isInMultiRoles?: boolean;
}

export const managerLoads = {
  IsMerchantsStaff: load('isMerchantsStaff', async () => !!(await rentalProjectService.isMerchantsManager())),

  isInMultiRoles: load(
    'isInMultiRoles',
    async () => !!(await roleConfigService.isInMultiRoles({ RoleCodes: 'zhaosbmjl' })),
  ),
};
