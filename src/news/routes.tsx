import { PageRoute } from '@/framework/PageRoute';
import { type RouteProps, RouteSwitch } from '@/framework/routing';
import { unavailableRoutes } from '@/shared/unavailableRoutes';
import { noticePlaces } from './notificationRoute';
import { Page as NewsPage } from './pages/NewsPage';

/** The inbox and, above it, what its entries open: a feature is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={NewsPage}>
    {news => <RouteSwitch>{unavailableRoutes(news, noticePlaces)}</RouteSwitch>}
  </PageRoute>
);
