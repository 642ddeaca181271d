/*
 * Plays somebody who works through approvals and dispatch orders, and checks that lists, counts
 * and buttons keep up with what the backend knows. Pages lie on top of each other, so most lookups
 * go to the uppermost one, and the number of layers tells when a page has opened or closed.
 * Answers are delayed or made to fail on purpose, to tell what the app does at once from what it
 * does after loading. Each test gets its own app and signs in anew, because decisions change the
 * backend's data.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ProcessItemType } from '../src/api/workorder/records';
import { type App, addSettings, openApp, signIn } from './app';

let app: App;
let page: Page;
beforeEach(async () => {
  app = await openApp();
  page = app.page;
  await app.open('/login');
  await signIn(page);
});
afterEach(() => app.close());

const rows = () => app.top().locator('.record');
const row = (text: string) => rows().filter({ hasText: text });
const segment = (text: string) => app.top().locator('.adm-segmented-item', { hasText: text });
const places = () => page.locator('.card .menu').last();
const body = () => app.top().locator('.body').first();

async function openCenter(): Promise<void> {
  await page.getByText('流程审批').click();
  await page.getByText('即将超时', { exact: true }).waitFor();
}

/** As if a colleague had decided on the document. */
function finish(type: ProcessItemType): void {
  // Without an auditor the document no longer waits for the first of the people. The page isn't
  // told, so it can only find out by asking again. The call fails if he has no document of that
  // type.
  const { documents, people } = app.backend.data;
  const document = documents.find(({ type: kind, auditor }) => kind === type && auditor === people[0].ID)!;
  document.auditor = undefined;
}

test('the to-do list keeps its place, and what was handled is gone from rows and counts', async () => {
  await openCenter();
  await page.getByText('待办中心').click();
  await app.top().getByText('待办 (30)').waitFor();
  await expect.poll(() => rows().count()).toBe(15);
  // The list loads 15 rows at a time, and reaching its end brings the other 15.
  await body().evaluate(element => element.scrollTo(0, element.scrollHeight));
  await expect.poll(() => rows().count()).toBe(30);

  const inventory = row('库存盘点');
  await inventory.scrollIntoViewIfNeeded();
  const place = await body().evaluate(element => element.scrollTop);
  expect(place).toBeGreaterThan(500);
  await inventory.click();
  await expect.poll(app.layers).toBe(4);
  finish(ProcessItemType.kcpd);
  await app.back();
  await expect.poll(app.layers).toBe(3);
  await expect.poll(() => inventory.count()).toBe(0);
  // With one document gone, the later ones move up across the border between the loaded parts. 29
  // different texts among 29 rows show that none was doubled or lost by that.
  const titles = await app.top().locator('.record').allTextContents();
  expect([titles.length, new Set(titles).size]).toEqual([29, 29]);
  // Some tolerance is needed, as the list is now a row shorter.
  expect(Math.abs((await body().evaluate(element => element.scrollTop)) - place)).toBeLessThan(100);
  await app.top().getByText('待办 (29)').waitFor();

  // Its row doesn't wait for the new list.
  await row('停车券审批').click();
  // The new list takes 4 seconds, but the row gets only 1 to disappear, so its disappearance can't
  // come from that list.
  app.backend.disturb('GetProcessList', { delay: 4000, times: 1 });
  await app.top().getByRole('button', { name: '通过' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect.poll(app.layers).toBe(3);
  await expect.poll(() => row('停车券审批').count(), { timeout: 1000 }).toBe(0);

  // A decision that is still on its way when its page is left shows once it has arrived, as do the counts.
  await row('人脸变更').click();
  await app.top().getByRole('button', { name: '通过' }).click();
  app.backend.disturb('PUT Q7415AuthCenter', { delay: 5000 });
  await page.getByRole('button', { name: '确定' }).click();
  // The request must have been sent before the page is left; otherwise the test would show nothing
  // about a decision that is on its way.
  await expect.poll(() => app.backend.received('PUT Q7415AuthCenter').length).toBe(1);
  await page.goBack();
  await expect.poll(app.layers).toBe(3);
  await expect.poll(() => row('人脸变更').count()).toBe(0);
  await app.back();
  await expect.poll(app.layers).toBe(2);
  // Of the 30 at the start, 库存盘点, 停车券审批 and 人脸变更 are done.
  await expect.poll(() => places().innerText()).toContain('27');
});

test('what was decided leaves 即将超时 before the new rows are there', async () => {
  await openCenter();
  await row('库存盘点').click();
  app.backend.disturb('GetProcessList', { delay: 4000 });
  await app.top().getByRole('button', { name: '通过' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect.poll(app.layers).toBe(2);
  await expect.poll(() => row('库存盘点').count(), { timeout: 1000 }).toBe(0);
  // The delayed list can't be there yet, so these nine are the old rows without the one that was
  // decided.
  expect(await rows().count()).toBe(9);
});

test('a tab or type shows its own rows only, and asks for them and their counts', async () => {
  const { backend } = app;
  await openCenter();
  await page.getByText('待办中心').click();
  await row('待派单').first().waitFor();
  // The delay leaves time to see that the rows of the former tab are gone before the failure is
  // reported.
  backend.disturb('GetProcessList', { status: 500, delay: 800 });
  await segment('已退').click();
  await expect.poll(() => rows().count()).toBe(0);
  await app.top().getByText('列表没有加载出来').waitFor();
  await app.top().getByText('重新加载').click();
  await expect.poll(() => rows().count()).toBe(2);

  const choose = async (...buttons: string[]) => {
    await app.top().getByLabel('筛选').click();
    for (const name of buttons) await app.top().getByRole('button', { name, exact: true }).click();
    await app.top().getByRole('dialog').waitFor({ state: 'detached' });
  };
  // Takes the newest request for the rows and the newest for the counts. A parameter that was not
  // sent gives null, which is what resetting the type must lead to.
  const typeAsked = () =>
    ['GetProcessList', 'GetProcessCountList'].map(name =>
      backend.received(name).at(-1)!.query.get('OrderTypeID'),
    );
  await segment('待办').click();
  await choose('借用申请', '确定');
  await expect.poll(() => rows().allInnerTexts()).toEqual([expect.stringContaining('应急灯借用')]);
  await app.top().getByText('待办 (1)').waitFor();
  expect(typeAsked()).toEqual(['20', '20']);
  await choose('重置', '确定');
  await expect.poll(() => rows().count()).toBe(15);
  expect(typeAsked()).toEqual([null, null]);
});

test('the ring never counts other days than those that are chosen', async () => {
  const { backend } = app;
  const ring = app.top().locator('.status-ring');
  // The second text in the ring is the total. While it shows no number this gives NaN, which fails
  // the comparison with 0, so polling goes on until a count is there.
  const total = async () => Number((await ring.locator('text').allTextContents())[1]);
  await openCenter();
  // Right after midnight nothing is of today yet.
  await expect.poll(total).toBeGreaterThanOrEqual(0);
  const today = await total();
  // Holds back the counts of 本周, so that those of 本月 overtake them. The wait of 1200 ms further
  // down outlasts this delay, and the late answer must not change the total.
  backend.disturb('GetProcessCountList', { delay: 1000 });
  await segment('本周').click();
  expect(await total()).toBeNaN();
  await segment('本月').click();
  await expect.poll(total).toBeGreaterThan(today);
  const month = await total();
  await page.waitForTimeout(1200);
  expect(await total()).toBe(month);

  backend.disturb('GetProcessCountList', { status: 500 });
  await segment('今日').click();
  await page.getByText('再试一次').click();
  await expect.poll(total).toBe(today);
});

test('the dispatch list counts its orders, by type', async () => {
  const { backend } = app;
  const title = () => app.top().locator('h1').innerText();
  const asked = () => backend.received('WorkOrder/Index/GetPaged').at(-1)!.query;
  await openCenter();
  await expect.poll(() => places().innerText()).toContain('5');
  await page.getByText('工单派单').click();
  await expect.poll(title).toBe('待派工单（5）');
  // Without a chosen type the single ID is absent, and six IDs are sent joined by commas.
  expect([asked().get('CatalogueID'), asked().get('CatalogueIDs')?.split(',').length]).toEqual([null, 6]);

  const choose = async (name: string) => {
    await app.top().locator('.header-menu-button').click();
    await app.top().getByRole('dialog').getByText(name).click();
    await app.top().getByRole('dialog').waitFor({ state: 'detached' });
  };
  await choose('报警工单');
  await expect.poll(title).toBe('待派工单（1）');
  await expect.poll(() => rows().count()).toBe(1);
  // Choosing the type that is already chosen must not ask again.
  const before = backend.received('WorkOrder/Index/GetPaged').length;
  await choose('报警工单');
  expect(backend.received('WorkOrder/Index/GetPaged').length).toBe(before);
  await choose('巡更工单');
  await expect.poll(title).toBe('待派工单（0）');
  await app.top().getByText('暂无数据').waitFor();
});

test('whoever may only look gets no buttons, on whatever way', async () => {
  await addSettings(page, { disableProcessUsers: ['陈志远'] });
  await page.reload();
  await openCenter();
  await page.getByText('待办中心').click();
  await row('人脸变更').click();
  // Waits for the content first, since a page that is still empty has no buttons either.
  const hasNoButtons = async () => {
    await app.top().getByText('更换人脸照片').waitFor();
    expect(await app.top().getByText('通过', { exact: true }).count()).toBe(0);
  };
  await hasNoButtons();
  // Drops the "#", as open() takes a bare path. Without "/processWait" it leads to the same
  // document past the to-do list, which is the second way to it.
  const route = app.route().slice(1);
  await app.back();
  await expect.poll(app.layers).toBe(3);
  await app.back();
  await expect.poll(app.layers).toBe(2);
  await app.open(route.replace('/processWait', ''));
  await expect.poll(app.layers).toBe(3);
  await hasNoButtons();
});

test('under the title bar of another app people still get to what they have sent, decided and read', async () => {
  await addSettings(page, { showheader: false });
  for (const [place, list] of [
    ['/home/purchase', '申请记录'],
    ['/home/processCenter/processWait', '已办'],
    ['/news', '已读'],
  ]) {
    // The reload makes the page start with the changed setting.
    await app.open(place);
    await page.reload();
    await segment(list).click();
    // Waits for the marked tab, as the click alone doesn't show that the list was switched.
    await app.top().locator(`.adm-segmented-item-selected:has-text("${list}")`).waitFor();
  }
});
