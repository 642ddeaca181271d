import { config } from '../config';

/** Puts a picture path of the server ("~/…") behind the picture server's address. */
export function resolveImageUrl(
  address?: string | null,
  fallback?: string | null,
): string | null | undefined {
  const resolve = (url?: string | null) =>
    url?.startsWith('~') ? (config.server.imgURL ?? config.server.url ?? '') + url.slice(2) : url;
  return resolve(address) || resolve(fallback);
}
