/*
 * Drives one form page for a periodic report: on mounting it loads the reporting rhythm and the
 * list of periods, then opens the period that the address names. The open period in the state
 * steers what follows: its data are requested with a query built from it, the body waits for them,
 * and sending uses the same query to look for a report that may have arrived. Switching period
 * goes through the picker and asks first when typed text differs from the loaded text. A second
 * tab shows the project tracks of the period, grouped by day.
 */
import type { ReactNode } from 'react';
import { projectStatusText } from '@/api/projects/records';
import { type ReportWeek, type TrackDay, WeeklyTab } from '@/api/projects/weeklyRecords';
import type { PeriodQuery } from '@/api/projects/weeklyServices';
import { confirmDialog } from '@/components/asking';
import { Foot } from '@/components/Foot';
import { HeaderPicker } from '@/components/HeaderPicker';
import { Picker } from '@/components/Picker';
import { Tabs } from '@/components/Tabs';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { formatDate } from '@/framework/utils/dates';
import { Validators } from '@/framework/validators';
import { FormPage } from '@/shared/pages/FormPage';
import type { FormEntry } from '@/shared/pages/formFields';
import { weeklyTypeText } from '@/shared/weeks';
import { type WeeklyAddState, weeklyAdd } from '../models/WeeklyAdd';
import { optionsOf, periodOf } from '../periods';
import './WeeklyWritePage.css';

const tabs = [
  { key: WeeklyTab.Write, title: '内容登记' },
  { key: WeeklyTab.TrackList, title: '本周跟踪记录' },
];

const required = [Validators.required];

type ProjectTrack = NonNullable<TrackDay['ProjectTrackList']>[number];

/**
 * Puts one track into a sentence. Statuses 1 and 2 give the wording of a change from one to the
 * other; 2 and 2, or a missing second status, give the wording of a current status, which names
 * the first one.
 */
function textOf({
  BeforProjectStatus: before,
  AfterProjectStatus: after,
  Content = '',
}: ProjectTrack): string {
  // A status without a text becomes an empty string, so the brackets never show "undefined".
  const [from, to] = [before, after].map(status => projectStatusText(status) ?? '');
  const isMove = before !== undefined && after !== undefined && before !== after;
  const status = isMove ? `项目状态由【${from}】转化为【${to}】` : `当前项目状态【${from}】`;
  // The default in the parameter list catches a missing `Content` but not null, which is why null
  // is caught here.
  return `跟踪记录：${status}，并添加新的跟踪记录【${Content ?? ''}】`;
}

/** Writes the report of one period, beside what was done about projects in it. That of a colleague can only be read. */
export class WeeklyWritePage extends FormPage<WeeklyAddState> {
  static override namespace = weeklyAdd.namespace;
  /**
   * Both keys are filled by the two loads that `componentDidMount` starts.
   */
  override needs = ['weeklyType', 'getCurrentDate'] as const;
  override inModel = true;
  /**
   * An empty ID becomes undefined here, so that the query leaves the key out and the page counts
   * as one's own report.
   */
  private readonly weeklyID = this.getSearchParam('ID') || undefined;
  private readonly date = this.getSearchParam('defaultDate');

  override componentDidMount(): void {
    void this.dispatch(weeklyAdd.getWeeklyConfig());
    // The number matters only when `defaultDate` is a bare year such as 2030; for a full date
    // `periodOf` ignores it, so a missing number does no harm there.
    const number = Number(this.getSearchParam('defaultWeekNumber'));
    // The period can be picked only from the loaded list, so this is handed to the load as its
    // callback instead of being run right after it.
    const open = (periods: ReportWeek[]) => this.openPeriod(periodOf(periods, this.date, number));
    void this.dispatch(weeklyAdd.getCurrentDate(this.date, { callback: open }));
  }

  private openPeriod(period?: ReportWeek): void {
    // The period is set even when none was found: undefined makes the body ask for a choice, and
    // no request goes out.
    this.inputData({ period });
    if (period) void this.dispatch(weeklyAdd.getChoseWeeklyHomeData(this.queryFor(period)));
  }

  private queryFor({ Month, Year, WeekNumber, StartDate, EndDate }: ReportWeek): PeriodQuery {
    // The month is padded to two digits, 3 becoming "03", and the dates are brought into the form
    // of `formatDate`. Spreading an undefined `weeklyID` adds nothing, so `ID` is present only for
    // a report opened by its ID.
    return {
      MonthT: String(Month).padStart(2, '0'),
      YearT: Year,
      WeekNumber,
      StartDate: formatDate(StartDate),
      EndDate: formatDate(EndDate),
      ...(this.weeklyID && { ID: this.weeklyID }),
    };
  }

  /**
   * Compares the fields with the loaded summaries. Undefined, null and empty text all count as '',
   * so an untouched empty report is not taken for unsaved work.
   */
  private get hasUnsaved(): boolean {
    const { CurrentWeekSummary, NextWeekSummary } = this.getState('ChoseWeekData')?.ProjectWeekly ?? {};
    return (
      (this.getState('thisweek') || '') !== (CurrentWeekSummary || '') ||
      (this.getState('nextweek') || '') !== (NextWeekSummary || '')
    );
  }

  /** Opens a period: what it has takes the place of what was written about the last one. */
  private async choosePeriod(number?: number): Promise<void> {
    const period = this.getState('getCurrentDate')?.find(({ WeekNumber }) => WeekNumber === number);
    // Compares objects, not numbers: the open period came from this same list, so choosing it
    // again neither asks nor loads, and typed text stays.
    if (period === this.getState('period')) return;
    // The question comes before `openPeriod`; refusing it leaves both the period and the texts as
    // they are.
    if (this.hasUnsaved && !(await confirmDialog({ text: '尚未暂存的内容将丢失，确认切换周次?' }))) return;
    this.openPeriod(period);
  }

  private get term(): string {
    return weeklyTypeText(this.getState('weeklyType'));
  }

  /**
   * A report opened by its ID is closed for writing whatever the state says; otherwise a truthy
   * `isEdit` closes it.
   */
  private get isReadOnly(): boolean {
    return !!this.weeklyID || !!this.getState('isEdit');
  }

  override renderHeaderContent(): ReactNode {
    return this.hasLoaded && `${this.term}报登记`;
  }

  override renderHeadBody(): ReactNode {
    if (!this.hasLoaded) return null;
    const periods = this.getState('getCurrentDate') ?? [];
    const period = this.getState('period');
    // A report opened by its ID stays at its period, so it gets no picker, and neither does an
    // empty list. The tabs are there in each case.
    return (
      <>
        {!this.weeklyID && periods.length > 0 && (
          <Picker
            title="选择周次"
            options={optionsOf(periods)}
            value={period?.WeekNumber}
            onConfirm={number => void this.choosePeriod(number)}
          >
            <HeaderPicker>{period ? `${period.Year}年第${period.WeekNumber}周` : '请选择'}</HeaderPicker>
          </Picker>
        )}
        <Tabs tabs={tabs} open={this.tab} onOpen={tab => this.inputData({ tab })} />
      </>
    );
  }

  private get tab(): string {
    return this.getState('tab') ?? WeeklyTab.Write;
  }

  /**
   * The two fields with an `attr` are the ones `hasUnsaved` and `deliver` read back from the
   * state. The middle one is for reading only: it brings its own value and stays closed even while
   * the others can be edited.
   */
  override getFields(): readonly FormEntry<keyof WeeklyAddState>[] {
    const { term, isReadOnly: readonly } = this;
    return [
      {
        type: 'textarea',
        title: `本${term}工作总结`,
        attr: 'thisweek',
        rows: 4,
        checks: required,
        placeholder: `写一写本${term}您完成的一些值得骄傲的成果、需要帮助或者有疑问的事情`,
        extra: <span className="soft">{this.getState('ChoseWeekData')?.ProjectWeekly.Operator}</span>,
        readonly,
      },
      {
        type: 'textarea',
        title: `本${term}工作计划`,
        value: this.getState('lastweek') || '暂无',
        readonly: true,
        isGray: true,
      },
      {
        type: 'textarea',
        title: `下${term}工作计划`,
        name: `下${term}计划`,
        attr: 'nextweek',
        rows: 4,
        checks: required,
        placeholder: `写一写下${term}的工作安排，让你的工作井井有条、领导一目了然`,
        readonly,
      },
    ];
  }

  /**
   * An arrow property, so `map` can take it without binding. Month and day are enough as a key as
   * long as the days span less than a year; a day without a track list gets an empty card.
   */
  private renderDay = ({ DayName, Year, Month, Day, ProjectTrackList }: TrackDay): ReactNode => (
    <section key={`${Month}-${Day}`}>
      <h2 className="day-title">
        {DayName} ({Year}-{Month}-{Day})
      </h2>
      <div className="card">
        {ProjectTrackList?.map((track, index) => (
          <div key={index} className="day-track">
            <strong>{track.ProjectName || '暂无'}</strong>
            <p className="soft">
              [ {track.Tracker} - {formatDate(track.InputTime, 'hh:mm')}
              {track.TrackMethod && ` - ${track.TrackMethod}`} ]
            </p>
            <p>{textOf(track)}</p>
          </div>
        ))}
      </div>
    </section>
  );

  override renderBody(): ReactNode {
    if (!this.hasLoaded) return null;
    if (!this.getState('period')) return <NoData text="请选择周次" />;
    // The tab is looked at inside the callback, so both the form and the tracks wait for the data
    // of the period.
    return this.renderPart('ChoseWeekData', () => {
      if (this.tab === WeeklyTab.Write) return super.renderBody();
      const days = this.getState('TrackList') ?? [];
      return days.length ? days.map(this.renderDay) : <NoData text="本周无跟踪记录" />;
    });
  }

  /**
   * Shared by saving and submitting. The period is remembered as the sending starts, because the
   * user may open another one before the answer is in; `isShown` compares against that object.
   */
  private deliver(action: ReturnType<typeof weeklyAdd.addWeeklyData>, question: string, done: string) {
    const period = this.getState('period')!;
    // When another period has been opened since, it was loaded with what has come in: nothing is left to find.
    const isShown = () => this.getState('period') === period;
    const find = async () =>
      isShown() ? this.dispatch(weeklyAdd.findSubmitted(this.queryFor(period))) : undefined;
    return this.send(action, {
      title: '提交',
      question,
      ok: '确认',
      creates: true,
      find,
      content: [this.getState('thisweek'), this.getState('nextweek')],
      done,
    });
  }

  /**
   * Checks the fields itself before it sends, unlike `submit`, which the footer reaches through
   * `beforeSubmit`.
   */
  private save = (): void => {
    const { term } = this;
    if (this.check())
      void this.deliver(weeklyAdd.scratchWeeklyData(), `确认暂存${term}报?`, `${term}报暂存成功`);
  };

  override submit(): unknown {
    const { term } = this;
    const question = `提交后将无法修改${term}报，确定要提交${term}报?`;
    return this.deliver(weeklyAdd.addWeeklyData(), question, `${term}报提交成功`);
  }

  /** Nothing can be saved before the report of the period on show is there. */
  override renderFooter(): ReactNode {
    if (!this.getState('ChoseWeekData') || this.isReadOnly) return null;
    return (
      <Foot
        buttons={[
          { text: '暂存', onTap: this.save },
          { text: '提交', onTap: this.beforeSubmit, primary: true },
        ]}
      />
    );
  }
}

export const Page = connectPage(WeeklyWritePage);
