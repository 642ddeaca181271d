/*
 * Drives lists that load page by page while somebody scrolls, in one app that all the tests share.
 * A test waits for a number of rows, scrolls or taps, and waits for the next number; the list at
 * /lists grows by 15 rows at a time. What a test changes outlives it, so the network is switched
 * on again and the viewport gets its size back before the next one begins.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';
import { moveFingers } from './fingers';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

/**
 * Runs in the browser, where the height of the list is known at that moment; the target goes along
 * as an argument, since the page can't see the variables of a test. Scrolling to the full height
 * simply ends at the bottom.
 */
const scroll = (to: number | 'end') =>
  app.page
    .locator('.body')
    .first()
    .evaluate((body, top) => body.scrollTo(0, top === 'end' ? body.scrollHeight : top), to);

test('a list goes on after a broken network, and keeps its place when an item was handled', async () => {
  const { page } = app;
  const rows = page.locator('.record');
  const network = page.getByRole('switch');
  await app.open('/lists');
  await rows.first().waitFor();
  await network.click();
  await scroll('end');
  await page.getByText('再试一次').waitFor();
  expect(await rows.count()).toBe(15);
  await network.click();
  await page.getByText('再试一次').click();
  await expect.poll(() => rows.count()).toBe(30);
  await scroll('end');
  await expect.poll(() => rows.count()).toBe(45);

  const item = page.getByText('物品 33', { exact: true });
  await item.click();
  const handle = page.getByRole('button', { name: '处理', exact: true });
  await expect.poll(() => handle.isEnabled()).toBe(true);
  await handle.click();
  await page.getByText('处理成功').waitFor();
  await handle.waitFor({ state: 'detached' });
  await expect.poll(() => item.count()).toBe(0);
  // Still 45 with the handled row gone, so one more has moved up from behind. The names below show
  // that none came in twice.
  await expect.poll(() => rows.count()).toBe(45);
  expect(await page.getByText('物品 34', { exact: true }).isVisible()).toBe(true);
  const names = await page.locator('.record strong').allTextContents();
  expect(new Set(names).size).toBe(names.length);
});

test('a refresh that failed takes no rows away', async () => {
  const { page } = app;
  const rows = page.locator('.record');
  await app.open('/lists');
  await page.reload();
  for (const count of [15, 30, 45]) {
    await expect.poll(() => rows.count()).toBe(count);
    await scroll('end');
  }
  await expect.poll(() => rows.count()).toBe(60);
  await scroll(0);
  await page.getByRole('switch').click();
  // The wait starts before the fingers move and is awaited after them, so that a message which
  // shows only briefly isn't missed.
  const verdict = page.getByText('刷新失败').waitFor();
  await moveFingers(page, { from: [200, 300], to: [200, 600] });
  await verdict;
  await page.getByRole('switch').click();

  await page.getByText('物品 25', { exact: true }).click();
  const handle = page.getByRole('button', { name: '处理', exact: true });
  await expect.poll(() => handle.isEnabled()).toBe(true);
  await handle.click();
  await expect.poll(() => page.getByText('物品 25', { exact: true }).count()).toBe(0);
  await expect.poll(() => rows.count()).toBe(60);
});

test('a list goes on until it fills the screen', async () => {
  const { page, backend } = app;
  const { tenants } = backend.data;
  // The ID follows the growing length, so the copies differ: the one added as the 31st gets 9030.
  while (tenants.length < 40) tenants.push({ ...tenants[0], ID: 9000 + tenants.length });
  await page.setViewportSize({ width: 448, height: 998 });
  await app.open('/pages/add');
  await page.locator('.adm-list-item').filter({ hasText: '使用单位' }).click();
  // Nobody scrolls here: in the taller viewport the list has to fetch by itself until 30 rows are
  // there, out of at least 40.
  await expect.poll(() => page.locator('.choice').count()).toBe(30);
  await page.setViewportSize({ width: 390, height: 844 });
});

test('a list asks no further by itself', async () => {
  const { page, backend } = app;
  const requests = () => backend.received('GET Gallery/Goods/GetPaged').length;
  await app.open('/pages/names');
  await page.getByText(backend.data.goods[23].GoodsName).scrollIntoViewIfNeeded();
  await page.waitForTimeout(500);
  // What the scrolling set off has had half a second to go out; from here the count has to stand
  // still.
  const sent = requests();
  await page.waitForTimeout(1000);
  expect(requests()).toBe(sent);
});

test('a page that could not be loaded offers to try again', async () => {
  const { page } = app;
  await app.open('/lists');
  await page.locator('.record').first().waitFor();
  await page.getByRole('switch').click();
  await page.locator('.record').first().click();
  await page.getByText('页面没有加载出来').waitFor();
  expect(await page.getByRole('button', { name: '处理', exact: true }).count()).toBe(0);
  // Clicks inside the page, because Playwright's own click waits until its target is visible and
  // nothing covers it.
  await page.evaluate(() => document.querySelector<HTMLElement>('[role=switch]')?.click());
  await page.getByText('重新加载').click();
  await page.locator('h2', { hasText: '物品 1' }).waitFor();
});

test('a search waits for a pause in typing, and finds from the first page', async () => {
  const { page } = app;
  await app.open('/lists');
  await page.getByPlaceholder('搜索物品').pressSequentially('物品 499', { delay: 30 });
  await expect.poll(() => page.locator('.record strong').first().textContent()).toBe('物品 499');
  await page.getByText('没有更多内容了').waitFor();
  // The text is in 499 itself and in 4990 to 4999, which makes 1 + 10 = 11, less than a page of
  // 15.
  expect(await page.locator('.record').count()).toBe(11);

  // Letters that are still to become characters find nothing: nobody is to see an empty list meanwhile.
  const box = page.getByPlaceholder('搜索物品');
  await box.fill('');
  await expect.poll(() => page.locator('.record').count()).toBe(15);
  const keyboard = await page.context().newCDPSession(page);
  await box.focus();
  // The DevTools protocol can leave a text uncommitted, as an input method does while somebody
  // composes. The insertText below puts the finished characters in its place.
  await keyboard.send('Input.imeSetComposition', { text: 'wu pin', selectionStart: 6, selectionEnd: 6 });
  await page.waitForTimeout(800);
  expect(await page.locator('.record').count()).toBe(15);
  await keyboard.send('Input.insertText', { text: '物品 4999' });
  await expect.poll(() => page.locator('.record').count()).toBe(1);

  // Numbers and Latin words are composed on many phones, too, and their end is told when the box is left.
  await box.fill('');
  await expect.poll(() => page.locator('.record').count()).toBe(15);
  await keyboard.send('Input.imeSetComposition', { text: '4998', selectionStart: 4, selectionEnd: 4 });
  // Nothing commits these digits, so the row is found only if they are searched while they are
  // still being composed.
  await expect.poll(() => page.locator('.record').count(), { timeout: 5000 }).toBe(1);
});
