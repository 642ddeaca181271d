/*
 * Checks the pages about fees: who owes, what is owed under which filter, the search for a
 * customer, and what a payment has settled. Each test opens an app of its own, as several change
 * receivables, plan odd answers or write to the browser's storage. The filter lies in a drawer
 * above the pages, and `openDrawer` and `confirm` return only when it has settled, so that the
 * next tap meets what it is meant for. What the pages show is compared with the backend's data and
 * with the filters it has received.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { arrivals } from '../dev/backend/data/receivables';
import { type App, openApp } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

const isAt = (title: string) =>
  expect.poll(() => app.top().locator('.adm-nav-bar-title').innerText()).toBe(title);
const text = () => app.top().innerText();
const figures = () => app.top().locator('.view > .figures b').allInnerTexts();
const groups = 'POST Bill/Receivable/GetChargeSubjectReceivables';
/**
 * Looked up in the whole page, because the drawer doesn't belong to the page that `top()` gives.
 */
const drawer = () => app.page.locator('.drawer-detail');
const chip = (name: string) => drawer().getByRole('button', { name, exact: true });
const chosen = () => drawer().locator('[aria-pressed=true]').allInnerTexts();

async function openDrawer(): Promise<void> {
  await app.top().getByLabel('筛选').tap();
  // As long as the shield is there, it could take the next tap.
  await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
}

async function confirm(): Promise<void> {
  await app.button('确定').tap();
  await drawer().waitFor({ state: 'detached' });
}

test('who owes something leads to what is owed; groups, totals and chips belong to one filter', async () => {
  // What is owed for another contract stands by itself.
  const other = app.backend.data.receivables.find(
    ({ CustomerID, ContractID }) => CustomerID === 505 && ContractID !== 620_007,
  )!;
  other.ActualAccount = 0;
  await app.open('/fees/list');
  const debt = app.top().locator('.record', { hasText: '1801,1802' });
  // Takes the first run of digits and dots out of the text, the sum without its words.
  const [owed] = (await debt.locator('.debt').textContent())!.match(/[\d.]+/)!;
  await debt.tap();
  await isAt('衡信会计师事务所');
  // The figures begin with due, paid and owed, so the third must equal the sum in the list.
  await expect.poll(async () => (await figures())[2]).toBe(owed);
  const [due, paid] = await figures();
  expect(paid).not.toBe(due);
  // The other contract is owed for as well, but the request names only 620007, to which the tapped
  // row belongs.
  expect(app.backend.received(groups)[0].body).toMatchObject({
    CustomerID: '505',
    PaymentStatusList: [-1],
    BindTableIDList: [620_007],
  });

  // What is not confirmed doesn't count.
  await openDrawer();
  await drawer().getByText('HT-2024-0007').waitFor();
  const inForce = await chosen();
  expect(inForce.slice(0, 3)).toEqual(['已欠费', '全部', '全部']);
  await chip('已缴清').tap();
  // Going back closes the drawer without confirming, so 已缴清 must be forgotten when it opens again.
  await app.page.goBack();
  await drawer().waitFor({ state: 'detached' });
  await openDrawer();
  expect(await chosen()).toEqual(inForce);

  app.backend.disturb('Bill/Receivable', { status: 500, times: 2 });
  await app.button('重置').tap();
  await chip('已缴清').tap();
  await confirm();
  await app.button('重新加载').waitFor();
  // The failure hits the new filter. Sums or charges of the old one must not remain under it.
  expect(await figures()).not.toContain(owed);
  expect(await app.top().locator('.receivable').count()).toBe(0);
  await app.button('重新加载').tap();
  // Among charges that are fully paid, nothing is left to pay.
  await expect.poll(async () => (await figures())[2]).toBe('0.00');
  await app.top().locator('.receivable summary').first().tap();
  await expect.poll(text).toMatch(/到账日期\s+\d{4}年/);
  expect(await text()).not.toContain('未付金额');
  await openDrawer();
  await chip('2月').tap();
  await chip('3月').tap();
  await confirm();
  const asked = () => app.backend.received(groups).at(-1)!.body;
  // The months go out as numbers, both in one request. It is polled because the request follows
  // the closing of the drawer.
  await expect.poll(asked).toMatchObject({ PaymentStatusList: [999], StartMonths: [2, 3] });
});

test('what is due today has no days left, and is not in arrears yet', async () => {
  await app.open('/fees/customer/504');
  await app.top().getByText('暂无数据').waitFor();
  expect(await app.top().locator('.form-tips').count()).toBe(0);
  // Where there is nothing, a server has no sums either.
  app.backend.disturb('Bill/Receivable/GetSum', { status: 200, body: '0' });
  app.backend.disturb('Bill/Receivable/GetSum', { status: 200, body: {} });
  // `A%26B` stands for `A&B`; undecoded, or cut at the sign, the title would differ.
  await app.open('/fees/list/oweDetail/504/620006?customerName=A%26B');
  await isAt('A&B');
  // Two odd answers were prepared for the sums. One meets the opening of the page and the other
  // this second try, after which all four figures read as zero.
  await app.button('再试一次').tap();
  await expect.poll(figures).toEqual(['0.00', '0.00', '0.00', '0.00']);
  await openDrawer();
  await chip('已欠费').tap();
  await chip('未缴清').tap();
  await confirm();
  await app.top().locator('.receivable summary').last().tap();
  await expect.poll(text).toContain('（0天）');
});

test('a customer is found by name, and the words are offered again', async () => {
  await app.open('/fees/list');
  // Leaves a history that can't be parsed, before the search page is opened. The page has to work
  // in spite of it.
  await app.page.evaluate(() => localStorage.setItem('CustomerSelectHistory', '[{"key"'));
  await app.button('查账').tap();
  await isAt('费用查询');
  const search = app.page.getByPlaceholder('请输入客户名称');
  await search.fill('有限');
  await expect.poll(text).toContain('为您搜索到 8 条客户记录');

  // The delay shows that the old count goes away with the new words, not only when the answer is
  // there.
  app.backend.disturb('GetCustomerSelect', { delay: 800, status: 500 });
  await search.fill('澄明');
  await expect.poll(text).not.toContain('为您搜索到');
  await app.button('重新加载').waitFor();
  // A failed search must not read as if no customer had been found.
  expect(await text()).not.toContain('没有搜索到');
  await app.button('重新加载').tap();
  await expect.poll(text).toContain('为您搜索到 1 条客户记录');
  await app.top().getByText('澄明数据科技有限公司').tap();
  await isAt('澄明数据科技有限公司');
  await app.back();

  await search.fill('没有这家');
  await expect.poll(text).toContain('没有搜索到“没有这家”关键字');
  await search.fill('');
  // The words were kept because they led to a customer who was opened. A tap on them fills the
  // field and searches again.
  await app.top().getByText('澄明', { exact: true }).tap();
  await expect.poll(text).toContain('为您搜索到 1 条客户记录');
  expect(await search.inputValue()).toBe('澄明');
  await search.fill('');
  await app.top().getByLabel('删除 澄明').tap();
  await expect.poll(text).not.toContain('澄明');
  // With 澄明 removed the list is empty, so neither 有限 nor 没有这家 had been kept, and the broken text
  // is gone.
  expect(await app.page.evaluate(() => localStorage.getItem('CustomerSelectHistory'))).toBe('[]');
});

test('a payment tells what it has settled', async () => {
  // How much half a year costs depends on its days.
  const { receivables, contracts } = app.backend.data;
  // Takes the first payment as the backend derives it from the same receivables and contracts, so
  // the test holds whatever the sums are.
  const [{ Billing, ReceivableProcessList = [] }] = arrivals(receivables, contracts);
  const rent = ReceivableProcessList[0].ActualReceivable!.toFixed(2);
  await app.open(`/fees/accountDetail/${Billing.ID}`);
  await expect.poll(text).toContain(`到账金额：${Billing.BillingAmount} 元`);
  const [first] = await app.top().locator('.card .figures').allInnerTexts();
  // This charge was settled by a single payment: due, paid and this payment are the same, and
  // nothing is open.
  expect(first.split(/\s+/)).toEqual([rent, '应收', rent, '已收', '0.00', '未收', rent, '本期']);
  // What has been paid may have come in parts.
  const part = { SubjectName: '房租', ActualReceivable: 300, ActualAccount: 200, Amount: 50 };
  // Of 300 due, 200 are paid, which leaves 100 open, and this payment brought 50 of the 200. Four
  // different numbers show that none stands in another's place.
  const body = { Billing: { ID: 680_001 }, ReceivableProcessList: [part] };
  app.backend.disturb('GetBill', { status: 200, body });
  await app.page.reload();
  await expect.poll(text).toMatch(/300.00\s+应收\s+200.00\s+已收\s+100.00\s+未收\s+50.00\s+本期/);
});
