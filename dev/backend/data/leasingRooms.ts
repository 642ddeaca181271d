/*
 * Generates the buildings of the parks with their floors and rooms. leasingRooms() walks through
 * groupRows, numbers the groups and buildings, and has floorsOf() fill the floors by rule. Groups
 * and buildings come back as two flat lists, joined by the building's ProjectID, which holds the
 * ID of its group.
 */
import type { Building, BuildingGroup, Floor, House } from '../../../src/api/rooms/records.ts';
import { parks } from './places.ts';

/** What a room can be: to let, let, about to be free, out of use, reserved, overdue. */
export const leaseStatus = { free: 1, leased: 4, expiring: 6, reserved: 10, locked: 11, overdue: 20 };

const { free, leased, expiring, reserved, locked, overdue } = leaseStatus;

export interface StoredGroup extends BuildingGroup {
  ParkID: number;
}

export interface StoredBuilding extends Building {
  ProjectID: number;
  floors: Floor[];
}

const groupRows: [ParkID: number, ProjectName: string, ...buildings: [string, number][]][] = [
  [1, '一期写字楼', ['A座', 12], ['B座', 11]],
  [1, '二期研发楼', ['C座', 6], ['D座', 24]],
  [1, '商业街'],
  [2, '研发园', ['1号楼', 8], ['2号楼', 5]],
];

const pattern = [free, free, leased, leased, expiring, leased, free, reserved, free, locked, overdue, leased];

function floorsOf(building: string, height: number, place: Partial<House>, firstID: number): Floor[] {
  return Array.from({ length: height }, (_, level): Floor => {
    // The top floor comes first: with 12 floors, level 0 is floor 12.
    const FloorIndex = height - level;
    const names =
      FloorIndex === 8
        ? ['8层整层路演厅']
        : FloorIndex === 10
          ? ['1001-1003', '1005', '1006']
          : [1, 2, 3, 5, 6, 7].map(number => `${FloorIndex}0${number}`);
    // Ten IDs are set aside for each floor, so more than ten rooms would run into the next. The
    // pattern moves on by five per floor to vary them: the first room of level 1 takes entry 5,
    // leased.
    const Rooms = names.map((RoomName, index) => ({
      ID: firstID + level * 10 + index,
      RoomName,
      // The ninth floor has rooms to let side by side.
      LeaseStatus: FloorIndex === 9 && index < 2 ? free : pattern[(level * 5 + index) % pattern.length],
      ActualArea: 96.4 + index * 18,
      BuildingName: building,
      ...place,
    }));
    return { FloorIndex, Rooms };
  });
}

/** The buildings of the parks, floor by floor. */
export function leasingRooms() {
  const buildings: StoredBuilding[] = [];
  const groups = groupRows.map(([ParkID, ProjectName, ...own], index): StoredGroup => {
    const ID = 651 + index;
    const { ParkName } = parks().find(park => park.ID === ParkID)!;
    for (const [BuildingName, height] of own) {
      // Runs on across groups and parks: D座 is the fourth building, with ID 6604 and rooms from
      // 674_000. A thousand IDs for each building suffice for 100 floors.
      const number = buildings.length + 1;
      const floors = floorsOf(BuildingName, height, { ParkName, ProjectName }, 670_000 + number * 1000);
      buildings.push({ ID: 6600 + number, ProjectID: ID, BuildingName, floors });
    }
    return { ID, ParkID, ProjectName };
  });
  return { buildingGroups: groups, leasingBuildings: buildings };
}
