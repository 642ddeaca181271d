/*
 * Shows the customer list. Its loader signs in, then stores the current user and only then imports
 * the page, which customerListRoutes places among its routes.
 */
import { customerListRoutes } from '@/features/customers/routes';
import { lazyPage } from '@/framework/lazy';
import type { Match } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

const CustomerListPage = lazyPage(async () => {
  await signIn('guchen');
  await storeCurrentUser();
  return import('@/features/customers/pages/CustomerListPage');
});

export default {
  title: '客户',
  pages: { 客户: '/customers' },
  routes: (match: Match) => customerListRoutes(match, CustomerListPage),
};
