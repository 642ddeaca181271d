/*
 * Loads one equipment by its ID and keeps both the record and the sections made from it for the
 * detail page.
 */
import type { EquipmentLedgerItem } from '@/api/equipment/records';
import { equipmentService } from '@/api/equipment/services';
import type { DetailSection } from '@/components/DetailSections';
import { defineModel } from '@/framework/defineModel';
import type { Id } from '@/framework/http/HttpService';
import { load } from '@/framework/load';
import { describeEquipment } from '../describeEquipment';
import { EquipmentNamespace } from './namespaces';

export interface EquipmentDetailState {
  detail?: EquipmentLedgerItem;
  options?: DetailSection[];
}

export const equipmentDetail = defineModel<EquipmentDetailState>(EquipmentNamespace.equipmentDetail)({
  getDetail: load(['detail', 'options'], async ({ data }: { data: Id }) => {
    // The sections can only be described once the record is there. Returning both together keeps
    // them from belonging to different equipment.
    const detail = await equipmentService.get(data);
    return { detail, options: describeEquipment(detail) };
  }),
});
