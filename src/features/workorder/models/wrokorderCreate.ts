import { stateFlowProcessService } from '@/api/flowstate/services';
import { catalogueService } from '@/api/shared/services';
import {
  type CatalogDTO,
  type InspectionStatus,
  type Order,
  ServiceCenterNamespace,
  type WorkOrderDetailData,
  type WorkOrderSubmission,
} from '@/api/workorder/records';
import { serviceCenterOrderService, workOrderService } from '@/api/workorder/services';
import { onSignOut } from '@/framework/application';
import { defineModel } from '@/framework/defineModel';
import { askFirst } from '@/framework/http/failures';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import type { FlowStep } from '@/framework/plugins';
import { rowsWith } from '@/framework/utils/lists';
import { type ContactMsg, common } from './common';

export interface CreateState extends ContactMsg {
  /** The flow of the new order. */
  flowID?: number;
  catalogue?: CatalogDTO['Catalog'];
  order?: WorkOrderDetailData;
  /** What to say of the order that has been made, where its page has nowhere to go. */
  sent?: string;
  /** What to say when something else that belongs to it has not arrived yet. */
  halfSent?: string;
}

export type CreatedOrder = Pick<Order, 'FlowStateID'> & Partial<Pick<Order, 'ID'>>;

/** The flows by kind of order, so that only the first form waits for its flow. The firm may change them at any time. */
const flows = new Map<string, Required<Pick<CreateState, 'flowID' | 'catalogue'>>>();
const flowLifetime = 10 * 60_000;
onSignOut(() => flows.clear());

/** An order came in if its flow has left the first node, and not for one of the others. */
export async function findSent(
  { ID, CurNodeID }: FlowStep,
  others: readonly number[] = [],
): Promise<CreatedOrder | undefined> {
  const { State } = await stateFlowProcessService.getState({ StateID: ID });
  return [CurNodeID, ...others].includes(State.CurNodeID) ? undefined : { FlowStateID: ID };
}

/** The order itself is among the newest of its kind. */
export async function findSentOrder(step: FlowStep, CatalogueID?: number): Promise<Order | undefined> {
  if (!(await findSent(step))) return undefined;
  const { Items } = await workOrderService.getPaged({ CatalogueID, PageSize: 50 });
  const row = rowsWith('Order', Items).find(({ Order }) => Order.FlowStateID === step.ID);
  if (!row) throw { errmsg: '工单已经提交，但还查不到，请稍后再试' };
  return row.Order;
}

/** The record of an equipment, and what its order says about it. */
export interface Registration {
  ID: number;
  Status: InspectionStatus;
}

/** By equipment: the orders that went out, until it is registered. Another try looks for them first, on whatever page. */
export const sentOrders = new Map<number, { step: FlowStep; Status: InspectionStatus }>();
onSignOut(() => sentOrders.clear());

/** Orders, and what else the server keeps as orders, in the making. */
export const wrokorderCreate = defineModel<CreateState>(ServiceCenterNamespace.wrokorderCreate)({
  initPage: ({ data }: { data: { code?: string } }, { put }): void => {
    if (data.code) put(wrokorderCreate.getCatalogDTO(data.code));
  },

  getCatalogDTO: load(['flowID', 'catalogue'], async ({ data }: { data: string }) => {
    const known = flows.get(data);
    if (known) return known;
    const { FlowID: flowID, Catalog: catalogue } = await serviceCenterOrderService.getCatalogDTO(data);
    const flow = { flowID, catalogue };
    flows.set(data, flow);
    setTimeout(() => flows.delete(data), flowLifetime);
    return flow;
  }),

  getOrder: load('order', ({ data }: { data: Id }) => serviceCenterOrderService.get(data)),

  /** Keeps a catalogue under the key that is given as `map`. */
  getCatalog: load(
    ({ map }: { data: string; map: string }) => [map],
    async ({ data, map }) => ({ [map]: await catalogueService.getCateByCode(data) }),
  ),

  getUserInfo: async (_, { put }): Promise<void> => {
    put(wrokorderCreate.input(await put(common.getContactMsg())));
  },

  submit: ({ data }: { data: WorkOrderSubmission }, { call }): Promise<CreatedOrder> =>
    call(serviceCenterOrderService.post, data),

  /** The order of an equipment. One that went out before takes its place, if it has come in after all. */
  submitOnce: async (
    {
      data,
      equipment: { ID, Status },
      step,
    }: { data: WorkOrderSubmission; equipment: Registration; step: FlowStep },
    { call, getState },
  ): Promise<CreatedOrder> => {
    const earlier = sentOrders.get(ID);
    const catalogueID = getState().get('catalogue')?.ID;
    const found = earlier && (await askFirst(call(findSentOrder, earlier.step, catalogueID)));
    if (found) return found;
    sentOrders.set(ID, { step, Status });
    return call(serviceCenterOrderService.post, data);
  },

  /** The order whose answer got lost, if it came in. */
  find: (
    { data, others }: { data: FlowStep; others?: readonly number[] },
    { call },
  ): Promise<CreatedOrder | undefined> => call(findSent, data, others),

  /** The order whose answer got lost, with its record, which takes longer to find. */
  findOrder: async ({ data }: { data: FlowStep }, { call, getState }): Promise<CreatedOrder | undefined> =>
    call(findSentOrder, data, getState().get('catalogue')?.ID),
});
