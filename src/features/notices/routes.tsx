/*
 * Declares the routes of the notices, whose pages are loaded on first use. The detail route is
 * used twice, below the list and directly below the given match, so a notice can open with or
 * without the list underneath.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const ParkNoticeListPage = lazyPage(() => import('./pages/ParkNoticeListPage'));
const ParkNoticeDetailPage = lazyPage(() => import('./pages/ParkNoticeDetailPage'));

const informationDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/informationDetail/:id`} component={ParkNoticeDetailPage} />
);

export const informationRoutes = (match: Match) => (
  <>
    <PageRoute path={`${match.path}/information`} component={ParkNoticeListPage}>
      {informationDetailRoutes}
    </PageRoute>
    {informationDetailRoutes(match)}
  </>
);
