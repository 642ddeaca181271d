/*
 * Lists a customer's stays, one section for each, from the detail that the customerDetail model
 * already holds. The page sends no request itself, so it depends on a page below it having filled
 * the state. Each settlement is turned into labelled rows, with its dates, rating and related
 * customers made readable on the way.
 */
import type { ReactNode } from 'react';
import type { Settlement } from '@/api/customers/records';
import { DetailSections } from '@/components/DetailSections';
import { Stars } from '@/components/Stars';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { type CustomerDetailState, customerDetail } from '../models/customerDetail';
import { CustomerPage } from './CustomerPage';

/** The customer's stays in the firm's parks. It shows what the dashboard below has loaded. */
export class CustomerSettlementPage extends CustomerPage<CustomerDetailState> {
  static override namespace = customerDetail.namespace;
  /**
   * Takes back the empty list set by CustomerPage, because this page lives on state that it did
   * not load.
   */
  static override ownState = undefined;
  override needs = ['detail'] as const;

  /**
   * An arrow function, because it is handed to map by itself and still needs this for the files. A
   * rating that is missing or not a number becomes 0 stars. A stay without a leaving date reads
   * 在园. The files come from a single key of the state, so each section shows the same ones.
   */
  private sectionOf = (settled: Settlement) => ({
    title: `${settled.ParkName ?? ''}入驻信息`,
    data: [
      { label: '招商人员', value: settled.MerchantManager },
      { label: '服务人员', value: settled.Servicer },
      { label: '引进日期', value: formatDate(settled.MerchantDate) },
      { label: '入驻日期', value: formatDate(settled.SettledDate) },
      { label: '人员规模(人)', value: settled.EmployeeNum },
      { label: '离园日期', value: formatDate(settled.MoveOutDate) || '在园' },
      { label: '企业评级', value: <Stars value={Number(settled.EnterpriseRatingValue) || 0} /> },
      { label: '物业位置', value: `${settled.ParkName ?? ''}${settled.ParkProjectName ?? ''}` },
      {
        label: '关联客户',
        value: settled.Relations?.map(each => each.RelationCustomerName).join('\n') || '暂未关联',
      },
      { label: '附件', value: this.renderPart('files', files => this.renderFiles(files)) },
    ],
  });

  /**
   * No detail draws nothing, while a detail without settlements tells the user that there is no
   * data.
   */
  override renderBody(): ReactNode {
    const detail = this.getState('detail');
    if (!detail) return null;
    if (!detail.Settleds?.length) return <NoData />;
    return <DetailSections sections={detail.Settleds.map(this.sectionOf)} />;
  }
}

export const Page = connectPage(CustomerSettlementPage);
