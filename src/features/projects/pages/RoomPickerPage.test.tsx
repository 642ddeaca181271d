/*
 * Checks how the room pages cope with incomplete room records: missing or numeric names on the
 * plan, and a zero area in the list of picked rooms. The first test replaces the services and lets
 * the picker open park, group and building by itself; the second puts picked rooms into the shared
 * store before mounting.
 */
import { expect, test, vi } from 'vitest';
import type { House } from '@/api/rooms/records';
import { cockpitRoomService, parkCatalogueService, roomIndexService } from '@/api/rooms/services';
import { store } from '@/framework/application';
import { mount, tap } from '../../../../tests/mount';
import { projectHouses } from '../models/projectHouses';
import { Page as ChosenRoomsPage } from './ChosenRoomsPage';
import { Page as RoomPickerPage } from './RoomPickerPage';

const match = { path: '', url: '', isExact: true, params: { selectedParkID: '0' } };

test('a plan shows rooms that have no number, and numbers that are no texts', async () => {
  vi.spyOn(parkCatalogueService, 'getAllParks').mockResolvedValue([{ ID: 1, ParkName: '二期' }]);
  vi.spyOn(roomIndexService, 'getProjects').mockResolvedValue([{ ID: 2, ProjectName: '写字楼' }]);
  vi.spyOn(roomIndexService, 'getBuildings').mockResolvedValue([{ ID: 3, BuildingName: 'A座' }]);
  // `never[]` lets these records past the type check. Room 4 has no name, and room 5 has a number
  // where text is expected.
  const Rooms = [
    { ID: 4, LeaseStatus: 4 },
    { ID: 5, RoomName: 1201, LeaseStatus: 1 },
  ] as never[];
  const plan = { Buildings: [{ Floors: [{ FloorIndex: 12, Rooms }] }] };
  vi.spyOn(cockpitRoomService, 'getRoomControl').mockResolvedValue(plan);
  const { host, find } = await mount(<RoomPickerPage match={match} />);
  await expect.poll(() => host.querySelectorAll('.room').length).toBe(2);
  // The label joins name and state: 1201 becomes text, and status 1 has no look of its own, so it
  // reads 可租.
  await tap('1201 可租');
  expect(find('.room[aria-pressed=true]')!.textContent).toBe('1201');
});

test('a room that was picked says its area only where it has one', async () => {
  // The array index serves as the ID, giving room 0 the area 0 and room 1 the area 96.4.
  const currentSelectedRooms = [0, 96.4].map(
    (ActualArea, ID) => ({ ID, RoomName: 'A', ActualArea }) as House,
  );
  void store.dispatch(projectHouses.input({ currentSelectedRooms }));
  const { host } = await mount(<ChosenRoomsPage match={match} />);
  const rooms = [...host.querySelectorAll('.chosen-room > span')].map(({ textContent }) =>
    textContent.trim(),
  );
  // The area 0 must leave no trace, not even a "0".
  expect(rooms).toEqual(['-  - A', '-  - A 96.4㎡']);
});
