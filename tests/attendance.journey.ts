import type { Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, addSettings, openApp, signIn } from './app';
import { moveFingers } from './fingers';
import { person, putAway, turnTo } from './hands';
import { pending } from './pending';

let app: App;
beforeAll(async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page);
});
afterAll(() => app.close());

/** Puts the phone so many degrees north of the place of work; without a number nobody knows where it is. */
const standAt = (page: Page, north?: number) =>
  page.addInitScript(away => {
    class Geolocation {
      getCurrentPosition(answer: (status: string, found: object) => void) {
        if (away === undefined) return answer('error', { message: '定位权限未开启' });
        const position = { lng: 120.2105, lat: 30.2084 + away };
        return answer('complete', { position, formattedAddress: '滨江区滨盛路1777号地铁口' });
      }
    }
    Object.assign(window, { AMap: { plugin: (_: string, ready: () => void) => ready(), Geolocation } });
  }, north);

const chooseGroup = async (page: Page) => {
  await page.getByText('请选择考勤班组').click();
  await page.getByText('工程维修一班', { exact: true }).click();
  await page.getByRole('button', { name: '确认', exact: true }).click();
};

test('a punch whose answer got lost is looked up, not made twice; the phone knows the person the next time', async () => {
  const phone = await app.newPhone();
  const { page } = phone;
  await standAt(page, 0.001);
  await phone.open('/workorderH5/attendance');
  await page.getByPlaceholder('请输入姓名').fill('吴海峰');
  await chooseGroup(page);
  const punch = async (name: string) => {
    await phone.button(name).click();
    await phone.button('确定').click();
  };
  app.backend.disturb('POST Attence/Index/Post', { status: 400, body: { errmsg: '考勤机正在维护' } });
  await punch('上班打卡');
  await expect.poll(phone.message).toContain('考勤机正在维护');

  // The server has it, and the phone learns nothing of that.
  await page.route('**/Attence/Index/Post', async route => {
    await route.fetch();
    await route.abort();
  });
  await punch('上班打卡');
  await phone.button('知道了').click();
  await page.unroute('**/Attence/Index/Post');
  app.backend.disturb('GetClassSet', { delay: 1000 });
  await phone.button('上班打卡').click();
  await page.getByText('加载中...').waitFor();
  await page.getByText('上班打卡时间').waitFor();
  expect(app.backend.data.clocks).toHaveLength(1);

  // It has come in, and then the network fails: the page doesn't offer the same one again.
  app.backend.disturb('GetClassSet', { status: 500 });
  await punch('下班打卡');
  await phone.button('再试一次').waitFor();
  expect(await page.getByText('下班打卡').count()).toBe(0);
  await phone.button('再试一次').click();
  await page.getByText('下班打卡时间').waitFor();
  expect(app.backend.data.clocks).toHaveLength(2);
  await page.reload();
  expect(await page.getByPlaceholder('请输入姓名').inputValue()).toBe('吴海峰');
  await page.getByText('下班打卡时间').waitFor();

  // Somebody else takes the phone: his day has not begun.
  await page.getByPlaceholder('请输入姓名').fill('丁建国');
  await page.getByPlaceholder('请输入姓名').blur();
  await phone.button('上班打卡').waitFor();

  // Whoever comes next learns that the clock before has arrived, then clocks in himself.
  await page.getByPlaceholder('请输入姓名').fill('林晓彤');
  app.backend.disturb('POST Attence/Index/Post', { lose: true });
  await punch('上班打卡');
  await phone.button('知道了').click();
  await page.getByPlaceholder('请输入姓名').fill('何桂兰');
  await phone.button('上班打卡').click();
  await page.getByText('之后的修改没有提交').waitFor();
  await phone.button('知道了').click();
  await expect.poll(phone.message).toContain('打开成功');
  await punch('上班打卡');
  await page.getByText('上班打卡时间').waitFor();
  expect(app.backend.data.clocks.map(({ Inputer }) => Inputer)).toEqual([
    '吴海峰',
    '吴海峰',
    '林晓彤',
    '何桂兰',
  ]);

  await page.getByPlaceholder('请输入姓名').fill('罗秀珍');
  await page.getByPlaceholder('请输入姓名').blur();
  await phone.button('上班打卡').waitFor();

  // A tap right after the name counts, once the clocks of that person are known.
  const sayNo = async () => {
    await page.getByText('确认打卡？').waitFor();
    await phone.button('取消').click();
    await page.getByText('确认打卡？').waitFor({ state: 'detached' });
  };
  await page.getByPlaceholder('请输入姓名').fill('周敏');
  await phone.button('上班打卡').click();
  await sayNo();

  // The phone lies there until the next morning: what yesterday's clocks tell is asked anew.
  const asked = () => app.backend.received('GetClassSet').length;
  const before = asked();
  await page.clock.setFixedTime(Date.now() + 24 * 3600_000);
  await phone.button('上班打卡').click();
  await expect.poll(asked).toBe(before + 1);
  await sayNo();
  expect(app.backend.data.clocks).toHaveLength(4);
});

test.each([
  ['far away', 0.05, '未进入考勤范围：滨江区滨盛路1777号地铁口'],
  ['without a position', undefined, '没有取得当前位置：请打开手机定位'],
])('nobody clocks in %s', async (_, north, text) => {
  const phone = await app.newPhone();
  await standAt(phone.page, north);
  // A clock that there isn't may also come as an empty text, and a distance that nobody knows as none.
  await phone.page.route('**/GetClassSet*', async route => {
    const response = await route.fetch();
    const body = (await response.text())
      .replace('"TodayOffWorkTime":null', '"TodayOffWorkTime":""')
      .replace('"Distance":99999', '"Distance":0');
    await route.fulfill({ response, body });
  });
  await phone.open('/workorderH5/attendance');
  await phone.page.getByPlaceholder('请输入姓名').fill('丁建国');
  await chooseGroup(phone.page);
  await phone.page.getByText(text).waitFor();
  expect(await phone.button('上班打卡').isDisabled()).toBe(true);
  await phone.page.getByText('下班时间 18:00').waitFor();

  // Whoever has come nearer looks again, and sees that it takes its time.
  await phone.page.evaluate(() => {
    const { prototype } = (window as any).AMap.Geolocation;
    prototype.getCurrentPosition = (answer: (status: string, found: object) => void) =>
      Object.assign(window, {
        arrive: () => answer('complete', { position: { lng: 120.2105, lat: 30.2084 } }),
      });
  });
  await phone.button('重新定位').click();
  await phone.page.getByText('加载中...').waitFor();
  await phone.page.evaluate(() => (window as any).arrive());
  await phone.page.getByText('当前定位：').waitFor();
  expect(await phone.button('上班打卡').isEnabled()).toBe(true);
});

test('whoever comes back to the page elsewhere is not at work any more', async () => {
  const phone = await app.newPhone();
  const { page } = phone;
  await standAt(page, 0.001);
  await phone.open('/workorderH5/attendance');
  await page.getByPlaceholder('请输入姓名').fill('葛小军');
  await chooseGroup(page);
  await page.getByText('当前定位：').waitFor();
  await page.evaluate(() => {
    const home = { position: { lng: 120.2105, lat: 30.3 }, formattedAddress: '余杭区五常大道' };
    (window as any).AMap.Geolocation.prototype.getCurrentPosition = (
      answer: (status: string, found: object) => void,
    ) => answer('complete', home);
  });
  await putAway(phone, 3600);
  await page.getByText('未进入考勤范围：余杭区五常大道').waitFor();
  expect(await phone.button('上班打卡').isDisabled()).toBe(true);
});

test('where positions can’t be had at all, the server says who is near, and nobody is sent to the settings of his phone', async () => {
  const phone = await app.newPhone();
  await addSettings(phone.page, { map: {} });
  await phone.open('/workorderH5/attendance');
  await phone.page.getByPlaceholder('请输入姓名').fill('丁建国');
  await chooseGroup(phone.page);
  await phone.page.getByText('没有取得当前位置：定位服务尚未开通，请联系管理员').waitFor();
  expect(await phone.button('上班打卡').isDisabled()).toBe(true);

  // The server may know all the same that he is there, or measure no distance.
  for (const Distance of [0, null]) {
    await phone.page.route('**/GetClassSet*', async route => {
      const response = await route.fetch();
      await route.fulfill({ response, json: { ...(await response.json()), Distance } });
    });
    const found = phone.page.waitForResponse('**/GetClassSet*');
    await phone.button('重新定位').click();
    await found;
    await phone.page.getByText('当前定位：滨江区江南大道588号').waitFor();
  }
  app.backend.disturb('POST Attence/Index/Post', { status: 200, body: { RecordID: 1 } });
  await phone.button('上班打卡').click();
  await phone.button('确定').click();
  await expect.poll(phone.message).toContain('打开成功');
  expect(app.backend.received('POST Attence/Index/Post').at(-1)!.body).not.toHaveProperty('Longitude');
});

test('a group without a place of work says so', async () => {
  const phone = await app.newPhone();
  await standAt(phone.page, 0.001);
  app.backend.disturb('GetClassSet', { status: 204, times: 9 });
  await phone.open('/workorderH5/attendance');
  await phone.page.getByPlaceholder('请输入姓名').fill('丁建国');
  await chooseGroup(phone.page);
  await phone.page.getByText('该班组没有设置考勤点').waitFor();
  app.backend.calm();
});

test('a missed clock is entered with a photo, and stands in the list and its detail', async () => {
  const phone = await person(app, 'chenzhiyuan');
  const { page } = phone;
  // The list is opened before midnight, the form after it.
  const today = Date.now();
  await page.clock.setFixedTime(today - 48 * 3_600_000);
  await phone.open('/home/attendanceRepair');
  await phone.top().getByText('暂无数据').waitFor();
  await page.clock.setFixedTime(today);
  await phone.button('添加考勤补卡').click();
  app.backend.disturb('GetClassSet', { status: 400, body: { errmsg: '班组没有考勤点' } });
  await chooseGroup(page);
  await expect.poll(phone.message).toContain('班组没有考勤点');
  await page.getByRole('button', { name: '考勤班组 * 工程维修一班' }).click();
  await page.getByRole('dialog', { name: '选择考勤班组' }).getByText('工程维修一班').click();
  await page.getByRole('button', { name: '确认', exact: true }).click();
  await page.getByPlaceholder('请输入姓名').fill('陈志远');
  await page.locator('.adm-input-clear').waitFor();
  // What is typed moves nothing, and what stands beside a text keeps to its row.
  const texts = page.locator('.adm-list-item:has(.adm-input)');
  expect(await texts.evaluateAll(rows => rows.map(row => row.clientHeight))).toEqual([49, 49]);
  await turnTo(phone, '补卡类型', '下班补卡');
  await page.getByPlaceholder('请输入补卡原因').fill('忘记打卡');
  await phone.button('确认补卡').click();
  await page.locator('.fault').getByText('请上传人员照片').waitFor();
  await page.locator('input[type=file]').setInputFiles('dev/shell/face.jpg');
  await page.locator('.photos img').waitFor();
  // Another midnight passes: the day on show is the one that goes out.
  await page.clock.setFixedTime(today + 24 * 3_600_000);
  await phone.button('确认补卡').click();
  await phone.button('确定').click();
  await expect.poll(phone.message).toContain('补卡成功');
  await page.getByText('忘记打卡').click();
  await page.getByText('下班补卡').waitFor();
  await page.locator('.photos img').waitFor();
});

test('a missed clock whose answer gets lost is found again, whatever is corrected meanwhile, and gets its photo', async () => {
  const { page } = app;
  // A second run finds nobody who has clocked in the first.
  Object.assign(app.backend.data, { clocks: [], repairs: [] });
  await app.open('/home/attendanceRepair');
  const enter = async (name: string) => {
    await app.button('添加考勤补卡').click();
    await chooseGroup(page);
    await page.getByPlaceholder('请输入姓名').fill(name);
    await page.getByText('请选择补卡类型').click();
    await app.button('确定').click();
    await page.getByPlaceholder('请输入补卡原因').fill('手机没电');
    await page.locator('input[type=file]').setInputFiles('dev/shell/face.jpg');
    await page.locator('.photos img').waitFor();
    await app.button('确认补卡').click();
  };
  const enterInVain = async (name: string, fault: Parameters<typeof app.backend.disturb>[1]) => {
    app.backend.disturb('POST Attence/Index/Post', fault);
    await enter(name);
    await app.button('确定').click();
    await app.button('知道了').click();
  };
  await enterInVain('周敏', { lose: true });
  await page.getByPlaceholder('请输入姓名').fill('周敏（前台）');
  app.backend.disturb('GET Attence/Index/GetPagedExt', { status: 503 });
  await app.button('确认补卡').click();
  await app.button('知道了').click();
  await app.button('确认补卡').click();
  await page.getByText('之后的修改没有提交').waitFor();
  await app.button('知道了').click();
  await expect.poll(app.message).toContain('补卡成功');
  expect(app.backend.data.repairs.filter(({ Inputer }) => Inputer?.startsWith('周敏'))).toHaveLength(1);
  await app.top().getByText('周敏').click();
  await app.top().getByText('手机没电', { exact: true }).waitFor();
  await app.top().locator('.photos img').waitFor();

  // Whoever leaves the page instead has his photo there all the same, or reads that nothing has come in.
  await app.back();
  await enterInVain('何桂兰', { lose: true });
  await app.back();
  await app.top().getByText('何桂兰').click();
  const { ID } = app.backend.data.repairs.find(({ Inputer }) => Inputer === '何桂兰')!;
  await expect.poll(() => app.backend.data.files.some(({ BindTableID }) => BindTableID === ID)).toBe(true);
  await app.back();
  // On a slow network the group’s place of work comes later than the tap.
  app.backend.disturb('GetClassSet', { delay: 3000 });
  await enterInVain('顾晨', { status: 504 });
  await app.back();
  await page.getByText('补卡没有送到服务器，请重新填写。').waitFor();
  await app.button('知道了').click();

  // Only the form waits for the place of a group. Whoever goes back meanwhile is asked nothing on the next page.
  const place = pending();
  await page.route('**/GetClassSet*', route => place.promise.then(() => route.continue()));
  await enter('沈嘉宁');
  await app.top().getByText('加载中...').waitFor();
  await page.goBack();
  const answer = page.waitForResponse(/GetClassSet/);
  place.resolve();
  await answer;
  await page.waitForTimeout(500);
  expect(await page.getByText('确认补卡？').count()).toBe(0);
});

test('a shift is changed for the person and the day on show, and the group’s plan is confirmed', async () => {
  const { page, backend } = app;
  backend.disturb('GetSheduleGroupAccountPaged', { status: 500 });
  await app.open('/home/scheduling');
  await app.button('重新加载').click();
  await page.getByText('陈志远-工程维修一班').waitFor();
  await app.button('调班').click();
  await app.button('确认调班').click();
  await expect.poll(app.message).toBe('请选择调班班次');
  await page.getByText('行政班 09:00 - 18:00').click();
  await page.getByPlaceholder('请输入调班备注').fill('替班');
  await app.button('确认调班').click();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('调班成功');
  expect([...backend.data.shiftChanges.values()]).toMatchObject([{ ClassName: '行政班', Remark: '替班' }]);
  await page.locator('.shift-day').getByText('行政班').waitFor();

  // Only the answer gets lost: the calendar shows what has become of it.
  backend.disturb('ModifySheduleRecord', { lose: true });
  await app.button('调班').click();
  await page.getByText('休息', { exact: true }).last().click();
  await app.button('确认调班').click();
  await app.button('确定').click();
  await expect.poll(app.message).toContain('远程服务异常');
  await app.back();
  await page.locator('.shift-day').getByText('休息').waitFor();
  const { ID } = [...backend.data.shiftChanges.values()][0];
  expect(Math.floor(ID / 100_000)).toBe(1001);

  // Whose day was about to be changed went with the last run of the app, so it has to be chosen anew.
  backend.disturb('GetSheduleRecordPaged', { status: 500 });
  await app.button('调班').click();
  await app.top().getByText('原班次').waitFor();
  await page.reload();
  await app.button('再试一次').click();
  await page.locator('.shift-day').getByText('休息').waitFor();
  expect(app.route()).toBe('#/home/scheduling');

  // An answer that comes late never shows under another name.
  backend.disturb('GetSheduleRecordPaged', { delay: 1500 });
  /** Turns the wheel of names by so many. */
  const turn = async (names: number) => {
    await page.locator('.header-picker').click();
    await page.waitForTimeout(400);
    const { x, y, height } = (await page.locator('.adm-picker-view').boundingBox())!;
    const middle = y + height / 2;
    await moveFingers(page, { from: [x + 200, middle], to: [x + 200, middle - 44 * names] });
    await page.waitForTimeout(500);
    await app.button('确定').click();
    await page.waitForTimeout(400);
  };
  await turn(1);
  await turn(1);
  const name = (await page.locator('.header-picker').textContent())!.split('-')[0];
  expect(name).not.toBe('陈志远');
  await page.getByText('调班').waitFor();
  await page.waitForTimeout(1600);
  await app.button('调班').click();
  await app.top().getByText(name, { exact: true }).waitFor();

  const plan = backend.data.documents.find(({ record }) => record.GroupName === '秩序维护一班')!;
  await app.open(`/home/schedulingConfirm/${plan.record.ID}`);
  await page.getByText('马东升：提交').waitFor();
  // Somebody else is faster: the page shows what has become of the plan.
  backend.disturb('Q7415SheduleSet/Audit', { status: 400, body: { errmsg: '排班已被确认' } });
  const read = () => backend.received('GetSheduleSet/').length;
  const readBefore = read();
  await app.button('通过').click();
  await app.button('确定').click();
  await expect.poll(read).toBe(readBefore + 1);
  await app.button('通过').click();
  await app.button('确定').click();
  await expect.poll(app.message).toBe('确认成功');
  expect(plan).toMatchObject({ auditor: undefined, record: { AuditStatus: 10 } });
});
