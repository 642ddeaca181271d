import { createPortal } from 'react-dom';
import { history } from './history';
import { PageWrap } from './PageWrap';
import { Route, type RouteOptions, useLocation, useMatch } from './routing';

export interface PageRouteOptions extends RouteOptions {
  /** The page is a root layer: nothing lies under it that a swipe could show. */
  root?: boolean;
  /** Whether the page can be swiped back; it can unless told otherwise. */
  onTouch?: boolean;
  /** The query says what the page is about: with another one it is another page. For pages with none above them. */
  byQuery?: boolean;
}

/**
 * A route whose page is a full-screen layer over the pages of the shorter paths.
 * The routes below it are its children: `{match => detailRoutes(match)}`.
 */
export function PageRoute(props: PageRouteOptions) {
  const { component, root, onTouch, byQuery, children } = props;
  const location = useLocation();
  const match = useMatch(props);
  if (!component || component.ignore) return <Route {...props} />;
  if (!match) return null;
  const layer = <PageWrap {...{ component, root, onTouch, match, location, history }} />;
  const address = byQuery ? match.url + location.search : match.url;
  return (
    <>
      {createPortal(layer, document.getElementById('root')!, address)}
      {children?.(match)}
    </>
  );
}
