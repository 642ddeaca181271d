/*
 * Keeps the messages of one kind in the store, next to the list of kinds and an invoice.
 * `initPagedetail` writes the page's own data first, then asks for the kinds and the messages side
 * by side. The messages run through the shared `list`, the other answers reach the state through
 * `input`.
 */
import type { NotificationItem, NotificationSceneItem } from '@/api/home/records';
import { invoiceService, oaNotificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { telling } from '@/shared/commonEffects';

interface NoticeDetailState extends ListState<NotificationItem> {
  scenes?: NotificationSceneItem[];
  /** The colour of the kind on show. */
  color?: string;
  invoice?: unknown;
}

/** The messages of one kind. They count as read once they are listed. */
const list = pagedList<NotificationItem>(oaNotificationService.getDetailList, ['id', 'Key'], {
  // The state says `id` and `PageIndex` where the service wants `sceneID` and `pageIndex`. The
  // rest, such as `Key`, passes through, but the fixed values below win over it.
  query: ({ id: sceneID, PageIndex: pageIndex, ...query }) => ({
    ...query,
    sceneID,
    pageIndex,
    NotificationType: '1',
    Mailbox: '2',
    IsSetRead: true,
  }),
  id: ({ Delivery }) => Delivery.ID,
});

application.model<NoticeDetailState>({
  namespace: 'noticedetail',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: {
    initPagedetail: async ({ data, listData }: Action, { put }) => {
      put({ type: 'input', data });
      // `type` follows the spread, so a `type` inside `listData` can't redirect the action.
      await Promise.all([
        put({ type: 'getAllSceneAction' }),
        put({ ...listData, type: 'getInfoListAction' }),
      ]);
    },

    getAllSceneAction: telling(async (_, { call, put }) => {
      put({ type: 'input', data: { scenes: await call(oaNotificationService.getAllScene) } });
    }),

    getInfoListAction: ({ key: Key, id, pageIndex: PageIndex }: Action, tools) =>
      list.load({ data: { Key, id, PageIndex } }, tools),

    infodeleta: telling(async ({ id, callback }: Action, { call }) => {
      // The list in the state is left as it is; only the callback, if there is one, learns of the
      // answer.
      const answer = await call(oaNotificationService.delete, id);
      callback?.(answer);
    }),

    getInvoiceDetail: loading(async ({ id }: Action, { call, put }) => {
      put({ type: 'input', data: { invoice: await call(invoiceService.get, id) } });
    }),
  },
});
