export type TreeNode<T> = T & { children: TreeNode<T>[] };

/** Hangs the records of a flat list below their parents. The records themselves receive their `children`. */
export function buildTree<T extends { ID: number; ParentID?: number }>(
  list: readonly T[],
  root = 0,
): TreeNode<T>[] {
  const byParent = new Map<number, T[]>();
  for (const record of list) {
    const siblings = byParent.get(record.ParentID ?? 0);
    if (siblings) siblings.push(record);
    else byParent.set(record.ParentID ?? 0, [record]);
  }
  const below = (parent: number): TreeNode<T>[] =>
    (byParent.get(parent) ?? []).map(record => Object.assign(record, { children: below(record.ID) }));
  return below(root);
}

export const chunkList = <T>(list: readonly T[], size: number): T[][] =>
  Array.from({ length: Math.ceil(list.length / size) }, (_, index) =>
    list.slice(index * size, (index + 1) * size),
  );

/** The rows that still have the record that they are about: one without it can be neither shown nor opened. */
export const rowsWith = <T>(record: keyof T, rows: readonly T[] = []): T[] => rows.filter(row => row[record]);

/** Of the records that have a value in common, the first. */
export function distinctBy<T>(list: readonly T[], key: keyof T): T[] {
  const found = new Map<string, T>();
  for (const record of list) {
    const value = String(record[key]);
    if (!found.has(value)) found.set(value, record);
  }
  return [...found.values()];
}

/** Lists for the letters A to Z, and a last one for everything else. */
export function byLetter<T>(list: readonly T[], letterOf: (item: T) => string): T[][] {
  const groups: T[][] = Array.from({ length: 27 }, () => []);
  for (const item of list) {
    const place = letterOf(item).charCodeAt(0) - 'A'.charCodeAt(0);
    (groups[place] ?? groups[26]).push(item);
  }
  return groups;
}

/** A record of a group; the first one says what the group is called. */
export type Titled<T> = T & { groupTitle?: string };

/** The records of all groups, one after the other. */
export const withTitles = <T>(
  groups: readonly (readonly [title: string, group: readonly T[]])[],
): Titled<T>[] =>
  groups.flatMap(([groupTitle, group]) =>
    group.map((record, index) => ({ ...record, groupTitle: index ? undefined : groupTitle })),
  );
