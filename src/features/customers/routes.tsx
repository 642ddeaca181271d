/*
 * Builds the route elements through which a customer is reached, from the list of customers down
 * to a single record. Each function takes the match of the level above and prefixes its own paths
 * with that match's path, so the same tree can hang below any parent that supplies one.
 * customerListRoutes leads to customerRoutes, which gives the dashboard's match to feeRoutes and
 * placeRoutes. Most of what the dashboard opens is data in the table `places`; a branch that leads
 * on to another feature's routes is written out instead. The record addresses come from
 * recordPaths, keyed by the same kinds that the table uses.
 */
import { CustomerNamespace as Name } from '@/api/customers/records';
import { contractDetailsRoutes } from '@/features/contracts/routes';
import { oweDetailRoutes } from '@/features/fees/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { visitPlanRoutes, visitRecordRoutes, visitRegisterRoutes } from '@/features/visits/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, type PageComponent, RouteSwitch } from '@/framework/routing';
import { type RecordKind, recordPaths } from './recordPaths';

/**
 * Wrapped once, at module level, so that the component keeps its identity between renders.
 * Wrapping inside a route function could give React a new component type on each call, and React
 * then remounts the page and drops its state.
 */
const CustomerListPage = lazyPage(() => import('./pages/CustomerListPage'));
/**
 * The match of this page is the parent of the fee, place and visit record routes, so their
 * addresses all contain its :customerID.
 */
const CustomerDashboardPage = lazyPage(() => import('./pages/CustomerDashboardPage'));
/**
 * Used for a team or a person; file previews are all that lies below it.
 */
const CustomerPersonalDetailPage = lazyPage(() => import('./pages/CustomerPersonalDetailPage'));
/**
 * Shown at `basic/:shareholderID`; the address and the page go by different names, so search for
 * both when changing either.
 */
const CustomerSettlementPage = lazyPage(() => import('./pages/CustomerSettlementPage'));
const CustomerBusinessPage = lazyPage(() => import('./pages/CustomerBusinessPage'));
/**
 * Its children are written out in feeRoutes, since `places` has no room for a bill page and the
 * routes of another feature.
 */
const CustomerArrearsPage = lazyPage(() => import('./pages/CustomerArrearsPage'));
const CustomerArrivalsPage = lazyPage(() => import('./pages/CustomerArrivalsPage'));

/** Loads one page of a file that has several. */
const pageOf =
  <M extends object>(load: () => Promise<M>) =>
  (name: keyof M): PageComponent =>
    lazyPage(async () => ({ Page: (await load())[name] as PageComponent }));

/**
 * The argument is checked against the exports of the file, so a mistyped name doesn't compile.
 * That the export is a page is only asserted by the cast in pageOf. For example,
 * listOf('PatentListPage') gives a page whose loader resolves to { Page: module.PatentListPage }.
 */
const listOf = pageOf(() => import('./pages/InfoListPage'));
/**
 * Fills the fourth item of a place, next to the kind of record whose address it is shown at.
 */
const recordOf = pageOf(() => import('./pages/InfoDetailPage'));
/**
 * Gives both lists and single records, because bills and invoices keep the two in one file.
 */
const billsOf = pageOf(() => import('./pages/BillPages'));
/**
 * The places that use these pages have no record kind, so nothing but file previews opens below
 * them.
 */
const yearsOf = pageOf(() => import('./pages/indicatorPages'));

/** What the entries of the dashboard open: an address with the customer's ID, its page, and the records of a list. */
const places: readonly [
  path: string,
  page: PageComponent,
  record?: RecordKind,
  recordPage?: PageComponent,
][] = [
  ['basic/:shareholderID', CustomerSettlementPage],
  ['business/:shareholderID', CustomerBusinessPage],
  [
    'shareholder/:shareholderID',
    listOf('ShareholderListPage'),
    Name.shareholderList,
    recordOf('EquityDetailPage'),
  ],
  [
    'contacts/:shareholderID',
    listOf('CustomerContactListPage'),
    Name.contactsList,
    recordOf('CustomerContactDetailPage'),
  ],
  [
    'member/:shareholderID',
    listOf('MainMemberListPage'),
    Name.mainMemberList,
    recordOf('MainMemberDetailPage'),
  ],
  [
    'products/:shareholderID',
    listOf('ProductServiceListPage'),
    Name.productService,
    recordOf('ProductServiceDetailPage'),
  ],
  [
    'client/:shareholderID',
    listOf('MajorClientListPage'),
    Name.cilentData,
    recordOf('MajorClientDetailPage'),
  ],
  ['land/:shareholderID', listOf('LandUsePage')],
  [
    'Certifiate/:shareholderID',
    listOf('CertificateListPage'),
    Name.certifiateData,
    recordOf('CertificateDetailPage'),
  ],
  ['financeInfo/:shareholderID', yearsOf('FinanceIndicatorPage')],
  [
    'bankingInfo/:shareholderID',
    listOf('FinancingListPage'),
    Name.bankingInfoData,
    recordOf('FinancingDetailPage'),
  ],
  ['jobSalaryInfo/:shareholderID', yearsOf('JobSalaryPage')],
  ['basicInfoDetail/:shareholderID/:type', yearsOf('HrCompositionPage')],
  [
    'tradeMark/:shareholderID',
    listOf('TrademarkListPage'),
    Name.tradeMarkData,
    recordOf('TrademarkDetailPage'),
  ],
  ['patent/:shareholderID', listOf('PatentListPage'), Name.patentData, recordOf('PatentDetailPage')],
  [
    'copyright/:shareholderID',
    listOf('CopyrightListPage'),
    Name.copyrightData,
    recordOf('CopyrightDetailPage'),
  ],
  ['economic/:customerID', yearsOf('EconomicContributionPage')],
  ['bill/:customerID', billsOf('CustomerBillsPage'), Name.billData, billsOf('CustomerBillDetailPage')],
  [
    'invoice/:customerID',
    billsOf('CustomerInvoicesPage'),
    Name.invoiceData,
    billsOf('CustomerInvoiceDetailPage'),
  ],
  ['received/:customerID', CustomerArrivalsPage],
  ['lawsuit/:shareholderID', listOf('BreakPromiseListPage')],
  ['writ/:shareholderID', listOf('JudgmentDocListPage'), Name.writData, recordOf('JudgmentDocDetailPage')],
];

/**
 * Opened from the arrears at `arrearage/:customerID/bill`, where the ID stands before `bill`. The
 * table reaches the same export at `bill/:customerID`.
 */
const CustomerBillsPage = billsOf('CustomerBillsPage');
/**
 * Kept out of `places` because contractDetailsRoutes goes below it, and an entry there can only
 * describe one record page.
 */
const CustomerContractsPage = billsOf('CustomerContractsPage');

/** The contracts and arrears of a customer lead on to those of other features. */
const feeRoutes = ({ path }: Match) => [
  <PageRoute key="contracts" path={`${path}/contractBill/:customerID`} component={CustomerContractsPage}>
    {contractDetailsRoutes}
  </PageRoute>,
  <PageRoute key="arrears" path={`${path}/arrearage/:customerID`} component={CustomerArrearsPage}>
    {arrears => (
      <RouteSwitch>
        <PageRoute path={`${arrears.path}/bill`} component={CustomerBillsPage} />
        {oweDetailRoutes(arrears)}
      </RouteSwitch>
    )}
  </PageRoute>,
];

/**
 * Turns each entry into a route with its children. With a dashboard at P, the patent entry gives
 * `P/patent/:shareholderID` for the list and `P/patent/:shareholderID/patentDetail/:patentID` for
 * a record, and both can open a file preview. An entry without a record, such as `land`, leaves
 * the first child undefined and keeps the preview. The path of an entry is also its React key, so
 * no two entries may share one. A record kind needs its recordPage beside it, which the tuple type
 * doesn't enforce.
 */
const placeRoutes = ({ path }: Match) =>
  places.map(([place, page, record, recordPage]) => (
    <PageRoute key={place} path={`${path}/${place}`} component={page}>
      {list => (
        <RouteSwitch>
          {record && (
            <PageRoute path={`${list.path}/${recordPaths[record]}`} component={recordPage}>
              {detail => filesPreviewRoute({ match: detail })}
            </PageRoute>
          )}
          {filesPreviewRoute({ match: list })}
        </RouteSwitch>
      )}
    </PageRoute>
  ));

/** A customer: the dashboard of an enterprise with all that it leads to, or the record of a team or a person. */
export const customerRoutes = ({ path }: Match) => [
  <PageRoute key="details" path={`${path}/details/:customerID`} component={CustomerDashboardPage}>
    {dashboard => (
      <RouteSwitch>
        {feeRoutes(dashboard)}
        {placeRoutes(dashboard)}
        {visitRecordRoutes(dashboard)}
      </RouteSwitch>
    )}
  </PageRoute>,
  <PageRoute
    key="personal"
    path={`${path}/personalDetail/:customerID`}
    component={CustomerPersonalDetailPage}
  >
    {detail => filesPreviewRoute({ match: detail })}
  </PageRoute>,
];

/** The list of customers. */
export const customerListRoutes = ({ path }: Match, List: PageComponent = CustomerListPage) => (
  <PageRoute path={`${path}/customers`} component={List}>
    {list => (
      <RouteSwitch>
        {customerRoutes(list)}
        {visitRegisterRoutes(list)}
        {visitPlanRoutes(list)}
      </RouteSwitch>
    )}
  </PageRoute>
);
