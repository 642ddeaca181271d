import type { PagedResult } from '../../src/framework/http/HttpService.ts';
import { type Call, Refusal } from './backend.ts';

type Row = Record<string, any>;

interface Filters {
  /** By query parameter: the fields in which its text may stand. */
  search?: Record<string, string[]>;
  /** Parameters that a field of the same name must equal. */
  same?: string[];
}

export const asked = (query: URLSearchParams, name: string): string => query.get(name)?.trim() ?? '';

/** The values of a parameter that may come several times. */
export const askedAll = (query: URLSearchParams, name: string): string[] =>
  asked(query, name)
    ? [...query].filter(([key]) => key.toLowerCase() === name.toLowerCase()).map(([, value]) => value)
    : [];

/** The rows that a query asks for; what it leaves out or empty doesn't count. */
export function found<T extends object>(
  rows: T[],
  query: URLSearchParams,
  { search = {}, same = [] }: Filters,
): T[] {
  const searches = Object.entries(search).map(([name, fields]) => ({ text: asked(query, name), fields }));
  const wanted = same.map(name => ({ text: asked(query, name), name })).filter(({ text }) => text);
  return (rows as Row[]).filter(
    row =>
      searches.every(({ text, fields }) => fields.some(field => String(row[field] ?? '').includes(text))) &&
      wanted.every(({ text, name }) => text === String(row[name] ?? '')),
  ) as T[];
}

/** One page, in the order that the query or the list names ("InputTime Desc"), else as the rows stand. */
export function paged<T extends object>(
  rows: T[],
  query: URLSearchParams,
  pageSize = 15,
  orderBy = '',
): PagedResult<T> {
  const [field, direction] = (asked(query, 'OrderBy') || orderBy).split(' ');
  const sorted = field
    ? [...(rows as Row[])].sort(
        (a, b) =>
          (a[field] < b[field] ? -1 : a[field] > b[field] ? 1 : 0) * (/^desc$/i.test(direction) ? -1 : 1),
      )
    : rows;
  const ItemsPerPage = Number(asked(query, 'PageSize')) || pageSize;
  const CurrentPage = Math.max(1, Number(asked(query, 'PageIndex')) || 1);
  return {
    Items: sorted.slice((CurrentPage - 1) * ItemsPerPage, CurrentPage * ItemsPerPage) as T[],
    CurrentPage,
    TotalPages: Math.ceil(rows.length / ItemsPerPage),
    TotalItems: rows.length,
    ItemsPerPage,
  };
}

/** What is the same in every request of a kind: a fault there would otherwise go unnoticed. */
export function requireFixed(sent: URLSearchParams | Row, values: Row): void {
  for (const [name, value] of Object.entries(values)) {
    const found = sent instanceof URLSearchParams ? asked(sent, name) : sent[name];
    if (found === undefined || String(found) !== String(value)) throw new Refusal(`${name}应为${value}`);
  }
}

/** Where a request says whose things it asks for, these must be the person's own. */
export function requireSelf({ query, user }: Call, name: string): void {
  if (asked(query, name) !== String(user.ID)) throw new Refusal('无权查看他人的数据', 403);
}

/** What a body says about a row: the fields that the rows of its table have, also in the lists within. */
export function entered(body: Row, rows: object[]): Row {
  const names = new Set(rows.flatMap(row => Object.keys(row)));
  return Object.fromEntries(
    [...names]
      .filter(name => name in body)
      .map(name => {
        const inner = (rows as Row[]).flatMap(row => row[name] ?? []);
        const take = (value: unknown) =>
          value && typeof value === 'object' ? entered(value, inner.filter(Object)) : value;
        return [name, Array.isArray(body[name]) ? body[name].map(take) : take(body[name])];
      }),
  );
}

/** The row of this ID. Where there is none, the call ends with the message. */
export function requireRow<T extends { ID: number }>(rows: T[], id: unknown, message: string): T {
  const row = rows.find(({ ID }) => ID === Number(id));
  if (!row) throw new Refusal(message);
  return row;
}

export const newID = (rows: { ID: number }[]): number => Math.max(1000, ...rows.map(({ ID }) => ID)) + 1;

/** Names what the client tells and the samples have no use for. */
export function ignored(body: Row, ...names: string[]): void {
  for (const name of names) void body[name];
}
