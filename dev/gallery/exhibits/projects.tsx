import { projectDetailsRoutes } from '@/features/projects/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

const ProjectListPage = lazyPage(async () => {
  await signIn(new URLSearchParams(window.location.hash.split('?')[1]).get('as') ?? 'guchen');
  await storeCurrentUser();
  return import('@/features/projects/pages/ProjectListPage');
});

export default {
  title: '招商项目',
  pages: { 招商项目: '/list' },
  routes: ({ path }: Match) => (
    <PageRoute path={`${path}/list`} component={ProjectListPage}>
      {projectDetailsRoutes}
    </PageRoute>
  ),
};
