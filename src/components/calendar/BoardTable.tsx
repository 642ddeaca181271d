/*
 * Draws a calendar as a table, either six weeks for a month or the one week that holds `date`. The
 * days come from a flat board, of which each row takes seven; what a day looks like inside and
 * what a click does is left to the caller. It keeps no state: the selected day comes in as a prop.
 */
import { type ReactNode, useMemo } from 'react';
import { classnames } from '@/framework/utils/classnames';
import { byKey } from '../Tap';
import {
  type CalendarCell,
  type CalendarDay,
  type CalendarType,
  getComputedDataOfBoard,
  getDataOfHeader,
  getWeekRowOfBoard,
  isSameDay,
  nameDay,
  type ScheduleEntry,
} from './boards';

interface BoardTableProps {
  /** Any day of the month, or of the week, to be shown. */
  date: Date;
  type: CalendarType;
  firstDayOfWeek: number;
  schedule: ScheduleEntry[];
  width: number | string;
  locale: 'zh-cn' | 'en';
  selectDate: CalendarDay;
  renderDay: (cell: CalendarCell) => ReactNode;
  getMarkClass?: (cell: CalendarCell) => string | undefined;
  /**
   * Gets undefined when the click falls on a place without a day.
   */
  onCellClick: (cell?: CalendarCell) => void;
}

export function BoardTable(props: BoardTableProps) {
  const { date, type, firstDayOfWeek, schedule, width, locale, selectDate, onCellClick } = props;
  // Keyed by the time and not the Date object, so an equal new Date costs nothing. A new
  // `schedule` array does recompute the board.
  const board = useMemo(
    () => getComputedDataOfBoard(date, firstDayOfWeek, schedule),
    [date.getTime(), firstDayOfWeek, schedule],
  );
  // These are row numbers in the board: row 2 shows cells 14 to 20.
  const rows = type === 'week' ? [getWeekRowOfBoard(date, firstDayOfWeek)] : [0, 1, 2, 3, 4, 5];

  const renderCell = (cell: CalendarCell) => {
    const isSelected = isSameDay(cell, selectDate);
    // Today gets `selective` instead of `selected` when it is chosen, so the two never meet on one
    // cell.
    const mark = classnames('circle', props.getMarkClass?.(cell), {
      today: cell.today,
      gray: cell.monthIndex !== 0,
      selected: isSelected && !cell.today,
      selective: isSelected && cell.today,
    });
    return (
      <div className="cell" {...byKey} aria-pressed={isSelected}>
        <div className={mark}>{props.renderDay(cell)}</div>
      </div>
    );
  };

  return (
    <table className="calendar-board" style={{ width }}>
      <thead>
        <tr>
          {getDataOfHeader(firstDayOfWeek).map(weekday => (
            <th key={weekday.day}>{weekday[locale] ?? weekday['zh-cn']}</th>
          ))}
        </tr>
      </thead>
      <tbody>
        {rows.map(row => (
          <tr key={row}>
            {board.slice(7 * row, 7 * row + 7).map((cell, column) => (
              <td key={column} title={cell && nameDay(cell)} onClick={() => onCellClick(cell)}>
                {cell && renderCell(cell)}
              </td>
            ))}
          </tr>
        ))}
      </tbody>
    </table>
  );
}
