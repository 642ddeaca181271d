import { expect, test } from 'vitest';
import type { FormControl } from '@/api/flowstate/records';
import { mount } from '../../../../tests/mount';
import { Visitors } from './BusinessLists';

test.each([
  ['a list', JSON.stringify([{ Name: '柳青山', Company: '青柚文化' }]), '访客信息L柳青山｜青柚文化'],
  ['an ID', '31', '访客信息'],
  ['a name', '柳青山', '访客信息'],
])('visitors are shown as far as %s names them', async (_, HidValue, text) => {
  const controls = [{ ControlCode: 'TQWorkOrder_Subject', HidValue } as FormControl];
  const { host } = await mount(<Visitors controls={controls} open={() => {}} />);
  expect(host.textContent).toBe(text);
});
