/*
 * Takes people through signing in, by password or by a code from an SMS, through changing or
 * replacing a password, and out again, against a backend that can be told to fail. Each test gets
 * an app and a page of its own in the two shared variables, so a password changed in one doesn't
 * reach the next. The default password is set before a test opens its first route. Tests fill in
 * the form by hand or through signIn, and take the greeting as proof that it worked; what was sent
 * is read from the backend.
 */
import { gzipSync } from 'node:zlib';
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { defaultPassword } from '../dev/backend/data/people.ts';
import { type App, addSettings, openApp } from './app';

const password = 'Gongdan2026';
const mobile = '13800138001';
let app: App;
let page: Page;
beforeEach(async () => {
  app = await openApp();
  page = app.page;
  await addSettings(page, { defaultPassword });
});
afterEach(() => app.close());

const field = (placeholder: string) => page.getByPlaceholder(placeholder);
const greeting = (name: string) => page.getByText(`你好，${name}`).waitFor();

/**
 * A click toggles the box, so it has to be unticked before. signIn relies on this too: it is
 * called again after a sign-out or a changed password, where the form has to start afresh.
 */
async function agree(): Promise<void> {
  await page.locator('.adm-checkbox').click();
}

async function signIn(name: string, secret = password): Promise<void> {
  await field('请输入用户名').fill(name);
  await field('请输入密码').fill(secret);
  await agree();
  await app.button('登录').click();
}

test('the first visit loads little, and nothing typed is lost until the sign-in succeeds', async () => {
  await app.open('/');
  await app.button('登录').waitFor();
  expect(app.route()).toBe('#/login');
  // Sums up the gzipped size of the scripts that the start page names, such as "./assets/x.js",
  // from which the pattern drops the "./". The sum has to be above 0, since a pattern that matches
  // nothing would stay under the limit as well. The limit is 130 * 1024 = 133120 bytes.
  const start = await (await page.request.get(page.url())).text();
  const scripts = [...start.matchAll(/"\.\/(assets\/.*?\.js)"/g)].map(
    async ([, file]) =>
      gzipSync(await (await page.request.get(new URL(file, page.url()).href)).body()).length,
  );
  const size = (await Promise.all(scripts)).reduce((sum, bytes) => sum + bytes, 0);
  expect(size).toBeGreaterThan(0);
  expect(size).toBeLessThan(130 * 1024);

  await field('请输入用户名').fill('chenzhiyuan');
  await field('请输入密码').fill('wrong');
  await app.button('登录').click();
  await expect.poll(app.message).toBe('请阅读并同意隐私政策和用户协议');
  await agree();
  await app.button('登录').click();
  await expect.poll(app.message).toBe('用户名或密码错误');
  // The passing message goes, but the form keeps the fault on show until the password is typed
  // anew.
  await page.getByRole('status').waitFor({ state: 'detached' });
  expect(await page.locator('.fault').innerText()).toBe('用户名或密码错误');
  await field('请输入密码').fill(password);
  expect(await page.locator('.fault').count()).toBe(0);

  // The terms open over the page, which keeps what is in it.
  await page.getByText('用户协议', { exact: true }).click();
  await page.getByText('1、引言').waitFor();
  await page.getByLabel('返回').click();

  // The browser itself tries some more times.
  app.backend.disturb('POST OAuth2', { drop: true, times: 20 });
  await app.button('登录').click();
  await expect.poll(app.message).toBe('网络不稳定，请稍后再试。');

  // Without this, what is left of the 20 dropped requests would also hit the next try.
  app.backend.calm();
  // The delay leaves time to see the button disabled. The units fail to load as well, which must
  // not stop the sign-in.
  app.backend.disturb('POST OAuth2', { delay: 800 });
  app.backend.disturb('GetUserUnits', { status: 400, body: { errmsg: '繁忙' } });
  // Name, password and consent are not entered again, so the greeting shows that the form has kept
  // them through the terms and the lost requests.
  await app.button('登录').click();
  await expect.poll(() => page.locator('button[type=submit]').isDisabled()).toBe(true);
  await greeting('陈志远');
});

test('the terms are those of the installation', async () => {
  // The one setting holds the text itself, the other an address to load it from, whose first
  // request is made to fail.
  await addSettings(page, { privacyPolicy: '<h2>澜湾隐私政策</h2>', userAgreement: 'terms/agreement.html' });
  await page.route('**/terms/agreement.html', route => route.abort(), { times: 1 });
  await app.open('/agreement');
  await page.getByRole('heading', { name: '澜湾隐私政策' }).waitFor();
  expect(await page.getByText('1. 适用范围').count()).toBe(0);

  // A page as it stands on the firm's own site.
  const body = `<!doctype html><html><head><title>协议</title><style>h2 { color: red }</style></head>
    <body><script>document.title = 1</script><h2>澜湾用户协议</h2>
    <img src="seal.png" onerror="document.title = 1"></body></html>`;
  await app.open('/agreement/tactics');
  await page.getByText('页面没有加载出来').waitFor();
  await page.route('**/terms/agreement.html', route => route.fulfill({ body, contentType: 'text/html' }));
  await app.button('重新加载').click();
  await page.getByRole('heading', { name: '澜湾用户协议' }).waitFor();
  expect(await app.top().locator('.body').innerText()).toBe('澜湾用户协议');
  // A relative address counts from the page of the terms, not from the app: seal.png beside
  // terms/agreement.html becomes terms/seal.png.
  expect(await app.top().locator('img').getAttribute('src')).toMatch(/\/terms\/seal\.png$/);
  // Both the script and the image's error handler would set the title to 1, so another title means
  // that neither has run.
  expect(await page.title()).not.toBe('1');
});

test('a code from an SMS signs in, also after a wrong one', async () => {
  // Other pages lead whoever is signed out to the login.
  await app.open('/news');
  await field('请输入用户名').fill('chenzhiyuan');
  await page.getByText('短信验证码登录').click();
  expect(await field('手机号码').inputValue()).toBe('');
  await page.getByText('账号密码登录').click();
  expect(await field('请输入用户名').inputValue()).toBe('chenzhiyuan');
  await page.getByText('短信验证码登录').click();
  await agree();
  await field('手机号码').fill('13900000000');
  await app.button('下一步').click();
  await expect.poll(app.message).toBe('您的手机号不允许登陆，请联系系统管理员');
  // As it stands among the phone's contacts.
  await field('手机号码').fill('+86 138 0013 8001');
  await app.button('下一步').click();
  await page.getByText('138 0013 8001').waitFor();
  await page.getByText(/^\d+ 秒$/).waitFor();
  await expect.poll(() => app.backend.codeSentTo(mobile)).toBeTruthy();
  const code = app.backend.codeSentTo(mobile)!;
  // Wrong whatever code was sent: 1234, or 4321 where 1234 happens to be the right one.
  await page.getByLabel('验证码').pressSequentially(code === '1234' ? '4321' : '1234');
  await expect.poll(app.message).toBe('验证码错误或已失效');
  // The boxes are empty again. A finger on the first one doesn't lead between the digits.
  await page.keyboard.type(code.slice(0, 2));
  // The click lands on the first box when two digits are typed already; the rest has to be
  // appended all the same.
  await page.getByLabel('验证码').click({ position: { x: 12, y: 30 } });
  await page.keyboard.type(code.slice(2));
  await greeting('陈志远');

  // "Back" doesn't ask for another sign-in.
  await page.goBack();
  await expect.poll(app.route).toBe('#/home');
});

test('the first password has to be changed before anything else', async () => {
  await app.open('/login');
  await signIn('mengxue', defaultPassword);
  await expect.poll(app.message).toBe('登录密码太过简单，请修改密码');
  await field('请输入旧密码').waitFor();
  expect(await page.getByLabel('返回').count()).toBe(0);

  // Neither another address nor a new start leads around it.
  await app.open('/news');
  await expect.poll(app.route).toBe('#/login/change/password/1');
  await app.open('/');
  await page.reload();
  await expect.poll(app.route).toBe('#/login/change/password/1');

  // It has no way back: for the next person on this phone, the next run of the app begins with the sign-in.
  const nextRun = await page.context().newPage();
  await nextRun.goto(page.url().replace(/#.*/, ''));
  await nextRun.getByPlaceholder('请输入用户名').waitFor();
  expect(new URL(nextRun.url()).hash).toBe('#/login');
  await nextRun.close();

  await field('请输入旧密码').fill(defaultPassword);
  await field('请输入新密码').fill('Qiantai2026');
  await field('请输入确认密码').fill('Qiantai2026');
  await app.button('确认修改').click();
  await expect.poll(app.route).toBe('#/login');
  await signIn('mengxue', 'Qiantai2026');
  await greeting('孟雪');
});

test('the next person on the phone sees and sends nothing of the last', async () => {
  await app.open('/login');
  await signIn('madongsheng');
  await greeting('马东升');
  await page.getByText('我的', { exact: true }).click();
  await app.button('退出登录').click();
  await expect.poll(app.route).toBe('#/login');
  expect([await field('请输入用户名').inputValue(), await field('请输入密码').inputValue()]).toEqual([
    '',
    '',
  ]);
  expect(await page.locator('.adm-checkbox-checked').count()).toBe(0);

  // Emptied in place, because the requests to come are read from this same property further down;
  // from here on it holds what is sent after the sign-out.
  app.backend.requests.length = 0;
  await signIn('luoxiuzhen');
  await greeting('罗秀珍');
  await page.getByText('我的', { exact: true }).click();
  await page.getByText('保洁部').first().waitFor();
  await page.waitForLoadState('networkidle');
  const { ID, RealName, Mobile } = app.backend.data.people.find(
    ({ LoginName }) => LoginName === 'madongsheng',
  )!;
  // The ID counts as a trace only where it stands alone: 12 is found in [12] but not in 3125.
  const traces = new RegExp([`\\b${ID}\\b`, RealName, Mobile, 'madongsheng'].join('|'));
  const sent = app.backend.requests.map(({ path, query, body }) => JSON.stringify([path, `${query}`, body]));
  expect(sent.filter(request => traces.test(request))).toEqual([]);
  expect(await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))).not.toMatch(
    traces,
  );
  expect(await page.locator('#root').innerText()).not.toMatch(traces);
});

test('whoever has no full name asks for goods and for visitors under the other one', async () => {
  const { ID, LoginName, Mobile } = app.backend.data.people[0];
  const body = { ID, LoginName, Mobile, RealName: null, Name: '工程部值班' };
  // The user may be asked for again on later pages, and has to come without a full name there too,
  // hence the 99 times.
  app.backend.disturb('GetCurrentUser', { status: 200, body, times: 99 });
  await app.open('/login');
  await signIn('chenzhiyuan');
  await greeting('工程部值班');
  for (const [place, row] of [
    ['itemRequisition', '申请人'],
    ['applyVisit', '受访人'],
  ]) {
    await app.open(`/home/${place}`);
    await expect.poll(() => app.top().innerText()).toContain(`${row}\n工程部值班`);
  }
});

test('a forgotten password is replaced with a code from an SMS', async () => {
  await app.open('/login');
  await page.getByText('忘记密码?').click();
  await field('手机号码').fill(mobile);
  await app.button('下一步').click();
  await page.getByText('获取验证码').click();
  await page.getByText(/^\d+ 秒$/).waitFor();
  await field('请输入短信验证码').fill('0000');
  await field('请输入新的密码').fill('123456');
  await app.button('确认提交').click();
  // Code and password are both wrong here, and the password is told first; the code is judged only
  // once the password will do.
  await expect.poll(app.message).toBe('密码长度6-20位,必须包含数字、字母或符号');
  await field('请输入新的密码').fill('Xinmima2026');
  await app.button('确认提交').click();
  await expect.poll(app.message).toBe('验证码错误或已失效');
  await expect.poll(() => app.backend.codeSentTo(mobile)).toBeTruthy();
  await field('请输入短信验证码').fill(app.backend.codeSentTo(mobile)!);
  // With a 504 the app can't know whether the password was changed. It lets the second try through
  // only after a warning, and the same code still has to work then.
  app.backend.disturb('ResetPwd', { status: 504 });
  await app.button('确认提交').click();
  await app.button('知道了').click();
  await app.button('确认提交').click();
  await page.getByText('上次提交可能已经成功').waitFor();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('密码重置成功！');
  await expect.poll(app.route).toBe('#/login');
  await signIn('chenzhiyuan', 'Xinmima2026');
  await greeting('陈志远');
});

test('a phone out of reach stays signed in; one that the server refuses does not', async () => {
  await app.open('/login');
  await signIn('chenzhiyuan');
  await greeting('陈志远');
  app.backend.disturb('', { drop: true, times: 1000 });
  await page.reload();
  await greeting('陈志远');
  await page.waitForLoadState('networkidle');
  expect(app.route()).toBe('#/home');
  app.backend.calm();
  // The reload above reached no server and kept the sign-in. Now the server answers but knows the
  // token no longer, and that ends it.
  app.backend.tokens.clear();
  await page.reload();
  await expect.poll(app.route).toBe('#/login');
  expect(await field('请输入用户名').inputValue()).toBe('');
});

test('applications say whose they are, also where the sign-in could not load it or the phone has cleared it', async () => {
  app.backend.disturb('GetEdit', { status: 500 });
  await app.open('/');
  await signIn('chenzhiyuan');
  await greeting('陈志远');
  await page.waitForLoadState('networkidle');
  // Taken away only when the network is idle, so that no late answer puts them back. After the
  // reload the app has to find out anew which unit the user belongs to.
  await page.evaluate(() => {
    for (const fact of ['UserData', 'UnitID']) localStorage.removeItem(fact);
  });
  await page.reload();
  await greeting('陈志远');
  await page.waitForLoadState('networkidle');
  await app.open('/home/itemRequisition');
  await app.top().getByText('工程部').waitFor();
  expect(await field('请输入联系电话').inputValue()).toBe(mobile);
});
