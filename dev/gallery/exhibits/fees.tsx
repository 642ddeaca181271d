/*
 * Shows the collection of fees and the arrival of a payment. FeeCollectionPage serves two routes,
 * the whole list and the debts of one customer, told apart by the customerID in the path, and both
 * have the fee details nested below. Each loader signs in before it imports its page, so any link
 * may be opened first.
 */
import { feeDetailRoutes } from '@/features/fees/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { signIn } from '../signIn';

const FeeCollectionPage = lazyPage(async () => {
  await signIn('guchen');
  return import('@/features/fees/pages/FeeCollectionPage');
});

const PaymentArrivalPage = lazyPage(async () => {
  await signIn('guchen');
  return import('@/features/fees/pages/PaymentArrivalPage');
});

export default {
  title: '费用',
  pages: {
    费用收缴: '/list',
    一个客户的欠费: '/customer/505',
    到账详情: '/accountDetail/680001',
  },
  routes: ({ path }: Match) => (
    <RouteSwitch>
      <PageRoute path={`${path}/list`} component={FeeCollectionPage}>
        {feeDetailRoutes}
      </PageRoute>
      <PageRoute path={`${path}/customer/:customerID`} component={FeeCollectionPage}>
        {feeDetailRoutes}
      </PageRoute>
      <PageRoute path={`${path}/accountDetail/:id`} component={PaymentArrivalPage} />
    </RouteSwitch>
  ),
};
