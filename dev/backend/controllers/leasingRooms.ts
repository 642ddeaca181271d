import { RentalProjectStatus } from '../../../src/api/projects/records.ts';
import type { Floor } from '../../../src/api/rooms/records.ts';
import type { Controllers } from '../backend.ts';
import type { SampleData } from '../data/index.ts';
import { leaseStatus, type StoredBuilding } from '../data/leasingRooms.ts';
import { asked, ignored, requireRow } from '../lists.ts';

/** The floors of a building, with what is reserved for a project now. */
export function floorsOf({ rentalProjects }: SampleData, { floors }: StoredBuilding): Floor[] {
  const held = rentalProjects
    .filter(({ Status }) => Status !== RentalProjectStatus.Fail)
    .flatMap(({ roomIDs = [] }) => roomIDs);
  return floors.map(({ Rooms = [], ...floor }) => ({
    ...floor,
    Rooms: Rooms.map(room =>
      held.includes(room.ID) ? { ...room, LeaseStatus: leaseStatus.reserved } : room,
    ),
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
