/*
 * Shows the registration data of an enterprise as one section of labelled values. It works from a
 * table that pairs each label with a reader, and runs every reader over the detail in the state.
 * The class starts no load of its own: it shares the namespace of the customer detail model and
 * depends on the dashboard having filled it.
 */
import type { ReactNode } from 'react';
import type { CustomerRecord } from '@/api/customers/records';
import { DetailSections } from '@/components/DetailSections';
import { connectPage } from '@/framework/connectPage';
import { amount, date, type Field, term, text } from '../infoPages';
import { type CustomerDetailState, customerDetail } from '../models/customerDetail';
import { CustomerPage } from './CustomerPage';

/**
 * A path starts with Customer or Company, the two parts of the detail that are read here. The
 * business term is the one entry made from two paths, its start and its end, with '~' given as the
 * separator. The order of the entries is the order on the page.
 */
const fields: readonly Field[] = [
  ['英文名', text('Customer.CustomerEName')],
  ['曾用名', text('Customer.FormerName')],
  ['法定代表人', text('Company.LegalPerson')],
  ['参保人数', text('Company.InsuredEmployeeNum')],
  ['统一社会信用代码', text('Company.CreditCode')],
  ['所属地区', text('Customer.AddrDisttictFull')],
  ['公司类型', text('Company.Organizational')],
  ['所属行业', text('Company.IndustryType')],
  ['成立日期', date('Company.RegistDate')],
  ['核准日期', date('Company.ApprovalDate')],
  ['注册资本(万)', amount('Company.RegisteredCapital')],
  ['实缴资本(万)', amount('Company.ActualCollectAmount')],
  ['注册地址', text('Company.RegisteredAddress')],
  ['注册地址邮编', text('Company.RegisterAddressZipCode')],
  ['经营地址', text('Company.BusinessAddress')],
  ['经营地址邮编', text('Company.BusinessAddressZipCode')],
  ['营业期限', term('Company.BusinessDateStart', 'Company.BusinessDateEnd', '~')],
  ['登记机关', text('Company.RegisterOffice')],
  ['工商状态', text('Company.BusinessStatus')],
  ['税务状态', text('Company.TaxStatus')],
  ['注册号', text('Company.BusinessCode')],
  ['纳税人识别号', text('Company.TaxRegistCode')],
  ['组织机构代码', text('Company.OrgCode')],
  ['经营范围', text('Company.BusinessScope')],
  ['备注信息', text('Company.Remarks')],
];

/** How the enterprise is registered. It shows what the dashboard below has loaded. */
export class CustomerBusinessPage extends CustomerPage<CustomerDetailState> {
  static override namespace = customerDetail.namespace;
  static override ownState = undefined;
  override needs = ['detail'] as const;

  override renderBody(): ReactNode {
    const detail = this.getState('detail');
    // With no detail in the state the page stays blank, and nothing in this class would fill it
    // later.
    if (!detail) return null;
    // The readers are shared with other pages and take a general record, hence the cast. Their
    // second argument is the place where the bill detail page passes the customer's name.
    const data = fields.map(([label, show]) => ({ label, value: show(detail as CustomerRecord, '') }));
    return <DetailSections sections={[{ title: '基本信息-工商信息', data }]} />;
  }
}

export const Page = connectPage(CustomerBusinessPage);
