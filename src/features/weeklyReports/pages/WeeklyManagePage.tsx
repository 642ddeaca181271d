/*
 * Shows for one period who has reported and who hasn't, and sends a reminder to those who are
 * ticked. Opening the page loads the periods, picks the one the address asks for and then requests
 * its two lists; openPeriod is the one way to a period, also for the week picker and a return.
 * Ticks are kept in the state as whole persons and are matched against the latest list before use,
 * so nobody who has reported in the meantime is reminded.
 */
import type { ReactNode } from 'react';
import type { Reporter, ReportWeek } from '@/api/projects/weeklyRecords';
import { CachedImage } from '@/components/CachedImage';
import { ChoiceRow } from '@/components/ChoiceRow';
import { Figures } from '@/components/Figures';
import { ReadOnlyRow } from '@/components/FormRow';
import { Letter } from '@/components/Letter';
import { PersonRow } from '@/components/PersonRow';
import { Picker } from '@/components/Picker';
import { PickerLabel } from '@/components/PickerLabel';
import { Tap } from '@/components/Tap';
import { connectPage } from '@/framework/connectPage';
import { NoData } from '@/framework/frame/NoData';
import { toast } from '@/framework/toast';
import { formatDate } from '@/framework/utils/dates';
import { ModelPage } from '@/shared/pages/ModelPage';
import { weeklyTypeText } from '@/shared/weeks';
import { type WeeklyState, weekly } from '../models/weekly';
import { periodOf } from '../periods';

/** Whoever hasn't reported may have the ID 0, as all the others, and the name of a colleague. */
const keyOf = (person: Reporter): string => JSON.stringify(person);

/**
 * The text "default" in place of an address counts as no picture, just like a missing one, and
 * gives way to a letter made from the name.
 */
const pictureOf = ({ Operator, AvatorSrc }: Reporter): ReactNode =>
  AvatorSrc && AvatorSrc !== 'default' ? (
    <CachedImage className="letter" src={AvatorSrc} />
  ) : (
    <Letter name={Operator} />
  );

/** Who of the staff has reported for one period; the others can be reminded. */
export class WeeklyManagePage extends ModelPage<WeeklyState> {
  static override namespace = weekly.namespace;
  static ownState = [];
  override needs = ['weeklyType', 'getCurrentDate'] as const;
  private readonly startDate = this.getSearchParam('StartDate');
  /**
   * 0 when the address names no week or something that isn't a number; the week picker is then
   * left out.
   */
  private readonly number = Number(this.getSearchParam('WeekNumber')) || 0;

  override componentDidMount(): void {
    void this.dispatch(weekly.getWeeklyConfig());
    // The period can be chosen only after the list of periods has come, hence the callback.
    const open = (periods: ReportWeek[]) => this.openPeriod(periodOf(periods, this.startDate, this.number));
    void this.dispatch(weekly.getCurrentDate(this.startDate, { callback: open }));
  }

  /**
   * Hands the ticks over again, since openPeriod overwrites them and would clear them otherwise.
   * They are filtered once more when the new list is there.
   */
  protected override onReturn(): void {
    this.openPeriod(this.getState('period'), this.reminded);
  }

  /**
   * Whoever leaves out the second argument clears the ticks, as the week picker does: they belong
   * to the period before. Without a period nothing is requested, and the page shows that there is
   * no data.
   */
  private openPeriod(period?: ReportWeek, remindUserIds?: readonly Reporter[]): void {
    this.inputData({ period, remindUserIds });
    if (period)
      void this.dispatch(
        weekly.getWeeklyData({ StartDate: formatDate(period.StartDate), YearT: period.Year }),
      );
  }

  private get term(): string {
    return weeklyTypeText(this.getState('weeklyType'));
  }

  override renderHeaderContent(): ReactNode {
    return this.hasLoaded && `${this.term}报管理`;
  }

  /**
   * The total of people is the sum of the two counts, so it follows from the same answer as the
   * lists.
   */
  private renderOverview(period: ReportWeek, done: number, open: number): ReactNode {
    const periods = this.getState('getCurrentDate') ?? [];
    return (
      <section className="card">
        <h2 className="title">
          {this.term}报概述
          {this.number > 0 && (
            <Picker
              title="选择周次"
              options={periods.map(each => ({ label: `第${each.WeekNumber}周`, value: each.WeekNumber }))}
              value={period.WeekNumber}
              onConfirm={number => this.openPeriod(periods.find(({ WeekNumber }) => WeekNumber === number))}
            >
              <PickerLabel className="link soft">第{period.WeekNumber}周</PickerLabel>
            </Picker>
          )}
        </h2>
        <Figures
          figures={[
            { label: '已提交', value: done },
            { label: '未提交', value: open },
          ]}
        />
        <ReadOnlyRow label="日期">
          <span className="phrase">{formatDate(period.StartDate)}</span> -{' '}
          <span className="phrase">{formatDate(period.EndDate)}</span>
        </ReadOnlyRow>
        <ReadOnlyRow label="人数">{done + open}人</ReadOnlyRow>
      </section>
    );
  }

  private openReport(period: ReportWeek, { ID }: Reporter): void {
    // Nobody waits for this: the report opens even if it can't be marked as read, and the empty
    // catch keeps the failure from becoming an unhandled rejection.
    void this.dispatch(weekly.readWeekly(ID)).catch(() => {});
    this.goTo(`writeweekly?defaultDate=${period.Year}&defaultWeekNumber=${period.WeekNumber}&ID=${ID}`);
  }

  /** Who is ticked, unless he has reported by now. */
  private get reminded(): readonly Reporter[] {
    const ticked = this.getState('remindUserIds') ?? [];
    const open = this.getState('UnSubmitDeptUser') ?? [];
    // A reload brings new objects, so comparing them with === would lose each tick. The keys
    // compare the whole content instead, which also means that a person whose data changed in any
    // field is no longer ticked. The result holds the persons of the latest list, in its order.
    return open.filter(person => ticked.some(other => keyOf(other) === keyOf(person)));
  }

  /**
   * Adds or removes a tick. With A and B ticked, marking B leaves A, one less than before, so A
   * alone is stored; marking C leaves both, the length is unchanged, and C is added. As it starts
   * from reminded, ticks that have lapsed are dropped from the state on this occasion.
   */
  private mark(person: Reporter): void {
    const others = this.reminded.filter(other => keyOf(other) !== keyOf(person));
    const isNew = others.length === this.reminded.length;
    this.inputData({ remindUserIds: isNew ? [...others, person] : others });
  }

  private remind(period: ReportWeek): unknown {
    // Taken once, so the list that is checked for being empty is the very one that is sent.
    const { reminded } = this;
    if (!reminded.length) {
      toast.info('请选择需要提醒的人', 2);
      return undefined;
    }
    return this.send(
      weekly.weeklyHomeRemind({
        YearT: period.Year,
        WeekNumber: period.WeekNumber,
        UnSubmitProjectWeeklyList: reminded,
        StartDate: formatDate(period.StartDate),
        endDate: formatDate(period.EndDate),
      }),
      {
        creates: true,
        done: `已提示用户尽快提交${this.term}报!`,
        leave: false,
        // Clears the ticks, so a second tap asks for people again and doesn't remind the same ones
        // twice.
        after: () => this.inputData({ remindUserIds: undefined }),
        // No record tells of it, and whom it was meant for stays ticked.
        failed: () => {},
      },
    );
  }

  private renderPeriod(period: ReportWeek): ReactNode {
    return this.renderPart('SubmitedDeptUser', done => {
      // Filled by the same request as the part that is being rendered, so it needs no waiting of
      // its own.
      const open = this.getState('UnSubmitDeptUser') ?? [];
      return (
        <>
          {this.renderOverview(period, done.length, open.length)}
          {done.length > 0 && (
            <section className="adm-list">
              <h2 className="adm-list-header title">已提交（{done.length}）</h2>
              {done.map(person => (
                <PersonRow
                  key={person.ID}
                  name={person.Operator}
                  mark={pictureOf(person)}
                  onTap={() => this.openReport(period, person)}
                />
              ))}
            </section>
          )}
          {open.length > 0 && (
            <section className="adm-list">
              <h2 className="adm-list-header title">
                未提交（{open.length}）
                <Tap className="link" onClick={() => void this.remind(period)}>
                  我要提醒
                </Tap>
              </h2>
              {open.map(person => (
                <ChoiceRow
                  key={keyOf(person)}
                  type="checkbox"
                  isChosen={this.reminded.some(other => keyOf(other) === keyOf(person))}
                  onChoose={() => this.mark(person)}
                  mark={pictureOf(person)}
                >
                  {person.Operator}
                </ChoiceRow>
              ))}
            </section>
          )}
        </>
      );
    });
  }

  override renderBody(): ReactNode {
    if (!this.hasLoaded) return null;
    // Missing before the periods have come, and also when none of them fits the address.
    const period = this.getState('period');
    return period ? this.renderPeriod(period) : <NoData />;
  }
}

export const Page = connectPage(WeeklyManagePage);
