/*
 * Checks which home entries menuOf gives for a user's rights, role and duty flags, and that a kept
 * menu comes back only to its owner. The rights arrive as an argument, the rest through
 * localStorage and the global client object, which is why both storages are emptied and the same
 * user is set up before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest';

// menu.ts reads firmSettings.wyglc while it loads, so client must exist before the imports run;
// vi.hoisted puts this ahead of them.
vi.hoisted(() => Object.assign(globalThis, { client: { firmSettings: { wyglc: { ID: 11 } } } }));

import { config } from '@/framework/config';
import { HomeMenu, homeMenu, type KeptMenu, keepMenu, type MenuRights, menuOf, readKeptMenu } from './menu';

const all: MenuRights = {
  authority: { Equipment: true, SecurityVideo: true, RemoteControl: true, LightingControl: true },
  hasStock: true,
  isInAddressbook: true,
};

beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  localStorage.setItem('userName', '陈志远');
  Object.assign(globalThis, { client: { attendanceRepairUsers: ['陈志远'] } });
});

const titles = (rights: MenuRights) => menuOf(rights).map(value => homeMenu[value].title);

test('the menu follows the rights', () => {
  expect(titles(all)).toEqual(homeMenu.map(({ title }) => title));
  config.client.attendanceRepairUsers = ['沈嘉宁'];
  expect(titles({ authority: {} })).toEqual([
    '流程审批',
    '物品领用',
    '物业报修',
    '事件上报',
    '排班管理',
    '知识库',
    '访客邀约',
    '采购申请',
    '退货申请',
  ]);
});

test('an office that is set by its ID alone has the usual name', () => {
  expect(decodeURIComponent(homeMenu[HomeMenu.txl].link)).toBe('oaContact/11/物业管理处');
});

test.each([
  [{ roleCodes: 'x,qichtz' }, ['流程审批', '物业报修', '事件上报', '访客邀约']],
  [{ IsBaoan: '1' }, ['物业报修', '事件上报', '考勤补卡']],
  [{ IsBaoan: '1', userName: '马东升' }, ['物业报修', '事件上报']],
  [{ IsBaojie: '1' }, ['物业报修', '事件上报']],
  [{ IsDurim: '1' }, ['物业报修', '事件上报', '设备管理', '知识库']],
  [{ IsGaopz: '1' }, ['物业报修', '事件上报', '设备管理', '知识库']],
])('%j leaves %j', (facts, left) => {
  // A row may replace the userName from beforeEach: 马东升 is not in attendanceRepairUsers, so kqbk
  // drops out of the IsBaoan list and two entries are left.
  for (const [name, fact] of Object.entries(facts)) localStorage.setItem(name, fact!);
  expect(titles(all)).toEqual(left);
});

test('a kept menu serves only the user whose it is', () => {
  const menu: KeptMenu = { menus: [HomeMenu.wybx], showMoreMenu: true };
  localStorage.setItem('userID', '1001');
  expect(readKeptMenu()).toBeUndefined();
  keepMenu(menu);
  expect(readKeptMenu()).toEqual(menu);
  localStorage.setItem('userID', '1002');
  expect(readKeptMenu()).toBeUndefined();
});
