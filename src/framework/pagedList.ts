import type { PagedQuery, PagedResult } from './http/HttpService';
import { type LoadStatus, type Loads, loadsOf, trackLoad } from './load';
import { type Action, type EffectTools, type ModelState, pathOf } from './models';
import { isSame } from './utils/isSame';

/** What a model keeps of its list, beside its filters. */
export interface ListState<T = any> extends Partial<PagedResult<T>> {
  /** What is searched for. */
  Key?: string;
  isLoading?: boolean;
  hasMore?: boolean;
  refreshing?: boolean;
  loads?: Loads;
  /** How often rows that were held have come to stand elsewhere. */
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
  /** What makes a row itself: a row that is held already is not added again. */
  id?: (row: T) => unknown;
}

const idOf = (row: unknown) => (row as { ID?: unknown } | undefined)?.ID;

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
  return [...held, ...more.filter(row => id(row) === undefined || !known.has(id(row)))];
}

/** What the last page holds is known only when the server tells how many rows or pages there are. */
export function countPages<T>(answer: PagedResult<T>, sent: number, asked: number, size: number) {
  const { TotalItems, TotalPages, ItemsPerPage } = answer as Partial<PagedResult<T>>;
  if (TotalItems !== undefined) return { TotalItems, TotalPages: Math.ceil(TotalItems / size) };
  const perPage = Math.min(asked, ItemsPerPage || asked);
  if (TotalPages !== undefined) return { TotalPages: Math.ceil((TotalPages * perPage) / size) };
  return { TotalPages: sent < perPage ? 0 : Number.POSITIVE_INFINITY };
}

/**
 * A list that loads in pages: its reducers and the effect that loads it.
 *
 * Without a page number the effect loads anew what is held, all its pages in one request; with `PageIndex` it goes on
 * from there. It reads `filters` from the state, and the action's `data` overrides them. Only the newest request
 * counts, and other filters than those of the rows start a new list. Give the action a `keyPath` for a list that
 * is kept under a key. List pages show how the loading stands, and what failed.
 */
export function pagedList<T = any, S extends object = any>(
  getPaged: (query: PagedQuery) => Promise<PagedResult<T>>,
  filters: readonly (keyof S & string)[] = [],
  { pageSize = 15, query: complete, rows, id = idOf }: PagedListOptions<T, S> = {},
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
    const held = isSameList ? Math.max(1, list.get('CurrentPage') ?? 1) : 1;
    const isNext = isSameList && (PageIndex ?? 1) > 1;
    const retry = () => put(action as Action);
    const status = trackLoad(tools, { keys: ['Items'], keyPath, asked: chosen, retry });
    status.begin({
      refreshing: !isNext,
      isLoading: isOtherKind || !list.get('Items')?.length,
      ...(isOtherKind && { Items: undefined }),
    });
    const ask = async (page: { PageIndex: number; PageSize: number }) => {
      const query = { ...chosen, ...page };
      return (await call(getPaged, complete?.(query, getState()) ?? query)) ?? wholeList<T>();
    };
    try {
      let asked = isNext || PageIndex ? PageSize : PageSize * held;
      let answer = await ask({ PageIndex: isNext ? PageIndex! : 1, PageSize: asked });
      // Rows that are gone have drawn others up, past the page that was asked for.
      const hasGap = isNext && answer.TotalItems < (list.get('TotalItems') ?? 0);
      if (hasGap) {
        asked = PageSize * PageIndex!;
        answer = await ask({ PageIndex: 1, PageSize: asked });
      }
      if (!status.isNewest()) return;
      put({
        type: 'listPage',
        keyPath,
        data: answer,
        isNext: isNext && !hasGap,
        filters: chosen,
        pageSize: PageSize,
        asked,
      });
      status.end();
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
      isNext: boolean;
      pageSize: number;
      asked: number;
      filters: Record<string, unknown>;
    },
  ): ModelState => {
    const list = listAt(state, action);
    const { data: answer, isNext, pageSize, asked } = action;
    // Some lists come in pages of the server's own size, whatever was asked for.
    const size = Math.min(pageSize, answer.ItemsPerPage || pageSize);
    const sent = answer.Items ?? [];
    const items = rows ? rows(sent) : sent;
    const total = countPages(answer, sent.length, asked, size);
    const isAll = sent.length >= (total.TotalItems ?? Number.POSITIVE_INFINITY);
    // An answer that holds several pages at once counts as those that it holds whole.
    const CurrentPage = isNext
      ? answer.CurrentPage
      : Math.max(1, isAll ? total.TotalPages : Math.floor(sent.length / size));
    const held = list.get('Items') ?? [];
    const hasMoved = !isNext && held.some((row, index) => !(index in items) || id(row) !== id(items[index]));
    const stored: ListState<T> = {
      ...answer,
      ...total,
      Items: isNext ? appendRows(held, items, id) : items,
      CurrentPage,
      ItemsPerPage: size,
      hasMore: CurrentPage < total.TotalPages,
      refreshing: false,
      isLoading: false,
      moves: (list.get('moves') ?? 0) + Number(hasMoved),
      listFilters: action.filters,
    };
    return state.setIn(pathOf({ keyPath: action.keyPath }), list.merge(stored as Record<string, unknown>));
  };

  return { reducers: { listPage }, load };
}
