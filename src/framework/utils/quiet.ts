/** Keeps a rejection that nobody awaits from being reported as unhandled: the user knows, or has no need to know. */
export function quiet<R>(work: Promise<R>): Promise<R> {
  work.catch(() => {});
  return work;
}
