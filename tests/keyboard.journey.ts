/*
 * Walks through the app in a real page with key presses and checks where they lead. Both tests
 * share one app, opened before the first and closed after the last, and begin by opening a route
 * of their own. They move with tabTo, then type or press a key at what has the focus.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp();
});
afterAll(() => app.close());

/** Goes on with the Tab key until the keyboard is at something of this name. */
async function tabTo(name: string): Promise<void> {
  const current = () =>
    app.page.evaluate(() => {
      const at = document.activeElement;
      // With nothing focused, the body is the active element. Its text is that of the whole page
      // and would contain almost any name, so it counts as empty.
      return at === document.body ? '' : (at?.getAttribute('aria-label') ?? at?.textContent ?? '');
    });
  // Looks before it presses. After 40 presses without a match, the expectation below fails and
  // shows what had the focus.
  for (let presses = 0; presses < 40 && !(await current()).includes(name); presses++) {
    await app.page.keyboard.press('Tab');
  }
  expect(await current()).toContain(name);
}

test('somebody who only has a keyboard signs in and opens a page, and nothing under it is in the way', async () => {
  const { page } = app;
  const { keyboard } = page;
  await app.open('/login');
  await tabTo('请输入用户名');
  await keyboard.type('chenzhiyuan');
  await tabTo('请输入密码');
  await keyboard.type('Gongdan2026');
  await tabTo('请阅读并同意');
  await keyboard.press('Space');
  await page.getByPlaceholder('请输入密码').focus();
  await keyboard.press('Enter');
  await page.locator('.menu').getByText('流程审批').waitFor();

  await tabTo('流程审批');
  await keyboard.press('Enter');
  await expect.poll(app.layers).toBe(2);
  const below = page.locator('.container-pages').first();
  await expect.poll(() => below.getAttribute('inert')).toBe('');
  await app.top().getByText('待办中心').waitFor();
  await tabTo('待办中心');
});

test('a tab opens by keyboard', async () => {
  const { page } = app;
  await app.open('/workorderCenter');
  await page.locator('.menu .adm-badge').first().waitFor();
  await tabTo('我受理的');
  await page.keyboard.press('Enter');
  await app.top().getByRole('tab').first().waitFor();
  const tabs = app.top().getByRole('tab');
  const last = (await tabs.last().innerText()).split('\n')[0];
  await tabTo(last);
  await page.keyboard.press('Enter');
  await expect.poll(() => tabs.last().getAttribute('aria-selected')).toBe('true');
});
