import { weeklyReportService } from '@/api/projects/weeklyServices';
import { scanBusinessCard } from '@/framework/bridge';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';

interface AppState {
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

  /** Hands on the picture of the card; there is none when the user has given up. */
  scanclick: async ({ successCall }: { successCall: (picture?: string) => unknown }, { call }) => {
    await successCall(await call(scanBusinessCard));
  },
});
