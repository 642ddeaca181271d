import { application } from '@/framework/application';
import { config } from '@/framework/config';
import { authProvider } from '@/framework/http/authProvider';
import { lazyRoutes } from '@/framework/lazy';
import { type PageComponent, Redirect, Route, Router, RouteSwitch } from '@/framework/routing';
import { receivePushNotices } from '@/home/pushNotices';
import { unavailableRoutes } from '@/home/unavailableRoutes';
import './theme.css';

document.documentElement.classList.add('qichuan');
if (config.client.isGray) document.documentElement.classList.add('theme-gray');

const areas: Record<string, PageComponent> = {
  '/home': lazyRoutes(() => import('@/home/routes')),
  '/news': lazyRoutes(() => import('@/home/newsRoutes')),
};

application.router(() => (
  <Router>
    <RouteSwitch>
      {Object.entries(areas).map(([path, area]) => (
        <Route key={path} path={path} component={area} />
      ))}
      {unavailableRoutes({ path: '' }, ['workorderCenter', 'workorderH5'])}
      <Redirect to="/home" />
    </RouteSwitch>
  </Router>
));
receivePushNotices();
authProvider.ready.then(() => application.start('#root'));
