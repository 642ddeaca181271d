/*
 * Holds the state and the effects behind a page that shows one request and lets people act on it.
 * `getWorkFlowDetail` loads the record with its variables and keeps the form built from them under
 * `form`; the other `load` effects do the same for their own fields. Confirming, circulating,
 * returning and recovering pass the action's data on to the services, while sending works from
 * what the store already holds.
 */
import { currentUser } from '@/api/account/currentUser';
import type { PickedUser } from '@/api/contacts/records';
import { type AttachFile, convertService } from '@/api/files/services';
import { askState, openState } from '@/api/flowstate/openState';
import { FlowStateNamespace } from '@/api/flowstate/records';
import { myDictService, stateFlowProcessService, stateWorkFlowIndexService } from '@/api/flowstate/services';
import type { ParkingTicket } from '@/api/stock/records';
import { parkingTicketService } from '@/api/stock/services';
import type { OpenForm } from '@/forms/OpenForm';
import { openForm } from '@/forms/open';
import { stateDetail } from '@/forms/policies';
import { startRouteInput } from '@/forms/routeInput';
import { savedForm } from '@/forms/savedForm';
import { addUrlVariables } from '@/forms/variables';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { listEffects } from './lists';
import { isNoHandler, type SendStep, sendHandled, states } from './sendStep';

export interface ApprovalDetailState extends SendStep {
  /** The request on show. */
  form?: OpenForm;
  relateFiles?: AttachFile[];
  isCanRecover?: boolean;
  logs?: unknown[];
  /** The user's quick phrases. */
  dicts?: unknown[];
  /** What became of the parking coupon of a visit. */
  ticket?: ParkingTicket;
}

interface DetailQuery {
  data: { StateID: number };
  readOnly?: boolean;
  /** The route that the request is about to take, and the node that it leads to. */
  RouteID?: number;
  /**
   * Goes to `openForm` as `nodeID`.
   */
  nextRouteID?: number;
  /** What the route asks for starts empty. */
  isModalInput?: boolean;
}

/**
 * The data is spread last, so a `UnitID` of its own wins over the user's. The user's unit is read
 * anew at each call.
 */
const ofUnit = <T extends object>(data: T) => ({ UnitID: currentUser.unitID, ...data });

export const flowApprovalDetail = defineModel<ApprovalDetailState>(FlowStateNamespace.approvalDetail)({
  ...listEffects(body => stateFlowProcessService.execSql(body)),

  getWorkFlowDetail: load('form', async (action: DetailQuery, { call }) => {
    // `ask` is a function so that it can run twice. If the first try fails because the user is no
    // handler, the same question is put once more, and a second failure reaches the caller. Other
    // failures are passed on at once.
    const { data, readOnly, RouteID, nextRouteID, isModalInput } = action;
    // What was loaded ahead may have changed since: it is good for looking at, not for sending.
    const ask = () => call(readOnly ? openState : askState, data.StateID);
    // Whoever has just passed a request on may still look at it.
    const [record, variables = []] = await ask().catch(failure =>
      isNoHandler(failure) ? ask() : Promise.reject(failure),
    );
    // A missing list of variables is made up for by `[]`, but without a record there is nothing to
    // open, so callers must be ready for undefined.
    if (!record) return undefined;
    // Fills `variables` in place, so it has to come before `openForm`. The IDs are taken from the
    // record that arrived, not from the query.
    addUrlVariables(variables, '', { StateID: record.State.ID, FlowID: record.Flow.FlowID });
    const form = openForm(record, variables, stateDetail, {
      saved: savedForm(record.State),
      isReadOnly: readOnly,
      routeID: RouteID,
      nodeID: nextRouteID,
    });
    // Works on the opened form and so comes last. `isModalInput` without a `RouteID` changes
    // nothing.
    if (isModalInput && RouteID) startRouteInput(form, RouteID);
    return form;
  }),

  getRelateFiles: load('relateFiles', ({ data }: { data: object }) =>
    stateFlowProcessService.getRelateFiles(data),
  ),
  getTaskLogs: load('logs', ({ data }: { data: Id }) => stateWorkFlowIndexService.getTaskLogs(data)),
  getDict: load('dicts', () => myDictService.getAll()),
  isCanRecover: load('isCanRecover', ({ data }: { data: Id }) =>
    stateWorkFlowIndexService.isCanRecover(data),
  ),
  getTicket: load('ticket', ({ data }: { data: Id }) =>
    parkingTicketService.getTicket({ VisitWorkOrderID: data }),
  ),
  /** Answers the address of a document drawn as pages. */
  preview: ({ data }: { data: Id }, { call }) => call(convertService.preview, data),

  // The action's own data is ignored: `sendHandled` gets only `tools`, so the step must be in the
  // store beforehand.
  sendState: (_: object, tools) => sendHandled(states, tools),
  countersignConfirmState: ({ data }: { data: object }, { call }) =>
    call(stateFlowProcessService.countersignConfirmState, ofUnit(data)),
  circulateState: ({ data }: { data: { StateID: number; Circulators: PickedUser[] } }, { call }) =>
    call(stateFlowProcessService.circulateState, ofUnit(data)),
  // Sends the bare ID, which has no room for a unit, unlike the two effects above.
  circulateConfirmState: ({ data }: { data: Id }, { call }) =>
    call(stateFlowProcessService.circulateConfirmState, data),
  returnState: (
    { data }: { data: { StateID: number; TaskID: number; Remarks: string; FormData: string } },
    { call },
  ) => call(stateFlowProcessService.returnState, data),
  recoverNode: ({ data }: { data: object }, { call }) => call(stateWorkFlowIndexService.recoverState, data),
});
