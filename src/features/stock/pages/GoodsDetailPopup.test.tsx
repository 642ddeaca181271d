/*
 * Mounts the popup for purchased goods and checks the total it shows: nothing gives 0.00, a stored
 * number or text is shown with two decimals, and otherwise 19.9 × 3 gives 59.70.
 */
import { expect, test } from 'vitest';
import { ProcessItemType } from '@/api/workorder/records';
import { mount } from '../../../../tests/mount';
import { GoodsDetailPopup } from './GoodsDetailPopup';

test.each([
  [{}, '¥ 0.00'],
  [{ TotalPrice: 59.7 }, '¥ 59.70'],
  [{ TotalPrice: '59.7000' }, '¥ 59.70'],
  [{ Price: 19.9, PurchaseNum: 3 }, '¥ 59.70'],
])('goods of %j cost %s in all', async (line, shown) => {
  const data = { GoodsName: '球阀', ...(line as object) };
  await mount(<GoodsDetailPopup show type={ProcessItemType.cgsp} data={data} close={() => {}} />);
  expect(document.body.textContent).toContain(shown);
});
