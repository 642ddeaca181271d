import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());

test('a feature whose code does not arrive leaves a way back, and opens at the next try', async () => {
  const { page } = app;
  const tab = page.locator('.tabbar-item', { hasText: '我的' });
  const failure = page.getByText('页面没有加载出来');
  const code = '**/assets/myRoutes-*.js';
  await page.route(code, route => route.abort());
  await app.open('/');
  await signIn(page);
  await tab.click();
  await failure.waitFor();
  await page.getByLabel('返回').click();
  await page.getByText('你好，').waitFor();

  await tab.click();
  await failure.waitFor();
  await page.unroute(code);
  await page.getByText('重新加载').click();
  await page.getByText('退出登录').waitFor();
  expect(await failure.count()).toBe(0);
});
