import type {
  FlowForm,
  State,
  StateRecord,
  StateTransitPayload,
  TransitAnswer,
} from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import type { RepairFeeItem } from '@/api/workorder/records';
import { repairFeeConfigService } from '@/api/workorder/services';
import { holdsForm, savedForm } from '@/forms/savedForm';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { ChargedItem } from '../repairFees';

/** Something that can be charged; one has no price of its own. */
export type ChargeItem = Pick<RepairFeeItem, 'ProjectName'> & Partial<RepairFeeItem>;

/** The form as it is sent along a route. */
type RegisterWay = Pick<StateTransitPayload, 'FormData' | 'StateID' | 'RouteID'>;

export interface RepairRegisterState {
  /** The request that is led on. */
  State?: State;
  form?: FlowForm;
  chargeItems?: ChargeItem[];
  /** What is charged, in the order of the list. */
  selectItems: ChargedItem[];
  showChargeItemsModal?: boolean;
}

/** The form as it was saved, with the fields that the flow has gained since. */
function formOf({ State, Flow }: StateRecord): FlowForm {
  const saved = savedForm(State);
  const { Controls = [] } = saved;
  const { Controls: today = [] } = Flow.Form;
  const codes = new Set(Controls.map(({ ControlCode }) => ControlCode));
  const gained = today.filter(({ ControlCode }) => !codes.has(ControlCode));
  return { ...Flow.Form, ...saved, Controls: [...Controls, ...gained] };
}

/** What the check of a repair on site has found. */
export const repairRegister = defineModel<RepairRegisterState>('repairRegister', { selectItems: [] })({
  initPage: ({ data }: { data: { StateID: string } }, { put }): void => {
    put(repairRegister.getState(data));
    put(repairRegister.getChargeItems());
  },

  getState: load(['State', 'form'], async ({ data }: { data: { StateID: string } }) => {
    const record = await stateFlowProcessService.getState({ StateID: Number(data.StateID) });
    return { State: record.State, form: formOf(record) };
  }),

  getChargeItems: load('chargeItems', async () => [
    ...(await repairFeeConfigService.getAll()),
    { ProjectName: '自定义' },
  ]),

  transitState: ({ data }: { data: RegisterWay }, { call }) =>
    call(stateFlowProcessService.transitState, data),

  /** After a lost answer: the request stays where it is, but has the form that was sent. */
  find: async ({ data }: { data: RegisterWay }, { call }): Promise<TransitAnswer | undefined> => {
    const { State } = await call(stateFlowProcessService.getState, { StateID: data.StateID });
    return holdsForm(savedForm(State), JSON.parse(data.FormData)) ? { State } : undefined;
  },
});
