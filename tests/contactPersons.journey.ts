/*
 * Contact persons are listed, called, edited, shared and deleted here, with the rights of whoever
 * is signed in. Each test gets a new app, and with it the row, call, isAt and field helpers, which
 * look at the page on top. Refusals are played through disturb and spoil a single request, so that
 * the same button is pressed again right after and succeeds. What the backend received then shows
 * which attempts left the phone at all.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp } from './app';
import { installShell } from './shell';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

const names = () => app.top().locator('.row strong').allInnerTexts();
const row = (name: string) => app.top().locator('.row', { hasText: name });
const call = (name: string) => row(name).getByLabel('拨打电话').tap();
const isAt = (title: string) =>
  expect.poll(() => app.top().locator('.adm-nav-bar-title').innerText()).toBe(title);
const field = (name: string) => app.top().getByPlaceholder(`请输入${name}`, { exact: true });

/** Taps a button, agrees, and waits for what is said about it. */
async function decide(button: string, outcome: string): Promise<void> {
  await app.button(button).tap();
  await app.button('确定').tap();
  await expect.poll(app.message).toContain(outcome);
  // The message has to be gone before this returns. Otherwise the next decision could read the old
  // one and pass before its own answer came.
  await app.page.getByRole('status').waitFor({ state: 'detached' });
}

test('a person is found, reached through whoever may call, and deleted unless it is the last one', async () => {
  await app.open('/contactPersons');
  await expect.poll(() => row('安娜').locator('.letter').innerText()).toBe('安');
  await call('韩悦');
  const prompt = await app.page.getByRole('dialog').innerText();
  // For this person the call goes to the one in charge, and her own number must not appear in the
  // prompt.
  expect(prompt).toContain('系统将拨打负责人 沈嘉宁 13800138022');
  expect(prompt).not.toContain('13957120023');
  await app.button('取消').tap();
  await call('安娜');
  await app.page.getByText('您确定要拨打0571-88160320,6？').waitFor();
  await app.button('取消').tap();

  await app.top().getByText('重要', { exact: true }).tap();
  await expect.poll(names).not.toContain('韩悦');
  // The words are parted by a space, and both persons must still be found.
  await app.page.getByPlaceholder('请输入客户名称').fill('澄明 数据');
  await expect.poll(names).toEqual(['安娜', '周雅']);
  await row('安娜').locator('strong').tap();
  await isAt('个人资料');
  await app.button('信息').tap();
  await app.page.getByText('该联系人暂无手机号').waitFor();
  await app.button('取消').tap();
  // The status is 200, yet a body of false means that nothing was deleted. The page must stay open
  // and say so.
  app.backend.disturb('DELETE Personal', { status: 200, body: false });
  await decide('删除', '服务器没有接受');
  await isAt('个人资料');
  await decide('删除', '已删除联系人');

  await isAt('联系人');
  await expect.poll(names).toEqual(['周雅']);
  await row('周雅').locator('strong').tap();
  // With one person left the deletion is refused and the page stays.
  await decide('删除', '请确保该联系人的关联项目至少拥有一名联系人');
  await isAt('个人资料');
  // Of three decisions only two were sent: the one answered with false and the one that worked.
  // The last person was refused before any request.
  expect(app.backend.received('DELETE Personal')).toHaveLength(2);
});

test('the form changes what has loaded, and a refusal leaves it as it was filled in', async () => {
  // Where nothing says that a person is shared, it stays with who entered it.
  app.backend.data.contacts.find(({ ID }) => ID === 3013)!.IsShare = undefined;
  await app.open('/contactPersons/contactOtherDetail/3013');
  await app.button('编辑').waitFor();
  // Set only once the details are shown, so that the failure meets the form's own request. A form
  // without its data must offer no way to save.
  app.backend.disturb('GET Personal/Index/Get/', { status: 500 });
  await app.button('编辑').tap();
  await app.button('重新加载').waitFor();
  expect(await app.top().getByRole('button', { name: '保存' }).count()).toBe(0);
  await app.button('重新加载').tap();

  // Saving straight away shows that the name is still empty and required.
  await app.button('保存').tap();
  await expect.poll(app.message).toBe('姓名必填。');
  await field('联系人姓名').fill('安娜');
  await field('电话号码').fill('13957120999');
  await app.top().getByText('普通', { exact: true }).tap();
  // Both refusals come with status 200: an object with a message, whose words are shown as they
  // are, and a bare false, which gets a general text. After either, the typed number must still
  // stand in the form.
  for (const [body, told] of [
    [{ ErrorMsg: '该手机号已有联系人' }, '该手机号已有联系人'],
    [false, '服务器没有接受'],
  ] as const) {
    app.backend.disturb('PUT Personal', { status: 200, body });
    await app.button('保存').tap();
    await expect.poll(app.message).toContain(told);
    expect(await field('电话号码').inputValue()).toBe('13957120999');
  }
  await app.button('保存').tap();
  await isAt('个人资料');
  // The page lists two tags while the request below carries three, because 老客户 is kept though it
  // isn't shown.
  await app.top().getByText('重要,普通').waitFor();
  // The tag that is no longer given keeps its name.
  expect(app.backend.received('PUT Personal').pop()!.body).toMatchObject({
    Position: '财务负责人',
    IsShare: false,
    TagIDs: '重要,老客户,普通',
    TagNames: '重要,老客户,普通',
  });
});

test('only who entered a person shares it; its numbers show from then on', async () => {
  await app.open('/contactPersons/contactOtherDetail/3016');
  await app.button('设为共享联系人').waitFor();
  // Checked before sharing, so that the number appearing further down is proved to come from it.
  expect(await app.top().innerText()).not.toContain('13957120302');
  // The first attempt is turned down and must leave the button as it was, since the second
  // decision taps the same one.
  app.backend.disturb('PUT Personal', { status: 200, body: false });
  await decide('设为共享联系人', '服务器没有接受');
  await decide('设为共享联系人', '修改成功');
  await app.button('还原共享联系人').waitFor();
  await app.top().getByText('13957120302').waitFor();

  await app.open('/contactPersons/contactOtherDetail/3018/contactEdit/3018');
  await app.top().getByText('只有录入人可以修改该联系人').waitFor();
  expect(await app.top().getByRole('button', { name: '保存' }).count()).toBe(0);
  await app.open('/contactPersons/contactOtherDetail/3018');
  // The name is awaited first. On a page that is still loading, the missing foot would prove
  // nothing.
  await app.top().getByText('骆天成').waitFor();
  expect(await app.top().locator('.foot').count()).toBe(0);
});

test('a person leads to the record that he belongs to', async () => {
  // One person for each kind of record: customer, contract, project and clue. The same link has to
  // find a different page each time.
  for (const [id, owner, title] of [
    [3001, '澄明数据科技有限公司', '客户详情'],
    [3014, '远禾供应链租赁合同', '合同详情'],
    [3016, '澄明数据扩租项目', '项目详情'],
    [3020, '陆文斌', '线索详情'],
  ] as const) {
    await app.open(`/contactPersons/contactDetail/${id}`);
    await app.top().locator('.link', { hasText: owner }).tap();
    await isAt(title);
  }
});

test('a card that could not be read leaves no menu over the list', async () => {
  // The shell reports success but brings nothing that was read, and this has to end in the same
  // message as a failure.
  const answers = { scanBusinessCard: { succeed: { data: '' } } };
  await installShell(app.page, { kind: 'ios', answers });
  await app.open('/contactPersons');
  await app.button('添加').tap();
  await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
  await app.button('扫名片').tap();
  await expect.poll(app.message).toBe('名片识别失败,请重新操作!');
  // Until the menu has gone, its 手动添加 could be taken for that of the menu opened next.
  await app.button('手动添加').waitFor({ state: 'detached' });
  await app.button('添加').tap();
  await app.button('手动添加').tap();
  await isAt('添加联系人');
});
