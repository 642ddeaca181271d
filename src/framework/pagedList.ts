import type { PagedQuery, PagedResult } from './http/HttpService';
import { type FailedLoad, toastError } from './loading';
import { type Action, type Effect, type ModelState, pathOf } from './models';
import { isSame } from './utils/isSame';

/** What a model keeps of its list, beside its filters. */
export interface ListState<T = any> extends Partial<PagedResult<T>> {
  isLoading?: boolean;
  hasMore?: boolean;
  refreshing?: boolean;
  /** The newest request failed. Not `failed`: a form or a detail page may work on the same model. */
  listFailed?: FailedLoad;
  /** The number of the newest request, while it is under way. */
  listRequest?: number;
  /** The filters that the rows were found with. */
  listFilters?: Record<string, unknown>;
}

interface PagedListOptions<T> {
  pageSize?: number;
  /** Completes the query, with fixed fields or with what the state holds in another form. */
  query?: (query: PagedQuery, state: ModelState) => PagedQuery;
  /** Changes the rows of an answer before they are stored. */
  rows?: (items: T[]) => T[];
  /** What makes a row itself: a row that is held already is not added again. */
  id?: (row: T) => unknown;
  /** Stands before the message of a failure; false shows no message. */
  message?: string | false;
}

let requests = 0;

/**
 * A list that loads in pages: its reducers and the effect that loads it.
 *
 * Without a page number the effect loads anew what is held, all its pages in one request; with `PageIndex` it goes on
 * from there. It reads `filters` from the state, and the action's `data` overrides them. Only the newest request
 * counts, and other filters than those of the rows start a new list. Give the action a `keyPath` for a list that
 * is kept under a key.
 */
export function pagedList<T = any>(
  getPaged: (query: PagedQuery) => Promise<PagedResult<T>>,
  filters: readonly string[] = [],
  {
    pageSize = 15,
    query: complete,
    rows,
    id = row => (row as { ID?: unknown })?.ID,
    message,
  }: PagedListOptions<T> = {},
) {
  const listAt = (state: ModelState, { keyPath }: Action): ModelState<ListState<T>> =>
    state.getIn(pathOf({ keyPath }), state.clear()) as ModelState;

  /** Rows that moved to a later page while the list was read would otherwise show twice. */
  const append = (held: T[], more: T[]): T[] => {
    const known = new Set(held.map(id));
    return [...held, ...more.filter(row => id(row) === undefined || !known.has(id(row)))];
  };

  const load: Effect = async (action: Action, { call, put, getState }) => {
    const { data = {}, keyPath } = action;
    const list = listAt(getState(), action);
    const { PageIndex, PageSize = pageSize, ...given } = data as PagedQuery;
    const chosen: Record<string, unknown> = {};
    for (const name of filters) chosen[name] = list.has(name) ? list.get(name as any) : getState().get(name);
    Object.assign(chosen, given);
    const found = list.get('listFilters');
    const isSameList = isSame(chosen, found);
    // What was found last stays while the next text is searched for; under any other filter it would be wrong.
    const isOtherKind = !isSame({ ...chosen, Key: '' }, { ...found, Key: '' });
    const held = isSameList ? Math.max(1, list.get('CurrentPage') ?? 1) : 1;
    const isNext = isSameList && (PageIndex ?? 1) > 1;
    const number = ++requests;
    const isNewest = () => listAt(getState(), action).get('listRequest') === number;
    put({
      type: 'input',
      keyPath,
      data: {
        listRequest: number,
        listFailed: undefined,
        refreshing: !isNext,
        isLoading: isOtherKind || !list.get('Items')?.length,
        ...(isOtherKind && { Items: undefined }),
      },
    });
    const ask = (page: PagedQuery) => {
      const query = { ...chosen, ...page };
      return call(getPaged, complete?.(query, getState()) ?? query);
    };
    try {
      let answer = await ask({
        PageIndex: isNext ? PageIndex : 1,
        PageSize: isNext || PageIndex ? PageSize : PageSize * held,
      });
      // Rows that are gone have drawn others up, past the page that was asked for.
      const hasGap = isNext && answer.TotalItems < (list.get('TotalItems') ?? 0);
      if (hasGap) answer = await ask({ PageIndex: 1, PageSize: PageSize * PageIndex! });
      put({
        type: 'listPage',
        keyPath,
        data: answer,
        thisChangeId: number,
        isNext: isNext && !hasGap,
        filters: chosen,
        pageSize: PageSize,
      });
    } catch (failure) {
      if (!isNewest()) return;
      put({
        type: 'input',
        keyPath,
        data: {
          listRequest: undefined,
          refreshing: false,
          isLoading: false,
          ...(!isSameList && { Items: undefined }),
          listFailed: { errmsg: (failure as { errmsg?: string })?.errmsg, action },
        },
      });
      if (message !== false) toastError(failure, message);
      else if (failure instanceof Error) console.error(failure);
    }
  };

  const listPage = (state: ModelState, action: Action): ModelState => {
    const list = listAt(state, action);
    if (action.thisChangeId !== list.get('listRequest')) return state;
    const answer: PagedResult<T> = { ...action.data };
    const { isNext, pageSize } = action as { isNext: boolean; pageSize: number } & Action;
    // Some lists come in pages of the server's own size, whatever was asked for.
    const size = Math.min(pageSize, answer.ItemsPerPage || pageSize);
    const sent = answer.Items ?? [];
    const items = rows ? rows(sent) : sent;
    const TotalItems = answer.TotalItems ?? sent.length;
    const TotalPages = Math.ceil(TotalItems / size);
    // An answer that holds several pages at once counts as those pages.
    const CurrentPage = isNext
      ? answer.CurrentPage
      : Math.max(1, Math.min(TotalPages, Math.ceil(sent.length / size)));
    const stored: ListState<T> = {
      ...answer,
      Items: isNext ? append(list.get('Items') ?? [], items) : items,
      CurrentPage,
      TotalPages,
      TotalItems,
      ItemsPerPage: size,
      hasMore: CurrentPage < TotalPages,
      refreshing: false,
      isLoading: false,
      listRequest: undefined,
      listFilters: action.filters,
    };
    return state.setIn(pathOf({ keyPath: action.keyPath }), list.merge(stored as Record<string, unknown>));
  };

  return { reducers: { listPage }, load };
}
