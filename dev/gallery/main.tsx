import type { ReactNode } from 'react';
import { sendKeptFiles } from '@/components/attachments/keptFiles';
import { LinkRow } from '@/components/LinkRow';
import { application, store } from '@/framework/application';
import { PageBase } from '@/framework/PageBase';
import { type Match, Route, Router } from '@/framework/routing';
import '@/app/theme.css';

/** One file a subject: it registers its models and gives its routes, below `/` and the file's name. */
export interface Exhibit {
  title: string;
  /** The pages to begin with, by title, when they stand below the exhibit's own path. */
  pages?: Record<string, string>;
  routes: (match: Match) => ReactNode;
}

const exhibits = import.meta.glob<{ default: Exhibit }>('./exhibits/*.tsx', { eager: true });
const named = Object.entries(exhibits).map(([file, { default: exhibit }]) => ({
  path: `/${file.slice('./exhibits/'.length, -'.tsx'.length)}`,
  ...exhibit,
}));

document.documentElement.classList.add('qichuan');
// Every entry leads back to the list of them, also one that is a first page in the client.
Object.defineProperty(PageBase.prototype, 'canGoBack', { get: () => true });
// The benchmark works on the store from outside.
Object.assign(window, { gallery: { store } });
application.router(({ history }) => (
  <Router>
    {named.map(({ path, title, pages = { [title]: '' } }) => (
      <section key={path} className="adm-list">
        {pages[title] === undefined && <h2 className="adm-list-header">{title}</h2>}
        {Object.entries(pages).map(([name, page]) => (
          <LinkRow key={name} onTap={() => history.push(path + page)}>
            {name}
          </LinkRow>
        ))}
      </section>
    ))}
    {named.map(({ path, routes }) => (
      <Route key={path} path={path}>
        {routes}
      </Route>
    ))}
  </Router>
));
application.start('#root');
void sendKeptFiles();
