/*
 * Renders each door as a switch row on top of ControlListPage, which brings the location filters
 * and the search. A tap dispatches a change to the accessControl model, and the row then shows
 * what the model's state says about it.
 */
import type { ReactNode } from 'react';
import type { DoorControlItem } from '@/api/control/records';
import { connectPage } from '@/framework/connectPage';
import { joinNonEmpty } from '@/framework/utils/texts';
import { accessControl } from '../models/accessControl';
import { ControlListPage } from './ControlListPage';

/** Opens and closes the doors of the park. */
export class AccessControlPage extends ControlListPage<DoorControlItem> {
  static override namespace = accessControl.namespace;
  override headerContent = '门禁控制';
  protected override readonly actions = accessControl;

  override renderItemsContent(door: DoorControlItem): ReactNode {
    const { ID, DoorStatus, Equipment } = this.shown(door);
    // Worked out from the shown row, so a door on its way to 1 counts as open and the change asks
    // for 0.
    const change = { ID, DoorStatus: DoorStatus ? 0 : 1 };
    return this.renderSwitch({
      id: ID,
      isOn: !!DoorStatus,
      name: Equipment?.EquipmentName,
      // Several buildings may have an "东门".
      place: joinNonEmpty([Equipment?.BuildingName, Equipment?.FloorName], '-'),
      onChange: () => void this.dispatch(accessControl.change(change)),
    });
  }
}

export const Page = connectPage(AccessControlPage);
