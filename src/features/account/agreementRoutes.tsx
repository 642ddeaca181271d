import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match, RouteProps } from '@/framework/routing';

const PrivacyPolicyPage = lazyPage(() => import('./pages/PrivacyPolicyPage'));
const UserAgreementPage = lazyPage(() => import('./pages/UserAgreementPage'));

/** The terms by themselves, for whoever opens them from outside. */
export const routes = ({ match: { path } }: RouteProps) => (
  <>
    <PageRoute root exact path={path} component={PrivacyPolicyPage} />
    <PageRoute root exact path={`${path}/tactics`} component={UserAgreementPage} />
  </>
);

/** The terms over the page that asks to agree to them. */
export const agreementRoutes = ({ path }: Match) => (
  <>
    <PageRoute path={`${path}/agreement`} component={PrivacyPolicyPage} />
    <PageRoute path={`${path}/tactics`} component={UserAgreementPage} />
  </>
);
