import { expect, test, vi } from 'vitest';
import { cockpitRoomService, parkCatalogueService, roomIndexService } from '@/api/rooms/services';
import { mount, tap } from '../../../../tests/mount';
import { Page as RoomPickerPage } from './RoomPickerPage';

test('a plan shows rooms that have no number, and numbers that are no texts', async () => {
  vi.spyOn(parkCatalogueService, 'getAllParks').mockResolvedValue([{ ID: 1, ParkName: '二期' }]);
  vi.spyOn(roomIndexService, 'getProjects').mockResolvedValue([{ ID: 2, ProjectName: '写字楼' }]);
  vi.spyOn(roomIndexService, 'getBuildings').mockResolvedValue([{ ID: 3, BuildingName: 'A座' }]);
  const Rooms = [
    { ID: 4, LeaseStatus: 4 },
    { ID: 5, RoomName: 1201, LeaseStatus: 1 },
  ] as never[];
  const plan = { Buildings: [{ Floors: [{ FloorIndex: 12, Rooms }] }] };
  vi.spyOn(cockpitRoomService, 'getRoomControl').mockResolvedValue(plan);
  const match = { path: '', url: '', isExact: true, params: { selectedParkID: '0' } };
  const { host, find } = await mount(<RoomPickerPage match={match} />);
  await expect.poll(() => host.querySelectorAll('.room').length).toBe(2);
  await tap('1201 可租');
  expect(find('.room[aria-pressed=true]')!.textContent).toBe('1201');
});
