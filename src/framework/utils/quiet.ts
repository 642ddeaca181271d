/** A failure that nobody waits for is no error of the client: the user has been told, or has no need to know. */
export function quiet<R>(work: Promise<R>): Promise<R> {
  work.catch(() => {});
  return work;
}
