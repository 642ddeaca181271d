/*
 * Follows one person through the pages for phone number, password, personal data, head picture and
 * signature, on a browser that presents itself as an iPhone. Requests are refused, delayed,
 * dropped or answered into the void, and the tests check that the entries survive and the backend
 * ends up with the right data. Each test starts signed in on a fresh app. Several steps depend on
 * one request being still open when the next action happens, so their order and delays matter.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, iPhone, openApp, signIn } from './app';
import { moveFingers } from './fingers';

const password = 'Gongdan2026';
/** The browser itself tries some more times. */
const offline = { drop: true, times: 20 };

let app: App;
let page: Page;

beforeEach(async () => {
  app = await openApp({ userAgent: iPhone });
  page = app.page;
  // Nobody has written his signature yet.
  const { data } = app.backend;
  data.files = data.files.filter(file => file.BindTableName !== 'TQFlowSign');
  await app.open('/login');
  await signIn(page);
});
afterEach(() => app.close());

/**
 * Read anew with each call, since the tests change this record and the backend does too.
 */
const me = () => app.backend.data.people[0];
const field = (placeholder: string) => app.top().getByPlaceholder(placeholder);
const row = (title: string) => app.top().locator('.adm-list-item', { hasText: title });

test('a new number: every refusal keeps what was typed, and the code can be asked for again', async () => {
  await app.open('/my/changeMobile');
  await app.top().getByText('已绑定手机号：13800138001').waitFor();
  const askForCode = () => app.top().getByText('获取验证码').click();
  const mobile = '13700001111';

  await askForCode();
  await expect.poll(app.message).toBe('登录密码必填。');
  // The message doesn't keep anybody from the field that it asks for.
  const { x, y } = (await field('请输入密码').boundingBox())!;
  // Tapped by coordinates and not through the locator, so a message that covered the field would
  // catch the tap and the focus would stay away.
  await page.touchscreen.tap(x + 9, y + 9);
  await expect.poll(() => field('请输入密码').evaluate(input => input === document.activeElement)).toBe(true);
  await field('请输入密码').fill('wrong');
  // Country code and spaces are accepted: the answer complains of the password alone, and the code
  // is later found under the plain number.
  await field('请输入手机号').fill('+86 137 0000 1111');
  await askForCode();
  await expect.poll(app.message).toContain('登录密码错误');
  await field('请输入密码').fill(password);
  app.backend.disturb('SendEditMobileCode', offline);
  await askForCode();
  await expect.poll(app.message).toContain('网络不稳定');
  // Takes away what is left of the twenty dropped requests, so the next one gets through.
  app.backend.calm();
  await askForCode();
  await app
    .top()
    .getByText(/^\d+ 秒$/)
    .waitFor();

  await expect.poll(() => app.backend.codeSentTo(mobile)).toBeTruthy();
  const code = app.backend.codeSentTo(mobile)!;
  await field('请输入短信验证码').fill('123');
  await app.button('确定').click();
  await expect.poll(app.message).toBe('验证码最小长度为4实际长度为3。');
  // A wrong code of the right length. If the real one happens to be 1234, 4321 is used.
  await field('请输入短信验证码').fill(code === '1234' ? '4321' : '1234');
  // Also where the number is the one that is bound already.
  for (const number of [me().Mobile, mobile]) {
    await field('请输入手机号').fill(number);
    await app.button('确定').click();
    await app.page.getByText('验证码错误或已失效').waitFor();
    // Without waiting for it to go, the second round could be satisfied by the message of the
    // first.
    await app.page.getByText('验证码错误或已失效').waitFor({ state: 'detached' });
  }
  expect(await field('请输入手机号').inputValue()).toBe(mobile);
  await field('请输入短信验证码').fill(code);
  // The answer gets lost, so the page can't know whether the number was changed. Trying again has
  // to end in success either way.
  app.backend.disturb('EditMobile', { lose: true });
  await app.button('确定').click();
  await app.button('知道了').click();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('手机换绑成功,请重新登录');
  await expect.poll(app.route).toBe('#/login');
  expect(me().Mobile).toBe(mobile);

  // Nobody is signed in any more: the page sends them to do so.
  await app.open('/my/changeMobile');
  await expect.poll(app.route).toBe('#/login');
});

test('a new password: what was typed survives refusals and ends with the page', async () => {
  await app.open('/my');
  await app.top().getByText('工程部').waitFor();
  // The repetition equals the new password unless a case gives another one.
  const fill = async (old: string, next: string, again = next) => {
    await field('请输入旧密码').fill(old);
    await field('请输入新密码').fill(next);
    await field('请输入确认密码').fill(again);
    await app.button('确认修改').click();
  };
  await app.open('/my/change/password/0');
  // `Ab123` has five characters where six are needed, `Abcdef!` has no digit, and the last pair
  // differs in its final digit. The old password is wrong each time, but the complaint is about
  // the new one, so that is checked first.
  for (const [next, again, wrong] of [
    ['Ab123', 'Ab123', '请输入6-20位新密码！'],
    ['Abcdef!', 'Abcdef!', '密码必须包含数字、字母或符号'],
    ['Xinmima2026', 'Xinmima2027', '两次输入的密码不一致！'],
  ]) {
    await fill('wrong', next, again);
    await expect.poll(app.message).toBe(wrong);
  }
  await fill('wrong', 'Xinmima2026');
  await expect.poll(app.message).toBe('原密码错误');
  app.backend.disturb('ResetPwd', offline);
  await fill(password, 'Xinmima2026');
  await app.button('知道了').click();
  // A lost connection must not empty the form.
  expect(await field('请输入确认密码').inputValue()).toBe('Xinmima2026');
  app.backend.calm();

  // Leaving the page ends the form, and a new visit finds it empty.
  await page.goBack();
  await expect.poll(app.route).toBe('#/my');
  await app.open('/my/change/password/0');
  expect(await field('请输入新密码').inputValue()).toBe('');

  // Without an answer the old password may be wrong by now: the new one tells.
  app.backend.disturb('ResetPwd', { status: 504 });
  // Meant for the second request, after the one above has spoilt the first. The delay leaves time
  // to see the busy label, and the lost answer hides that the password may have been changed.
  app.backend.disturb('ResetPwd', { delay: 1500, lose: true });
  await fill(password, 'Xinmima2026');
  await app.button('知道了').click();
  await app.button('确认修改').click();
  await app.top().getByText('提交中...').waitFor();
  await app.button('知道了').click();
  // The third try still sends the old password, which may no longer be valid, and yet has to be
  // reported as a success.
  await app.button('确认修改').click();
  await expect.poll(app.message).toBe('密码修改成功,请重新登录!');
  await expect.poll(app.route).toBe('#/login');
  expect(me().Password).toBe('Xinmima2026');
  // The user name is kept for the next sign-in, but the password isn't.
  await expect.poll(() => page.getByPlaceholder('请输入用户名').inputValue()).toBe('chenzhiyuan');
  expect(await page.getByPlaceholder('请输入密码').inputValue()).toBe('');
});

test('gender and birthday are saved in order; what was refused is marked until it is saved', async () => {
  const popup = page.locator('.popup');
  // With an option, the wheel has to come to rest on it before the popup is confirmed. Without
  // one, whatever is preselected is confirmed.
  const choose = async (title: string, option?: string) => {
    await row(title).tap();
    if (option) {
      await popup.locator('[data-selected]').getByText(option, { exact: true }).tap();
      await popup.locator('[data-selected=true]').getByText(option, { exact: true }).waitFor();
    }
    await popup.getByText('确定', { exact: true }).tap();
    await popup.waitFor({ state: 'detached' });
  };
  // As a server sends it that knows no empty days.
  me().Birthday = '0001-01-01T00:00:00';
  await app.open('/my/info');
  await app.top().getByText('chenzhiyuan@example.com').waitFor();
  // The year 1 counts as no birthday, so the row shows its placeholder.
  expect(await row('生日').innerText()).toContain('请选择');

  // The first answer comes after the second change.
  app.backend.disturb('PutAccount', { delay: 1500 });
  await choose('性别', '女');
  await choose('生日');
  // Nobody has to turn the wheels back from today.
  const birthday = '1990-01-01';
  await expect.poll(() => me().Birthday).toBe(birthday);
  // The gender from the first change must still be there after the second, so neither save may
  // undo the other.
  expect(me().Gender).toBe(2);
  expect(await row('生日').innerText()).toContain(birthday);
  const [{ body }] = app.backend.received('PutAccount');
  // The user name can't be edited here and must not be sent along.
  expect(body.Account).not.toHaveProperty('UserName');

  app.backend.disturb('PutAccount', { status: 400, body: { errmsg: '资料正在审核' } });
  await choose('性别', '男');
  await expect.poll(app.message).toContain('资料正在审核');
  // The row keeps the refused choice beside the mark, so the person sees what is still unsaved.
  expect(await row('性别').innerText()).toContain('男');
  await expect.poll(() => app.top().locator('.failed').innerText()).toContain('资料正在审核');
  // Confirming the same value again has to send it once more, even though the row already shows
  // it.
  await choose('性别');
  await expect.poll(() => me().Gender).toBe(1);
  await expect.poll(() => app.top().locator('.failed').count()).toBe(0);
});

test('a head picture that did not arrive is marked; the next person sees their own', async () => {
  // A screenshot is a real PNG, so the page can decode it and work on it.
  const picture = { name: 'me.png', mimeType: 'image/png', buffer: await page.screenshot() };
  await app.open('/my');
  await app.open('/my/info');
  const chooser = app.top().getByLabel('更换头像');
  await chooser.setInputFiles({ ...picture, name: 'note.txt', mimeType: 'text/plain' });
  app.backend.disturb('UploadAvatar', { status: 400, body: { errmsg: '图片太大' } });
  await chooser.setInputFiles(picture);
  await expect.poll(() => app.top().locator('.failed').innerText()).toContain('图片太大');
  // The text file caused no request: the one counted here is the refused picture.
  expect(app.backend.received('UploadAvatar')).toHaveLength(1);
  // The wait for the response begins together with the choice, because a quick answer could
  // otherwise pass unnoticed.
  await Promise.all([app.page.waitForResponse(/UploadAvatar/), chooser.setInputFiles(picture)]);
  await expect.poll(() => app.top().locator('.failed').count()).toBe(0);
  expect(app.backend.received('UploadAvatar')).toHaveLength(2);
  const form: FormData = app.backend.received('UploadAvatar')[1].body;
  // The picture goes out as two files under fixed names, and the person's own file name `me.png`
  // isn't among them.
  expect([...form].map(([name, part]) => [name, part instanceof File ? part.name : part])).toEqual([
    ['aspectRatio', '80,50'],
    ['Image', 'Image.jpg'],
    ['SourceImage', 'SourceImage.png'],
  ]);

  // Large photos take their time: the personal page shows the new one as soon as the server has it.
  app.backend.disturb('UploadAvatar', { delay: 1500 });
  await chooser.setInputFiles(picture);
  await app.back();
  await app.top().getByText('工程部').waitFor();
  // The newest head picture of a person. Without an argument it is the first person's, read at the
  // time of the call.
  const stored = ({ ID } = me()) =>
    app.backend.data.files.findLast(file => file.BindTableName === 'SysAccount' && file.BindTableID === ID);
  // Taken while the upload is still held back for 1.5 seconds, so the change below can be noticed.
  const former = stored()!.ID;
  await expect.poll(() => stored()!.ID).not.toBe(former);
  await expect
    .poll(() => app.top().locator('.person img').getAttribute('src'))
    .toContain(stored()!.Url.slice(2));

  // One that still waits for another when its person signs out doesn't become the next one's.
  await app.open('/my/info');
  const { ID: last } = stored()!;
  app.backend.disturb('UploadAvatar', { delay: 5000 });
  await chooser.setInputFiles(picture);
  // The second picture has to wait while the first is held for five seconds, and the sign-out
  // falls into that time.
  await chooser.setInputFiles(picture);
  await app.back();
  await app.top().getByText('退出登录').click();
  await expect.poll(app.route).toBe('#/login');
  await signIn(page, 'wuhaifeng');
  // The upload that was already under way still arrives for its owner.
  await expect.poll(() => stored()!.ID).not.toBe(last);
  // Time for the waiting picture to turn up under the wrong person. Nothing may be found there
  // afterwards.
  await page.waitForTimeout(500);
  expect(stored(app.backend.data.people[1])?.ID).toBeUndefined();

  app.backend.disturb('GetEdit', offline);
  await app.open('/my/info');
  await app.top().getByText('页面没有加载出来').waitFor();
  // While the new person's data can't be loaded, the page must not fall back on those of the
  // former one.
  expect(await page.getByText('陈志远').count()).toBe(0);
  app.backend.calm();
  await app.top().getByText('重新加载').click();
  await app.top().getByText('wuhaifeng@example.com').waitFor();
});

test('a signature is written, survives a turn of the phone and counts only once it has arrived', async () => {
  // Read from the backend each time, because what counts is the stored file and not what the page
  // says.
  const signatures = () =>
    app.backend.data.files.filter(
      file => file.BindTableName === 'TQFlowSign' && file.BindTableID === me().ID,
    );
  const write = async () => {
    await app.top().locator('canvas').waitFor();
    // The stroke goes by coordinates, so the pad is measured after the shadow has gone.
    await app.top().locator('.shadow').waitFor({ state: 'detached' });
    // From the left edge, where a swipe would close the page.
    const pad = (await app.top().locator('canvas').boundingBox())!;
    await moveFingers(page, { from: [pad.x + 4, pad.y + 80], to: [pad.x + 300, pad.y + 120] });
  };
  await app.open('/my');
  await app.open('/my/signature');
  // Nothing is written yet, so the page refuses to send.
  await app.button('提交').click();
  await expect.poll(app.message).toBe('请上传手写签名');
  await page.getByRole('status').waitFor({ state: 'detached' });

  await write();
  // Time for a swipe to close the page, if the stroke had been taken for one.
  await page.waitForTimeout(500);
  expect(app.route()).toBe('#/my/signature');

  const inked = () =>
    app
      .top()
      .locator('canvas')
      .evaluate((canvas: HTMLCanvasElement) => {
        // Each pixel has four bytes, the last of which is its opacity. Counting those above zero
        // gives the number of inked pixels.
        const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height);
        return data.filter((value, index) => index % 4 === 3 && value > 0).length;
      });
  expect(await inked()).toBeGreaterThan(500);
  // Width and height change places as when the phone is turned. Resizing a canvas empties it, so
  // the page has to draw the strokes again.
  await page.setViewportSize({ width: 844, height: 390 });
  await page.waitForTimeout(300);
  expect(await inked()).toBeGreaterThan(500);
  await page.setViewportSize({ width: 390, height: 844 });

  app.backend.disturb('UploadChunk', { status: 400, body: { errmsg: '空间不足' } });
  await app.button('提交').click();
  await page.getByText('手写签名.png 没有上传成功：空间不足').waitFor();
  await app.button('放弃').click();
  // After a failure is given up, the button has to work again, with no word of success and nothing
  // stored.
  await expect.poll(() => app.top().locator('.foot button').isEnabled()).toBe(true);
  expect(await page.getByText('提交成功').count()).toBe(0);
  expect(signatures()).toEqual([]);

  // Sent without writing again: the strokes are still on the pad.
  await app.button('提交').click();
  await expect.poll(app.message).toBe('提交成功');
  // The approval pages look for it under this category.
  expect(signatures()).toMatchObject([{ CustomType: 1, FileName: '手写签名.png' }]);
  await expect.poll(app.route).toBe('#/my');

  // The next one takes its place, even if the page didn't know it yet, and if it has no category as older ones have.
  const [{ ID: first }] = signatures();
  signatures()[0].CustomType = undefined;
  // The list of files comes late, so the new signature may be sent before the page knows of the
  // old one.
  app.backend.disturb('GET File/Picture/GetAll', { delay: 1500 });
  await app.open('/my/signature');
  await write();
  await app.button('提交').click();
  await expect.poll(app.message).toBe('提交成功');
  expect(signatures()).toHaveLength(1);
  // One file with another ID: the old one was replaced, not kept beside the new one.
  expect(signatures()[0].ID).not.toBe(first);
  expect(signatures()[0].CustomType).toBe(1);
});

test('files under way wait for their owner when the server signs him out; a sign-out by hand asks, and ends them', async () => {
  const signatures = () => app.backend.data.files.filter(file => file.BindTableName === 'TQFlowSign');
  // Leaves a signature on its way: the upload is held for a minute, and the page is left as soon
  // as the backend has received the request.
  const send = async () => {
    await app.open('/my');
    await app.open('/my/signature');
    await app.top().locator('.shadow').waitFor({ state: 'detached' });
    const pad = (await app.top().locator('canvas').boundingBox())!;
    await moveFingers(page, { from: [pad.x + 40, pad.y + 80], to: [pad.x + 300, pad.y + 120] });
    app.backend.disturb('UploadChunk', { delay: 60_000 });
    // Counted before sending, because the second call of this helper finds earlier requests in the
    // list.
    const asked = app.backend.received('UploadChunk').length;
    await app.button('提交').click();
    await expect.poll(() => app.backend.received('UploadChunk').length).toBe(asked + 1);
    await app.back();
    await expect.poll(app.route).toBe('#/my');
  };
  await send();
  app.backend.tokens.clear();
  // With the tokens gone and the password changed, nothing from the earlier sign-in is valid any
  // more, so the app has to show the login page.
  me().Password = 'changed elsewhere';
  await app.open('/my/info');
  await expect.poll(app.route).toContain('/login');
  me().Password = password;
  await signIn(page);
  // The same person is back, and the file that was waiting arrives without being sent by hand.
  await expect.poll(signatures).toHaveLength(1);
  const [first] = signatures();

  await send();
  const signOut = () => app.button('退出登录').click();
  await signOut();
  // Signing out by hand would end the upload, so the page asks first. Cancelling leaves the person
  // where they are.
  await page.getByText('还有 1 个文件没有上传完').waitFor();
  await app.button('取消').click();
  expect(app.route()).toBe('#/my');
  await signOut();
  await app.button('确定').click();
  await expect.poll(app.route).toBe('#/login');
  // The number of requests after the upload was ended. It must not grow once the person signs in
  // again.
  const sent = app.backend.received('UploadChunk').length;
  await signIn(page);
  await app.open('/my');
  // Nothing is under way now, so the sign-out goes through without a question.
  await signOut();
  await expect.poll(app.route).toBe('#/login');
  expect(app.backend.received('UploadChunk')).toHaveLength(sent);
  // The second signature is gone for good, and the first is still the one that counts.
  expect(signatures()).toEqual([first]);
});
