/** The file is gone: it belongs to an older release, and the server only has the newest. */
export class GoneError extends Error {}

type Works = Map<string, Promise<unknown>>;

/** The files that have loaded or are loading, by address, beginning with those of the start page. */
const files: Works = new Map(
  [...document.querySelectorAll('script, link')].map(element => [
    element instanceof HTMLLinkElement ? element.href : (element as HTMLScriptElement).src,
    Promise.resolve(),
  ]),
);
const styles: Works = new Map(files);

/** Does the work for a file once; what has failed is forgotten, so that the next attempt can succeed. */
function once(works: Works, url: string, work: (url: string) => Promise<unknown>): Promise<unknown> {
  const begun = works.get(url);
  if (begun) return begun;
  const beginning = work(url);
  works.set(url, beginning);
  beginning.catch(() => works.delete(url));
  return beginning;
}

/** Many servers answer with the start page in place of a file that they don't have. */
const isGone = ({ ok, status, headers }: Response): boolean =>
  ok ? !!headers.get('Content-Type')?.startsWith('text/html') : status === 404;

async function download(url: string): Promise<void> {
  const response = await fetch(url);
  if (isGone(response)) throw new GoneError(url);
  if (!response.ok) throw new Error(`${url}: ${response.status}`);
  // The browser keeps whole files only.
  await response.arrayBuffer();
}

/** Appended to the body: the styles of a page must come after the theme to override it. */
const addStyles = (href: string) =>
  new Promise((resolve, reject) => {
    const link = Object.assign(document.createElement('link'), { rel: 'stylesheet', href, onload: resolve });
    link.onerror = () => {
      link.remove();
      reject(new Error(href));
    };
    document.body.append(link);
  });

/**
 * Imports a module once all its files have arrived: the build has every `import()` go this way. Some browsers remember
 * a module that did not arrive for as long as the page lives, but no browser remembers a failed request.
 */
export async function fetchFirst<M>(
  load: () => Promise<M>,
  names: string[] | undefined,
  importer: string,
): Promise<M> {
  // A module of the same file has none.
  const urls = (names ?? []).map(name => new URL(name, importer).href);
  await Promise.all(urls.map(url => once(files, url, download)));
  await Promise.all(urls.filter(url => url.endsWith('.css')).map(url => once(styles, url, addStyles)));
  return load();
}
