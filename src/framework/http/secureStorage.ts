/** The phone's keychain or keystore. The shell offers it as the global `secureStorage`. */
export interface SecureStorage {
  get(key: string): Promise<string | null | undefined>;
  set(key: string, value: string): Promise<unknown>;
  remove(key: string): Promise<unknown>;
}

const memory = new Map<string, string>();

/** A plain browser has no safe place for secrets: there they last as long as the page. */
export const secureStorage: SecureStorage = (globalThis as { secureStorage?: SecureStorage })
  .secureStorage ?? {
  get: async key => memory.get(key),
  set: async (key, value) => memory.set(key, value),
  remove: async key => memory.delete(key),
};
