/*
 * Walks one person from the stock list to an item's goods-in and goods-out records, and from a
 * record to the document behind it. After the way back, a reload on the records must show a hint
 * and ask for no goods, so each round ends by opening the item anew.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { list, person } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const row = (phone: Phone, text: string) => list(phone).getByText(text).first();

test('goods are followed from the stock to the documents that moved them', async () => {
  const phone = await person(app, 'wuhaifeng');
  await phone.open('/home/stock');
  await row(phone, '护套线').click();
  for (const [records, count, document] of [
    ['入库记录', '10 米', 'RK'],
    ['出库记录', '2 米', 'CK'],
  ]) {
    await phone.button(records).click();
    await row(phone, count).click();
    await phone.top().getByText(document).waitFor();
    await phone.top().getByText(count).waitFor();
    await phone.back();
    await expect.poll(phone.layers).toBe(4);
    // The phone has cleared its memory: nobody knows any more whose records these are.
    const asked = app.backend.requests.length;
    await phone.page.reload();
    await phone.top().getByText('请从物品库存中打开').waitFor();
    // Only requests sent since the reload count; what the steps before it asked for doesn't
    // matter.
    const paths = app.backend.requests.slice(asked).map(({ path }) => path);
    expect(paths.filter(path => /GoodsDetail|OutWareHouse/.test(path))).toEqual([]);
    await phone.open('/home/stock');
    await row(phone, '护套线').click();
  }
});
