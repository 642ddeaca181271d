/*
 * Gathers what the page of one notice shows: its details, its readers and their number, and the
 * attachments. `initPage` starts five effects at once, one of which reports the reading to the
 * server. The other four fill a field of the state each, so their answers can arrive in any order.
 */
import { authorizationService } from '@/api/account/services';
import type { AttachFile } from '@/api/files/services';
import type { NoticeReading } from '@/api/home/records';
import { attachmentListService, noticeService } from '@/api/home/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { type Action, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { formatToday } from '@/framework/utils/dates';
import { telling } from '@/shared/commonEffects';

interface NotificationDetailState {
  detail?: unknown;
  /** Who has read the notice. */
  views?: ListState<NoticeReading>;
  readCount?: number;
  attachs?: AttachFile[];
}

const readers = pagedList<NoticeReading>(noticeService.getNoticeDetailsViewsAction, ['ArticleID'], {
  // One account can read a notice more than once, so the time is part of the key: the same account
  // at two times gives two ids.
  id: ({ AccountID, BrowserTime }) => `${AccountID} ${BrowserTime}`,
});

application.model<NotificationDetailState>({
  namespace: 'notificationdetail',
  state: {},
  reducers: { ...standardReducers, ...readers.reducers },
  effects: {
    initPage: async ({ data, id }: Action, { put }) => {
      // `ID` and the outer `id` are two different inputs: `id` serves the attachments alone, `ID`
      // the reading, the details and the count, and `ArticleID` the list of readers.
      const { ID, PageIndex, ArticleID } = data;
      await Promise.all([
        put({ type: 'postNoticeDetailsViewsAction', ID }),
        put({ type: 'getNoticeDetailsAction', ID: { ID } }),
        put({ type: 'getNoticeDetailsViewsAction', data: { PageIndex, ArticleID } }),
        put({ type: 'getNoticeDetailsCountAction', artice: { ArticleID: ID } }),
        put({ type: 'getNoticeDetailsAttachmentAction', id }),
      ]);
    },

    /** Notes that the user has read the notice. */
    postNoticeDetailsViewsAction: telling(async ({ ID: BindTableID }: Action, { call }) => {
      // The user has to be known before the reading can be noted, so these two calls run one after
      // the other. An absent name is sent as an empty text.
      const { ID: AccountID, Name = '' } = await call(() => authorizationService.getCurrentUser());
      await call(noticeService.readNotification, {
        AccountID,
        AccountName: Name,
        BrowserTime: formatToday('yyyy-MM-dd hh:mm:ss'),
        BindTableID,
        BindTableName: 'STDArticle',
      });
    }),

    getNoticeDetailsAction: loading(async ({ ID }: Action, { call, put }) => {
      put({ type: 'input', data: { detail: await call(noticeService.getNoticeDetailsAction, ID) } });
    }),

    // `keyPath` names the field `views`, which keeps the readers' list apart from the notice's
    // other fields.
    getNoticeDetailsViewsAction: ({ data }: Action, tools) => readers.load({ data, keyPath: 'views' }, tools),

    getNoticeDetailsCountAction: telling(async ({ artice }: Action, { call, put }) => {
      put({ type: 'input', data: { readCount: await call(noticeService.getNotificationCount, artice) } });
    }),

    getNoticeDetailsAttachmentAction: telling(async ({ id: BindTableID }: Action, { call, put }) => {
      const query = { BindTableName: 'TQNotice', BindTableID, CustomType: 0 };
      put({ type: 'input', data: { attachs: await call(attachmentListService.getAttachmentList, query) } });
    }),
  },
});
