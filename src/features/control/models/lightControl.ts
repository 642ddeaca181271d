/*
 * Keeps the list of lighting loops, filtered by location, and switches single loops. A switch that
 * succeeds is followed by a toast and a reload from page 1.
 */
import type { LightingLoopItem } from '@/api/control/records';
import { lightingControlService } from '@/api/control/services';
import { defineModel } from '@/framework/defineModel';
import { pagedList } from '@/framework/pagedList';
import { toast } from '@/framework/toast';
import { type ControlState, locationEffects, locationFilters, locationQuery } from './locations';
import { BuildingControlNamespace } from './namespaces';
import { switchRow } from './switches';

const list = pagedList<LightingLoopItem, ControlState<LightingLoopItem>>(
  lightingControlService.getPaged,
  locationFilters,
  { query: locationQuery },
);

export const lightControl = defineModel<ControlState<LightingLoopItem>>(
  BuildingControlNamespace.lightControl,
)(
  {
    getList: list.load,
    ...locationEffects(lightingControlService),

    // The body may name lightControl although it is still being defined, because it runs only
    // after the constant is set.
    change: async ({ data }: { data: { ID: number; PublishType: number } }, tools) => {
      const { ID, PublishType } = data;
      const send = () => lightingControlService.publish(ID, data);
      // The row takes the new value as Status, while the request sends it as PublishType. A falsy
      // result skips both the toast and the reload.
      if (!(await switchRow({ row: { ID, Status: PublishType }, send }, tools))) return;
      await tools.call(toast.success, PublishType ? '回路已打开' : '回路已关闭', 1);
      // One loop may have switched others.
      await tools.put(lightControl.getList({ PageIndex: 1 }));
    },
  },
  list.reducers,
);
