/*
 * Follows a repair from the report to the rating, with three people on phones of their own who
 * share one backend. What one does has to show up in the lists, badges and buttons of the others,
 * so numbers are read before a step and compared after it. The helpers read the status of an order
 * and look for orders in a list that somebody else has reported. A second test covers decisions
 * that open on a page of their own.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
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

const status = (phone: Phone) => phone.top().locator('.card .title .state-style').first().innerText();

/** Which of the orders on show somebody else has reported. */
async function reportedByOthers(phone: Phone, name: string): Promise<string[]> {
  const { orders, states } = app.backend.data;
  // The text is read once and without waiting for rows. A list that is still loading would look as
  // if it held nothing of others, so wait for a row before calling this.
  const shown = (await list(phone).textContent())!;
  // An order counts if its number is in that text and its submitter has another name, or if it has
  // no submitter at all. An empty result means that the list shows only the person's own.
  return orders
    .filter(({ FlowStateID }) => states.get(FlowStateID)!.submitter?.RealName !== name)
    .flatMap(({ OrderNo }) => (shown.includes(OrderNo) ? OrderNo : []));
}

test('a repair goes its whole way, and everybody sees what is his to do', async () => {
  const { data } = app.backend;
  // The phones come back in the order of the names, whichever is ready first.
  const [reporter, head, worker] = await Promise.all(
    ['zhoumin', 'chenzhiyuan', 'wuhaifeng'].map(name => person(app, name)),
  );
  const waiting = async () => Number(await head.page.locator('.menu .adm-badge').first().innerText());
  const before = await waiting();

  // 周敏 reports it for a tenant, with a photo.
  await tap(reporter, '物业报修');
  await choose(reporter, '报修类别', '租户报修');
  await field(reporter, '租户名称').click();
  await popup(reporter).getByText('云麓律师事务所').click();
  await popup(reporter).getByText('确认').click();
  await popup(reporter).waitFor({ state: 'detached' });
  await turnTo(reporter, '报修类型', '门锁故障');
  await reporter.page.getByPlaceholder('请输入报修地址').fill('B座11层1101室');
  await reporter.page.getByPlaceholder('请输入报修内容').fill('前台玻璃门锁打不开');
  await attach(reporter);
  await reporter.button('提交').click();
  await popup(reporter).getByText('确定').click();
  await says(reporter, '提交成功');
  // Taken only after the success message, as the last order would be an older one before that. It
  // is used to the end of the test, also to look up the state in the backend.
  const order = data.orders[data.orders.length - 1];
  await list(reporter).getByText(order.OrderNo).waitFor();
  expect(await reportedByOthers(reporter, '周敏')).toEqual([]);
  await list(reporter).getByText(order.OrderNo).click();
  await expect.poll(() => status(reporter)).toBe('待派单');

  // 陈志远 sends 吴海峰.
  const workTab = worker.page.locator('.tabbar-item', { hasText: '工单' });
  // Read before the order is sent to him. It must be one more afterwards, and the old number again
  // once he has accepted.
  const toAccept = Number(await workTab.locator('.adm-badge').innerText());
  await tap(head, '流程审批');
  await tap(head, '工单派单');
  await list(head).getByText(order.OrderNo).click();
  await head.button('派单').click();
  await field(head, '受理人').click();
  await popup(head).getByText('吴海峰').click();
  await popup(head).getByText('确定').click();
  // The list of people and the form below it both have a 确定, so the list has to be gone before the
  // next tap.
  await head.page.locator('.popup-full').waitFor({ state: 'detached' });
  await head.button('确定').click();
  await says(head, '派单成功');
  await expect.poll(() => head.top().getByText('待派工单').count()).toBe(1);
  await expect.poll(() => head.top().getByText(order.OrderNo).count()).toBe(0);

  // 吴海峰 accepts it, and registers what it costs.
  await workTab.click();
  // This badge lies in the menu under the pages opened later. It is sought on the whole page and
  // read by textContent, which also works for text that is hidden.
  const badge = worker.page.locator('.menu .adm-badge').first();
  await expect.poll(async () => Number(await badge.textContent())).toBe(toAccept + 1);
  await tap(worker, '我受理的');
  await list(worker).getByText(order.OrderNo).click();
  await worker.button('接单').click();
  await worker.button('确认').click();
  await says(worker, '接单成功');
  await expect.poll(async () => Number(await badge.textContent())).toBe(toAccept);
  await worker.button('检查情况登记').waitFor();
  const body = worker.top().locator('main');
  // Scrolled to the end before the form opens, so that a position above 0 afterwards shows that
  // the page came back where it was.
  await body.evaluate(element => element.scrollTo(0, element.scrollHeight));
  await worker.button('检查情况登记').click();
  await worker.button('确认登记').click();
  await says(worker, '请填写检查情况描述');
  await worker.page.getByPlaceholder('请输入检查情况描述').fill('锁芯磨损，需更换');
  await turnTo(worker, '是否产生维修费用', '是');
  await worker.button('选择').click();
  const item = (name: string) => popup(worker).locator('.charge-item', { hasText: name });
  await item('增设电源插座').getByText('增设电源插座').click();
  // The first tap has chosen one piece, and two more make three: 3 × 19.9 = 59.7.
  for (const _ of [2, 3]) await item('增设电源插座').locator('.more').click();
  await item('自定义').getByText('自定义').click();
  // The phone's "back" leaves the list, with what is ticked, and not the form.
  await worker.page.goBack();
  await worker.page.locator('.popup-full').waitFor({ state: 'detached' });
  // A lone point counts as no amount, so the total stays 59.7. 150 is cut to 100, which gives
  // 159.7, and the saved entry says 100 as well.
  for (const [typed, total] of [
    ['.', '59.7'],
    ['150', '159.7'],
  ]) {
    await worker.page.getByPlaceholder('输入金额小于100').fill(typed);
    await expect.poll(() => worker.top().locator('.charge-total').innerText()).toBe(`费用合计： ${total} 元`);
  }
  await worker.button('确认登记').click();
  await worker.button('确定').click();
  await says(worker, '登记成功！');
  await worker.top().getByText('增设电源插座 * 19.9元 * 3个、自定义 * 100元').waitFor();
  // He finds the order where he has left it.
  expect(
    await worker
      .top()
      .locator('main')
      .evaluate(element => element.scrollTop),
  ).toBeGreaterThan(0);

  // He needs more time, and doesn't get it.
  await expect.poll(() => buttons(worker)).toEqual(['申请延时', '申请关闭', '确认完成']);
  await worker.button('申请延时').click();
  await field(worker, '预计延时时间').click();
  await popup(worker).getByRole('button', { name: '确定' }).click();
  await expect.poll(() => worker.page.locator('.popup-bottom').count()).toBe(0);
  await worker.page.getByPlaceholder('请输入申请延时原因').fill('锁芯明天到货');
  // He loses patience with a slow network, but not what he has typed.
  app.backend.disturb('TransitState', { delay: 1500, status: 400, body: { errmsg: '系统维护中' } });
  await worker.button('确定').click();
  // The answer takes 1.5 seconds, so this "back" comes while the request is still under way.
  await worker.page.evaluate(() => history.back());
  await says(worker, '系统维护中');
  // Once the old message is gone, 确定 is tapped again without typing anything. That works only if
  // the form and the reason are still there.
  await worker.page.getByText('系统维护中').waitFor({ state: 'detached' });
  await worker.button('确定').click();
  await says(worker, '申请延时成功');
  await expect.poll(() => status(worker)).toBe('延时审核');
  await expect.poll(() => buttons(worker)).toEqual([]);

  await backToStart(head);
  await expect.poll(waiting).toBe(before + 1);
  // The head finds the order by the reason that was typed before the failed try.
  await openToDo(head, '锁芯明天到货');
  await expect.poll(() => buttons(head)).toEqual(['驳回', '通过']);
  await head.button('驳回').click();
  await head.page.getByPlaceholder('请输入备注').fill('仓库有同款锁芯');
  await head.button('确定').click();
  await says(head, '驳回成功');
  await backToStart(head);
  // The refusal settles what was waiting for the head, so the number is back where it began.
  await expect.poll(waiting).toBe(before);

  // He finishes it, and the tenant is content.
  await backToStart(worker);
  await tap(worker, '我受理的');
  await tap(worker, '延时驳回');
  await list(worker).getByText(order.OrderNo).click();
  await worker.button('确认完成').click();
  await worker.button('确认').click();
  await says(worker, '确认完成成功');
  await expect.poll(() => status(worker)).toBe('待确认');
  await expect.poll(() => data.states.get(order.FlowStateID)!.logs.length).toBe(8);

  // 陈志远 passes it, and 周敏 says how it was.
  await openToDo(head, '主管确认');
  await head.top().getByText(order.OrderNo).waitFor();
  await head.button('通过').click();
  await head.page.getByPlaceholder('请输入备注').fill('现场已核实');
  await head.button('确定').click();
  await says(head, '通过成功');

  await backToStart(reporter);
  await reporter.page.locator('.tabbar-item', { hasText: '工单' }).click();
  await tap(reporter, '我提交的');
  // At least one row must be there, or the next line would pass on an empty list.
  await list(reporter).locator('.record').first().waitFor();
  expect(await reportedByOthers(reporter, '周敏')).toEqual([]);
  await tap(reporter, '已完成');
  await list(reporter).getByText(order.OrderNo).click();
  await reporter.button('立即评价').click();
  await popup(reporter).getByText('响应及时').waitFor();
  // Without a ticked word the rating is refused, though nothing has been sent yet.
  await reporter.button('确定').click();
  await says(reporter, '请评价标签');
  await popup(reporter).getByText('响应及时').click();
  await popup(reporter).getByPlaceholder('填写更多评价').fill('<b>很快</b>');
  app.backend.disturb('Interactive/Topic/Post', { lose: true });
  await reporter.button('确定').click();
  await reporter.button('知道了').click();
  await reporter.button('确定').click();
  await says(reporter, '评价成功');
  // 确定 was tapped again after the lost answer, but the rating was found and not sent a second
  // time.
  expect(app.backend.received('Interactive/Topic/Post')).toHaveLength(1);
  await reporter.top().getByText('我的评价').waitFor();
  await expect.poll(() => buttons(reporter)).toEqual([]);
});

test('a decision for which the whole form opens is made there', async () => {
  const { data } = app.backend;
  const { ID, FlowStateID } = data.orders.find(order => data.states.get(order.FlowStateID)!.node === 5)!;
  const state = data.states.get(FlowStateID)!;
  // Only 通过 is made to open the whole form. The routes and the plan are copied, so other orders
  // that hold the same plan object keep theirs.
  const routes = state.plan.routes.map(route => ({ ...route, isFullScreen: route.name === '通过' }));
  state.plan = { ...state.plan, routes };
  const head = await person(app, 'chenzhiyuan');
  await head.open(`/home/workorderDetail/${ID}?isProcess=1`);
  await head.button('通过').click();
  await expect.poll(head.route).toContain('/routeEdit/');
  // The page is for the decision already taken, so the others that the order allows are not
  // offered here.
  await expect.poll(() => buttons(head)).toEqual(['通过']);
  await head.button('通过').click();
  await head.button('确定').click();
  await says(head, '通过成功');
  await expect.poll(() => status(head)).toBe('处理中');
});
