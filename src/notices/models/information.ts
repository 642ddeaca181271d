/*
 * Holds the park notices: a paged list under `getList` and a single notice with its picture under
 * `getDetail`. The list page and the detail page share this one namespace, and `detail` is written
 * beside the list without replacing it.
 */
import { pictureService } from '@/api/files/services';
import { type ParkNotice, TerminalType } from '@/api/home/records';
import { noticeAnnouncementService } from '@/api/home/services';
import { application } from '@/framework/application';
import { loading } from '@/framework/loading';
import { standardReducers } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';
import { resolveImageUrl } from '@/framework/utils/addresses';
import { commonEffects } from '@/shared/commonEffects';

export interface InformationState extends ListState<ParkNotice> {
  detail?: ParkNotice & { img?: string };
}

const list = pagedList<ParkNotice>(noticeAnnouncementService.getPaged, ['Key'], {
  // The fixed values come after the spread, so a query can't replace them.
  query: query => ({ ...query, Status: 1, TerminalTypeID: TerminalType.OA }),
});

application.model<InformationState>({
  namespace: 'information',
  state: {},
  reducers: { ...standardReducers, ...list.reducers },
  effects: {
    ...commonEffects,
    getList: list.load,
    getDetail: loading(
      async ({ data: id }, { call, put }) => {
        // Neither request needs the other's answer, so they run together; `detail` is written only
        // once both have succeeded.
        const [notice, picture] = await Promise.all([
          call(noticeAnnouncementService.get, id),
          call(pictureService.getPictureUrl, { BindTableName: 'Q7415NoticeAnnouncement', BindTableID: id }),
        ]);
        put({ type: 'input', data: { detail: { ...notice, img: resolveImageUrl(picture) } } });
      },
      { message: 'getDetail', isPage: true },
    ),
  },
});
