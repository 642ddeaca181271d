/*
 * Keeps the list of park notices along with one notice and its picture, so the list page and the
 * detail page work on the same model. The list is searched by Key, while the detail and the
 * picture are separate loads that both take the notice's ID.
 */
import { pictureService } from '@/api/files/services';
import { type ParkNotice, TerminalType } from '@/api/home/records';
import { noticeAnnouncementService } from '@/api/home/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface InformationState extends ListState<ParkNotice> {
  detail?: ParkNotice;
  /** The path of its picture. */
  img?: string;
}

const list = pagedList<ParkNotice, InformationState>(noticeAnnouncementService.getPaged, ['Key'], {
  // The fixed filters follow the spread, so a field of the same name in the query can't replace
  // them.
  query: query => ({ ...query, Status: 1, TerminalTypeID: TerminalType.OA }),
});

export const information = defineModel<InformationState>('information')(
  {
    getList: list.load,
    getDetail: load('detail', ({ data: id }: { data: Id }) => noticeAnnouncementService.get(id)),
    getPicture: load('img', ({ data: BindTableID }: { data: Id }) =>
      pictureService.getPictureUrl({ BindTableName: 'Q7415NoticeAnnouncement', BindTableID }),
    ),
  },
  list.reducers,
);
