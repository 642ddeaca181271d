/*
 * Puts the report page at `writeweekly` below the matched path and imports its code on demand.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const WeeklyWritePage = lazyPage(() => import('./pages/WeeklyWritePage'));

export const writeWeeklyRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/writeweekly`} component={WeeklyWritePage} />
);
