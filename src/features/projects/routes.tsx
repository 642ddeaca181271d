import { contactOtherDetailRoutes } from '@/features/contactPersons/routes';
import { contractDetailsRoutes } from '@/features/contracts/routes';
import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const ProjectDetailPage = lazyPage(() => import('./pages/ProjectDetailPage'));
const ProjectTrackDetailPage = lazyPage(() => import('./pages/ProjectTrackDetailPage'));
const AddTrackPage = lazyPage(() => import('./pages/AddTrackPage'));
const RoomPickerPage = lazyPage(() => import('./pages/RoomPickerPage'));
const ChosenRoomsPage = lazyPage(() => import('./pages/ChosenRoomsPage'));

/** The plans of the buildings, and the form that reserves what was picked there. */
export const housesRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/houses/:namespaces/:selectedParkID/:buttonType`} component={RoomPickerPage}>
    {houses => <PageRoute path={`${houses.path}/chosenHouse`} component={ChosenRoomsPage} />}
  </PageRoute>
);

export const addTrackRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/addTrack`} component={AddTrackPage}>
    {housesRoutes}
  </PageRoute>
);

const projectTrackingDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/trackingdetails/:trackingdetailsID`} component={ProjectTrackDetailPage} />
);

/** An investment project, and above it all that it leads to. */
export const projectDetailsRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/projectdetails/:projectID`} component={ProjectDetailPage}>
    {project => (
      <RouteSwitch>
        {addTrackRoutes(project)}
        {projectTrackingDetailsRoutes(project)}
        {filesPreviewRoute({ match: project })}
        {housesRoutes(project)}
        {contractDetailsRoutes(project)}
        {contactOtherDetailRoutes(project)}
      </RouteSwitch>
    )}
  </PageRoute>
);
