/*
 * Shows the calendars with fixed data on two pages. One has a calendar of work shifts and prints
 * below it the day and the shift that its callbacks report, which is all that the page keeps in
 * its state. The other has a draggable calendar and two week calendars with other settings. The
 * shifts and marks are built once, when the module loads, so each render passes the same entries.
 */
import type { CalendarCell, CalendarDay } from '@/components/calendar/boards';
import { DragCalendar } from '@/components/calendar/DragCalendar';
import { SwipeCalendar } from '@/components/calendar/SwipeCalendar';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { dateAfter } from '@/framework/utils/dateSteps';

/**
 * The cycle that listShifts repeats. The early shift stands in it twice, so it takes two of every
 * five days.
 */
const shifts = [
  { ClassName: '早班', ClassID: 11, ClassSet: { Color: '#cfe3ff' } },
  { ClassName: '早班', ClassID: 11, ClassSet: { Color: '#cfe3ff' } },
  { ClassName: '中班', ClassID: 12, ClassSet: { Color: '#ffe2a8' } },
  { ClassName: '夜班', ClassID: 13, ClassSet: { Color: '#3c4a7d' } },
  { ClassName: '休息', ClassID: 0, ClassSet: { Color: '#f4f5f7' } },
];

/** Two months of shifts around a day. */
const listShifts = (date: string) =>
  Array.from({ length: 61 }, (_, index) => ({
    date: dateAfter(date, index - 30),
    schedule: shifts[index % shifts.length],
  }));
/**
 * Covers 61 days, from 2026-02-13 (index 0) to 2026-04-14 (index 60). The middle day, 15 March,
 * has index 30, and 30 % 5 is 0, so it gets the early shift; 17 March has index 32 and gets the
 * middle shift.
 */
const duties = listShifts('2026-03-15');
/**
 * Dots 1 to 4 fall on 2 to 5 March: dot 1 gives 2026-03-02. The zero before the day is fixed text,
 * so this works for days of one digit only.
 */
const marks = [1, 2, 3, 4].map(dot => ({ date: `2026-03-0${dot + 1}`, schedule: [{ dot }] }));

/**
 * The month counts from 0, hence the 1 added: month 2 and day 5 give 2026-3-5. Nothing is padded,
 * unlike the dates in the schedules, so the result is for display and not for comparing with them.
 */
const describe = ({ year, month, day }: CalendarDay) => `${year}-${month + 1}-${day}`;

/** Shifts over a long page, so that the calendar can be swiped both ways. */
class ShiftsPage extends PageBase<object, {}, { selected?: string; duty?: string }> {
  override headerContent = '排班管理';
  override showloading = false;

  /**
   * The shift's name comes from the schedule of the clicked cell. A cell without one gives
   * undefined, which clears the name shown before.
   */
  override renderBody() {
    const { selected, duty } = this.state;
    return (
      <>
        <SwipeCalendar
          className="scheduling-calendar"
          defaultDate="2026-03-15"
          schedule={duties}
          onPageChange={day => this.setState({ selected: describe(day) })}
          onCellClick={(cell: CalendarCell) =>
            this.setState({ duty: (cell.data?.schedule as { ClassName?: string } | undefined)?.ClassName })
          }
        />
        <section className="card" style={{ height: 900 }}>
          <p className="selected-day">{selected}</p>
          <p className="selected-duty">{duty}</p>
        </section>
      </>
    );
  }
}

class OthersPage extends PageBase {
  override headerContent = '日历';
  override showloading = false;

  /**
   * Both week calendars start at the turn of a year: 2 January 2021 is a Saturday, so its week
   * begins in 2020, and the week of 31 December 2099 runs on into 2100.
   */
  override renderBody() {
    return (
      <>
        <DragCalendar
          defaultDate="2026-03-15"
          firstDayOfWeek={1}
          schedule={[...marks, { date: '2026-03-10', title: '休' }]}
        />
        <section className="card">
          <SwipeCalendar type="week" defaultDate="2021-01-02" firstDayOfWeek={1} locale="en" touch={false} />
        </section>
        <section className="card">
          <SwipeCalendar type="week" defaultDate="2099-12-31" toolbar={false} />
        </section>
      </>
    );
  }
}

export default {
  title: '日历',
  pages: { 排班月历: '/shifts', 其他形式: '/others' },
  routes: ({ path }: Match) => (
    <>
      <PageRoute path={`${path}/shifts`} component={ShiftsPage} />
      <PageRoute path={`${path}/others`} component={OthersPage} />
    </>
  ),
};
