import { type ApprovalListItem, ApprovalNamespace } from '@/api/approvals/records';
import { workFlowIndexService } from '@/api/approvals/services';
import { type TaskListState, taskListStart, taskLists } from '@/features/flowstate/models/taskLists';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery, PagedResult } from '@/framework/http/HttpService';

/** These lists call the usual parameters otherwise. */
const renamed =
  <T>(ask: (query: PagedQuery) => Promise<PagedResult<T>>) =>
  ({ PageIndex, Key, ...query }: PagedQuery) =>
    ask({ ...query, pageIndex: PageIndex, key: Key });

const lists = taskLists(
  workFlowIndexService,
  renamed(query => workFlowIndexService.getMyWaitTasks(query) as Promise<PagedResult<ApprovalListItem>>),
  renamed(workFlowIndexService.getProjects),
);

const taskModel = (namespace: ApprovalNamespace) =>
  defineModel<TaskListState<ApprovalListItem>>(namespace, taskListStart)(
    { getMyWaitTasks: lists.getWaiting, getProjects: lists.getOwn, getCatalogues: lists.getCatalogues },
    lists.reducers,
  );

/** What waits for the user, and the requests that he has made or handled. */
export const approval = taskModel(ApprovalNamespace.approval);

/** What links open: one list of requests. */
export const approvalWeChat = taskModel(ApprovalNamespace.approvalWeChat);
