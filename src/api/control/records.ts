/** A project, a building or a floor, ready for the filter menus. */
export interface LocationOption {
  label: string;
  value: number;
  [field: string]: unknown;
}

export interface DoorControlItem {
  ID: number;
  /** 0 or absent for a closed door. */
  DoorStatus?: number;
  Equipment: { EquipmentName: string; BuildingName?: string; FloorName?: string };
}

export interface LightingLoopItem {
  ID: number;
  LoopName: string;
  BuildingName?: string;
  FloorName?: string;
  /** 0 or absent while it is off. */
  Status?: number;
}

export interface CameraItem {
  /** How the camera platform knows it. */
  OriginalDeviceID: string;
  EquipmentName: string;
  IsOnline?: boolean;
  /** Where its live picture comes from, once that is known. */
  url?: string;
}

export interface VideoPreviewAnswer {
  data: { url?: string };
}

export interface CameraPlaybackAnswer {
  /** 200 when the platform has the recording. */
  Code: number;
  Message?: string;
  Data: { Url: string; StartDate: string; EndDate: string };
}

/** A recorded span of a camera. */
export interface PlaybackQuery {
  CameraIndexCode: string;
  StartDate: string;
  EndDate: string;
}
