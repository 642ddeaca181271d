import type { ReactNode } from 'react';
import { mustChangePassword } from '@/features/account/defaultPassword';
import { routes as loginRoutes } from '@/features/account/loginRoutes';
import { receivePushNotices } from '@/features/news/pushNotices';
import { application } from '@/framework/application';
import { isShowModal, setStutasBlack } from '@/framework/bridge';
import { config } from '@/framework/config';
import { closeCover, onCovered } from '@/framework/history';
import { authProvider } from '@/framework/http/authProvider';
import { lazyRoutes } from '@/framework/lazy';
import {
  matchPath,
  type PageComponent,
  Redirect,
  Route,
  Router,
  RouteSwitch,
  useLocation,
} from '@/framework/routing';
import { quiet } from '@/framework/utils/quiet';
import './theme.css';

setStutasBlack();
receivePushNotices();
document.documentElement.classList.add('qichuan');
if (config.client.isGray) document.documentElement.classList.add('theme-gray');

// A shell that handles the phone's "back" itself closes pickers and dialogs with it, as long as there are some.
onCovered(isShowModal);
Object.assign(window, { closeModal: closeCover, closeTips: closeCover });

// The shell says how high the page may be.
Object.assign(window, { setHeight: (height: unknown) => localStorage.setItem('height', String(height)) });

const areas: [path: string, routes: PageComponent][] = [
  // Nobody waits for a second download to sign in.
  ['/login', loginRoutes],
  ['/home', lazyRoutes(() => import('@/features/home/routes'))],
  ['/workorderCenter', lazyRoutes(() => import('@/features/workorder/centerRoutes'))],
  ['/agreement', lazyRoutes(() => import('@/features/account/agreementRoutes'))],
  ['/news', lazyRoutes(() => import('@/features/news/routes'))],
  ['/my', lazyRoutes(() => import('@/features/my/routes'))],
  ['/workorderH5', lazyRoutes(() => import('@/features/workorder/h5Routes'))],
];

/** What needs a sign-in. Nobody loads its code just to learn that. */
const personalAreas = ['/home', '/workorderCenter', '/news', '/my'];

/** What people need to choose a password of their own. Until they have one, everything else leads there. */
const openAreas = ['/login', '/agreement'];

function Guard({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  const isIn = (paths: string[]) => paths.some(path => matchPath(path, pathname));
  if (!authProvider.isSignedIn() && isIn(personalAreas)) return <Redirect to="/login" />;
  if (mustChangePassword() && !isIn(openAreas)) return <Redirect to="/login/change/password/1" />;
  return children;
}

application.router(() => (
  <Router>
    <Guard>
      <RouteSwitch>
        {areas.map(([path, routes]) => (
          <Route key={path} path={path} component={routes} />
        ))}
        <Redirect to="/home" />
      </RouteSwitch>
    </Guard>
  </Router>
));
authProvider.ready.then(() => {
  application.start('#root');
  quiet(import('@/components/attachments/keptFiles').then(({ sendKeptFiles }) => sendKeptFiles()));
});
