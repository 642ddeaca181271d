/*
 * Maps addresses to file pages that are loaded on demand. The library sits at `/file`, its folders
 * follow below `/fileSubList`, and a folder's address can carry on to a document or a further
 * folder.
 */
import { lazyPage } from '@/framework/lazy';
import { PageRoute } from '@/framework/PageRoute';
import { type Match, RouteSwitch } from '@/framework/routing';

const FileListPage = lazyPage(() => import('./pages/FileListPage'));
const FolderListPage = lazyPage(() => import('./pages/FolderListPage'));
const FilePreviewPage = lazyPage(() => import('./pages/FilePreviewPage'));

/**
 * A document, by its path on the server with "*" for every "/", its name and its ID:
 * `preview/${pathPart(path.replaceAll('/', '*'))}/${pathPart(name)}/${id}`.
 */
export const filesPreviewRoute = ({ match }: { match: Match }) => (
  <PageRoute path={`${match.path}/preview/:url/:title/:previewid`} component={FilePreviewPage} />
);

/**
 * Calls itself for folders in folders, so each level adds `/:id/:fileName`. The function as a
 * child keeps this finite: the next level is built only when `PageRoute` calls it. The preview
 * stands first, since `/preview/a` would also fit a folder with the ID `preview`.
 */
const folderRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/:id/:fileName`} component={FolderListPage}>
    {folder => (
      <RouteSwitch>
        {filesPreviewRoute({ match: folder })}
        {folderRoutes(folder)}
      </RouteSwitch>
    )}
  </PageRoute>
);

export const fileLibraryRoutes = ({ path }: Match) => (
  <PageRoute path={`${path}/file`} component={FileListPage}>
    {library => folderRoutes({ ...library, path: `${library.path}/fileSubList` })}
  </PageRoute>
);
