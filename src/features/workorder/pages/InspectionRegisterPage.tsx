/*
 * Registers, or shows again, what an inspection found at one equipment. QuestionsPage brings the
 * questions and the way of sending; this page adds the equipment's own data and the two possible
 * results. The result comes from the equipment's record and not from the sheet of answers, so load
 * and valuesOf have to agree on who sets Status.
 */
import type { ReactElement } from 'react';
import { type EquipmentRecord, InspectionStatus, type RecordQuestionSheet } from '@/api/workorder/records';
import { DetailSections } from '@/components/DetailSections';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import type { FormValues } from '@/shared/pages/FieldPage';
import { h5Workorder } from '../models/h5Workorder';
import { QuestionsPage } from './QuestionsPage';

/** What was found at one equipment of an inspection. */
export class InspectionRegisterPage extends QuestionsPage {
  override headerContent = this.isDetail ? '巡检设备详情' : '巡检设备登记';
  override needs = ['equipment', 'questions'] as const;
  override subject = '巡检';
  override results = [
    { label: '设备正常', value: InspectionStatus.Normal },
    { label: '设备异常', value: InspectionStatus.Abnormal },
  ];

  override load(): void {
    super.load();
    // The recorded status counts in the detail view alone. A registration begins with normal, even
    // if the equipment already has a status, and so does a detail view whose record has none.
    const callback = ({ Status }: EquipmentRecord) =>
      this.inputPostData({ Status: (this.isDetail && Status) || InspectionStatus.Normal });
    void this.dispatch(h5Workorder.getRecordEquipment(this.query, { callback }));
  }

  /** What was found stands with the equipment, which may have been registered in another way than by these questions. */
  protected override valuesOf(sheet: RecordQuestionSheet): FormValues {
    // Takes Status out of the sheet's values, so that they can't replace the one set by the
    // callback in load, whichever of the two arrives first.
    const { Status: _, ...values } = super.valuesOf(sheet);
    return values;
  }

  override renderEquipment(): ReactElement | null {
    const info = this.getState('equipment')?.EquipmentInfo;
    if (!info) return null;
    return (
      <DetailSections
        sections={[
          {
            title: '基本信息',
            data: [
              { label: '设备名称', value: info.EquipmentName },
              { label: '设备类型', value: info.EquipmentTypeName },
              { label: '购买时间', value: formatDate(info.BuyDate) },
              { label: '负责人', value: info.ResponsibleUserName },
              { label: '设备编码', value: info.EquipmentCode },
            ],
          },
        ]}
      />
    );
  }

  override submit(): unknown {
    return this.register(h5Workorder.submitXB(this.sheet), '登记成功');
  }
}

export const Page = connectPage(InspectionRegisterPage);
