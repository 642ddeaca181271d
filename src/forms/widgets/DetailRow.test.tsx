/*
 * Checks that the line under a repair's items appears when HidValue holds a cost text and stays
 * away when it holds only digits and commas.
 */
import { expect, test } from 'vitest';
import { mount } from '../../../tests/mount';
import type { ControlProps } from '../view/controls/ControlProps';
import DetailRow from './DetailRow';

test.each([
  ['what they cost', '合计费用：59.7 元', '维修项目灯管合计费用：59.7 元'],
  ['no IDs', '2582210758574166,7', '维修项目灯管'],
])('the items of a repair are shown with %s', async (_, HidValue, text) => {
  const props = { control: { Value: '灯管', HidValue }, row: { title: '维修项目' } };
  const { host } = await mount(<DetailRow {...(props as ControlProps)} />);
  expect(host.textContent).toBe(text);
});
