import { onSignOut } from './application';

const works = new Set<Promise<unknown>>();
/** What a sign-out cuts off never settles. */
onSignOut(() => works.clear());

/** Notes a request that a page is sending: `whenSent` lets the pages below wait for it. */
export function noteWork(work: Promise<unknown>): void {
  const end = () => void works.delete(work);
  works.add(work);
  work.then(end, end);
}

/** Resolves when all requests that pages are sending now have ended; undefined when there are none. */
export const whenSent = (): Promise<unknown> | undefined =>
  works.size ? Promise.allSettled([...works]) : undefined;
