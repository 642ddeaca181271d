/*
 * Reports repairs and events in the ways open to staff, to a tenant and to somebody without an
 * account, and follows them into the lists. Every test starts with a new app and backend. Much of
 * it is about bad moments: two people grabbing one order, a phone without network, a window closed
 * too soon. The tests go by what the page says, then look into the backend's data to see that
 * there is one order and that it has its photo and its place.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { fill } from '../dev/backend/data/flows';
import { type App, openApp, type Phone } from './app';
import {
  attach,
  backToStart,
  buttons,
  choose,
  field,
  list,
  openToDo,
  person,
  popup,
  says,
  tap,
  turnTo,
} from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

/**
 * Looks at the end of the list at each call. Ask for it after the success message, or it is still
 * the order before.
 */
const newest = () => app.backend.data.orders[app.backend.data.orders.length - 1];

async function openPool(phone: Phone): Promise<void> {
  await phone.page.locator('.tabbar-item', { hasText: '工单' }).click();
  await tap(phone, '抢单池');
}

/**
 * 提交 only asks whether to go on; the report is sent by the 确定 in the popup.
 */
async function report(phone: Phone): Promise<void> {
  await phone.button('提交').click();
  await popup(phone).getByText('确定').click();
}

// Three phones go through the whole life of an event here, which gets five minutes.
test('of two who grab an event at a time one gets it, and the other is told', {
  timeout: 300_000,
}, async () => {
  const [author, first, second] = await Promise.all(
    ['guchen', 'chenzhiyuan', 'wuhaifeng'].map(name => person(app, name)),
  );
  await tap(author, '事件上报');
  await turnTo(author, '事件类型', '地库积水');
  await author.page.getByPlaceholder('请输入详细位置').fill('B2层C区');
  await author.page.getByPlaceholder('请输入事件描述').fill('排水沟返水');
  await report(author);
  await says(author, '提交成功');
  await author.top().locator('.report', { hasText: '排水沟返水' }).waitFor();
  const { OrderNo } = newest();

  const pair = [first, second];
  // Both are led up to the question whether to grab, and neither confirms yet. If the first went
  // on alone, the order would be gone from the pool before the second could open it.
  for (const phone of pair) {
    await openPool(phone);
    await list(phone).getByText(OrderNo).click();
    await phone.button('抢单').click();
  }
  // Both taps are sent off together, so each phone still believes that the order is free.
  await Promise.all(pair.map(phone => phone.button('确定').click()));
  const answer = ({ page }: Phone) =>
    page
      .getByRole('status')
      .getByText(/抢单成功|您已不是当前表单的处理人/)
      .innerText();
  // Either of the two may win. Sorting puts the refusal first in both cases, so the comparison
  // doesn't depend on who was faster.
  const answers = (await Promise.all(pair.map(answer))).sort();
  expect(answers).toEqual([expect.stringContaining('您已不是当前表单的处理人'), '抢单成功']);

  // Both see where the order stands now, and only one of them can go on.
  const offered = async () => (await Promise.all(pair.map(buttons))).map(names => names.length).sort();
  // Again without regard to who won: the loser has no buttons, the winner has three.
  await expect.poll(offered).toEqual([0, 3]);
  for (const phone of pair) {
    await phone.back();
    await expect.poll(phone.layers).toBe(2);
    // The pool has to drop the order on both phones, also on the one that didn't get it.
    await expect.poll(() => phone.top().getByText(OrderNo).count()).toBe(0);
    await backToStart(phone);
  }

  // Whoever got it finishes it, the head passes it, and who reported it says how it was.
  const { principal } = app.backend.data.states.get(newest().FlowStateID)!;
  // The backend knows who got the order. The head can be the winner too, and then finishes it and
  // passes it on the same phone.
  const winner = principal!.RealName === '吴海峰' ? second : first;
  await tap(winner, '我受理的');
  await winner.top().getByText('处理中').first().click();
  await list(winner).getByText(OrderNo).click();
  await winner.button('确认完成').click();
  await winner.button('确认').click();
  await says(winner, '确认完成成功');
  await backToStart(first);
  await first.page.locator('.tabbar-item', { hasText: '首页' }).click();
  await openToDo(first, '主管确认');
  await first.top().getByText(OrderNo).waitFor();
  await first.button('通过').click();
  await first.button('确定').click();
  await says(first, '通过成功');

  await list(author).getByText('排水沟返水').click();
  await author.button('立即评价').click();
  await popup(author).getByText('响应及时').click();
  // It is not offered again, though nobody can say yet what has been said.
  app.backend.disturb('Interactive/Topic/GetPaged', { status: 500 });
  // The rating itself is taken, but the loading of what was said fails once. The page then offers
  // another try, and not the button for rating.
  await author.button('确定').click();
  await says(author, '评价成功');
  await tap(author, '再试一次');
  await author.top().getByText('我的评价').waitFor();
  expect(await buttons(author)).toEqual([]);
  // The newest topic comes first. It carries the type of the event as its name.
  expect(app.backend.data.topics[0].BindTableValue).toBe('地库积水');

  // The records of whoever may see all orders still hold only his own reports.
  await first.open('/home/eventReport');
  await tap(first, '上报记录');
  // The count below doesn't wait, so the list has to be there before it is searched for what it
  // must not hold.
  await list(first).waitFor();
  expect(await list(first).getByText('排水沟返水').count()).toBe(0);
});

test('a report that finds no network stays as it is, photos and all', async () => {
  const phone = await person(app, 'linxiaotong');
  const { page } = phone;
  // The form takes a second longer, so that its loading state can be seen, with the way to the
  // records and a single "back" already there.
  app.backend.disturb('GetCatalogDTO', { delay: 1000 });
  await tap(phone, '物业报修');
  await phone.top().getByText('报修记录').waitFor();
  await phone.top().getByText('加载中...').waitFor();
  expect(await phone.top().getByLabel('返回').filter({ visible: true }).count()).toBe(1);
  await turnTo(phone, '报修类型', '插座没电');
  await page.getByPlaceholder('请输入报修地址').fill('A座6层');
  await page.getByPlaceholder('请输入报修内容').fill('靠窗插座没电');
  await attach(phone);
  const before = app.backend.data.orders.length;

  // Cuts off the whole browser context, so the requests fail on the phone and never reach the
  // backend.
  await page.context().setOffline(true);
  await report(phone);
  await says(phone, '网络');
  // Who looks at earlier reports meanwhile finds the new one as it was.
  await tap(phone, '报修记录');
  await tap(phone, '物业报修');
  expect(await page.getByPlaceholder('请输入报修内容').inputValue()).toBe('靠窗插座没电');
  expect(await page.locator('.photo').count()).toBe(1);
  // The failed report left no order behind. After the second try there must be exactly one more
  // than before.
  expect(app.backend.data.orders.length).toBe(before);

  await page.context().setOffline(false);
  await report(phone);
  await says(phone, '提交成功');
  const order = newest();
  await list(phone).getByText(order.OrderNo).click();
  await expect.poll(() => phone.top().locator('.photo').count()).toBe(1);
  expect(app.backend.data.orders.length).toBe(before + 1);

  // Whoever changes it picks a time, which forms keep in another way.
  fill(app.backend.data.states.get(order.FlowStateID)!.form, { 报修时间: '2026/12/25 08:30:00' });
  await phone.back();
  // The form holds the time with slashes, 2026/12/25, and the list has to show it with dashes like
  // the other times.
  await list(phone).getByText('2026-12-25 08:30:00').waitFor();

  // The form is empty for the next report.
  await tap(phone, '物业报修');
  await field(phone, '报修内容').waitFor();
  expect(await page.getByPlaceholder('请输入报修内容').inputValue()).toBe('');
  await backToStart(phone);
});

test('a tenant reports what is broken in his rooms, and follows it', async () => {
  const [tenant, head] = await Promise.all(['jiangyifan', 'chenzhiyuan'].map(name => person(app, name)));
  await tap(tenant, '物业报修');
  await choose(tenant, '报修类别', '租户报修');
  await field(tenant, '租户名称').click();
  await popup(tenant).getByText('云麓律师事务所').click();
  await popup(tenant).getByText('确认').click();
  await popup(tenant).waitFor({ state: 'detached' });
  await turnTo(tenant, '报修类型', '空调不制冷');
  await tenant.page.getByPlaceholder('请输入报修地址').fill('B座11层1101室');
  await tenant.page.getByPlaceholder('请输入报修内容').fill('会议室空调只出热风');
  // Each round types a wrong value, reads the complaint and puts it right. The number comes first
  // because its fault is told before that of the telephone: with 0 replaced by 2, the next 提交 gets
  // as far as the telephone.
  for (const [label, wrong, fault, right] of [
    ['报修数量', '0', '报修数量必须大于0', '2'],
    ['联系电话', '1395712', '请输入正确的联系电话', '13957120053'],
  ]) {
    await tenant.page.getByPlaceholder(`请输入${label}`).fill(wrong);
    await tenant.button('提交').click();
    await says(tenant, fault);
    await tenant.page.getByPlaceholder(`请输入${label}`).fill(right);
  }
  await report(tenant);
  await says(tenant, '提交成功');
  const { OrderNo } = newest();

  await openPool(head);
  await list(head).getByText(OrderNo).click();
  // Whoever looks at the order in the pool sees that it was reported for a tenant.
  await head.top().getByText('租户报修').waitFor();
  await head.button('抢单').click();
  await head.button('确定').click();
  await says(head, '抢单成功');

  // He sees how far it is, is told of it, and finds nothing of others.
  await backToStart(tenant);
  await tenant.page.locator('.tabbar-item', { hasText: '工单' }).click();
  await tap(tenant, '我提交的');
  await list(tenant).getByText(OrderNo).click();
  // Grabbed orders need nobody to send them out, so the tenant finds it in progress at once.
  await tenant.top().getByText('处理中').first().waitFor();
  await backToStart(tenant);
  await tenant.page.locator('.tabbar-item', { hasText: '首页' }).click();
});

test('a photo reaches its report though the app is closed before the server has answered, without an account too', async () => {
  const { page, backend } = app;
  const { files, orders } = backend.data;
  const before = orders.length;
  await app.open('/workorderH5/create/weixiu');
  await turnTo(app, '报修类型', '插座没电');
  await page.getByPlaceholder('请输入报修地址').fill('A座6层');
  await page.getByPlaceholder('请输入联系电话').fill('13800138021');
  await page.getByPlaceholder('请输入报修内容').fill('靠窗插座没电');
  await attach(app);
  // What is only kept there would be in no list.
  expect(await buttons(app)).toEqual(['提交']);
  // The two seconds leave time to close the page after the request has arrived and before it is
  // answered.
  backend.disturb('POST WorkOrder/Index/Post', { delay: 2000 });
  await report(app);
  await expect.poll(() => backend.received('POST WorkOrder/Index/Post').length).toBe(1);
  // Opened before the other one closes, and in the same context, so it shares what the app has
  // stored in the browser.
  const next = await page.context().newPage();
  await page.close();
  // The order is made although nobody is there to receive the answer.
  await expect.poll(() => orders.length).toBe(before + 1);

  await next.goto(page.url());
  // A photo belongs to its report once its BindTableID is the FlowStateID of the order. It gets
  // there only after the app has been opened again, hence the polling.
  const isBound = () => files.some(({ BindTableID }) => BindTableID === newest().FlowStateID);
  await expect.poll(isBound).toBe(true);
});

test('each place has a code by which it is reported, also in the window of the last one', async () => {
  // Both rounds use the same window. The second fails if the app holds on to the 17 from the first
  // address, and the ID is compared as the string that the address gives.
  for (const place of ['17', '18']) {
    await app.open(`/workorderH5/create/shijgd?BindTableName=TQRoom&BindTableID=${place}`);
    await turnTo(app, '事件类型', '地库积水');
    await app.page.getByPlaceholder('请输入详细位置').fill(`${place}号房`);
    await app.page.getByPlaceholder('请输入事件描述').fill('天花板滴水');
    await report(app);
    await says(app, '提交成功');
    expect(newest().BindTableID).toBe(place);
  }
});
