/*
 * Gives route builders for three account pages, each loaded only when it is first shown. Each
 * builder takes the match of the page above and hangs its own path below it, so the same page can
 * be mounted under different parents; `:type` reaches the page as a route parameter.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const PasswordResetPage = lazyPage(() => import('./pages/PasswordResetPage'));
const BaseChangePasswordPage = lazyPage(() => import('./pages/BaseChangePasswordPage'));
const AccountBindPage = lazyPage(() => import('./pages/AccountBindPage'));

/** Routes of pages that this client replaces with its own, or has no way to. */
export const passwordResetRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/changePassword/:type`} component={PasswordResetPage} />
);

export const baseChangePasswordRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/pchangePassword/:type`} component={BaseChangePasswordPage} />
);

export const accountBindRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/accountbindmobile`} component={AccountBindPage} />
);
