import {
  type EquipmentRecord,
  type InspectionStatus,
  type PatrolPointRecord,
  QuestionCategoryKind,
  type QuestionOption,
  type RecordQuestion,
  type RecordQuestionSheet,
  type WorkOrderDetailData,
} from '@/api/workorder/records';
import { equipmentRepairService, workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';

export interface H5WorkorderState {
  /** The order whose equipment is looked after. */
  orderDetail?: WorkOrderDetailData;
  equipments?: EquipmentRecord[];
  /** The maintenance result of the order has been confirmed. */
  isWBSure?: boolean;
  /** What is being registered: an equipment with the questions about it, or a point of a patrol. */
  equipment?: EquipmentRecord;
  questions?: RecordQuestionSheet;
  point?: PatrolPointRecord;
}

/** An equipment of an order. Where the address names no order, the equipment says which it is. */
interface EquipmentQuery {
  WorkOrderID?: Id;
  EquipmentID: Id;
}

export interface EquipmentResult {
  /** The record of the equipment in its order. */
  ID: Id;
  Status: InspectionStatus;
  /** The order by which the equipment was registered, and its flow state. */
  DeviceOrderID: Id;
  FlowStateID: Id;
}

const { Radio, Checkbox, Select } = QuestionCategoryKind;
const choices = [Radio, Checkbox, Select];

const asOption = (option: QuestionOption): QuestionOption => ({
  ...option,
  label: option.OptionName,
  value: option.ID,
});

/** Makes the options of a question ready for pickers, and finds the chosen one. */
function prepareQuestion(question: RecordQuestion): RecordQuestion {
  const { QuestionCategory, QuestionOptionList } = question;
  if (!choices.includes(QuestionCategory) || !QuestionOptionList) return question;
  const options = QuestionOptionList.map(asOption);
  return {
    ...question,
    QuestionOptionList: options,
    selected: options.find(({ IsSelected }) => IsSelected),
  };
}

/** What workers register about equipment and patrol points, one by one. */
export const h5Workorder = defineModel<H5WorkorderState>('h5Workorder')({
  initPage: ({ data: id }: { data: Id }, { put }) => {
    put(h5Workorder.getWorkOrderDetail(id));
    put(h5Workorder.getRecordEquipments(id));
  },

  getWorkOrderDetail: load('orderDetail', ({ data: id }: { data: Id }) => workOrderService.get(id)),

  /** What can be done with an equipment depends on both. */
  getRecordEquipments: load(['equipments', 'isWBSure'], async ({ data: WorkOrderID }: { data: Id }) => {
    const [equipments, isWBSure] = await Promise.all([
      equipmentRepairService.getRecordEquipments({ WorkOrderID }),
      equipmentRepairService.getRecordEquipmentsResult(WorkOrderID),
    ]);
    return { equipments, isWBSure };
  }),

  sureRecordEquipmentResult: ({ data: id }: { data: Id }, { call }) =>
    call(equipmentRepairService.sureRecordEquipmentResult, id),

  getRecordQuestions: load(
    'questions',
    async ({ data }: { data: EquipmentQuery }): Promise<RecordQuestionSheet> => {
      const sheet = await equipmentRepairService.getRecordQuestions(data);
      return sheet && { ...sheet, QuestionList: (sheet.QuestionList ?? []).map(prepareQuestion) };
    },
  ),

  submitXB: ({ data }: { data: RecordQuestionSheet }, { call }) =>
    call(equipmentRepairService.updateRecordQuestion, data),

  getRecordEquipment: load('equipment', ({ data }: { data: EquipmentQuery }) =>
    equipmentRepairService.getRecordEquipment(data),
  ),

  submitXJ: ({ data }: { data: EquipmentResult }, { call }) =>
    call(equipmentRepairService.updateRecordEquipment, data),

  getRecordLinePoint: load('point', ({ data }: { data: { PoinId: Id } }) =>
    equipmentRepairService.getRecordLinePoint(data),
  ),

  submitXG: ({ data }: { data: PatrolPointRecord }, { call }) =>
    call(equipmentRepairService.updateRecordLinePoint, data),
});
