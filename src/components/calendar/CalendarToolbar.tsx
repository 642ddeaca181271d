/*
 * Draws the bar above the pages: a button with the selected day's month and year and its week or
 * weekday, the list of views which that button opens, and two arrows. It keeps no state; Calendar
 * passes in the selected day, the view and whether the list is open, and hears of clicks through
 * the callbacks. The arrows report a step of one page and leave it to Calendar to find the new
 * day.
 */
import chevronDown from '@tabler/icons/outline/chevron-down.svg?raw';
import chevronLeft from '@tabler/icons/outline/chevron-left.svg?raw';
import chevronRight from '@tabler/icons/outline/chevron-right.svg?raw';
import { Icon } from '@/framework/frame/Icon';
import { classnames } from '@/framework/utils/classnames';
import {
  type CalendarDay,
  type CalendarType,
  firstYear,
  getWeekNumber,
  lastYear,
  toDate,
  turnWeekNumToChar,
} from './boards';

interface CalendarToolbarProps {
  width: number | string;
  type: CalendarType;
  firstDayOfWeek: number;
  selectDate: CalendarDay;
  isOpen: boolean;
  onToggle: () => void;
  /**
   * Also called for the view in use, where Calendar just closes the list.
   */
  onChangeType: (type: CalendarType) => void;
  onTurn: (step: number) => void;
}

const views: [CalendarType, string][] = [
  ['month', '月'],
  ['week', '周'],
];

export function CalendarToolbar(props: CalendarToolbarProps) {
  const { width, type, firstDayOfWeek, selectDate, isOpen, onToggle, onChangeType, onTurn } = props;
  const { year, month } = selectDate;
  // Years beyond the range count too, since the arrows can lead past it. The result is a mere
  // class: the button still calls onTurn.
  const isFirstMonth = year < firstYear || (year === firstYear && month === 0);
  const isLastMonth = year > lastYear || (year === lastYear && month === 11);
  // The week depends on the first weekday: 2 January 2021 lies in week 53 from Monday but in week
  // 01 from Sunday.
  return (
    <div className="calendar-toolbar" style={{ width }}>
      <button type="button" className="calendar-date" aria-expanded={isOpen} onClick={onToggle}>
        <span>
          <strong>{String(month + 1).padStart(2, '0')}月</strong>
          <small>
            {type === 'week'
              ? `第 ${getWeekNumber(selectDate, firstDayOfWeek)} 周`
              : `周${turnWeekNumToChar(toDate(selectDate).getDay())}`}
          </small>
        </span>
        <span className={classnames('year', isOpen ? 'down' : 'up')}>
          {year}年<Icon svg={chevronDown} />
        </span>
      </button>
      <ul className={classnames('calendar-views', { open: isOpen })}>
        {views.map(([view, text]) => (
          <li key={view} className={classnames({ selected: view === type })}>
            <button type="button" onClick={() => onChangeType(view)}>
              {text}
            </button>
          </li>
        ))}
      </ul>
      <button
        type="button"
        className={classnames('down', { disabled: isFirstMonth })}
        aria-label="上一页"
        onClick={() => onTurn(-1)}
      >
        <Icon svg={chevronLeft} />
      </button>
      <button
        type="button"
        className={classnames('up', { disabled: isLastMonth })}
        aria-label="下一页"
        onClick={() => onTurn(1)}
      >
        <Icon svg={chevronRight} />
      </button>
    </div>
  );
}
