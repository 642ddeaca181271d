/*
 * Shows one equipment and links to the maintenance, alarm and inspection orders made for it.
 * Mounting asks for the record and the attachments by the ID in the address. The sections come
 * ready from equipmentDetail, and renderBody adds a last one with the links.
 */
import type { ReactNode } from 'react';
import { EquipmentRecordType } from '@/api/equipment/records';
import { connectPage } from '@/framework/connectPage';
import { CommonDetailPage } from '@/shared/pages/CommonDetailPage';
import { type EquipmentDetailState, equipmentDetail } from '../models/equipmentDetail';

const records: [label: string, link: string, type: EquipmentRecordType][] = [
  ['设备维保信息', '维保记录', EquipmentRecordType.wb],
  ['设备报警信息', '报警记录', EquipmentRecordType.bj],
  ['设备巡检信息', '巡检记录', EquipmentRecordType.xj],
];

export class EquipmentDetailPage extends CommonDetailPage<EquipmentDetailState> {
  static override namespace = equipmentDetail.namespace;
  override headerContent = '设备详情';
  override needs = ['detail'] as const;
  /**
   * Can read the props here because React's base constructor has set them before the fields of a
   * subclass are initialised.
   */
  override id: string = this.props.match?.params.equipmentID;

  override componentDidMount(): void {
    void this.dispatch(equipmentDetail.getDetail(this.id));
    void this.loadAttach(this.id);
  }

  /**
   * Puts the type into the address as text; EquipmentRecordPage turns it back into a number.
   */
  private renderLink = (link: string, type: EquipmentRecordType): ReactNode => (
    <button type="button" className="link" onClick={() => this.goTo(`equipmentRecord/${type}`)}>
      {link}
    </button>
  );

  override renderBody(): ReactNode {
    const options = this.getState('options');
    // The sections are undefined until the record has been loaded.
    if (!options) return null;
    const data = records.map(([label, link, type]) => ({ label, extra: this.renderLink(link, type) }));
    // Spreads into a new array, so the one in the state isn't changed by rendering.
    return this.renderCommonDetail([...options, { title: '其他信息', data }]);
  }
}

export const Page = connectPage(EquipmentDetailPage);
