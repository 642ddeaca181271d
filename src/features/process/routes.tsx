/*
 * Maps the process pages to paths below whichever route mounts them, and nests the work order
 * details under each. The pages are loaded by dynamic import.
 */
import { workorderDetailRoutes } from '@/features/workorder/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const ProcessCenterPage = lazyPage(() => import('./pages/ProcessCenterPage'));
const ProcessWaitPage = lazyPage(() => import('./pages/ProcessWaitPage'));
const ProcessDispatchPage = lazyPage(() => import('./pages/ProcessDispatchPage'));

export const processWaitRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processWait`} component={ProcessWaitPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

export const processDispatchRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processDispatch`} component={ProcessDispatchPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

/**
 * Passes its own match down, so the to-do and dispatch pages also exist below processCenter, as in
 * processCenter/processWait, built by the same functions as outside it.
 */
export const processCenterRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/processCenter`} component={ProcessCenterPage}>
    {center => (
      <RouteSwitch>
        {processWaitRoutes(center)}
        {processDispatchRoutes(center)}
        {workorderDetailRoutes(center)}
      </RouteSwitch>
    )}
  </PageRoute>
);
