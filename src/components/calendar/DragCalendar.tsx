/*
 * Adds folding by a vertical drag to the calendar. One handler takes the touch events of the outer
 * element: the start is remembered, moves set the height directly on the element, and the end
 * settles on a view and passes it to the change of type in Calendar. Sideways movement leaves the
 * height alone, as no view belongs to it.
 */
import type { CSSProperties, TouchEvent } from 'react';
import type { CalendarCell, CalendarType } from './boards';
import { Calendar } from './Calendar';

enum Direction {
  up = 1,
  down,
  left,
  right,
}

const views: Partial<Record<Direction, CalendarType>> = { [Direction.up]: 'week', [Direction.down]: 'month' };
/**
 * Picked by the dot number of an entry; 0 and numbers past the end give no class.
 */
const dots = [undefined, 'dot', 'dot1', 'dot2', 'dot3'];

/** The direction found last: a finger that has hardly moved keeps it. */
let lastDirection: Direction | undefined;

/** A lower calendar with dots and short titles: dragged up it folds to a week, dragged down it opens again. */
export class DragCalendar extends Calendar {
  protected override heights = { month: 316, week: 116 };
  private start = { x: 0, y: 0, height: 0 };

  /**
   * Page coordinates grow downwards, so a finger moving straight up gives -90.
   */
  _getAngle = (dx: number, dy: number): number => (Math.atan2(dy, dx) * 180) / Math.PI;

  _getDirection = (x1: number, y1: number, x2: number, y2: number): Direction | undefined => {
    const [dx, dy] = [x2 - x1, y2 - y1];
    // The remembered direction is shared by the calendars of this kind and outlasts a touch.
    if (Math.abs(dx) < 2 && Math.abs(dy) < 2) return lastDirection;
    const angle = this._getAngle(dx, dy);
    if (angle >= -135 && angle <= -45) lastDirection = Direction.up;
    else if (angle > 45 && angle < 135) lastDirection = Direction.down;
    else if (angle > -45 && angle <= 45) lastDirection = Direction.right;
    else lastDirection = Direction.left;
    return lastDirection;
  };

  _handleTouch = ({ type, changedTouches }: TouchEvent): void => {
    const { pageX, pageY } = changedTouches[0];
    const block = this.block.current!;
    if (type === 'touchstart') {
      this.start = { x: pageX, y: pageY, height: block.offsetHeight };
      return;
    }
    const { x, y, height } = this.start;
    // Before any direction has been found, a touch counts as upward.
    const direction = this._getDirection(x, y, pageX, pageY) ?? Direction.up;
    if (type === 'touchmove') {
      if (!views[direction]) return;
      // Held between the two views: from 316, a finger 80 px higher gives 236, and one 250 px
      // higher stops at 116.
      const dragged = Math.min(Math.max(height + pageY - y, this.getHeight('week')), this.getHeight('month'));
      Object.assign(block.style, { transition: 'none', height: `${dragged}px` });
      return;
    }
    // A cancelled touch or one under 60 px returns to the height of the present view.
    const isDrag = type === 'touchend' && Math.abs(pageY - y) >= 60;
    const view = (isDrag && views[direction]) || this.state.type;
    // Set by hand because React leaves a style alone whose value has not changed between renders,
    // and would keep the dragged height when the view stays.
    Object.assign(block.style, { transition: 'all .1s', height: `${this.getHeight(view)}px` });
    if (view !== this.state.type) this._handleChangeType(view);
  };

  /**
   * Must stand below _handleTouch: fields are initialised in order, and further up the handler
   * would still be undefined.
   */
  protected override blockProps = {
    onTouchStart: this._handleTouch,
    onTouchMove: this._handleTouch,
    onTouchEnd: this._handleTouch,
    onTouchCancel: this._handleTouch,
  };

  /** It is dragged to its height. */
  protected override getSize(type: CalendarType): CSSProperties {
    return { height: this.getHeight(type) };
  }

  protected override getBlockClass() {
    return 'calendar-low';
  }

  /**
   * Reads the day's schedule as a list, of which the first item decides.
   */
  protected override getMarkClass({ data }: CalendarCell) {
    const marks = data?.schedule as { dot?: number }[] | undefined;
    return dots[marks?.[0]?.dot ?? 0];
  }

  protected override renderDay({ day, data }: CalendarCell) {
    return (
      <>
        <b>{day}</b>
        {data?.title && <span className="title">{data.title}</span>}
      </>
    );
  }
}
