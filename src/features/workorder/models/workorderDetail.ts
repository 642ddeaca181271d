import type { AttachFile } from '@/api/files/services';
import { pictureService } from '@/api/files/services';
import type { StateTransitPayload } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import {
  type EquipmentRecord,
  type Order,
  type PatrolLineRecord,
  ProcessItemType,
  type TopicRecord,
  type WorkOrderDetailData,
  type WorkOrderLogEntry,
} from '@/api/workorder/records';
import {
  equipmentRepairService,
  institutionService,
  topicService,
  workOrderBackService,
  workOrderService,
} from '@/api/workorder/services';
import { withVisitOver } from '@/api/workorder/visits';
import { defineModel } from '@/framework/defineModel';
import type { Id, PagedResult } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface OrderDetailState {
  applyDetailData?: WorkOrderDetailData;
  applyLogData?: WorkOrderLogEntry[];
  /** What a maintenance or an inspection looks after. */
  equipments?: EquipmentRecord[];
  /** The maintenance result has been confirmed. */
  isWBSure?: boolean;
  /** The lines of a patrol. */
  points?: PatrolLineRecord[];
  /** How a finished order was rated. */
  commentData?: PagedResult<TopicRecord>;
  pictureData?: AttachFile[];
  /** When the order was given back, and what the repair has cost. */
  applyBackData?: unknown[];
  repairList?: unknown[];
  /** A service institution. */
  detail?: unknown;
}

interface FileQuery {
  BindTableName: string;
  BindTableID: Id;
}

const { wbgd, xjgd, xggd } = ProcessItemType;

/** Firms may have catalogues of their own for what is looked after: such orders are known by their names, too. */
const kinds: Partial<Record<string, ProcessItemType>> = { 维保工单: wbgd, 巡检工单: xjgd, 巡更工单: xggd };

const withKind = (order: Order): Order => ({
  ...order,
  CatalogueID: kinds[order.CatalogueName] ?? order.CatalogueID,
});

/** Says when a line was begun and when it was left, as far as its points tell. */
function withTimes({ PointResults = [], ...line }: PatrolLineRecord): PatrolLineRecord {
  const times = PointResults.flatMap(({ CheckTime }) => CheckTime ?? []).sort();
  return { ...line, PointResults, FirstCheckTime: times[0], LastCheckTime: times[times.length - 1] };
}

/** One order with all that its page shows. Each part loads by itself. */
const detailModel = (namespace: string) => {
  const model = defineModel<OrderDetailState>(namespace)({
    initPage: ({ data: { id } }: { data: { id: Id } }, { put }): void => {
      put(model.getMyApplyDetail(id));
      put(model.getApplyLog(id));
    },

    getMyApplyDetail: load(
      'applyDetailData',
      async ({ data: id }: { data: Id }, { call, put }): Promise<WorkOrderDetailData> => {
        const detail = await call(workOrderService.get, id);
        const Order = withVisitOver(withKind(detail.Order));
        const { CatalogueID, FlowStateStatus } = Order;
        if (CatalogueID === wbgd || CatalogueID === xjgd)
          put(model.getRecordEquipments(id, { isWB: CatalogueID === wbgd }));
        if (CatalogueID === xggd) put(model.getRecordLinePoints(id));
        if (FlowStateStatus === '已完成')
          put(model.getCommentList({ BindTableName: 'TQWorkOrder', BindTableID: id }));
        // Of a flow that is lost there may be an empty record.
        const { StateVM } = detail;
        return { ...detail, Order, StateVM: StateVM?.State && StateVM.Flow && StateVM };
      },
    ),

    getRecordEquipments: load(
      ['equipments', 'isWBSure'],
      async ({ data: id, isWB }: { data: Id; isWB?: boolean }, { call }) => {
        const [equipments, isWBSure] = await Promise.all([
          call(equipmentRepairService.getRecordEquipments, { WorkOrderID: id }),
          isWB ? call(equipmentRepairService.getRecordEquipmentsResult, id) : undefined,
        ]);
        return { equipments, isWBSure };
      },
    ),

    getRecordLinePoints: load('points', async ({ data: WorkOrderID }: { data: Id }) => {
      const lines = await equipmentRepairService.getRecordLinePoints({ WorkOrderID });
      return lines.map(withTimes);
    }),

    /** What people have only said about the order comes with its ratings, and may be more than the usual page holds. */
    getCommentList: load('commentData', async ({ data }: { data: FileQuery }) => {
      const page = await topicService.getPaged({ ...data, PageSize: 100 });
      const Items = page.Items.filter(({ IsEvaluate }) => IsEvaluate !== false);
      return { ...page, Items, TotalItems: page.TotalItems - page.Items.length + Items.length };
    }),

    getApplyLog: load('applyLogData', ({ data: id }: { data: Id }) => workOrderService.getLog(id)),

    getApplyBackList: load(
      ['applyBackData', 'repairList'],
      async ({ data: OrderID }: { data: Id }, { call }) => {
        const [applyBackData, repairList] = await Promise.all([
          call(workOrderBackService.getAllOrderBack, { OrderID }),
          call(workOrderService.getRepairCost, { OrderID }),
        ]);
        return { applyBackData, repairList };
      },
    ),

    getPictures: load('pictureData', ({ data }: { data: FileQuery }) => pictureService.getAll(data)),

    /** Keeps the pictures under the key that is given as `map`. */
    getPicturesWithName: load(
      ({ map }: { data: FileQuery; map: string }) => [map],
      async ({ data, map }) => ({ [map]: await pictureService.getAll(data) }),
    ),

    getMarketDetail: load('detail', ({ data: id }: { data: Id }) => institutionService.get(id)),

    remindAdmin: ({ data }: { data: { orderID: Id } }, { call }) => call(workOrderService.remindAdmin, data),

    changeFlowstate: (
      { data }: { data: Pick<StateTransitPayload, 'FormData' | 'StateID' | 'RouteID'> },
      { call },
    ) => call(stateFlowProcessService.transitState, data),
  });
  return model;
};

export const workorderDetail = detailModel('workorderDetail');

/** The order of a single equipment, which is opened above the order that the equipment belongs to. */
export const h5WBDetail = detailModel('h5WBDetail');
