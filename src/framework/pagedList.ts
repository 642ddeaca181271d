import type { PagedQuery, PagedResult } from './http/HttpService';
import { type LoadStatus, type Loads, loadsOf, trackLoad } from './load';
import { type Action, type EffectTools, type ModelState, pathOf } from './models';
import { isSame } from './utils/isSame';
import { rowsWith } from './utils/lists';

/** What a model keeps of its list, beside its filters. */
export interface ListState<T = any> extends Partial<PagedResult<T>> {
  /** What is searched for. */
  Key?: string;
  isLoading?: boolean;
  hasMore?: boolean;
  refreshing?: boolean;
  loads?: Loads;
  /** Grows when an answer has moved held rows to other places. */
  moves?: number;
  /** The filters that the rows were found with. */
  listFilters?: Record<string, unknown>;
}

interface PagedListOptions<T, S extends object> {
  pageSize?: number;
  /** Completes the query, with fixed fields or with what the state holds in another form. */
  query?: (query: PagedQuery, state: ModelState<S>) => PagedQuery;
  /** Changes the rows of an answer before they are stored. */
  rows?: (items: T[]) => T[];
  /** Where a row holds the record that it is about. Rows that have lost theirs count, but are left out. */
  record?: keyof T & string;
  /** The key of a row, unless that is the ID: a row whose key is held already is not added again. */
  id?: (row: T) => unknown;
}

/** Rows without an ID, or with 0 in its place, are compared by their content. */
const idOf = (row: unknown) => (row as { ID?: unknown } | undefined)?.ID || JSON.stringify(row);

/** A list that the server answers at once, as its only page. Where nothing is found, some answer nothing. */
export const wholeList = <T>(Items: T[] = []): PagedResult<T> => ({
  Items,
  CurrentPage: 1,
  TotalPages: 1,
  TotalItems: Items.length,
  ItemsPerPage: Items.length,
});

/** How the loading of a list stands. */
export const listStatus = (list?: ModelState): LoadStatus | undefined => loadsOf(list).Items;

/** Rows that moved to a later page while the list was read would otherwise show twice. */
export function appendRows<T>(held: T[], more: T[], id: (row: T) => unknown = idOf): T[] {
  const known = new Set(held.map(id));
  return [...held, ...more.filter(row => !id(row) || !known.has(id(row)))];
}

/** What the last page holds is known only when the server tells how many rows or pages there are. */
export function countPages<T>(answer: PagedResult<T>, sent: number, asked: number, size: number) {
  const { TotalItems, TotalPages, ItemsPerPage } = answer as Partial<PagedResult<T>>;
  if (TotalItems !== undefined) return { TotalItems, TotalPages: Math.ceil(TotalItems / size) };
  const perPage = Math.min(Math.max(asked, sent), ItemsPerPage || Number.POSITIVE_INFINITY);
  if (TotalPages !== undefined) return { TotalPages: Math.ceil((TotalPages * perPage) / size) };
  return { TotalPages: sent < perPage ? 0 : Number.POSITIVE_INFINITY };
}

/**
 * A list that loads in pages: its reducers and the effect that loads it.
 *
 * Without a page number the effect loads anew what is held, all its pages in one request; with `PageIndex` it goes on
 * from there. What a page holds is what the first one brought: some queries name no size, and some servers keep to
 * their own. It reads `filters` from the state, and the action's `data` overrides them. Only the newest request
 * counts, and other filters than those of the rows start a new list. Give the action a `keyPath` for a list that
 * is kept under a key. List pages show how the loading stands, and what failed.
 */
export function pagedList<T = any, S extends object = ListState<T>>(
  getPaged: (query: PagedQuery) => Promise<PagedResult<T>>,
  filters: readonly (keyof S & string)[] = [],
  {
    pageSize = 15,
    query: complete,
    rows,
    record,
    id = row => idOf(record ? row[record] : row),
  }: PagedListOptions<T, S> = {},
) {
  const listAt = (state: ModelState, { keyPath }: Pick<Action, 'keyPath'>): ModelState<ListState<T>> =>
    state.getIn(pathOf({ keyPath }), state.clear()) as ModelState;

  const load = async (
    action: { data?: PagedQuery; keyPath?: Action['keyPath'] },
    tools: EffectTools,
  ): Promise<void> => {
    const { call, put, getState } = tools;
    const { data = {}, keyPath } = action;
    const list = listAt(getState(), action);
    const { PageIndex, PageSize = pageSize, ...given } = data;
    const chosen: Record<string, unknown> = {};
    for (const name of filters) chosen[name] = list.has(name) ? list.get(name as any) : getState().get(name);
    Object.assign(chosen, given);
    const found = list.get('listFilters');
    const isSameList = isSame(chosen, found);
    // What was found last stays while the next text is searched for; under any other filter it would be wrong.
    const isOtherKind = !isSame({ ...chosen, Key: '' }, { ...found, Key: '' });
    const held = isSameList && !PageIndex ? Math.max(1, list.get('CurrentPage') ?? 1) : 1;
    const isNext = isSameList && (PageIndex ?? 1) > 1;
    const size = ((isNext || held > 1) && list.get('ItemsPerPage')) || PageSize;
    const retry = () => put(action as Action);
    const status = trackLoad(tools, { keys: ['Items'], keyPath, asked: chosen, retry });
    status.begin({
      refreshing: !isNext,
      isLoading: isOtherKind || !list.get('Items')?.length,
      ...(isOtherKind && { Items: undefined }),
    });
    const ask = async (page: number, rowCount: number) => {
      const query = { ...chosen, PageIndex: page, PageSize: rowCount };
      return (await call(getPaged, complete?.(query, getState()) ?? query)) ?? wholeList<T>();
    };
    /** The first pages: in one request, unless the server keeps to pages of its own size. */
    const askFromStart = async (pages: number) => {
      const answer = await ask(1, size * pages);
      const { Items = [], ItemsPerPage = 0, TotalItems = Number.POSITIVE_INFINITY } = answer;
      if (Math.max(Items.length, ItemsPerPage) >= size * pages || Items.length >= TotalItems) return answer;
      const others = await Promise.all(Array.from({ length: pages - 1 }, (_, index) => ask(index + 2, size)));
      return {
        ...answer,
        Items: others.reduce((rows, more) => appendRows(rows, more.Items ?? [], id), Items),
      };
    };
    try {
      const next = isNext ? await ask(PageIndex!, size) : undefined;
      // Rows have been deleted meanwhile, so some of this page have moved to an earlier one: all is loaded anew.
      const hasGap = !!next && next.TotalItems < (list.get('TotalItems') ?? 0);
      const pages = hasGap ? PageIndex! : held;
      const answer = next && !hasGap ? next : await askFromStart(pages);
      if (!status.isNewest()) return;
      const page = next && !hasGap ? PageIndex! : 1;
      put({ type: 'listPage', keyPath, data: answer, page, filters: chosen, size, asked: size * pages });
      status.end();
      // A page may add nothing, as new rows have pushed held ones onto it, or all have lost their records: the next one
      // follows.
      const longer = listAt(getState(), action);
      const count = longer.get('Items')?.length;
      const bringsNothing = page > 1 ? count === list.get('Items')?.length : !count && !!answer.Items?.length;
      if (bringsNothing && longer.get('hasMore'))
        await load({ ...action, data: { ...data, PageIndex: longer.get('CurrentPage')! + 1 } }, tools);
    } catch (failure) {
      if (!status.isNewest()) return;
      status.fail(failure, {
        refreshing: false,
        isLoading: false,
        ...(!isSameList && { Items: undefined }),
      });
    }
  };

  const listPage = (
    state: ModelState,
    action: Action & {
      data: PagedResult<T>;
      /** The page that follows what is held, or 1. */
      page: number;
      /** How many rows a page was taken to hold, and how many were asked for. */
      size: number;
      asked: number;
      filters: Record<string, unknown>;
    },
  ): ModelState => {
    const list = listAt(state, action);
    const { data: answer, page, asked } = action;
    const isNext = page > 1;
    const sent = answer.Items ?? [];
    const perPage = answer.ItemsPerPage || sent.length || action.size;
    // More rows than were asked for: this query sends no page size, so the server's own counts.
    const size = isNext ? action.size : sent.length > asked ? perPage : Math.min(action.size, perPage);
    const whole = record ? rowsWith<T>(record, sent) : sent;
    const items = rows ? rows(whole) : whole;
    const total = countPages(answer, sent.length, asked, size);
    const isAll = sent.length >= (total.TotalItems ?? Number.POSITIVE_INFINITY);
    // An answer that holds several pages at once counts as those that it holds whole.
    const CurrentPage = isNext
      ? page
      : Math.max(1, isAll ? total.TotalPages : Math.floor(sent.length / size));
    const held = list.get('Items') ?? [];
    const hasMoved = !isNext && held.some((row, index) => !(index in items) || id(row) !== id(items[index]));
    const Items = isNext ? appendRows(held, items, id) : items;
    // A list of unknown length that only repeats itself has no end.
    const isOver = isNext && total.TotalPages === Number.POSITIVE_INFINITY && Items.length === held.length;
    const stored: ListState<T> = {
      ...answer,
      ...total,
      Items,
      CurrentPage,
      ItemsPerPage: size,
      hasMore: !isOver && CurrentPage < total.TotalPages,
      refreshing: false,
      isLoading: false,
      moves: (list.get('moves') ?? 0) + Number(hasMoved),
      listFilters: action.filters,
    };
    return state.setIn(pathOf({ keyPath: action.keyPath }), list.merge(stored as Record<string, unknown>));
  };

  return { reducers: { listPage }, load };
}
