/*
 * Shows one repair, with its photo, for the ID that the page was opened with. On mounting it asks
 * for the record and for the attachments separately, and the body is drawn from `detail` in the
 * state once the record is there.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type AttendanceRepairState, attendanceRepair } from '../models/attendanceRepair';
import { attendanceTable } from './attendanceTable';

export class AttendanceRepairDetailPage extends CommonDetailPage<AttendanceRepairState> {
  static override namespace = attendanceRepair.namespace;
  override headerContent = '补卡详情';
  override needs = ['detail'] as const;

  override componentDidMount(): void {
    void this.dispatch(attendanceRepair.getDetail(this.id!));
    // This doesn't wait for the record, so the photo and the text may arrive in either order.
    void this.loadAttach(this.id);
  }

  override renderBody(): ReactNode {
    const record = this.getState('detail');
    // Until the record has been loaded there are no fields to read.
    if (!record) return null;
    // Any record without a true `IsOnReissue` is shown as a repair for leaving work, which matches
    // how the form marks the two kinds.
    return this.renderCommonDetail([
      {
        data: [
          { label: '考勤日期', value: formatDate(record.WorkDate) },
          { label: '考勤班组', value: record.GroupName },
          { label: '姓名', value: record.Inputer },
          { label: '补卡类型', value: record.IsOnReissue ? '上班补卡' : '下班补卡' },
          { label: '补卡原因', value: record.ReissueReason },
          { label: '备注', value: record.Remark },
          { label: '人员照片', picProps: { tableName: attendanceTable, customType: 0 } },
        ],
      },
    ]);
  }
}

export const Page = connectPage(AttendanceRepairDetailPage);
