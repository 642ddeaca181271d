import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';

const UnavailablePage = lazyPage(() => import('./pages/UnavailablePage'));

/**
 * Places that something leads to, though their features may not be there yet. They stand last in a `RouteSwitch`:
 * a feature that is mounted before them is found first.
 */
export const unavailableRoutes = ({ path }: { path: string }, places: readonly string[]) =>
  places.map(place => <PageRoute key={place} path={`${path}/${place}`} component={UnavailablePage} />);
