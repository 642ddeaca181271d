/*
 * Builds the nested routes of the contacts, once as a tree of departments and once as a flat
 * address book. Each function receives the match of its parent and puts that path before its own,
 * so a page can be opened on top of any level. The department routes contain themselves, which
 * lets the address grow by an ID and a name for each level.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { isEditor } from './isEditor';

/**
 * The import() sits inside a function, so a page's code is requested only when `lazyPage` calls
 * it.
 */
const OrganizationPage = lazyPage(() => import('./pages/OrganizationPage'));
const AddressBookListPage = lazyPage(() => import('./pages/AddressBookListPage'));
const AddressBookDetailPage = lazyPage(() => import('./pages/AddressBookDetailPage'));
const AddressBookEditPage = lazyPage(() => import('./pages/AddressBookEditPage'));

/** Opens for editors alone, whatever the address. */
const addressBookAddRoutes = ({ path }: Match) =>
  isEditor() && <PageRoute path={`${path}/addressBookAdd`} component={AddressBookEditPage} />;

/** A department and, above it, those below it. */
const organizationRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/:parentId/:deptName`} component={OrganizationPage}>
    {dept => (
      <RouteSwitch>
        {addressBookAddRoutes(dept)}
        <PageRoute path={`${dept.path}/addressBookDetail/:addressBookID`} component={AddressBookDetailPage}>
          {addressBookAddRoutes}
        </PageRoute>
        {organizationRoutes(dept)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/**
 * This route has no component of its own; `organizationRoutes` is handed over as the child
 * function and gets this route's match.
 */
export const oaContactRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/oaContact`}>{organizationRoutes}</PageRoute>
);

/**
 * The form for adding hangs both below the list and below a person's details, so for editors
 * `addressBook/addressBookAdd` and `addressBook/contactDetail/5/addressBookAdd` both lead to it.
 */
export const addressBookRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addressBook`} component={AddressBookListPage}>
    {book => (
      <RouteSwitch>
        {addressBookAddRoutes(book)}
        <PageRoute path={`${book.path}/contactDetail/:addressBookID`} component={AddressBookDetailPage}>
          {addressBookAddRoutes}
        </PageRoute>
      </RouteSwitch>
    )}
  </PageRoute>
);
