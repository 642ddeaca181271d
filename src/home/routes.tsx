import { PageRoute } from '@/framework/PageRoute';
import { type RouteProps, RouteSwitch } from '@/framework/routing';
import { menuPlaces } from './menu';
import { noticePlaces } from './notificationRoute';
import { Page as HomePage } from './pages/HomePage';
import { informationRoutes } from './parkNoticeRoutes';
import { processCenterRoutes } from './processRoutes';
import { unavailableRoutes } from './unavailableRoutes';

/** The home page and, above it, the features: each is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={HomePage}>
    {home => (
      <RouteSwitch>
        {informationRoutes(home)}
        {processCenterRoutes(home)}
        {unavailableRoutes(home, [...menuPlaces, ...noticePlaces, 'addressBook'])}
      </RouteSwitch>
    )}
  </PageRoute>
);
