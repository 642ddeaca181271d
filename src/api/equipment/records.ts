/** Which records of an equipment are listed; the server knows them by these numbers. */
export enum EquipmentRecordType {
  /** Maintenance. */
  wb = 1,
  /** Alarms. */
  bj = 2,
  /** Inspections. */
  xj = 3,
}

/** An equipment as the ledger holds it. */
export interface EquipmentLedgerItem {
  ID: number;
  ProjectName?: string;
  ProjectAddress?: string;
  BuildingName?: string;
  FloorName?: string;
  RoomName?: string;
  RoomAddress?: string;

  EquipmentCode?: string;
  EquipmentName: string;
  EquipmentParentType?: string;
  EquipmentTypeName?: string;
  EquipmentNum?: string;
  EquipmentBrand?: string;
  EquipmentModel?: string;
  InstallMethodName?: string;
  PowerParam?: string;
  MadeDate?: string;
  UseDate?: string;
  /** Months of maintenance. */
  Discarded?: number;
  ResponsibleDeptName?: string;
  ResponsibleUserName?: string;
  RepairUnitName?: string;
  Supplier?: string;
  RepairTemplateName?: string;
  PatrolTemplateName?: string;
  Remark?: string;

  // Cameras and alarms of the fence
  NVR?: string;
  MatrixCode?: string;
  Clarity?: string;
  PowerSupply?: string;
  FrontStore?: string;
  AudioAccess?: string;
  StreamBandwidth?: string;
  Lighting?: string;
  LensBrandModel?: string;
  LensParam?: string;
  LensAperture?: string;
  LensZoomRange?: string;

  // Lifts
  RatedLoad?: number;
  RatedSpeed?: number;
  HositingHeight?: number;

  /** In lists only. */
  EquipmentAttachPicList?: { Url: string }[];
}
