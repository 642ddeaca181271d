import { createHashHistory, type To } from 'history';

export type { History, Location, To } from 'history';

/** A popup or dialog over a page. The phone's "back" closes it; the page stays open, with all that was typed in it. */
interface Cover {
  /** The layer of the page. */
  layer: Element;
  close: () => void;
}

const covers: Cover[] = [];
let isOwnBack = false;
let isReturning = false;

let tellCovered: (isCovered: boolean) => void = () => {};

/** Sets the callback for the first popup that opens over a page, and for the last one that closes. */
export function onCovered(tell: (isCovered: boolean) => void): void {
  tellCovered = tell;
}

export function coverPage(cover: Cover): () => void {
  covers.push(cover);
  if (covers.length === 1) tellCovered(true);
  return () => {
    covers.splice(covers.indexOf(cover), 1);
    if (covers.length === 0) tellCovered(false);
  };
}

/** Closes what was opened last over the top page; answers whether there was anything. */
export function closeCover(): boolean {
  const cover = covers.filter(({ layer }) => !layer.nextElementSibling).pop();
  cover?.close();
  return !!cover;
}

// In the capture phase, so before the router. An entry without a state is new: somebody has typed the address.
window.addEventListener(
  'popstate',
  event => {
    const isBack = event.state && !isOwnBack && !isReturning;
    isOwnBack = false;
    if (isReturning || (isBack && closeCover())) {
      event.stopImmediatePropagation();
      isReturning = !isReturning;
      if (isReturning) window.history.forward();
    }
  },
  true,
);
window.addEventListener('hashchange', event => isReturning && event.stopImmediatePropagation(), true);

/** A route is the part of the address behind "#". */
export const history = createHashHistory();

/** How many pages were open before this one, as far as is known. One that was opened by its address has none. */
function countEarlierPages(): number {
  const count = window.history.state?.idx;
  // Where somebody has set the address since, the count is lost.
  return Number.isInteger(count) ? count : 1;
}

export const hasEarlierPage = (): boolean => countEarlierPages() > 0;

function firstOfArea(): string {
  const [, area, deeper] = history.location.pathname.split('/');
  return deeper === undefined ? '/home' : `/${area}`;
}

/**
 * Goes back by so many entries. Where a page was opened by its address there are too few: then it goes to the page
 * that lies `below`, or else to the first one of its area.
 */
export function goBackInHistory(entries = 1, below = firstOfArea()): void {
  const steps = Math.min(entries, countEarlierPages());
  const replace = () => steps < entries && history.replace(below);
  if (steps === 0) {
    replace();
    return;
  }
  isOwnBack = true;
  const stop = history.listen(() => {
    stop();
    replace();
  });
  history.go(-steps);
}

export const routeActions = {
  push: (path: To) => ({ type: '@@router/push', data: path }),
  replace: (path: To) => ({ type: '@@router/replace', data: path }),
  goBack: () => ({ type: '@@router/goBack' }),
};

/** Lets effects navigate with `put(routeActions.push(…))`. */
export const routerModel = {
  namespace: '@@router',
  state: {},
  reducers: {},
  effects: {
    push: ({ data }: { data: To }) => history.push(data),
    replace: ({ data }: { data: To }) => history.replace(data),
    goBack: () => goBackInHistory(),
  },
};
