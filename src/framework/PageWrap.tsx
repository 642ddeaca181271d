import { Component, createContext } from 'react';
import { goBackInHistory, type History, type Location } from './history';
import { settleLayers } from './layers';
import { PageBoundary } from './PageBoundary';
import type { Match, PageComponent } from './routing';
import { type Finger, fingerAt, swipeSince } from './swipe';
import { device } from './utils/device';
import './PageWrap.css';

interface PageWrapProps {
  component: PageComponent;
  root?: boolean;
  onTouch?: boolean;
  match: Match;
  location: Location;
  history: History;
}

/** The element of the page's layer, for popups: they stand beside the page, so that touches in them don't drag it. */
export const LayerContext = createContext<() => HTMLElement>(() => document.body);

const isAndroid = device.versions.android;
const classes = isAndroid
  ? {
      entering: 'android animated faster zoomIn',
      shown: 'android',
      leaving: 'android animated faster zoomOut',
    }
  : {
      entering: 'ios animated faster slideInRight',
      shown: 'ios page-show',
      leaving: 'ios animated faster slideOutRight',
    };
const animation = 300;
const stall = 500;
const secondTap = 200;

interface PageWrapState {
  slideClass: string;
  isMoved: boolean;
  /** The page above has just gone. */
  hasReturned?: boolean;
}

/** The layer around one page: its transitions, and on iOS the swipe back from the left edge. */
export class PageWrap extends Component<PageWrapProps, PageWrapState> {
  /** A path of a single segment has nothing to go back to. */
  isRoot = this.props.root || !/\w\//.test(this.props.match.path);
  freeze = false;
  private isLeaving = false;
  private layer!: HTMLElement;
  private page!: HTMLElement;
  private start?: Finger;
  private isDragged = false;
  private err = false;
  private stallTimer?: ReturnType<typeof setTimeout>;
  private returnTimer?: ReturnType<typeof setTimeout>;
  private shownTimer?: ReturnType<typeof setTimeout>;

  override state: PageWrapState = { slideClass: classes.entering, isMoved: true };

  override componentDidMount(): void {
    settleLayers();
    Object.assign(window, { iOSEnterForeground: this.cancelAnimate });
    this.shownTimer = setTimeout(
      () => !this.isLeaving && this.setState({ slideClass: classes.shown, isMoved: false }),
      animation,
    );
    if (isAndroid || this.isRoot || this.props.onTouch === false) return;
    this.page.addEventListener('touchstart', this.touchStart, { passive: true });
    this.page.addEventListener('touchmove', this.touchMove, { passive: false });
    this.page.addEventListener('touchend', this.touchEnd);
    this.page.addEventListener('touchcancel', this.touchEnd);
  }

  override componentDidUpdate({ match }: PageWrapProps): void {
    if (match.isExact || !this.props.match.isExact) return;
    this.setState({ hasReturned: true });
    clearTimeout(this.returnTimer);
    this.returnTimer = setTimeout(() => this.setState({ hasReturned: false }), secondTap);
  }

  override componentWillUnmount(): void {
    clearTimeout(this.stallTimer);
    clearTimeout(this.returnTimer);
    clearTimeout(this.shownTimer);
    this.getPreviousElement()?.removeAttribute('style');
    // Its element leaves right after this.
    queueMicrotask(settleLayers);
  }

  private isLastLayer = (): boolean => document.getElementById('root')?.lastElementChild === this.layer;

  isOnTop(): boolean {
    return !this.isLeaving && this.isLastLayer();
  }

  /** Closes the page with its animation, or at once when given false; and with it those right below, if `pages` says so. */
  goBack = (animated?: boolean, pages = 1): void => {
    // The second of two taps may come when the page above is still sliding away.
    if (this.freeze || this.isLeaving || !this.isLastLayer()) return;
    if (animated === false) {
      this.__goBack(pages);
      return;
    }
    this.isLeaving = true;
    this.setState({ isMoved: true, slideClass: this.isRoot ? classes.shown : classes.leaving });
    setTimeout(() => this.__goBack(pages), animation);
  };

  __goBack = (pages = 1): void => {
    // While it was leaving, the phone's own "back" may have closed the page already.
    if (this.isLastLayer()) goBackInHistory(pages, this.getAddressBelow(pages));
    // A page that is still matched, after a change of its query for one, comes back into view.
    this.shownTimer = setTimeout(() => {
      this.isLeaving = false;
      this.settle();
      this.setState({ slideClass: classes.shown, isMoved: false });
    }, animation);
  };

  handleFreeze = (freeze: boolean): void => {
    this.freeze = freeze;
  };

  cancelAnimate = (): void => {
    for (const page of document.querySelectorAll('#root > .container-pages > .container-page'))
      page.removeAttribute('style');
  };

  /** The page under the top one. */
  getPreviousElement(): HTMLElement | undefined {
    const layers = document.querySelectorAll<HTMLElement>('#root > .container-pages > .container-page');
    return layers[layers.length - 2];
  }

  private getAddressBelow(pages: number): string | undefined {
    const layers = document.querySelectorAll<HTMLElement>('#root > .container-pages');
    return layers[layers.length - 1 - pages]?.dataset.url;
  }

  private touchStart = (event: TouchEvent): void => {
    // What is swiped itself, a calendar for instance, keeps its touches.
    if ((event.target as Element).closest('.swipeable')) return;
    this.start = fingerAt(event.changedTouches[0]);
    this.err = false;
    this.isDragged = this.start.x < 0.1 * window.innerWidth;
    if (this.isDragged) this.setState({ isMoved: true });
  };

  private touchMove = (event: TouchEvent): void => {
    clearTimeout(this.stallTimer);
    if (!this.start || !this.isDragged || this.freeze || this.err) return;
    const { x, y } = fingerAt(event.changedTouches[0]);
    const distance = x - this.start.x;
    if (distance <= Math.abs(y - this.start.y)) return;
    if (event.cancelable) event.preventDefault();
    this.page.classList.add('page-wrap');
    this.page.style.transition = 'none';
    this.page.style.transform = `translate3d(${Math.min(distance, window.innerWidth)}px, 0, 0)`;
    const below = this.getPreviousElement();
    if (below)
      Object.assign(below.style, { transition: 'none', transform: `translate3d(${0.1 * x - 40}px, 0, 0)` });
    this.stallTimer = setTimeout(() => {
      this.err = true;
      this.settle();
    }, stall);
  };

  private touchEnd = (event: TouchEvent): void => {
    clearTimeout(this.stallTimer);
    const { start } = this;
    this.start = undefined;
    if (!start || !this.isDragged) return;
    this.isDragged = false;
    this.setState({ isMoved: false });
    const isHeld = this.err || this.freeze || this.isLeaving;
    if (isHeld || swipeSince(start, event.changedTouches[0]) !== 1) {
      this.settle();
      return;
    }
    this.isLeaving = true;
    this.getPreviousElement()?.removeAttribute('style');
    Object.assign(this.page.style, { transition: 'all .3s', transform: 'translate3d(100%, 0, 0)' });
    setTimeout(() => this.__goBack(), 200);
  };

  /** Brings the page and the one under it back to their places. */
  private settle(): void {
    this.getPreviousElement()?.removeAttribute('style');
    if (!this.page.style.transform) return;
    this.page.classList.remove('page-wrap');
    Object.assign(this.page.style, { transition: 'all .3s', transform: '' });
    setTimeout(() => this.page.style.removeProperty('transition'), animation);
  }

  override render() {
    const { component: Page, root: _, onTouch: __, ...props } = this.props;
    const { slideClass, isMoved, hasReturned } = this.state;
    return (
      <div
        className="container-pages"
        data-url={props.match.url}
        ref={element => void (element && (this.layer = element))}
      >
        <div
          className={`container-page ${this.isRoot ? classes.shown : slideClass}`}
          ref={element => void (element && (this.page = element))}
        >
          <LayerContext value={this.getLayer}>
            <PageBoundary goBack={this.isRoot ? undefined : this.goBack}>
              <Page {...props} wrap={this} />
            </PageBoundary>
          </LayerContext>
          {isMoved && <div className="shadow" />}
          {hasReturned && <div className="back-shield" />}
        </div>
      </div>
    );
  }

  private getLayer = () => this.layer;
}
