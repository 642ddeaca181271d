/*
 * Nests the equipment addresses: the list, one equipment, its orders of one type, and the details
 * of an order. Each level extends the path of the match above it. The order page can therefore
 * read equipmentID as well as its own equipmentRecordType.
 */
import { workorderDetailRoutes } from '@/features/workorder/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { withRight } from '@/shared/withRight';

/**
 * Ties the list page to the right named 'Equipment'. Like the pages below, it is wrapped once,
 * outside the route function, to keep its identity between renders.
 */
const EquipmentListPage = withRight(
  'Equipment',
  lazyPage(() => import('./pages/EquipmentListPage')),
);
const EquipmentDetailPage = lazyPage(() => import('./pages/EquipmentDetailPage'));
const EquipmentRecordPage = lazyPage(() => import('./pages/EquipmentRecordPage'));

export const equipmentRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/equipment`} component={EquipmentListPage}>
    {list => (
      <PageRoute path={`${list.path}/equipmentDetail/:equipmentID`} component={EquipmentDetailPage}>
        {detail => (
          <PageRoute
            path={`${detail.path}/equipmentRecord/:equipmentRecordType`}
            component={EquipmentRecordPage}
          >
            {workorderDetailRoutes}
          </PageRoute>
        )}
      </PageRoute>
    )}
  </PageRoute>
);
