import { application } from '@/framework/application';
import { config } from '@/framework/config';
import { authProvider } from '@/framework/http/authProvider';
import { type PageComponent, Redirect, Route, Router, RouteSwitch } from '@/framework/routing';
import './theme.css';

document.documentElement.classList.add('qichuan');
if (config.client.isGray) document.documentElement.classList.add('theme-gray');

const areas: Record<string, PageComponent> = {};

application.router(() => (
  <Router>
    <RouteSwitch>
      {Object.entries(areas).map(([path, area]) => (
        <Route key={path} path={path} component={area} />
      ))}
      <Redirect to="/home" />
    </RouteSwitch>
  </Router>
));
authProvider.ready.then(() => application.start('#root'));
