import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, addSettings, openApp, signIn } from './app';
import { pending } from './pending';

let app: App;
beforeAll(async () => {
  app = await openApp();
  // Phones keep their web view for years.
  await app.page.addInitScript(() => {
    Reflect.deleteProperty(Object, 'hasOwn');
    Reflect.deleteProperty(Array.prototype, 'at');
  });
});
afterAll(() => app.close());

test('logo and name of the installation show before the client is there, where the login page has them', async () => {
  const { page, newPhone } = app;
  const logo = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg'/%3E";
  const first = await newPhone();
  await addSettings(first.page, { productName: '澜湾工作台', logo });
  const client = pending<void>();
  await first.page.route('**/assets/index-*.{js,css}', async route => {
    await client.promise;
    await route.continue();
  });
  void first.open('/login');
  const places = async () => {
    const parts = [first.page.locator('img').last(), first.page.getByRole('heading', { name: '澜湾工作台' })];
    return Promise.all(parts.map(async part => (await part.boundingBox())!.y));
  };
  await first.page.getByText('澜湾工作台').waitFor();
  expect(await first.page.locator('img').getAttribute('src')).toBe(logo);
  const before = await places();
  client.resolve();
  await first.button('登录').waitFor();
  expect(await first.page.locator('.first').count()).toBe(0);
  expect((await places()).map((y, index) => Math.round(y - before[index]))).toEqual([0, 0]);
  await first.page.close();
  await page.bringToFront();
});

test('a feature whose code does not arrive leaves a way back, and opens at the next try', async () => {
  const { page } = app;
  const tab = page.locator('.tabbar-item', { hasText: '我的' });
  const failure = page.getByText('页面没有加载出来');
  const code = '**/assets/*.js';
  await app.open('/');
  await signIn(page);
  await page.route(code, route => route.abort());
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

test('two taps on "back" close one page, also while its code loads', async () => {
  const { page } = app;
  await page.route('**/assets/NewFeaturePage-*.js', () => {});
  await app.open('/my/about');
  await app.open('/my/about/version');
  await expect.poll(app.layers).toBe(3);
  await app.top().getByLabel('返回').dblclick();
  await expect.poll(app.layers).toBe(2);
  await page.waitForTimeout(500);
  expect(app.route()).toBe('#/my/about');
});

test('a record that no page can show breaks no other page', async () => {
  const Items = [{ ID: 1, Title: { text: '年度维保合同' } }];
  app.backend.disturb('Favorites/Index/GetPaged', { status: 200, body: { Items, TotalItems: 1 } });
  await app.open('/my');
  await app.open('/my/favorites');
  await app.top().getByText('页面出错了').waitFor();
  await app.top().getByText('返回').click();
  await expect.poll(app.layers).toBe(1);
  await app.top().getByText('退出登录').waitFor();
});
