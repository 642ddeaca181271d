// No page uses this; messages are listed by `news.ts`.
import { invoiceService } from '@/api/contracts/services';
import { MailFolder, MessageNamespace, MessageNoticeKind } from '@/api/home/messages';
import type { NotificationItem, NotificationSceneItem } from '@/api/home/records';
import { oaNotificationService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

interface NoticeDetailState extends ListState<NotificationItem> {
  scenes?: NotificationSceneItem[];
  /** The colour of the kind on show. */
  color?: string;
  invoice?: unknown;
}

/**
 * The names here are those of the callers. getInfoListAction turns key and pageIndex into Key and
 * PageIndex, and the query of the list turns id into sceneID.
 */
interface MessagePage {
  key?: string;
  /** The kind. */
  id: Id;
  pageIndex?: number;
}

/** The messages of one kind. They count as read once they are listed. */
const list = pagedList<NotificationItem>(oaNotificationService.getDetailList, [], {
  // The kind 12 on page 2 arrives as id and PageIndex and goes out as sceneID 12 and pageIndex 2;
  // taken out of the rest, the old names are not sent as well.
  query: ({ id: sceneID, PageIndex: pageIndex, ...query }) => ({
    ...query,
    sceneID,
    pageIndex,
    NotificationType: MessageNoticeKind.Notification,
    Mailbox: MailFolder.InboxFolder,
    IsSetRead: true,
  }),
  record: 'Delivery',
});

export const noticedetail = defineModel<NoticeDetailState>(MessageNamespace.noticedetail)(
  {
    initPagedetail: async (
      { data, listData }: { data?: Pick<NoticeDetailState, 'color'>; listData: MessagePage },
      { put },
    ): Promise<void> => {
      // The colour goes into the state before either request is started.
      void put(noticedetail.input(data));
      // The kinds and the messages load side by side, and the failure of one neither stops the
      // other nor rejects this action.
      await Promise.allSettled([
        put(noticedetail.getAllSceneAction()),
        put(noticedetail.getInfoListAction(undefined, listData)),
      ]);
    },

    getAllSceneAction: load('scenes', oaNotificationService.getAllScene),

    getInfoListAction: ({ key: Key, id, pageIndex: PageIndex }: MessagePage, tools) =>
      list.load({ data: { Key, id, PageIndex } }, tools),

    /** Deletes a message. */
    infodeleta: async (
      { id, callback }: { id: Id; callback?: (answer: unknown) => unknown },
      { call },
    ): Promise<void> => {
      // The callback runs only after the delete has been answered. Items is not touched, so the
      // message stays listed until the list is loaded again.
      const answer = await call(oaNotificationService.delete, id);
      await callback?.(answer);
    },

    getInvoiceDetail: load('invoice', ({ id }: { id: Id }) => invoiceService.get(id)),
  },
  list.reducers,
);
