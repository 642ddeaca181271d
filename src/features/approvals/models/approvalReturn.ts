import { ApprovalNamespace, type ParentTask } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import { formToReturn, requestIn } from '@/features/flowstate/models/sendStep';
import type { OpenForm } from '@/forms/OpenForm';
import { defineModel } from '@/framework/defineModel';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { PageBelow } from '@/shared/pages/Sending';
import { findSent, projects } from './projects';

export interface ApprovalReturnState {
  /** The request of the page below, which stores it here. */
  form?: OpenForm;
  /** That page, which holds the files of the form. */
  page?: PageBelow;
  /** The step that it goes back to, and why. */
  parentTask?: ParentTask;
  remark: string;
  /** The choice of the step is open. */
  show?: boolean;
}

/** Sends a request back, with a page for the reason. */
export const approvalReturn = defineModel<ApprovalReturnState>(ApprovalNamespace.approvalReturn, {
  remark: '',
})({
  /** Where there is only one step to go back to, it is the one. Among several, somebody may have chosen meanwhile. */
  getParentTasks: load('parentTask', async ({ data }: { data: { ProjectID: Id } }, { getState }) => {
    const tasks = await flowProcessService.getParentTasks(data);
    return tasks.length === 1 ? tasks[0] : (getState().get('parentTask') as ParentTask | undefined);
  }),

  returnProject: async (_: object, tools) => {
    const { form, parentTask, remark } = tools.getState().toObject() as Required<ApprovalReturnState>;
    return tools.call(flowProcessService.returnProject, {
      ProjectID: requestIn(form.record).ID,
      TaskID: parentTask.ID,
      Remarks: remark,
      FormData: await askFirst(formToReturn(projects, form, tools)),
    });
  },

  findSent,
});
