import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type RouteProps, RouteSwitch } from '@/framework/routing';
import { noticePlaces } from './notificationRoute';
import { unavailableRoutes } from './unavailableRoutes';

const NewsPage = lazyPage(() => import('./pages/NewsPage'));

/** The inbox and, above it, what its entries open: a feature is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={NewsPage}>
    {news => <RouteSwitch>{unavailableRoutes(news, noticePlaces)}</RouteSwitch>}
  </PageRoute>
);
