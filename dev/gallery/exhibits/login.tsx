/*
 * Mounts the login page at the exhibit's path, with the agreement, password change and password
 * finding routes nested below it. The reset routes lie one level deeper, under find, and take
 * their base path from the match they are given.
 */
import { agreementRoutes } from '@/features/account/agreementRoutes';
import { baseChangePasswordRoutes, passwordResetRoutes } from '@/features/account/baseRoutes';
import { Page as BaseLoginPage } from '@/features/account/pages/BaseLoginPage';
import { Page as FindPasswordPage } from '@/features/account/pages/FindPasswordPage';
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
