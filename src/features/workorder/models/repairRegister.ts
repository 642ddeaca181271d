import type { State, StateTransitPayload, TransitAnswer } from '@/api/flowstate/records';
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
  chargeItems?: ChargeItem[];
  /** What is charged, in the order of the list. */
  selectItems: ChargedItem[];
  showChargeItemsModal?: boolean;
}

/** What the check of a repair on site has found. */
export const repairRegister = defineModel<RepairRegisterState>('repairRegister', { selectItems: [] })({
  initPage: ({ data }: { data: { StateID: string } }, { put }): void => {
    put(repairRegister.getState(data));
    put(repairRegister.getChargeItems());
  },

  getState: load('State', async ({ data }: { data: { StateID: string } }) => {
    const { State } = await stateFlowProcessService.getState({ StateID: Number(data.StateID) });
    return State;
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
