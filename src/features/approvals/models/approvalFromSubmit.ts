import { ApprovalNamespace } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type { RouteQuery } from '@/api/flowstate/services';
import { advising, loadRoutes, type SendStep, sendNew } from '@/features/flowstate/models/sendStep';
import type { FormHost } from '@/forms/FormHost';
import { defineModel } from '@/framework/defineModel';
import type { PageBelow } from '@/shared/pages/Sending';
import { findSent, projects } from './projects';

/** What a page stores for the step that it leads to. */
export interface SecondStep extends SendStep {
  /** The page with the form, which holds its files, draws its numbers and shows what others have changed. */
  page?: PageBelow & Pick<FormHost, 'drawNumber'> & { load?: () => void };
  circulators?: PickedUser[];
}

/** The step that sends a new request, where it has a page of its own. */
export const approvalFromSubmit = defineModel<SecondStep>(ApprovalNamespace.approvalFromSubmit)({
  getProjectRouter: ({ data }: { data: RouteQuery }, tools) => loadRoutes(projects, data, tools),

  submit: (_: object, tools) => {
    const { form, circulators = null } = tools.getState().toObject();
    const more = { Circulators: circulators, Numbers: form?.numbers };
    return sendNew(projects, tools, more).catch(advising('，请重新点击提交'));
  },

  findSent,
});
