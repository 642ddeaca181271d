/*
 * Checks the work order centre: that its counters, menu and filters lead to lists that show and
 * ask for the same thing, and that an order which can't be loaded says so. Each test gets an app
 * of its own, signed in and opened at the centre. The helpers at the top read the screen, or the
 * query of the newest request that the backend has received. Most steps wait for the screen or the
 * query to change, since reading too early would find the state before.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';
import { list } from './hands';

let app: App;
let page: Page;
beforeEach(async () => {
  app = await openApp();
  page = app.page;
  await app.open('/login');
  await signIn(page);
  await app.open('/workorderCenter');
});
afterEach(() => app.close());

/**
 * These are functions because the top layer changes with every page that opens: each call has to
 * look at the one that is on top by then.
 */
const rows = () => app.top().locator('.record');
const tab = (text: string) => app.top().locator('.adm-tabs-tab', { hasText: text });
const openTab = () => app.top().locator('.adm-tabs-tab-active');
const counter = (text: string) => page.locator('.counts a', { hasText: text });
/**
 * Throws if no such request has come in yet, so wait for its effect on the page first, or poll.
 */
const asked = (name: string) => app.backend.received(name).at(-1)!.query;
/** What the newest list was asked for. Counts ask for no page. */
const listAsked = () =>
  app.backend.received('WorkOrder/Index/GetPaged').findLast(({ query }) => query.has('PageIndex'))!.query;

test('a counter leads to the orders that it has counted', async () => {
  await counter('待派单').waitFor();
  const count = await counter('待派单').locator('strong').innerText();
  await counter('待派单').click();
  // The text of a tab is its name with its badge right behind it, so the name and the number of
  // the counter are checked in one go.
  await expect.poll(() => openTab().innerText()).toBe(`待派单${count}`);
  // Holds only as long as all the counted orders fit on the first page, which has 15.
  await expect.poll(() => rows().count()).toBe(Number(count));

  // The month of the counter can't be seen here, so it gives way to the days that are chosen.
  expect(listAsked().get('Month')).not.toBeNull();
  await app.top().getByLabel('筛选').click();
  await app.button('开始日期').click();
  // The sheet for the date lies over the one for the filters, and both have a 确定. Each is found by
  // its name, and has to be gone before the next is tapped.
  for (const name of ['开始时间', '筛选']) {
    const sheet = app.top().getByRole('dialog', { name, exact: true });
    await sheet.getByRole('button', { name: '确定' }).click();
    await sheet.waitFor({ state: 'detached' });
  }
  // Waits for the list with the chosen days. Until then the newest request is still the one with
  // the month, and the next line would fail. A parameter that wasn't sent reads as null.
  await expect.poll(() => listAsked().get('InputTimeStart')).not.toBeNull();
  expect([listAsked().get('Year'), listAsked().get('Month')]).toEqual([null, null]);

  // Another visit begins without what the counter stood for.
  await app.back();
  await page.locator('.menu').getByText('全部工单').click();
  await expect.poll(() => openTab().innerText()).toContain('全部');
  // Neither the status nor the month of the counter may cling to the list that is opened from the
  // menu.
  expect([listAsked().get('DisplayStatus'), listAsked().get('Month')]).toEqual([null, null]);
});

test('a counter without a tab is named over its list, and says nothing about the others', async () => {
  const count = async (of: ReturnType<typeof counter>) => Number(await of.locator('strong').innerText());
  await counter('租户报修').waitFor();
  // Both numbers are read now, while the counters are in view. The list is held against them
  // later.
  const [tenants, all] = [await count(counter('租户报修')), await count(counter('累计提交'))];
  await counter('租户报修').click();
  await app
    .top()
    .getByText(/^租户报修 · \d{4}年\d+月$/)
    .waitFor();
  // The first page has 15 rows at most: 20 orders would show 15, and 7 would show 7.
  await expect.poll(() => rows().count()).toBe(Math.min(tenants, 15));
  // The tab 全部 must keep the number of all orders and not take over that of the tenants.
  await expect.poll(() => tab('全部').innerText()).toBe(`全部${all}`);

  // Days take the place of the month.
  await app.back();
  await page.getByText('开始日期').click();
  await app.button('确定').click();
  await expect.poll(() => asked('GetWorkOrderCountListNew').get('StartDate')).not.toBeNull();
  expect(asked('GetWorkOrderCountListNew').get('Month')).toBeNull();
});

test('the accepted orders keep their tab and filters, and what was handled is gone', async () => {
  const { data } = app.backend;
  const count = async () => Number(await openTab().locator('.adm-badge').innerText());
  await page.locator('.menu').getByText('我受理的').click();
  // A piece of the fourth tab says that there are more.
  const fourth = app.top().locator('.adm-tabs-tab').nth(3);
  // Only the left edge is checked: if it lies before 380, the beginning of the tab is in view.
  await expect.poll(async () => (await fourth.boundingBox())!.x).toBeLessThan(380);
  await tab('处理中').click();
  await expect.poll(() => openTab().innerText()).toContain('处理中');
  const before = await count();
  await expect.poll(() => rows().count()).toBe(before);

  // A colleague finishes the order that is open.
  const order = data.orders.find(({ OrderNo }) => OrderNo.startsWith('XG'))!;
  await list(app).getByText(order.OrderNo).click();
  // The centre, the list and the order make three layers. Going back leaves two, with the list as
  // it was.
  await expect.poll(app.layers).toBe(3);
  // Changed straight in the backend's data, so the app can't know of it until it asks again on the
  // way back.
  data.states.get(order.FlowStateID)!.node = 20;
  await app.back();
  await expect.poll(() => rows().count()).toBe(before - 1);
  expect([await openTab().innerText(), await count()]).toEqual([`处理中${before - 1}`, before - 1]);

  await app.top().getByLabel('筛选').click();
  for (const name of ['维修工单', '租户报修', '确定']) {
    await app.top().getByRole('button', { name, exact: true }).click();
  }
  await app.top().getByRole('dialog').waitFor({ state: 'detached' });
  // One order is left by both filters. It is opened and left again to see that the tab, its number
  // and the filter outlast the visit.
  await expect.poll(() => rows().count()).toBe(1);
  await rows().click();
  await expect.poll(app.layers).toBe(3);
  await app.back();
  await expect.poll(app.layers).toBe(2);
  expect([await rows().count(), await openTab().innerText()]).toEqual([1, '处理中1']);
  expect(listAsked().get('RepairCategory')).toBe('2582210842460345');
});

test('a list whose tabs could not be loaded says so, and comes with another try', async () => {
  // Nine failures are more than the page should use up by itself, so the message stays until calm
  // ends them and the reload succeeds.
  app.backend.disturb('GetWorkOrderCountList', { status: 500, times: 9 });
  await page.locator('.menu').getByText('我提交的').click();
  await app.top().getByText('页面没有加载出来').waitFor();
  app.backend.calm();
  await app.top().getByText('重新加载').click();
  await rows().first().waitFor();
});

test('whoever answers for no orders sees the two lists that are for everybody', async () => {
  // The first phone is signed in with another account, so this one needs its own phone.
  const phone = await app.newPhone();
  await phone.open('/login');
  await signIn(phone.page, 'guchen');
  await phone.open('/workorderCenter');
  const menu = phone.page.locator('.card .menu a');
  // The whole list is compared, so a third entry would fail the test as much as a missing one.
  await expect.poll(() => menu.allInnerTexts()).toEqual(['我提交的', '全部工单']);
});

test('a late order has its buttons, also where the network is bad', async () => {
  app.backend.disturb('GetIsViewPrincipal', { status: 500, times: 9 });
  // The page has already asked once without trouble. Loading it anew makes it ask while the answer
  // is an error.
  await page.reload();
  await page.locator('.summary').first().click();
  await app.button('确认完成').waitFor();
});

/** A repair that waits at this node. */
const repair = (node: number) => {
  const { orders, states } = app.backend.data;
  // The sign at the end promises that there is such an order. If the data has none, the caller
  // gets undefined and fails there.
  return orders.find(({ FlowStateID }) => {
    const state = states.get(FlowStateID)!;
    return state.plan.code === 'weixiu' && state.node === node;
  })!;
};
const show = ({ ID }: { ID: number }) => app.open(`/workorderCenter/workorderAll/workorderDetail/${ID}`);

test('an order that is out of reach or has lost its flow says so, and offers nothing of the last one', async () => {
  const foot = () => app.top().locator('.foot button');
  const [good, other] = [repair(4), repair(2)];

  // A log entry that nobody has written. The exact search below wants its description to stand
  // alone, without anything in place of the name.
  const byItself = { InputTime: '2026-12-23 08:00:00', Inputer: null, Description: '超时自动派单' };
  app.backend.disturb('GetServiceOrderLog', { status: 200, body: [byItself] });
  await show(good);
  await app.button('确认完成').waitFor();
  await app.top().getByText('超时自动派单', { exact: true }).waitFor();
  app.backend.disturb('WorkOrder/Index/Get/', { status: 400, body: { errmsg: '工单已被删除' } });
  await show(other);
  await app.top().getByText('工单已被删除').waitFor();
  // The order before had its buttons here. None of them may be left over for an order that didn't
  // load.
  expect(await foot().count()).toBe(0);
  // The error was good for one request, so the second try gets the real order.
  await app.top().getByText('重新加载').click();
  await app.button('派单').waitFor();

  // A complete order that the user may handle, but with no state. Only the missing flow can be the
  // reason that no buttons are offered.
  const lost = {
    Order: { ...good, FlowStateID: 0, IsAuth: true, CatalogueName: '维修工单' },
    StateVM: { State: null },
  };
  app.backend.disturb('WorkOrder/Index/Get/', { status: 200, body: lost });
  await show(good);
  await app.top().getByText('工单的流程信息不存在，请联系管理员').waitFor();
  expect(await foot().count()).toBe(0);
});

test('an order that could not be loaded after it was led on can be loaded anew', async () => {
  await show(repair(3));
  await app.button('接单').click();
  // Set after the order has loaded and before 确认, so it hits the loading that follows the step and
  // not the first one.
  app.backend.disturb('WorkOrder/Index/Get/', { status: 500 });
  await app.button('确认').click();
  await app.button('重新加载').click();
  await app.button('申请延时').waitFor();
  expect(await app.button('重新加载').count()).toBe(0);
});
