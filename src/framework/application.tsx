import circleX from '@tabler/icons/outline/circle-x.svg?raw';
import { setDefaultConfig } from 'antd-mobile';
import locale from 'antd-mobile/es/locales/zh-CN';
import type { ReactNode } from 'react';
import { createRoot } from 'react-dom/client';
import { Icon } from './frame/Icon';
import { type History, history, routerModel } from './history';
import { authProvider } from './http/authProvider';
import type { ModelDefinition, Run } from './models';
import { Store } from './store';

// What empties a text field says so to screen readers. It shows while one types, so the keyboard has no use for it.
setDefaultConfig({
  locale,
  input: {
    clearIcon: (
      <button type="button" tabIndex={-1} aria-label="清除">
        <Icon svg={circleX} />
      </button>
    ),
  },
});

export const store = new Store();
store.register(routerModel);

type RouteFunction = (tools: { history: History }) => ReactNode;
const signOutHandlers = new Set<() => void>();
let routes: RouteFunction = () => null;

export const application = {
  history,

  model<S extends object>(definition: ModelDefinition<S>): void {
    if (store.has(definition.namespace))
      throw new Error(`The model "${definition.namespace}" is registered already.`);
    store.register(definition);
  },

  /** Registers a model in place of the one of its namespace, if there is one; the state that is held stays. */
  replaceModel<S extends object>(definition: ModelDefinition<S>): void {
    store.register(definition);
  },

  router(build: RouteFunction): void {
    routes = build;
  },

  /** Renders into the first child of the root element; the pages stand beside it as layers. */
  start(selector: string): void {
    createRoot(document.querySelector(selector)!.firstElementChild!).render(routes({ history }));
  },

  /**
   * Forgets all that belongs to the person who is signed in: the state of every model and what modules hold
   * outside of it. Effects that are under way can't send or store anything any more, but for `run`.
   */
  endSession(run?: Run): void {
    for (const handler of signOutHandlers) handler();
    store.endSession(run);
  },
};

// `authProvider` also signs out by itself, when the server refuses the token: the store has to be emptied then, too.
authProvider.endSession = application.endSession;

/** For caches outside the store: `forget` runs at every sign-out. */
export function onSignOut(forget: () => void): () => void {
  signOutHandlers.add(forget);
  return () => signOutHandlers.delete(forget);
}
