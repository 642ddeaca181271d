import { agreementRoutes } from '@/account/agreementRoutes';
import { baseChangePasswordRoutes, passwordResetRoutes } from '@/account/baseRoutes';
import { Page as BaseLoginPage } from '@/account/pages/BaseLoginPage';
import { Page as FindPasswordPage } from '@/account/pages/FindPasswordPage';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const routes = ({ path }: Match) => (
  <PageRoute path={path} component={BaseLoginPage}>
    {login => (
      <>
        {agreementRoutes(login)}
        {baseChangePasswordRoutes(login)}
        <PageRoute path={`${login.path}/find`} component={FindPasswordPage}>
          {passwordResetRoutes}
        </PageRoute>
      </>
    )}
  </PageRoute>
);

export default { title: '旧登录页与找回密码', routes };
