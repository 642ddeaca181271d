import { rentalProjectService } from '@/api/projects/services';
import { WeeklyType } from '@/api/projects/weeklyRecords';
import { load } from '@/framework/load';

export interface WeeklyConfigState {
  /** How often the firm reports: a `WeeklyType`. */
  weeklyType?: string;
  /** The user manages the leasing. */
  isMerchantsStaff?: boolean;
}

/** All texts about the reports call their period by its name. */
export const getWeeklyConfig = load('weeklyType', async () => {
  const config = await rentalProjectService.getRentalProjectConfig();
  return config?.weeklyType ?? WeeklyType.Week;
});

export const IsMerchantsStaff = load(
  'isMerchantsStaff',
  async () => !!(await rentalProjectService.isMerchantsManager()),
);
