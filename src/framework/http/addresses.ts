import { config } from '../config';
import { toSearchParams } from '../utils/searchParams';

const resolve = (address: string) => new URL(address, document.baseURI);

/** Whether an address leads to this installation's server. Only there may a user's token go. */
export function isServerAddress(address: string): boolean {
  try {
    return resolve(address).origin === resolve(config.server.url ?? '').origin;
  } catch {
    return false;
  }
}

/** Whether an address stays in the folder of `server.url`, whatever dots, slashes or schemes are in it. */
export function isBelowServer(address: string): boolean {
  const folder = new URL('.', resolve(config.server.url ?? ''));
  return isServerAddress(address) && resolve(address).pathname.startsWith(folder.pathname);
}

/** Leaves the characters readable that a query may hold as they are. A "+" isn't one: servers read it as a blank. */
const encode = (text: string) =>
  encodeURIComponent(text).replace(/%(?:40|3A|24|2C|3B|3D|3F|2F)/g, decodeURIComponent);

export function queryText(query: object | string = ''): string {
  const pairs = typeof query === 'string' ? new URLSearchParams(query) : toSearchParams(query);
  return [...pairs].map(([name, value]) => `${encode(name)}=${encode(value)}`).join('&');
}

/** Puts queries behind an address, which keeps the one that it has. */
export function withQuery(address: string, ...queries: (object | string | undefined)[]): string {
  const [path, ...own] = address.split('?');
  const query = [own.join('?'), ...queries.map(queryText)].filter(Boolean).join('&');
  return query ? `${path}?${query}` : path;
}
