/*
 * Shows the contract list, with the details of a contract nested in it, and beside it the
 * settlement of a surrender, found by the surrenderID in its path. Each page signs in as guchen
 * before its module is imported, because either link may be the first one opened.
 */
import { contractDetailsRoutes } from '@/features/contracts/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import type { Match } from '@/framework/routing';
import { signIn } from '../signIn';

const ContractListPage = lazyPage(async () => {
  await signIn('guchen');
  return import('@/features/contracts/pages/ContractListPage');
});
const SurrenderSettlementPage = lazyPage(async () => {
  await signIn('guchen');
  return import('@/features/contracts/pages/SurrenderSettlementPage');
});

export default {
  title: '合同',
  pages: { 合同: '/list', 退租结算单: '/surrender/620013' },
  routes: ({ path }: Match) => (
    <>
      <PageRoute path={`${path}/list`} component={ContractListPage}>
        {contractDetailsRoutes}
      </PageRoute>
      <PageRoute path={`${path}/surrender/:surrenderID`} component={SurrenderSettlementPage} />
    </>
  ),
};
