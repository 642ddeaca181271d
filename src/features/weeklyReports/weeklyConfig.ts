import { rentalProjectService } from '@/api/projects/services';
import { load } from '@/framework/load';
import { WeeklyType } from '@/shared/weeks';

export interface WeeklyConfigState {
  /** How often the firm reports: a `WeeklyType`. */
  weeklyType?: string;
}

/** All texts about the reports call their period by its name. */
export const getWeeklyConfig = load('weeklyType', async () => {
  const config = await rentalProjectService.getRentalProjectConfig();
  return config?.weeklyType ?? WeeklyType.Week;
});
