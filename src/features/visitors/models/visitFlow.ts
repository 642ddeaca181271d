import type { State } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import type { CatalogDTO, WorkOrderSubmission } from '@/api/workorder/records';
import { serviceCenterOrderService } from '@/api/workorder/services';
import { load } from '@/framework/load';
import type { EffectTools } from '@/framework/models';

/** A visit that is being entered. */
export interface VisitState {
  isLoading?: boolean;
  /** Its request, to which the visitors' pictures are bound from the beginning. */
  State?: State;
  CatalogDTO?: CatalogDTO;
}

/** How a visit of one catalogue is begun and sent. */
export const visitFlow = (code: string) => ({
  createState: load(['State', 'CatalogDTO'], async () => {
    const CatalogDTO = await serviceCenterOrderService.getCatalogDTO(code);
    const { State } = await stateFlowProcessService.createState({ FlowID: CatalogDTO.FlowID });
    return { State, CatalogDTO };
  }),

  getState: load('State', async ({ data: StateID }: { data: number }) => {
    const { State } = await stateFlowProcessService.getState({ StateID });
    return State;
  }),

  submit: ({ data }: { data: WorkOrderSubmission }, { call }: EffectTools) =>
    call(serviceCenterOrderService.post, data),
});
