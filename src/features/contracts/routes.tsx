import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { unavailableRoutes } from '@/shared/unavailableRoutes';

const ContractDetailPage = lazyPage(() => import('./pages/ContractDetailPage'));

/** A contract, above it its files, related contracts and the project that it came from. */
export const contractDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/contractdetails/:contractID`} component={ContractDetailPage}>
    {detail => (
      <RouteSwitch>
        {filesPreviewRoute({ match: detail })}
        {contractDetailsRoutes(detail)}
        {unavailableRoutes(detail, ['projectdetails/:projectID'])}
      </RouteSwitch>
    )}
  </PageRoute>
);
