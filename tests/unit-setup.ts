import { afterEach, vi } from 'vitest';

Object.assign(globalThis, { server: { url: 'http://server/api/' }, client: {} });

document.body.innerHTML = '<div id="root"><div id="app"></div></div>';

/** The browser of the unit tests has no database. */
vi.mock('idb-keyval', () => {
  const entries = new Map<string, unknown>();
  return {
    createStore: () => {},
    set: async (key: string, value: unknown) => void entries.set(key, value),
    delMany: async (keys: string[]) => {
      for (const key of keys) entries.delete(key);
    },
    clear: async () => entries.clear(),
    values: async () => [...entries.values()],
  };
});

afterEach(() => {
  localStorage.clear();
  sessionStorage.clear();
});
