/*
 * Gathers the clue pool, the projects, the weekly reports, the contact persons and the shortcut
 * panel under one exhibit. Small route functions each take the exhibit's match and append a
 * segment, and the sub-routes are built from the match of the page they open from. The loaders of
 * the pool, the two lists and the shortcut page enter first, so their modules are imported with a
 * user already stored.
 */
import {
  addCluesTrackRoutes,
  clueAddLinkmanRoutes,
  clueDetailRoutes,
  cluesSweepcodeCardRoutes,
  editClueRoutes,
} from '@/features/clues/routes';
import { crmShortcutRoutes } from '@/features/my/crmShortcutRoutes';
import {
  addProjectRoutes,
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
import contactPersons from './contactPersons';

/**
 * Unlike a loader that reads the address, this one uses a fixed account. The order matters: the
 * user is stored after the sign-in has finished.
 */
async function enter(): Promise<void> {
  await signIn('guchen');
  await storeCurrentUser();
}

/**
 * The import waits for enter, so code that runs while the page's module loads can already rely on
 * the stored user. If the sign-in fails, the import is not reached.
 */
const CluePoolPage = lazyPage(async () => {
  await enter();
  return import('@/features/clues/pages/CluePoolPage');
});
const ProjectListPage = lazyPage(async () => {
  await enter();
  return import('@/features/projects/pages/ProjectListPage');
});
const WeeklyHomePage = lazyPage(async () => {
  await enter();
  return import('@/features/weeklyReports/pages/WeeklyHomePage');
});
/**
 * Needs no enter of its own, because its route is nested in that of WeeklyHomePage.
 */
const WeeklyManagePage = lazyPage(() => import('@/features/weeklyReports/pages/WeeklyManagePage'));

/** The panel of shortcuts in a tab bar of its own. */
const ShortcutsPage = lazyPage(async () => {
  await enter();
  // Imported here and not at the top, so that the panel's module is not loaded before the user is
  // stored.
  const { Page: QuickAddPanel } = await import('@/features/projects/pages/QuickAddPanel');
  class MainPage extends PageBase {
    override showloading = false;
    override headerContent = '招商';

    override renderBody() {
      return <section className="card">点击“+”新增</section>;
    }

    override renderFooter() {
      // With an empty items list the bar has no tabs, which leaves the panel as the thing to show.
      return <TabBarLayout {...this.props} items={[]} modalPage={QuickAddPanel} />;
    }
  }
  return { Page: connectPage(MainPage) };
});

/**
 * The children receive the match of the pool, so a detail route hangs below /service/clues and not
 * below /service.
 */
const clueRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/clues`} component={CluePoolPage}>
    {pool => (
      <RouteSwitch>
        {clueDetailRoutes(pool)}
        {editClueRoutes(pool)}
        {cluesSweepcodeCardRoutes(pool)}
        {addCluesTrackRoutes(pool)}
        {clueAddLinkmanRoutes(pool)}
      </RouteSwitch>
    )}
  </PageRoute>
);

const projectRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/project`} component={ProjectListPage}>
    {list => (
      <RouteSwitch>
        {projectDetailsRoutes(list)}
        {addProjectRoutes(list)}
        {projectSweepcodeCardRoutes(list)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/**
 * Passing writeWeeklyRoutes as the child hands it the weeklyDetail match; calling it with reports
 * mounts the same routes one level higher.
 */
const reportRoutes = ({ path }: Match) => (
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
);

/** Where the leasing staff work, at the addresses that their pages lead to. */
export default {
  title: '招商',
  pages: {
    线索池: '/clues',
    我的线索: '/clues?ismyclue=true',
    招商项目: '/project',
    周报: '/reports',
    快捷入口: '/shortcuts',
  },
  // The contact exhibit is reused whole: its routes get a copy of this match with /contact
  // appended, so they build their paths below this exhibit. In the pages above, both clue links
  // lead to the one /clues route and differ in the query alone.
  routes: (match: Match) => (
    <>
      {clueRoutes(match)}
      {projectRoutes(match)}
      {reportRoutes(match)}
      {contactPersons.routes({ ...match, path: `${match.path}/contact` })}
      <PageRoute path={`${match.path}/shortcuts`} component={ShortcutsPage}>
        {main => <RouteSwitch>{crmShortcutRoutes(main)}</RouteSwitch>}
      </PageRoute>
    </>
  ),
};
