/*
 * Places the process pages in the route tree. Each exported function builds its path from the
 * match it is given, so the two lists can hang below the process centre or below another page. The
 * pages are loaded lazily, and all three can open the pages of single items above themselves.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { faceRoutes } from '@/my/faceRoutes';
import { noticePlaces } from '@/news/notificationRoute';
import { unavailableRoutes } from '@/shared/unavailableRoutes';

const ProcessCenterPage = lazyPage(() => import('./pages/ProcessCenterPage'));
const ProcessWaitPage = lazyPage(() => import('./pages/ProcessWaitPage'));
const ProcessDispatchPage = lazyPage(() => import('./pages/ProcessDispatchPage'));

/** The pages of the items that are listed. */
const itemRoutes = (match: Match) => (
  <RouteSwitch>
    {faceRoutes(match)}
    {unavailableRoutes(match, [...noticePlaces, 'authorityChangeDetail'])}
  </RouteSwitch>
);

export const processWaitRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processWait`} component={ProcessWaitPage}>
    {itemRoutes}
  </PageRoute>
);

export const processDispatchRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processDispatch`} component={ProcessDispatchPage}>
    {itemRoutes}
  </PageRoute>
);

/**
 * The nested routes get the centre's own match, so here the list of what waits lies at
 * `processCenter/processWait`.
 */
export const processCenterRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processCenter`} component={ProcessCenterPage}>
    {center => (
      <RouteSwitch>
        {processWaitRoutes(center)}
        {processDispatchRoutes(center)}
        {itemRoutes(center)}
      </RouteSwitch>
    )}
  </PageRoute>
);
