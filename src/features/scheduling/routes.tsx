/*
 * Mounts the calendar of shifts, the change of a single day and the confirmation of a set, with
 * each page's module imported on demand.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const SchedulingPage = lazyPage(() => import('./pages/SchedulingPage'));
const ScheduleAdjustPage = lazyPage(() => import('./pages/ScheduleAdjustPage'));
const ScheduleConfirmPage = lazyPage(() => import('./pages/ScheduleConfirmPage'));

/**
 * The change page is nested in the calendar's route because it works on the day selected there.
 */
export const schedulingRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/scheduling`} component={SchedulingPage}>
    {month => <PageRoute path={`${month.path}/adjust`} component={ScheduleAdjustPage} />}
  </PageRoute>
);

export const schedulingConfirmRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/schedulingConfirm/:id`} component={ScheduleConfirmPage} />
);
