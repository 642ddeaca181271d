import { createHashHistory, type To } from 'history';

export type { History, Location, To } from 'history';

/** A route is the part of the address behind "#". */
export const history = createHashHistory();

/**
 * Goes back one entry. A page that was opened by its address has none before it:
 * then the first page of its area takes its place.
 */
export function goBackInHistory(): void {
  if (window.history.state?.idx !== 0) {
    history.back();
    return;
  }
  const [, area, deeper] = history.location.pathname.split('/');
  history.replace(deeper === undefined ? '/home' : `/${area}`);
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
