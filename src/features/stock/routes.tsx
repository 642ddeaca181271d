/*
 * Ties the addresses of stock, requisitions, purchases and returns to pages that are loaded
 * lazily. Each route function takes the match of the level above and puts its path in front of its
 * own, so the same branch can hang below several parents. A branch is handed on either as a
 * function, for `PageRoute` to call with its match, or already called where several alternatives
 * share a `RouteSwitch`. `spDetailRoutes` gathers the detail branches once more for auditing.
 */
import { faceRoutes } from '@/features/my/faceRoutes';
import { schedulingConfirmRoutes } from '@/features/scheduling/routes';
import { workorderDetailRoutes } from '@/features/workorder/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

/**
 * The `import()` sits in a function, so no page module is fetched before `lazyPage` calls it. The
 * paths are written out as literals because a bundler has to find the modules in them.
 */
const RequisitionListPage = lazyPage(() => import('./pages/RequisitionListPage'));
const RequisitionFormPage = lazyPage(() => import('./pages/RequisitionFormPage'));
const StockListPage = lazyPage(() => import('./pages/StockListPage'));
const StockDetailPage = lazyPage(() => import('./pages/StockDetailPage'));
const StockRecordListPage = lazyPage(() => import('./pages/StockRecordListPage'));
const StockRecordDetailPage = lazyPage(() => import('./pages/StockRecordDetailPage'));
const PurchaseListPage = lazyPage(() => import('./pages/PurchaseListPage'));
const PurchaseFormPage = lazyPage(() => import('./pages/PurchaseFormPage'));
const PurchaseGoodsEditor = lazyPage(() => import('./pages/PurchaseGoodsEditor'));
const GoodsAddPage = lazyPage(() => import('./pages/GoodsAddPage'));
const ReturnListPage = lazyPage(() => import('./pages/ReturnListPage'));
const ReturnFormPage = lazyPage(() => import('./pages/ReturnFormPage'));
const PurchaseDetailPage = lazyPage(() => import('./pages/PurchaseDetailPage'));
const ReturnDetailPage = lazyPage(() => import('./pages/ReturnDetailPage'));
const TakeStockDetailPage = lazyPage(() => import('./pages/TakeStockDetailPage'));
const TakeStockGoodPage = lazyPage(() => import('./pages/TakeStockGoodPage'));
const WarehousingDetailPage = lazyPage(() => import('./pages/WarehousingDetailPage'));
const ScrapDetailPage = lazyPage(() => import('./pages/ScrapDetailPage'));
const AuthorityChangeDetailPage = lazyPage(() => import('./pages/AuthorityChangeDetailPage'));
const TicketApprovalDetailPage = lazyPage(() => import('./pages/TicketApprovalDetailPage'));
const AlarmRecordDetailPage = lazyPage(() => import('./pages/AlarmRecordDetailPage'));
const BorrowDetailPage = lazyPage(() => import('./pages/BorrowDetailPage'));
const BorrowRevertDetailPage = lazyPage(() => import('./pages/BorrowRevertDetailPage'));

/**
 * The detail of a work order opens below this list; its routes come from the workorder feature and
 * get the path of the list as their prefix.
 */
export const itemRequisitionRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/itemRequisition`} component={RequisitionListPage}>
    {workorderDetailRoutes}
  </PageRoute>
);

/**
 * The form is no child of the requisition list but a branch of its own, so it can be placed below
 * any parent.
 */
export const itemRequisitionAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/itemRequisitionAdd`} component={RequisitionFormPage} />
);

/**
 * Four levels, each built on the match of the one above: stock, then stockDetail/:goodID,
 * stockRecord/:stockRecordType and stockRecordDetail/:recordID. The innermost address thus also
 * names the goods and the type of record that it was reached through.
 */
export const stockRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/stock`} component={StockListPage}>
    {list => (
      <PageRoute path={`${list.path}/stockDetail/:goodID`} component={StockDetailPage}>
        {detail => (
          <PageRoute path={`${detail.path}/stockRecord/:stockRecordType`} component={StockRecordListPage}>
            {records => (
              <PageRoute
                path={`${records.path}/stockRecordDetail/:recordID`}
                component={StockRecordDetailPage}
              />
            )}
          </PageRoute>
        )}
      </PageRoute>
    )}
  </PageRoute>
);

export const baseGoodAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/baseGoodAdd`} component={GoodsAddPage} />
);

/**
 * `goodAdd` leads to the editor of a purchase line, whereas `GoodsAddPage` lies one level deeper,
 * at goodAdd/baseGoodAdd.
 */
export const goodAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/goodAdd`} component={PurchaseGoodsEditor}>
    {baseGoodAddRoutes}
  </PageRoute>
);

/**
 * The form carries the editor below it, so the longest address here ends in
 * purchaseAdd/goodAdd/baseGoodAdd.
 */
export const purchaseAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/purchaseAdd`} component={PurchaseFormPage}>
    {goodAddRoutes}
  </PageRoute>
);

/**
 * The form hangs below the detail, so its address keeps the purchase it belongs to:
 * purchaseDetail/5/purchaseAdd.
 */
export const purchaseDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/purchaseDetail/:purchaseID`} component={PurchaseDetailPage}>
    {purchaseAddRoutes}
  </PageRoute>
);

/**
 * Two branches start from this list, so both are called with its match and stand as alternatives
 * in the switch. The form has no line of its own here: below the list its address runs through
 * purchaseDetail.
 */
export const purchaseRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/purchase`} component={PurchaseListPage}>
    {list => (
      <RouteSwitch>
        {goodAddRoutes(list)}
        {purchaseDetailRoutes(list)}
      </RouteSwitch>
    )}
  </PageRoute>
);

export const returnAddRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/returnAdd`} component={ReturnFormPage} />
);

/**
 * As with purchases, the form lies below the detail, but it has no further pages for its goods.
 */
export const returnDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/returnDetail/:returnID`} component={ReturnDetailPage}>
    {returnAddRoutes}
  </PageRoute>
);

/**
 * A single branch needs no switch: the list leads to a return, and that one to its form.
 */
export const returnRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/return`} component={ReturnListPage}>
    {returnDetailRoutes}
  </PageRoute>
);

/**
 * Not exported, since only `spDetailRoutes` uses it. The page for the goods has no parameter of
 * its own; its address holds just the `:id` from the level above.
 */
const takeStockRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/takeStockDetail/:id`} component={TakeStockDetailPage}>
    {detail => <PageRoute path={`${detail.path}/takeStockGood`} component={TakeStockGoodPage} />}
  </PageRoute>
);

/** What auditors decide on: each kind of document is a line that names its page. */
export const spDetailRoutes = (match: Match) => (
  <RouteSwitch>
    {purchaseDetailRoutes(match)}
    {returnDetailRoutes(match)}
    {takeStockRoutes(match)}
    {faceRoutes(match)}
    <PageRoute path={`${match.path}/warehousingDetail/:warehousingID`} component={WarehousingDetailPage} />
    <PageRoute path={`${match.path}/scrapDetail/:scrapID`} component={ScrapDetailPage} />
    <PageRoute path={`${match.path}/authorityChangeDetail/:id`} component={AuthorityChangeDetailPage} />
    <PageRoute path={`${match.path}/ticketApprovalDetail/:id`} component={TicketApprovalDetailPage} />
    <PageRoute path={`${match.path}/alarmRecordDetail/:id`} component={AlarmRecordDetailPage} />
    <PageRoute path={`${match.path}/borrowDetail/:id`} component={BorrowDetailPage} />
    <PageRoute path={`${match.path}/borrowRevertDetail/:id`} component={BorrowRevertDetailPage} />
    {schedulingConfirmRoutes(match)}
  </RouteSwitch>
);
