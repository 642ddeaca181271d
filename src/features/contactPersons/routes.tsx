/*
 * Builds the nested routes for a contact person's detail and edit pages. Each function takes the
 * match of the page above and extends its path, and the edit route hangs below the detail route.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const ContactDetailPage = lazyPage(() => import('./pages/ContactDetailPage'));
const ContactEditPage = lazyPage(() => import('./pages/ContactEditPage'));

export const contactEditRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/contactEdit/:id`} component={ContactEditPage} />
);

/** A contact person of the record that the page above shows. */
export const contactOtherDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/contactOtherDetail/:id`} component={ContactDetailPage}>
    {contactEditRoutes}
  </PageRoute>
);
