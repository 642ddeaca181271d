/*
 * Keeps the paged list of the current user's repairs and the one repair that is open in detail.
 * The list page and the form page set `WorkDate`, which goes into the list query, while the detail
 * is loaded by its ID into a state field of its own.
 */
import type { AttendanceRecord } from '@/api/attendance/records';
import { attendanceService } from '@/api/attendance/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import { currentUser } from '@/shared/currentUser';
import { AttendanceNamespace } from './namespaces';

export interface AttendanceRepairState extends ListState<AttendanceRecord> {
  /** The day whose repairs are listed. */
  WorkDate?: string;
  detail?: AttendanceRecord;
}

const list = pagedList<AttendanceRecord, AttendanceRepairState>(attendanceService.getPagedExt, ['WorkDate'], {
  pageSize: 10,
  // Both fixed fields follow the spread, so nothing in the query can replace them.
  query: query => ({ ...query, IsReissue: true, UserID: currentUser.id }),
});

export const attendanceRepair = defineModel<AttendanceRepairState>(AttendanceNamespace.attendanceRepair)(
  {
    getList: list.load,
    getDetail: load('detail', ({ data }: { data: Id }) => attendanceService.get(data)),
  },
  list.reducers,
);
