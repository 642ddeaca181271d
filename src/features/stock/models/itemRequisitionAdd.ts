import type { State, StateTransitPayload } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import type { Goods, RequestedGoods, WareHouse } from '@/api/stock/records';
import { goodsService, warehouseService } from '@/api/stock/services';
import type { CatalogDTO, WorkOrderSubmission } from '@/api/workorder/records';
import { serviceCenterOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { type ListState, pagedList } from '@/framework/pagedList';
import type { RequestingDept } from '../requisition';

export interface ItemRequisitionAddState extends ListState<Goods> {
  /** The request that is filled in, and the catalogue of a new one. */
  State?: State;
  CatalogDTO?: CatalogDTO;
  wareHouses?: WareHouse[];
  /** The warehouse whose goods are listed. */
  HouseID?: number;
  /** What is asked for. All of it lies in one warehouse. */
  selectItems: RequestedGoods[];
  showChargeItemsModal?: boolean;
  dept?: RequestingDept;
  openDept?: boolean;
}

const list = pagedList<Goods, ItemRequisitionAddState>(goodsService.getPaged, ['Key', 'HouseID']);

interface Submitted {
  data: WorkOrderSubmission | Pick<StateTransitPayload, 'FormData' | 'StateID' | 'RouteID'>;
  /** The request exists already, and is led on. */
  isTransform?: boolean;
}

/** A requisition in the making. */
export const itemRequisitionAdd = defineModel<ItemRequisitionAddState>('itemRequisitionAdd', {
  selectItems: [],
})(
  {
    getWareHouse: load('wareHouses', () => warehouseService.getAll()),

    getList: list.load,

    createState: load(['State', 'CatalogDTO'], async () => {
      const catalogue = await serviceCenterOrderService.getCatalogDTO('wuply');
      const { State } = await stateFlowProcessService.createState({ FlowID: catalogue.FlowID });
      return { State, CatalogDTO: catalogue };
    }),

    getState: load('State', async ({ data }: { data: Id }) => {
      const { State } = await stateFlowProcessService.getState({ StateID: Number(data) });
      return State;
    }),

    /** Answers the current state of a request. The one that is being filled in stays as it is. */
    findState: async ({ data }: { data: Id }, { call }): Promise<State> =>
      (await call(stateFlowProcessService.getState, { StateID: data })).State,

    submit: ({ data, isTransform }: Submitted, { call }): Promise<unknown> =>
      isTransform
        ? call(stateFlowProcessService.transitState, data as StateTransitPayload)
        : call(serviceCenterOrderService.post, data as WorkOrderSubmission),
  },
  list.reducers,
);
