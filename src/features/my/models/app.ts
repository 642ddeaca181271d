import { weeklyReportService } from '@/api/projects/weeklyServices';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import { scanCard } from '@/shared/scanCard';

export interface AppState {
  /** The person reads the weekly reports of others, and writes none. */
  isMerchantsStaff?: boolean;
}

/** What the panel of shortcuts works on. */
export const app = defineModel<AppState>('app')({
  initPage: (_: {}, { put }): Promise<unknown> => put(app.IsMerchantsStaff()),

  IsMerchantsStaff: load('isMerchantsStaff', async () => {
    const { IsManager } = await weeklyReportService.getIsManager();
    return IsManager;
  }),

  scanclick: (_: {}, { call }): Promise<boolean> => call(scanCard),
});
