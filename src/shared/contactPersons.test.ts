/*
 * Checks how persons are sorted into letter groups and which dialog an attempt to call opens. The
 * dialogs are read back from a mocked `showAlert`, so nothing has to be tapped.
 */
import { expect, test, vi } from 'vitest';
import type { PersonalContact } from '@/api/contactPersons/records';
import { showAlert } from '@/components/dialogs';
import { dialContact, dialUnsharedContact, groupContactsByInitial } from './contactPersons';

vi.mock('@/components/dialogs', () => ({ showAlert: vi.fn() }));

test('contact persons stand under the letter of their name', () => {
  const people = ['张伟', 'ada', '7号联系人', '', '赵敏'].map((ContactName, ID) => ({ ID, ContactName }));
  const groups = groupContactsByInitial([
    ...people,
    { ID: 9, FullName: '陈晨', ContactName: '张伟' },
  ] as PersonalContact[]);
  // Places 0 to 25 stand for A to Z; 26 takes the rest, here a digit and an empty name. ID 9 lands
  // at 2 because `FullName` 陈晨 goes before `ContactName` 张伟.
  const found = groups.flatMap((group, place) => group.map(({ ID, Avatar }) => [place, ID, Avatar]));
  expect(groups).toHaveLength(27);
  expect(found).toEqual([
    [0, 1, 'A'],
    [2, 9, 'C'],
    [25, 0, 'Z'],
    [25, 4, 'Z'],
    [26, 2, '7'],
    [26, 3, ''],
  ]);
});

test.each([
  [() => dialContact('13800138000'), '您确定要拨打13800138000？', '确认'],
  [() => dialContact(), '该联系人暂无手机号', '取消'],
  [
    () => dialUnsharedContact('顾晨', '13800138057'),
    '该用户为非共享用户，无法直接联系，系统将拨打负责人 顾晨 13800138057，您确认是否拨打？',
    '确认',
  ],
  [() => dialUnsharedContact('顾晨'), '该用户为非共享用户，无法直接联系，请联系负责人 顾晨 ', '取消'],
])('whoever may not call a contact person is led to the colleague who may', (dial, text, last) => {
  dial();
  // The mock is shared by the cases, so the latest call is read.
  const [, shown, buttons = []] = vi.mocked(showAlert).mock.lastCall!;
  expect([shown, buttons.slice(-1)[0].text]).toEqual([text, last]);
});
