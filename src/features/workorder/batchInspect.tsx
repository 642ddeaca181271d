/*
 * Inspects many equipments at once by sending a filled-in order for each and then registering the
 * result at the equipment. `batchInspect` picks those still waiting and runs `inspect` on them
 * side by side; `inspect` first looks for an order sent earlier and makes a new one only if none
 * is found. The shared `sentOrders` map carries this over from one attempt to the next, keyed by
 * equipment ID.
 */
import type { FlowForm, FormControl } from '@/api/flowstate/records';
import { stateFlowProcessService } from '@/api/flowstate/services';
import { type CatalogDTO, type EquipmentRecord, InspectionStatus } from '@/api/workorder/records';
import { equipmentRepairService, serviceCenterOrderService } from '@/api/workorder/services';
import { InspectionProgress } from '@/components/statusLabels';
import { requireDone } from '@/framework/http/failures';
import { toast } from '@/framework/toast';
import { toastError } from '@/framework/toastError';
import { formatToday } from '@/framework/utils/dates';
import { currentUser } from '@/shared/currentUser';
import { presetInspectionValues } from '@/shared/flowControls';
import { newOrder } from '@/shared/newOrder';
import { findSentOrder, sentOrders } from './models/wrokorderCreate';

const { Normal } = InspectionStatus;

/** By the codes of their controls: what an inspection form says about the place. */
function placeOf({
  DeviceTemplateRelation: place = {},
}: EquipmentRecord): Record<string, string | undefined> {
  if (place.BindTableName === 'TQRoom')
    return { RoomName: place.RoomName, DetailAddress: place.DetailAdress };
  const { EquipmentName, EquipmentNum } = place;
  // Name and number are each listed under two control codes, so a form using either code is
  // filled.
  return {
    EquipmentName,
    'c9bd6d3b-d6b5-45f0-bd0a-fc533d25c54c': EquipmentName,
    EquipmentCode: EquipmentNum,
    '2c1d4014-1f99-4cd4-80f2-761034998364': EquipmentNum,
  };
}

/**
 * Functions, so that user and time are read when a form is filled, not when the module loads.
 */
const variables: Record<string, () => string> = {
  '系统变量.当前用户姓名': () => currentUser.name,
  '系统变量.当前日期': () => formatToday('yyyy-MM-dd hh:mm:ss'),
};

/** Finds everything in order. */
function fillIn(Controls: FormControl[], equipment: EquipmentRecord): void {
  // Later steps win: presets first, then the place, then a variable named by the default value. A
  // control whose code is in `place` is set to '' if the value is unknown; other controls keep
  // their preset.
  presetInspectionValues(Controls);
  const place = placeOf(equipment);
  for (const control of Controls) {
    if (control.ControlCode in place) control.Value = place[control.ControlCode] ?? '';
    const variable = variables[String(control.DefaultValue)];
    if (variable) control.Value = variable();
  }
}

async function makeOrder(equipment: EquipmentRecord, { FlowID, Catalog }: CatalogDTO) {
  const { State } = await stateFlowProcessService.createState({ FlowID });
  const form: FlowForm = JSON.parse(State.FormData);
  fillIn(form.Controls, equipment);
  // Must precede the post: if its answer is lost, the entry remains and the next attempt can find
  // the order instead of sending a second one.
  sentOrders.set(equipment.ID, { step: State, Status: Normal });
  const order = await serviceCenterOrderService.post({
    Order: newOrder(Catalog),
    State: {
      FormData: JSON.stringify(form),
      StateID: State.ID,
      RouteID: 1,
      IsDefault: true,
      ViewAsCreator: true,
      IsFavorite: false,
    },
  });
  requireDone(order);
  return order;
}

async function inspect(equipment: EquipmentRecord): Promise<void> {
  const catalogue = await serviceCenterOrderService.getCatalogDTO(equipment.DeviceFlowCode);
  const earlier = sentOrders.get(equipment.ID);
  const found = earlier && (await findSentOrder(earlier.step, catalogue.Catalog.ID));
  const { ID, FlowStateID } = found ?? (await makeOrder(equipment, catalogue));
  // An order found keeps the status it was sent with, so an abnormal finding is not overwritten as
  // normal.
  const Status = found ? earlier.Status : Normal;
  const result = { ID: equipment.ID, Status, FlowStateID, DeviceOrderID: ID };
  await equipmentRepairService.updateRecordEquipment(result);
  // Reached only once the registration has succeeded; after a failure the entry stays for the next
  // attempt.
  sentOrders.delete(equipment.ID);
  equipment.Status = Status;
}

/** Whether an equipment still waits for its inspection, and has a form for it. */
export const canInspect = ({ DeviceFlowCode, Status }: EquipmentRecord): boolean =>
  !!DeviceFlowCode && !Status;

/** Registers all equipment that is left as in order, and tells how far it has come. What could be registered stays so. */
export async function batchInspect(equipments: EquipmentRecord[], done: () => void): Promise<void> {
  const left = equipments.filter(canInspect);
  let progress: InspectionProgress | undefined;
  const hide = toast.loading(
    <InspectionProgress total={left.length} getThis={shown => (progress = shown)} />,
    0,
  );
  // One failure does not stop the others: if one of three is rejected, two stay registered, the
  // first reason is shown, and `done` still runs.
  const results = await Promise.allSettled(
    left.map(async equipment => {
      await inspect(equipment);
      // Counts from the records that `inspect` has marked, so the order in which they finish does
      // not matter.
      progress?.setNum(left.filter(({ Status }) => Status).length);
    }),
  );
  hide();
  const failed = results.find(result => result.status === 'rejected');
  if (failed) toastError(failed.reason);
  else toast.success('巡检完成');
  done();
}
