// No page uses this; messages are listed by `news.ts`.
import { MessageNamespace } from '@/api/home/messages';
import { noticeService, parkCatalogueService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { type ListState, pagedList } from '@/framework/pagedList';

/** The server opens the notices with their catalogue. */
async function getNotices(query: PagedQuery) {
  await parkCatalogueService.getCatalogueWithCode({ Id: 'TZTG' });
  return noticeService.getALLNotificationList(query);
}

const list = pagedList(getNotices);

export const notification = defineModel<ListState>(MessageNamespace.notification)(
  {
    initPage: ({ data }: { data?: PagedQuery }, { put }): Promise<void> =>
      put(notification.getAllNoticeAction(data)),
    getAllNoticeAction: list.load,
  },
  list.reducers,
);
