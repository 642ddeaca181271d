/*
 * Renders each lighting loop as a switch row on top of ControlListPage, which brings the location
 * filters and the search. A tap dispatches a change to the lightControl model, whose state then
 * decides how the row looks.
 */
import type { ReactNode } from 'react';
import type { LightingLoopItem } from '@/api/control/records';
import { connectPage } from '@/framework/connectPage';
import { joinNonEmpty } from '@/framework/utils/texts';
import { lightControl } from '../models/lightControl';
import { ControlListPage } from './ControlListPage';

/** Switches the lights of the park. */
export class LightControlPage extends ControlListPage<LightingLoopItem> {
  static override namespace = lightControl.namespace;
  override headerContent = '照明控制';
  override searchPlaceholder = '请输入照明回路名称';
  protected override readonly actions = lightControl;

  override renderItemsContent(loop: LightingLoopItem): ReactNode {
    // The rest object is used for its building and floor names.
    const { ID, Status, LoopName, ...place } = this.shown(loop);
    // The change names the wanted state PublishType, not Status as the row does: a loop with
    // Status 1 sends 0, one with 0 or no Status sends 1.
    const change = { ID, PublishType: Status ? 0 : 1 };
    return this.renderSwitch({
      id: ID,
      isOn: !!Status,
      name: LoopName,
      place: joinNonEmpty([place.BuildingName, place.FloorName], '-'),
      onChange: () => void this.dispatch(lightControl.change(change)),
    });
  }
}

export const Page = connectPage(LightControlPage);
