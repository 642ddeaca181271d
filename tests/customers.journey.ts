/*
 * Walks through what the app knows of a customer: the counted entries, the records behind them,
 * contact persons, debts and figures by year. All tests share one app in gallery mode, and nearly
 * each begins at the list with `openCustomer`. Much of it is about layers and memory: a page that
 * is uncovered or loaded anew must be as it was, and must show nothing of another customer. The
 * debts test changes a receivable for good, and what follows in this app sees that change.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { isServedBy } from '../dev/backend/data/customers';
import { type App, openApp } from './app';
import { says } from './hands';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

/**
 * `hasText` also matches a part of a text, so several entries may fit; the first one is taken.
 */
const entry = (name: string) => app.top().locator('.entries a', { hasText: name }).first();
const open = (name: string) => entry(name).click();
/** Opens an entry, which shows as many records as it has counted. */
const openCounted = async (name: string, section: string) => {
  // The count is read before the tap, because the entry then lies below another page. A badge of 2
  // at 合同 makes the wait look for 合同账单-合同(2).
  const count = await entry(name).locator('.adm-badge').textContent();
  await open(name);
  await app.top().getByText(`${section}(${count})`).waitFor();
};
const openCustomer = async (name: string) => {
  await app.open('/customers/customers');
  await app.top().getByText(name).click();
  await app.top().getByText('基本信息', { exact: true }).waitFor();
};

test('each entry of a customer opens what it has counted, and a record shows with the row that was tapped', async () => {
  await openCustomer('澄明数据科技有限公司');
  // Going back after each entry brings the customer's page to the top again, where the next entry
  // is looked up.
  for (const [name, section] of [
    ['股东信息', '基本信息-股东'],
    ['主要成员', '基本信息-主要成员'],
    ['产品及服务', '基本信息-产品及服务'],
    ['证书信息', '基本信息-证书信息'],
    ['商标', '知识产权-商标'],
    ['专利', '知识产权-专利'],
    ['合同', '合同账单-合同'],
    ['账单', '合同账单-账单'],
    ['发票', '合同账单-发票'],
    ['到账', '合同账单-到账'],
  ]) {
    await openCounted(name, section);
    await app.back();
  }
  await open('专利');
  await app.top().getByText('澄明数据专利2：').click();
  // The list has its rows by now. If the record asked for them again, the number of requests would
  // rise.
  const before = app.backend.received('GetPatentByCustomerID').length;
  await app.top().getByText('ZL5010001').waitFor();
  expect(app.backend.received('GetPatentByCustomerID')).toHaveLength(before);

  // Loading anew empties the memory of the page, and the record must be found even so.
  await app.page.reload();
  await app.top().getByText('ZL5010001').waitFor();
});

test('what lies below a page that has closed, or was loaded anew, is as it was', async () => {
  await openCustomer('澄明数据科技有限公司');
  await open('合同');
  // Counts the requests for the contract list; the number must stand still while a contract is
  // opened and closed above it.
  const asked = () => app.backend.received('GetRentContractByCustomerID').length;
  await app.top().locator('.card').first().click();
  await app.top().getByText('合同详情').waitFor();
  const before = asked();
  await app.back();
  await app.top().getByText('合同账单-合同(').waitFor();
  expect(asked()).toBe(before);
  await app.back();

  await open('产品及服务');
  // `nth` counts from zero, so this is the second product, the same that is taken from the data
  // below.
  await app.top().locator('.card .whole-row').nth(1).click();
  const files = app.top().locator('.form-block .link');
  await files.first().waitFor();
  const own = await files.allInnerTexts();
  const [, { ProductName }] = app.backend.data.customers[0].products;
  // The list must have exactly one file, named after this product. A file of another product would
  // make it too long.
  expect(own).toEqual([expect.stringContaining(`${ProductName}说明书`)]);
  await files.first().click();
  // The list, the customer, the products, the product and its file lie upon each other, which
  // makes five.
  await expect.poll(app.layers).toBe(5);
  await app.page.reload();
  await app.back();
  await files.first().waitFor();
  expect(await files.allInnerTexts()).toEqual(own);
  await app.top().getByRole('heading', { name: '澄明数据科技有限公司' }).waitFor();
});

test('the list holds the customers whom the user looks after', async () => {
  await app.open('/customers/customers');
  await app.top().getByText('澄明数据科技有限公司').waitFor();
  // The list has already shown a customer of the user's own, so the other one isn't missing merely
  // because nothing has loaded.
  const others = app.backend.data.customers.find(each => !isServedBy(each, '顾晨'))!;
  expect(await app.top().getByText(others.CustomerName).count()).toBe(0);
});

test('a contact person can be called from the list, or looked at', async () => {
  await openCustomer('澄明数据科技有限公司');
  await open('联系人');
  await app.top().getByText('13957120011').click();
  await app.page.getByText('您确定要拨打13957120011？').waitFor();
  await app.button('取消').click();
  // Where 暂无 stands in place of a number, a tap explains itself instead of offering a call.
  await app.top().getByText('暂无').click();
  await says(app, '号码未录入系统，请联系管理员');
  await app.top().getByText('周雅').click();
  await app.top().getByText('个人简介').waitFor();
  await app.back();
  await app.top().getByText('基本信息-联系人(2)').waitFor();
});

test('what a customer owes leads to his bills, or to the only contract that it is owed for', async () => {
  // Compares the sums of a customer's debts, taps on to what they lead to, and gives the invoiced
  // sum for a later comparison.
  const openArrears = async (name: string) => {
    await openCustomer(name);
    await open('欠费');
    await app.top().getByText('欠费列表').waitFor();
    const sumOf = async (kind: string) => {
      // `+ *` takes the element right after the label. A sum such as 1,234.50 loses its comma, as
      // `Number` would make NaN of it.
      const sum = await app.top().getByText(`累计${kind}金额`).locator('+ *').innerText();
      return Number(sum.replaceAll(',', ''));
    };
    const [due, paid] = [await sumOf('应收'), await sumOf('实收')];
    // With equal sums the debt would be 0, and the subtraction would prove little.
    expect(paid).not.toBe(due);
    expect(await sumOf('欠费')).toBeCloseTo(due - paid);
    const invoiced = await sumOf('开票');
    await app.top().getByText('欠费列表').click();
    return invoiced;
  };
  const invoiced = await openArrears('衡信会计师事务所');
  // Only contract 620007 is owed for at first, so the tap goes straight to it.
  await expect.poll(() => app.route()).toContain('/oweDetail/505/620007?');

  const paid = app.backend.data.receivables.find(
    ({ CustomerID, ContractID }) => CustomerID === 505 && ContractID !== 620_007,
  )!;
  // Now a second contract is owed for, and the tap has to lead to the list of bills instead. What
  // was invoiced doesn't depend on what was paid.
  paid.ActualAccount = 0;
  expect(await openArrears('衡信会计师事务所')).toBe(invoiced);
  await app.top().getByText('合同账单-账单(').waitFor();
  expect(await app.top().locator('.adm-nav-bar-title').textContent()).toBe('衡信会计师事务所');
});

test('what could not be loaded never reads as if there were none, nor as what another customer has', async () => {
  const { ID } = app.backend.data.customers.find(({ broken }) => broken.length)!;
  await app.open(`/customers/customers/details/${ID}`);
  await openCounted('失信被执行人', '法律诉讼-失信被执行人');
  // Another customer's judgments are loaded first, so that there is something that could wrongly
  // remain when the next request fails.
  await openCustomer('启帆建筑设计事务所');
  await openCounted('裁判文书', '法律诉讼-裁判文书');
  await app.top().getByText('启帆建筑买卖合同纠纷案1').waitFor();

  app.backend.disturb('GetCustomerOtherStatistics', { status: 500 });
  await openCustomer('衡信会计师事务所');
  await expect.poll(() => entry('裁判文书').getAttribute('class')).toBeNull();
  app.backend.disturb('GetJudgmentDocByCustomerID', { status: 500 });
  await open('裁判文书');
  await app.top().getByText('页面没有加载出来').waitFor();
  const text = await app.top().textContent();
  expect(text).not.toContain('暂无数据');
  expect(text).not.toContain('启帆');
  await app.button('重新加载').click();
  // Only an answer that really came may say that there is nothing.
  await app.top().getByText('暂无数据').waitFor();
});

test('figures belong to the year that is marked, however late another one answers', async () => {
  await openCustomer('澄明数据科技有限公司');
  await open('财务');
  const profit = () => app.top().locator('.util-detail-list').first().textContent();
  // The buttons bear years, so they are reckoned from today's date.
  const year = new Date().getFullYear();
  await expect.poll(profit).toContain('净利润');
  const newest = await profit();
  // Last year's answer will come 800 ms late, when this year has already been chosen again.
  app.backend.disturb(`GetDataIndicatiorCompare`, { delay: 800 });
  await app
    .top()
    .getByRole('button', { name: String(year - 1) })
    .click();
  await app
    .top()
    .getByRole('button', { name: String(year) })
    .click();
  await expect.poll(profit).toBe(newest);
  // The check above can pass before the late answer is there. After 1000 ms it has arrived, and
  // must have changed nothing.
  await app.page.waitForTimeout(1000);
  expect(await profit()).toBe(newest);
  await app
    .top()
    .getByRole('button', { name: String(year - 1) })
    .click();
  // Last year's figures do differ, so the equality above couldn't come from two equal years.
  await expect.poll(profit).not.toBe(newest);
});
