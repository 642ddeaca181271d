import type { PagedResult } from '../../src/framework/http/HttpService.ts';

type Row = Record<string, any>;

interface Filters<T> {
  /** By query parameter: the fields in which its text may stand. */
  search?: Record<string, (keyof T & string)[]>;
  /** Parameters that a field of the same name must equal. */
  same?: (keyof T & string)[];
  /** The field that `InputTimeStart` and `InputTimeEnd`, or `StartDate` and `EndDate`, cut. */
  time?: keyof T & string;
}

/** The rows that a query asks for; what it leaves out or empty doesn't count. */
export function found<T extends object>(rows: T[], query: URLSearchParams, filters: Filters<T>): T[] {
  const { search = {}, same = [], time } = filters;
  const from = query.get('InputTimeStart') || query.get('StartDate');
  const until = query.get('InputTimeEnd') || query.get('EndDate');
  return (rows as Row[]).filter(row => {
    for (const [name, fields] of Object.entries(search)) {
      const text = query.get(name)?.trim();
      if (text && !fields.some(field => String(row[field] ?? '').includes(text))) return false;
    }
    if (same.some(name => query.get(name) && query.get(name) !== String(row[name] ?? ''))) return false;
    return !time || ((!from || row[time] >= from) && (!until || row[time] < until));
  }) as T[];
}

/** One page, in the order that `OrderBy` names ("InputTime Desc"), else as the rows stand. */
export function paged<T extends object>(rows: T[], query: URLSearchParams, pageSize = 15): PagedResult<T> {
  const [field, direction] = (query.get('OrderBy') ?? '').split(' ');
  const sorted = field
    ? [...(rows as Row[])].sort(
        (a, b) =>
          (a[field] < b[field] ? -1 : a[field] > b[field] ? 1 : 0) * (/^desc$/i.test(direction) ? -1 : 1),
      )
    : rows;
  const ItemsPerPage = Number(query.get('PageSize')) || pageSize;
  const CurrentPage = Math.max(1, Number(query.get('PageIndex')) || 1);
  return {
    Items: sorted.slice((CurrentPage - 1) * ItemsPerPage, CurrentPage * ItemsPerPage) as T[],
    CurrentPage,
    TotalPages: Math.ceil(rows.length / ItemsPerPage),
    TotalItems: rows.length,
    ItemsPerPage,
  };
}

export const newID = (rows: { ID: number }[]): number => Math.max(1000, ...rows.map(({ ID }) => ID)) + 1;
