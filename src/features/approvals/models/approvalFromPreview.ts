/*
 * Opens a form for viewing from its flow alone, under the preview policy, without creating a
 * request. The result is stored as `form`.
 */
import { ApprovalNamespace } from '@/api/approvals/records';
import { flowProcessService } from '@/api/approvals/services';
import type { WorkflowRecord } from '@/api/flowstate/records';
import type { OpenForm } from '@/forms/OpenForm';
import { openForm } from '@/forms/open';
import { preview } from '@/forms/policies';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { projectLists } from './projects';

/** A form before there is any request. */
export const approvalFromPreview = defineModel<{ form?: OpenForm }>(ApprovalNamespace.approvalFromPreview)({
  getWorkFlowFormPreview: load('form', async ({ data }: { data: Id }) => {
    const Flow = await flowProcessService.createProjectForPreView(data);
    // An empty answer is passed on without opening anything. Otherwise the record has only `Flow`,
    // with no `Project` or `Task`, which the cast conceals from the type checker.
    return Flow && openForm({ Flow } as WorkflowRecord, [], preview);
  }),
  getTag: projectLists.getTag,
});
