import type { ReactNode } from 'react';
import { type CustomerRecord, CustomerNamespace as Name } from '@/api/customers/records';
import { FirstCharacter } from '@/components/Letter';
import { PhoneLink } from '@/components/PhoneLink';
import { type DateValue, formatDate } from '@/framework/utils/dates';
import { getByPath } from '@/framework/utils/getByPath';
import { dialContact } from '@/shared/contactPersons';
import { formatAmount, readAmount } from '@/shared/money';
import type { InfoNamespace } from './models/customerInfo';
import { RecordPicture } from './pages/RecordPicture';

/** How something of a record is written. */
export type Show = (record: CustomerRecord, customerName: string) => ReactNode;
export type Field = readonly [label: string, show: Show];

const valueOf = (record: CustomerRecord, attr: string) => getByPath(record, attr);

/** A field as it came; with several names the first that holds something. None is a number, too. */
export const text =
  (...attrs: string[]): Show =>
  record =>
    attrs.map(attr => valueOf(record, attr)).find(value => value || value === 0);

export const date =
  (attr: string): Show =>
  record =>
    formatDate(valueOf(record, attr) as DateValue);

/** Both days, or nothing. */
export const term =
  (start: string, end: string, between: string): Show =>
  record => {
    const days = [start, end].map(attr => formatDate(valueOf(record, attr) as DateValue));
    return days.every(Boolean) && days.join(between);
  };

export const amount =
  (attr: string, twoDecimals = false): Show =>
  record =>
    formatAmount(readAmount(valueOf(record, attr)), twoDecimals);

/** An amount with the currency that the record names. */
const money =
  (attr: string): Show =>
  record =>
    amount(attr)(record, '') + String(record.MoneyType ?? '');

const percent =
  (attr: string): Show =>
  record => {
    const share = valueOf(record, attr);
    return share !== undefined && `${share}%`;
  };

export const yesNo =
  (attr: string): Show =>
  record =>
    record[attr] ? '是' : '否';

export const customer: Show = (_, customerName) => customerName;

const gender: Show = ({ Gender }) => (Gender ? (Number(Gender) === 2 ? '女' : '男') : null);
const bracketed = (attr: string): Show => {
  const show = text(attr);
  return (record, name) => {
    const shown = show(record, name);
    return shown && <span className="soft">[{shown}]</span>;
  };
};

interface ListLook {
  /** What the list is about, before its length. */
  section: string;
  /** Records that say one thing are rows of one card. */
  areRows?: boolean;
  mark?: (record: CustomerRecord, position: number) => ReactNode;
  /** Stands before a title that doesn't say itself what it is. */
  label?: string;
  title: Show;
  /** Stands behind the title. */
  note?: Show;
  lines?: readonly Field[];
  labels?: readonly Show[];
  extra?: Show;
}

export interface DetailLook {
  /** The page's title, where it is not the customer's name. */
  header?: string;
  section: string;
  fields: readonly Field[];
  /** The table and category that its files are bound to. */
  files?: string;
}

export interface InfoPage {
  /** What the list is asked for with; the customer's ID unless told otherwise. */
  query?: (customerID: string) => Record<string, unknown>;
  list: ListLook;
  detail?: DetailLook;
}

const contactsOf = (BindTableID: string) => ({ BindTableName: 'TQCustomer', BindTableID, IsValid: true });

const nameOfPerson = text('ContactName', 'FullName');
const phone: Show = ({ Mobile }) => <PhoneLink number={Mobile as string | undefined} ask={dialContact} />;
const letterOf = (show: Show) => (record: CustomerRecord) => (
  <FirstCharacter name={show(record, '') as string} />
);

const personFields = (name: Show): Field[] => [
  ['企业名称', customer],
  ['园区', text('ParkName')],
  ['姓名', name],
  ['手机号', text('Mobile')],
  ['Email', text('Email')],
  ['传真', text('Fax')],
  ['微信号', text('Wechat')],
  ['QQ', text('QQ')],
  ['性别', gender],
  ['证件类型', text('CertificateType')],
  ['证件号码', text('CertificateNo')],
  ['职务', text('Position')],
  ['标签', text('TagNames')],
  ['个人简介', text('Resume')],
];

/** The lists behind the entries of the dashboard, and what they lead to. */
export const infoPages = {
  [Name.contactsList]: {
    query: contactsOf,
    list: {
      section: '基本信息-联系人',
      mark: letterOf(nameOfPerson),
      title: nameOfPerson,
      note: bracketed('Position'),
      lines: [
        ['联系电话', phone],
        ['电子邮箱', text('Email')],
      ],
    },
    detail: {
      header: '联系人信息',
      section: '联系人信息',
      fields: personFields(nameOfPerson),
    },
  },
  [Name.mainMemberList]: {
    // The type tells main members from the other contact persons.
    query: customerID => ({ ...contactsOf(customerID), PersonalType: 45 }),
    list: {
      section: '基本信息-主要成员',
      areRows: true,
      mark: letterOf(text('ContactName')),
      title: text('ContactName'),
      note: bracketed('Position'),
    },
    detail: {
      section: '基本信息-主要成员-主要成员信息',
      fields: personFields(text('ContactName')),
    },
  },
  [Name.shareholderList]: {
    list: {
      section: '基本信息-股东',
      areRows: true,
      title: text('Personal.FullName'),
      note: bracketed('CompanyEquity.ShareholderType'),
      extra: percent('CompanyEquity.InvestRatio'),
    },
    detail: {
      header: '股东信息',
      section: '基本信息-股东-股东信息',
      files: 'TQCompanyEquity',
      fields: [
        ['企业名称', customer],
        ['记录日期', date('CompanyEquity.RecordDate')],
        ['股东', text('Personal.FullName')],
        ['股东类型', text('CompanyEquity.ShareholderType')],
        ['手机', text('Personal.Mobile')],
        ['持股比例(%)', text('CompanyEquity.InvestRatio')],
        ['证件类型', text('CompanyEquity.IDCardType')],
        ['证件号码', text('CompanyEquity.IDCardNumber')],
        ['任职情况', text('CompanyEquity.OfficeComment')],
        ['股东描述', text('CompanyEquity.Description')],
        ['备注', text('CompanyEquity.Remarks')],
      ],
    },
  },
  [Name.productService]: {
    list: {
      section: '基本信息-产品及服务',
      mark: ({ CustomerID }, position) => (
        <RecordPicture table="TQCompanyProduct" id={CustomerID as number} more={{ CustomType: -position }} />
      ),
      title: text('ProductName'),
      lines: [['', text('ProductDescription')]],
    },
    detail: {
      section: '基本信息-产品及服务-产品及服务信息',
      files: 'TQCompanyProduct',
      fields: [
        ['产品（服务）名称', text('ProductName')],
        ['产品与服务对象', text('ServiceCustomer')],
        ['产品介绍', text('ProductDescription')],
        ['质量控制标准', text('QualityStandard')],
        ['目前标准水平', text('CurrentQualityStandard')],
        ['定价描述', text('PricingSummary')],
        ['定价策略', text('PricingStrategy')],
        ['成本构成', text('CostMake')],
        ['销售流程/服务过程', text('Course')],
        ['过往案例', text('BeyondCase')],
      ],
    },
  },
  [Name.cilentData]: {
    list: {
      section: '基本信息-市场及客户',
      mark: ({ ID }) => <RecordPicture table="TQCustomerMajorCustomers" id={ID} more={{ FileUsage: 1 }} />,
      title: text('MajorCustomerName'),
    },
    detail: {
      section: '基本信息-市场及客户-市场及客户信息',
      fields: [
        ['客户名称', text('MajorCustomerName')],
        ['销售金额（万元）', amount('SaleAmount', true)],
        ['客户数据来源名称', text('DataSource')],
        ['关联关系', text('Relation')],
        ['销售占比（%）', text('SaleRate')],
      ],
    },
  },
  [Name.landData]: {
    list: {
      section: '基本信息-用地信息',
      label: '土地坐落',
      title: text('LandLocated'),
      lines: [
        ['土地用途', text('LandUse')],
        ['总面积（公顷）', amount('TotalArea')],
        ['行政区', text('AdministrativeArea')],
        ['供应方式', text('SupplyMode')],
        ['签订日期', date('SignDate')],
      ],
    },
  },
  [Name.certifiateData]: {
    list: {
      section: '基本信息-证书信息',
      label: '证书种类',
      title: text('CertificateType'),
      lines: [
        ['许可证编号', text('LicenceNo')],
        ['发证时间', date('LicenceDate')],
        ['有效期至', date('ExpiryDate')],
      ],
    },
    detail: {
      section: '基本信息-证书信息-证书信息详情',
      files: 'TQCustomerCertificate',
      fields: [
        ['证书种类', text('CertificateType')],
        ['发证机关', text('CertificationAuthority')],
        ['许可证编号', text('LicenceNo')],
        ['发证日期', date('LicenceDate')],
        ['截止日期', date('ExpiryDate')],
        ['备注', text('Remark')],
      ],
    },
  },
  [Name.bankingInfoData]: {
    list: {
      section: '经营状况-融资信息',
      label: '投资方',
      title: text('Investor'),
      lines: [['投资时间', date('FinancingTime')]],
      labels: [text('FinancingType'), text('FinancingStage'), money('FinancingAmount')],
    },
    detail: {
      section: '经营状况-融资信息-融资信息详情',
      files: 'TQCompanyFinancingRecord',
      fields: [
        ['名称', customer],
        ['投资主体', text('InvestorType')],
        ['投资者', text('Investor')],
        ['融资日期', date('FinancingTime')],
        ['融资金额', money('FinancingAmount')],
        ['融资轮次', text('FinancingStage')],
        ['融资方式', text('FinancingType')],
        ['融资用途', text('FinancingPurposes')],
        ['估值', money('Valuation')],
        ['到款日期', date('PaymentDay')],
        ['券商', text('Stockjobber')],
        ['律师事务所', text('LawFirm')],
        ['会计事务所', text('AccountingFirm')],
        ['投资银行', text('InvestmentBank')],
        ['园区帮助获得', yesNo('IsGetParkHelp')],
        ['未来融资计划', text('FutureFinancingNeeds')],
        ['备注', text('Remarks')],
      ],
    },
  },
  [Name.tradeMarkData]: {
    list: {
      section: '知识产权-商标',
      mark: ({ ID }) => (
        <RecordPicture table="TQCompanyTrademark" id={ID} more={{ FileUsage: 1, CustomType: 1 }} />
      ),
      title: text('TrademarkName'),
      lines: [
        ['商标申请号', text('TrademarkApplyNo')],
        ['申请日期', date('ApplyDate')],
        ['类别', text('TechnologySource')],
      ],
    },
    detail: {
      section: '知识产权-商标-商标信息',
      files: 'TQCompanyTrademark',
      fields: [
        ['企业名称', customer],
        ['商标名称', text('TrademarkName')],
        ['商标申请号', text('TrademarkApplyNo')],
        ['商标申请日期', date('ApplyDate')],
        ['商标授权号', text('AccreditNo')],
        ['商标授权日期', date('AccreditDate')],
        ['失效日期', date('FailDate')],
        ['技术来源', text('TechnologySource')],
        ['商标状态', text('ApplyStatusText')],
        ['备注', text('Remark')],
      ],
    },
  },
  [Name.patentData]: {
    list: {
      section: '知识产权-专利',
      title: text('PatentName'),
      lines: [
        ['专利类型', text('PatentType')],
        ['专利号', text('PatentNo')],
        ['授权日期', date('AuthorizedDate')],
      ],
    },
    detail: {
      section: '知识产权-专利-专利信息',
      files: 'TQCompanyPatent',
      fields: [
        ['企业名称', customer],
        ['专利名称', text('PatentName')],
        ['专利号', text('PatentNo')],
        ['专利类型', text('PatentType')],
        ['申请日期', date('ApplyDate')],
        ['技术来源', text('TechnologySource')],
        ['专利人', text('PatentOwner')],
        ['专利有效时间', term('StartDate', 'EndDate', ' - ')],
        ['专利授权号', text('AccreditNo')],
        ['授权日期', date('AuthorizedDate')],
        ['地区', text('Area')],
        ['地址', text('Address')],
        ['备注', text('Remark')],
      ],
    },
  },
  [Name.copyrightData]: {
    list: {
      section: '知识产权-著作权',
      title: text('CopyRightName'),
      lines: [
        ['简称', text('CopyRightShortName')],
        ['登记号', text('RegisteNo')],
        ['登记日期', date('RegisteDate')],
      ],
    },
    detail: {
      section: '知识产权-著作权-著作权信息',
      files: 'TQCompanyCopyRight',
      fields: [
        ['企业名称', customer],
        ['著作权名称', text('CopyRightName')],
        ['著作权简称', text('CopyRightShortName')],
        ['受理号', text('AcceptNo')],
        ['登记号', text('RegisteNo')],
        ['分类号', text('CatagoryNo')],
        ['版本号', text('VersionNo')],
        ['首次发表日期', date('FirstPublicateDate')],
        ['登记日期', date('RegisteDate')],
        ['批准日期', date('ApprovedDate')],
        ['著作权人', text('CopyRightOwner')],
        ['证书号', text('CertificateNo')],
        ['技术来源', text('TechnologySource')],
        ['备注', text('Remark')],
      ],
    },
  },
  [Name.writData]: {
    list: {
      section: '法律诉讼-裁判文书',
      title: text('CaseName'),
      lines: [
        ['执行法院', text('Court')],
        ['编号', text('CaseNo')],
        ['审判时间', date('UpdateDate')],
      ],
    },
    detail: {
      section: '法律诉讼-裁判文书-裁判文书信息',
      fields: [
        ['企业名称', customer],
        ['名称', text('CaseName')],
        ['执行法院', text('Court')],
        ['编号', text('CaseNo')],
        ['类型', text('CaseReason')],
        ['发布时间', date('SubmitDate')],
        ['审判时间', date('UpdateDate')],
        ['是否原告', yesNo('Prosecutor')],
        ['是否被告', yesNo('IsDefendant')],
        ['开庭时间', date('CourtDate')],
        ['法院级别', text('CourtLevel')],
        ['案由', text('CaseReason')],
      ],
    },
  },
  [Name.lawsuitData]: {
    list: {
      section: '法律诉讼-失信被执行人',
      title: text('Name'),
      lines: [
        ['案号', text('Anno')],
        ['执行法院', text('Executegov')],
        ['立案时间', date('Liandate')],
      ],
    },
  },
} satisfies Partial<Record<InfoNamespace, InfoPage>>;

export type ListedInfo = keyof typeof infoPages;
