/*
 * Holds a start and an end date in its own state and reports each change through the callbacks.
 * Both pickers are drawn from one list, where the date of one is a bound for the other. No date
 * comes in through the props, so both begin empty and the owner can't set them from outside.
 */
import { type CSSProperties, useState } from 'react';
import { DatePicker } from '@/framework/components/DatePicker';
import { formatDate, formatDateTime } from '@/framework/utils/dates';
import './widgets.css';

interface DateRangePickerProps {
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
  const [{ start, end }, setRange] = useState<{ start?: Date; end?: Date }>({});
  const changeStart = (next?: Date) => {
    // The state is replaced whole, so the end of this render has to be carried along or it would
    // be lost.
    setRange({ start: next, end });
    startChange?.(next);
    onChange?.(next, end);
  };
  const changeEnd = (next?: Date) => {
    setRange({ start, end: next });
    endChange?.(next);
    onChange?.(start, next);
  };
  // With an end of 10 May, the start can go up to 10 May even if `maxDate` is 31 May. Without an
  // end, `maxDate` itself bounds the start.
  const ends = [
    {
      date: start,
      placeholder: '开始日期',
      change: changeStart,
      minDate: undefined,
      maxDate: end ?? maxDate,
    },
    { date: end, placeholder: '结束日期', change: changeEnd, minDate: start, maxDate },
  ];
  // Clearing calls `change` with nothing, so the callbacks get undefined on the same path as a
  // confirmed date.
  const [first, last] = ends.map(({ date, placeholder, change, ...bounds }) => (
    <DatePicker
      key={placeholder}
      mode={mode}
      title={placeholder}
      value={date}
      {...bounds}
      onConfirm={change}
      onClear={() => change()}
    >
      <a className={date ? '' : 'placeholder'}>
        {date ? (mode === 'date' ? formatDate(date) : formatDateTime(date, 'yyyy-MM-dd hh:mm')) : placeholder}
      </a>
    </DatePicker>
  ));
  return (
    <div className={`double-date ${className}`} style={style}>
      {first} ~ {last}
    </div>
  );
}
