import { attendanceRepairRoutes } from '@/attendance/routes';
import { addressBookRoutes, oaContactRoutes } from '@/contacts/routes';
import { remoteControlRoutes, securityVideoRoutes } from '@/control/routes';
import { equipmentRoutes } from '@/equipment/routes';
import { fileLibraryRoutes } from '@/files/routes';
import { PageRoute } from '@/framework/PageRoute';
import { type RouteProps, RouteSwitch } from '@/framework/routing';
import { informationRoutes } from '@/notices/routes';
import { processCenterRoutes } from '@/process/routes';
import { schedulingRoutes } from '@/scheduling/routes';
import { itemRequisitionRoutes, purchaseRoutes, returnRoutes, stockRoutes } from '@/stock/routes';
import { applyVisitRoutes } from '@/visitors/routes';
import { eventReportRoutes, workorderAddListRoutes, workorderDetailRoutes } from '@/workorder/routes';
import { Page as HomePage } from './pages/HomePage';

/** The home page and, above it, the features: each is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={HomePage}>
    {home => (
      <RouteSwitch>
        {workorderDetailRoutes(home)}
        {workorderAddListRoutes(home)}
        {eventReportRoutes(home)}
        {informationRoutes(home)}
        {processCenterRoutes(home)}
        {fileLibraryRoutes(home)}
        {oaContactRoutes(home)}
        {addressBookRoutes(home)}
        {attendanceRepairRoutes(home)}
        {schedulingRoutes(home)}
        {equipmentRoutes(home)}
        {applyVisitRoutes(home)}
        {remoteControlRoutes(home)}
        {securityVideoRoutes(home)}
        {itemRequisitionRoutes(home)}
        {purchaseRoutes(home)}
        {returnRoutes(home)}
        {stockRoutes(home)}
      </RouteSwitch>
    )}
  </PageRoute>
);
