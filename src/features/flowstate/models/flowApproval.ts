// No page uses this; to-dos are listed by `features/process`.
import { ApprovalListStatus, FlowStateNamespace } from '@/api/flowstate/records';
import { stateWorkFlowIndexService } from '@/api/flowstate/services';
import { defineModel } from '@/framework/defineModel';
import { noRows, type PagedQuery, type PagedResult } from '@/framework/http/HttpService';
import type { EffectTools } from '@/framework/models';
import { type Asked, type TaskListState, taskListStart, taskLists } from './taskLists';

/** A tab that is known to be empty is shown so without a request. */
const unlessEmpty =
  <T>(ask: (query: PagedQuery) => Promise<PagedResult<T>>) =>
  async ({ isEmpty, ...query }: PagedQuery): Promise<PagedResult<T>> =>
    isEmpty ? noRows : ask(query);

const lists = taskLists(
  stateWorkFlowIndexService,
  unlessEmpty(stateWorkFlowIndexService.getMyWaitTasks),
  unlessEmpty(stateWorkFlowIndexService.getStates),
);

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

const { getCatalogues } = lists;

/** The user's tasks, and the requests that he has made or handled. */
export const flowApproval = defineModel<TaskListState>(FlowStateNamespace.approval, taskListStart)(
  {
    getMyWaitTasks: ({ data, allHaveData_TODO }: Asked & Filled, tools) =>
      lists.getWaiting({ data: { ...data, isEmpty: !allHaveData_TODO } }, tools as EffectTools),

    getStates: ({ data, ...filled }: Asked & Filled, tools) =>
      lists.getOwn({ data: { ...data, isEmpty: !fullOf(data?.status, filled) } }, tools as EffectTools),

    getCatalogues,
  },
  lists.reducers,
);

/** The lists of requests, entered from a chat program. */
export const approvalWeChat = defineModel<TaskListState>(FlowStateNamespace.approvalWeChat, taskListStart)(
  { getMyWaitTasks: lists.getWaiting, getStates: lists.getOwn, getCatalogues },
  lists.reducers,
);
