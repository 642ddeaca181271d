/*
 * Shows the periods of one month, either as the user's own reports with their status or, for the
 * leasing staff, as counts of who has reported. First the role is asked for, then openMonth stores
 * the month and requests its data; the arrows, the date picker and a return to the page go through
 * openMonth too. The role decides what is requested, which title is shown and which of the two
 * renderers draws a period. From there the links lead on to a single period.
 */
import chevronLeft from '@tabler/icons/outline/chevron-left.svg?raw';
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import type { ReactNode } from 'react';
import { type MonthPeriod, type MonthWeekData, WeeklySubmitStatus } from '@/api/projects/weeklyRecords';
import { DatePicker } from '@/components/DatePicker';
import { Figures } from '@/components/Figures';
import { LinkRow } from '@/components/LinkRow';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { Icon } from '@/framework/frame/Icon';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { ModelPage } from '@/shared/pages/ModelPage';
import { weeklyTypeText } from '@/shared/weeks';
import { type WeeklyHomeState, weeklyHome } from '../models/WeeklyHome';
import './WeeklyHomePage.css';

const { ISSUBMIT, TEMPORARYSTORAGE, NOTSUBMIT } = WeeklySubmitStatus;

/**
 * Keyed by SubmitStatus; a status that isn't listed falls back to the entry below, which has the
 * label of a report not submitted but offers to view and not to write.
 */
const looks: Partial<Record<number, { label: string; action: string; className: string }>> = {
  [ISSUBMIT]: { label: '已提交', action: '去查看', className: 'orderstatus6' },
  [TEMPORARYSTORAGE]: { label: '暂存', action: '去编辑', className: 'orderstatus3' },
  [NOTSUBMIT]: { label: '未提交', action: '去填写', className: 'orderstatus1' },
};
const other = { label: '未提交', action: '去查看', className: 'orderstatus7' };

const nameOf = ({ IsCurrentWeek, WeekNumber }: MonthPeriod) => (IsCurrentWeek ? '本周' : `${WeekNumber}周`);
const windowOf = ({ StartDate, EndDate }: MonthPeriod) =>
  `${formatDate(StartDate, 'MM-dd')}~${formatDate(EndDate, 'MM-dd')}`;

/** The reports of one month: one's own, or how many of the staff have reported. */
export class WeeklyHomePage extends ModelPage<WeeklyHomeState> {
  static override namespace = weeklyHome.namespace;
  static ownState = [];
  override needs = ['isMerchantsStaff', 'weeklyType'] as const;

  override componentDidMount(): void {
    void this.dispatch(weeklyHome.getWeeklyConfig());
    // The month is opened in the callback because openMonth reads the role from the state. Opened
    // sooner, the request would lack IsMerchantsManager and ask for the wrong kind of data.
    void this.dispatch(
      weeklyHome.IsMerchantsStaff(undefined, { callback: () => this.openMonth(new Date()) }),
    );
  }

  /**
   * Reports may have changed in the meantime, so the same month is requested again; it is still in
   * the state.
   */
  protected override onReturn(): void {
    this.openMonth(this.month);
  }

  /**
   * Today stands in until openMonth has stored a date.
   */
  private get month(): Date {
    return this.getState('pick_date') ?? new Date();
  }

  /**
   * The date is stored before the request, so the month bar moves on without waiting for the
   * answer. For March 2026 the request carries "03" and "2026". The manager's flag is left out
   * altogether, not sent as false, for everybody else.
   */
  private openMonth(pick_date: Date): void {
    this.inputData({ pick_date });
    void this.dispatch(
      weeklyHome.getWeeklyHomeData({
        MonthT: formatDate(pick_date, 'MM'),
        YearT: formatDate(pick_date, 'yyyy'),
        ...(this.getState('isMerchantsStaff') && { IsMerchantsManager: true }),
      }),
    );
  }

  override renderHeaderContent(): ReactNode {
    if (!this.hasLoaded) return null;
    const whose = this.getState('isMerchantsStaff') ? '部门' : '我的';
    return `${whose}${weeklyTypeText(this.getState('weeklyType'))}报`;
  }

  override renderHeadBody(): ReactNode {
    if (!this.hasLoaded) return null;
    const { month } = this;
    // Starts from the first of the month: keeping the 31st of March would turn February into a
    // date in March again. A month out of range carries over into the year, so month -1 of 2026 is
    // December 2025.
    const turn = (months: number) => () =>
      this.openMonth(new Date(month.getFullYear(), month.getMonth() + months, 1));
    return (
      <div className="month-bar">
        <button type="button" className="icon" aria-label="上个月" onClick={turn(-1)}>
          <Icon svg={chevronLeft} />
        </button>
        <DatePicker mode="month" title="选择月份" value={month} onConfirm={date => this.openMonth(date)}>
          <button type="button">{formatDate(month, 'yyyy年MM月')}</button>
        </DatePicker>
        <button type="button" className="icon" aria-label="下个月" onClick={turn(1)}>
          <Icon svg={chevronRight} />
        </button>
      </div>
    );
  }

  /**
   * An arrow function, as it is handed to map without its object and still needs this; the same
   * holds for the two renderers below.
   */
  private renderCounts = (period: MonthPeriod): ReactNode => {
    const { StartDate, WeekNumber, CustomWeek } = period;
    // WeeklyManagePage reads these two parameters by the same names.
    const open = () => this.goTo(`weeklyDetail?StartDate=${formatDate(StartDate)}&WeekNumber=${WeekNumber}`);
    // The week is looked up by its number, since the period may bring along others. Without a
    // match both figures are 0.
    const week = CustomWeek?.WeekData?.find(each => each.WeekNumber === WeekNumber);
    return (
      <section key={StartDate} className="card">
        <h2 className="title">
          <span>
            {nameOf(period)} <span className="soft">{windowOf(period)}</span>
          </span>
          <Tap className="link" onClick={open}>
            查看
          </Tap>
        </h2>
        <Figures
          figures={[
            { label: '已提交', value: week?.SubmitProjectWeeklyList?.length ?? 0, onTap: open },
            { label: '未提交', value: week?.UnSubmitProjectWeeklyList?.length ?? 0 },
          ]}
        />
      </section>
    );
  };

  private renderOwn = (period: MonthPeriod): ReactNode => {
    const { StartDate, WeekNumber, SubmitStatus } = period;
    const { label, action, className } = looks[SubmitStatus] ?? other;
    const day = formatDate(StartDate);
    return (
      <LinkRow
        key={StartDate}
        extra={action}
        onTap={() => this.goTo(`writeweekly?defaultDate=${day}&defaultWeekNumber=${WeekNumber}`)}
      >
        <span className={`state-style ${className}`}>{label}</span> {nameOf(period)}
        <span className="soft period">（{windowOf(period)}）</span>
      </LinkRow>
    );
  };

  private renderMonth = ({ MonthData }: MonthWeekData): ReactNode => {
    // Covers a month without a list as well as one with an empty list.
    if (!MonthData?.length) return <NoData />;
    if (this.getState('isMerchantsStaff')) return MonthData.map(this.renderCounts);
    return <section className="adm-list">{MonthData.map(this.renderOwn)}</section>;
  };

  override renderBody(): ReactNode {
    // The fallback after ?? appears when renderPart yields null or undefined; before the role and
    // the kind of report are known, nothing is drawn.
    return this.hasLoaded && (this.renderPart('MonthWeekData', this.renderMonth) ?? <NoData />);
  }
}

export const Page = connectPage(WeeklyHomePage);
