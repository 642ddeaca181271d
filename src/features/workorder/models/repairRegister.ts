import type { State, StateTransitPayload } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import type { RepairFeeItem } from '@/api/workorder/records';
import { repairFeeConfigService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import { load } from '@/framework/load';
import type { ChargedItem } from '../repairFees';

/** Something that can be charged; one has no price of its own. */
export type ChargeItem = Pick<RepairFeeItem, 'ProjectName'> & Partial<RepairFeeItem>;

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
    const record = await stateFlowProcessService.getState({ StateID: Number(data.StateID) });
    return record?.State;
  }),

  getChargeItems: load('chargeItems', async () => [
    ...(await repairFeeConfigService.getAll()),
    { ProjectName: '自定义' },
  ]),

  transitState: (
    { data }: { data: Pick<StateTransitPayload, 'FormData' | 'StateID' | 'RouteID'> },
    { call },
  ) => call(stateFlowProcessService.transitState, data),
});
