/*
 * Builds the nested routes of the projects. A builder takes the match of the page below and
 * appends its own segment to that path, so the same page can be mounted in several places. Below
 * "/x", for example, the details are at "/x/projectdetails/:projectID" and a new track at
 * "/x/projectdetails/:projectID/addTrack". Inside the details the builders are called as
 * functions, which hands RouteSwitch their routes as direct children.
 */
import { contactOtherDetailRoutes } from '@/features/contactPersons/routes';
import { contractDetailsRoutes } from '@/features/contracts/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

/**
 * The import stands inside a function, so a page's module is not loaded together with the routes.
 * A static import of the same page here would undo that.
 */
const ProjectDetailPage = lazyPage(() => import('./pages/ProjectDetailPage'));
const ProjectTrackDetailPage = lazyPage(() => import('./pages/ProjectTrackDetailPage'));
const ProjectAddPage = lazyPage(() => import('./pages/ProjectAddPage'));
const ProjectAddLinkmanPage = lazyPage(() => import('./pages/ProjectAddLinkmanPage'));
const ProjectCardScanResultPage = lazyPage(() => import('./pages/ProjectCardScanResultPage'));
const ProjectChoosePage = lazyPage(() => import('./pages/ProjectChoosePage'));
const AddTrackPage = lazyPage(() => import('./pages/AddTrackPage'));
const RoomPickerPage = lazyPage(() => import('./pages/RoomPickerPage'));
const ChosenRoomsPage = lazyPage(() => import('./pages/ChosenRoomsPage'));

/** The plans of the buildings, and the form that reserves what was picked there. */
export const housesRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/houses/:namespaces/:selectedParkID/:buttonType`} component={RoomPickerPage}>
    {houses => <PageRoute path={`${houses.path}/chosenHouse`} component={ChosenRoomsPage} />}
  </PageRoute>
);

/**
 * housesRoutes is handed over uncalled and gets the match of this page. Rooms can thus be picked
 * above a track as well as directly above a project, under two different paths.
 */
export const addTrackRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addTrack`} component={AddTrackPage}>
    {housesRoutes}
  </PageRoute>
);

/**
 * Has no parameter of its own: above the details the path already carries :projectID, and above a
 * scanned card it carries :type.
 */
export const addProjectRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addProject`} component={ProjectAddPage} />
);

/**
 * Links to this page have to repeat the spelling "addlinkmain" and fill both parameters.
 */
const projectAddLinkmanRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addlinkmain/:linkmainClueID/:type`} component={ProjectAddLinkmanPage} />
);

/** A business card, and above it the project that is made of it. */
export const projectSweepcodeCardRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/projectSweepcodeCard/:type`} component={ProjectCardScanResultPage}>
    {addProjectRoutes}
  </PageRoute>
);

/** Links a contact person that has just been made. */
export const projectChoseRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/projectChosePage/:linkID`} component={ProjectChoosePage} />
);

const projectTrackingDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/trackingdetails/:trackingdetailsID`} component={ProjectTrackDetailPage} />
);

/** An investment project, and above it all that it leads to. */
export const projectDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/projectdetails/:projectID`} component={ProjectDetailPage}>
    {project => (
      <RouteSwitch>
        {addProjectRoutes(project)}
        {projectAddLinkmanRoutes(project)}
        {addTrackRoutes(project)}
        {projectTrackingDetailsRoutes(project)}
        {filesPreviewRoute({ match: project })}
        {housesRoutes(project)}
        {contractDetailsRoutes(project)}
        {contactOtherDetailRoutes(project)}
        {projectSweepcodeCardRoutes(project)}
      </RouteSwitch>
    )}
  </PageRoute>
);
