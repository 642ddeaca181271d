/*
 * Builds the route tree of the login: the login page is imported directly, while the pages over it
 * are loaded when first shown. Each builder appends to the path it is handed, so nesting decides
 * the full address.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match, RouteProps } from '@/framework/routing';
import { agreementRoutes } from './agreementRoutes';
import { Page as V3Login } from './pages/V3Login';
import { changePasswordRoutes } from './routes';

export { V3Login };

const SmsCodePage = lazyPage(() => import('./pages/SmsCodePage'));
const ForgetPasswordPage = lazyPage(() => import('./pages/ForgetPasswordPage'));
const ResetPasswordPage = lazyPage(() => import('./pages/ResetPasswordPage'));

/**
 * Used below the forgotten-password page, so under `/login` the address becomes
 * `/login/forgetPassword/changePassword/:type`.
 */
export const changePasswordWhiteRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/changePassword/:type`} component={ResetPasswordPage} />
);

export const forgetPasswordRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/forgetPassword`} component={ForgetPasswordPage}>
    {changePasswordWhiteRoutes}
  </PageRoute>
);

/**
 * The children are a function because their paths build on the match of the login page, which it
 * receives as `login`.
 */
export const routes = ({ match }: RouteProps) => (
  <PageRoute path={match.path} component={V3Login}>
    {login => (
      <>
        <PageRoute path={`${login.path}/code`} component={SmsCodePage} />
        {changePasswordRoutes(login)}
        {forgetPasswordRoutes(login)}
        {agreementRoutes(login)}
      </>
    )}
  </PageRoute>
);
