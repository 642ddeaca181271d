/*
 * Puts the face page of one account at a path that carries its AccountID, and nests the change
 * page under it; both load lazily.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';

const FaceAuthPage = lazyPage(() => import('./pages/FaceAuthPage'));
const FaceChangePage = lazyPage(() => import('./pages/FaceChangePage'));

export const faceRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/face/:AccountID`} component={FaceAuthPage}>
    {face => <PageRoute path={`${face.path}/faceChange`} component={FaceChangePage} />}
  </PageRoute>
);
