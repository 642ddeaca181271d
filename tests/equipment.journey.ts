/*
 * Narrows the ledger of equipment by building, project and system, then opens a lift and each kind
 * of its records. One test does it all in a single signed-in app, and the filters add up: every
 * choice works on what the earlier ones have left. On the way back, each page must be left before
 * the next link can be tapped.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page);
});
afterAll(() => app.close());

test('the ledger is narrowed step by step, and leads to an equipment, its records and their orders', async () => {
  const { page } = app;
  const rows = () => app.top().locator('.record').count();
  await app.open('/home/equipment');
  await expect.poll(rows).toBe(6);
  // A building can be chosen without its project.
  const choose = async (title: string, option: string) => {
    await page.locator('.adm-dropdown-nav').getByText(title, { exact: true }).click();
    await app.button(option).click();
  };
  await choose('所属楼宇', 'A座');
  await expect.poll(rows).toBe(2);
  await choose('所属项目', '澜湾商务园');
  // The title reads 所属楼宇 again instead of A座: choosing a project drops the building chosen before
  // it.
  await page.locator('.adm-dropdown-nav').getByText('所属楼宇', { exact: true }).waitFor();
  // The last request for buildings is the one that matters, as earlier ones were sent without a
  // project.
  const buildings = () => app.backend.received('GetRoomBuildingPagedList').at(-1)!.query;
  await expect.poll(() => buildings().get('ProjectID')).toMatch(/^\d+$/);
  await choose('系统父类', '垂直交通系统');
  await expect.poll(rows).toBe(2);

  await page.getByText('A座3号客梯').click();
  await page.getByText('额定载重(kg)').waitFor();
  await page.locator('.photos img').waitFor();
  expect(await page.getByText('摄像头参数').count()).toBe(0);
  for (const [link, line] of [
    ['维保记录', '维保周期'],
    ['报警记录', '报警设备'],
    ['巡检记录', '巡检周期'],
  ]) {
    await app.button(link).click();
    await app.top().getByText(line).first().waitFor();
    // Only the maintenance records are followed to their order, which opens with `hideBtn=1` and
    // has no foot with buttons.
    if (link === '维保记录') {
      await app.top().locator('.record').first().click();
      await expect.poll(app.route).toContain('hideBtn=1');
      await app.top().getByText('工单进度').waitFor();
      expect(await app.top().locator('.foot').count()).toBe(0);
      await page.goBack();
    }
    // Leaves the records. For 维保记录 it is the second step back, since the order lay above them.
    await page.goBack();
    await expect.poll(app.route).toMatch(/equipmentDetail\/\d+$/);
  }
});
