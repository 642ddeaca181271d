/*
 * Keeps a paged list of notifications, loaded for one folder at a time. The effect translates the
 * caller's field names into those of the list's query and hands over to the shared loading.
 */
import type { NotificationItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { application } from '@/framework/application';
import { type Action, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';

const list = pagedList<NotificationItem>(oaNotificationService.getDetailList, ['Index', 'Mailbox', 'Key'], {
  query: query => ({ ...query, NotificationType: '2', IsSetRead: true }),
  // The delivery's ID identifies an entry, not one of the notification itself.
  id: ({ Delivery }) => Delivery.ID,
});

/** What waits for the user, folder by folder. */
application.model<ListState<NotificationItem>>({
  namespace: 'backlog',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: {
    // The caller must pass item, since its mailBox names the folder.
    getListAction: ({ pageIndex: PageIndex, index: Index, item, k: Key = '' }: Action, tools) =>
      list.load({ data: { PageIndex, Index, Mailbox: item.mailBox, Key } }, tools),
  },
});
