/*
 * Shows one alarm record with its pictures, read-only. `load` asks for the record through the
 * shared detail model, which puts it under `alarmRecordDetail`, and `renderBody` turns it into
 * labelled rows. The frame around them comes from the base class.
 */
import type { ReactNode } from 'react';
import { connectPage } from '@/framework/connectPage';
import { formatDateTime } from '@/framework/utils/dates';
import { AuditDetailPage } from '@/shared/pages/AuditDetailPage';
import { type SpDetailState, spDetail } from '../models/spDetail';

/** An alarm of the security equipment. There is nothing to decide about it. */
export class AlarmRecordDetailPage extends AuditDetailPage<SpDetailState> {
  static override namespace = spDetail.namespace;
  override headerContent = '告警详情';
  /**
   * Has to be the key that `getAlarmRecordDetail` fills and `renderBody` reads.
   */
  override needs = ['alarmRecordDetail'] as const;

  /**
   * Needs the ID of the page. Record and attachments are requested independently of each other.
   */
  override load(): void {
    void this.dispatch(spDetail.getAlarmRecordDetail(this.id!));
    void this.loadAttach();
  }

  override renderBody(): ReactNode {
    const alarm = this.getState('alarmRecordDetail');
    // Until the record has arrived there is nothing to lay out.
    if (!alarm) return null;
    // Pictures are not part of the record; they are looked up by table and record ID, which has to
    // be a number here.
    const pictures = { tableName: 'Q7415AlarmRecord', tableId: Number(this.id), customType: 0 };
    return this.renderCommonDetail([
      {
        data: [
          { label: '告警来源', value: alarm.EventName },
          { label: '告警类型', value: alarm.AlarmTypeName },
          { label: '告警时间', value: formatDateTime(alarm.AlarmDate) },
          { label: '告警设备', value: alarm.EquipmentName },
          { label: '告警等级', value: alarm.AlarmLevelName },
          { label: '设备类型', value: alarm.EquipmentTypeName },
          { label: '告警描述', value: alarm.Remark },
          { label: '告警图片', picProps: pictures },
        ],
      },
    ]);
  }
}

export const Page = connectPage(AlarmRecordDetailPage);
