import { itemRequisitionAddRoutes, spDetailRoutes } from '@/features/stock/routes';
import { permanentDetailRoutes, visitorDetailRoutes } from '@/features/visitors/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { workorderRouteEditRoutes } from './createRoutes';
import { h5WorkorderOperationRoutes } from './h5Routes';

const WorkorderDetailPage = lazyPage(() => import('./pages/WorkorderDetailPage'));
const RepairRegisterPage = lazyPage(() => import('./pages/RepairRegisterPage'));
const EventReportPage = lazyPage(() => import('./pages/EventReportPage'));
const WorkorderAddListPage = lazyPage(() => import('./pages/WorkorderAddListPage'));

export const repairRegisterRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/repairRegister`} component={RepairRegisterPage} />
);

/**
 * The pages that show one record. They stand below every page that lists records or tells of them, so a to-do, a
 * message and a push notice find them everywhere. Each kind is a line that names its route function.
 */
export const workorderDetailRoutes = (match: Match) => (
  <RouteSwitch>
    <PageRoute path={`${match.path}/workorderDetail/:workorderID`} component={WorkorderDetailPage}>
      {order => (
        <RouteSwitch>
          {h5WorkorderOperationRoutes(order)}
          {repairRegisterRoutes(order)}
          {workorderRouteEditRoutes(order)}
          {visitorDetailRoutes(order)}
          {itemRequisitionAddRoutes(order)}
        </RouteSwitch>
      )}
    </PageRoute>
    {spDetailRoutes(match)}
    {permanentDetailRoutes(match)}
  </RouteSwitch>
);

export const workorderAddListRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/workorderAddList`} component={WorkorderAddListPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

export const eventReportRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/eventReport`} component={EventReportPage}>
    {workorderDetailRoutes}
  </PageRoute>
);
