import { createRef, Fragment, memo, PureComponent, type ReactNode } from 'react';
import './ListView.css';

interface ListViewProps<T> {
  rows: T[];
  renderRow: (row: T, section: number, index: number) => ReactNode;
  /** All that the rows show beside their own record. They render again when it is another object. */
  dependsOn?: unknown;
  footer?: ReactNode;
  /** Newer rows are on their way. */
  isBusy?: boolean;
  /** Grows when rows have moved to other places. */
  moves?: number;
  /** The element that scrolls. */
  scroller?: HTMLElement;
  onEndReached?: () => void;
  className?: string;
}

/** In rows: what is rendered in one frame, what is added near the end, and what the browser lays out as one part. */
const step = 5;
const page = 3 * step;
const part = 4 * page;
const renderAhead = 500;
const askAhead = 200;
/** Whoever taps sooner after the rows have moved was aiming at another one. */
const reactionTime = 300;

interface ChunkProps {
  rows: unknown[];
  start: number;
  /** How many rows a chunk holds. Large chunks consist of small ones, of `step` rows. */
  size: number;
  renderRow: ListViewProps<any>['renderRow'];
  dependsOn: unknown;
}

function chunksOf({ rows, size, start, ...rest }: ChunkProps): ReactNode[] {
  const chunks = [];
  for (let first = 0; first < rows.length; first += size) {
    const own = rows.slice(first, first + size);
    chunks.push(<Chunk key={first} rows={own} start={start + first} size={size} {...rest} />);
  }
  return chunks;
}

/** Rows that render only when they have changed, and that the browser lays out only near the screen. */
const Chunk = memo(
  function Chunk(props: ChunkProps) {
    const { rows, start, size, renderRow } = props;
    if (size > step) return <div className="container-list-part">{chunksOf({ ...props, size: step })}</div>;
    return (
      <div className={`container-list-rows${start ? ' later' : ''}`}>
        {rows.map((row, index) => (
          <Fragment key={index}>{renderRow(row, 0, start + index)}</Fragment>
        ))}
      </div>
    );
  },
  (before, after) =>
    before.rows.length === after.rows.length &&
    before.rows.every((row, index) => row === after.rows[index]) &&
    before.dependsOn === after.dependsOn,
);

/** Draws long lists in steps as the user comes near them, and asks for more at their end. */
export class ListView<T> extends PureComponent<ListViewProps<T>, { shown: number }> {
  override state = { shown: page };
  private scroller?: HTMLElement;
  private list = createRef<HTMLDivElement>();
  /**
   * The last row when `onEndReached` was called: the next call needs another one, or the end coming back into sight.
   */
  private askedAfter?: T;
  /** Rows get their height when they come near the screen. */
  private heights = new ResizeObserver(() => this.look());

  override componentDidMount(): void {
    this.heights.observe(this.list.current!);
    this.listen();
  }

  override componentDidUpdate(before: ListViewProps<T>): void {
    if (before.moves !== this.props.moves) this.holdTaps();
    this.listen();
  }

  override componentWillUnmount(): void {
    this.heights.disconnect();
    cancelAnimationFrame(this.frame);
    this.scroller?.removeEventListener('scroll', this.look);
  }

  private listen(): void {
    if (this.props.scroller !== this.scroller) {
      this.scroller?.removeEventListener('scroll', this.look);
      this.scroller = this.props.scroller;
      this.scroller?.addEventListener('scroll', this.look, { passive: true });
      if (this.scroller) this.heights.observe(this.scroller);
    }
    this.look();
  }

  private holdTimer?: ReturnType<typeof setTimeout>;

  /** Nothing opens until people have seen that the rows have moved. */
  private holdTaps(): void {
    const { style } = this.list.current!;
    style.pointerEvents = 'none';
    clearTimeout(this.holdTimer);
    this.holdTimer = setTimeout(() => style.removeProperty('pointer-events'), reactionTime);
  }

  private frame = 0;

  /** Measures once a frame, when the browser has laid out the page anyway. */
  private look = (): void => {
    this.frame ||= requestAnimationFrame(this.measure);
  };

  private measure = (): void => {
    this.frame = 0;
    if (!this.scroller) return;
    const { rows, onEndReached } = this.props;
    const ahead = this.scroller.scrollHeight - this.scroller.scrollTop - this.scroller.clientHeight;
    const { shown } = this.state;
    if (shown < rows.length) {
      if (ahead < renderAhead || shown % page) this.setState({ shown: shown + step });
    } else if (ahead >= askAhead) {
      this.askedAfter = undefined;
    } else if (this.askedAfter !== rows[rows.length - 1] && this.scroller.clientHeight > 0) {
      this.askedAfter = rows[rows.length - 1];
      onEndReached?.();
    }
  };

  override render() {
    const { rows, renderRow, dependsOn, footer, isBusy, className } = this.props;
    const shown = rows.slice(0, this.state.shown);
    return (
      <div className={className} ref={this.list} aria-busy={isBusy}>
        {chunksOf({ rows: shown, start: 0, size: part, renderRow, dependsOn })}
        {footer}
      </div>
    );
  }
}
