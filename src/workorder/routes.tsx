import { type Match, RouteSwitch } from '@/framework/routing';
import { unavailableRoutes } from '@/shared/unavailableRoutes';
import { spDetailRoutes } from '@/stock/routes';

/**
 * The pages that show one record. They stand below every page that lists records or tells of them, so a to-do, a
 * message and a push notice find them everywhere. Each kind is a line that names its route function.
 */
export const workorderDetailRoutes = (match: Match) => (
  <RouteSwitch>
    {spDetailRoutes(match)}
    {unavailableRoutes(match, ['workorderDetail', 'permanentDetail'])}
  </RouteSwitch>
);
