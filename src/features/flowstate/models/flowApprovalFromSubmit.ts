import {
  type FlowForm,
  FlowStateNamespace,
  type StateRecord,
  type StateTransitPayload,
  type TransitAnswer,
} from '@/api/flowstate/records';
import { type RouteQuery, stateFlowProcessService } from '@/api/flowstate/services';
import type { VisitorAuditRequest } from '@/api/visitors/records';
import { visitorService } from '@/api/visitors/services';
import type { WorkOrderLogEntry } from '@/api/workorder/records';
import { workOrderLogService } from '@/api/workorder/services';
import { savedForm, withChanges } from '@/forms/savedForm';
import { defineModel } from '@/framework/defineModel';
import { askFirst, requireTaken } from '@/framework/http/failures';
import { load } from '@/framework/load';
import { flowApprovalFrom } from './flowApprovalFrom';
import { loadRoutes, type SendStep, sendNew, states } from './sendStep';

export interface RoutesState extends SendStep {
  /** The request, when the page has not given it. */
  stateData?: StateRecord;
  /** It is on its way. */
  isLoading?: boolean;
}

interface Transit {
  data: StateTransitPayload;
  asSaved?: boolean;
  /** The form as it was when people began to fill it in. */
  loaded?: Partial<FlowForm>;
}

/** Some servers don't answer with the request: then it is the one that was sent. */
async function take(ID: number, sending: Promise<unknown>): Promise<TransitAnswer> {
  const answer = (await sending) as Partial<TransitAnswer> | undefined;
  requireTaken(answer);
  return answer?.State?.ID ? (answer as TransitAnswer) : { State: { ID } };
}

/** The routes under a request. */
export const flowApprovalFromSubmit = defineModel<RoutesState>(FlowStateNamespace.approvalFromSubmit, {
  isLoading: false,
})({
  getState: load('stateData', ({ data }: { data: { StateID: number } }) =>
    stateFlowProcessService.getState(data),
  ),

  /**
   * With `asSaved` the form goes as it was saved last, and with `loaded` what has been filled in since then is added:
   * others may have changed it, too.
   */
  transitState: async ({ data, asSaved, loaded }: Transit, { call }) => {
    const { getState, transitState } = stateFlowProcessService;
    if (!asSaved && !loaded) return take(data.StateID, call(transitState, data));
    const { State } = await askFirst(call(getState, { StateID: data.StateID }));
    const FormData = loaded
      ? JSON.stringify(withChanges(savedForm(State), JSON.parse(data.FormData), loaded))
      : (State.FormData ?? '');
    return take(data.StateID, call(transitState, { ...data, FormData }));
  },

  visitorAudit: ({ data }: { data: VisitorAuditRequest }, { call }) =>
    take(data.FlowStateID, call(visitorService.audit, data)),

  editLog: ({ data }: { data: WorkOrderLogEntry & { ID: number } }, { call }) =>
    call(workOrderLogService.put, data.ID, data),

  // ---- For pages that send a request to people by name ----

  getStateRouter: ({ data }: { data: RouteQuery }, tools) =>
    loadRoutes(states, data, tools, { form: tools.select(flowApprovalFrom.state).get('form') }),

  submit: (_: object, tools) => {
    const { circulators = null, form } = tools.select(flowApprovalFrom.state).toObject();
    return sendNew(states, tools, { Circulators: circulators, Numbers: form?.numbers, Opinions: [] });
  },
});
