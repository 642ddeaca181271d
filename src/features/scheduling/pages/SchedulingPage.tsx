/*
 * Shows the shifts of one employee on a calendar, with a card for the selected day that leads to
 * the page for changing it. Mounting starts initPage, which resets the month to the current one
 * and loads shifts and employees. Choosing an employee or turning the page goes through showMonth,
 * which asks for records; tapping a day merely moves selectDate.
 */
import type { ReactNode } from 'react';
import type { CalendarCell, CalendarDay } from '@/components/calendar/boards';
import { SwipeCalendar } from '@/components/calendar/SwipeCalendar';
import { HeaderPicker } from '@/components/HeaderPicker';
import { Picker } from '@/components/Picker';
import { connectPage } from '@/framework/connectPage';
import { formatDate } from '@/framework/utils/dates';
import { joinNonEmpty } from '@/framework/utils/texts';
import { ModelPage } from '@/shared/pages/ModelPage';
import { dayText } from '../calendarEntries';
import { classRecordOf, type SchedulingState, scheduling } from '../models/scheduling';
import './SchedulingPage.css';

/**
 * The calendar counts months from 0, as Date does: { year: 2026, month: 11, day: 24 } gives
 * "2026-12-24".
 */
const dateOf = ({ year, month, day }: CalendarDay): string => formatDate(new Date(year, month, day));

/** The shifts of an employee, month by month. */
export class SchedulingPage extends ModelPage<SchedulingState> {
  static override namespace = scheduling.namespace;
  static ownState = [];
  override headerContent = '排班管理';
  override bodyClass = 'container-no-white';
  override needs = ['accounts'] as const;

  override componentDidMount(): void {
    // Opened by its address, a change would be one of the first employee's day, and not of the one that was chosen.
    if (this.props.location?.pathname.endsWith('/adjust')) this.jump('.');
    void this.dispatch(scheduling.initPage());
  }

  /**
   * Needs no request, since the records on hand also cover the neighbouring days on the board.
   */
  private select = (day: CalendarCell): void => this.inputData({ selectDate: dateOf(day) });

  private turn = (selected: CalendarDay): void => {
    const { year, month } = selected;
    // The model counts months from 1, hence the + 1, while dateOf takes the calendar's own count.
    // The selected day moves along, or the card would look for a day of the month before.
    void this.dispatch(scheduling.showMonth({ year, month: month + 1, selectDate: dateOf(selected) }));
  };

  override renderHeadBody(): ReactNode {
    const accounts = this.getState('accounts') ?? [];
    const UserID = this.getState('UserID');
    // Passes the UserID alone, so the month and the day stay as they are when the employee
    // changes.
    return (
      <Picker
        title="选择员工"
        options={accounts}
        value={UserID}
        onConfirm={value => void this.dispatch(scheduling.showMonth({ UserID: value }))}
      >
        <HeaderPicker>{accounts.find(({ value }) => value === UserID)?.label ?? '选择员工'}</HeaderPicker>
      </Picker>
    );
  }

  private renderDay(): ReactNode {
    const record = classRecordOf({
      records: this.getState('records'),
      selectDate: this.getState('selectDate'),
    });
    // A day without a record or without a shift gets no card, and so no way to the change page.
    if (!record?.ClassName) return null;
    // These names are of the shift itself and may be missing although the record has a ClassName.
    // The card then shows the record's name without times, as it also does for ClassID 0, the day
    // off.
    const { ClassName, OnWorkTime, OffWorkTime } = record.ClassSet ?? {};
    return (
      <section className="card shift-day">
        <div className="lines">
          <p className="soft">{dayText(record.DutyDate)}</p>
          <strong>
            {record.ClassID && ClassName
              ? joinNonEmpty([ClassName, joinNonEmpty([OnWorkTime, OffWorkTime], ' - ')], '\u2003')
              : record.ClassName}
          </strong>
        </div>
        <button type="button" className="link" onClick={() => this.goTo('adjust')}>
          调班
        </button>
      </section>
    );
  }

  override renderBody(): ReactNode {
    // The calendar stands outside renderPart, so it can still be turned while the records are
    // loading or have failed.
    return (
      <>
        <SwipeCalendar
          className="scheduling-calendar"
          schedule={this.getState('records') ?? []}
          onCellClick={this.select}
          onPageChange={this.turn}
        />
        {this.getState('UserID') ? this.renderPart('records', () => this.renderDay()) : null}
      </>
    );
  }
}

export const Page = connectPage(SchedulingPage);
