const partsOf = (version: string): number[] => (version.match(/\d+/g) ?? []).map(Number);

/** Whether a version comes after another one, as 1.10.0 does after 1.9.0. */
export function isNewer(version: string, other: string): boolean {
  const [parts, others] = [partsOf(version), partsOf(other)];
  const index = parts.findIndex((part, at) => part !== (others[at] ?? 0));
  return index >= 0 && parts[index] > (others[index] ?? 0);
}
