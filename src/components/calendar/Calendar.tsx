/*
 * Holds the state of a calendar that is paged by month or week, and leaves the look of its days to
 * subclasses. The date in the state anchors page 0 and the index counts pages from there. Arrows,
 * swipes reported by Pager and taps on grey days change the index, and renderPage draws the pages
 * that Pager asks for. A change of view moves the anchor to the selected day and starts again at
 * page 0. A map shared by the kinds of calendar lets the static setDate reach a mounted one.
 */
import { type CSSProperties, createRef, type HTMLAttributes, type ReactNode } from 'react';
import { classnames } from '@/framework/utils/classnames';
import { stepDate } from '@/framework/utils/dateSteps';
import { type DateValue, parseDate } from '@/framework/utils/dates';
import { WidgetBase } from '@/framework/WidgetBase';
import { BoardTable } from './BoardTable';
import {
  type CalendarCell,
  type CalendarDay,
  type CalendarType,
  dateToValid,
  getComposeDaysOfBoard,
  getComputedDataOfBoard,
  getDataOfBoard,
  getDataOfHeader,
  getDaysOfPerMonth,
  getWeekRowOfBoard,
  isSameDay,
  isYearCovered,
  type ScheduleEntry,
  toDate,
  toDay,
  turnWeekNumToChar,
} from './boards';
import { CalendarToolbar } from './CalendarToolbar';
import { Pager } from './Pager';
import './Calendar.css';

interface Settings {
  /** The view; the user can choose the other one. */
  type: CalendarType;
  /** The weekday of the first column, 0 for Sunday. */
  firstDayOfWeek: number;
  schedule: ScheduleEntry[];
  width: number | string;
  locale: 'zh-cn' | 'en';
  toolbar: boolean;
  /** Whether swiping turns the pages. */
  touch: boolean;
}

export interface CalendarProps extends Settings {
  defaultDate?: DateValue;
  onCellClick?: (cell: CalendarCell) => void;
  /** Told which day is selected once another month or week has come up. */
  onPageChange?: (selected: CalendarDay) => void;
  className?: string;
}

interface CalendarState {
  type: CalendarType;
  /** Page 0 shows this date; the others are whole months or weeks away from it. */
  date: Date;
  selectDate: CalendarDay;
  /**
   * Negative for pages before the date.
   */
  index: number;
  dropdownlist: boolean;
  animate: boolean;
  hasError: boolean;
  /**
   * The type property as last taken over; the view in use differs from it once the user has chosen
   * the other one.
   */
  prevProps: Pick<Settings, 'type'>;
}

const toolbarHeight = 44;

/**
 * Steps from the anchor and not from the page before, so a short month does not shorten the later
 * ones: from 31 January 2024, page 1 is 29 February and page 2 is 31 March.
 */
const getDateOfPage = ({ date, type }: CalendarState, index: number): Date => stepDate(date, index, type);

const turnTo = (state: CalendarState, index: number) => ({
  index,
  selectDate: toDay(getDateOfPage(state, index)),
});

/** The other view opens where the selected day is. */
const switchTo = (type: CalendarType, { selectDate }: CalendarState) => ({
  type,
  date: toDate(selectDate),
  index: 0,
});

/** The calendar mounted last, of each kind. */
const mounted = new Map<unknown, Calendar>();

/** A month or a week, turned by swiping or with the arrows. Each kind of calendar draws its days in its own way. */
export abstract class Calendar extends WidgetBase<CalendarProps, CalendarState> {
  static defaultProps: Settings = {
    type: 'month',
    firstDayOfWeek: 0,
    schedule: [],
    width: '100%',
    locale: 'zh-cn',
    toolbar: true,
    touch: true,
  };

  static turnWeekNumToChar = turnWeekNumToChar;
  static getDaysOfPerMonth = getDaysOfPerMonth;
  static getDataOfHeader = getDataOfHeader;
  static getComposeDaysOfBoard = getComposeDaysOfBoard;
  static getDataOfBoard = getDataOfBoard;
  static getWeekRowOfBoard = getWeekRowOfBoard;
  static getComputedDataOfBoard = getComputedDataOfBoard;
  static dateToValid = dateToValid;

  /**
   * The class it is called on picks the calendar; with none mounted nothing happens. The date
   * becomes both page 0 and the selected day, while the index says which page comes up: 6 May 2031
   * with index 1 shows June in the month view, with 6 May still selected.
   */
  static setDate(date: DateValue, index: number): void {
    // biome-ignore lint/complexity/noThisInStatic: each kind has a calendar of its own that was mounted last
    mounted.get(this)?.setState({ selectDate: toDay(date), date: parseDate(date, new Date()), index });
  }

  /**
   * Nothing sets the flag back, so the message stays until the calendar is mounted anew.
   */
  static getDerivedStateFromError = () => ({ hasError: true });

  /**
   * React calls this before every render, also after setState. Comparing with prevProps and not
   * with state.type lets a view chosen by the user outlive a render with the same property.
   */
  static getDerivedStateFromProps({ type }: CalendarProps, state: CalendarState) {
    return type === state.prevProps.type ? null : { ...switchTo(type, state), prevProps: { type } };
  }

  /** The height of the whole calendar in each view. */
  protected abstract heights: Record<CalendarType, number>;
  protected abstract getBlockClass(): string | undefined;
  /**
   * Handed to BoardTable as a bare function, like getMarkClass, so an implementation must not
   * count on "this" being the calendar.
   */
  protected abstract renderDay(cell: CalendarCell): ReactNode;
  protected getMarkClass?(cell: CalendarCell): string | undefined;
  /**
   * Spread onto the outer element before className, style and ref, which therefore win over it.
   */
  protected blockProps?: HTMLAttributes<HTMLElement>;
  protected block = createRef<HTMLDivElement>();
  private pageFrame = 0;
  private noticeFrame = 0;
  private animateTimer?: ReturnType<typeof setTimeout>;

  override state: CalendarState = {
    type: this.props.type,
    date: dateToValid(this.props.defaultDate),
    selectDate: toDay(dateToValid(this.props.defaultDate)),
    index: 0,
    dropdownlist: false,
    animate: true,
    hasError: false,
    prevProps: { type: this.props.type },
  };

  override componentDidMount(): void {
    mounted.set(this.constructor, this);
  }

  override componentDidUpdate(_: CalendarProps, { index }: CalendarState): void {
    // Selecting a day within the page leaves the index alone and gives no notice.
    if (index === this.state.index) return;
    cancelAnimationFrame(this.noticeFrame);
    // Several turns before the next frame give one notice. Props and state are read when the frame
    // runs, so it tells the latest day.
    this.noticeFrame = requestAnimationFrame(() => this.props.onPageChange?.(this.state.selectDate));
  }

  override componentWillUnmount(): void {
    cancelAnimationFrame(this.pageFrame);
    cancelAnimationFrame(this.noticeFrame);
    clearTimeout(this.animateTimer);
    // A calendar of the same kind mounted later has taken over the entry and must keep it.
    if (mounted.get(this.constructor) === this) mounted.delete(this.constructor);
  }

  protected getHeight(type: CalendarType): number {
    // The heights include the toolbar: 316 becomes 272 without it.
    return this.heights[type] - (this.props.toolbar ? 0 : toolbarHeight);
  }

  /** Large type makes it higher. */
  protected getSize(type: CalendarType): CSSProperties {
    return { minHeight: this.getHeight(type) };
  }

  _handleCellClick = (cell?: CalendarCell): void => {
    // Places outside the covered years have no cell.
    if (!cell) return;
    this.props.onCellClick?.(cell);
    const { year, month, day, monthIndex } = cell;
    // A tap on a grey day also turns the page: on the page of March, 2 April has monthIndex 1, so
    // the index grows by one. A week page holds all its seven days, so there the index stays. A
    // tap on the selected day changes no state, though onCellClick has been told by then.
    this.setState(({ selectDate, type, index }) =>
      isSameDay(cell, selectDate)
        ? null
        : { selectDate: { year, month, day }, index: type === 'month' ? index + monthIndex : index },
    );
  };

  /**
   * The index may jump back to 0 here, so sliding is switched off for a moment. Choosing the view
   * in use keeps date and index and closes the list.
   */
  _handleChangeType = (type: CalendarType): void => {
    this.setState(state => ({
      ...state,
      ...(type !== state.type && switchTo(type, state)),
      animate: false,
      dropdownlist: false,
    }));
    // Without this, the timer of an earlier choice would switch sliding on again too soon.
    clearTimeout(this.animateTimer);
    this.animateTimer = setTimeout(() => this.setState({ animate: true }), 300);
  };

  _handleChangeBoard = (step: number): void => {
    // Works from the state handed in, so quick clicks add up.
    this.setState(state => turnTo(state, state.index + step));
  };

  _handleChangePage = (index: number): void => {
    // Pager gives the index itself, not a step. The frame is kept so that unmounting can cancel
    // it.
    this.pageFrame = requestAnimationFrame(() => this.setState(state => turnTo(state, index)));
  };

  /**
   * An arrow function, because Pager calls it without the calendar. The pages share one selected
   * day and differ in their date.
   */
  private renderPage = (index: number): ReactNode => {
    const { firstDayOfWeek, schedule, width, locale } = this.props;
    const { type, selectDate } = this.state;
    return (
      <BoardTable
        {...{ type, selectDate, firstDayOfWeek, schedule, width, locale }}
        date={getDateOfPage(this.state, index)}
        renderDay={this.renderDay}
        getMarkClass={this.getMarkClass}
        onCellClick={this._handleCellClick}
      />
    );
  };

  override render() {
    const { toolbar, touch, width, firstDayOfWeek } = this.props;
    const { type, selectDate, index, animate, dropdownlist, hasError } = this.state;
    if (hasError) return <h3 className="text-center">抱歉出错了~请重新打开页面</h3>;
    return (
      <div
        {...this.blockProps}
        className={classnames('calendar', this.getBlockClass())}
        style={this.getSize(type)}
        ref={this.block}
      >
        {toolbar && (
          <CalendarToolbar
            {...{ width, type, firstDayOfWeek, selectDate }}
            isOpen={dropdownlist}
            onToggle={() => this.setState({ dropdownlist: !dropdownlist })}
            onChangeType={this._handleChangeType}
            onTurn={this._handleChangeBoard}
          />
        )}
        <Pager
          {...{ index, touch, animate }}
          hasPage={page => isYearCovered(getDateOfPage(this.state, page).getFullYear())}
          renderPage={this.renderPage}
          onChange={this._handleChangePage}
        />
      </div>
    );
  }
}
