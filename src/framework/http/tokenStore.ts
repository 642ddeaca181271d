import { config } from '../config';
import { keepIfRoom } from '../utils/storage';

/** The token endpoint's answer. */
export interface OAuthTokenResponse {
  access_token?: string;
  refresh_token?: string;
  id_token?: string;
  /** The ID of the person who has signed in. */
  uid?: number | string;
  /** Names the social account, when nobody has linked it yet. */
  openid?: string;
  [field: string]: unknown;
}

const encodeBase64 = (text: string) => btoa(String.fromCharCode(...new TextEncoder().encode(text)));
const decodeBase64 = (text: string) =>
  new TextDecoder().decode(Uint8Array.from(atob(text), character => character.charCodeAt(0)));

const suffix = encodeBase64(config.server.url ?? 'api');

/** Each server has its own entries, so that logins to different ones don't mix. */
export const storageKey = (prefix: string): string => prefix + suffix;

const keys = {
  token: storageKey('Token_'),
  sid: storageKey('Sid_'),
  refresh: storageKey('RSid_'),
  rid: storageKey('Rid_'),
  day: storageKey('LastDate_'),
  anonymousToken: storageKey('AnonymousToken_'),
  anonymousSid: storageKey('AnonymousSid_'),
};
/** Older versions stored them without the server's name. */
const olderKeys = { token: 'Token', sid: 'sid', refresh: 'rsid' };

function read(...names: string[]): string | undefined {
  for (const name of names) {
    const value = sessionStorage.getItem(name) || localStorage.getItem(name);
    if (value) return value;
  }
}

function write(storage: Storage, entries: Record<string, string | undefined>): void {
  for (const [key, value] of Object.entries(entries)) if (value) storage.setItem(key, value);
}

/** What stands in the header `Authorization`. */
const authorization = (answer: OAuthTokenResponse) =>
  answer.id_token || `Basic ${encodeBase64(JSON.stringify(answer))}`;

const today = () => new Date().toDateString();

/** The tokens on this device. Those in the session storage go before those in the local storage. */
export const tokenStore = {
  userToken: () => read(keys.token, olderKeys.token),
  anonymousToken: () => sessionStorage.getItem(keys.anonymousToken) ?? undefined,
  userSid: () => read(keys.sid, olderKeys.sid),
  anonymousSid: () => sessionStorage.getItem(keys.anonymousSid) ?? undefined,
  rid: () => read(keys.rid) ?? config.server.rid ?? '',

  refreshToken(): string | undefined {
    const stored = read(keys.refresh, olderKeys.refresh);
    const [, answer] = /^basic\s(.*)/i.exec(tokenStore.userToken() ?? '') ?? [];
    if (stored || !answer) return stored;
    try {
      return JSON.parse(decodeBase64(answer)).refresh_token;
    } catch {
      return undefined;
    }
  },

  /** Takes the place of all that was stored for a user, whoever it was. */
  save(answer: OAuthTokenResponse, persist: boolean): void {
    tokenStore.clear();
    const entries = {
      [keys.token]: authorization(answer),
      [keys.sid]: answer.access_token,
      [keys.refresh]: answer.refresh_token,
    };
    try {
      write(persist ? localStorage : sessionStorage, entries);
    } catch {
      // A phone without room for them keeps them for this run: a refresh token works only once.
      tokenStore.clear();
      write(sessionStorage, entries);
    }
    tokenStore.markDay();
  },

  saveAnonymous(answer: OAuthTokenResponse): void {
    write(sessionStorage, {
      [keys.anonymousToken]: authorization(answer),
      [keys.anonymousSid]: answer.access_token,
    });
  },

  clear(): void {
    for (const key of [keys.token, keys.sid, keys.refresh, keys.day, ...Object.values(olderKeys)]) {
      sessionStorage.removeItem(key);
      localStorage.removeItem(key);
    }
  },

  /** Whether tokens were stored or refreshed today. */
  isMarkedToday: () => localStorage.getItem(keys.day) === today(),
  /** Answers whether the phone had room for it. */
  markDay: () => keepIfRoom(localStorage, keys.day, today()),
};
