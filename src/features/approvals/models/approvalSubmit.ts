import { ApprovalNamespace } from '@/api/approvals/records';
import type { RouteQuery } from '@/api/flowstate/services';
import { loadRoutes, sendHandled } from '@/features/flowstate/models/sendStep';
import { defineModel } from '@/framework/defineModel';
import type { SecondStep } from './approvalFromSubmit';
import { findSent, projects } from './projects';

/** The step that sends a handled request, where it has a page of its own. */
export const approvalSubmit = defineModel<SecondStep>(ApprovalNamespace.approvalSubmit)({
  getProjectRouter: ({ data }: { data: RouteQuery }, tools) => loadRoutes(projects, data, tools),

  sendProject: (_: object, tools) => sendHandled(projects, tools),

  findSent,
});
