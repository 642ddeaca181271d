/*
 * Builds the route tree of the work-order center. Each exported builder takes the match of its
 * parent and appends its own segment, so a list can be mounted under any page; `routes` mounts all
 * of them under the center. The order details are nested again inside each list and also directly
 * under the center, which lets an order open above whichever page it was chosen from.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, type RouteProps, RouteSwitch } from '@/framework/routing';
import { Page as WorkorderCenterPage } from './pages/WorkorderCenterPage';
import { workorderDetailRoutes } from './routes';

/**
 * The lists are imported on demand, while the center page itself is a static import and comes with
 * this module.
 */
const WorkorderMyPage = lazyPage(() => import('./pages/WorkorderMyPage'));
const WorkorderAllPage = lazyPage(() => import('./pages/WorkorderAllPage'));
const WorkorderMySubmitPage = lazyPage(() => import('./pages/WorkorderMySubmitPage'));
const WorkorderGrabPage = lazyPage(() => import('./pages/WorkorderGrabPage'));
const GrabSetPage = lazyPage(() => import('./pages/GrabSetPage'));

export const workorderMyRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workorderMy`} component={WorkorderMyPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

export const workorderAllRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workorderAll`} component={WorkorderAllPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

export const workorderMySubmitRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workorderMySubmit`} component={WorkorderMySubmitPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

/**
 * Has a page of its own beside the details, so it needs a function that passes its match on: under
 * `/a` the settings are at `/a/workorderGrab/grabSet`.
 */
export const workorderGrabRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workorderGrab`} component={WorkorderGrabPage}>
    {grab => (
      <RouteSwitch>
        <PageRoute path={`${grab.path}/grabSet`} component={GrabSetPage} />
        {workorderDetailRoutes(grab)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/** The work-order center and, above it, its lists and the orders that are running late. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={WorkorderCenterPage}>
    {center => (
      <RouteSwitch>
        {workorderAllRoutes(center)}
        {workorderMyRoutes(center)}
        {workorderMySubmitRoutes(center)}
        {workorderGrabRoutes(center)}
        {workorderDetailRoutes(center)}
      </RouteSwitch>
    )}
  </PageRoute>
);
