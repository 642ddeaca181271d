/*
 * Builds the routes of the pages that show one document. Each route function takes the match of
 * the page above and puts its own path below it, so the same pages can stand under several
 * parents. `spDetailRoutes` gathers them in one switch, together with the routes for faces and
 * scheduling, and the work orders take that switch into their own.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { faceRoutes } from '@/my/faceRoutes';
import { schedulingConfirmRoutes } from '@/scheduling/routes';

/**
 * The import stands inside a function, so reading this module doesn't load the page yet.
 */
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
 * Under a match with the path `/home` this gives `/home/purchaseDetail/:purchaseID`.
 */
export const purchaseDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/purchaseDetail/:purchaseID`} component={PurchaseDetailPage} />
);

/**
 * Called as a function and not rendered as a component, so the switch gets the `PageRoute` itself
 * as its child.
 */
export const returnDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/returnDetail/:returnID`} component={ReturnDetailPage} />
);

/**
 * The inner route builds on the match of the detail page, so its path is
 * `takeStockDetail/:id/takeStockGood` and still carries the ID.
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
