import { createStore, type UseStore } from 'idb-keyval';

/** A place in the phone's database. Where there is none the browser refuses on the spot: here that fails like all else. */
export function deviceStore(database: string, name: string): UseStore {
  const use = createStore(database, name);
  return async (mode, work) => use(mode, work);
}
