import briefcase from '@tabler/icons/outline/briefcase.svg?raw';
import settlement from '@tabler/icons/outline/building-community.svg?raw';
import bulb from '@tabler/icons/outline/bulb.svg?raw';
import businessplan from '@tabler/icons/outline/businessplan.svg?raw';
import cash from '@tabler/icons/outline/cash.svg?raw';
import category from '@tabler/icons/outline/category.svg?raw';
import certificate from '@tabler/icons/outline/certificate.svg?raw';
import chartBar from '@tabler/icons/outline/chart-bar.svg?raw';
import chartPie from '@tabler/icons/outline/chart-pie.svg?raw';
import copyright from '@tabler/icons/outline/copyright.svg?raw';
import invoice from '@tabler/icons/outline/file-invoice.svg?raw';
import contract from '@tabler/icons/outline/file-text.svg?raw';
import flag from '@tabler/icons/outline/flag.svg?raw';
import gavel from '@tabler/icons/outline/gavel.svg?raw';
import id from '@tabler/icons/outline/id.svg?raw';
import license from '@tabler/icons/outline/license.svg?raw';
import map from '@tabler/icons/outline/map-2.svg?raw';
import product from '@tabler/icons/outline/package.svg?raw';
import phone from '@tabler/icons/outline/phone.svg?raw';
import receipt from '@tabler/icons/outline/receipt.svg?raw';
import arrears from '@tabler/icons/outline/receipt-yuan.svg?raw';
import registered from '@tabler/icons/outline/registered.svg?raw';
import finance from '@tabler/icons/outline/report-money.svg?raw';
import school from '@tabler/icons/outline/school.svg?raw';
import target from '@tabler/icons/outline/target-arrow.svg?raw';
import defaulter from '@tabler/icons/outline/user-x.svg?raw';
import users from '@tabler/icons/outline/users.svg?raw';
import walk from '@tabler/icons/outline/walk.svg?raw';
import { HrCompositionType } from '@/api/customers/records';

export interface DashboardGridItem {
  text: string;
  icon: string;
  /** The first part of the address that it opens. */
  route: string;
  /** Its place among the counts of its section. */
  value?: number;
  /** Worth opening also where nothing is counted. */
  info?: boolean;
  type?: HrCompositionType;
}

interface DashboardSection {
  title: string;
  /** The entry of the state that holds its counts. */
  counts: 'basicStatisticsDetail' | 'otherStatisticsDetail';
  /** Small sections share a line; so many entries stand side by side. */
  columns?: number;
  items: readonly DashboardGridItem[];
}

const { RECODEOFFORMALSCHOOLING, ACADEMICTITLE, POLITICALSTATUS, OTHER } = HrCompositionType;

export const dashboard: readonly DashboardSection[] = [
  {
    title: '基本信息',
    counts: 'basicStatisticsDetail',
    items: [
      { text: '入驻信息', icon: settlement, route: 'basic', info: true },
      { text: '工商信息', icon: license, route: 'business', info: true },
      { text: '股东信息', icon: chartPie, route: 'shareholder', value: 0 },
      { text: '联系人', icon: phone, route: 'contacts', value: 1 },
      { text: '主要成员', icon: users, route: 'member', value: 2 },
      { text: '产品及服务', icon: product, route: 'products', value: 3 },
      { text: '市场及客户', icon: target, route: 'client', value: 4 },
      { text: '用地信息', icon: map, route: 'land', value: 5 },
      { text: '证书信息', icon: certificate, route: 'Certifiate', value: 6 },
    ],
  },
  {
    title: '经营状况',
    counts: 'basicStatisticsDetail',
    items: [
      { text: '财务', icon: finance, route: 'financeInfo', value: 7, info: true },
      { text: '融资信息', icon: businessplan, route: 'bankingInfo', value: 8 },
    ],
  },
  {
    title: '人力资源',
    counts: 'otherStatisticsDetail',
    items: [
      { text: '就业与工资', icon: briefcase, route: 'jobSalaryInfo', value: 0 },
      { text: '学历构成', icon: school, route: 'basicInfoDetail', value: 1, type: RECODEOFFORMALSCHOOLING },
      { text: '职称构成', icon: id, route: 'basicInfoDetail', value: 2, type: ACADEMICTITLE, info: true },
      {
        text: '政治面貌构成',
        icon: flag,
        route: 'basicInfoDetail',
        value: 3,
        type: POLITICALSTATUS,
        info: true,
      },
      { text: '其他', icon: category, route: 'basicInfoDetail', value: 4, type: OTHER, info: true },
    ],
  },
  {
    title: '知识产权',
    counts: 'otherStatisticsDetail',
    columns: 3,
    items: [
      { text: '商标', icon: registered, route: 'tradeMark', value: 5 },
      { text: '专利', icon: bulb, route: 'patent', value: 6 },
      { text: '著作权', icon: copyright, route: 'copyright', value: 7 },
    ],
  },
  {
    title: '经济贡献',
    counts: 'otherStatisticsDetail',
    columns: 2,
    items: [{ text: '经济贡献', icon: chartBar, route: 'economic', value: 8 }],
  },
  {
    title: '合同账单',
    counts: 'otherStatisticsDetail',
    items: [
      { text: '合同', icon: contract, route: 'contractBill', value: 9 },
      { text: '欠费', icon: arrears, route: 'arrearage', value: 10 },
      { text: '账单', icon: receipt, route: 'bill', value: 11 },
      { text: '发票', icon: invoice, route: 'invoice', value: 12 },
      { text: '到账', icon: cash, route: 'received', value: 13 },
    ],
  },
  {
    title: '法律诉讼',
    counts: 'otherStatisticsDetail',
    columns: 3,
    items: [
      { text: '失信被执行人', icon: defaulter, route: 'lawsuit', value: 14 },
      { text: '裁判文书', icon: gavel, route: 'writ', value: 15 },
    ],
  },
  {
    title: '服务记录',
    counts: 'otherStatisticsDetail',
    columns: 2,
    items: [{ text: '走访', icon: walk, route: 'interviewDetail', value: 16, info: true }],
  },
];
