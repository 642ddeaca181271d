/*
 * Holds the pages that show a customer's finances, wages, staff make-up and economic contribution
 * for a chosen year. All build on YearPage, which calls load on mounting and when another year is
 * chosen. Each load sends a query to the page's own model, and renderBody draws the part of the
 * state that the model fills. The drawing differs: labelled rows for finances and wages, a ring
 * with a legend for the staff, and bar charts for the contribution.
 */
import type { ReactNode } from 'react';
import { type CustomerRecord, hrCompositionTitle } from '@/api/customers/records';
import { BarChart } from '@/components/BarChart';
import { DetailSections } from '@/components/DetailSections';
import { Ring } from '@/components/Ring';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatAmount, readAmount } from '@/shared/money';
import { yearBars } from '../changes';
import { amount, text } from '../infoPages';
import {
  type EconomicsState,
  economicsData,
  type FinanceState,
  financeInfoData,
  type HrBasicState,
  type HrShare,
  hrBasicData,
  type JobSalaryState,
  jobSalaryData,
} from '../models/indicators';
import { YearPage } from './YearPage';

/**
 * Shared by the wage page and the staff page, which send it as the category of the table; the
 * staff page also sends it as the root of its tags.
 */
const staff = 'CUSTOMER/renlzyflpz';

/**
 * Each line has its title, the key of the amount and the key of its change against the year
 * before.
 */
const financeLines = [
  ['净利润', 'Profit', 'ProfitRate'],
  ['营业总收入', 'IncomeTotal', 'IncomeTotalRate'],
  ['营业利润', 'BusinessProfit', 'BusinessProfitRate'],
] as const;

/**
 * The rate may come as a text, so it is read as a number before the comparison. 5.2 gives ▲ 5.20%,
 * while 0 is not above zero and gives ▼ 0% without decimals. Only undefined reads 暂无.
 */
function rateText(rate?: number): ReactNode {
  if (rate === undefined) return '暂无';
  const change = readAmount(rate);
  const isUp = change > 0;
  return (
    <span className={isUp ? 'green2' : 'color-red'}>
      {isUp ? '▲' : '▼'} {change ? change.toFixed(2) : 0}%
    </span>
  );
}

class Finance extends YearPage<FinanceState> {
  static override namespace = financeInfoData.namespace;

  /**
   * The chosen year is sent as YearMonth here, while the other pages of this group send it as
   * Year.
   */
  override load(YearMonth: number): void {
    const { customerID: CustomerID } = this;
    const query = { pageIndex: 1, CustomerID, YearMonth, TagCodeRoot: 'CUSTOMER/jingyxx' };
    void this.dispatch(financeInfoData.getfinanceInfoData(query));
  }

  /**
   * Makes a section of two rows for each line of financeLines: the amount and its change.
   */
  override renderBody(): ReactNode {
    return this.renderPart('financeInfoDataData', figures => (
      <>
        <h2 className="group-title">经营状况-财务信息</h2>
        <DetailSections
          sections={financeLines.map(([title, value, rate]) => ({
            data: [
              { label: title, value: <strong>{formatAmount(figures[value], false)}</strong> },
              { label: '同比上年', value: rateText(figures[rate]) },
            ],
          }))}
        />
      </>
    ));
  }
}

/**
 * The order matters: the place of a label decides which field it shows, here ExtendField1 to
 * ExtendField4.
 */
const headCounts = ['从业人员', '在岗职工', '劳务派遣', '其他从业'];
/**
 * These follow the head counts, so the first is ExtendField5: place 0 plus 4 head counts plus 1.
 * Adding a head count would shift all of them.
 */
const wages = ['从业人员工资总额', '在岗职工工资总额', '劳务派遣工资总额', '其他从业人员工资总额'];

class JobSalary extends YearPage<JobSalaryState> {
  static override namespace = jobSalaryData.namespace;

  override load(Year: number): void {
    const query = { CustomerID: this.customerID, TableCategoryCode: staff, Year };
    void this.dispatch(jobSalaryData.getJobSalaryData(query));
  }

  override renderBody(): ReactNode {
    return this.renderPart('jobSalaryData', periods => this.renderPeriods(periods));
  }

  /**
   * An answer may hold several periods, each with a section of its own. The counts are shown as
   * texts and the wages as amounts.
   */
  private renderPeriods(periods: readonly CustomerRecord[]): ReactNode {
    if (!periods.length) return <NoData />;
    return (
      <DetailSections
        sections={periods.map(period => ({
          title: `人力资源-就业与工资(${period.YearMonth ?? ''})`,
          data: [
            ...headCounts.map((label, place) => ({
              label,
              value: text(`ExtendField${place + 1}`)(period, ''),
            })),
            ...wages.map((label, place) => ({
              label,
              value: amount(`ExtendField${place + headCounts.length + 1}`)(period, ''),
            })),
          ],
        }))}
      />
    );
  }
}

/**
 * The ring gets the whole list and the legend picks by place, so the order of the shares ties the
 * two together. There are five colours to go round.
 */
const colors = ['#1c93ff', '#16b6cb', '#ffae17', '#ff1111', '#ff5aa7'];

class HrComposition extends YearPage<HrBasicState> {
  static override namespace = hrBasicData.namespace;
  /**
   * Taken from the address once, when the page is made. It is both the Index of the query and the
   * key to the title.
   */
  private readonly type = Number(this.props.match?.params.type);

  override load(Year: number): void {
    const { customerID: CustomerID, type: Index } = this;
    const query = { CustomerID, TableCategoryCode: staff, TagCodeRoot: staff, Index, Year };
    void this.dispatch(hrBasicData.getHrBasicDataData(query));
  }

  override renderBody(): ReactNode {
    return this.renderPart('hrBasicData', shares => this.renderShares(shares));
  }

  /**
   * Draws nothing for an empty list. The percentages are worked out from the sum of the shares: 1
   * and 3 give 25.0% and 75.0%. If the sum is 0, each reads 0%, which avoids a division by zero.
   * Each is rounded by itself, so three equal shares read 33.3% and add up to 99.9%. The names
   * serve as keys and have to differ.
   */
  private renderShares(shares: readonly HrShare[]): ReactNode {
    if (!shares.length) return null;
    const total = shares.reduce((sum, { value }) => sum + value, 0);
    return (
      <section className="card">
        <h2 className="title">人力资源-{hrCompositionTitle(this.type)}</h2>
        <div className="ring">
          <Ring values={shares.map(({ value }) => value)} colors={colors} />
          <div>
            {shares.map(({ name, value }, place) => (
              <p key={name}>
                <i style={{ background: colors[place] }} />
                <span>{name}</span>
                <b>{value}</b>
                <span className="soft">{total ? ((value / total) * 100).toFixed(1) : 0}%</span>
              </p>
            ))}
          </div>
        </div>
      </section>
    );
  }
}

/**
 * The unit of the charts that show money, written out once for the table below.
 */
const money = '金额（万元）';

/** The charts, with the figure that each shows. */
const economicsCharts: readonly [title: string, indicator: string, unit: string][] = [
  ['近三年工业产值趋势', 'IndustrialOutput', money],
  ['近三年总收入趋势', 'PrincipalRevenue', money],
  ['近三年从业人员趋势', 'ResearchStaffCount', '从业人员（人）'],
  ['近三年利润总额趋势', 'Profit', money],
  ['近三年资产总额趋势', 'Asset', money],
  ['近三年研发投入趋势', 'ResearchInvestment', money],
  ['近三年固定资产投资趋势', 'FixedAsset', money],
  ['近三年能耗趋势', 'EnergyConsumption', money],
  ['近三年工业增加值趋势', 'IndustrialValueAdded', money],
  ['近三年进口总额趋势', 'TotalImports', money],
  ['近三年出口总额趋势', 'ExportValue', money],
  ['近三年税收趋势', 'Tax', money],
];

class EconomicContribution extends YearPage<EconomicsState> {
  static override namespace = economicsData.namespace;

  override load(Year: number): void {
    void this.dispatch(economicsData.getEconomicsInfoData({ CustomerID: this.customerID, Year }));
  }

  /**
   * The charts share one answer: yearBars picks the figures of one indicator from the same years
   * for each of them. The titles serve as keys, so they have to differ.
   */
  override renderBody(): ReactNode {
    return this.renderPart('economicsInfoData', years => (
      <>
        <h2 className="group-title">经济贡献-经济贡献</h2>
        {economicsCharts.map(([title, indicator, unit]) => (
          <BarChart key={title} title={title} unit={unit} bars={yearBars(years, indicator)} />
        ))}
      </>
    ));
  }
}

export const FinanceIndicatorPage = connectPage(Finance);
export const JobSalaryPage = connectPage(JobSalary);
export const HrCompositionPage = connectPage(HrComposition);
export const EconomicContributionPage = connectPage(EconomicContribution);
