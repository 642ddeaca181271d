import { ApprovalNamespace } from '@/api/approvals/records';
import type { PickedUser } from '@/api/contacts/records';
import type { RouteQuery } from '@/api/flowstate/services';
import {
  findSent,
  loadRoutes,
  requireWay,
  type SendStep,
  sendPayload,
} from '@/features/flowstate/models/sendStep';
import { defineModel } from '@/framework/defineModel';
import type { FileHolder } from '@/shared/pages/Sending';
import { projects } from './projects';

/** What a page stores for the step that it leads to. */
export interface SecondStep extends SendStep {
  /** The page with the form, which holds its files. */
  files?: FileHolder;
  circulators?: PickedUser[];
}

/** The step that sends a new request, where it has a page of its own. */
export const approvalFromSubmit = defineModel<SecondStep>(ApprovalNamespace.approvalFromSubmit)({
  getProjectRouter: ({ data }: { data: RouteQuery }, tools) => loadRoutes(projects, data, tools),

  submit: async (_: object, tools) => {
    await requireWay(projects, tools);
    const { circulators = null, ...step } = tools.getState().toObject() as SecondStep;
    const more = { Circulators: circulators, Numbers: step.form?.numbers };
    return tools.call(projects.send, sendPayload(projects, step, more));
  },

  findSent: (_: object, tools) => findSent(projects, tools.getState().get('form')!, tools),
});
