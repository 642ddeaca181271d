/*
 * Builds what a model needs for its task lists: a paged list of waiting tasks, another of the
 * user's own requests, and the catalogues. The caller supplies the queries, and paging is left to
 * `pagedList`.
 */
import { currentUser } from '@/api/account/currentUser';
import type { ApprovalListItem } from '@/api/approvals/records';
import { ApprovalListStatus, type FlowCatalogue, TaskTab } from '@/api/flowstate/records';
import type { PagedQuery, PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';

export interface TaskListState<T = unknown> extends ListState<T> {
  tabIndex: TaskTab;
  status?: ApprovalListStatus;
  /** -1 for all. */
  catalogueId: number;
  catalogues?: FlowCatalogue[];
}

/**
 * The -1 matches the entry that `getCatalogues` appends after those from the server.
 */
export const taskListStart = {
  tabIndex: TaskTab.TODO,
  status: ApprovalListStatus.APPROVALING,
  catalogueId: -1,
  Key: '',
};

type Ask<T> = (query: PagedQuery) => Promise<PagedResult<T>>;

export interface Asked {
  data?: PagedQuery;
}

/**
 * The ID alone would make two waits for one request look like the same row. Missing parts stay as
 * gaps: ID 7 alone gives "7,,".
 */
const taskKey = (task: unknown) => {
  const { ID, Flag, ConveyTime } = task as ApprovalListItem;
  return [ID, Flag, ConveyTime].join();
};

/** The tasks of a user, and the requests that he has made or handled. */
export function taskLists<T>(
  service: { getFlowCatalogues(query: object): Promise<FlowCatalogue[]> },
  getWaiting: Ask<T>,
  getOwn: Ask<T>,
) {
  // A request can wait for somebody more than once: to be decided on, and to be read.
  const waiting = pagedList(getWaiting, [], { id: taskKey });
  const own = pagedList(getOwn);
  return {
    getWaiting: ({ data }: Asked, tools: EffectTools) =>
      waiting.load({ data: { Flag: TaskTab.TODO, ...data } }, tools),
    // No flag is filled in here; the query goes on as given.
    getOwn: ({ data }: Asked, tools: EffectTools) => own.load({ data }, tools),
    getCatalogues: load('catalogues', async () => [
      ...(await service.getFlowCatalogues({ UnitID: currentUser.unitID })),
      { ID: -1, CatalogueName: '全部' },
    ]),
    reducers: waiting.reducers,
  };
}
