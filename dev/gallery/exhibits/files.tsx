/*
 * Shows the hosted file library with folders nested to any depth. Both pages come from one module,
 * imported after the sign-in.
 */
import { filesPreviewRoute } from '@/features/files/routes';
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';
import { storeCurrentUser } from '@/shared/currentUser';
import { signIn } from '../signIn';

const hostedPages = async () => {
  await signIn();
  await storeCurrentUser();
  return import('@/features/files/pages/HostedFileListPage');
};
const ListPage = lazyPage(hostedPages);
/**
 * Hands over the module's FolderPage under the name Page, where ListPage passes on the module as
 * it is.
 */
const FolderPage = lazyPage(async () => ({ Page: (await hostedPages()).FolderPage }));

/**
 * Calls itself inside the child function only, so a deeper level is built when PageRoute asks for
 * it; a direct call would never end. Each level adds an id and a name, as in fileSubList/5/A/8/B.
 */
const folderRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/:id/:fileName`} component={FolderPage}>
    {folder => (
      <RouteSwitch>
        {filesPreviewRoute({ match: folder })}
        {folderRoutes(folder)}
      </RouteSwitch>
    )}
  </PageRoute>
);

const routes = ({ path }: Match) => (
  <PageRoute path={path} component={ListPage}>
    {library => (
      <RouteSwitch>
        {filesPreviewRoute({ match: library })}
        {folderRoutes({ ...library, path: `${library.path}/fileSubList` })}
      </RouteSwitch>
    )}
  </PageRoute>
);

export default { title: '文件：嵌在别的应用里', routes };
