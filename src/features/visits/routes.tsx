import { customerRoutes } from '@/features/customers/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { unavailableRoutes } from '@/shared/unavailableRoutes';

const NewVisitPlanPage = lazyPage(() => import('./pages/NewVisitPlanPage'));
const AddCustomerContactPage = lazyPage(() => import('./pages/AddCustomerContactPage'));
const VisitRecordsPage = lazyPage(() => import('./pages/VisitRecordsPage'));
const VisitRegisterPage = lazyPage(() => import('./pages/VisitRegisterPage'));

/** What the visits to a customer have brought. */
export const visitRecordRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/interviewDetail/:customerID/:customerName`} component={VisitRecordsPage}>
    {records => (
      <RouteSwitch>
        {unavailableRoutes(records, ['record/:recordID'])}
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
    {register => unavailableRoutes(register, ['registerOrder/:flowID'])}
  </PageRoute>
);
