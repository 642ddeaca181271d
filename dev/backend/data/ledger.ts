/*
 * Builds the equipment ledger of the samples and the picture files that go with it. Each row names
 * its system, building and floor; ledger() looks these up, adds values that the entries have in
 * common, and reads an SVG from disk where the row names one. The bound file goes into
 * equipmentFiles and its Url into the entry.
 */
import { readFileSync } from 'node:fs';
import type { EquipmentLedgerItem } from '../../../src/api/equipment/records.ts';
import { buildings, floors, projects } from './building.ts';
import { bind, newFile, type StoredFile } from './files.ts';

/**
 * The system in a row is an index into this list, so the order counts: 1 means 消防系统, with ID 82
 * and the same number as text in TagValue.
 */
export const parentTags = ['垂直交通系统', '消防系统', '供配电系统', '暖通空调系统', '安防系统'].map(
  (TagName, index) => ({ ID: 81 + index, TagName, TagValue: String(81 + index) }),
);

/** The ledger's own fields, and those that only filter it. */
export type LedgerEntry = EquipmentLedgerItem & {
  ProjectID: number;
  BuildingID: number;
  EquipmentParentTypeID: string;
  picture?: string;
};

type Row = [
  name: string,
  system: number,
  type: string,
  building: string,
  floor: string,
  picture: string | undefined,
  more?: Partial<EquipmentLedgerItem>,
];

/**
 * Row order fixes the IDs from 8001 and the codes from SB-8001 on. The three codes that
 * inspections.ts keeps match the first three rows, so new ones belong at the end.
 */
const rows: Row[] = [
  [
    'A座3号客梯',
    0,
    '电梯系统',
    'A座',
    '1层',
    'equipment-lift',
    {
      RoomAddress: 'A座大堂东侧，自北向南第三台',
      EquipmentBrand: '凌云',
      EquipmentModel: 'LY-MRL1350',
      RatedLoad: 1350,
      RatedSpeed: 2.5,
      HositingHeight: 86.4,
      RepairTemplateName: '电梯半月保养',
      Remark: '2025年10月更换曳引钢丝绳',
    },
  ],
  ['消防喷淋泵1号', 1, '水灭火系统', '地下车库', 'B2层', 'equipment-pump'],
  ['B1层配电房低压进线柜', 2, '低压配电', '地下车库', 'B1层', 'equipment-cabinet'],
  ['2号离心式冷水机组', 3, '冷热源', '地下车库', 'B1层', 'equipment-chiller'],
  [
    'A座大堂东门摄像头',
    4,
    '视频监控',
    'A座',
    '1层',
    undefined,
    {
      NVR: 'NVR-02',
      Clarity: '400万像素',
      PowerSupply: 'PoE供电',
      FrontStore: '256GB',
      Lighting: '红外30米',
    },
  ],
  ['B座货梯', 0, '电梯系统', 'B座', '1层', undefined, { RatedLoad: 2000, RatedSpeed: 1 }],
];

export const ledger = (): { equipment: LedgerEntry[]; equipmentFiles: StoredFile[] } => {
  const equipmentFiles: StoredFile[] = [];
  const equipment = rows.map(
    ([EquipmentName, system, EquipmentTypeName, building, FloorName, picture, more], index) => {
      const ID = 8001 + index;
      // The building must exist, or destructuring undefined throws; a floor that isn't found
      // merely leaves FloorName undefined.
      const { ID: BuildingID, BuildingName } = buildings.find(entry => entry.BuildingName === building)!;
      const tag = parentTags[system];
      // The path is relative to the working directory, so the process has to start in the folder
      // that contains dev.
      const svg = picture && readFileSync(`dev/backend/pictures/${picture}.svg`, 'utf8');
      const file =
        svg && bind(newFile(`${EquipmentName}.svg`, 'image/svg+xml', svg), ['Q7415Equipment', ID, 1]);
      if (file) equipmentFiles.push(file);
      // more comes after the common values and may replace them, while the picture list comes last
      // and depends on the file alone.
      return {
        ID,
        ProjectID: projects[0].ID,
        ProjectName: projects[0].ProjectName,
        ProjectAddress: '杭州市滨江区江南大道588号',
        BuildingID,
        BuildingName,
        FloorName: floors.find(floor => floor.BuildingID === BuildingID && floor.FloorName === FloorName)
          ?.FloorName,
        EquipmentParentTypeID: tag.TagValue,
        EquipmentParentType: tag.TagName,
        EquipmentTypeName,
        EquipmentName,
        EquipmentCode: `SB-${ID}`,
        InstallMethodName: '固定安装',
        MadeDate: '2019-03-18 00:00:00',
        UseDate: '2019-09-01 00:00:00',
        Discarded: 180,
        ResponsibleDeptName: '工程部',
        ResponsibleUserName: '吴海峰',
        ...more,
        EquipmentAttachPicList: file ? [{ Url: file.Url }] : [],
      };
    },
  );
  return { equipment, equipmentFiles };
};
