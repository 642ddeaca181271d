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
