/*
 * Opens a request to be filled in, either a new one made from a flow or an existing one found by
 * its ID. `getWorkFlowForm` gets the record and its variables, completes the variables, decides
 * whether the form may be changed and keeps the opened form in the state. `submit` later reads the
 * form's numbers and the circulators from that same state, so both should be in place by then.
 */
import type { PickedUser } from '@/api/contacts/records';
import { companyService } from '@/api/customers/services';
import { FlowStateNamespace, type FlowVariable, type StateRecord } from '@/api/flowstate/records';
import { flowNumberService, stateFlowProcessService } from '@/api/flowstate/services';
import type { OpenForm } from '@/forms/OpenForm';
import { openForm } from '@/forms/open';
import { stateFill } from '@/forms/policies';
import { savedForm } from '@/forms/savedForm';
import { addUrlVariables, fillSystemVariables } from '@/forms/variables';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';
import { setRepairCategory } from '../repairForm';
import { listEffects } from './lists';
import { loadRoutes, onlyOne, type SendStep, sendNew, states } from './sendStep';

export interface ApprovalFromState extends SendStep {
  /** The request that is being filled in. */
  form?: OpenForm;
  /**
   * `flowApprovalFromSubmit` reads this from here too when it sends.
   */
  circulators?: PickedUser[];
  isMultiplyNode?: boolean;
  /** Where the user's company sits. */
  companyAddress?: string;
}

interface FormQuery {
  /** Without a `StateID`, a new request of the flow is made. */
  data: { FlowID: number; StateID?: number };
  /** A later node, or a route to one, whose fields are filled in beforehand. */
  nextNodeID?: number;
  routeID?: number;
  /** Repairs of tenants can be reported, too. */
  canTenant?: boolean;
}

async function askRequest(
  { FlowID, StateID }: FormQuery['data'],
  call: EffectTools['call'],
): Promise<[StateRecord, FlowVariable[]]> {
  const { createState, getState, getStateVariables } = stateFlowProcessService;
  const askVariables = (id: number) => call(getStateVariables, { StateID: id, Key: '' });
  if (StateID) return Promise.all([call(getState, { FlowID, StateID }), askVariables(StateID)]);
  // A new request gets its ID only with this answer, so its variables have to wait for it. With a
  // known `StateID`, both questions go out together.
  const record = await call(createState, { FlowID });
  return [record, await askVariables(record.State.ID)];
}

/** The server offers some way on to whoever may change the request. */
const mayChange = ({ State, Flow }: StateRecord): boolean =>
  !!Flow.Process.Routes?.some(({ FromNodeID }) => FromNodeID === State.CurNodeID);

export const flowApprovalFrom = defineModel<ApprovalFromState>(FlowStateNamespace.approvalFrom)({
  ...listEffects(body => stateFlowProcessService.execSql(body)),

  getWorkFlowForm: load('form', async ({ data, nextNodeID, routeID, canTenant }: FormQuery, { call }) => {
    const [record, variables = []] = await askRequest(data, call);
    if (!record) return undefined;
    // Here the page's own address is passed as well. This call and the next fill `variables` in
    // place, so both must run before `openForm`.
    addUrlVariables(variables, location.href, { StateID: record.State.ID, FlowID: record.Flow.FlowID });
    fillSystemVariables(variables);
    const isNew = !data.StateID;
    const saved = savedForm(record.State);
    // A new request is open to changes whatever its routes are. An old one is so only if some
    // route leaves its current node: with `CurNodeID` 4 and routes from 2 and 3, it is read-only.
    const isReadOnly = !isNew && !mayChange(record);
    const options = { saved, isNew, isReadOnly, routeID, nodeID: nextNodeID };
    const form = openForm(record, variables, stateFill, options);
    // Changes the opened form, so it can't move above `openForm`. A `canTenant` that was left out
    // counts as false.
    setRepairCategory(form, !!canTenant);
    return form;
  }),

  getSerialNumber: ({ data }: { data: Parameters<typeof flowNumberService.getSerialNumber>[0] }, { call }) =>
    call(flowNumberService.getSerialNumber, data),

  getCompany: load('companyAddress', async () => {
    const { Customer } = await companyService.get(localStorage.getItem('CompanyID') ?? '');
    // Only a single address is of use: `A` is answered as it is, but `A,B` splits into two parts
    // and gives an empty text. A company without an address gives an empty text, too.
    const addresses = String(Customer?.Address ?? '').split(',');
    return addresses.length === 1 ? addresses[0] : '';
  }),

  // ---- For pages that send a request to people by name ----

  getStateRouter: ({ data }: { data: { StateID: number; FormData: string } }, tools) =>
    loadRoutes(states, data, tools, { propose: onlyOne }),

  isMultiplyNode: load('isMultiplyNode', ({ data }: { data?: object }) =>
    stateFlowProcessService.isMultiplyNode(data),
  ),

  submit: (_: object, tools) => {
    // Circulators that were never chosen go out as null, not as an empty list.
    const { form, circulators = null } = tools.getState().toObject();
    const more = { Circulators: circulators, Numbers: form?.numbers, Opinions: [] };
    // `getStateRouter` proposes by `onlyOne` as well. Keep the two alike, so that proposing and
    // sending follow one rule.
    return sendNew(states, tools, more, onlyOne);
  },
});
