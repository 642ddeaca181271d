/*
 * Checks that the client starts, and recovers, when its files come late, fail or are gone, and
 * when one page breaks. The tests hold back, abort or replace requests for assets through
 * page.route, which has to be set before the step that asks for them. A new app for each test
 * keeps those routes and the disturbed backend from reaching the next one. The init script also
 * takes two newer built-ins away before the client's code runs, so relying on them unprepared
 * would fail here.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, addSettings, openApp, signIn } from './app';
import { pending } from './pending';

let app: App;
beforeEach(async () => {
  app = await openApp();
  // Phones keep their web view for years.
  await app.page.addInitScript(() => {
    Reflect.deleteProperty(Object, 'hasOwn');
    Reflect.deleteProperty(Array.prototype, 'at');
  });
});
afterEach(() => app.close());

const failure = () => app.page.getByText('页面没有加载出来');

test('logo and name of the installation show before the client is there, where the login page has them', async () => {
  const { page } = app;
  const logo = "data:image/svg+xml,%3Csvg xmlns='http://www.w3.org/2000/svg'/%3E";
  await addSettings(page, { productName: '澜湾工作台', logo });
  // Until this is resolved the client's scripts and styles wait, so what shows in the meantime
  // comes without them.
  const client = pending<void>();
  await page.route('**/assets/index-*.{js,css}', async route => {
    await client.promise;
    await route.continue();
  });
  // Not awaited: the files it loads are held until client.resolve() below, and waiting here could
  // block the test before it gets there.
  void app.open('/login');
  const places = async () => {
    const parts = [page.locator('img').last(), page.getByRole('heading', { name: '澜湾工作台' })];
    return Promise.all(parts.map(async part => (await part.boundingBox())!.y));
  };
  const fitOf = () =>
    page
      .locator('img')
      .last()
      .evaluate(image => getComputedStyle(image).objectFit);
  await page.getByText('澜湾工作台').waitFor();
  expect(await page.locator('img').getAttribute('src')).toBe(logo);
  // Many a firm has a wide one.
  expect(await fitOf()).toBe('contain');
  // Has to be measured before the client is let go, as it is what the places after the start are
  // compared with.
  const before = await places();
  client.resolve();
  await app.button('登录').waitFor();
  expect(await page.locator('.first').count()).toBe(0);
  expect((await places()).map((y, index) => Math.round(y - before[index]))).toEqual([0, 0]);
  expect(await fitOf()).toBe('contain');
});

test('a page whose files do not arrive leaves a way back, and one tap brings it once they can', async () => {
  const { page } = app;
  const files = '**/assets/{my,shared}-*';
  const tab = page.locator('.tabbar-item', { hasText: '我的' });
  await page.route(files, route => route.abort());
  await app.open('/');
  await signIn(page);
  // A mark on window lasts as long as the document does. If the retry below reloaded the page, the
  // mark would be gone.
  await page.evaluate(() => Object.assign(window, { isSameRun: true }));
  await tab.click();
  await failure().waitFor();
  await page.getByLabel('返回').click();
  await page.getByText('你好，').waitFor();

  await tab.click();
  await failure().waitFor();
  // The files can be had from here on, so the tap on the button is what brings the page, without a
  // second tap on the tab.
  await page.unroute(files);
  await app.button('重新加载').click();
  await page.getByText('退出登录').waitFor();
  expect(await failure().count()).toBe(0);
  // What is being filled in below would not survive a new start.
  expect(await page.evaluate(() => 'isSameRun' in window)).toBe(true);
});

test.each([
  ['nothing', { status: 404 }],
  ['the start page', { contentType: 'text/html', body: '<!doctype html>' }],
])(
  'a page that went with an earlier release, with %s in its place, says that only a new start brings it',
  async (_, answer) => {
    const { page } = app;
    // Both answers stand for a missing file, but the second comes with status 200, so a look at
    // the status alone would take it for a success.
    await page.route('**/assets/my-*', route => route.fulfill(answer));
    await app.open('/');
    await signIn(page);
    await page.locator('.tabbar-item', { hasText: '我的' }).click();
    await page.getByText('应用已经更新').waitFor();
    await page.unroute('**/assets/my-*');
    await app.button('重新加载').click();
    await page.getByText('退出登录').waitFor();
  },
);

test('two taps on "back" close one page, also while its code loads', async () => {
  const { page } = app;
  // A handler that neither continues nor aborts leaves the request open, so the code of these
  // pages keeps loading throughout the test.
  await page.route('**/assets/stock-*', () => {});
  await app.open('/');
  await signIn(page);
  await app.open('/home/stock');
  await app.open('/home/stock/stockDetail/1');
  await expect.poll(app.layers).toBe(3);
  await app.top().getByLabel('返回').dblclick();
  await expect.poll(app.layers).toBe(2);
  // The poll is content as soon as it sees two layers. A second close that came late would show in
  // this half second and change the route.
  await page.waitForTimeout(500);
  expect(app.route()).toBe('#/home/stock');
});

test('a record that no page can show breaks no other page', async () => {
  const Items = [{ ID: 1, Title: { text: '年度维保合同' } }];
  await app.open('/');
  await signIn(app.page);
  // Title is an object where a list would expect text, so showing the record fails although the
  // request succeeds.
  app.backend.disturb('Favorites/Index/GetPaged', { status: 200, body: { Items, TotalItems: 1 } });
  await app.open('/my');
  await app.open('/my/favorites');
  await app.top().getByText('页面出错了').waitFor();
  await app.top().getByText('返回').click();
  await expect.poll(app.layers).toBe(1);
  await app.top().getByText('退出登录').waitFor();
});
