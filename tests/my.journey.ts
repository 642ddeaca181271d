/*
 * Drives the pages under /my from the sign-in on: profile, face photo, signing out, message
 * settings, favorites and versions. Before each test a new app is opened, the shell is installed
 * in its page and the same person signs in. The tests then steer both sides, the shell through
 * `answers` and the server through `app.backend.disturb`, and read what was sent from `shell.sent`
 * and `app.backend.received`. Where a second person or a plain browser is needed, `app.newPhone`
 * gives another page beside the first.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Answer } from '../dev/shell/connectShell';
import { type App, openApp, type Phone, signIn } from './app';
import { moveFingers } from './fingers';
import { installShell } from './shell';

let app: App;
let page: Page;
/**
 * The tests add and delete entries while the page runs, and the shell was handed this very object.
 * It must therefore be emptied in place; a new object would never reach the shell.
 */
const answers: Record<string, Answer> = {};
let shell: Awaited<ReturnType<typeof installShell>>;

beforeEach(async () => {
  app = await openApp();
  page = app.page;
  for (const action of Object.keys(answers)) delete answers[action];
  // Installed before the first page opens, as the sign-in already sends the shell its push tags,
  // which a test below counts.
  shell = await installShell(page, { kind: 'android', answers });
  await app.open('/login');
  await signIn(page, 'linxiaotong');
});
afterEach(() => app.close());

/**
 * The default is looked up at each call, so it is the app of the current test. Polling allows for
 * routes that change only after an answer.
 */
const isAt = (route: string, phone: Phone = app) => expect.poll(phone.route).toBe(`#${route}`);
/**
 * Needed between two checks of `app.message`, or the first message could be taken for the second.
 */
const toastGone = () => page.getByRole('status').waitFor({ state: 'detached' });

test('the personal page leads to its places, and says what the shell makes of the cache', async () => {
  // The server knows no access card of hers.
  app.backend.disturb('GetByAccountID', { status: 204 });
  await page.getByText('我的', { exact: true }).click();
  await page.locator('.person').getByText('行政部').waitFor();
  await page.locator('.my-face').getByText('未认证').waitFor();
  // Each pair holds the entry to tap and a text that the page behind it must show.
  for (const [entry, title] of [
    ['修改密码', '修改密码'],
    ['手机换绑', '换绑手机'],
    ['关于我们', '关于'],
    ['建议反馈', '反馈主题'],
  ]) {
    await page.locator('.my-entries').getByText(entry).click();
    await app.top().getByText(title).first().waitFor();
    await page.goBack();
    await isAt('/my');
  }

  answers.cleanCache = { refuse: { errmsg: '空间不足' } };
  await page.getByText('清理缓存').click();
  await app.button('确定').click();
  await expect.poll(app.message).toContain('空间不足');
  // Without the entry the shell no longer refuses, so the same taps now succeed.
  delete answers.cleanCache;
  await toastGone();
  await page.getByText('清理缓存').click();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('清理成功');
  await isAt('/my');
});

test('a face photo is taken, asked for, rejected, asked for again and passed', async () => {
  // Reads are left out, so that the order of the writes can be compared at the end.
  const requests = () =>
    app.backend.received('Q7415AuthDataChangeLog').filter(({ method }) => method !== 'GET');
  // Opened by its address, the form waits for the card that it is about.
  app.backend.disturb('GetByAccountID', { delay: 1500, times: 3 });
  await app.open('/my/face/1008/faceChange');
  await page.getByText('人脸变更申请').waitFor();
  // Holds only while the delayed card is under way; the line after it waits for the button that
  // comes with the card.
  expect(await app.button('提交').count()).toBe(0);
  await app.button('提交').waitFor();
  await page.goBack();
  await page.getByText('我的', { exact: true }).click();
  // Without a photo nobody is certified.
  await page.locator('.my-face').getByText('未认证').waitFor();
  await app.button('查看').click();
  await app.button('人脸变更').click();

  answers.faceCollection = { refuse: { errmsg: '没有相机权限' } };
  await page.getByLabel('拍照').click();
  await expect.poll(app.message).toContain('没有相机权限');
  delete answers.faceCollection;
  await toastGone();
  await page.getByLabel('拍照').click();
  await page.locator('.face-collect-img').waitFor();

  // The photo is there but the reason isn't, so this try stops at the form, and no write is
  // counted for it.
  await app.button('提交').click();
  await page.locator('.fault').getByText('请填写变更原因').waitFor();
  await page.getByPlaceholder('请输入变更原因').fill('换了发型');
  // The answer to the request gets lost: the next try changes it, as only that brings its photo.
  app.backend.disturb('POST Q7415AuthCenter', { lose: true });
  await app.button('提交').click();
  await app.button('确定').click();
  await app.button('知道了').click();
  // Then the photo is turned down: that is no success.
  app.backend.disturb('FaceCheck', { status: 200, body: { code: 500, message: '照片模糊' } });
  // The check answers with status 200 and puts its failure in the body, so the code there has to
  // be read as well. The form stays open for another try.
  await app.button('提交').click();
  await app.button('确定').click();
  await expect.poll(app.message).toContain('保存人脸失败（照片模糊）');
  await isAt('/my/face/1008/faceChange');
  await toastGone();
  await app.button('提交').click();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('提交成功');
  // One write for each confirmed try: the POST whose answer got lost, the PUT whose photo was
  // turned down, and the PUT that went through. A second POST would mean a duplicate request.
  expect(requests().map(({ method }) => method)).toEqual(['POST', 'PUT', 'PUT']);
  await isAt('/my/face/1008');
  await page.locator('.photos img').waitFor();
  expect(await page.locator('.foot').count()).toBe(0);

  // The auditor is read from the newest document rather than written down here, so the test
  // follows whomever the backend has chosen.
  const { auditor } = app.backend.data.documents.at(-1)!;
  const { LoginName } = app.backend.data.people.find(({ ID }) => ID === auditor)!;
  const office = await app.newPhone();
  await office.open('/login');
  await signIn(office.page, LoginName);
  await office.open('/my/face/1008?isProcess=1');
  await office.page.locator('.photos img').waitFor();
  await office.button('驳回').click();
  // The first confirmation has no reason and must be refused; the dialog stays open for the text.
  await office.button('确定').click();
  await expect.poll(office.message).toBe('请填写驳回原因');
  await office.page.locator('.adm-dialog-body textarea').fill('光线太暗');
  await office.button('确定').click();
  await expect.poll(office.message).toBe('驳回成功');
  await isAt('/home', office);

  await page.goBack();
  await page.locator('.my-face').getByText('变更驳回：光线太暗').waitFor();
  await app.button('查看').click();
  await app.button('重新提交').click();
  // The reason comes back from the rejected request, so only the photo has to be taken again.
  expect(await page.getByPlaceholder('请输入变更原因').inputValue()).toBe('换了发型');
  await page.getByLabel('拍照').click();
  await page.locator('.face-collect-img').waitFor();
  // What doesn't get through is sent until it does, also when the app is closed meanwhile.
  app.backend.disturb('FaceCheck', { delay: 60_000 });
  await app.button('提交').click();
  await app.button('确定').click();
  // With the check held back for a minute, the form reports success and leaves while the photo is
  // still being sent.
  await expect.poll(app.message).toBe('提交成功，照片上传中');
  await isAt('/my/face/1008');
  // Counts only the checks that carry a TableID; others to the same address don't matter here.
  const photos = () => app.backend.received('FaceCheck').filter(({ body }) => body.TableID).length;
  const sent = photos();
  // The reload ends the page with its pending request. One more check than before then shows that
  // the new page has taken the photo up again by itself.
  await page.reload();
  await expect.poll(photos).toBe(sent + 1);

  await office.open('/my/face/1008?isProcess=1');
  await office.button('通过').click();
  await office.button('确定').click();
  await expect.poll(office.message).toBe('审核通过成功');
  // Leaving first makes the card load anew, now with the passed request.
  await page.goBack();
  await app.open('/my/face/1008');
  await app.button('人脸变更').waitFor();
  await page.locator('.item-img').waitFor();
});

test('signing out works without a network, and the next person sees nothing of the last', async () => {
  await app.open('/my');
  await page.locator('.person').getByText('行政部').waitFor();
  // Cut off before the tap, so signing out can't depend on an answer from the server.
  await page.context().setOffline(true);
  await app.button('退出登录').click();
  await isAt('/login');
  await page.getByPlaceholder('请输入用户名').waitFor();
  const keys = await page.evaluate(() => Object.keys(localStorage).join());
  // The names are joined with commas, so the first two patterns find a name that begins with
  // Token, whether it is the first or a later one: "a,token1" matches, "myToken" doesn't. The
  // other two match anywhere, and case doesn't count.
  expect(keys).not.toMatch(/^Token|,Token|UID_|scenes/i);
  expect(shell.sent('jpushRemove')).toHaveLength(1);
  expect(shell.sent('noReadCount').at(-1)).toBe(0);
  // Opening a page by its address must not bring the person back either.
  await app.open('/my');
  await isAt('/login');

  await page.context().setOffline(false);
  await signIn(page, 'guchen');
  app.backend.disturb('GET ', { delay: 1500, times: 20 });
  await page.getByText('我的', { exact: true }).click();
  await page.locator('.person').waitFor();
  // Read while the delayed answers are still out: whatever the page shows now comes from the phone
  // itself, so leftovers of the last person would be seen here.
  expect(await app.top().innerText()).not.toMatch(/林晓彤|行政部|已认证/);
  await page.locator('.person').getByText('招商部').waitFor();
});

test('message settings show what the server has, and keep the pushes of the sign-in', async () => {
  // Gives the attribute as text, hence the comparisons with 'true' and 'false'.
  const isOn = (name: string) =>
    page.locator('.adm-list-item', { hasText: name }).getByRole('switch').getAttribute('aria-checked');
  const tap = (name: string) => page.locator('.adm-list-item', { hasText: name }).getByRole('switch').click();
  // The tags are sent as one text joined by commas. Before anything is sent this gives
  // ['undefined'], of length 1, so the poll for 11 goes on.
  const lastTags = () => String(shell.sent('jpushRegisterTag').at(-1)).split(',');
  await expect.poll(lastTags).toHaveLength(11);
  await app.open('/my/setting');
  await page.getByText('合同').waitFor();
  // Opening the settings must leave the tags of the sign-in as they are.
  expect(lastTags()).toHaveLength(11);

  app.backend.disturb('CancelTake', { status: 400, body: { errmsg: '暂时不能修改' } });
  await tap('合同');
  await expect.poll(app.message).toContain('暂时不能修改');
  // The refused change leaves the switch on.
  expect(await isOn('合同')).toBe('true');
  // The change arrives, and only the answer of the list that follows doesn't.
  app.backend.disturb('GetAllScene', { status: 500 });
  await tap('合同');
  await expect.poll(() => isOn('合同')).toBe('false');
  // One type fewer, 11 to 10, though the list couldn't be loaded again: the tags follow the change
  // itself.
  expect(lastTags()).toHaveLength(10);

  await tap('接收新消息通知');
  await page.getByText('接收消息类型').waitFor({ state: 'detached' });
  // Compares the whole list, so a second message to the shell would fail it too.
  expect(shell.sent('jpush')).toEqual([false]);
  await page.reload();
  await page.getByText('接收新消息通知').waitFor();
  expect(await isOn('接收新消息通知')).toBe('false');
});

test('a favorite opens its record, and goes when the server has removed it', async () => {
  // Done before the list is opened, so that its first load finds them under the person signed in.
  app.backend.data.favorites.forEach(favorite => {
    favorite.ownerID = 1008;
  });
  await app.open('/my/favorites');
  const row = (text: string) => page.locator('.favorite-row', { hasText: text });
  await page.locator('.adm-tabs-tab', { hasText: '审批' }).click();
  // Waits until the tab has filtered the list; before that the rows of all kinds are still there.
  await expect.poll(() => page.getByText('远禾供应链租赁合同').count()).toBe(0);
  await row('回老家办理房产过户').click();
  await expect.poll(() => page.url()).toMatch(/\/my\/favorites\/detail\/\d+\/2$/);
  await app.top().getByText('同意，请交接好前台工作').waitFor();
  await page.goBack();
  await isAt('/my/favorites');

  await page.locator('.adm-tabs-tab', { hasText: '全部' }).click();
  // Two requests are under way; the answer to the first comes last.
  app.backend.disturb('Favorites/Index/GetPaged', { delay: 1000 });
  // The 800 ms between the two characters are shorter than the 1000 ms of delay, so the search for
  // both starts while that for the first is out.
  await page.getByPlaceholder('搜索').pressSequentially('合同', { delay: 800 });
  await expect.poll(() => page.locator('.favorite-row').count()).toBe(2);
  // Long enough for the late answer to arrive. If it were taken, the rows of the shorter text
  // would replace the two.
  await page.waitForTimeout(1200);
  expect(await page.locator('.favorite-row').count()).toBe(2);

  // Swipes 140 pixels to the left to bring out the button: in a row at x 0 that is 390 wide, the
  // finger goes from 350 to 210.
  const remove = async (title: string) => {
    const { x, y, width } = (await row(title).boundingBox())!;
    await moveFingers(page, { from: [x + width - 40, y + 30], to: [x + width - 180, y + 30] });
    await row(title).getByText('删除').click();
  };
  app.backend.disturb('DELETE Favorites', { status: 400, body: { errmsg: '暂时不能删除' } });
  await remove('远禾');
  await expect.poll(app.message).toContain('暂时不能删除');
  expect(await row('远禾').count()).toBe(1);
  await toastGone();
  app.backend.disturb('Favorites/Index/GetPaged', { delay: 3000 });
  await remove('远禾');
  await expect.poll(app.message).toBe('删除成功');
  // Not polled: the new list is held back for 3 seconds, so the row has to go with the deletion
  // and not with the next load.
  expect(await row('远禾').count()).toBe(0);

  // The other one has been removed on another phone.
  await toastGone();
  // The delayed load has to end first. Were it answered after the favorites are emptied, the row
  // could vanish before it is tapped.
  await app.top().locator('[aria-busy=false]').waitFor();
  app.backend.data.favorites = [];
  // The event is sent straight to the button, which needs no swipe to be in reach.
  await page.locator('.favorite-row').getByText('删除').dispatchEvent('click');
  await expect.poll(app.message).toContain('收藏不存在');
  await page.locator('.favorite-row').waitFor({ state: 'detached' });
});

test('what only the app can do says so in a browser', async () => {
  // No shell is installed on this phone, so its pages have to do without one.
  const browser = await app.newPhone();
  await browser.open('/login');
  await signIn(browser.page, 'linxiaotong');
  const says = (text: string) => expect.poll(browser.message).toBe(text);
  await browser.open('/my');
  await browser.page.getByText('清理缓存').click();
  await says('网页版无需清理缓存');
  await browser.open('/my/about');
  await browser.page.getByText('版本更新', { exact: true }).click();
  await says('网页版重新打开即为最新版本');
  await browser.open('/my/face/1008/faceChange');
  await browser.page.getByLabel('拍照').click();
  await says('请在手机 App 中拍摄人脸照片');
  // The tap must not leave a picture behind either.
  expect(await browser.page.getByAltText('人脸信息').count()).toBe(0);
});

test('the versions are those of the shell and of the server', async () => {
  answers.checkNewVersion = { refuse: { errmsg: '请连接无线网络后更新' } };
  await app.open('/my/about');
  // Found by the part of its name that stays the same, as a tap changes the rest from (R) to (K).
  const label = page.getByRole('button', { name: /测试版/ });
  await expect.poll(() => label.innerText()).toBe('测试版(R): 3.2.1.16');
  await page.getByText('有新版本更新').waitFor();
  await label.click();
  await expect.poll(() => label.innerText()).toBe('测试版(K): 3.2.1');
  await page.getByText('版本更新', { exact: true }).click();
  await expect.poll(app.message).toContain('请连接无线网络后更新');
  await toastGone();
  await page.getByText('新功能介绍').click();
  await page.getByText('人脸认证可查看驳回原因').waitFor();
});
