/*
 * Fills the store with the paged notices: `initPage` only passes its data on to
 * `getAllNoticeAction`, which loads them through `list`.
 */
import { noticeService, parkCatalogueService } from '@/api/home/services';
import { application } from '@/framework/application';
import type { PagedQuery } from '@/framework/http/HttpService';
import { type Action, standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';

/** The server opens the notices with their catalogue. */
async function getNotices(query: PagedQuery) {
  // The answer is dropped, yet this call has to come first: if it fails, the notices aren't asked
  // for at all.
  await parkCatalogueService.getCatalogueWithCode({ Id: 'TZTG' });
  return noticeService.getALLNotificationList(query);
}

const list = pagedList(getNotices);

application.model<ListState>({
  namespace: 'notification',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: {
    initPage: (action: Action, { put }) => put({ type: 'getAllNoticeAction', data: action.data }),
    getAllNoticeAction: list.load,
  },
});
