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

/** Opens an address that came with data in a window of its own. Only pages and files open: no script runs. */
export function openWindow(address: string): void {
  const { protocol } = Object.assign(document.createElement('a'), { href: address });
  if (/^(https?|blob):$/.test(protocol)) window.open(address, '_blank', 'noopener');
}
