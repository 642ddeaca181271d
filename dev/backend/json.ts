import type { SampleData } from './data/index.ts';

type Row = Record<string | symbol, unknown>;

const fields = Symbol('fields');

function tablesOf({ documents, states, ...tables }: SampleData): Row[][] {
  const papers = new Map<number, Row[]>();
  for (const { type, record } of documents) papers.set(type, [...(papers.get(type) ?? []), record]);
  const lists = Object.values(tables).filter(table => Array.isArray(table)) as unknown[][];
  return [...papers.values(), ...(lists.filter(([first]) => typeof first === 'object') as Row[][])];
}

/** Lets each row know the fields of its table. Copies of a row know them too. */
function nameFields(data: SampleData): void {
  for (const rows of tablesOf(data)) {
    const names = new Set(rows.flatMap(row => Object.keys(row)));
    const unset = Object.fromEntries([...names].map(name => [name, null]));
    for (const row of rows) row[fields] = unset;
  }
}

/** An answer as the server writes it: with null in every field that is not set. */
export function toJson(answer: unknown, data: SampleData): string {
  nameFields(data);
  return JSON.stringify(answer, (_, value) =>
    value?.[fields] ? { ...value[fields], ...value } : value === undefined ? null : value,
  );
}
