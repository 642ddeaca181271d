import { rentalProjectService } from '@/api/projects/services';
import { WeeklyType } from '@/api/projects/weeklyRecords';
import { load } from '@/framework/load';
import type { ManagerState } from './leasingRoles';

export interface WeeklyConfigState extends Pick<ManagerState, 'isMerchantsStaff'> {
  /** How often the firm reports: a `WeeklyType`. */
  weeklyType?: string;
}

/** All texts about the reports call their period by its name. */
export const getWeeklyConfig = load('weeklyType', async () => {
  const config = await rentalProjectService.getRentalProjectConfig();
  return config?.weeklyType ?? WeeklyType.Week;
});
