/*
 * Serves parks, building groups and buildings, and the room plan of a building with the present
 * lease status of each room. The status isn't read from the room alone: floorsOf combines projects
 * that hold rooms, contracts in force and the stored status, in that order of precedence. Projects
 * refer to rooms by ID, but contracts by building and room name, so those names must agree with
 * the stored buildings.
 */
import { ContractStatus } from '../../../src/api/contracts/records.ts';
import { RentalProjectStatus } from '../../../src/api/projects/records.ts';
import type { Floor } from '../../../src/api/rooms/records.ts';
import { daysUntil } from '../../../src/framework/utils/dates.ts';
import type { Controllers } from '../backend.ts';
import type { SampleData } from '../data/index.ts';
import { leaseStatus, type StoredBuilding } from '../data/leasingRooms.ts';
import { asked, ignored, requireRow } from '../lists.ts';

/** What the contracts in force say of the rooms of a building, by their names. */
function letRooms({ contracts, contractTerms }: SampleData, building: string): Map<string, number> {
  const inForce = contracts.filter(({ SubStatus }) => SubStatus === ContractStatus.RUNNING);
  // If several running contracts name the same room, the last one in the list decides, because
  // later entries of a Map replace earlier ones.
  return new Map(
    inForce.flatMap(({ ID, EndDate }) => {
      // A contract without an end date never comes near its end, so its rooms count as leased.
      const days = EndDate ? daysUntil(EndDate) : Number.POSITIVE_INFINITY;
      const { leased, expiring, overdue } = leaseStatus;
      // With -1 day left a room is overdue, with 0 to 90 it is expiring, and from 91 it is leased.
      const status = days < 0 ? overdue : days <= 90 ? expiring : leased;
      // Every running contract needs an entry in contractTerms, or this fails.
      return contractTerms
        .get(ID)!
        .RoomOccupys.filter(({ BuildingName }) => BuildingName === building)
        .map(({ RoomName = '' }): [string, number] => [RoomName, status]);
    }),
  );
}

/** The floors of a building, with what is let, and what is reserved for a project now. */
export function floorsOf(data: SampleData, { BuildingName, floors }: StoredBuilding): Floor[] {
  // A failed project gives its rooms free; any other status keeps them reserved.
  const held = data.rentalProjects
    .filter(({ Status }) => Status !== RentalProjectStatus.Fail)
    .flatMap(({ roomIDs = [] }) => roomIDs);
  const byContract = letRooms(data, BuildingName);
  // Floors and rooms are copied, so the computed status never gets into the stored data. A floor
  // without rooms gives an empty list.
  return floors.map(({ Rooms = [], ...floor }) => ({
    ...floor,
    Rooms: Rooms.map(room => ({
      ...room,
      LeaseStatus: held.includes(room.ID)
        ? leaseStatus.reserved
        : (byContract.get(room.RoomName) ?? room.LeaseStatus),
    })),
  }));
}

export const leasingRooms: Controllers = {
  'Park/Index': { 'GET Get': ({ data, id }) => requireRow(data.parks, id, '园区不存在') },
  'Room/Index': {
    'GET GetProjects': ({ data, query }) => {
      asked(query, 'IsVirtual');
      return data.buildingGroups.filter(({ ParkID }) => ParkID === Number(asked(query, 'ParkID')));
    },
    'GET GetBuildings': ({ data, query }) => {
      asked(query, 'IsVirtual');
      return data.leasingBuildings
        .filter(({ ProjectID }) => ProjectID === Number(asked(query, 'ProjectID')))
        .map(({ ID, BuildingName }) => ({ ID, BuildingName }));
    },
  },
  'Cockpit/Room': {
    'POST GetRoomControl': ({ data, body }) => {
      ignored(body, 'IsReservation', 'IsUsable', 'IsVirtual', 'RoomType');
      const building = requireRow(data.leasingBuildings, body.BuildingID, '楼宇不存在');
      return { Buildings: [{ Floors: floorsOf(data, building) }] };
    },
  },
};
