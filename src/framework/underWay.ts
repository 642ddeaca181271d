import { onSignOut } from './application';

const works = new Set<Promise<unknown>>();
/** What a sign-out cuts off never settles. */
onSignOut(() => works.clear());

/** Notes what a page is sending to the server, for the pages below it. */
export function noteWork(work: Promise<unknown>): void {
  const end = () => void works.delete(work);
  works.add(work);
  work.then(end, end);
}

/** Settles once all has ended that pages are sending now; there is nothing to wait for when they send nothing. */
export const whenSent = (): Promise<unknown> | undefined =>
  works.size ? Promise.allSettled([...works]) : undefined;
