import type { ReactNode } from 'react';
import { application } from '@/framework/application';
import { type Match, Route, Router } from '@/framework/routing';
import '@/app/theme.css';

/** One file a subject: it registers its models and gives its routes, below `/` and the file's name. */
export interface Exhibit {
  title: string;
  routes: (match: Match) => ReactNode;
}

const exhibits = import.meta.glob<{ default: Exhibit }>('./exhibits/*.tsx', { eager: true });
const named = Object.entries(exhibits).map(([file, { default: exhibit }]) => ({
  path: `/${file.slice('./exhibits/'.length, -'.tsx'.length)}`,
  ...exhibit,
}));

document.documentElement.classList.add('qichuan');
application.router(({ history }) => (
  <Router>
    <div className="adm-list">
      {named.map(({ path, title }) => (
        <a key={path} className="adm-list-item" onClick={() => history.push(path)}>
          <div className="adm-list-item-content">
            <div className="adm-list-item-content-main">{title}</div>
          </div>
        </a>
      ))}
    </div>
    {named.map(({ path, routes }) => (
      <Route key={path} path={path}>
        {routes}
      </Route>
    ))}
  </Router>
));
application.start('#root');
