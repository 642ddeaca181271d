/** Reads `server.auth.oauth2Url`-like paths of a record. */
export function getByPath<T = any>(record: unknown, path: string, otherwise?: T): T | undefined {
  let value = record;
  for (const name of path.split('.')) {
    // A text or number on the way ends the walk and becomes the answer itself.
    if (value === null || typeof value !== 'object') break;
    value = (value as Record<string, unknown>)[name];
  }
  // Zero, false and an empty text count as found; null gives `otherwise`.
  return (value ?? (otherwise || undefined)) as T | undefined;
}
