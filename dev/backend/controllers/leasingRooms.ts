import type { Controllers } from '../backend.ts';
import { asked, ignored, requireRow } from '../lists.ts';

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
      const { floors } = requireRow(data.leasingBuildings, body.BuildingID, '楼宇不存在');
      return { Buildings: [{ Floors: floors }] };
    },
  },
};
