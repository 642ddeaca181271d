import type { EquipmentRecord, Order } from '@/api/workorder/records';
import { joinNonEmpty } from '@/framework/utils/texts';

const isRoom = ({ BindTableName }: EquipmentRecord): boolean => BindTableName === 'TQRoom';

/** What is looked after: an equipment by its name, a room by its place. */
export function equipmentName(record: EquipmentRecord): string {
  const { BuildingName, Q7415FloorName, RoomName, EquipmentName = '' } = record.DeviceTemplateRelation ?? {};
  const place = isRoom(record) && joinNonEmpty([BuildingName, Q7415FloorName, RoomName], '-');
  return place || record.EquipmentName || EquipmentName;
}

/** The page of the questions about it. What was registered by them has no order of its own. */
export const questionsRoute = (record: EquipmentRecord, page: 'wb' | 'h5xj'): string =>
  `${page}?id=${record.ID}&name=${encodeURIComponent(equipmentName(record))}`;

/** The form that opens next is about this equipment. */
export const chooseEquipment = (record: EquipmentRecord): void =>
  sessionStorage.setItem(
    'DeviceTemplateRelation',
    JSON.stringify({ ...record.DeviceTemplateRelation, isRoom: isRoom(record) }),
  );

/** Whoever was refused more time, or to close the order, has to go on with it. */
export const isUnderWay = ({ FlowStateStatus }: Order): boolean =>
  ['处理中', '延时驳回', '延时审核驳回', '关闭驳回'].includes(FlowStateStatus);

/**
 * Whether the work on an order can be confirmed as done. Firms have names of their own for the step at which it is
 * handled: anything that neither waits for somebody nor is over.
 */
export const canBeConfirmed = ({ FlowStateStatus }: Order): boolean =>
  !/^(暂存|待|已|完成)|(审核|审批|确认)$/.test(FlowStateStatus);

/** Until somebody has accepted an order, nothing is registered in it. */
export const isAccepted = ({ FlowStateStatus }: Order): boolean =>
  !['待派单', '待接单'].includes(FlowStateStatus);
