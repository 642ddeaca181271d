import type { ReactNode } from 'react';
import { mustChangePassword } from '@/account/defaultPassword';
import { routes as loginRoutes } from '@/account/loginRoutes';
import { application } from '@/framework/application';
import { setStutasBlack } from '@/framework/bridge';
import { config } from '@/framework/config';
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
import { receivePushNotices } from '@/home/pushNotices';
import { unavailableRoutes } from '@/home/unavailableRoutes';
import '@/account/models/user';
import './theme.css';

setStutasBlack();
receivePushNotices();
document.documentElement.classList.add('qichuan');
if (config.client.isGray) document.documentElement.classList.add('theme-gray');

// The shell says how high the page may be.
Object.assign(window, { setHeight: (height: unknown) => localStorage.setItem('height', String(height)) });

const areas: [path: string, routes: PageComponent][] = [
  // Nobody waits for a second download to sign in.
  ['/login', loginRoutes],
  ['/home', lazyRoutes(() => import('@/home/routes'))],
  ['/agreement', lazyRoutes(() => import('@/account/agreementRoutes'))],
  ['/news', lazyRoutes(() => import('@/home/newsRoutes'))],
  ['/my', lazyRoutes(() => import('@/home/myRoutes'))],
];

/** Areas whose features are still to come. */
const unavailable = ['workorderCenter', 'workorderH5'];

/** What people need to choose a password of their own. Until they have one, everything else leads there. */
const openAreas = ['/login', '/agreement'];

function PasswordGuard({ children }: { children: ReactNode }) {
  const { pathname } = useLocation();
  if (!mustChangePassword() || openAreas.some(path => matchPath(path, pathname))) return children;
  return <Redirect to="/login/change/password/1" />;
}

/** Nobody loads the home page just to learn that it wants a sign-in. */
const Start = () => <Redirect to={authProvider.isSignedIn() ? '/home' : '/login'} />;

application.router(() => (
  <Router>
    <PasswordGuard>
      <RouteSwitch>
        {areas.map(([path, routes]) => (
          <Route key={path} path={path} component={routes} />
        ))}
        {unavailableRoutes({ path: '' }, unavailable)}
        <Start />
      </RouteSwitch>
    </PasswordGuard>
  </Router>
));
authProvider.ready.then(() => application.start('#root'));
