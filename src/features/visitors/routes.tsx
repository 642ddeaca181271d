/*
 * Builds the route elements of the visitor pages as functions of a parent's match, so that a page
 * can hang under more than one parent. Each path begins with the path of the match that is handed
 * in, and a page with further pages below it passes its own match on to them. The pages are loaded
 * through dynamic imports.
 */
import { workorderDetailRoutes } from '@/features/workorder/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const MyVisitorsPage = lazyPage(() => import('./pages/MyVisitorsPage'));
const VisitorApplyPage = lazyPage(() => import('./pages/VisitorApplyPage'));
const VisitorEditPage = lazyPage(() => import('./pages/VisitorEditPage'));
const VisitorDetailPage = lazyPage(() => import('./pages/VisitorDetailPage'));
const PermanentDetailPage = lazyPage(() => import('./pages/PermanentDetailPage'));

/**
 * Used under both parents below, so the same edit page opens at `…/applyVisit/visitorAdd` and at
 * `…/visitApplyAdd/visitorAdd`.
 */
const visitorAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/visitorAdd`} component={VisitorEditPage} />
);

export const applyVisitRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/applyVisit`} component={MyVisitorsPage}>
    {visitors => (
      <RouteSwitch>
        {visitorAddRoutes(visitors)}
        {workorderDetailRoutes(visitors)}
      </RouteSwitch>
    )}
  </PageRoute>
);

export const visitApplyAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/visitApplyAdd`} component={VisitorApplyPage}>
    {visitorAddRoutes}
  </PageRoute>
);

export const visitorDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/visitorDetail`} component={VisitorDetailPage} />
);

export const permanentDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/permanentDetail/:permanentID`} component={PermanentDetailPage} />
);
