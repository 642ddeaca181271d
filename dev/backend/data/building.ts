/*
 * Holds a small site of projects, buildings and floors, with the doors, lighting loops and cameras
 * on it. Floors point to buildings and buildings to projects by ID, and placeOf climbs that chain,
 * so the rows for doors and loops need no more than a building and a floor name. doors, loops and
 * cameras build new objects on each call, so a caller who changes one does not affect the next.
 */
import type { CameraItem, DoorControlItem, LightingLoopItem } from '../../../src/api/control/records.ts';

/** Where equipment stands, as the filters offer it. */
interface Place {
  ParkID: number;
  ProjectID: number;
  BuildingID: number;
  FloorID?: number;
}

export const projects = [
  { ID: 701, ParkID: 1, ProjectName: '澜湾商务园' },
  // Nothing has been built there so far.
  { ID: 702, ParkID: 1, ProjectName: '澜湾商务园二期' },
  { ID: 703, ParkID: 2, ProjectName: '云栖科技园' },
];

export const buildings = ['A座', 'B座', 'C座', '地下车库', '室外', '研发楼'].map((BuildingName, index) => ({
  ID: 711 + index,
  ProjectID: BuildingName === '研发楼' ? 703 : 701,
  BuildingName,
}));

/**
 * The ID is the building's times ten plus the position: A座 is 711, so its floors are 7110 to 7112.
 * Ten floors fit before the IDs meet those of the next building. 室外 has none.
 */
export const floors = buildings.flatMap(({ ID, BuildingName }) =>
  (BuildingName === '地下车库'
    ? ['B1层', 'B2层']
    : BuildingName === '室外'
      ? []
      : ['1层', '12层', '屋面']
  ).map((FloorName, index) => ({ ID: ID * 10 + index, BuildingID: ID, FloorName })),
);

/**
 * The building has to be in `buildings`, or the destructuring throws. A floor that is left out or
 * unknown gives no FloorID, while its name is passed on as given.
 */
const placeOf = (building: string, floor?: string): Place & { BuildingName: string; FloorName?: string } => {
  const { ID, ProjectID } = buildings.find(({ BuildingName }) => BuildingName === building)!;
  const { ParkID } = projects.find(project => project.ID === ProjectID)!;
  const found = floors.find(({ BuildingID, FloorName }) => BuildingID === ID && FloorName === floor);
  return { ParkID, ProjectID, BuildingID: ID, BuildingName: building, FloorID: found?.ID, FloorName: floor };
};

const doorRows: [name: string, building: string, floor?: string][] = [
  ['A座大堂东门', 'A座', '1层'],
  ['A座大堂西门', 'A座', '1层'],
  ['A座1层货运通道', 'A座', '1层'],
  ['12层东侧消防通道门', 'A座', '12层'],
  ['12层办公区前台', 'A座', '12层'],
  ['B1层地下车库至A座客梯厅的常开防火门', '地下车库', 'B1层'],
  ['B1层配电房', '地下车库', 'B1层'],
  ['B2层消防泵房', '地下车库', 'B2层'],
  ['屋顶设备间', 'B座', '屋面'],
  ['研发楼实验室', '研发楼', '1层'],
  ['地下车库1号道闸', '地下车库', 'B1层'],
];

/** Barriers stand among the doors, as another type of equipment. */
const [doorType, barrierType] = [42, 43];

/**
 * The type follows from the name: whatever ends in 道闸 is a barrier. Just the first row gets a
 * DoorStatus.
 */
export const doors = (): (DoorControlItem & Place & { EquipmentTypeID: number })[] =>
  doorRows.map(([EquipmentName, building, floor], index) => ({
    ID: 7001 + index,
    EquipmentTypeID: EquipmentName.endsWith('道闸') ? barrierType : doorType,
    DoorStatus: index ? undefined : 1,
    Equipment: { EquipmentName, BuildingName: building, FloorName: floor },
    ...placeOf(building, floor),
  }));

const loopRows: [name: string, building: string, floor?: string][] = [
  ['大堂主灯', 'A座', '1层'],
  ['大堂灯带', 'A座', '1层'],
  ['东侧走廊照明', 'A座', '12层'],
  ['车道照明一路', '地下车库', 'B1层'],
  ['车道照明二路', '地下车库', 'B1层'],
  ['外立面泛光照明', 'B座'],
  ['园区主干道路灯', '室外'],
  ['研发楼大堂灯', '研发楼', '1层'],
];

export const loops = (): (LightingLoopItem & Place)[] =>
  loopRows.map(([LoopName, building, floor], index) => ({
    ID: 7101 + index,
    LoopName,
    Status: index < 4 ? 1 : 0,
    ...placeOf(building, floor),
  }));

const cameraNames =
  'A座大堂东门 A座3号客梯轿厢 B2层3号车道 B2层C区排水沟 园区北门车辆出入口 园区北门岗亭 B座货运通道 B座屋顶设备平台 室外东侧围墙周界一段 消防控制室'.split(
    ' ',
  );

/**
 * The IDs and the two cameras that are not online go by position, so a name put in the middle
 * shifts both. The first ID is 3f7c0001a9.
 */
export const cameras = (): CameraItem[] =>
  cameraNames.map((EquipmentName, index) => ({
    OriginalDeviceID: `3f7c${String(index + 1).padStart(4, '0')}a9`,
    EquipmentName,
    IsOnline: index !== 3 && index !== 6,
  }));
