import {
  Children,
  type ComponentType,
  createContext,
  Fragment,
  isValidElement,
  type ReactElement,
  type ReactNode,
  useContext,
  useEffect,
  useLayoutEffect,
  useMemo,
  useState,
} from 'react';
import { parse } from 'regexparam';
import { type History, history, type Location } from './history';

export interface Match<P extends Record<string, string | undefined> = Record<string, any>> {
  /** The pattern that matched, and the part of the address that it matched. */
  path: string;
  url: string;
  params: P;
  isExact: boolean;
  searchParams?: URLSearchParams;
}

export interface RouteProps {
  match: Match;
  location: Location;
  history: History;
}

const LocationContext = createContext<Location>(history.location);
export const useLocation = () => useContext(LocationContext);

export function Router({ children }: { children: ReactNode }) {
  const [location, setLocation] = useState(history.location);
  useLayoutEffect(() => {
    // The location may have changed between the first rendering and this effect.
    setLocation(history.location);
    return history.listen(update => setLocation(update.location));
  }, []);
  return <LocationContext value={location}>{children}</LocationContext>;
}

/** A parameter that can't be decoded is kept as it stands in the address. */
function decode(text: string): string {
  try {
    return decodeURIComponent(text);
  } catch {
    return text;
  }
}

/** A text as one part of a path, whatever is in it: the page behind it has it back as a parameter. */
export const pathPart = (text: string): string =>
  encodeURIComponent(text || ' ').replace(/^\.+$/, dots => dots.replace(/\./g, '%2E'));

const patterns = new Map<string, { keys: string[]; pattern: RegExp }>();

/** Matches a path and every path below it. */
export function matchPath(path: string, pathname: string, exact = false): Match | undefined {
  if (!patterns.has(path)) patterns.set(path, parse(path, true));
  const { keys, pattern } = patterns.get(path)!;
  const found = pattern.exec(pathname);
  if (!found) return undefined;
  const url = found[0].replace(/\/$/, '') || '/';
  const isExact = url === (pathname.replace(/\/$/, '') || '/');
  if (exact && !isExact) return undefined;
  const params = Object.fromEntries(
    keys.map((key, index) => [key, found[index + 1] && decode(found[index + 1])]),
  );
  return { path, url, params, isExact };
}

interface RouteElementProps {
  path: string;
  exact?: boolean;
}

export type PageComponent = ComponentType<any> & { ignore?: boolean };

export interface RouteOptions extends RouteElementProps {
  component?: PageComponent;
  render?: (props: RouteProps) => ReactNode;
  /** The routes below this one. They are asked for only when it matches, so features can mount each other. */
  children?: (match: Match) => ReactNode;
}

/** The match, which stays the same object as long as nothing in it has changed. */
export function useMatch({ path, exact }: RouteElementProps): Match | undefined {
  const { pathname, search } = useLocation();
  const match = matchPath(path, pathname, exact);
  return useMemo(() => match, [match?.url, match?.isExact, path, search]);
}

/** Shows its content in place while its path matches, without a layer. */
export function Route({ component: Content, render, children, ...route }: RouteOptions) {
  const location = useLocation();
  const match = useMatch(route);
  if (!match) return null;
  const props = { match, location, history };
  return (
    <>
      {Content ? <Content {...props} /> : render?.(props)}
      {children?.(match)}
    </>
  );
}

type RouteElement = ReactElement<
  Partial<RouteElementProps> & { component?: PageComponent; children?: ReactNode }
>;

function* routesIn(children: ReactNode): Generator<RouteElement> {
  for (const child of Children.toArray(children)) {
    if (!isValidElement(child)) continue;
    const route = child as RouteElement;
    // A route function may answer a `RouteSwitch` of its own: its routes count as if they stood here.
    if (route.type === Fragment || route.type === RouteSwitch) yield* routesIn(route.props.children);
    else yield route;
  }
}

/** The first of some routes that matches; an element without a path always does. */
export function findRoute(routes: ReactNode, pathname: string): RouteElement | undefined {
  for (const route of routesIn(routes)) {
    const { path, exact } = route.props;
    if (path === undefined || matchPath(path, pathname, exact)) return route;
  }
}

/** Renders only the first of its routes that matches. */
export function RouteSwitch({ children }: { children: ReactNode }) {
  return findRoute(children, useLocation().pathname) ?? null;
}

export function Redirect({ to }: { to: string }) {
  useEffect(() => history.replace(to), [to]);
  return null;
}
