import { weeklyReportService } from '@/api/home/services';
import { application } from '@/framework/application';
import { scanBusinessCard } from '@/framework/bridge';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { telling } from '@/shared/commonEffects';

/** What the panel of shortcuts works on. */
application.model<{ isMerchantsStaff?: boolean }>({
  namespace: 'app',
  state: {},
  reducers: standardReducers,
  effects: {
    initPage: async (_, { put }) => {
      await put({ type: 'IsMerchantsStaff' });
      put({ type: 'hideLoading' });
    },

    IsMerchantsStaff: telling(async (_, { call, put }) => {
      const { IsManager } = await call(weeklyReportService.getIsManager);
      put({ type: 'input', data: { isMerchantsStaff: IsManager } });
    }),

    /** Hands on the picture of the card; there is none when the user has given up. */
    scanclick: loading(async ({ successCall }: Action, { call }) => {
      successCall(await call(scanBusinessCard));
    }),
  },
});
