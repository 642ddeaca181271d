/*
 * Checks that pages with figures cope with amounts that the services send as texts. Each case
 * mounts one page with a faked answer and waits until the expected texts appear. The cases cover
 * grouping, decimals, rates, shares and changes between years.
 */
import type { ComponentType } from 'react';
import { expect, test, vi } from 'vitest';
import { enterpriseCustomerService } from '@/api/customers/services';
import { billService } from '@/api/fees/services';
import { attachService } from '@/api/files/services';
import { wholeList } from '@/framework/pagedList';
import { mount } from '../../../../tests/mount';
import { CustomerInvoiceDetailPage } from './BillPages';
import { Page as CustomerArrearsPage } from './CustomerArrearsPage';
import { Page as CustomerDashboardPage } from './CustomerDashboardPage';
import { EconomicContributionPage, FinanceIndicatorPage, HrCompositionPage } from './indicatorPages';

/**
 * Each amount has its own value, so a column that showed the wrong one would be noticed.
 */
const invoice = {
  Invoice: { ID: 3 },
  ReceivableProcessList: [
    { ActualReceivable: '5.2', ActualAccount: '0', InvoiceAccount: '1205.2', Amount: '7' },
  ],
};
/**
 * Gives profits of 0, 80 and 100 for 2024, 2025 and 2026. After 0 there is no base for a
 * percentage, so 2025 expects 0%; from 80 to 100 is a rise of 25%.
 */
const years = ['0', '80', '100'].map((Profit, index) => ({ Year: 2024 + index, Econimic: { Profit } }));

// In the case of 人力资源, 初级125.0% is the count 1 followed by 25.0%, as 1 and 3 add up to 4.
test.each<[string, ComponentType<any>, answer: unknown, shows: string[]]>([
  [
    '财务',
    FinanceIndicatorPage,
    { Profit: '1205.2', ProfitRate: '5.2', IncomeTotalRate: '0' },
    ['净利润1,205.2', '▲ 5.20%', '▼ 0%'],
  ],
  ['概况', CustomerDashboardPage, { Customer: {}, Company: { RegisteredCapital: '0.00' } }, ['暂无注册资金']],
  ['欠费', CustomerArrearsPage, { TotalArrearsAmount: '1205.2' }, ['累计欠费金额1,205.20']],
  ['发票', CustomerInvoiceDetailPage, [invoice], ['5.20应收0.00已收1,205.20开票金额', '7.00不含税金额']],
  [
    '人力资源',
    HrCompositionPage,
    { ChildData: [{ Value: '1' }, { Value: '3' }] },
    ['初级125.0%', '中级375.0%'],
  ],
  ['经济贡献', EconomicContributionPage, years, ['80▼0%', '100▲25%']],
])('%s reads amounts that come as texts', async (_, Page, answer, shows) => {
  vi.spyOn(enterpriseCustomerService, 'httpGet').mockResolvedValue(answer);
  vi.spyOn(attachService, 'httpGet').mockResolvedValue([]);
  vi.spyOn(billService, 'httpGet').mockResolvedValue(wholeList([]));
  // Holds the parameters for all the cases together; a page reads those it needs.
  const match = { params: { customerID: '501', invoiceID: '3', type: '3' } };
  const { host } = await mount(<Page match={match} location={{ search: '' }} />);
  // The texts appear only after the answer has arrived, hence the polling.
  for (const text of shows) await expect.poll(() => host.textContent).toContain(text);
});
