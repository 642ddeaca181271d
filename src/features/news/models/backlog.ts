// No page uses this; messages are listed by `news.ts`.
import { MessageNamespace, MessageNoticeKind } from '@/api/home/messages';
import type { NotificationItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import { type ListState, pagedList } from '@/framework/pagedList';

interface BacklogPage {
  pageIndex?: number;
  /** The place of the folder, and the folder. */
  index?: number;
  item: { mailBox: number | string };
  k?: string;
}

const list = pagedList<NotificationItem>(oaNotificationService.getDetailList, [], {
  query: query => ({ ...query, NotificationType: MessageNoticeKind.Schedule, IsSetRead: true }),
  record: 'Delivery',
});

/** What waits for the user, folder by folder. */
export const backlog = defineModel<ListState<NotificationItem>>(MessageNamespace.backlog)(
  {
    getListAction: ({ pageIndex: PageIndex, index: Index, item, k: Key = '' }: BacklogPage, tools) =>
      list.load({ data: { PageIndex, Index, Mailbox: item.mailBox, Key } }, tools),
  },
  list.reducers,
);
