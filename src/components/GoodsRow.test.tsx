/*
 * Mounts what modelAndUnit returns and checks its plain text: with a unit, with "-" as the model,
 * and without a unit.
 */
import { expect, test } from 'vitest';
import { mount } from '../../tests/mount';
import { modelAndUnit } from './GoodsRow';

test.each([
  [{ GoodsModel: 'DN20', GoodsUnit: '个' }, 'DN20（个）'],
  [{ GoodsModel: '-', GoodsUnit: '个' }, '无规格（个）'],
  [{ GoodsModel: 'DN20' }, 'DN20'],
])('goods say how they are counted, where that is known', async (goods, text) => {
  expect((await mount(modelAndUnit(goods))).host.textContent).toBe(text);
});
