/*
 * Mounts the project list, the weekly reports and a small main page with the quick-add panel, each
 * with the sub-routes that can be reached from it. The loaders of these three pages sign in and
 * store the current user before they import anything. Each parent route passes its own match down,
 * so the same route helpers work below different addresses.
 */
import {
  addProjectRoutes,
  addTrackRoutes,
  projectDetailsRoutes,
  projectSweepcodeCardRoutes,
} from '@/features/projects/routes';
import { writeWeeklyRoutes } from '@/features/weeklyReports/routes';
import { connectPage } from '@/framework/connectPage';
import { lazyPage } from '@/framework/lazy';
import { PageBase } from '@/framework/PageBase';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { TabBarLayout } from '@/shared/tabbar/TabBarLayout';
import { signIn } from '../signIn';

/** Managers see other pages than the staff: "?as=zouminghui". */
async function enter(): Promise<void> {
  // The query is read from the hash, since the router's address lives there:
  // "#/projects/list?as=x" splits at the question mark into "as=x". Without a query the search is
  // empty, get returns null and the default account is used.
  await signIn(new URLSearchParams(window.location.hash.split('?')[1]).get('as') ?? 'guchen');
  // Has to follow the sign-in, as it concerns the user who has just signed in.
  await storeCurrentUser();
}

const ProjectListPage = lazyPage(async () => {
  await enter();
  return import('@/features/projects/pages/ProjectListPage');
});
const WeeklyHomePage = lazyPage(async () => {
  await enter();
  return import('@/features/weeklyReports/pages/WeeklyHomePage');
});
/**
 * Does not enter by itself: its route lies inside that of WeeklyHomePage, whose loader does so.
 */
const WeeklyManagePage = lazyPage(() => import('@/features/weeklyReports/pages/WeeklyManagePage'));

/**
 * The class is declared inside the loader because its footer needs QuickAddPanel, which is
 * imported only after the user is stored. The loader returns an object with Page, the same shape
 * as the imported page modules.
 */
const MainPage = lazyPage(async () => {
  await enter();
  const { Page: QuickAddPanel } = await import('@/features/projects/pages/QuickAddPanel');
  class LeasingMainPage extends PageBase {
    override showloading = false;
    override headerContent = '招商';

    override renderBody() {
      return <section className="card">点击“+”新增</section>;
    }

    override renderFooter() {
      return <TabBarLayout {...this.props} items={[]} modalPage={QuickAddPanel} />;
    }
  }
  return { Page: connectPage(LeasingMainPage) };
});

export default {
  title: '招商项目',
  pages: { 招商项目: '/list', 周报: '/reports', 快捷入口: '/main' },
  // The weekly routes appear twice under the reports, once below weeklyDetail and once directly
  // below the home page, so a report can be written from either.
  routes: ({ path }: Match) => (
    <>
      <PageRoute path={`${path}/list`} component={ProjectListPage}>
        {list => (
          <RouteSwitch>
            {projectDetailsRoutes(list)}
            {addProjectRoutes(list)}
            {projectSweepcodeCardRoutes(list)}
          </RouteSwitch>
        )}
      </PageRoute>
      <PageRoute path={`${path}/reports`} component={WeeklyHomePage}>
        {reports => (
          <RouteSwitch>
            <PageRoute path={`${reports.path}/weeklyDetail`} component={WeeklyManagePage}>
              {writeWeeklyRoutes}
            </PageRoute>
            {writeWeeklyRoutes(reports)}
          </RouteSwitch>
        )}
      </PageRoute>
      <PageRoute path={`${path}/main`} component={MainPage}>
        {main => (
          <RouteSwitch>
            {addProjectRoutes(main)}
            {addTrackRoutes(main)}
            {writeWeeklyRoutes(main)}
          </RouteSwitch>
        )}
      </PageRoute>
    </>
  ),
};
