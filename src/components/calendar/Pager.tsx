import { Component, createRef, type ReactNode, type TouchEvent } from 'react';
import { type Finger, fingerAt, swipeSince } from '@/framework/swipe';
import './Pager.css';

interface PagerProps {
  index: number;
  renderPage: (index: number) => ReactNode;
  /** Told of a swipe to the page beside; it turns when it is given the new index. */
  onChange: (index: number) => void;
  /** At the last page a swipe meets resistance. */
  hasPage?: (index: number) => boolean;
  touch?: boolean;
  animate?: boolean;
}

const slack = 8;

/** Pages side by side, drawn on demand: the index runs on in both directions. A swipe sideways turns them. */
export class Pager extends Component<PagerProps> {
  private block = createRef<HTMLDivElement>();
  private start?: Finger & { isSwipe?: boolean };
  private lastIndex = this.props.index;

  override componentDidUpdate(): void {
    this.lastIndex = this.props.index;
  }

  private hasPage(index: number): boolean {
    return this.props.hasPage?.(index) ?? true;
  }

  private getOffset({ changedTouches }: TouchEvent): { x: number; y: number } {
    const { pageX, pageY } = changedTouches[0];
    return { x: pageX - this.start!.x, y: pageY - this.start!.y };
  }

  /** Moves the pages with the finger, or lets them go. */
  private shift(distance?: number): void {
    const { style } = this.block.current!;
    style.transition = distance === undefined ? '' : 'none';
    style.transform = distance === undefined ? '' : `translate3d(${distance}px, 0, 0)`;
  }

  private touchStart = ({ touches, changedTouches }: TouchEvent): void => {
    // A second finger ends the swipe of the first.
    this.touchCancel();
    if (touches.length > 1) return;
    this.start = fingerAt(changedTouches[0]);
  };

  private touchMove = (event: TouchEvent): void => {
    if (!this.start) return;
    const { x, y } = this.getOffset(event);
    if (!this.start.isSwipe) {
      if (Math.max(Math.abs(x), Math.abs(y)) < slack) return;
      if (Math.abs(y) > Math.abs(x)) {
        this.start = undefined;
        return;
      }
      this.start.isSwipe = true;
    }
    this.shift(this.hasPage(this.props.index - Math.sign(x)) ? x : x / 3);
  };

  private touchEnd = (event: TouchEvent): void => {
    const { start } = this;
    if (!start?.isSwipe) return;
    const way = swipeSince(start, event.changedTouches[0]);
    const next = this.props.index - way;
    this.touchCancel();
    if (way && this.hasPage(next)) this.props.onChange(next);
  };

  private touchCancel = (): void => {
    this.start = undefined;
    this.shift();
  };

  override render() {
    const { index, renderPage, touch = true, animate = true } = this.props;
    // From further away there is nothing to slide past.
    const isBeside = Math.abs(index - this.lastIndex) <= 1;
    const swipe = touch && {
      onTouchStart: this.touchStart,
      onTouchMove: this.touchMove,
      onTouchEnd: this.touchEnd,
      onTouchCancel: this.touchCancel,
    };
    return (
      <div className={touch ? 'pager swipeable' : 'pager'} {...swipe}>
        <div className="pager-block" ref={this.block}>
          <div
            className={animate && isBeside ? 'pager-block' : 'pager-block still'}
            style={{ transform: `translate3d(${-100 * index}%, 0, 0)` }}
          >
            {[index - 1, index, index + 1].map(page => (
              <div
                key={page}
                className="pager-page"
                style={{ left: `${100 * page}%` }}
                inert={page !== index}
              >
                {renderPage(page)}
              </div>
            ))}
          </div>
        </div>
      </div>
    );
  }
}
