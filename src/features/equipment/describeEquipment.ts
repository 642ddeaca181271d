/*
 * Turns an equipment record into the titled sections that its detail page shows. Tables of rows
 * pair a label with an attribute, and describeEquipment runs them through one inner function, so a
 * new field needs only a new row. The section for a particular kind of equipment is looked up by
 * EquipmentTypeName and stands between the general attributes and the files.
 */
import type { EquipmentLedgerItem } from '@/api/equipment/records';
import type { DetailItem, DetailSection } from '@/components/DetailSections';
import { formatDate } from '@/framework/utils/dates';

const equipmentTable = 'Q7415Equipment';

/**
 * The attribute must be a key of the record type, so a renamed field shows up when compiling.
 * Without a format, the value goes through String.
 */
type Row = [label: string, attr: keyof EquipmentLedgerItem, format?: (value: string) => string];

const places: Row[] = [
  ['所属项目', 'ProjectName'],
  ['项目地址', 'ProjectAddress'],
  ['所属楼宇', 'BuildingName'],
  ['所属楼层', 'FloorName'],
  ['所属单元间', 'RoomName'],
  ['所在位置', 'RoomAddress'],
];

const attributes: Row[] = [
  ['设备编码', 'EquipmentCode'],
  ['设备名称', 'EquipmentName'],
  ['系统父类', 'EquipmentParentType'],
  ['系统子类', 'EquipmentTypeName'],
  ['设备编号', 'EquipmentNum'],
  ['设备品牌', 'EquipmentBrand'],
  ['设备型号', 'EquipmentModel'],
  ['安装方式', 'InstallMethodName'],
  ['功率参数', 'PowerParam'],
  ['制造日期', 'MadeDate', formatDate],
  ['使用日期', 'UseDate', formatDate],
  ['维保年限(月)', 'Discarded'],
  ['维护部门', 'ResponsibleDeptName'],
  ['维护负责人', 'ResponsibleUserName'],
  ['维保单位', 'RepairUnitName'],
  ['供应商', 'Supplier'],
  ['维保模板', 'RepairTemplateName'],
  ['巡检模板', 'PatrolTemplateName'],
  ['备注', 'Remark'],
];

/**
 * Shared by two kinds of equipment in `parameters`, so a change here shows in both.
 */
const camera: Row[] = [
  ['NVR', 'NVR'],
  ['矩阵号', 'MatrixCode'],
  ['清晰度', 'Clarity'],
  ['供电方式', 'PowerSupply'],
  ['前端存储', 'FrontStore'],
  ['音频接入', 'AudioAccess'],
  ['码流带宽', 'StreamBandwidth'],
  ['辅助照明', 'Lighting'],
  ['镜头品牌型号', 'LensBrandModel'],
  ['镜头参数', 'LensParam'],
  ['镜头光圈', 'LensAperture'],
  ['镜头变焦范围', 'LensZoomRange'],
];

const lift: Row[] = [
  ['额定载重(kg)', 'RatedLoad'],
  ['额定速度(m/s)', 'RatedSpeed'],
  ['提升高度(m)', 'HositingHeight'],
];

/** What only some kinds of equipment have. */
const parameters: Record<string, [title: string, rows: Row[]] | undefined> = {
  视频监控: ['摄像头参数', camera],
  周界入侵报警: ['摄像头参数', camera],
  电梯系统: ['电梯参数', lift],
};

export function describeEquipment(equipment: EquipmentLedgerItem): DetailSection[] {
  const rows = (list: Row[]): DetailItem[] =>
    list.map(([label, attr, format = String]) => {
      const value = equipment[attr];
      // An attribute that the record lacks stays undefined; passed to String, it would show as the
      // word "undefined".
      return { label, value: value === undefined ? undefined : format(value as string) };
    });
  // For 电梯系统 this gives the title 电梯参数 and the lift rows. A kind without an entry gives no title,
  // and the section is then left out below.
  const [title, own = []] = parameters[equipment.EquipmentTypeName ?? ''] ?? [];
  // Pictures and documents hang on the same table and ID; customType 1 or 2 tells them apart.
  const place = { tableName: equipmentTable, tableId: equipment.ID };
  return [
    { title: '位置信息', data: rows(places) },
    { title: '设备属性', data: rows(attributes) },
    ...(title ? [{ title, data: rows(own) }] : []),
    {
      title: '设备资料',
      data: [
        { label: '设备图片', picProps: { ...place, customType: 1 } },
        { label: '设备资料', attachProps: { ...place, customType: 2 } },
      ],
    },
  ];
}
