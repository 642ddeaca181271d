import { afterAll, afterEach, vi } from 'vitest';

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

/** No test reads what an earlier one was told. */
afterEach(() => {
  document.querySelector('[role=status]')?.remove();
  localStorage.clear();
  sessionStorage.clear();
});

/** A dialog that a test leaves open is still on its way for a moment, and needs the browser until then. */
afterAll(async () => {
  vi.useRealTimers();
  Object.assign(globalThis, { IS_REACT_ACT_ENVIRONMENT: false });
  for (let wait = 0; wait < 10 && document.querySelector('.popup-shield'); wait++) {
    await new Promise(resolve => setTimeout(resolve, 50));
  }
});
