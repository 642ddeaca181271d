/** A place of the finger, and when it was there. */
export interface Finger {
  x: number;
  y: number;
  time: number;
}

/** A finger that would cross the screen in so many milliseconds is fast. */
const fast = 1500;

type Place = Pick<Touch, 'pageX' | 'pageY'>;

export const fingerAt = ({ pageX, pageY }: Place): Finger => ({ x: pageX, y: pageY, time: Date.now() });

/**
 * What a finger has done that came down at `start` and is lifted: 1 for a swipe to the right, -1 for one to the left.
 * It must go a quarter of the screen's width, or fast, and more sideways than up or down.
 */
export function swipeSince(start: Finger | undefined, place: Place): -1 | 0 | 1 {
  if (!start) return 0;
  const { x, y, time } = fingerAt(place);
  const way = x - start.x;
  if (Math.abs(way) <= Math.abs(y - start.y)) return 0;
  const share = Math.abs(way) / window.innerWidth;
  const isFlick = share > 0.05 && share > (time - start.time) / fast;
  return isFlick || share > 0.25 ? (Math.sign(way) as -1 | 1) : 0;
}

/**
 * Calls `tell` for every swipe over an element that starts where `mayBegin` allows: with 1 for one to the right, with
 * -1 for one to the left. Answers the function that stops listening.
 */
export function listenForSwipes(
  element: HTMLElement,
  mayBegin: (x: number) => boolean,
  tell: (way: -1 | 1) => void,
): () => void {
  let start: Finger | undefined;
  const begin = ({ touches, target }: TouchEvent) => {
    // A row with buttons behind it is drawn aside.
    const isFree = touches.length === 1 && !(target as Element).closest('.adm-swipe-action');
    start = isFree && mayBegin(touches[0].pageX) ? fingerAt(touches[0]) : undefined;
  };
  const end = ({ changedTouches: [touch] }: TouchEvent) => {
    const way = swipeSince(start, touch);
    start = undefined;
    if (way) tell(way);
  };
  element.addEventListener('touchstart', begin, { passive: true });
  element.addEventListener('touchend', end);
  return () => {
    element.removeEventListener('touchstart', begin);
    element.removeEventListener('touchend', end);
  };
}
