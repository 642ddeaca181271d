/** The query parameters of a record: a list gives a pair for each of its values, a missing value gives none. */
export function toSearchParams(record: object): URLSearchParams {
  const pairs = Object.entries(record).flatMap(([name, value]) =>
    [value].flat().flatMap(one => (one === null || one === undefined ? [] : [[name, String(one)]])),
  );
  return new URLSearchParams(pairs);
}
