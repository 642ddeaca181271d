/*
 * Keeps the paged messages of the signed-in user and their read marks. Both reading actions tell
 * the server first and then bring the state in line: a single message is marked in place, while
 * reading all of them loads the list again. The app badge is refreshed afterwards, without being
 * waited for.
 */
import { currentUser } from '@/api/account/currentUser';
import { inboxQuery, type NotificationItem } from '@/api/home/records';
import { notificationService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { type ListState, pagedList } from '@/framework/pagedList';
import { rowsWith } from '@/framework/utils/lists';
import { quiet } from '@/framework/utils/quiet';
import { refreshAppBadge } from '@/shared/counters';

export interface NewsState extends ListState<NotificationItem> {
  /** The tab on show. */
  IsRead?: boolean;
}

const list = pagedList<NotificationItem, NewsState>(notificationService.getPaged, ['IsRead'], {
  // The fixed parts are spread last, so a caller cannot override them.
  query: query => ({ ...query, ...inboxQuery, OwnerID: currentUser.id }),
  record: 'Delivery',
  rows: items => rowsWith('Message', items),
});

export const news = defineModel<NewsState>('news')(
  {
    getList: list.load,

    readNotification: async ({ data: deliveryID }: { data: Id }, { call, put }): Promise<void> => {
      await call(notificationService.readNotification, deliveryID);
      // Reached only when the call has not thrown, so a failed request leaves the message unread
      // in the list.
      void put(news.markRead(deliveryID));
      void quiet(call(refreshAppBadge));
    },

    readAllNotification: async (_: {}, { call, put }): Promise<void> => {
      await call(notificationService.readAllNotification, { notificationType: inboxQuery.NotificationType });
      void put(news.getList());
      void quiet(call(refreshAppBadge));
    },
  },
  {
    ...list.reducers,
    markRead: (state, { data: deliveryID }: { data: Id }) =>
      state.update('Items', (items?: NotificationItem[]) =>
        items?.map(item =>
          item.Delivery.ID === deliveryID ? { ...item, Delivery: { ...item.Delivery, IsRead: true } } : item,
        ),
      ),
  },
);
