/*
 * Follows purchases from the form through two approvals to the stock, and part of the goods back
 * again. Every person has a phone, and all phones of a test share one backend, so what one sends
 * turns up among the to-dos of another. The steps depend on each other: each helper starts on a
 * certain page and waits until it is back on a known layer. Besides the screen, the tests read the
 * backend's documents and goods, where the newest entry is the last one.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { moveFingers } from './fingers';
import {
  backToStart,
  field,
  list,
  openToDo,
  person,
  photo,
  popup,
  says,
  swipeTo,
  tap,
  turnTo,
} from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const stockOf = (name: string) =>
  app.backend.data.goods.find(({ GoodsName }) => GoodsName === name)!.StockNum;

/**
 * For buttons that ask before they act. It doesn't wait for the outcome, so the caller has to
 * check the message. Where a refusal is expected the button is clicked directly, because then no
 * question appears.
 */
async function answer(phone: Phone, button: string): Promise<void> {
  await phone.button(button).click();
  await popup(phone).getByText('确定').click();
}

/**
 * Starts on the purchase form and ends there, on layer 2. On the way it sees a count with a comma
 * refused.
 */
async function addLine(phone: Phone, name: string, price: string, count: string): Promise<void> {
  await tap(phone, '添加物品');
  await field(phone, '物品名称').click();
  await popup(phone).getByText(name).click();
  // Another warehouse keeps it.
  expect(await popup(phone).getByText('洗手液').count()).toBe(0);
  await popup(phone).getByText('确认选择').click();
  await popup(phone).waitFor({ state: 'detached' });
  await phone.page.getByPlaceholder('请输入采购单价').fill(price);
  await phone.page.getByPlaceholder('请输入数量').fill('1,5');
  await phone.button('保存').click();
  await says(phone, '数量格式不正确');
  await phone.page.getByPlaceholder('请输入数量').fill(count);
  await answer(phone, '保存');
  await says(phone, '保存成功');
  await expect.poll(phone.layers).toBe(2);
}

/** Opens the newest to-do that says so, and decides on it. */
async function decide(phone: Phone, entry: string, button: string): Promise<void> {
  await openToDo(phone, entry);
  await answer(phone, button);
  await says(phone, '成功');
  await expect.poll(phone.layers).toBe(3);
  await backToStart(phone);
}

test('goods are bought, passed by two, taken in, and some of them go back', async () => {
  // The phones come in the order of the login names, whichever is ready first.
  const [buyer, head, manager] = await Promise.all(
    ['wuhaifeng', 'chenzhiyuan', 'shenjianing'].map(name => person(app, name)),
  );
  const before = stockOf('LED筒灯');

  await buyer.open('/home/purchase');
  await addLine(buyer, 'LED筒灯', '19.9', '3');
  await addLine(buyer, '球阀', '0.1', '2');
  await addLine(buyer, '生料带', '2', '5');
  // The removed line would have added 10. What remains is 3 × 19.9 = 59.7 and 2 × 0.1 = 0.2,
  // together 59.9.
  await swipeTo(buyer, '生料带', '删除');
  await buyer.top().getByText('采购总金额：59.9 元').waitFor();
  await buyer.page.getByPlaceholder('自动生成').fill('展厅照明采购申请');
  await buyer.page.locator('input[type=file]').first().setInputFiles(photo);
  await answer(buyer, '提交');
  await says(buyer, '提交成功');
  await buyer.top().getByText('申请部门：').first().waitFor();
  const { documents } = app.backend.data;
  // Keeps the object itself, not just its place, as later documents are added behind it. The
  // approvals change it, so its status can be read from here afterwards.
  const purchase = documents[documents.length - 1].record;
  expect(purchase.GoodsDetails.map(({ TotalPrice }: { TotalPrice: number }) => TotalPrice)).toEqual([
    59.7, 0.2,
  ]);

  await decide(head, '采购-部门负责人审批', '通过');
  await decide(manager, '采购-物业项目负责人审批', '通过');
  expect(purchase.AuditStatus).toBe(10);
  // The arrival is a new document that nobody on the phones enters, so it needs some time after
  // the second approval.
  await expect.poll(() => documents[documents.length - 1].record.batches, { timeout: 10_000 }).toBeDefined();
  await decide(head, '展厅照明入库', '确认入库');
  expect(stockOf('LED筒灯')).toBe(before + 3);

  // One of them is broken.
  await buyer.open('/home/return');
  const arrival = documents[documents.length - 1].record.batches[0];
  await turnTo(buyer, '入库编号', arrival.HousingCode);
  const lamp = buyer.top().locator('.goods').filter({ hasText: 'LED筒灯' });
  await buyer.button('提交').click();
  await says(buyer, '请添加退货物品');
  // No more can go back than came in: of the 7 typed in, 3 are left.
  await lamp.locator('input').fill('7');
  expect(await lamp.locator('input').inputValue()).toBe('3');
  // Looking the number up again loses nothing.
  await turnTo(buyer, '入库编号', arrival.HousingCode);
  await buyer.page.getByPlaceholder('请输入退货理由').fill('灯珠不亮');
  await answer(buyer, '暂存');
  await says(buyer, '暂存成功');

  // The others turn out to be fine, so he changes what he has kept.
  const { record: kept } = documents[documents.length - 1];
  await list(buyer).locator('.card').filter({ hasText: '暂存' }).first().click();
  await buyer.button('编辑').click();
  // Editing lies on a layer of its own, which closes after sending: 4 becomes 3.
  await expect.poll(buyer.layers).toBe(4);
  expect(await lamp.locator('input').inputValue()).toBe('3');
  await lamp.locator('input').fill('1');
  await answer(buyer, '提交');
  await says(buyer, '提交成功');
  await expect.poll(buyer.layers).toBe(3);
  // Sending what was kept must change the same record and not add another.
  expect(documents[documents.length - 1].record).toBe(kept);
  await decide(head, '灯珠不亮', '通过');
  await decide(manager, '灯珠不亮', '通过');
  // Three came in and one went back.
  expect(stockOf('LED筒灯')).toBe(before + 2);
});

test('goods that nobody has bought yet join the catalogue, and a purchase kept for later is changed', async () => {
  const buyer = await person(app, 'wuhaifeng');
  const { goods, documents } = app.backend.data;
  await buyer.open('/home/purchase');
  await tap(buyer, '添加物品');
  await field(buyer, '物品名称').click();
  await popup(buyer).getByText('新增物品').click();
  await expect.poll(buyer.layers).toBe(4);
  await buyer.button('新增').click();
  await says(buyer, '请填写物品名称');

  // They expire, so a reminder is due.
  await buyer.page.getByPlaceholder('请输入物品名称').last().fill('密封胶圈');
  await turnTo(buyer, '物品类型', '工具');
  await buyer.page.getByPlaceholder('请输入规格型号').fill('DN20');
  await turnTo(buyer, '单位', '箱');
  // The category decides which further field is required: 保洁用品 asks for its own kind, and after
  // the change to 维修材料 it is the kind of that one.
  await turnTo(buyer, '物品类别', '保洁用品');
  await buyer.button('新增').click();
  await says(buyer, '请填写保洁用品类别');
  await turnTo(buyer, '物品类别', '维修材料');
  await turnTo(buyer, '维修材料类别', '五金');
  // Confirming takes the date that is shown, and with a date the reminder becomes required.
  await field(buyer, '有效期').click();
  await popup(buyer).getByText('确定').click();
  await popup(buyer).waitFor({ state: 'detached' });
  await buyer.button('新增').click();
  await says(buyer, '请填写提前提醒');
  await buyer.page.getByPlaceholder('请输入提前提醒').fill('1.5');
  await buyer.button('新增').click();
  await says(buyer, '提前提醒应为1到999的整数');
  // Without a date there is nothing to remind of.
  await field(buyer, '有效期').click();
  await popup(buyer).getByText('清空').click();
  await popup(buyer).waitFor({ state: 'detached' });
  // The reminder's field must go along with the date, and it is there again once a date is set.
  await field(buyer, '提前提醒').waitFor({ state: 'detached' });
  await field(buyer, '有效期').click();
  await popup(buyer).getByText('确定').click();
  await popup(buyer).waitFor({ state: 'detached' });
  await buyer.page.getByPlaceholder('请输入提前提醒').fill('1');
  await buyer.top().getByText('年', { exact: true }).click();
  await buyer.page.locator('input[type=file]').last().setInputFiles(photo);
  await answer(buyer, '新增');
  await says(buyer, '新增成功');
  await expect.poll(buyer.layers).toBe(3);
  const added = goods[goods.length - 1] as unknown as Record<string, string>;
  expect(added).toMatchObject({
    GoodsName: '密封胶圈',
    GoodsType: '工具',
    GoodsUnit: '箱',
    GoodsCategory: '维修材料',
    UniformCategory: '五金',
  });
  // A reminder of 1 with the unit 年 lies one year before the expiry. Comparing the years alone is
  // enough for that.
  expect(Number(added.ExpireDate.slice(0, 4)) - Number(added.AlertDate.slice(0, 4))).toBe(1);
  // The picture is sent in a request of its own, so it is polled for.
  await expect.poll(() => app.backend.received('POST File/Picture').length).toBeGreaterThan(0);
  await buyer.back();
  await expect.poll(buyer.layers).toBe(2);

  // Needs the form on layer 2, hence the step back before.
  await addLine(buyer, 'LED筒灯', '2.5', '3');
  await answer(buyer, '暂存');
  await says(buyer, '暂存成功');
  const { record } = documents[documents.length - 1];
  expect(record.AuditStatus).toBe(-5);

  await list(buyer).locator('.card').filter({ hasText: '暂存' }).first().click();
  await buyer.button('编辑').click();
  await expect.poll(buyer.layers).toBe(4);
  const line = buyer.top().locator('.goods').filter({ hasText: 'LED筒灯' });
  const { y } = (await line.boundingBox())!;
  // A swipe to the left across the line uncovers its buttons. It starts 20 pixels below the upper
  // edge, so the line must be in view.
  await moveFingers(buyer.page, { from: [300, y + 20], to: [100, y + 20] });
  await buyer.button('编辑').click();
  // The new goods take the place of others, of which nothing stays.
  await field(buyer, '物品名称').click();
  await popup(buyer).getByText('密封胶圈').click();
  await popup(buyer).getByText('确认选择').click();
  await popup(buyer).waitFor({ state: 'detached' });
  await buyer.page.getByPlaceholder('请输入采购单价').fill('2.5');
  await buyer.page.getByPlaceholder('请输入数量').fill('4');
  await answer(buyer, '保存');
  // 4 × 2.5 is 10; the old count of 3 would give 7.5.
  await buyer.top().getByText('采购总金额：10 元').waitFor();
  await answer(buyer, '提交');
  await says(buyer, '提交成功');
  await expect.poll(buyer.layers).toBe(3);
  await expect.poll(() => buyer.top().locator('.state-style').innerText()).toBe('部门负责人审批');
  expect(documents[documents.length - 1].record).toBe(record);
  expect(record.GoodsDetails).toMatchObject([{ GoodsName: '密封胶圈', PurchaseNum: 4, TotalPrice: 10 }]);
  // The supplier belonged to the goods that were replaced and must not stick to the new ones.
  expect(record.GoodsDetails[0].Supplier).toBeNull();
});
