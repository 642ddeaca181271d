import { afterEach, beforeEach, expect, test } from 'vitest';
import type { RecordQuestion } from '../src/api/workorder/records';
import { type App, openApp, type Phone } from './app';
import { buttons, choose, field, person, photo, popup, putAway, says, turnTo } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

/** The order of a kind that is being handled, with what it looks after. */
function underWay(code: string) {
  const { data } = app.backend;
  for (const order of data.orders) {
    const state = data.states.get(order.FlowStateID)!;
    const equipments = data.equipments.filter(({ WorkOrderID }) => WorkOrderID === order.ID);
    const isOpen = equipments.length === 0 || equipments.some(({ Status }) => !Status);
    if (state.plan.code === code && state.node === 4 && isOpen) return { ID: order.ID, equipments };
  }
  throw new Error(code);
}

const results = (phone: Phone) => phone.top().locator('.result').allInnerTexts();

async function submit(phone: Phone, answer?: string): Promise<void> {
  await phone.button('提交').click();
  await popup(phone).getByText('确定').click();
  if (answer) await says(phone, answer);
}

test('an inspection is done when all of its equipment has been looked at', async () => {
  const { backend } = app;
  const phone = await person(app, 'chenzhiyuan');
  const { ID } = underWay('xunjgd');
  // Opened to be looked at, it has no buttons, and none come up below the page of an equipment.
  await phone.open(`/workorderCenter/workorderAll/workorderDetail/${ID}?hideBtn=1`);
  await phone.top().getByText('1号消防泵').click();
  await expect.poll(phone.layers).toBe(4);
  expect(await phone.page.locator('.container-pages').nth(-2).locator('.foot').count()).toBe(0);

  // As long as nobody knows what is left, the inspection can't be ended.
  backend.disturb('GetRecordEquipments', { status: 400, body: { errmsg: '系统维护中' } });
  await phone.open(`/workorderCenter/workorderMy/workorderDetail/${ID}`);
  await phone.top().getByText('设备清单还没有加载').waitFor();
  expect(await phone.button('确认完成').isDisabled()).toBe(true);
  await phone.button('再试一次').click();
  await expect.poll(() => results(phone)).toEqual(['1号消防泵\n正常', '2号消防泵\n未登记', '稳压泵\n未登记']);
  expect(await phone.button('确认完成').isDisabled()).toBe(true);

  await phone.top().getByText('2号消防泵').click();
  await expect.poll(() => phone.page.getByRole('textbox').first().inputValue()).toBe('2号消防泵');
  await choose(phone, '水泵运行', '异常');
  await choose(phone, '管网压力', '正常');
  await choose(phone, '控制柜指示', '正常');
  await phone.page.getByPlaceholder('请输入异常情况描述').fill('轴承异响');
  await phone.page.locator('input[type=file]').first().setInputFiles(photo);
  // The order arrives, and the record of the equipment doesn't learn of it: only that is sent again.
  backend.disturb('UpdateRecordEquipment', { status: 400, body: { errmsg: '系统维护中' } });
  await submit(phone, '系统维护中');
  // The order has gone as it was, so nothing in it can be changed now.
  await phone.page.getByText('设备还没有登记，请再次提交').waitFor();
  expect(await field(phone, '水泵运行').evaluate(row => !!row.closest('[inert]'))).toBe(true);
  await phone.button('提交').click();
  await says(phone, '感谢登记！');
  await expect.poll(() => results(phone)).toEqual(['1号消防泵\n正常', '2号消防泵\n异常', '稳压泵\n未登记']);
  expect(backend.received('WorkOrder/Index/Post')).toHaveLength(1);

  // The answer to the next order gets lost: it is found among the orders, and its equipment registered.
  await phone.top().getByText('稳压泵').click();
  await phone.top().getByRole('switch').click();
  backend.disturb('WorkOrder/Index/Post', { lose: true });
  await phone.button('提交').click();
  await popup(phone).getByText('确定').click();
  await phone.button('知道了').click();
  // What he changes by then isn't in that order, nor does its equipment take it on.
  await choose(phone, '管网压力', '异常');
  await phone.page.getByPlaceholder('请输入异常情况描述').fill('压力偏低');
  await phone.button('提交').click();
  await phone.page.getByText('之后的修改没有提交').waitFor();
  await phone.button('知道了').click();
  await says(phone, '感谢登记！');
  expect(backend.received('WorkOrder/Index/Post')).toHaveLength(2);
  await expect.poll(() => results(phone)).toEqual(['1号消防泵\n正常', '2号消防泵\n异常', '稳压泵\n正常']);
  await expect.poll(() => phone.button('确认完成').isEnabled()).toBe(true);
  await phone.button('确认完成').click();
  await phone.button('确认').click();
  await says(phone, '确认完成成功');
  await expect.poll(() => buttons(phone)).toEqual([]);
  await phone.top().getByText('2号消防泵').click();
  await phone.top().getByText('轴承异响').waitFor();
});

test('a worker without an account looks after the equipment of a maintenance, one by one', async () => {
  const { backend } = app;
  const { ID } = underWay('weibgd');
  // As long as nobody knows whether the result is confirmed, nothing can be registered or changed.
  backend.disturb('GetRecordEquipmentsResult', { status: 400, body: { errmsg: '系统维护中' } });
  await app.open(`/workorderH5/workorderDetail/${ID}`);
  await app.button('再试一次').waitFor();
  expect(await buttons(app)).toEqual([]);
  await app.button('再试一次').click();
  await expect.poll(() => results(app)).toEqual(['1号冷却塔\n正常', '2号冷却塔\n未登记']);
  expect(await app.button('确认完成').isDisabled()).toBe(true);
  await app.page.locator('input[type=file]').first().setInputFiles(photo);
  // The answer gets lost, and he leaves; done again, it has one order all the same: the first.
  const { orders } = backend.data;
  const before = orders.length;
  backend.disturb('WorkOrder/Index/Post', { lose: true });
  await app.page.getByText('2号冷却塔').click();
  await app.top().getByRole('switch').click();
  await submit(app);
  await app.button('知道了').click();
  await popup(app).waitFor({ state: 'detached' });
  await app.page.goBack();
  await app.page.getByText('2号冷却塔').click();
  await app.top().getByRole('switch').click();
  await choose(app, '填料', '异常');
  await submit(app);
  await app.page.getByText('本次填写的内容没有提交').waitFor();
  await app.button('知道了').click();
  await says(app, '感谢登记！');
  expect(orders).toHaveLength(before + 1);
  // On the way back the network is gone: the order below knows already.
  backend.disturb('GetRecordEquipments', { drop: true, times: 9 });
  await expect.poll(app.layers).toBe(1);
  const { Order, State } = backend.received('WorkOrder/Index/Post')[0].body;
  expect([Order.Inputer, State.DefaultApprovers]).toEqual(['匿名提交', [{ ID: 1, Name: 'System' }]]);

  await expect.poll(() => results(app)).toEqual(['1号冷却塔\n正常', '2号冷却塔\n正常']);
  backend.calm();
  // Until all is confirmed, what was registered can be changed.
  await app.page.getByText('2号冷却塔').click();
  await choose(app, '填料', '异常');
  await app.button('保存').click();
  await app.button('确定').click();
  await says(app, '保存成功');
  await expect.poll(() => results(app)).toEqual(['1号冷却塔\n正常', '2号冷却塔\n异常']);
  // More time was refused: the work has to be finished all the same.
  const { FlowStateID } = orders.find(order => order.ID === ID)!;
  backend.data.states.get(FlowStateID)!.node = 8;
  await app.page.reload();
  await app.button('确认完成').click();
  await app.button('确定').click();
  await says(app, '确认成功');
  await expect.poll(() => buttons(app)).toEqual([]);
  // What proves the work stays, for the worker and for the office.
  const leader = await person(app, 'chenzhiyuan');
  await leader.open(`/workorderCenter/workorderMy/workorderDetail/${ID}`);
  for (const phone of [app, leader]) {
    await phone.top().locator('.photo').first().waitFor();
    await expect.poll(() => phone.top().getByLabel(/^删除/).count()).toBe(0);
  }
  await app.page.getByText('2号冷却塔').click();
  await app.top().getByText('填料').waitFor();
  await expect.poll(app.route).toContain('/wbDetail/');
  const sitePhotos = backend.data.files.filter(({ BindTableName }) => BindTableName === 'TQWorkOrder');
  expect(sitePhotos.map(({ CustomType }) => CustomType)).toEqual([1]);
});

test('the points of a patrol are registered by their addresses, and the patrol ends with the last of them', async () => {
  const { data } = app.backend;
  const [{ WorkOrderID, PointResults }] = data.patrolLines.filter(({ Status }) => !Status);
  const [first, ...others] = PointResults.filter(({ Status }) => !Status);
  await app.open(`/workorderH5/h5xg?id=${first.ID}&showheader=1`);
  await app.button('确认登记').click();
  await says(app, '请填写巡更人员');
  await app.page.getByPlaceholder('请输入巡更人员').fill('范立军');
  await turnTo(app, '巡更结果', '点位异常');
  await app.button('确认登记').click();
  await says(app, '请填写异常描述');
  await app.page.getByPlaceholder('请输入异常描述').fill('立柱倾斜');
  await app.page.locator('input[type=file]').setInputFiles(photo);
  await app.button('确认登记').click();
  await app.button('确定').click();
  await says(app, '登记成功');
  // There is nothing to go back to: the page shows what it has sent.
  await app.top().locator('p', { hasText: '立柱倾斜' }).waitFor();
  expect(await buttons(app)).toEqual([]);
  expect(first).toMatchObject({ Status: -1, ExceptionDesc: '立柱倾斜', CheckName: '范立军' });
  const pictures = () => data.files.filter(({ BindTableID }) => BindTableID === first.ID);
  await expect.poll(() => pictures().length).toBe(1);

  const leader = await person(app, 'chenzhiyuan');
  await leader.open(`/workorderCenter/workorderMy/workorderDetail/${WorkOrderID}`);
  await expect
    .poll(async () => (await results(leader)).filter(text => text.includes('未登记')).length)
    .toBe(2);
  expect(await leader.button('确认完成').isDisabled()).toBe(true);
  // Their codes open in the same window, and the next one is scanned while the last point is still on its way.
  app.backend.disturb('UpdateRecordLinePoint', { delay: 1000, times: others.length });
  for (const { ID, PointName } of others) {
    await app.open(`/workorderH5/h5xg?id=${ID}`);
    await app.top().getByText(PointName, { exact: true }).waitFor();
    await app.page.getByPlaceholder('请输入巡更人员').fill('范立军');
    await app.button('确认登记').click();
    await app.button('确定').click();
  }
  await expect.poll(() => others.map(({ Status }) => Status)).toEqual(others.map(() => 1));
  // Whoever has scanned them with his own phone comes back to the order that he has left open.
  await putAway(leader, 20);
  await expect.poll(() => leader.button('确认完成').isEnabled()).toBe(true);
  await leader.top().getByText(first.PointName).click();
  await leader.top().getByText('立柱倾斜').first().waitFor();
  await leader.back();
  await expect.poll(() => leader.button('确认完成').isEnabled()).toBe(true);
});

test('the questions about an equipment are answered at its address, and read there later', async () => {
  const { backend, page } = app;
  const order = underWay('xunjgd');
  const [{ ID, EquipmentName }, other] = order.equipments.filter(({ Status }) => !Status);
  await app.open(`/workorderH5/h5xj?id=${ID}`);
  await turnTo(app, '外观是否完好', '破损');
  await turnTo(app, '外观是否完好', '完好');
  await app.button('确认登记').click();
  await says(app, '请填写所有巡检内容');
  await turnTo(app, '运行声音', '异响');
  await page.getByPlaceholder('请输入仪表读数').fill('0.6');
  await turnTo(app, '巡检结果', '设备异常');
  await page.getByPlaceholder('请输入巡检人员').fill('范立军');
  await app.button('确认登记').click();
  await says(app, '请填写异常描述');
  await page.getByPlaceholder('请输入异常描述').fill('轴承异响');
  await app.button('确认登记').click();
  await app.button('确定').click();
  await says(app, '登记成功');
  await expect.poll(() => buttons(app)).toEqual([]);
  const { Status, ResultDesc, QuestionList } = backend.received('UpdateRecordQuestion')[0].body;
  expect([Status, ResultDesc]).toEqual([-1, '轴承异响']);
  const chosen = (QuestionList as RecordQuestion[]).map(
    ({ QuestionOptionList = [], AnswerValue, Inputer }) => [
      Inputer,
      ...QuestionOptionList.filter(({ IsSelected }) => IsSelected).map(({ OptionName }) => OptionName),
      ...(AnswerValue ? [AnswerValue] : []),
    ],
  );
  expect(chosen).toEqual(['完好', '异响', '0.6'].map(answer => ['范立军', answer]));

  // The next code opens in the same window.
  await app.open(`/workorderH5/h5xj?id=${other.ID}`);
  await page.getByText(other.EquipmentName, { exact: true }).waitFor();
  await app.open(`/workorderH5/h5xj?id=${ID}&isDetail=1`);
  for (const answer of ['完好', '0.6', '轴承异响']) await page.getByText(answer, { exact: true }).waitFor();

  // The orders lead to the answers: there is no other record of the equipment.
  const leader = await person(app, 'chenzhiyuan');
  await leader.open(`/workorderCenter/workorderMy/workorderDetail/${order.ID}`);
  await leader.top().getByText(EquipmentName).click();
  await leader.top().getByText('轴承异响').waitFor();
  const maintenance = underWay('weibgd');
  const tower = maintenance.equipments.find(({ Status }) => !Status)!;
  tower.Status = 1;
  await app.open(`/workorderH5/workorderDetail/${maintenance.ID}`);
  await app.top().getByText(tower.EquipmentName).click();
  await app.top().getByText('维保内容').waitFor();
  await app.top().getByText(tower.EquipmentName).waitFor();
});

test('every address of the plain pages opens cold, without an account', async () => {
  const { data } = app.backend;
  const { ID, equipments } = underWay('weibgd');
  const [done, open] = equipments;
  const [registered, inspection] = underWay('xunjgd').equipments;
  registered.Status = -1;
  const order = `workorderDetail/${ID}`;
  const places: [address: string, sign: string][] = [
    [order, '维保清单'],
    [`${order}/wb?id=${open.ID}&name=${encodeURIComponent(open.EquipmentName)}`, '2号冷却塔'],
    [`${order}/create/${open.DeviceFlowCode}?isWB=1&EquipmentID=${open.ID}`, '填料'],
    [
      `${order}/h5Edit/${done.DeviceOrderID}/${done.FlowStateID}?isReSubmit=1&isWB=1&EquipmentID=${done.ID}`,
      '填料',
    ],
    [`h5Edit/${done.DeviceOrderID}/${done.FlowStateID}`, '填料'],
    [`${order}/wbDetail/${done.DeviceOrderID}?showheader=1`, '冷却塔季度清洗'],
    ['create/weixiu', '报修内容'],
    ['create/FKYY_fk?PrincipalUserID=1001&PrincipalUser=%E9%99%88%E5%BF%97%E8%BF%9C', '受访人'],
    [`h5xj?id=${inspection.ID}`, '正常'],
    [`h5xj?id=${registered.ID}&isDetail=1`, '异常描述'],
    [`h5xg?id=${data.patrolLines[0].PointResults[0].ID}&isDetail=1`, '点位位置'],
  ];
  for (const [address, sign] of places) {
    await app.page.goto('about:blank');
    await app.open(`/workorderH5/${address}`);
    await app.top().getByText(sign).first().waitFor();
    await expect.poll(() => app.top().getByText('加载中...').count()).toBe(0);
  }
  // What somebody else has registered can be read, not changed.
  await app.page.goto('about:blank');
  await app.open(`/workorderH5/h5Edit/${done.DeviceOrderID}/${done.FlowStateID}?isReSubmit=1`);
  await app.top().getByText('吴海峰').waitFor();
  expect(await app.top().getByRole('textbox').count()).toBe(0);
  // What nobody has filled in stays empty where it can only be read.
  await app.page.goto('about:blank');
  await app.open(`/workorderH5/${order}/wb?id=${done.ID}&isDetail=1`);
  await app.top().getByText('维保人员').waitFor();
  expect(await app.top().getByText('请输入').count()).toBe(0);
  await app.open('/workorderH5/qrcode?url=https%3A%2F%2Fexample.com%2Fa');
  await app.page.getByAltText('二维码').waitFor();
  await app.open('/workorderH5/pic?type=../../secret');
  expect(await app.page.locator('img').count()).toBe(0);
});
