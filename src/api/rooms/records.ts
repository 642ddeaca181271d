/** A room as the plan of a building shows it. */
export interface House {
  ID: number;
  RoomName: string;
  LeaseStatus: number;
  ParkName?: string;
  /** The group of buildings. */
  ProjectName?: string;
  BuildingName?: string;
  /** Square metres. */
  ActualArea?: number;
}

export interface Floor {
  FloorIndex: number | string;
  Rooms?: House[];
}

export interface RoomControl {
  Buildings?: { Floors?: Floor[] }[];
}

export interface Building {
  ID: number;
  BuildingName: string;
}

/** A group of buildings. */
export interface BuildingGroup {
  ID: number;
  ProjectName: string;
}
