/*
 * Lets unit tests run the HTTP client without a network. `serve` puts a function of the test in
 * the place of `fetch` and keeps what was sent, while `startClient` fills the storages and loads
 * the client's modules anew. `json` and `noAnswer` make the usual answers for `serve`.
 */
import { vi } from 'vitest';

type Answer = Response | Promise<Response>;

export interface Sent {
  method: string;
  address: string;
  /** Below the server's address. */
  path: string;
  query: URLSearchParams;
  headers: Headers;
  body: any;
}

export const json = (body: unknown, status = 200, statusText = '') =>
  new Response(JSON.stringify(body), {
    status,
    statusText,
    headers: { 'Content-Type': 'application/json; charset=utf-8' },
  });

/** What the network does when no answer comes. */
export const noAnswer = () => Promise.reject(new TypeError('Failed to fetch'));

/** Takes the place of `fetch`: `answer` plays the server, and every request is kept. */
export function serve(answer: (request: Sent) => Answer): Sent[] {
  // The caller gets this very array, so it goes on growing with each request.
  const sent: Sent[] = [];
  vi.stubGlobal('fetch', async (address: string, { method, headers, body, signal }: any) => {
    const url = new URL(address, document.baseURI);
    // For `/api/User/Get?ID=1`, the path is `User/Get` and the query holds `ID`. A body that is a
    // string must be JSON; any other kind is kept as it is.
    const request = {
      method,
      address,
      path: url.pathname.replace('/api/', ''),
      query: url.searchParams,
      headers: new Headers(headers),
      body: typeof body === 'string' ? JSON.parse(body) : body,
    };
    sent.push(request);
    const aborted = new Promise<never>((_, reject) => {
      signal.addEventListener('abort', () => reject(new DOMException('Aborted', 'AbortError')));
    });
    // Marks the rejection as handled, so that an abort can't surface as an unhandled one.
    aborted.catch(() => {});
    // Like the real `fetch`, it fails on an abort even if the answer never comes.
    const response = await Promise.race([answer(request), aborted]);
    // The original is bound before it is replaced. The new `text` also fails when the abort comes
    // while the body is being read.
    const read = response.text.bind(response);
    return Object.assign(response, { text: () => Promise.race([read(), aborted]) });
  });
  return sent;
}

/** A client as it is after the start of the page, on a device that holds these entries. */
export async function startClient(
  auth: object,
  { stored = {}, login }: { stored?: object; login?: object } = {},
) {
  // The modules keep state, so they are dropped here and imported below, after the settings and
  // storages are filled.
  vi.resetModules();
  Object.assign((globalThis as any).server, { auth: { oauth2Url: 'OAuth', ...auth } });
  const { storageKey } = await import('@/framework/http/tokenStore');
  for (const [name, value] of Object.entries(stored)) {
    const storage = name.startsWith('Anonymous') ? sessionStorage : localStorage;
    storage.setItem(storageKey(`${name}_`), value);
  }
  // Without a login the secure storage starts empty. The caller gets the map, and can see what the
  // client has stored or removed.
  const kept = new Map(login ? [[storageKey('UID_'), JSON.stringify(login)]] : []);
  vi.stubGlobal('secureStorage', {
    get: async (key: string) => kept.get(key),
    set: async (key: string, value: string) => kept.set(key, value),
    remove: async (key: string) => kept.delete(key),
  });
  const { authProvider } = await import('@/framework/http/authProvider');
  const { HttpClient } = await import('@/framework/http/HttpClient');
  await authProvider.ready;
  // Set only after the start is over, so it counts no calls from before.
  const endSession = vi.spyOn(authProvider, 'endSession');
  return { http: new HttpClient(), authProvider, endSession, kept };
}
