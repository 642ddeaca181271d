/*
 * Drives the home page, its menu, banners and push notices, and the inbox in a browser, against a
 * backend whose data, tokens and answers the tests change directly. Each test gets a fresh app,
 * and `page` is that app's own page. Tests mostly note a number or a text, change the backend and
 * then poll the page, because answers arrive later. A fault has to be set before the step that
 * sends the request.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Message } from '../dev/backend/data/news.ts';
import { type App, openApp, signIn } from './app';
import { putAway } from './hands';
import { installShell } from './shell';

let app: App;
let page: Page;
beforeEach(async () => {
  app = await openApp();
  page = app.page;
});
afterEach(() => app.close());

/**
 * Reads what the menu shows at this moment and waits for nothing, so callers poll it or wait for a
 * sign on the page first.
 */
const menu = () => page.locator('.menu a').allInnerTexts();

test('the menu belongs to the person who is signed in', async () => {
  await app.open('/');
  await signIn(page);
  await page.locator('.menu').getByText('更多', { exact: true }).click();
  await page.getByText('收起更多').waitFor();
  const all = await menu();
  expect(all).toContain('物品库存');

  // The server refuses the sign-in, and the phone goes on to a colleague.
  app.backend.tokens.clear();
  await page.reload();
  await signIn(page, 'linxiaotong');
  await expect.poll(menu).toEqual(['流程审批', '物业报修', '事件上报', '访客邀约']);
  await expect.poll(() => page.locator('.tabbar').innerText()).not.toContain('工单');
});

test('every part of the home page stands by itself on a bad network', async () => {
  const { backend } = app;
  const due = page.locator('.card .record');
  await app.open('/');
  const visit = async (name: string, sign: string) => {
    await page.locator('.tabbar-item', { hasText: name }).click();
    await page.getByText(sign).waitFor();
  };
  // One request hangs and others fail: the rest is there.
  backend.disturb('Q7415BannerPictures', { delay: 60_000 });
  backend.disturb('WorkOrder/Index/GetPaged', { status: 500, times: 2 });
  backend.disturb('GetStockWareHouse', { status: 500 });
  await signIn(page);
  await page.getByText('B座货梯').waitFor();
  await page.locator('.menu').getByText('更多', { exact: true }).click();
  expect(await menu()).not.toContain('物品库存');
  await page.getByText('有的功能可能没有显示').waitFor();
  await page.locator('.card').getByText('再试一次').click();
  await expect.poll(() => due.count()).toBe(3);

  // What could not be found out is asked again.
  await visit('消息', '未读');
  await visit('首页', '你好，');
  await expect.poll(menu).toContain('物品库存');

  // The page shows at once what it held, also when nothing answers any more.
  backend.disturb('GET', { delay: 60_000, times: 50 });
  await visit('消息', '未读');
  await visit('首页', '你好，');
  // Read once, without polling: GET requests now hang for a minute, so what shows here can only
  // have been kept by the phone.
  expect(await menu()).toContain('物品库存');
  expect(await due.count()).toBe(3);
});

test('an order is made at an address of its own, over the home page', async () => {
  // Reports name the park: without an answer it is asked for again.
  app.backend.disturb('Park/Index', { status: 500 });
  const park = () => page.evaluate(() => sessionStorage.getItem('parkName'));
  await app.open('/');
  await signIn(page);
  await app.open('/home/create/weixiu');
  await app.top().getByText('报修内容').waitFor();
  // Nothing has been stored yet, so a name found after going back comes from a later request.
  expect(await park()).toBeNull();
  await app.back();
  await expect.poll(app.route).toBe('#/home');
  await expect.poll(park).toBe(app.backend.data.parks[0].ParkName);
});

test('an order that was handled meanwhile is gone', async () => {
  const { data } = app.backend;
  // The number is read now, so the locator still means this order after `shift` has taken it out
  // of the data.
  const order = page.getByText(data.orders[0].OrderNo);
  await app.open('/');
  await signIn(page);
  await order.click();
  await expect.poll(app.route).toBe(`#/home/workorderDetail/${data.orders[0].ID}`);
  data.orders.shift();
  await page.goBack();
  await expect.poll(() => order.count()).toBe(0);
});

test('after hours in the pocket the home page shows what waits by now, and tells of no failure', async () => {
  const { backend } = app;
  const [order, next] = backend.data.orders;
  const due = (OrderNo: string) => page.getByText(OrderNo);
  const badges = page.locator('.tabbar .adm-badge');
  // Counts the requests for due orders since `requests` was last emptied. That happens before the
  // first absence, so 1, 2 and 3 below stand for one load after each long one.
  const loads = () => backend.requests.filter(({ query }) => query.get('IsDue')).length;
  await app.open('/');
  await signIn(page);
  await due(order.OrderNo).waitFor();
  await expect.poll(() => badges.count()).toBe(2);
  const before = await badges.last().innerText();

  backend.data.orders.shift();
  const isUnread = ({ ownerID, Delivery }: Message) => ownerID === 1001 && !Delivery.IsRead;
  backend.data.messages.find(isUnread)!.Delivery.IsRead = true;
  backend.requests = [];
  // Whoever has taken a photo or read a message is back sooner.
  await putAway(app, 50);
  await putAway(app, 3 * 3600);
  await expect.poll(() => due(order.OrderNo).count()).toBe(0);
  await expect.poll(() => badges.last().innerText()).toBe(String(Number(before) - 1));
  // The 50 seconds must not have caused a load, or this would be 2.
  expect(loads()).toBe(1);

  // A phone that has just been woken finds its network a moment later.
  await page.context().setOffline(true);
  // The phone wakes while it is offline. A request made then never reaches the backend, so the
  // second load counted below was sent once the network was back.
  await putAway(app, 3 * 3600);
  await page.context().setOffline(false);
  await expect.poll(loads).toBe(2);

  backend.disturb('GET', { status: 500, times: 9 });
  await putAway(app, 3 * 3600);
  await expect.poll(loads).toBe(3);
  // The absence of a message can't be polled for, so a late one gets half a second to appear.
  await page.waitForTimeout(500);
  expect(await page.getByRole('status').count()).toBe(0);
  await due(next.OrderNo).waitFor();
});

test('a banner opens its link in a window of the browser, and a mouse that draws it aside opens none', async () => {
  const link = 'https://web.invalid/spring';
  await page.context().route(link, route => route.fulfill({ body: '' }));
  const windows = () => page.context().pages().slice(1);
  for (const banner of app.backend.data.banners) banner.Link = link;
  await app.open('/');
  await signIn(page);
  const front = page.locator('.carousel .front');
  const { x, y } = (await front.boundingBox())!;
  // Presses inside the front banner, moves by the given distance in four steps and lets go. It
  // returns only when the `dragged` class is gone, so that one pull doesn't run into the next.
  const draw = async (across: number, down: number) => {
    // The last one may still be turning.
    await expect.poll(async () => Math.round((await front.boundingBox())!.x)).toBe(Math.round(x));
    await page.mouse.move(x + 150, y + 50);
    await page.mouse.down();
    await page.mouse.move(x + 150 + across, y + 50 + down, { steps: 4 });
    await page.mouse.up();
    await expect.poll(() => page.locator('.carousel.dragged').count()).toBe(0);
  };
  // A long pull sideways, a slanted one, one straight down and a short one of 30 pixels: none may
  // open the link.
  await draw(-120, 0);
  await draw(30, 200);
  await draw(0, 200);
  await draw(30, 0);
  // Some browsers take the end of it for a click.
  await front.dispatchEvent('click', { detail: 1, clientX: x + 180, clientY: y + 50 });
  // Two pixels still count as a click. The list below must hold the link exactly once, so a window
  // opened by an earlier pull would show up as a second entry.
  await draw(2, 0);
  await expect.poll(() => windows().map(opened => opened.url())).toEqual([link]);
  await windows()[0].close();
});

test('a push notice opens its page, whenever it comes', async () => {
  const notice = (id: unknown) =>
    JSON.stringify({ tablename: 'TQWorkOrder', url: `https://web.invalid/#/:ticket_gdgl/?ID=${id}#detail` });
  const shell = await installShell(page, { kind: 'android' });
  await app.open('/');
  await page.getByPlaceholder('请输入用户名').waitFor();
  // Nobody is signed in yet, so the notice has to be kept until the sign-in is through.
  await shell.call('openJpush', notice(200_001));
  await signIn(page);
  await expect.poll(app.route).toBe('#/home/workorderDetail/200001');
  const count = app.backend.data.messages.filter(
    ({ ownerID, Delivery }) => ownerID === 1001 && !Delivery.IsRead,
  ).length;
  await expect.poll(() => shell.sent('noReadCount').at(-1)).toBe(count - 1);

  // Another page is open.
  await app.open('/news');
  await page.locator('.adm-segmented-item', { hasText: '已读' }).click();
  await shell.call('openJpush', notice(200_002));
  await expect.poll(app.route).toBe('#/home/workorderDetail/200002');

  // The app starts with it.
  await page.addInitScript(text => {
    // `openJpush` may not exist yet when this runs, so the timer tries until it does, and is
    // stopped first so that the notice goes out once for each load. Init scripts stay registered:
    // the reload after the tokens are cleared delivers order 200003 again.
    const timer = setInterval(() => {
      if (!window.openJpush) return;
      clearInterval(timer);
      window.openJpush(text);
    });
  }, notice(200_003));
  await app.open('/');
  await page.reload();
  await expect.poll(app.route).toBe('#/home/workorderDetail/200003');

  // The server wants a new sign-in first.
  app.backend.tokens.clear();
  await app.open('/');
  await page.reload();
  await signIn(page);
  await expect.poll(app.route).toBe('#/home/workorderDetail/200003');

  // The next one tells what has become of the order that is open, and "back" still leads to where people were.
  await app.open('/news');
  await shell.call('openJpush', notice(200_003));
  await expect.poll(app.route).toBe('#/home/workorderDetail/200003');
  const status = app.top().locator('.state-style').first();
  await expect.poll(() => status.innerText()).toBe('处理中');
  const { orders, states } = app.backend.data;
  // Changes the state while the order is open. The next notice names the address already shown, so
  // the status only turns if the page asks again.
  states.get(orders.find(({ ID }) => ID === 200_003)!.FlowStateID)!.node = 20;
  await shell.call('openJpush', notice(200_003));
  await expect.poll(() => status.innerText()).toBe('已完成');
  // One step back must be enough: the second notice for the same order may not lay another page
  // over the first.
  await app.back();
  await expect.poll(app.route).toBe('#/news');

  // What is being filled in stays, unless somebody says otherwise. A choice is enough.
  await app.open('/home/create/weixiu');
  const tenant = app.top().getByText('请选择租户名称');
  await tenant.click();
  await page.locator('.choice').first().click();
  await app.button('确认').click();
  await page.locator('.choice').first().waitFor({ state: 'detached' });
  await shell.call('openJpush', notice(200_001));
  await app.button('取消').click();
  // The placeholder is still gone, so the chosen tenant has survived the notice that was declined.
  expect(await tenant.count()).toBe(0);
  await shell.call('openJpush', notice(200_001));
  await app.button('确定').click();
  await expect.poll(app.route).toBe('#/home/workorderDetail/200001');

  await app.open('/home');
  // Empty text, text that isn't JSON, JSON without a usable `url`, an ID with a path in it and an
  // empty ID: none may change the route.
  for (const text of ['', 'neu!', 'null', '{}', '{"url":5}', notice('5/../../my'), notice('')]) {
    await shell.call('openJpush', text);
  }
  await page.waitForTimeout(300);
  expect(app.route()).toBe('#/home');
});

test('the inbox opens what its entries are about, and keeps its place', async () => {
  await app.open('/');
  await signIn(page);
  await app.open('/news');
  const entries = page.locator('.entry');
  const tab = (name: string) => page.locator('.adm-segmented-item', { hasText: name });
  const badge = page.locator('.tabbar .active .adm-badge');
  await entries.first().waitFor();
  const total = Number(await badge.innerText());

  // What could not be opened has not been read.
  app.backend.disturb('Q7415GoodsRegister', { status: 500 });
  const requisition = entries.filter({ hasText: '物品领用已审批' });
  await requisition.click();
  await page.getByText('远程服务异常').waitFor();
  await tab('已读').click();
  await expect.poll(() => requisition.count()).toBe(0);
  await tab('未读').click();
  await requisition.waitFor();

  const entry = entries.filter({ hasText: '出库登记待补充' });
  await entry.scrollIntoViewIfNeeded();
  await entry.click();
  await page.getByText('请至 web 完成对应操作').waitFor();
  await expect.poll(() => badge.innerText()).toBe(String(total - 1));

  // A list that was read further comes back as long as it was, where it was.
  await tab('已读').click();
  await entry.waitFor();
  const body = page.locator('.body').first();
  await body.evaluate(element => element.scrollTo(0, element.scrollHeight));
  await expect.poll(() => entries.count()).toBeGreaterThan(15);
  const count = await entries.count();
  const order = entries.filter({ hasText: '工单' }).last();
  // Scrolled into view before the position is noted, because the click would otherwise scroll by
  // itself and shift it.
  await order.scrollIntoViewIfNeeded();
  const place = await body.evaluate(element => element.scrollTop);
  await order.click();
  await expect.poll(app.route).toMatch(/^#\/news\/workorderDetail\/\d+$/);
  // Counted before going back, so that length and place are compared only after two further
  // requests for the list have gone out.
  const reloads = app.backend.received('Notification/Index/GetPaged').length;
  await page.goBack();
  await expect.poll(() => app.backend.received('Notification/Index/GetPaged').length).toBe(reloads + 2);
  await expect.poll(() => entries.count()).toBe(count);
  await expect.poll(() => body.evaluate(element => element.scrollTop)).toBe(place);

  await tab('未读').click();
  // One less than at the start: the hint about the web counted as reading, the failed requisition
  // didn't, and the order was opened from the entries already read.
  await expect.poll(() => entries.count()).toBe(total - 1);
  await page.getByRole('button', { name: '全部已读' }).click();
  await page.getByText('确定', { exact: true }).click();
  await page.getByText('暂无数据').waitFor();
  await expect.poll(() => badge.count()).toBe(0);
});
