import { type Match, RouteSwitch } from '@/framework/routing';
import { faceRoutes } from '@/my/faceRoutes';
import { unavailableRoutes } from '@/shared/unavailableRoutes';

/** What auditors decide on: each kind of document is a line that names its route function. */
export const spDetailRoutes = (match: Match) => (
  <RouteSwitch>
    {faceRoutes(match)}
    {unavailableRoutes(match, [
      'purchaseDetail',
      'returnDetail',
      'takeStockDetail',
      'schedulingConfirm',
      'warehousingDetail',
      'scrapDetail',
      'authorityChangeDetail',
      'ticketApprovalDetail',
      'alarmRecordDetail',
      'borrowDetail',
      'borrowRevertDetail',
    ])}
  </RouteSwitch>
);
