import type { CSSProperties } from 'react';
import type { CalendarCell } from './boards';
import { Calendar } from './Calendar';

interface Shift {
  ClassID?: number;
  ClassName?: string;
  ClassSet?: { Color?: string };
}

let pen: CanvasRenderingContext2D | null | undefined;

/** Whether white text is read better on a colour, however it is written. */
function isDark(color: string): boolean {
  pen ??= document.createElement('canvas').getContext('2d', { willReadFrequently: true });
  if (!pen) return false;
  pen.fillStyle = '#fff';
  pen.fillRect(0, 0, 1, 1);
  pen.fillStyle = color;
  pen.fillRect(0, 0, 1, 1);
  const [red, green, blue] = pen.getImageData(0, 0, 1, 1).data;
  return 0.3 * red + 0.59 * green + 0.11 * blue < 128;
}

function getColors({ ClassID, ClassSet }: Shift): CSSProperties {
  const background = ClassSet?.Color;
  // A day off
  if (ClassID === 0) return { background, color: 'var(--overdue)' };
  return { background, color: background && isDark(background) ? 'var(--surface)' : undefined };
}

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
