import { attendanceRepairRoutes } from '@/features/attendance/routes';
import { addressBookRoutes, oaContactRoutes } from '@/features/contacts/routes';
import { remoteControlRoutes, securityVideoRoutes } from '@/features/control/routes';
import { equipmentRoutes } from '@/features/equipment/routes';
import { fileLibraryRoutes } from '@/features/files/routes';
import { informationRoutes } from '@/features/notices/routes';
import { processCenterRoutes } from '@/features/process/routes';
import { schedulingRoutes } from '@/features/scheduling/routes';
import { itemRequisitionRoutes, purchaseRoutes, returnRoutes, stockRoutes } from '@/features/stock/routes';
import { applyVisitRoutes } from '@/features/visitors/routes';
import { workorderCreateRoutes } from '@/features/workorder/createRoutes';
import {
  eventReportRoutes,
  workorderAddListRoutes,
  workorderDetailRoutes,
} from '@/features/workorder/routes';
import { PageRoute } from '@/framework/PageRoute';
import { type RouteProps, RouteSwitch } from '@/framework/routing';
import { Page as HomePage } from './pages/HomePage';

/** The home page and, above it, the features: each is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={HomePage}>
    {home => (
      <RouteSwitch>
        {workorderDetailRoutes(home)}
        {workorderCreateRoutes(home)}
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
