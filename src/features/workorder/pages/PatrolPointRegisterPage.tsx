/*
 * Registers the result of one patrol point, or shows it when the page is opened as a detail. The
 * point is loaded by the ID of the address and copied into postData, which the fields edit and
 * which decides what else is asked. On submit the edited values are laid over the loaded record
 * and sent through the register method of the base class.
 */
import { InspectionStatus, inspectionStatusText, type PatrolPointRecord } from '@/api/workorder/records';
import { DetailSections } from '@/components/DetailSections';
import { connectPage } from '@/framework/connectPage';
import { formatToday } from '@/framework/utils/dates';
import type { FormEntry } from '@/shared/pages/formFields';
import { h5Workorder } from '../models/h5Workorder';
import { RegisterPage } from './RegisterPage';

const { Normal, Abnormal } = InspectionStatus;

/**
 * Only these two can be chosen. A record with another status still gets its label, since that is
 * looked up from the status itself.
 */
const results = [Normal, Abnormal].map(value => ({ label: inspectionStatusText(value), value }));

/** What was found at one point of a patrol, with pictures of what was out of order. */
export class PatrolPointRegisterPage extends RegisterPage {
  /**
   * The fields of the base class are set before this one, so isDetail is already known here.
   */
  override headerContent = this.isDetail ? '点位详情' : '点位巡更结果';
  override needs = ['point'] as const;

  override load(): void {
    const callback = (point: PatrolPointRecord) => {
      const found = { Status: Normal, CheckTime: formatToday('yyyy-MM-dd hh:mm:ss') };
      // While registering, found comes last and wins over the record: the form starts as normal
      // and at the current time. In a detail, spreading false adds nothing, so the stored status
      // and time are shown.
      this.inputPostData({ ...point, ...(!this.isDetail && found) });
      void this.loadAttach();
    };
    void this.dispatch(h5Workorder.getRecordLinePoint({ PoinId: this.itemID }, { callback }));
  }

  /**
   * Nothing is drawn until the point is there. The status is read from postData, not from the
   * point, so choosing abnormal brings up the event type, the description and the pictures at
   * once, and choosing normal takes them away.
   */
  override getFields(): FormEntry<keyof PatrolPointRecord>[] {
    const point = this.getState('point');
    if (!point) return [];
    const { common } = this;
    const { Status } = this.postData;
    return [
      <DetailSections
        key="point"
        sections={[
          {
            title: '基本信息',
            data: [
              { label: '点位名称', value: point.PointName },
              { label: '点位分组', value: point.GroupName },
              { label: '点位编码', value: point.PointCode },
              { label: '点位位置', value: point.PosionDetail },
            ],
          },
        ]}
      />,
      '结果登记',
      {
        ...common,
        type: 'select',
        title: '巡更结果',
        dataSource: results,
        valueAttr: 'Status',
        label: inspectionStatusText(Status),
      },
      Status === Abnormal && { type: 'readonly', title: '事件类型', value: point.EventType },
      Status !== Normal && { ...common, type: 'textarea', title: '异常描述', attr: 'ExceptionDesc' },
      Status !== Normal && {
        type: 'pic',
        title: '异常图片',
        tableName: 'Q7415EquipmentRecordLinePointResult',
        tableId: point.ID,
        customType: 8,
        readonly: this.isDetail,
      },
      { ...common, title: '巡更人员', attr: 'CheckName' },
      { ...common, type: 'date', mode: 'datetime', title: '巡更日期', attr: 'CheckTime' },
    ];
  }

  override submit(): unknown {
    // The order of the spreads matters: what was typed replaces what was loaded, and the fields
    // that the form doesn't show go back with their loaded values.
    const point = { ...this.getState('point')!, ...this.postData } as PatrolPointRecord;
    return this.register(h5Workorder.submitXG(point), '登记成功', point.ID);
  }
}

export const Page = connectPage(PatrolPointRegisterPage);
