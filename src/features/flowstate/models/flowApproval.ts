import { currentUser } from '@/api/account/currentUser';
import { ApprovalListStatus, type FlowCatalogue, FlowStateNamespace, TaskTab } from '@/api/flowstate/records';
import { stateWorkFlowIndexService } from '@/api/flowstate/services';
import { defineModel } from '@/framework/defineModel';
import { noRows, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { type ListState, pagedList } from '@/framework/pagedList';

interface TaskListState extends ListState {
  tabIndex: TaskTab;
  status?: ApprovalListStatus;
  /** -1 for all. */
  catalogueId: number;
  key: string;
  catalogues?: FlowCatalogue[];
}

const start = { tabIndex: TaskTab.TODO, status: ApprovalListStatus.APPROVALING, catalogueId: -1, key: '' };

/** A tab that is known to be empty is shown so without a request. */
const unlessEmpty =
  <T>(ask: (query: PagedQuery) => Promise<PagedResult<T>>) =>
  async ({ isEmpty, ...query }: PagedQuery): Promise<PagedResult<T>> =>
    isEmpty ? noRows : ask(query);

const waiting = pagedList(unlessEmpty(stateWorkFlowIndexService.getMyWaitTasks));
const own = pagedList(unlessEmpty(stateWorkFlowIndexService.getStates));

const getCatalogues = load('catalogues', async () => {
  const UnitID = currentUser.unitID;
  const catalogues = await stateWorkFlowIndexService.getFlowCatalogues({ UnitID });
  return [...(catalogues ?? []), { ID: -1, CatalogueName: '全部' }];
});

interface Asked {
  data?: PagedQuery;
}

/** Which tabs have anything to show. */
interface Filled {
  allHaveData_TODO?: boolean;
  allHaveData_MYSTART1?: boolean;
  allHaveData_MYSTART2?: boolean;
  allHaveData_MYHAND?: boolean;
}

const fullOf = (status: unknown, filled: Filled) => {
  if (status === ApprovalListStatus.APPROVALING) return filled.allHaveData_MYSTART1;
  return status === ApprovalListStatus.FINISH ? filled.allHaveData_MYSTART2 : filled.allHaveData_MYHAND;
};

/** The user's tasks, and the requests that he has made or handled. */
export const flowApproval = defineModel<TaskListState>(FlowStateNamespace.approval, start)(
  {
    getMyWaitTasks: ({ data, allHaveData_TODO }: Asked & Filled, tools) =>
      waiting.load({ data: { Flag: 1, ...data, isEmpty: !allHaveData_TODO } }, tools as EffectTools),
    getStates: ({ data, ...filled }: Asked & Filled, tools) =>
      own.load({ data: { ...data, isEmpty: !fullOf(data?.status, filled) } }, tools as EffectTools),
    getCatalogues,
  },
  waiting.reducers,
);

/** The same lists, entered from a chat program. */
export const approvalWeChat = defineModel<TaskListState>(FlowStateNamespace.approvalWeChat, start)(
  {
    getMyWaitTasks: ({ data }: Asked, tools) =>
      waiting.load({ data: { Flag: 1, ...data } }, tools as EffectTools),
    getStates: ({ data }: Asked, tools) => own.load({ data }, tools as EffectTools),
    getCatalogues,
  },
  waiting.reducers,
);
