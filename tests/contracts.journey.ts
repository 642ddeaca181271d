/*
 * Drives the contract pages in a browser against a backend whose data the tests read and change
 * directly and whose answers they can make fail. Each test opens its own app in gallery mode on
 * the contract list, and closes it afterwards. The helpers look into `app.top()`, the page that
 * lies uppermost, so the same helper speaks of the list first and of an opened contract later.
 * What a tap has asked for comes later than the tap, so a test polls or waits for it before it
 * looks for what must be absent.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp } from './app';
import { turnWheel } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
  await app.open('/contracts/list');
});
afterEach(() => app.close());

/**
 * These are functions rather than values, so that `expect.poll` can call them again until the page
 * has caught up.
 */
const title = () => app.top().locator('.adm-nav-bar-title').innerText();
const tenants = () => app.top().locator('.record strong').allInnerTexts();
const text = () => app.top().innerText();
const tap = (name: string) => app.top().getByText(name).first().tap();

/**
 * The button in the title opens the choice of kinds. The kinds themselves are looked up through
 * `app`, not within the top page.
 */
async function choose(kind: string): Promise<void> {
  await app.top().locator('.adm-nav-bar-title button').tap();
  await app.button(kind).tap();
}

/**
 * Ticks the choices one after the other; only the last tap, on 确定, confirms them together.
 */
async function narrow(...choices: string[]): Promise<void> {
  await app.button('筛选').tap();
  for (const choice of choices) await app.button(choice).tap();
  await app.button('确定').tap();
}

test('the list shows what its title, tabs and drawer say', async () => {
  await expect.poll(title).toBe('租赁合同(4)');
  await expect.poll(tenants).toContain('衡信会计师事务所');
  await expect.poll(text).toMatch(/\[ 已逾期 \] 衡信会计师事务所[\s\S]+\(-3天\)/);

  await narrow('已续租', '已退租');
  await expect.poll(title).toBe('租赁合同(3)');
  // Two statuses are ticked at once, and no single tab stands for both, so none may be pressed.
  expect(await app.top().locator('.stages [aria-pressed=true]').count()).toBe(0);

  // Statuses that are ticked among leases hide no sales contract, and a total belongs to its own kind.
  app.backend.disturb('GET Contract/Index/GetPaged', { status: 500 });
  await choose('销售合同');
  await app.button('重新加载').waitFor();
  // The 3 counted the leases. As long as no total of the sales contracts has arrived, the title
  // has to stand without a number.
  expect(await title()).toBe('销售合同');
  await app.button('重新加载').tap();
  await expect.poll(title).toBe('销售合同(3)');

  // The first stage takes the list from 3 to 2, and the name then leaves one of these.
  await app.top().locator('.stages button').first().tap();
  await expect.poll(title).toBe('销售合同(2)');
  await app.page.getByPlaceholder('请输入客户名称').fill('安禾');
  await expect.poll(tenants).toEqual(['安禾医疗器械有限公司']);
  await tap('安禾医疗器械');
  await app.top().getByText('当前付款计划:第3批').waitFor();
  // What is due today has no days left, and none too few.
  await expect.poll(text).toContain('(0天)');
  expect(await text()).not.toContain('开票信息');
});

test('related contracts lie upon each other, each with its own record, files and filter', async () => {
  // Leaves one charge unpaid before the contract is opened. If everything were paid, the first two
  // figures would be equal, and mixing them up would go unnoticed.
  app.backend.data.receivables.find(({ ContractID }) => ContractID === 620_002)!.ActualAccount = 0;
  await tap('澄明数据科技');
  await app.top().getByText('应收明细 (17)').waitFor();
  const [due, paid, open] = (await app.top().locator('.figures b').allInnerTexts()).map(Number);
  expect(paid).not.toBe(due);
  // One decimal place allows a difference below 0.05, which covers the rounding of a subtraction
  // in floating point.
  expect(open).toBeCloseTo(due - paid, 1);
  await app.top().getByText('费用项目：全部').tap();
  await turnWheel(app, '租金');
  await app.top().getByText('费用项目：租金').waitFor();
  // 17 charges are listed without a filter, and 8 of them remain for the rent.
  expect(await app.top().locator('.receivable').count()).toBe(8);

  await app.top().getByRole('tab', { name: '基本信息' }).tap();
  expect(await app.top().locator('.figures').count()).toBe(0);
  // The numbers are read from the backend's data, in the order in which the contracts are opened:
  // each one is reached from the page of the one before.
  const [own, former, first] = [620_002, 620_003, 620_004].map(
    id => app.backend.data.contracts.find(({ ID }) => ID === id)!.ContractNo!,
  );
  for (const number of [former, first]) {
    await tap(number);
    // The contract below is filtered by 租金, but one that is newly opened starts with 全部.
    await app.top().getByText('费用项目：全部').waitFor();
    await app.top().getByRole('tab', { name: '基本信息' }).tap();
    if (number === former) await app.top().getByText(`房屋租赁合同 ${former}.txt`).waitFor();
  }
  // The last contract has no such file, so the name would show only if files of a contract below
  // had come through.
  expect(await text()).not.toContain('房屋租赁合同');
  // Two steps back uncover the contract that was opened first. It must still have its own file,
  // and the filter 租金 that was set before the others were laid upon it.
  await app.back();
  await app.back();
  await app.top().getByText(`房屋租赁合同 ${own}.txt`).waitFor();
  await app.top().getByRole('tab', { name: '费用信息' }).tap();
  await app.top().getByText('费用项目：租金').waitFor();

  await app.top().getByRole('tab', { name: '基本信息' }).tap();
  await tap('澄明数据扩租项目');
  await expect.poll(app.route).toContain('/contractdetails/620002/projectdetails/630001');
});

test('a small phone with large type shows every sum whole, and many rooms leave room for the fees', async () => {
  const contract = app.backend.data.contracts.find(({ ID }) => ID === 620_002)!;
  // Sixty rooms make a text that could push everything else off a small screen.
  contract.RoomFullNames = Array(60).fill('A座/澜湾商务园/1206').join(',');
  await app.page.setViewportSize({ width: 320, height: 640 });
  // `html:root` is more specific than a plain `:root`, so these sizes win over such a rule
  // wherever it stands.
  const content = 'html:root { --text-s: 18.2px; --text-m: 20.8px; --text-l: 23.4px }';
  await app.page.addStyleTag({ content });
  await tap('澄明数据科技');
  const sums = app.top().locator('.figures b');
  await sums.first().waitFor();
  // Runs inside the page, so it can't use variables of the test. A content wider than its box is
  // cut: a sum of 90 pixels in a box of 80 counts, one of 80 doesn't.
  const cut = (parts: Element[]) => parts.filter(part => part.scrollWidth > part.clientWidth).length;
  expect(await sums.evaluateAll(cut)).toBe(0);
  // Of the 640 pixels of height, the scrolling part has to keep more than 150.
  expect(
    await app
      .top()
      .locator('.body')
      .evaluate(body => body.clientHeight),
  ).toBeGreaterThan(150);
});

test('every kind says what belongs to it', async () => {
  const said: [id: number, ...texts: string[]][] = [
    [620_005, '固定租金+超额提成', '堂食（扣率：6%）', '保底销售额: 1200000 元'],
    [620_008, '[ 退房中 ]', '[ 押 自定义 付 整周期 ]'],
    [620_010, '[ 退回 ]', '租金低于底价，请重新报批。', '应收明细 (0)'],
    [620_011, '暂无原因'],
    [620_014, '[ 押 3 付 12 ]', '12  元/月/㎡'],
    [620_016, '澜湾商务园/B座/701 [220㎡]', '21,000  元/㎡'],
    [620_019, '澜湾商务园（注册地址）', '500  元'],
  ];
  await expect.poll(title).toBe('租赁合同(4)');
  for (const [id, ...texts] of said) {
    await app.open(`/contracts/list/contractdetails/${id}`);
    await app.top().getByText('应收明细').waitFor();
    // The message names the contract, since the same line checks all rows of the table.
    for (const expected of texts) await expect.poll(text, { message: String(id) }).toContain(expected);
  }
});

test('a contract that can’t be loaded says so, and a part that fails leaves the others', async () => {
  // This name ends in a slash, which sets it apart from `GetPaged` and `GetBusinessConfig`.
  app.backend.disturb('GET Contract/Index/Get/', { status: 500 });
  app.backend.disturb('GET File/Index/GetAll', { status: 500 });
  // How several charges are paid is a setting of the park.
  app.backend.disturb('GET Contract/Index/GetBusinessConfig', { status: 500 });
  // Gives the charges the modes 0, 1, 2 and so on, so that no two of them share one.
  app.backend.data.contractTerms.get(620_001)!.Subjects!.forEach(({ Subject }, index) => {
    Object.assign(Subject!, { SettlementMode: index });
  });
  // The wait is set up before the tap, or the answer could pass unseen. Once it has come, the
  // failure meant for the files is used up, and the files can load later on.
  await Promise.all([app.page.waitForResponse(/File\/Index\/GetAll/), tap('远禾供应链')]);
  await app.top().getByText('页面没有加载出来').waitFor();
  await app.button('重新加载').tap();
  await app.top().getByText('应收明细').waitFor();
  await app.top().getByText('再试一次').tap();
  await app.top().getByText('[ 押 3 ]').waitFor();
  await app.top().getByRole('tab', { name: '基本信息' }).tap();
  await app.top().getByText('房屋租赁合同').waitFor();

  await app.open('/contracts/surrender/620008');
  await app.top().getByText('待结算').waitFor();
  await expect.poll(text).toContain('部分退租');
  await app.top().getByRole('tab', { name: '合同信息' }).tap();
  await app.top().getByText('[ 押365 付365 ]').waitFor();
});
