/*
 * Offers the pages of the account feature from a start page with two lists. A tap on a person
 * signs in as that person, and a tap on a place goes to one of the routes nested below. The routes
 * form two families: the ordinary pages lie directly under the start page, the base ones under an
 * extra /base segment, which keeps equal names such as info and safe apart.
 */
import { LinkRow } from '@/components/LinkRow';
import {
  accountBindRoutes,
  baseChangePasswordRoutes,
  passwordResetRoutes,
} from '@/features/account/baseRoutes';
import {
  accountInfoRoutes,
  accountSafeRoutes,
  changeMobileRoutes,
  changePasswordRoutes,
  gestureRoutes,
  signatureRoutes,
} from '@/features/account/routes';
import { lazyPage } from '@/framework/lazy';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { signIn } from '../signIn';

const pages = {
  BasePersonalInfoPage: lazyPage(() => import('@/features/account/pages/BasePersonalInfoPage')),
  BaseAccountSafetyPage: lazyPage(() => import('@/features/account/pages/BaseAccountSafetyPage')),
  BaseChangeMobilePage: lazyPage(() => import('@/features/account/pages/BaseChangeMobilePage')),
  SocialAccountsPage: lazyPage(() => import('@/features/account/pages/SocialAccountsPage')),
  AccountViewPage: lazyPage(() => import('@/features/account/pages/AccountViewPage')),
  AccountEditPage: lazyPage(() => import('@/features/account/pages/AccountEditPage')),
};

/**
 * Each pair is the name that the row shows and the login that enter passes to signIn.
 */
const people = [
  ['陈志远', 'chenzhiyuan'],
  ['吴海峰', 'wuhaifeng'],
];

/**
 * The paths are relative to the start page, and each needs a route below: those with base/ are
 * served by baseRoutes, the others by the routes beside it. A path may bring parameters or a query
 * along, as change/password/0 does.
 */
const places = [
  ['个人信息', 'info'],
  ['账号与安全', 'safe'],
  ['换绑手机', 'changeMobile'],
  ['修改密码', 'change/password/0'],
  ['手写签名', 'signature'],
  ['个人信息（含岗位）', 'base/info'],
  ['账号与安全（含社交账号）', 'base/safe'],
  ['个人资料', 'base/view'],
  ['修改密码（另一版）', 'base/pchangePassword/0'],
  ['绑定账号', 'base/accountbindmobile?type=1&thirdcode=new'],
];

/**
 * Deals with a failure itself, so that the row can drop the promise with void and no rejection is
 * left unhandled. It does not navigate.
 */
async function enter(login: string): Promise<void> {
  try {
    await signIn(login);
    toast.success('已登录', 1);
  } catch (failure) {
    toastError(failure);
  }
}

class StartPage extends PageBase {
  override headerContent = '账号';
  override showloading = false;

  override renderBody() {
    return (
      <>
        <div className="adm-list">
          {people.map(([name, login]) => (
            <LinkRow key={login} onTap={() => void enter(login)}>
              以{name}的身份登录
            </LinkRow>
          ))}
        </div>
        <div className="adm-list">
          {places.map(([title, path]) => (
            <LinkRow key={path} onTap={() => this.goTo(path)}>
              {title}
            </LinkRow>
          ))}
        </div>
      </>
    );
  }
}

/**
 * Expects a match whose path already ends in the base segment. The deeper pages build on the match
 * of their parent: with /x/base, changing the mobile number lies at /x/base/safe/changeMobile and
 * the edit form at /x/base/view/edit.
 */
const baseRoutes = (match: Match) => (
  <>
    <PageRoute path={`${match.path}/info`} component={pages.BasePersonalInfoPage} />
    <PageRoute path={`${match.path}/safe`} component={pages.BaseAccountSafetyPage}>
      {safe => (
        <>
          <PageRoute path={`${safe.path}/changeMobile`} component={pages.BaseChangeMobilePage} />
          <PageRoute path={`${safe.path}/social`} component={pages.SocialAccountsPage} />
          {passwordResetRoutes(safe)}
          {gestureRoutes(safe)}
        </>
      )}
    </PageRoute>
    <PageRoute path={`${match.path}/view`} component={pages.AccountViewPage}>
      {view => <PageRoute path={`${view.path}/edit`} component={pages.AccountEditPage} />}
    </PageRoute>
    {baseChangePasswordRoutes(match)}
    {accountBindRoutes(match)}
  </>
);

/**
 * For the base family the match is copied with a longer path and its other fields unchanged. So
 * info becomes /base/info there and does not meet the route of accountInfoRoutes.
 */
const routes = ({ path }: Match) => (
  <PageRoute path={path} component={StartPage}>
    {match => (
      <>
        {accountInfoRoutes(match)}
        {accountSafeRoutes(match)}
        {changeMobileRoutes(match)}
        {changePasswordRoutes(match)}
        {signatureRoutes(match)}
        {baseRoutes({ ...match, path: `${match.path}/base` })}
      </>
    )}
  </PageRoute>
);

export default { title: '账号与签名', routes };
