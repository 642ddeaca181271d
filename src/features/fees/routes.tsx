import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const FeeQueryPage = lazyPage(() => import('./pages/FeeQueryPage'));
const ArrearsDetailPage = lazyPage(() => import('./pages/ArrearsDetailPage'));

/** What a customer owes: for one contract, or with 0 in its place for all. */
export const oweDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/oweDetail/:customerID/:bindtableID`} component={ArrearsDetailPage} />
);

/** What the list of arrears leads to. */
export const feeDetailRoutes = (match: Match) => (
  <RouteSwitch>
    {oweDetailRoutes(match)}
    <PageRoute path={`${match.path}/query`} component={FeeQueryPage}>
      {oweDetailRoutes}
    </PageRoute>
  </RouteSwitch>
);
