// No page uses this.
import { authorizationService } from '@/api/account/services';
import type { AttachFile } from '@/api/files/services';
import { MessageNamespace } from '@/api/home/messages';
import type { NoticeReading } from '@/api/home/records';
import { attachmentListService, noticeService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedQuery } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { formatToday } from '@/framework/utils/dates';

interface NotificationDetailState {
  detail?: unknown;
  /** Who has read the notice. */
  views?: ListState<NoticeReading>;
  readCount?: number;
  attachs?: AttachFile[];
}

/**
 * Within data, ID names the notice for its text, its number of readers and the note that it was
 * read, while ArticleID names it for the list of readers.
 */
interface NoticePage {
  data: { ID: number; PageIndex?: number; ArticleID?: Id };
  /** The record that the files are bound to. */
  id: Id;
}

const readers = pagedList<NoticeReading>(noticeService.getNoticeDetailsViewsAction, [], {
  // Account and time together make a row unique, so someone who opened the notice twice keeps both
  // rows.
  id: ({ AccountID, BrowserTime }) => `${AccountID} ${BrowserTime}`,
});

export const notificationdetail = defineModel<NotificationDetailState>(MessageNamespace.notificationdetail)(
  {
    initPage: async ({ data, id }: NoticePage, { put }): Promise<void> => {
      // The actions differ in the shape they take: for notice 5 the detail wants { ID: { ID: 5 } }
      // and the count { artice: { ArticleID: 5 } }.
      const { ID, PageIndex, ArticleID } = data;
      // All five run side by side, and a failed one does not keep the others from filling their
      // part. The reading is noted while the readers are being fetched, so the new entry may be
      // missing from both the list and the count.
      await Promise.allSettled([
        put(notificationdetail.postNoticeDetailsViewsAction(undefined, { ID })),
        put(notificationdetail.getNoticeDetailsAction(undefined, { ID: { ID } })),
        put(notificationdetail.getNoticeDetailsViewsAction({ PageIndex, ArticleID })),
        put(notificationdetail.getNoticeDetailsCountAction(undefined, { artice: { ArticleID: ID } })),
        put(notificationdetail.getNoticeDetailsAttachmentAction(undefined, { id })),
      ]);
    },

    /** Notes that the user has read the notice. */
    postNoticeDetailsViewsAction: async ({ ID: BindTableID }: { ID: number }, { call }): Promise<void> => {
      // The note needs the ID and name of the account, so that is asked for first; when this call
      // fails, nothing is noted.
      const { ID: AccountID, Name = '' } = await call(authorizationService.getCurrentUser);
      await call(noticeService.readNotification, {
        AccountID,
        AccountName: Name,
        BrowserTime: formatToday('yyyy-MM-dd hh:mm:ss'),
        BindTableID,
        BindTableName: 'STDArticle',
      });
    },

    getNoticeDetailsAction: load('detail', ({ ID }: { ID: { ID: Id } }) =>
      noticeService.getNoticeDetailsAction(ID),
    ),

    // The keyPath puts the paged list under views, beside detail and the other parts, and not at
    // the top of the state.
    getNoticeDetailsViewsAction: ({ data }: { data?: PagedQuery }, tools) =>
      readers.load({ data, keyPath: 'views' }, tools),

    getNoticeDetailsCountAction: load('readCount', ({ artice }: { artice: { ArticleID: Id } }) =>
      noticeService.getNotificationCount(artice),
    ),

    getNoticeDetailsAttachmentAction: load('attachs', ({ id: BindTableID }: { id: Id }) =>
      attachmentListService.getAttachmentList({ BindTableName: 'TQNotice', BindTableID, CustomType: 0 }),
    ),
  },
  readers.reducers,
);
