import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { backToStart, field, person, photo, popup, says, tap, turnTo } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const stockOf = (name: string) =>
  app.backend.data.goods.find(({ GoodsName }) => GoodsName === name)!.StockNum;

async function answer(phone: Phone, button: string): Promise<void> {
  await phone.button(button).click();
  await popup(phone).getByText('确定').click();
}

async function addLine(phone: Phone, name: string, price: string, count: string): Promise<void> {
  await tap(phone, '添加物品');
  await field(phone, '物品名称').click();
  await popup(phone).getByText(name).click();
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
  await tap(phone, '流程审批');
  await tap(phone, '待办中心');
  await phone.top().locator('.record').filter({ hasText: entry }).first().click();
  await answer(phone, button);
  await says(phone, '成功');
  await expect.poll(phone.layers).toBe(3);
  await backToStart(phone);
}

test('goods are bought, passed by two, taken in, and some of them go back', async () => {
  const [buyer, head, manager] = await Promise.all(
    ['wuhaifeng', 'chenzhiyuan', 'shenjianing'].map(name => person(app, name)),
  );
  const before = stockOf('LED筒灯');

  await buyer.open('/home/purchase');
  await addLine(buyer, 'LED筒灯', '19.9', '3');
  await addLine(buyer, '球阀', '0.1', '2');
  await buyer.top().getByText('采购总金额：59.9 元').waitFor();
  await buyer.page.getByPlaceholder('自动生成').fill('展厅照明采购申请');
  await buyer.page.locator('input[type=file]').first().setInputFiles(photo);
  await answer(buyer, '提交');
  await says(buyer, '提交成功');
  await buyer.top().getByText('申请部门：').first().waitFor();
  const { documents } = app.backend.data;
  const purchase = documents[documents.length - 1].record;
  expect(purchase.GoodsDetails.map(({ TotalPrice }: { TotalPrice: number }) => TotalPrice)).toEqual([
    59.7, 0.2,
  ]);

  await decide(head, '采购-部门负责人审批', '通过');
  await decide(manager, '采购-物业项目负责人审批', '通过');
  expect(purchase.AuditStatus).toBe(10);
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
  await lamp.locator('input').fill('7');
  expect(await lamp.locator('input').inputValue()).toBe('3');
  await lamp.locator('input').fill('1');
  await buyer.page.getByPlaceholder('请输入退货理由').fill('灯珠不亮');
  await answer(buyer, '提交');
  await says(buyer, '提交成功');
  await decide(head, '灯珠不亮', '通过');
  await decide(manager, '灯珠不亮', '通过');
  expect(stockOf('LED筒灯')).toBe(before + 2);
}, 300_000);
