/*
 * Builds the routes of the H5 pages from small functions that each append one segment to the match
 * they are given. That lets the same page hang at several places: `routes` puts the create,
 * maintenance and detail pages above an order, and some of them at the top level too, next to
 * pages borrowed from other features. `h5WorkorderOperationRoutes` bundles the operations for use
 * under another page. A new address in `routes` belongs before the closing redirect to `/home`.
 */
import { attendanceRoutes } from '@/features/attendance/routes';
import { h5PlaybackRoutes } from '@/features/control/routes';
import { visitApplyAddRoutes } from '@/features/visitors/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, Redirect, type RouteProps, RouteSwitch } from '@/framework/routing';

/**
 * Each page is imported on demand, so opening one address does not need the code of the others.
 */
const H5MaintenanceOrderPage = lazyPage(() => import('./pages/H5MaintenanceOrderPage'));
const H5WorkorderCreate = lazyPage(() => import('./pages/H5WorkorderCreate'));
const H5OrderDetailPage = lazyPage(() => import('./pages/H5OrderDetailPage'));
const MaintenanceRegisterPage = lazyPage(() => import('./pages/MaintenanceRegisterPage'));
const InspectionRegisterPage = lazyPage(() => import('./pages/InspectionRegisterPage'));
const PatrolPointRegisterPage = lazyPage(() => import('./pages/PatrolPointRegisterPage'));
const PatrolTrackPage = lazyPage(() => import('./pages/PatrolTrackPage'));
const QrPage = lazyPage(() => import('./pages/QrPage'));
const StaticImagePage = lazyPage(() => import('./pages/StaticImagePage'));

/**
 * New and existing orders share one component, which has to tell them apart by the parameters:
 * `code` for a new one, `id` and `stateID` for an existing one, with `routeID` optional.
 */
export const h5WorkOrderCreateRoutes = ({ path }: Match) => (
  <RouteSwitch>
    <PageRoute path={`${path}/create/:code`} byQuery component={H5WorkorderCreate} />
    <PageRoute path={`${path}/h5Edit/:id/:stateID/:routeID?`} component={H5WorkorderCreate} />
  </RouteSwitch>
);
export const h5WbRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/wb`} byQuery component={MaintenanceRegisterPage} />
);
/**
 * The parameter is called `workorderID`, the same as in the `workorderDetail` route that this one
 * is nested in.
 */
export const h5WbDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/wbDetail/:workorderID`} component={H5OrderDetailPage} />
);
/**
 * Mounted at the top level and among the operations, but not under `workorderDetail`, which takes
 * just the create, maintenance and detail routes.
 */
export const h5xjRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/h5xj`} byQuery component={InspectionRegisterPage} />
);
export const h5xgRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/h5xg`} byQuery component={PatrolPointRegisterPage} />
);
export const qrcodeRoutes = ({ path }: Match) => <PageRoute path={`${path}/qrcode`} component={QrPage} />;
export const h5picRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/pic`} component={StaticImagePage} />
);

/** What is registered or looked up at the equipment of an order, above its page. */
export const h5WorkorderOperationRoutes = (match: Match) => (
  <RouteSwitch>
    {h5WbRoutes(match)}
    {h5WorkOrderCreateRoutes(match)}
    {h5WbDetailRoutes(match)}
    {h5xjRoutes(match)}
    {h5xgRoutes(match)}
    <PageRoute path={`${match.path}/xgRoute`} component={PatrolTrackPage} />
  </RouteSwitch>
);

/** Pages that are opened by their address, in a plain browser too. They have no menus, and nothing lies below them. */
export const routes = ({ match }: RouteProps) => (
  <RouteSwitch>
    <PageRoute path={`${match.path}/workorderDetail/:workorderID`} component={H5MaintenanceOrderPage}>
      {order => (
        <RouteSwitch>
          {h5WorkOrderCreateRoutes(order)}
          {h5WbRoutes(order)}
          {h5WbDetailRoutes(order)}
        </RouteSwitch>
      )}
    </PageRoute>
    {h5WorkOrderCreateRoutes(match)}
    {h5xjRoutes(match)}
    {h5xgRoutes(match)}
    {qrcodeRoutes(match)}
    {h5picRoutes(match)}
    {attendanceRoutes(match)}
    {h5PlaybackRoutes(match)}
    {visitApplyAddRoutes(match)}
    <Redirect to="/home" />
  </RouteSwitch>
);
