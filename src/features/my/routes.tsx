/*
 * Builds the route tree of the personal page, with the pages it leads to nested above it. A route
 * function takes the match of its parent and puts its own path behind it, so the tree does not
 * depend on where it is hung in. The functions are called in place and not used as components, so
 * RouteSwitch receives the elements that they return. PersonalPage is imported directly, while the
 * other pages named here are loaded lazily.
 */
import {
  accountInfoRoutes,
  accountSafeRoutes,
  changeMobileRoutes,
  changePasswordRoutes,
  signatureRoutes,
} from '@/features/account/routes';
import { approvalDetailRoutes } from '@/features/approvals/routes';
import { workorderCreateRoutes } from '@/features/workorder/createRoutes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, type RouteProps, RouteSwitch } from '@/framework/routing';
import { crmShortcutRoutes } from './crmShortcutRoutes';
import { faceRoutes } from './faceRoutes';
import { Page as PersonalPage } from './pages/PersonalPage';

const AboutPage = lazyPage(() => import('./pages/AboutPage'));
const NewFeaturePage = lazyPage(() => import('./pages/NewFeaturePage'));
const MessageSettingsPage = lazyPage(() => import('./pages/MessageSettingsPage'));
const FavoritesPage = lazyPage(() => import('./pages/FavoritesPage'));

/**
 * The version page hangs on the match of the about page: below /my the two paths are /my/about and
 * /my/about/version.
 */
const aboutRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/about`} component={AboutPage}>
    {about => <PageRoute path={`${about.path}/version`} component={NewFeaturePage} />}
  </PageRoute>
);

/** The favorites and, above them, the requests that they open. */
const favoritesRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/favorites`} component={FavoritesPage}>
    {approvalDetailRoutes}
  </PageRoute>
);

/** The personal page and, above it, what it leads to: each is a line that names its route function. */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={PersonalPage}>
    {my => (
      <RouteSwitch>
        {faceRoutes(my)}
        {changePasswordRoutes(my)}
        {changeMobileRoutes(my)}
        {accountInfoRoutes(my)}
        {accountSafeRoutes(my)}
        {signatureRoutes(my)}
        {aboutRoutes(my)}
        <PageRoute path={`${my.path}/setting`} component={MessageSettingsPage} />
        {favoritesRoutes(my)}
        {crmShortcutRoutes(my)}
        {workorderCreateRoutes(my)}
      </RouteSwitch>
    )}
  </PageRoute>
);
