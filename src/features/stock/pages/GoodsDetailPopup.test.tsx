import { expect, test } from 'vitest';
import { ProcessItemType } from '@/api/workorder/records';
import { mount } from '../../../../tests/mount';
import { GoodsDetailPopup } from './GoodsDetailPopup';

test.each([
  [undefined, '¥ 0.00'],
  [59.7, '¥ 59.70'],
  ['59.7000', '¥ 59.70'],
])('goods that cost %s in all', async (TotalPrice, shown) => {
  const data = { GoodsName: '球阀', TotalPrice: TotalPrice as number };
  await mount(<GoodsDetailPopup show type={ProcessItemType.cgsp} data={data} close={() => {}} />);
  expect(document.body.textContent).toContain(shown);
});
