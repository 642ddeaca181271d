/*
 * Loads the earlier steps that a request can return to, and keeps the one picked among them.
 */
import { ApprovalNamespace, type ParentTask } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface ApprovalReturnChooseState {
  /** The earlier steps that a request can go back to. */
  parentTasks?: ParentTask[];
  /**
   * Loading fills `parentTasks` alone; this stays undefined until something else stores a choice
   * here.
   */
  parentTask?: ParentTask;
}

export const approvalReturnChoose = defineModel<ApprovalReturnChooseState>(
  ApprovalNamespace.approvalReturnChoose,
)({
  getParentTasks: load('parentTasks', ({ data }: { data: { ProjectID: Id } }) =>
    flowProcessService.getParentTasks(data),
  ),
});
