/*
 * Keeps the list of doors, filtered by location, and switches single doors. The list and the
 * switching go through equipmentControlService, the location effects through equipmentService.
 */
import type { DoorControlItem } from '@/api/control/records';
import { equipmentControlService } from '@/api/control/services';
import { equipmentService } from '@/api/equipment/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import { toast } from '@/framework/toast';
import { type ControlState, locationEffects, locationFilters, locationQuery } from './locations';
import { BuildingControlNamespace } from './namespaces';
import { switchRow } from './switches';

const accessControlType = 42;

/**
 * The equipment type stands after the spread, so it wins over a key of the same name in the
 * location query.
 */
const list = pagedList<DoorControlItem, ControlState<DoorControlItem>>(
  equipmentControlService.getPaged,
  locationFilters,
  { query: query => ({ ...locationQuery(query), EquipmentTypeID: accessControlType }) },
);

export const accessControl = defineModel<ControlState<DoorControlItem>>(
  BuildingControlNamespace.accessControl,
)(
  {
    getList: list.load,
    ...locationEffects(equipmentService),

    change: async ({ data }: { data: { ID: number; DoorStatus: number } }, tools) => {
      const send = () => equipmentControlService.put(data.ID, data);
      // A falsy result ends the effect without a success message. The same data serves as the row
      // and as the body of the request.
      if (!(await switchRow({ row: data, send }, tools))) return;
      await tools.call(toast.success, data.DoorStatus ? '门禁已打开' : '门禁已关闭', 1);
    },
  },
  list.reducers,
);
