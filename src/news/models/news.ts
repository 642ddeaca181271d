/*
 * Keeps the signed-in user's inbox as a paged list, filtered by whether messages are read. Reading
 * one message changes it in the loaded list, while reading all of them loads the list again. Both
 * end by renewing the app badge and signalling that counts have changed.
 */
import { inboxQuery, type NotificationItem } from '@/api/home/records';
import { notificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import { standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { commonEffects, telling } from '@/shared/commonEffects';
import { refreshAppBadge } from '@/shared/counters';

export interface NewsState extends ListState<NotificationItem> {
  /** The tab on show. */
  IsRead?: boolean;
}

const list = pagedList<NotificationItem>(notificationService.getPaged, ['IsRead'], {
  // The fixed inbox fields come after the query and win over fields of the same name. The owner is
  // read on each load, so a change of user takes effect.
  query: query => ({ ...query, ...inboxQuery, OwnerID: localStorage.getItem('userID') }),
  id: ({ Delivery }) => Delivery.ID,
});

application.model<NewsState>({
  namespace: 'news',
  state: {},
  reducers: {
    ...standardReducers,
    ...list.reducers,
    // Copies only the matching item and leaves it in the list, even under the unread tab, until
    // the next load. Without a loaded list nothing happens.
    markRead: (state, { data: deliveryID }) =>
      state.update('Items', (items?: NotificationItem[]) =>
        items?.map(item =>
          item.Delivery.ID === deliveryID ? { ...item, Delivery: { ...item.Delivery, IsRead: true } } : item,
        ),
      ),
  },
  effects: {
    ...commonEffects,
    getList: list.load,

    renewCounts: telling(async (_, { call, put }) => {
      await call(refreshAppBadge);
      // Each Symbol differs from all earlier ones, even with the same text, so the state changes
      // every time and whatever watches tgx notices.
      put({ type: 'input', data: { tgx: Symbol('count') } });
    }),

    readNotification: telling(async ({ data: deliveryID }, { call, put }) => {
      await call(notificationService.readNotification, deliveryID);
      // Runs only after the server has accepted, so a failed call leaves the message unread.
      put({ type: 'markRead', data: deliveryID });
      put({ type: 'renewCounts' });
    }, 'readNotification'),

    readAllNotification: telling(async (_, { call, put }) => {
      await call(notificationService.readAllNotification, { notificationType: inboxQuery.NotificationType });
      // Every loaded message may have changed, so the list is fetched anew instead of being marked
      // item by item.
      put({ type: 'getList' });
      put({ type: 'renewCounts' });
    }, 'readAllNotification'),
  },
});
