import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const WorkorderCreate = lazyPage(() => import('./pages/WorkorderCreate'));

/** Fills in an order that exists, for the route that is to be taken. */
export const workorderRouteEditRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/routeEdit/:id/:stateID/:routeID?`} component={WorkorderCreate} />
);

/** Makes an order of the catalogue that the address names: reports, applications, feedback. */
export const workorderCreateRoutes = (match: Match) => (
  <RouteSwitch>
    <PageRoute path={`${match.path}/create/:code`} component={WorkorderCreate} />
    <PageRoute path={`${match.path}/edit/:id/:stateID/:nextNodeID`} component={WorkorderCreate} />
    {workorderRouteEditRoutes(match)}
  </RouteSwitch>
);
