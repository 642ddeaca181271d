import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { Answer } from '../dev/shell/connectShell';
import { type App, openApp } from './app';
import { popup, field as row } from './hands';
import { installShell } from './shell';

let app: App;
let page: Page;
let shell: Awaited<ReturnType<typeof installShell>>;
/**
 * A plus, an escaped slash and a space: decoding it once too often or sending it unescaped would
 * change it.
 */
const code = 'a+b%2F 1';
const answers: Record<string, Answer> = {
  wechatLogin: { succeed: { isLogin: 0, type: 1, code } },
};

beforeEach(async () => {
  app = await openApp({ gallery: true });
  page = app.page;
  // Put in place before the account page opens, so that page finds the shell from its start.
  shell = await installShell(page, { kind: 'android', answers });
  await app.open('/account');
});
afterEach(() => app.close());

/**
 * A function, because each test has a new backend and its data change on the way.
 */
const me = () => app.backend.data.people[0];
const field = (placeholder: string) => app.top().getByPlaceholder(placeholder);

async function signIn(): Promise<void> {
  await page.getByText('以陈志远的身份登录').click();
  await expect.poll(app.message).toBe('已登录');
}

test('an account at another platform is linked and released', async () => {
  await signIn();
  await app.open('/account/base/safe/social');
  const row = app.top().locator('.adm-list-item', { hasText: '微信' });
  const change = async () => {
    await row.click();
    await app.button('确认').click();
  };
  await row.getByText('未绑定').waitFor();
  await change();
  await expect.poll(app.message).toBe('绑定成功');
  await row.getByText('已绑定').waitFor();
  // The ID contains the code as the shell gave it, which proves that it came through unaltered.
  const link = { OpenPlatformCode: 'Wechat', OpenID: `wechat-${code}` };
  expect(me().social).toEqual([link]);

  // A refused release must leave the link on the page as it was.
  app.backend.disturb('UnBind', { status: 400, body: { errmsg: '请稍后再试' } });
  await change();
  await expect.poll(app.message).toBe('请稍后再试');
  await row.getByText('已绑定').waitFor();
  await change();
  await row.getByText('未绑定').waitFor();
  expect(me().social).toEqual([]);
});

test('whoever signs in with an unknown account of a platform has it linked, or is not signed in', async () => {
  // Nobody in the backend is linked to `new`, so the page asks for a phone number first.
  const openBinding = async () => {
    await app.open('/account/base/accountbindmobile?type=1&thirdcode=new');
    await expect.poll(app.message).toBe('请先绑定手机号');
  };
  const bind = async () => {
    await field('请输入手机号').fill(me().Mobile);
    await app.top().getByText('获取验证码').click();
    // The code is read from the backend, which has it only after the request has arrived.
    await expect.poll(() => app.backend.codeSentTo(me().Mobile)).toBeTruthy();
    await field('请输入短信验证码').fill(app.backend.codeSentTo(me().Mobile)!);
    await app.button('绑定').click();
  };
  app.backend.disturb('Bind', { status: 400, body: { errmsg: '该微信已绑定其他账号' } });
  await openBinding();
  await bind();
  await expect.poll(app.message).toBe('该微信已绑定其他账号');
  // The refusal costs nobody what was typed, and the account page still asks for a sign-in.
  expect(await field('请输入手机号').inputValue()).toBe(me().Mobile);
  await app.open('/account/info');
  await app.top().getByText('请先登录').waitFor();

  // The phone closes the app while the code is looked up; that of the platform counts only once.
  await openBinding();
  // The lookup fails after the reload, yet the binding below succeeds: it must not depend on
  // looking the code up a second time.
  app.backend.disturb('POST Wechat/Index/access_token', { status: 400, body: { errmsg: '授权已失效' } });
  await page.reload();
  await expect.poll(app.message).toBe('授权已失效');
  await bind();
  await expect.poll(app.message).toBe('绑定成功');
  expect(me().social).toEqual([{ OpenPlatformCode: 'Wechat', OpenID: 'wechat-new' }]);
  await expect.poll(app.route).toBe('#/');
  await app.open('/account/info');
  await app.top().getByText('chenzhiyuan@example.com').waitFor();
});

test('an edited account is saved with its picture, or the page stays', async () => {
  // Set before the sign-in, so the page loads a person without a real name but with a birthday and
  // a gender to clear later.
  Object.assign(me(), { RealName: '', Birthday: '1988-05-01', Gender: 1 });
  await signIn();
  await app.open('/account/base/view');
  await app.top().getByText('编辑').click();
  await field('请输入真实姓名').fill('陈志远');
  await field('请输入昵称').fill('志远');
  await field('请输入邮箱').fill('zhiyuan');
  await app.button('修改').click();
  await expect.poll(app.message).toBe('邮箱格式错误。');
  await field('请输入邮箱').fill('zhiyuan@example.com');
  const picture = { name: 'me.png', mimeType: 'image/png', buffer: Buffer.from('picture') };
  await app.top().getByLabel('更换头像').setInputFiles(picture);
  // The picture is refused once. The page has to stay open with its entries, so that pressing the
  // button again is enough.
  app.backend.disturb('UploadAvatar', { status: 400, body: { errmsg: '图片太大' } });
  await app.button('修改').click();
  await expect.poll(app.message).toBe('图片太大');
  await app.button('修改').click();
  await expect.poll(app.message).toBe('修改成功');
  expect(me()).toMatchObject({ NickName: '志远', Email: 'zhiyuan@example.com', RealName: '陈志远' });
  expect(app.backend.received('PerfectInformation')[0].query.get('percent')).toBe('80');
  await app.top().getByText('zhiyuan@example.com').waitFor();

  await app.top().getByText('编辑').click();
  for (const label of ['性别', '生日']) {
    await row(app, label).click();
    await popup(app).getByRole('button', { name: '清空' }).click();
    // The next popup is found by the same locator, so this one has to be gone first.
    await popup(app).waitFor({ state: 'detached' });
  }
  await app.button('修改').click();
  // Cleared fields have to arrive as null. If they were left out, the backend would keep the old
  // values.
  await expect.poll(me).toMatchObject({ Gender: null, Birthday: null, Email: 'zhiyuan@example.com' });
  // Given back behind the page's back, to try the other page, where clearing saves at once without
  // a button.
  me().Birthday = '1988-05-01';
  await app.open('/account/info');
  await row(app, '生日').click();
  await popup(app).getByRole('button', { name: '清空' }).click();
  await row(app, '生日').getByText('请选择(可选)').waitFor();
  await expect.poll(me).toMatchObject({ Birthday: null });
});

test('the gesture lock is switched on where the gesture is set, and off at once', async () => {
  await app.open('/account/safe');
  // Looks for the switch on whichever page is on top, so it serves both the safety page and the
  // gesture page.
  const toggle = () => app.top().getByRole('switch').click();
  const settings = app.top().getByText('手势设置', { exact: true });
  await toggle();
  await settings.click();
  await app.top().getByText('显示手势轨迹').waitFor();
  // The first switch merely uncovers the settings. The shell hears nothing until the switch on the
  // gesture page is used.
  expect(shell.sent('gesture')).toEqual([]);
  await toggle();
  await app.top().getByText('修改手势密码').click();
  await expect.poll(() => shell.sent('modifyGusture')).toHaveLength(1);
  await page.goBack();
  await app.top().getByText('手势密码', { exact: true }).waitFor();
  await toggle();
  await settings.waitFor({ state: 'detached' });
  // Switching off needs no second page: false goes out directly from the safety page.
  await expect.poll(() => shell.sent('gesture')).toEqual([true, false]);
});
