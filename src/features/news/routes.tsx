import { workorderDetailRoutes } from '@/features/workorder/routes';
import { PageRoute } from '@/framework/PageRoute';
import type { RouteProps } from '@/framework/routing';
import { Page as NewsPage } from './pages/NewsPage';

/** The inbox and, above it, the records that its entries are about. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={NewsPage}>
    {workorderDetailRoutes}
  </PageRoute>
);
