/*
 * Joins two date pickers so that each date limits the other, and keeps the range in its own state.
 * A choice or a clearing updates that state, then goes to the callback of its side and to
 * `onChange` with both dates.
 */
import { type CSSProperties, useState } from 'react';
import { formatDate } from '@/framework/utils/dates';
import { DatePicker } from './DatePicker';
import { Tap } from './Tap';
import './widgets.css';

interface DateRangePickerProps {
  /** What it begins with. */
  start?: Date;
  end?: Date;
  startChange?: (start?: Date) => void;
  endChange?: (end?: Date) => void;
  onChange?: (start?: Date, end?: Date) => void;
  mode?: 'date' | 'datetime';
  maxDate?: Date;
  className?: string;
  style?: CSSProperties;
}

/** Two dates, of which the first never lies after the second. */
export function DateRangePicker(props: DateRangePickerProps) {
  const { startChange, endChange, onChange, mode = 'date', maxDate, className = '', style } = props;
  // The props only seed this state: a later change of `start` or `end` by the parent doesn't show.
  const [{ start, end }, setRange] = useState<{ start?: Date; end?: Date }>({
    start: props.start,
    end: props.end,
  });
  // Cleared, `next` is undefined, which also lifts the lower bound of the other picker.
  const changeStart = (next?: Date) => {
    setRange({ start: next, end });
    startChange?.(next);
    onChange?.(next, end);
  };
  const changeEnd = (next?: Date) => {
    setRange({ start, end: next });
    endChange?.(next);
    onChange?.(start, next);
  };
  const format = mode === 'date' ? 'yyyy-MM-dd' : 'yyyy-MM-dd hh:mm';
  // Clearing calls `change` without an argument, so it takes the same path as a choice. With no
  // date, the title serves as the placeholder.
  const renderEnd = (
    title: string,
    date: Date | undefined,
    change: (next?: Date) => void,
    bounds: { minDate?: Date; maxDate?: Date },
  ) => (
    <DatePicker {...{ mode, title, ...bounds }} value={date} onConfirm={change} onClear={() => change()}>
      <Tap className={date ? '' : 'placeholder'}>{date ? formatDate(date, format) : title}</Tap>
    </DatePicker>
  );
  return (
    <div className={`double-date ${className}`} style={style}>
      {renderEnd('开始日期', start, changeStart, { maxDate: end ?? maxDate })} ~{' '}
      {renderEnd('结束日期', end, changeEnd, { minDate: start, maxDate })}
    </div>
  );
}
