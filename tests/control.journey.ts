/*
 * Tries the pages that switch doors and lights and those that show cameras, in one app that all
 * tests share and where zhoumin is signed in once. Each test opens the address it needs, but the
 * backend's data and its list of received requests run on from test to test. The first test
 * compares the whole list of door commands, so no test that switches a door may come before it.
 * Failing, slow or lost answers are ordered with `disturb` just before the tap that meets them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page, 'zhoumin');
});
afterAll(() => app.close());

test('a door opens with the tap, and closes again with the reason when it does not follow', async () => {
  const { page, backend } = app;
  await app.open('/home/accessControl');
  const row = page.locator('.row', { hasText: 'A座大堂西门' });
  await row.getByText('已关闭').waitFor();
  // The delay keeps the door in its state 正在打开 long enough to be seen before the refusal arrives.
  backend.disturb('PUT Q7415SystemEquipmentControl', {
    status: 400,
    body: { errmsg: '设备没有响应' },
    delay: 800,
  });
  await row.getByRole('switch').click();
  await row.getByText('正在打开').waitFor();
  await row.getByText('控制失败: 设备没有响应').waitFor();
  await row.getByText('已关闭').waitFor();

  // The refusal was good for one request, so the same tap succeeds now and has to clear the old
  // reason.
  await row.getByRole('switch').click();
  await expect.poll(app.message).toBe('门禁已打开');
  await row.getByText('已打开').waitFor();
  expect(await row.getByText('控制失败').count()).toBe(0);
  // It closes, too, when only the answer gets lost.
  backend.disturb('PUT Q7415SystemEquipmentControl', { lose: true });
  await row.getByRole('switch').click();
  await expect.poll(app.message).toBe('门禁已关闭');
  await row.getByText('已关闭').waitFor();
  expect(await row.getByText('控制失败').count()).toBe(0);
  // The refused opening, the one that worked, and the closing whose answer got lost. A fourth
  // entry would mean that the app had repeated a command by itself.
  expect(backend.received('PUT Q7415SystemEquipmentControl').map(({ body }) => body.DoorStatus)).toEqual([
    1, 1, 0,
  ]);

  // Each choice lies in the one before it.
  await page.getByText('项目', { exact: true }).click();
  await page.getByText('楼宇', { exact: true }).click();
  await page.getByText('请先选择项目').waitFor();
  // The second click folds the empty choice up again, so that the project can be chosen first.
  await page.getByText('楼宇', { exact: true }).click();
  await page.getByText('请先选择项目').waitFor({ state: 'detached' });
  await page.getByText('项目', { exact: true }).click();
  await app.button('澜湾商务园').click();
  await page.getByText('楼宇', { exact: true }).click();
  await app.button('地下车库').click();
  await expect.poll(() => page.locator('.switches .row').count()).toBe(3);
});

test('lights go on, and off again', async () => {
  const { page, backend } = app;
  await app.open('/home/lightControl');
  const row = page.locator('.row', { hasText: '园区主干道路灯' });
  const loop = backend.data.loops.find(({ LoopName }) => LoopName === '园区主干道路灯')!;
  // Nothing is assumed about how the light starts: from 0 the loop runs through 1 and 0, from 1
  // through 0 and 1. Either way it ends as it was.
  const before = loop.Status;
  for (const status of [before ? 0 : 1, before]) {
    await row.getByRole('switch').click();
    await expect.poll(app.message).toBe(status ? '回路已打开' : '回路已关闭');
    expect(loop.Status).toBe(status);
    // The message has to be gone before the next round, which waits for one of its own.
    await page.getByRole('status').waitFor({ state: 'detached' });
  }
});

test('only those whose menu has it switch anything', async () => {
  // A second phone has its own sign-in, so the shared page stays with zhoumin.
  const phone = await app.newPhone();
  await phone.open('/login');
  await signIn(phone.page, 'guchen');
  await phone.open('/home/accessControl');
  await phone.page.getByText('您没有使用此功能的权限').waitFor();
  // Looks at all requests for the list of controls so far, and also holds if there were none.
  expect(app.backend.received('SystemEquipmentControls').some(({ headers }) => !headers.authorization)).toBe(
    false,
  );
});

test('a camera shows its live picture, also when it is said to be offline', async () => {
  const { page } = app;
  await app.open('/home/securityVideo');
  for (const name of ['B2层C区排水沟', 'B2层3号车道']) {
    await page.locator('.row', { hasText: name }).click();
    // A video element alone proves nothing; only a time above 0 shows that pictures have run.
    const isPlaying = () =>
      page.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime > 0);
    await expect.poll(isPlaying).toBe(true);
    await app.button('关闭').click();
    // The next round looks for `video` again and must not find the one of this camera.
    await expect.poll(() => page.locator('video').count()).toBe(0);
  }
});

test('a recording plays from its own address, and says when it can’t', async () => {
  const { page, backend } = app;
  const [{ OriginalDeviceID }] = backend.data.cameras;
  // The name holds signs that mean something in an address. It travels as `50%25+%26+%E9%97%A8`
  // and has to be shown as it was before.
  await app.open(
    `/workorderH5/h5Playback?${new URLSearchParams({ OriginalDeviceID, EquipmentName: '50% & 门' })}`,
  );
  await page.getByText('50% & 门').waitFor();
  await app.button('播放').click();
  await expect.poll(app.message).toBe('请选择开始时间和结束时间');
  // Takes the time that each picker offers, with a pause around the tap for the picker to come and
  // go.
  for (const name of ['开始日期', '结束日期']) {
    await page.getByText(name, { exact: true }).click();
    await page.waitForTimeout(400);
    await app.button('确定').click();
    await page.waitForTimeout(400);
  }
  backend.disturb('GetHikCameraRealPlay', { status: 400, body: { errmsg: '录像服务没有回应' } });
  await app.button('播放').click();
  await expect.poll(app.message).toContain('录像服务没有回应');
  // The failure is used up, so the same times now lead to a picture without being chosen again.
  await app.button('播放').click();
  const isPlaying = () => page.locator('video').evaluate((video: HTMLVideoElement) => !video.paused);
  await expect.poll(isPlaying).toBe(true);
});
