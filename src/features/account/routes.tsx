import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const PersonalInfoPage = lazyPage(() => import('./pages/PersonalInfoPage'));
const AccountSafetyPage = lazyPage(() => import('./pages/AccountSafetyPage'));
const ChangePasswordPage = lazyPage(() => import('./pages/ChangePasswordPage'));
const ChangeMobilePage = lazyPage(() => import('./pages/ChangeMobilePage'));
const SignaturePage = lazyPage(() => import('./pages/SignaturePage'));
const GestureSettingsPage = lazyPage(() => import('./pages/GestureSettingsPage'));

export const accountInfoRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/info`} component={PersonalInfoPage} />
);

export const signatureRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/signature`} component={SignaturePage} />
);

export const gestureRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/gestures`} component={GestureSettingsPage} />
);

export const accountSafeRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/safe`} component={AccountSafetyPage}>
    {safe => (
      <>
        <PageRoute path={`${safe.path}/changePassword`} component={ChangePasswordPage} />
        {signatureRoutes(safe)}
        {gestureRoutes(safe)}
      </>
    )}
  </PageRoute>
);

/** The type 1 stands for a first password, which has to be changed. */
export const changePasswordRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/change/password/:type`} component={ChangePasswordPage} />
);

export const changeMobileRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/changeMobile`} component={ChangeMobilePage} />
);
