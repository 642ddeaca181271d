import type { CSSProperties } from 'react';
import type { CalendarCell } from './boards';
import { Calendar } from './Calendar';

interface Shift {
  ClassID?: number;
  ClassName?: string;
  ClassSet?: { Color?: string };
}

const getColors = ({ ClassID, ClassSet }: Shift): CSSProperties => ({
  ['--shift' as string]: ClassSet?.Color,
  // A day off
  color: ClassID === 0 ? 'var(--overdue)' : undefined,
});

/** Shows the shift of each day under its number, on the colour of the shift. */
export class SwipeCalendar extends Calendar {
  protected override heights = { month: 436, week: 136 };

  protected override getBlockClass() {
    return this.props.className;
  }

  protected override renderDay({ day, data }: CalendarCell) {
    const shift = data?.schedule as Shift | undefined;
    return (
      <>
        <b>{day}</b>
        {shift?.ClassName && (
          <span className="calendar-shift" style={getColors(shift)}>
            {shift.ClassName}
          </span>
        )}
      </>
    );
  }
}
