import { createContext } from 'react';
import type { To } from './history';
import type { PagePlugin } from './plugins';

/** What a page offers to the components in it. */
export interface PageContextValue {
  registerPlugins?(plugin: PagePlugin): void;
  removePlugins?(plugin: PagePlugin): void;
  goBack?(): void;
  goTo?(path: To, state?: unknown): void;
}

export const PageContext = createContext<PageContextValue>({});
