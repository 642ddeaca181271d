// No page uses this; requests go on by `flowApprovalFromSubmit.ts`.
import { FlowStateNamespace } from '@/api/flowstate/records';
import type { RouteQuery } from '@/api/flowstate/services';
import { defineModel } from '@/framework/defineModel';
import { flowApprovalDetail } from './flowApprovalDetail';
import { loadRoutes, type SendStep, sendHandled, states } from './sendStep';

/** The step in which whoever handles a request chooses its way and the next handlers. */
export const flowApprovalSubmit = defineModel<SendStep>(FlowStateNamespace.approvalSubmit)({
  getStateRouter: ({ data }: { data: RouteQuery }, tools) =>
    loadRoutes(states, data, tools, { form: tools.select(flowApprovalDetail.state).get('form') }),

  /** Sends the form that was stored here. */
  sendState: (_: object, tools) => sendHandled(states, tools),
});
