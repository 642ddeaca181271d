import {
  addCluesTrackRoutes,
  clueAddLinkmanRoutes,
  clueDetailRoutes,
  cluesSweepcodeCardRoutes,
  editClueRoutes,
} from '@/features/clues/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

const CluePoolPage = lazyPage(async () => {
  // Another person can be signed in by the address: "?as=zouminghui".
  await signIn(new URLSearchParams(location.search).get('as') ?? 'guchen');
  await storeCurrentUser();
  return import('@/features/clues/pages/CluePoolPage');
});

/** Where the leasing staff work, at the addresses that their pages lead to. */
export default {
  title: '招商',
  pages: { 线索池: '/clues', 我的线索: '/clues?ismyclue=true' },
  routes: ({ path }: Match) => (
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
  ),
};
