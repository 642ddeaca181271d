/*
 * Switches the page's filter to another project while the floors of the first project's building
 * are still on their way, then lets them arrive late. Spies stand in for the services, so the test
 * decides when the floors come, and the last list request shows which filter values are in force.
 */
import { act } from 'react';
import { expect, test, vi } from 'vitest';
import { equipmentControlService, equipmentService } from '@/api/control/services';
import { popupTime } from '@/components/Popup';
import { wholeList } from '@/framework/pagedList';
import { mount } from '../../../tests/mount';
import { Page } from './AccessControlPage';

test('the floors of a building that was given up are not offered for another project', async () => {
  let arrive = (_: any) => {};
  const find = vi.spyOn(equipmentControlService, 'httpGet').mockResolvedValue(wholeList());
  // The index becomes the ID, so 云栖中心 gets 1, the ProjectID expected at the end.
  const projects = ['澜湾商务园', '云栖中心'].map((ProjectName, ID) => ({ ID, ProjectName }));
  vi.spyOn(equipmentService, 'getRoomProjectPagedList').mockResolvedValue(wholeList(projects));
  const buildings = wholeList([{ ID: 5, BuildingName: 'A座' }]);
  vi.spyOn(equipmentService, 'getRoomBuildingPagedList').mockResolvedValue(buildings);
  // The executor runs at once, so `arrive` already settles this promise before the page mounts.
  vi.spyOn(equipmentService, 'getRoomFloorPagedList').mockReturnValue(new Promise(done => (arrive = done)));

  const { host } = await mount(<Page />);
  const click = (text: string) =>
    act(async () => {
      const found = [...document.querySelectorAll<HTMLElement>('.adm-dropdown-item, .header-menu-item')];
      found.find(element => element.textContent.trim() === text)!.click();
      // Waits a little longer than the popup takes, so that the next click meets a settled menu.
      await new Promise(resolve => setTimeout(resolve, popupTime + 20));
    });
  // A座 sets off the request for floors; the last two clicks change the project before it is
  // answered.
  for (const text of ['项目', '澜湾商务园', '楼宇', 'A座', '澜湾商务园', '云栖中心']) await click(text);
  await act(async () => arrive(wholeList([{ ID: 9, FloorName: '12层' }])));
  await click('楼层');
  expect(document.body.textContent).toContain('请先选择楼宇');
  expect(document.body.textContent).not.toContain('12层');
  expect(host.textContent).toContain('云栖中心');
  const [, query] = find.mock.lastCall!;
  expect(query?.params).toMatchObject({ ProjectID: 1, BuildingID: undefined });
});
