/*
 * Lists the orders made for an equipment, taken from one of two services. The page puts the
 * category and the equipment's ID into the state, from which pagedList builds the query. getList
 * reads the category to set the page size, and getRecords reads it again to choose the service.
 */
import { EquipmentRecordType } from '@/api/equipment/records';
import { type OrderRow, ProcessItemType } from '@/api/workorder/records';
import { equipmentRepairService, workOrderService } from '@/api/workorder/services';
import { defineModel } from '@/framework/defineModel';
import type { PagedQuery } from '@/framework/http/HttpService';
import { type ListState, pagedList } from '@/framework/pagedList';
import { EquipmentNamespace } from './namespaces';

export interface EquipmentRecordState extends ListState<OrderRow> {
  EquipmentPlanCategory?: EquipmentRecordType;
  EquipmentID?: string;
}

/** The server can't tell alarms apart by their equipment. */
function getRecords({ EquipmentPlanCategory, EquipmentID, ...query }: PagedQuery) {
  // Alarms are asked for by CatalogueID alone; the category and the equipment's ID, taken out of
  // the query above, aren't sent.
  return EquipmentPlanCategory === EquipmentRecordType.bj
    ? workOrderService.getPaged({ ...query, CatalogueID: ProcessItemType.bjgd })
    : equipmentRepairService.getEquipmentRepairRecordPaged({ ...query, EquipmentPlanCategory, EquipmentID });
}

const alarmsPerPage = 3;

const list = pagedList<OrderRow, EquipmentRecordState>(
  getRecords,
  ['Key', 'EquipmentPlanCategory', 'EquipmentID'],
  { record: 'Order' },
);

export const equipmentRecord = defineModel<EquipmentRecordState>(EquipmentNamespace.equipmentRecord)(
  {
    getList: ({ data }: { data?: PagedQuery }, tools) => {
      // Read from the state and not from `data`, so the category must be stored before getList
      // runs. An alarm list then asks for 3 rows, unless `data` brings a PageSize of its own,
      // which is spread later and wins.
      const isAlarm = tools.getState().get('EquipmentPlanCategory') === EquipmentRecordType.bj;
      return list.load({ data: isAlarm ? { PageSize: alarmsPerPage, ...data } : data }, tools);
    },
  },
  list.reducers,
);
