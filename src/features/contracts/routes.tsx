import { filesPreviewRoute } from '@/features/files/routes';
import { projectDetailsRoutes } from '@/features/projects/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const ContractDetailPage = lazyPage(() => import('./pages/ContractDetailPage'));

/** A contract, above it its files, related contracts and the project that it came from. */
export const contractDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/contractdetails/:contractID`} component={ContractDetailPage}>
    {detail => (
      <RouteSwitch>
        {filesPreviewRoute({ match: detail })}
        {contractDetailsRoutes(detail)}
        {projectDetailsRoutes(detail)}
      </RouteSwitch>
    )}
  </PageRoute>
);
