import type { ReactElement } from 'react';
import { InspectionStatus } from '@/api/workorder/records';
import { DetailSections } from '@/components/DetailSections';
import { connectPage } from '@/framework/connectPage';
import { hasEarlierPage } from '@/framework/history';
import { h5Workorder } from '../models/h5Workorder';
import { QuestionsPage } from './QuestionsPage';

/** What was found and done at one equipment of a maintenance order. */
export class MaintenanceRegisterPage extends QuestionsPage {
  override headerContent = this.isDetail ? '维保表单查看' : '维保表单登记';
  override needs = ['questions'] as const;
  override subject = '维保';
  override results = [
    { label: '正常', value: InspectionStatus.Normal },
    { label: '异常', value: InspectionStatus.Abnormal },
  ];

  override renderEquipment(): ReactElement {
    return (
      <DetailSections sections={[{ data: [{ label: '设备名称：', value: this.getSearchParam('name') }] }]} />
    );
  }

  /** Below its order, unless its address was the first that was opened. */
  protected override get goesBack(): boolean {
    return hasEarlierPage();
  }

  override submit(): unknown {
    return this.register(h5Workorder.submitXB(this.sheet), '感谢登记！');
  }
}

export const Page = connectPage(MaintenanceRegisterPage);
