/*
 * Takes a requisition through its whole life on two phones: the worker fills it in, keeps, sends
 * and changes it, and the manager sends it back once and then passes it. It is one long test
 * because each step builds on the state the last one left, both on the phones and in the backend.
 * Lists are polled, since news from the other phone doesn't show at once.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { backToStart, buttons, field, list, openToDo, person, photo, popup, says, tap } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const status = (phone: Phone) => phone.top().locator('.card .title .state-style').first().innerText();
const goods = (phone: Phone, name: string) => popup(phone).locator('.goods').filter({ hasText: name });
/**
 * Adds one. Goods not chosen so far become chosen with a quantity of 1, as 生料带 does below.
 */
const more = (phone: Phone, name: string) => goods(phone, name).locator('.more').click();
const stockOf = (name: string) =>
  app.backend.data.goods.find(({ GoodsName }) => GoodsName === name)!.StockNum;

async function answer(phone: Phone, button: string): Promise<void> {
  await phone.button(button).click();
  await popup(phone).getByText('确定').click();
}

/** Goes back to the list of requisitions and opens the newest. */
async function openNewest(phone: Phone): Promise<void> {
  // Relies on the list having the newest on top, and waits for the progress, which belongs to the
  // opened page.
  await list(phone).locator('.requisition').first().click();
  await phone.top().getByText('工单进度').waitFor();
}

test('goods are asked for, kept for later, sent back, changed, handed over and asked for again', async () => {
  const [worker, manager] = await Promise.all(['wuhaifeng', 'shenjianing'].map(name => person(app, name)));
  // Later checks compare with these, so they don't depend on how much there is in stock.
  const before = [stockOf('球阀'), stockOf('生料带')];

  // 吴海峰 chooses goods of one warehouse.
  await tap(worker, '物品领用');
  await worker.button('提交').click();
  await says(worker, '请选择领用物品');
  await tap(worker, '点击选择物品');
  await goods(worker, '球阀').getByRole('checkbox').check();
  const count = goods(worker, '球阀').getByLabel('球阀的数量');
  await count.fill('12.25');
  // Content wider than its box would be cut off; a difference of 0 means that 12.25 can be read in
  // full.
  expect(await count.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
  await count.fill('2');
  await more(worker, '生料带');
  expect(await goods(worker, '面盆龙头').getByRole('checkbox').isDisabled()).toBe(true);
  await popup(worker).getByText('保洁物资仓').click();
  await goods(worker, '洗手液').waitFor();
  // With goods of one warehouse chosen, those of another are locked.
  expect(await goods(worker, '洗手液').getByRole('checkbox').isDisabled()).toBe(true);
  // The phone's "back" closes the popup and keeps the choice. The name is then made up from the
  // date and the warehouse.
  await worker.page.goBack();
  await popup(worker).waitFor({ state: 'detached' });
  expect(await field(worker, '领用名称').getByRole('textbox').inputValue()).toMatch(
    /^\d{4}年.*工程备件仓物资领用申请$/,
  );

  // It is for another department.
  await field(worker, '申请部门').click();
  await popup(worker).getByText('保洁部').click();
  await popup(worker).getByText('确定').click();
  await popup(worker).waitFor({ state: 'detached' });

  // He keeps it for later, with a photo.
  await worker.page.getByPlaceholder('请输入申请原因').fill('B座卫生间漏水');
  await worker.page.locator('input[type=file]').first().setInputFiles(photo);
  await answer(worker, '暂存');
  await says(worker, '暂存成功');
  await expect.poll(() => worker.top().locator('.requisition').first().innerText()).toContain('暂存');
  const row = await worker.top().locator('.requisition').first().innerText();
  expect(row).toContain('球阀 * 2、生料带 * 1');
  // What others have asked for is not among it.
  const { orders, states } = app.backend.data;
  // Every order is expected to have a state, though the state may lack a submitter; such an order
  // counts as somebody else's.
  const own = orders.filter(({ OrderNo, FlowStateID }) => {
    return OrderNo.startsWith('LY') && states.get(FlowStateID)!.submitter?.RealName === '吴海峰';
  });
  expect(await worker.top().locator('.requisition').count()).toBe(own.length);

  // What he has filled in is there again; he changes a quantity and sends it.
  await openNewest(worker);
  await worker.button('编辑').click();
  await worker.top().getByText(photo.name).waitFor();
  expect(await worker.page.getByPlaceholder('请输入申请原因').last().inputValue()).toBe('B座卫生间漏水');
  expect(await field(worker, '申请部门').innerText()).toContain('保洁部');
  const taken = worker.top().locator('.goods').filter({ hasText: '生料带' });
  // Raises the quantity from 1 to 2, which is also what leaves the stock later.
  await taken.locator('.more').click();
  await answer(worker, '提交');
  await says(worker, '提交成功');
  await expect.poll(() => status(worker)).toBe('待审批');
  await worker.top().getByText('生料带 * 2').waitFor();
  await worker.top().getByText(photo.name).waitFor();

  // 沈嘉宁 sends it back, and passes it when it has been changed.
  const decide = async (button: string) => {
    // The question here is answered by "确认", not "确定", so answer() doesn't fit. Going back to the
    // start lets the second decision begin like the first.
    await openToDo(manager, '物品领用', '吴海峰');
    await manager.button(button).click();
    await popup(manager).getByText('确认').click();
    await says(manager, '成功');
    await backToStart(manager);
  };
  await decide('审核退回');
  await worker.back();
  await expect.poll(() => worker.top().locator('.requisition').first().innerText()).toContain('驳回');
  await openNewest(worker);
  await worker.button('编辑').click();
  await worker.top().getByText(photo.name).waitFor();
  // Sent again as it is; the photo must have survived being sent back.
  await answer(worker, '提交');
  await says(worker, '提交成功');
  await decide('审核通过');

  // The warehouse hands it over, and the stock follows.
  await expect.poll(() => stockOf('球阀'), { timeout: 10_000 }).toBe(before[0] - 2);
  expect(stockOf('生料带')).toBe(before[1] - 2);
  await worker.back();
  await openNewest(worker);
  await expect.poll(() => status(worker)).toBe('已领取');
  // Once handed over, it can neither be edited nor withdrawn.
  expect(await buttons(worker)).toEqual(['再次申请']);
  await worker.button('再次申请').click();
  await answer(worker, '提交');
  await says(worker, '提交成功');
  await expect.poll(worker.route).toBe('#/home/itemRequisition');
  await worker.top().getByText('申请时间：').first().waitFor();
  // Asking again must create a second requisition. Two different state IDs show that it doesn't
  // share the progress of the first.
  const asked = app.backend.data.orders.filter(({ OrderNo }) => OrderNo.startsWith('LY')).slice(-2);
  expect(new Set(asked.map(({ FlowStateID }) => FlowStateID)).size).toBe(2);

  // What he doesn't need after all he takes back.
  await openNewest(worker);
  // Withdrawing comes before cancelling, and the two questions have differently worded buttons.
  await worker.button('撤回').click();
  await popup(worker).getByText('确认').click();
  await worker.button('取消').click();
  await popup(worker).getByText('确定').click();
  await says(worker, '取消成功');
});
