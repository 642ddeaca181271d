import { useState } from 'react';
import { DatePicker } from './DatePicker';
import { Picker } from './Picker';
import { PickerLabel } from './PickerLabel';

interface YearMonthPickerProps {
  value?: number | string | null;
  /** Receives the year, or the month from 1 to 12; nothing when the month was cleared. */
  onChange: (value?: number) => void;
  mode?: 'year' | 'month';
  className?: string;
}

const months = Array.from({ length: 12 }, (_, index) => ({ label: `${index + 1}月`, value: index + 1 }));

/** Chooses a year, or a month of the year that is chosen beside it. It starts at its own last choice. */
export function YearMonthPicker({ value, onChange, mode, className }: YearMonthPickerProps) {
  const [year, setYear] = useState<Date>();
  const [month, setMonth] = useState(new Date().getMonth() + 1);
  if (mode === 'year') {
    return (
      <DatePicker
        mode="year"
        title="选择年份"
        value={year}
        onConfirm={date => {
          setYear(date);
          onChange(date.getFullYear());
        }}
      >
        <PickerLabel className={className}>{value ? `${value}年` : '年份'}</PickerLabel>
      </DatePicker>
    );
  }
  return (
    <Picker
      title="选择月份"
      options={months}
      value={month}
      onConfirm={next => {
        setMonth(next);
        onChange(next);
      }}
      onClear={() => onChange()}
    >
      <PickerLabel className={`select-month ${className ?? ''}`}>{value ? `${value}月` : '月份'}</PickerLabel>
    </Picker>
  );
}
