import { secureStorage } from './secureStorage';
import { storageKey } from './tokenStore';

export interface Credentials {
  username: string;
  password: string;
}

const key = storageKey('UID_');
let record: string | null | undefined;
let isSet = false;
let writing: Promise<unknown> = Promise.resolve();

/** The credentials for the automatic sign-in. A copy is held here, as the secure storage only answers promises. */
export const loginRecord = {
  isStored: (): boolean => Boolean(record),

  read(): Credentials | undefined {
    try {
      return JSON.parse(record ?? '');
    } catch {
      return undefined;
    }
  },

  store(credentials?: Credentials): void {
    isSet = true;
    record = credentials && JSON.stringify(credentials);
    const text = record;
    writing = writing
      .then(() => (text ? secureStorage.set(key, text) : secureStorage.remove(key)))
      .catch(() => {});
  },

  /** Settles when the record of the last run is known, or the shell has had its time to hand it over. */
  load(): Promise<void> {
    const read = async () => {
      try {
        const stored = await secureStorage.get(key);
        if (!isSet) record = stored;
      } catch {
        // Without it, people sign in by hand.
      }
    };
    return Promise.race([read(), new Promise<void>(resolve => setTimeout(resolve, 2000))]);
  },
};
