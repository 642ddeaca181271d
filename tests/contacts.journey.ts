/*
 * The address book is walked through here by people with different rights: some only read and
 * call, editors also add, change and delete. Each test starts a new app, signs in through enter
 * and then opens its route, so settings have to be added before that. The short helpers act on the
 * page on top, where tap picks the last of several equal texts. Checks compare the screen with the
 * requests that the backend received.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, addSettings, openApp, type Phone, signIn } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const office = '/home/oaContact/2614366373427197/物业管理处';
/**
 * A text can stand on the page more than once, which Playwright refuses to tap; the last match is
 * taken.
 */
const tap = (text: string) => app.top().getByText(text, { exact: true }).last().tap();
const title = (phone: Phone = app) => phone.top().locator('.adm-nav-bar-title').innerText();
const isAt = (text: string) => expect.poll(title).toBe(text);
const fill = (label: string, text: string) =>
  app.top().getByPlaceholder(`请输入${label}`, { exact: true }).fill(text);

/**
 * Signing in comes before the route is opened. Without a login name, the default of signIn
 * applies.
 */
async function enter(route: string, loginName?: string): Promise<void> {
  await app.open('/login');
  await signIn(app.page, loginName);
  await app.open(route);
}

test('the address book shows people and departments, calls, and comes back from any depth', async () => {
  await enter('/home', 'zhoumin');
  await app.page.locator('.menu').getByText('更多').tap();
  await app.page.locator('.menu').getByText('通讯录').tap();
  await isAt('物业管理处');
  const sections = app.top().locator('.adm-list');
  expect(await sections.first().innerText()).toContain('沈嘉宁');
  // The pattern starts at the heading, so 工程部 has to be the first department, followed by 8; \s+
  // also spans line breaks.
  expect(await sections.last().innerText()).toMatch(/^部门\s+工程部\s+8/);

  await tap('13800138022');
  await app.page.getByText('您确定要拨打：13800138022？').waitFor();
  await app.button('取消').tap();
  await isAt('物业管理处');

  // The second name contains a slash. Names are part of these routes, so it must not be taken for
  // the border between two segments.
  for (const name of ['工程部', '暖通/给排水班']) {
    await tap(name);
    await isAt(name);
  }
  await tap('钱文博');
  await isAt('通讯录详情');
  // The reload drops all that was in memory, and the three steps back below must still find every
  // level under its own title.
  await app.page.reload();
  await app.top().getByText('暖通工程师兼空调机房值班负责人').waitFor();
  for (const name of ['暖通/给排水班', '工程部', '物业管理处']) {
    await app.page.goBack();
    await isAt(name);
  }
});

test('editors add people, change them and delete them', async () => {
  // Whoever writes the settings may take an ID for a number or for a text.
  const wyglc = { ID: '2614366373427197', DeptName: '物业管理处' };
  await addSettings(app.page, { firmSettings: { qcID: 1, wyglc } });
  await enter(office);
  await app.button('添加').tap();
  await isAt('添加通讯录');
  await app.button('提交').tap();
  // The form reports one fault at a time: first the missing name, then the number that is too
  // short.
  await expect.poll(app.message).toBe('请填写姓名');
  await fill('姓名', '高翔');
  await fill('手机号码', '1380');
  await app.button('提交').tap();
  await expect.poll(app.message).toBe('手机号码格式不正确');
  await fill('手机号码', '13800139999');
  await tap('请选择部门');
  await app.page.locator('.popup').getByText('客服部').tap();
  await app.button('确定').tap();
  await app.page.locator('.popup').waitFor({ state: 'detached' });
  await app.button('提交').tap();
  await app.button('确定').tap();
  await isAt('物业管理处');
  // Compared in full, so that any further field would fail. Being the first request, it also shows
  // that the two faulty attempts were not sent.
  expect(app.backend.received('POST Q7415AddressBook')[0].body).toEqual({
    Name: '高翔',
    Mobile: '13800139999',
    DeptID: 14,
    DeptName: '客服部',
  });

  // What the form doesn't know yet is neither typed over nor sent.
  await tap('客服部');
  await tap('高翔');
  await app.button('编辑').waitFor();
  // The details have loaded by now, so this failure meets the form when it asks for the record
  // itself.
  app.backend.disturb('GET Q7415AddressBook/Q7415AddressBook/Get', { status: 500 });
  await app.button('编辑').tap();
  await app.button('重新加载').waitFor();
  expect(await app.top().getByText('提交').count()).toBe(0);
  await app.button('重新加载').tap();
  await fill('岗位', '客服专员');
  await app.button('提交').tap();
  await app.button('确定').tap();
  await isAt('通讯录详情');
  await app.top().getByText('客服专员').waitFor();
  // Only 岗位 was typed, and the number still has to travel along unchanged.
  expect(app.backend.received('PUT Q7415AddressBook')[0].body).toMatchObject({ Mobile: '13800139999' });

  app.backend.disturb('DELETE Q7415AddressBook', { status: 400, body: { errmsg: '联系人正在使用' } });
  // The row doesn't wait for the new list.
  app.backend.disturb('GetAddressBook', { delay: 4000 });
  // The first deletion meets the refusal set above and shows its reason, the second goes through.
  // Each message must vanish before the next is awaited.
  for (const outcome of ['联系人正在使用', '删除成功']) {
    await app.button('删除').tap();
    await app.button('确定').tap();
    await expect.poll(app.message).toContain(outcome);
    await app.page.getByRole('status').waitFor({ state: 'detached' });
  }
  await isAt('客服部');
  // The new list takes 4000 ms and this waits 1000 ms at most, so the row can only have gone
  // without it.
  await expect.poll(() => app.top().getByText('高翔').count(), { timeout: 1000 }).toBe(0);
});

test('nobody else may edit, and a private landline is not given away by its extension', async () => {
  await addSettings(app.page, { privateContactNames: ['沈嘉宁'] });
  await enter(`${office}/addressBookDetail/1004/addressBookAdd?id=1004`, 'wuhaifeng');
  // The address of the form was opened, but the details come up instead: the route itself is
  // barred, not just the button.
  await isAt('通讯录详情');
  // Tapping the extension must offer no call, and the full landline must not stand in the page
  // either.
  await app.top().getByText('804').tap();
  expect(await app.page.getByRole('dialog').count()).toBe(0);
  expect(await app.top().innerText()).not.toContain('88160110');
  expect(await app.top().getByRole('button', { name: '编辑' }).count()).toBe(0);
  for (const place of [office, '/home/addressBook']) {
    await app.open(`${place}/addressBookAdd`);
    // A name from the list is awaited first, since a page without its data would have no button in
    // any case.
    await app.top().getByText('沈嘉宁').waitFor();
    expect(await app.top().getByRole('button', { name: '添加' }).count()).toBe(0);
  }
});

test('everybody can be searched, and opens with the numbers', async () => {
  await enter('/home/addressBook', 'zhoumin');
  const names = () => app.top().locator('.row strong').allInnerTexts();
  await expect.poll(names).toContain('吴海峰');
  await app.page.getByPlaceholder('请输入关键字').fill('消防控制室');
  // Neither name contains the keyword, so the search has to look at more than names.
  await expect.poll(names).toEqual(['张永强', '徐卫平']);
  await tap('张永强');
  await isAt('通讯录详情');
  await app.top().getByText('13800138155').waitFor();
  await app.page.goBack();
  // The search must survive the visit to the details, with the same two people in the same order.
  await expect.poll(names).toEqual(['张永强', '徐卫平']);
});
