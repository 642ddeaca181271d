/*
 * Binds the attendance addresses to their pages, each handed to `lazyPage` as an import function,
 * so no page module is imported statically here. Both exports build their paths on the match they
 * are given, so they can be mounted under any parent path.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const ClockInPage = lazyPage(() => import('./pages/ClockInPage'));
const AttendanceRepairListPage = lazyPage(() => import('./pages/AttendanceRepairListPage'));
const AttendanceRepairFormPage = lazyPage(() => import('./pages/AttendanceRepairFormPage'));
const AttendanceRepairDetailPage = lazyPage(() => import('./pages/AttendanceRepairDetailPage'));

export const attendanceRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/attendance`} component={ClockInPage} />
);

/**
 * The form and the detail are children of the list's route and extend `list.path`: below a parent
 * `/x`, the address `/x/attendanceRepair/repairDetail/12` opens the detail with the string '12' as
 * `id`.
 */
export const attendanceRepairRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/attendanceRepair`} component={AttendanceRepairListPage}>
    {list => (
      <RouteSwitch>
        <PageRoute path={`${list.path}/repairAdd`} component={AttendanceRepairFormPage} />
        <PageRoute path={`${list.path}/repairDetail/:id`} component={AttendanceRepairDetailPage} />
      </RouteSwitch>
    )}
  </PageRoute>
);
