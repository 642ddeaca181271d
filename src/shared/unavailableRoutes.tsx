import type { ReactNode } from 'react';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { findRoute, type Match } from '@/framework/routing';

const UnavailablePage = lazyPage(() => import('./pages/UnavailablePage'));

/**
 * Places that something leads to, though their features may not be there yet. They stand last in a `RouteSwitch`:
 * a feature that is mounted before them is found first.
 */
export const unavailableRoutes = ({ path }: Pick<Match, 'path'>, places: readonly string[]) =>
  places.map(place => <PageRoute key={place} path={`${path}/${place}`} component={UnavailablePage} />);

/** Whether a path leads to a feature that is there. */
export function isAvailable(routes: ReactNode, pathname: string): boolean {
  const route = findRoute(routes, pathname);
  return !!route && route.props.component !== UnavailablePage;
}
