import { useMemo, useState } from 'react';
import { PickerColumns, PickerSheet, PickerTrigger, type SheetProps, type TriggerProps } from './Picker';

/** A point in time as the columns show it: year, month, day, hour, minute. */
type Moment = number[];

const units = ['年', '月', '日', '时', '分'];
const lowest = [1, 1, 1, 0, 0];
const highest = [9999, 12, 31, 23, 59];

/** The first unit that a mode shows, and the one after its last. */
const modes = { year: [0, 1], month: [0, 2], date: [0, 3], datetime: [0, 5], time: [3, 5] } as const;
export type DateMode = keyof typeof modes;

const earliest = new Date(1900, 0, 1);
const latest = new Date(2100, 11, 31, 23, 59);

const momentOf = (date: Date): Moment => [
  date.getFullYear(),
  date.getMonth() + 1,
  date.getDate(),
  date.getHours(),
  date.getMinutes(),
];

/** Brings a moment within its bounds and its month, and gives the choices that each column then has. */
export function fitMoment(moment: Moment, mode: DateMode, min: Moment, max: Moment) {
  const [from, to] = modes[mode];
  const fitted = [...moment];
  const columns: number[][] = [];
  let isFirst = true;
  let isLast = true;
  for (let unit = from as number; unit < to; unit++) {
    // Beyond a bound, the bound itself is the nearest moment.
    if (isFirst && fitted[unit] < min[unit]) fitted.splice(unit, 5, ...min.slice(unit));
    if (isLast && fitted[unit] > max[unit]) fitted.splice(unit, 5, ...max.slice(unit));
    const monthEnd = unit === 2 ? new Date(fitted[0], fitted[1], 0).getDate() : highest[unit];
    const first: number = isFirst ? min[unit] : lowest[unit];
    const last: number = isLast ? max[unit] : monthEnd;
    fitted[unit] = Math.min(last, fitted[unit]);
    isFirst &&= fitted[unit] === first;
    isLast &&= fitted[unit] === last;
    columns.push(Array.from({ length: Math.max(1, last - first + 1) }, (_, index) => first + index));
  }
  return { fitted, columns };
}

interface DatePickerProps extends TriggerProps, Pick<SheetProps, 'title' | 'onClear'> {
  mode?: DateMode;
  value?: Date | null;
  minDate?: Date | null;
  maxDate?: Date | null;
  /** Where the columns stand as long as there is no value; at the present unless told otherwise. */
  openAt?: Date;
  /** Receives the value itself when the columns still show it. */
  onConfirm: (date: Date) => void;
}

/** Chooses a day, a time or both. */
export function DatePicker(props: DatePickerProps) {
  const { title, disabled, children } = props;
  return (
    <PickerTrigger {...{ title, disabled }} sheet={close => <DateColumns {...props} close={close} />}>
      {children}
    </PickerTrigger>
  );
}

const isReadable = (date?: Date | null): date is Date => !!date && !Number.isNaN(date.getTime());

function DateColumns(props: DatePickerProps & { close: () => void }) {
  const { mode = 'date', title, onConfirm, onClear, close } = props;
  const [start] = useState(() => (isReadable(props.value) ? props.value : undefined));
  const [moved, setMoved] = useState(() => momentOf(start ?? props.openAt ?? new Date()));
  const [from, to] = modes[mode];
  // A value beyond the bounds that nobody has set stays in reach.
  const min = isReadable(props.minDate) ? props.minDate : start && start < earliest ? start : earliest;
  const max = isReadable(props.maxDate) ? props.maxDate : start && start > latest ? start : latest;

  const { fitted, columns } = useMemo(
    () => fitMoment(moved, mode, momentOf(min), momentOf(max)),
    [moved, mode, min.getTime(), max.getTime()],
  );
  const shown = useMemo(() => fitted.slice(from, to), [fitted, from, to]);
  const wheels = useMemo(
    () =>
      columns.map((column, index) =>
        column.map(value => ({ value, label: `${value}${units[from + index]}` })),
      ),
    [columns, from],
  );

  const confirm = () => {
    const isUntouched = start && momentOf(start).slice(from, to).join() === shown.join();
    const [year = 0, month = 1, day = 1, hour = 0, minute = 0] = fitted.slice(0, to);
    onConfirm(isUntouched ? start : new Date(year, month - 1, day, hour, minute));
  };
  return (
    <PickerSheet {...{ title, onClear, close }} onOk={confirm}>
      <PickerColumns
        className="moment"
        columns={wheels}
        value={shown}
        onChange={next => setMoved([...fitted.slice(0, from), ...next.map(Number), ...fitted.slice(to)])}
      />
    </PickerSheet>
  );
}
