import { config } from '../config';

/**
 * Puts a picture path of the server ("~/…") behind the picture server's address. Where there is no picture it gives
 * null: `CachedImage` takes an absent address for one that is still to come.
 */
export function resolveImageUrl(address?: string | null, fallback?: string | null): string | null {
  const resolve = (url?: string | null) =>
    url?.startsWith('~') ? (config.server.imgURL || config.server.url || '') + url.slice(2) : url;
  return resolve(address) || resolve(fallback) || null;
}

/** The address of a file of the server, given by its stored path ("~/…" or "~\\…"), in which "*" stands for "/". */
export function fileAddress(path: string): string {
  const address = path.replace(/\*/g, '/');
  if (/^https?:/i.test(address)) return address;
  return (config.server.url ?? '') + address.replace(/^~?[/\\]?/, '');
}

const protocolOf = (address: string) =>
  Object.assign(document.createElement('a'), { href: address }).protocol;

/** Whether an address that came with data leads to a page or a file, and runs no script here. */
export const isWebAddress = (address: string): boolean => /^https?:$/.test(protocolOf(address));

/** Opens an address that came with data in a window of its own. */
export function openWindow(address: string): void {
  if (isWebAddress(address) || protocolOf(address) === 'blob:') window.open(address, '_blank', 'noopener');
}
