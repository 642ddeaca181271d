/*
 * Declares the clue pages as nested routes. Each function takes the match of the page below,
 * appends its own segment to that path and hands its own match on to its children, so the same
 * page can be hung under several parents. The nesting is circular: editing a clue leads to
 * scanning a card, its result leads back to editing a clue. This works because children are passed
 * as functions and not built in advance.
 */
import { contactOtherDetailRoutes } from '@/features/contactPersons/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { addProjectRoutes, projectChoseRoutes, projectDetailsRoutes } from '@/features/projects/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

/**
 * Each `import()` sits inside a function, so loading this module does not by itself load the
 * pages.
 */
const ClueEditPage = lazyPage(() => import('./pages/ClueEditPage'));
const ClueCardScanPage = lazyPage(() => import('./pages/ClueCardScanPage'));
const CardResultPage = lazyPage(() => import('./pages/CardResultPage'));
const RelevanceCustomerPage = lazyPage(() => import('./pages/RelevanceCustomerPage'));
const ClueTrackAddPage = lazyPage(() => import('./pages/ClueTrackAddPage'));
const ClueDetailPage = lazyPage(() => import('./pages/ClueDetailPage'));
const ClueTrackDetailPage = lazyPage(() => import('./pages/ClueTrackDetailPage'));
const ClueAddLinkmanPage = lazyPage(() => import('./pages/ClueAddLinkmanPage'));

/**
 * Has no parameters in its path: the page reads the clue from the search part, as in
 * `addCluesTrack?clueID=5`.
 */
export const addCluesTrackRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addCluesTrack`} component={ClueTrackAddPage} />
);

/**
 * Names `cluesSweepcodeCardRoutes` before its declaration. That is fine as long as this runs after
 * the module has loaded; calling it while the module loads would throw.
 */
export const editClueRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/editClue/:editClueID`} component={ClueEditPage}>
    {cluesSweepcodeCardRoutes}
  </PageRoute>
);

const relevanceCustomerRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/relevanceCustomer/:linkID`} component={RelevanceCustomerPage} />
);

/** Who has been added, and above it what the person can be linked to. */
const cardSuccessRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/cardsuccess/:cardID/:addType`} component={CardResultPage}>
    {result => (
      <RouteSwitch>
        {editClueRoutes(result)}
        {relevanceCustomerRoutes(result)}
        {projectChoseRoutes(result)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/** A business card, and what becomes of it. */
export const cluesSweepcodeCardRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/cluesSweepcodeCard/:type`} component={ClueCardScanPage}>
    {card => (
      <RouteSwitch>
        {cardSuccessRoutes(card)}
        {contactOtherDetailRoutes(card)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/**
 * `linkmainClueID` can be 0: the list of contact persons opens `addlinkmain/0/3`, where no clue is
 * involved.
 */
export const clueAddLinkmanRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addlinkmain/:linkmainClueID/:type`} component={ClueAddLinkmanPage}>
    {person => (
      <RouteSwitch>
        {contactOtherDetailRoutes(person)}
        {cardSuccessRoutes(person)}
      </RouteSwitch>
    )}
  </PageRoute>
);

/**
 * `trackingdetails/9/0` opens the follow-up with ID 9 as the newest one. `ClueTrackDetailPage`
 * also reads `clueID`, which this path lacks, so the route belongs under `clueDetail/:clueID`.
 */
const clueTrackingDetailsRoutes = ({ path }: Match) => (
  <PageRoute
    path={`${path}/trackingdetails/:trackingdetailsID/:indexNumber`}
    component={ClueTrackDetailPage}
  />
);

/** A clue, and above it its follow-ups, its people and the project that it becomes. */
export const clueDetailRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/clueDetail/:clueID`} component={ClueDetailPage}>
    {clue => (
      <RouteSwitch>
        {editClueRoutes(clue)}
        {clueAddLinkmanRoutes(clue)}
        {clueTrackingDetailsRoutes(clue)}
        {addCluesTrackRoutes(clue)}
        {contactOtherDetailRoutes(clue)}
        {cluesSweepcodeCardRoutes(clue)}
        {filesPreviewRoute({ match: clue })}
        {projectDetailsRoutes(clue)}
        {addProjectRoutes(clue)}
      </RouteSwitch>
    )}
  </PageRoute>
);
