/*
 * Shows the details of a customer who is a team or a person, in sections of labelled rows with the
 * files below. Mounting dispatches one request with the customer's ID, and the body is drawn from
 * the state of the customerDetail model. The field tables pair a label with a function that reads
 * its value, and rowsOf turns such a table into rows. The contact section is put together by hand,
 * since its values come from two places in the state.
 */
import type { ReactNode } from 'react';
import { type CustomerRecord, CustomerType } from '@/api/customers/records';
import { DetailSections } from '@/components/DetailSections';
import { FormBlock } from '@/components/FormRow';
import { connectPage } from '@/framework/connectPage';
import { customer, date, type Field, text } from '../infoPages';
import { type CustomerDetailState, customerDetail } from '../models/customerDetail';
import { CustomerPage } from './CustomerPage';

/**
 * The rows appear in this order. Each function gets the whole record and the customer's name from
 * the address, so a path such as Customer.CustomerAbbr starts at the record and not at its
 * Customer part.
 */
const basicFields: readonly Field[] = [
  ['客户名称', customer],
  ['客户简称', text('Customer.CustomerAbbr')],
  ['招商人员', text('Customer.MerchantManager')],
  ['服务人员', text('Customer.Servicer')],
  ['引进日期', date('Customer.MerchantDate')],
  ['入驻日期', date('Customer.SettledDate')],
  ['所属园区', text('Customer.ParkName')],
  ['所属项目', text('Customer.ParkProjectName')],
  ['所属楼宇', text('Customer.ParkBuildingName')],
  ['所属产业', text('Customer.IndustryCategory')],
];

/**
 * These are read from the Team part of the record and shown for teams only.
 */
const teamFields: readonly Field[] = [
  ['团队人数', text('Team.MemberAmount')],
  ['成立日期', date('Team.RegisterDate')],
  ['运营状态', text('Team.OperationState')],
  ['项目阶段', text('Team.ProjectStage')],
  ['当前融资阶段', text('Team.FinancingStage')],
];

/** A customer who is no enterprise: a team, or a person. */
export class CustomerPersonalDetailPage extends CustomerPage<CustomerDetailState> {
  static override namespace = customerDetail.namespace;
  override headerContent = '客户详情';
  /**
   * The body is built from this key of the state; renderBody gives nothing as long as it is empty.
   */
  override needs = ['personal'] as const;

  override componentDidMount(): void {
    void this.dispatch(customerDetail.initPagedetail({ ID: this.customerID }));
  }

  /**
   * Calls each field's function with the record and the name. The cast lets fields with paths of
   * their own read a record that has a narrower type in the state.
   */
  private rowsOf(fields: readonly Field[]) {
    const record = this.getState('personal') as unknown as CustomerRecord;
    return fields.map(([label, show]) => ({ label, value: show(record, this.customerName) }));
  }

  override renderBody(): ReactNode {
    const personal = this.getState('personal');
    if (!personal) return null;
    // Only the first entry of Personals is used. If there is none, first is undefined and the
    // phone, mail and address rows get undefined instead of failing. Missing relations count as an
    // empty list, which joins to an empty text.
    const { Customer, CustomerRelations = [], Personals: [first] = [] } = personal;
    const isTeam = Customer?.CustomerType === CustomerType.Team;
    return (
      <>
        <DetailSections
          sections={[
            {
              title: '基本信息',
              data: [
                ...this.rowsOf(basicFields),
                {
                  label: '关联客户',
                  value: CustomerRelations.map(each => each.RelationCustomerName).join('\n'),
                },
                ...this.rowsOf([
                  ['客户简介', text('Customer.Summary')],
                  ['备注信息', text('Customer.Remarks')],
                ]),
              ],
            },
            ...(isTeam ? [{ title: '团队信息', data: this.rowsOf(teamFields) }] : []),
            {
              title: '联系信息',
              data: [
                { label: '手机', value: this.getState('mobile') },
                { label: '电话', value: first?.Tel },
                { label: '邮箱', value: first?.Email },
                { label: '地址', value: first?.Address },
              ],
            },
          ]}
        />
        <FormBlock title="附件">{this.renderPart('files', files => this.renderFiles(files))}</FormBlock>
      </>
    );
  }
}

export const Page = connectPage(CustomerPersonalDetailPage);
