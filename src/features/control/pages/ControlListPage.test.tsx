/*
 * These tests mount the door and light pages with stubbed services and read the rendered text.
 * Answers are held back by hand where their order matters: floors that arrive too late, and switch
 * requests that finish one after the other.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { equipmentControlService, lightingControlService } from '@/api/control/services';
import { equipmentService } from '@/api/equipment/services';
import { wholeList } from '@/framework/pagedList';
import { mount, popupsGone } from '../../../../tests/mount';
import { Page } from './AccessControlPage';
import { Page as LightControl } from './LightControlPage';

test('the floors of a building that was given up are not offered for another project', async () => {
  let arrive = (_: any) => {};
  const find = vi.spyOn(equipmentControlService, 'httpGet').mockResolvedValue(wholeList());
  // The index serves as ID, so 云栖中心 is project 1, which the last check looks for in the query.
  const projects = ['澜湾商务园', '云栖中心'].map((ProjectName, ID) => ({ ID, ProjectName }));
  vi.spyOn(equipmentService, 'getRoomProjectPagedList').mockResolvedValue(wholeList(projects));
  const buildings = wholeList([{ ID: 5, BuildingName: 'A座' }]);
  vi.spyOn(equipmentService, 'getRoomBuildingPagedList').mockResolvedValue(buildings);
  // The floors stay pending until arrive is called, which lets the project change in between.
  vi.spyOn(equipmentService, 'getRoomFloorPagedList').mockReturnValue(new Promise(done => (arrive = done)));

  const { host } = await mount(<Page />);
  const click = async (text: string) => {
    // Looks among menu titles and options alike and takes the first whose trimmed text matches; a
    // text that isn't there makes the click throw.
    const found = [...document.querySelectorAll<HTMLElement>('.adm-dropdown-item, .header-menu-item')];
    await act(async () => found.find(element => element.textContent.trim() === text)!.click());
    await popupsGone();
  };
  // The second 澜湾商务园 reopens the project menu, so that another project can be chosen after
  // building A座.
  for (const text of ['项目', '澜湾商务园', '楼宇', 'A座', '澜湾商务园', '云栖中心']) await click(text);
  await act(async () => arrive(wholeList([{ ID: 9, FloorName: '12层' }])));
  await click('楼层');
  expect(document.body.textContent).toContain('请先选择楼宇');
  expect(document.body.textContent).not.toContain('12层');
  expect(host.textContent).toContain('云栖中心');
  // The last query must carry the new project and have dropped building 5.
  const [, query] = find.mock.lastCall!;
  expect(query?.params).toMatchObject({ ProjectID: 1, BuildingID: undefined });
});

test('a loop that is being switched keeps its new state while another one has the list loaded anew', async () => {
  const Items = ['大堂主灯', '大堂灯带'].map((LoopName, index) => ({ ID: index + 1, LoopName, Status: 0 }));
  // Each load gets its own copy, so rows in the store don't change when Items is altered below.
  vi.spyOn(lightingControlService, 'httpGet').mockImplementation(async () =>
    wholeList(structuredClone(Items)),
  );
  // Resolvers are collected in the order of the taps: done[0] finishes the first loop and leaves
  // the second one pending.
  const done: (() => void)[] = [];
  vi.spyOn(lightingControlService, 'publish').mockImplementation(
    () => new Promise(resolve => done.push(() => resolve(true))),
  );
  const { host } = await mount(<LightControl />);
  const states = () => [...host.querySelectorAll('.row')].map(row => row.textContent);
  await expect.poll(() => states().length).toBe(2);
  for (const control of host.querySelectorAll<HTMLElement>('.adm-switch'))
    await act(async () => control.click());
  expect(states()).toEqual(['大堂主灯正在打开', '大堂灯带正在打开']);
  // From now on a load tells that the first loop is on, while the second is still 0 there although
  // its switch is under way.
  Items[0].Status = 1;
  await act(async () => done[0]());
  await expect.poll(() => states()[0]).toBe('大堂主灯已打开');
  expect(states()[1]).toBe('大堂灯带正在打开');
});

// The doors have no DoorStatus, which reads as closed, and no FloorName, so the place is the
// building alone.
test('doors of the same name are told apart by their buildings', async () => {
  const doors = ['A座', 'B座'].map((BuildingName, index) => ({
    ID: index + 1,
    Equipment: { EquipmentName: '大堂东门', BuildingName },
  }));
  vi.spyOn(equipmentControlService, 'httpGet').mockResolvedValue(wholeList(doors));
  vi.spyOn(equipmentService, 'getRoomProjectPagedList').mockResolvedValue(wholeList());
  const { host } = await mount(<Page />);
  const rows = () => [...host.querySelectorAll('.row')].map(row => row.textContent);
  await expect.poll(rows).toEqual(['大堂东门A座已关闭', '大堂东门B座已关闭']);
});
