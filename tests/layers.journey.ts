/*
 * Opens detail pages above one another, by address and by click, and checks which of them remain
 * on the way back. The tests share one app with its gallery, so each sets out from a route of its
 * own. They read the stack through the headings of the pages, lowest first, and through the route.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

const titles = () => app.page.locator('.container-page h2').allTextContents();

test('each detail page keeps the record that it was opened for', async () => {
  const { page } = app;
  await app.open('/layers/order/1');
  // The first order is still loading when the second is opened above it, and answers last.
  await page.locator('.container-page').waitFor();
  await app.open('/layers/order/1/order/5');
  await expect.poll(titles).toEqual(['工单 1', '工单 5']);
  await page.getByText('打开工单 6').click();
  await expect.poll(titles).toEqual(['工单 1', '工单 5', '工单 6']);
  await expect.poll(() => page.locator('.soft').allTextContents()).toEqual(['', '', '来自工单 5']);
  await page.getByLabel('返回').last().click();
  await expect.poll(titles).toEqual(['工单 1', '工单 5']);
});

test('a page that has sent its record leads on to the next one, and is closed on the way back', async () => {
  const { page } = app;
  await app.open('/layers/order/4');
  await page.getByText('打开工单 5').click();
  await app.top().getByText('登记', { exact: true }).click();
  await expect.poll(titles).toEqual(['工单 4', '工单 5', '工单 6']);
  await app.back();
  // One step back from order 6 ends at order 4, because order 5 had sent its record.
  await expect.poll(titles).toEqual(['工单 4']);
  expect(app.route()).toBe('#/layers/order/4');
});

test('the way back over several pages ends at the page below them, also where they were opened by their address', async () => {
  const below = '#/layers/order/4';
  await app.open('/layers/order/4');
  for (const next of ['打开工单 5', '打开工单 6']) await app.top().getByText(next).click();
  await app.top().getByText('返回两页').click();
  await expect.poll(app.route).toBe(below);

  // Here no click has led to the upper pages; the address alone names them.
  const cold = await app.newPhone();
  await cold.open('/layers/order/4/order/5');
  await cold.top().getByText('返回两页').click();
  await expect.poll(cold.route).toBe('#/layers');
  await cold.open('/layers/order/4/order/5/order/6');
  await cold.page.reload();
  await cold.top().getByText('打开工单 7').click();
  // Orders 4, 5, 6 and 7 lie above one another now, so two pages back leaves 4 and 5.
  await cold.top().getByText('返回两页').click();
  await expect.poll(cold.route).toBe(`${below}/order/5`);
});
