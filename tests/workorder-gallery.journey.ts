/*
 * Runs the inspection of equipment in one go and the rating of a service, both in the app's
 * gallery, with a new app for each test. The backend is told to refuse, delay or lose answers, and
 * the same action is then repeated as a user would. What counts in the end is that each thing was
 * made once and carries the right values.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

const results = () => app.top().locator('.state-style').allInnerTexts();
const inspectAll = async () => {
  await app.button('一键巡检').click();
  await app.button('确定').click();
};

test('one tap finds all that is left of an inspection in order; what fails is told and left open', async () => {
  const { backend } = app;
  await app.open('/workorder/batch');
  await expect.poll(results).toEqual(['正常', '未登记', '未登记']);

  backend.disturb('WorkOrder/Index/Post', { status: 400, body: { errmsg: '流程已停用' } });
  await inspectAll();
  await expect.poll(app.message).toBe('流程已停用');
  // Two orders were still open and one was refused, so two of the three results are normal now.
  // They are counted, so it doesn't matter which one failed.
  await expect.poll(async () => (await results()).filter(text => text === '正常').length).toBe(2);

  // The answer gets lost, then the record of the equipment doesn't learn of its order: there is only one all the same.
  const made = () => backend.data.orders.length;
  // Taken before the order whose answer gets lost. Three tries follow, and together they may add
  // one order.
  const before = made();
  backend.disturb('WorkOrder/Index/Post', { lose: true });
  await inspectAll();
  await expect.poll(app.message).toContain('远程服务异常');
  backend.disturb('UpdateRecordEquipment', { status: 400, body: { errmsg: '系统维护中' } });
  await inspectAll();
  await expect.poll(app.message).toBe('系统维护中');

  // The delay keeps the progress on show long enough to be seen. It says 0/1 because a single
  // piece of equipment is left.
  backend.disturb('UpdateRecordEquipment', { delay: 500 });
  await inspectAll();
  await expect.poll(app.message).toBe('巡检中（0/1）');
  await expect.poll(app.message).toBe('巡检完成');
  await expect.poll(results).toEqual(['正常', '正常', '正常']);
  expect(made()).toBe(before + 1);
  const { Order, State } = backend.received('WorkOrder/Index/Post').at(-1)!.body;
  expect(Order).toMatchObject({ CatalogueName: '消防泵房巡检', Sources: 'App', SourcesValue: 2 });
  // The form travels as a JSON string inside the body and has to be parsed before its values can
  // be read.
  const values = JSON.parse(State.FormData).Controls.map(({ Value }: { Value: string }) => Value);
  expect(values.filter((value: string) => value === '正常')).toHaveLength(3);
  expect(values[0]).toMatch(/2号消防泵|稳压泵/);

  await app.button('一键巡检').click();
  await expect.poll(app.message).toBe('暂无模板可巡检');
});

test('a service is rated with stars, what they mean and some words, and by a name that stays hidden', async () => {
  const { backend, page } = app;
  await app.open('/workorder/batch');
  await expect.poll(results).toHaveLength(3);
  await app.open('/workorder/evaluate/会议室预订/1/7');
  await app.button('确认提交').click();
  await expect.poll(app.message).toBe('评论内容必填。');
  await page.getByText('环境整洁').click();
  await page.getByLabel('3星').click();
  // With three stars other words are offered: the one ticked before is gone, and the title below
  // must not hold it.
  await expect.poll(() => page.locator('.tag-choice').innerText()).toBe('设备老旧');
  await page.getByText('设备老旧').click();
  await page.getByPlaceholder('写下您的评价吧').fill('投影仪闪烁');
  await page.getByText('匿名评价').click();
  // Somebody has commented on it, which is no rating.
  const { topics } = backend.data;
  // Put in front of the others and bound to the same service, so a check that ignores IsEvaluate
  // would take it for the rating.
  topics.unshift({ ...topics[0], BindTableName: 'TQResourceOrder', BindTableID: 7, IsEvaluate: false });
  backend.disturb('Interactive/Topic/Post', { status: 504 });
  backend.disturb('Interactive/Topic/Post', { lose: true });
  // The two disturbances are used up in turn. The first try fails at the server, the second
  // arrives but its answer is lost, and both end in the same dialog.
  for (const _ of ['not taken', 'taken']) {
    await app.button('确认提交').click();
    await app.button('知道了').click();
  }
  await app.button('确认提交').click();
  await expect.poll(app.message).toBe('评价成功');
  // The third try sent nothing, as it found the rating that the second had left.
  expect(backend.received('POST Interactive/Topic')).toHaveLength(2);
  expect(backend.received('POST Interactive/Topic')[0].body).toMatchObject({
    BindTableName: 'TQResourceOrder',
    BindTableID: '7',
    BindTableValue: '会议室预订',
    Title: '设备老旧<br/>投影仪闪烁',
    RateScore: 3,
    IsAnonymous: true,
    Inputer: 'c****n',
  });
});
