/*
 * Puts the about page in the gallery, with the page of new features nested below it at /version.
 * Both are given to lazyPage as import functions, so neither is imported together with this
 * module.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const AboutPage = lazyPage(() => import('@/features/my/pages/BaseAboutPage'));
const NewFeaturePage = lazyPage(() => import('@/features/my/pages/BaseNewFeaturePage'));

export default {
  title: '关于：可推荐给好友',
  routes: ({ path }: Match) => (
    <PageRoute path={path} component={AboutPage}>
      {about => <PageRoute path={`${about.path}/version`} component={NewFeaturePage} />}
    </PageRoute>
  ),
};
