/*
 * Shows the contact persons of the signed-in user, with the pages that open from them. The list
 * lies at the exhibit's own path and the detail of a person is nested in it. Contracts, customers,
 * projects and clues are nested in the person in turn, each feature building its routes on the
 * match it is given.
 */
import { clueAddLinkmanRoutes, clueDetailRoutes, cluesSweepcodeCardRoutes } from '@/features/clues/routes';
import { contactEditRoutes, contactOtherDetailRoutes } from '@/features/contactPersons/routes';
import { contractDetailsRoutes } from '@/features/contracts/routes';
import { customerRoutes } from '@/features/customers/routes';
import { projectDetailsRoutes } from '@/features/projects/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

/**
 * The order counts: the page's module is imported only after the sign-in and after the current
 * user is stored. If either step fails, the whole load fails.
 */
const PersonalContactListPage = lazyPage(async () => {
  await signIn('guchen');
  await storeCurrentUser();
  return import('@/features/contactPersons/pages/PersonalContactListPage');
});
/**
 * Does not sign in itself; the loader of the list that it is nested in does that.
 */
const PersonalContactDetailPage = lazyPage(
  () => import('@/features/contactPersons/pages/PersonalContactDetailPage'),
);

/**
 * The empty path opens the list itself. The other link goes straight to a route nested in the
 * list, with 3016 as its id.
 */
export default {
  title: '联系人',
  pages: { 联系人: '', 项目的联系人: '/contactOtherDetail/3016' },
  routes: ({ path }: Match) => (
    <PageRoute path={path} component={PersonalContactListPage}>
      {list => (
        <RouteSwitch>
          <PageRoute path={`${list.path}/contactDetail/:id`} component={PersonalContactDetailPage}>
            {person => (
              <RouteSwitch>
                {contactEditRoutes(person)}
                {contractDetailsRoutes(person)}
                {customerRoutes(person)}
                {projectDetailsRoutes(person)}
                {clueDetailRoutes(person)}
              </RouteSwitch>
            )}
          </PageRoute>
          {contactOtherDetailRoutes(list)}
          {cluesSweepcodeCardRoutes(list)}
          {clueAddLinkmanRoutes(list)}
        </RouteSwitch>
      )}
    </PageRoute>
  ),
};
