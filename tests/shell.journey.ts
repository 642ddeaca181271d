/*
 * Puts the client into a simulated native shell and checks traffic both ways: what the client asks
 * and does with the answer, and what happens when the shell calls a hook. installShell has to come
 * before app.open, because its init scripts take effect when a document loads. The app is made
 * anew in each case and closed by afterEach.
 */
import { afterEach, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';
import { installShell } from './shell';

let app: App;
afterEach(() => app.close());

test.each(['ios', 'android'] as const)(
  'the %s shell answers, refuses, stays silent and calls',
  async kind => {
    app = await openApp({ gallery: true });
    const { page } = app;
    // Older browsers have none.
    await page.addInitScript(() => Reflect.deleteProperty(window, 'structuredClone'));
    const shell = await installShell(page, {
      kind,
      answers: {
        getVersion: { succeed: '4.0.1' },
        cleanCache: { refuse: { errmsg: '空间不足' } },
        scan: 'silent',
      },
    });
    await app.open('/shell');
    const row = (label: string) => page.locator('.adm-list-item', { hasText: label });
    const answer = (label: string) => row(label).locator('.adm-list-item-content-main').textContent();

    // Tapped first and checked near the end: this action gets no answer, so the client's wait for
    // one runs while the other rows are tried.
    await row('扫一扫').click();
    await row('开始录音').click();
    await row('版本号').click();
    await expect.poll(() => answer('版本号')).toBe('4.0.1');
    await row('清理缓存').click();
    await expect.poll(() => answer('清理缓存')).toBe('失败：{"errmsg":"空间不足"}');
    await row('当前位置').click();
    await expect.poll(() => answer('当前位置')).toContain('江南大道588号');
    // Three calls made later have been answered by now, so answers have to find their own call
    // whatever the order. This one ends when the recording is stopped.
    expect(await answer('开始录音')).toBe('等待中...');
    await row('结束录音').click();
    await expect.poll(() => answer('开始录音')).toMatch(/^record\d{14}\.wav，4044 字节$/);
    await expect.poll(() => answer('扫一扫')).toBe('失败：没有回答');

    // Only iOS re-encodes pictures.
    await row('压缩图片').click();
    await expect.poll(() => answer('压缩图片')).toContain('现场.png');
    expect(shell.sent('transformPic').length).toBe(kind === 'ios' ? 1 : 0);
    expect(shell.sent('getVersion')).toEqual(['获取版本号']);

    await shell.call('openJpush', '{"id":5}');
    await expect.poll(() => page.getByRole('status').textContent()).toBe('推送：{"id":5}');
  },
);

test('the Android shell knows whether something lies over the page, and closes it instead of the page', async () => {
  app = await openApp();
  const { page } = app;
  const shell = await installShell(page, { kind: 'android' });
  await app.open('/login');
  await signIn(page);
  await app.open('/home/scheduling');
  await page.locator('.header-picker').click();
  await page.getByRole('dialog').waitFor();
  expect(shell.sent('isShowModal')).toEqual([true]);
  await shell.call('closeModal');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // The list keeps earlier reports, so a second true or a repeated false would fail here too.
  expect(shell.sent('isShowModal')).toEqual([true, false]);
  expect(app.route()).toBe('#/home/scheduling');
});
