/*
 * Builds the nested routes for visit records, visit plans and registrations. A parent hands its
 * match to a function here, which puts its own path behind the parent's and passes the longer
 * match on to its children, so the same records can hang below different pages. The pages read the
 * parameters by the names given in the paths, so a name must be changed in both places.
 */
import { customerRoutes } from '@/features/customers/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const NewVisitPlanPage = lazyPage(() => import('./pages/NewVisitPlanPage'));
const AddCustomerContactPage = lazyPage(() => import('./pages/AddCustomerContactPage'));
/**
 * Also reachable from below a new plan, since visitPlanRoutes calls visitRecordRoutes with its own
 * match.
 */
const VisitRecordsPage = lazyPage(() => import('./pages/VisitRecordsPage'));
const VisitRecordDetailPage = lazyPage(() => import('./pages/VisitRecordDetailPage'));
const VisitRegisterPage = lazyPage(() => import('./pages/VisitRegisterPage'));
/**
 * Its flowID is the ID of the template that was chosen on the page above it.
 */
const VisitRegisterFormPage = lazyPage(() => import('./pages/VisitRegisterFormPage'));

/** What the visits to a customer have brought. */
export const visitRecordRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/interviewDetail/:customerID/:customerName`} component={VisitRecordsPage}>
    {records => (
      <RouteSwitch>
        <PageRoute path={`${records.path}/record/:recordID`} component={VisitRecordDetailPage}>
          {record => filesPreviewRoute({ match: record })}
        </PageRoute>
        {customerRoutes(records)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/** A new plan; the ID 0 leaves the customer open. */
export const visitPlanRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/interadd/:enterpriseID`} component={NewVisitPlanPage}>
    {plan => (
      <RouteSwitch>
        <PageRoute
          path={`${plan.path}/addcontact/:customerID/:customerName`}
          component={AddCustomerContactPage}
        />
        {visitRecordRoutes(plan)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/** A visit that has been made; the ID 0 stands for no plan. */
export const visitRegisterRoutes = ({ path }: Match) => (
  <PageRoute
    path={`${path}/interviewRegister/:visitPlanID/:customerID/:customerName`}
    component={VisitRegisterPage}
  >
    {register => (
      <PageRoute path={`${register.path}/registerOrder/:flowID`} component={VisitRegisterFormPage} />
    )}
  </PageRoute>
);
