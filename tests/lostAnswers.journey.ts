/*
 * Plays through requests whose answer never arrives or that come in twice, and checks that a
 * second try neither repeats the work nor claims what wasn't done. A test opens its app, lets
 * people in and disturbs one kind of request: with a 504 the server does nothing, with lose it
 * does the work but the answer is lost, with repeat the request comes in twice. sendInVain taps on
 * to the message that no answer came; then the user tries again. Results are read, and sometimes
 * changed, directly in the backend's data, behind the backs of the phones.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { attach, buttons, field, list, person, photo, popup, says, tap, turnTo } from './hands';

/* What the server has done, though the phone never hears of it. */

let app: App;
afterEach(() => app.close());

/** The order at this node, with whoever looks after it. */
function orderAt(code: string, status: string, principal?: string) {
  const { orders, states } = app.backend.data;
  // Finds the order through its flow state: the plan by its code, the node by its name, and the
  // principal only if one is given. The state handed back is the backend's own object, not a copy,
  // so tests can change the order through it and later read what the server has made of it.
  const found = orders.find(({ FlowStateID }) => {
    const { plan, node, principal: one } = states.get(FlowStateID)!;
    const isThere = plan.nodes.find(({ id }) => id === node)!.name === status;
    return plan.code === code && isThere && (!principal || one?.RealName === principal);
  })!;
  return { id: found.ID, state: states.get(found.FlowStateID)! };
}

const controlOf = ({ state }: ReturnType<typeof orderAt>, name: string) =>
  state.form.Controls.find(({ ControlName }) => ControlName === name)!;
const valueOf = (order: ReturnType<typeof orderAt>, name: string) => controlOf(order, name).Value;

/** Somebody was sent to the order, and has sent it back. */
function sendBackFrom(order: ReturnType<typeof orderAt>, name: string): void {
  // Written straight into the backend, so it is no request and transits doesn't count it. The
  // order stays at its node, with the name and the ID of whoever sent it back.
  const { ID } = app.backend.data.people.find(({ RealName }) => RealName === name)!;
  Object.assign(controlOf(order, '受理人'), { Value: name, HidValue: String(ID) });
}

/** Yes, and then that there was no answer. */
async function sendInVain(phone: Phone, button: string, yes = '确定'): Promise<void> {
  // Needs a disturbance set before, or an answer comes and the wait for the message runs out. The
  // message has to be gone at the end, so that it isn't in the way of the next tap.
  await phone.button(button).click();
  await phone.button(yes).click();
  await phone.page.getByText('没有收到服务器的答复').waitFor();
  await phone.button('知道了').click();
  await phone.page.getByText('没有收到服务器的答复').waitFor({ state: 'detached' });
}

const transits = () => app.backend.received('TransitState').length;

test('an order that a colleague has grabbed meanwhile isn’t the user’s, one that he has grabbed is', async () => {
  app = await openApp();
  const [first, second] = await Promise.all(['chenzhiyuan', 'wuhaifeng'].map(name => person(app, name)));
  const order = orderAt('weixiu', '待派单');
  // Both phones show the order before either has grabbed it, so each still has a button that the
  // other's success makes stale.
  for (const phone of [first, second]) await phone.open(`/home/workorderDetail/${order.id}?isGrab=1`);
  app.backend.disturb('TransitState', { status: 504 });
  await sendInVain(first, '抢单');
  app.backend.disturb('TransitState', { lose: true });
  await sendInVain(second, '抢单');
  await second.button('抢单').click();
  await says(second, '抢单成功');
  await first.button('抢单').click();
  await says(first, '您已不是当前表单的处理人');
  // Grabbing was tapped four times, twice on each phone, yet only two requests came in, and the
  // order is with the one whose answer was lost.
  expect([transits(), order.state.principal?.RealName]).toEqual([2, '吴海峰']);
  await expect.poll(() => buttons(first)).toEqual([]);
});

/** Sends somebody to the order on show. */
async function dispatchTo(head: Phone, name: string, meanwhile?: () => Promise<void>): Promise<void> {
  // Picks the person, and lets meanwhile change the order after the form is filled but before it
  // is confirmed, when what the phone has loaded is already old. It ends with the tap that
  // confirms; what comes of it is for the caller to check.
  await head.button('派单').click();
  await field(head, '受理人').click();
  await popup(head).getByText(name).click();
  await popup(head).getByText('确定').click();
  await head.page.locator('.popup-full').waitFor({ state: 'detached' });
  await meanwhile?.();
  await head.button('确定').click();
}

test('who was sent to an order is told as it is, and what its reporter writes meanwhile stays', async () => {
  app = await openApp();
  const [head, colleague] = await Promise.all(['chenzhiyuan', 'zhoumin'].map(name => person(app, name)));
  const order = orderAt('weixiu', '待派单');
  // The name already on the order is the one about to be sent, so after the 504 it can't be taken
  // as proof that the sending worked.
  sendBackFrom(order, '吴海峰');
  for (const phone of [head, colleague]) await phone.open(`/home/workorderDetail/${order.id}?isAssign=1`);
  app.backend.disturb('TransitState', { status: 504 });
  await dispatchTo(head, '吴海峰');
  await head.button('知道了').click();
  await dispatchTo(colleague, '丁建国', async () => {
    controlOf(order, '报修内容').Value = '门锁打不开，请尽快';
  });
  await says(colleague, '派单成功');
  // The phone loaded the order before the reporter changed the text. Both values are right only if
  // the old text isn't written back over the new one.
  expect([valueOf(order, '受理人'), valueOf(order, '报修内容')]).toEqual(['丁建国', '门锁打不开，请尽快']);
  await head.button('确定').click();
  await says(head, '您已不是当前表单的处理人');
  await head.top().getByText('丁建国').first().waitFor();
});

test('whoever has sent an order back gets it again, though somebody else has sent it back meanwhile', async () => {
  app = await openApp();
  const head = await person(app, 'chenzhiyuan');
  const order = orderAt('weixiu', '待派单');
  sendBackFrom(order, '吴海峰');
  await head.open(`/home/workorderDetail/${order.id}?isAssign=1`);
  // The phone has loaded the same name that it now sends, so to it the field looks unchanged,
  // while the server holds another by then. If only changed fields were sent, that other name
  // would stay.
  await dispatchTo(head, '吴海峰', async () => sendBackFrom(order, '许文博'));
  await says(head, '派单成功');
  expect([valueOf(order, '受理人'), order.state.principal?.RealName]).toEqual(['吴海峰', '吴海峰']);
});

test('what was found on site is registered once, whatever is corrected meanwhile', async () => {
  app = await openApp();
  const worker = await person(app, 'wuhaifeng');
  const order = orderAt('weixiu', '处理中', '吴海峰');
  await worker.open(`/home/workorderDetail/${order.id}`);
  await worker.button('检查情况登记').click();
  const found = worker.page.getByPlaceholder('请输入检查情况描述');
  await found.fill('锁芯磨损');
  app.backend.disturb('TransitState', { lose: true });
  await sendInVain(worker, '确认登记');
  await found.fill('锁芯磨损，需更换');
  // Here the question whether the first try got through fails as well. Nothing may be sent on a
  // guess: the first tap only reports the failure, and the second finds what was registered before
  // the correction.
  app.backend.disturb('GetState', { status: 503 });
  await worker.button('确认登记').click();
  await worker.button('知道了').click();
  await worker.button('确认登记').click();
  await worker.page.getByText('之后的修改没有提交，请查看记录。').waitFor();
  await worker.button('知道了').click();
  await says(worker, '登记成功！');
  expect([transits(), valueOf(order, '检查情况描述')]).toEqual([1, '锁芯磨损']);
});

test('a changed report keeps its photos, and takes what is corrected after a lost answer', async () => {
  app = await openApp();
  const order = orderAt('weixiu', '待派单');
  const { submitter } = order.state;
  const login = app.backend.data.people.find(({ ID }) => ID === submitter!.ID)!.LoginName;
  const author = await person(app, login);
  // Counts the photos that belong to the order; each edit below has to add exactly one, whatever
  // becomes of its answer.
  const bound = () =>
    app.backend.data.files.filter(({ BindTableID }) => BindTableID === order.state.ID).length;
  const before = bound();
  const edit = async (text: string) => {
    await author.open(`/home/workorderDetail/${order.id}?isMySubmit=1`);
    await author.button('编辑').click();
    await author.page.getByPlaceholder('请输入报修内容').fill(text);
    await attach(author);
    app.backend.disturb('TransitState', { lose: true });
    await sendInVain(author, '保存');
  };
  await edit('门锁打不开');
  await author.button('保存').click();
  await says(author, '保存成功');
  await expect.poll(bound).toBe(before + 1);
  expect(transits()).toBe(1);

  await edit('门锁打不开，请尽快');
  await author.page.getByPlaceholder('请输入报修内容').fill('门锁打不开，请今天来');
  await author.button('保存').click();
  // The text differs from the one that got through, so this time there is a question to confirm
  // before the correction is sent.
  await author.button('确定').click();
  await says(author, '保存成功');
  await expect.poll(bound).toBe(before + 2);
  expect(valueOf(order, '报修内容')).toBe('门锁打不开，请今天来');

  // Before he tries again, the order has been given to somebody.
  await edit('门锁打不开，请带锁芯');
  const { state } = order;
  state.form.Controls.find(({ ControlName }) => ControlName === '受理人')!.Value = '吴海峰';
  // Moved on by hand, without a request. The lost save had brought its text in before that, so
  // trying again still counts as saved. Node 2 comes back afterwards for the next edit.
  state.node = 3;
  await author.button('保存').click();
  await says(author, '保存成功');
  await expect.poll(bound).toBe(before + 3);
  state.node = 2;

  // The next start can't know the text, but where the photo belongs.
  await edit('门锁修好了');
  await author.page.reload();
  await author.page.getByText('提交可能已经成功，请查看记录。').waitFor();
  await author.button('知道了').click();
  await expect.poll(bound).toBe(before + 4);
});

test('purchases and returns that were kept are sent once, with what was attached', async () => {
  app = await openApp();
  const buyer = await person(app, 'chenzhiyuan');
  const { documents, files } = app.backend.data;
  const sendKept = async (route: string, service: string, attach?: () => Promise<void>) => {
    await buyer.open(`/home/${route}`);
    await tap(buyer, '申请记录');
    await buyer.top().locator('.card').filter({ hasText: '暂存' }).first().click();
    await buyer.button('编辑').click();
    await expect.poll(buyer.layers).toBe(4);
    // Some of one day have the same title.
    const id = Number(/Detail\/(\d+)/.exec(buyer.route())![1]);
    await attach?.();
    app.backend.disturb(`PUT ${service}`, { lose: true });
    await sendInVain(buyer, '提交');
    await buyer.button('提交').click();
    await says(buyer, '提交成功');
    // The lost request stays the only one: the second tap is told as a success without another.
    expect(app.backend.received(`PUT ${service}`)).toHaveLength(1);
    expect(documents.find(({ record }) => record.ID === id)!.record.AuditStatus).toBe(0);
    return id;
  };
  // The attach called here is the imported one; the parameter of that name exists only inside
  // sendKept.
  const bought = await sendKept('purchase', 'Q7415Purchase', () => attach(buyer));
  await expect.poll(() => files.some(({ BindTableID }) => BindTableID === bought)).toBe(true);
  await sendKept('return', 'Q7415ReturnOrder');
});

/** Asks for a valve, with a photo; answers where the reason stands. */
async function fillRequisition(worker: Phone): Promise<Locator> {
  await tap(worker, '物品领用');
  await tap(worker, '点击选择物品');
  await popup(worker).locator('.goods').filter({ hasText: '球阀' }).locator('.more').click();
  await worker.page.goBack();
  await popup(worker).waitFor({ state: 'detached' });
  const reason = worker.page.getByPlaceholder('请输入申请原因');
  await reason.fill('B座漏水');
  await attach(worker);
  return reason;
}

/** Opens the newest requisition, and adds another photo to it. */
async function changeRequisition(worker: Phone, name: string): Promise<void> {
  await worker.open('/home/itemRequisition');
  await tap(worker, '申请记录');
  await list(worker).locator('.requisition').first().click();
  await worker.button('编辑').click();
  // The photo from before has to be listed first, so that the new one is added to what the form
  // has already loaded.
  await worker.top().getByText(photo.name).first().waitFor();
  await attach(worker, { ...photo, name });
}

test('what was kept for later without an answer is sent with its corrections, and once', async () => {
  app = await openApp();
  const worker = await person(app, 'wuhaifeng');
  const { orders, states, files } = app.backend.data;
  const before = orders.length;
  const reason = await fillRequisition(worker);
  app.backend.disturb('WorkOrder/Index/Post', { lose: true });
  await sendInVain(worker, '暂存');
  await reason.fill('B座卫生间漏水');
  await worker.button('提交').click();
  await worker.button('确定').click();
  await says(worker, '提交成功');
  // The lost request did create the requisition. Sending the corrected form goes on with that one,
  // so there is one order more, not two.
  expect(orders).toHaveLength(before + 1);
  const { form, node, ID } = states.get(orders[orders.length - 1].FlowStateID)!;
  expect(node).not.toBe(10);
  expect(form.Controls.find(({ ControlName }) => ControlName === '申请原因')?.Value).toBe('B座卫生间漏水');
  await expect.poll(() => files.some(({ BindTableID }) => BindTableID === ID)).toBe(true);

  // Kept once more, it stays where it is: its new photo belongs to it all the same, whatever becomes of the app.
  const request = states.get(orders[orders.length - 1].FlowStateID)!;
  // Put by hand at the node that the check above says a sent requisition has left. This works
  // because request is the backend's live object, while node above only holds a number read
  // earlier.
  request.node = 10;
  const again = async (name: string) => {
    await changeRequisition(worker, name);
    app.backend.disturb('TransitState', { lose: true });
    await sendInVain(worker, '暂存');
  };
  const bound = () => files.filter(({ BindTableID }) => BindTableID === ID).length;
  await again('IMG_2.png');
  await worker.button('暂存').click();
  await says(worker, '暂存成功');
  expect(transits()).toBe(2);
  await expect.poll(bound).toBe(2);
  await again('IMG_3.png');
  await worker.page.reload();
  await worker.page.getByText('提交可能已经成功，请查看记录。').waitFor();
  await worker.button('知道了').click();
  await expect.poll(bound).toBe(3);
});

test('what the browser has sent twice by itself is told as done, with its photos', async () => {
  app = await openApp();
  const [reporter, worker] = await Promise.all(['linxiaotong', 'wuhaifeng'].map(name => person(app, name)));
  const { orders, files } = app.backend.data;
  const before = orders.length;
  await tap(reporter, '物业报修');
  await turnTo(reporter, '报修类型', '插座没电');
  await reporter.page.getByPlaceholder('请输入报修地址').fill('A座6层');
  await reporter.page.getByPlaceholder('请输入报修内容').fill('靠窗插座没电');
  await attach(reporter);
  app.backend.disturb('WorkOrder/Index/Post', { repeat: true });
  await reporter.button('提交').click();
  await reporter.button('确定').click();
  await says(reporter, '提交成功');
  expect(orders).toHaveLength(before + 1);
  // The old length is the index of the order added since.
  const { ID, FlowStateID } = orders[before];
  await expect.poll(() => files.some(({ BindTableID }) => BindTableID === FlowStateID)).toBe(true);

  await worker.open(`/home/workorderDetail/${ID}?isGrab=1`);
  app.backend.disturb('TransitState', { repeat: true });
  await worker.button('抢单').click();
  await worker.button('确定').click();
  await says(worker, '抢单成功');
  await worker.button('申请延时').click();
  await field(worker, '预计延时时间').click();
  await popup(worker).getByRole('button', { name: '确定' }).click();
  await expect.poll(() => worker.page.locator('.popup-bottom').count()).toBe(0);
  await worker.page.getByPlaceholder('请输入申请延时原因').fill('面板明天到货');
  app.backend.disturb('TransitState', { repeat: true });
  await worker.button('确定').click();
  await says(worker, '申请延时成功');
  expect(transits()).toBe(2);
});

test('a report that never came in, and is then kept for later, isn’t told as sent', async () => {
  app = await openApp();
  const reporter = await person(app, 'linxiaotong');
  await tap(reporter, '物业报修');
  await turnTo(reporter, '报修类型', '插座没电');
  await reporter.page.getByPlaceholder('请输入报修地址').fill('A座6层');
  await reporter.page.getByPlaceholder('请输入报修内容').fill('靠窗插座没电');
  app.backend.disturb('WorkOrder/Index/Post', { status: 504 });
  await sendInVain(reporter, '提交');
  // The failed try was to send, this one is to keep. A request that comes in twice has to be told
  // by its own purpose, not by that of the try before it.
  app.backend.disturb('WorkOrder/Index/Post', { repeat: true });
  await reporter.button('暂存').click();
  await reporter.button('确定').click();
  await says(reporter, '暂存成功');
});

test('a requisition that the browser has sent twice is kept, and then sent, with its photos', async () => {
  app = await openApp();
  const worker = await person(app, 'wuhaifeng');
  const { orders, files } = app.backend.data;
  // Looks up the last order at each call, so it counts the photos of the new requisition as soon
  // as that exists.
  const bound = () => files.filter(({ BindTableID }) => BindTableID === orders.at(-1)!.FlowStateID).length;
  await fillRequisition(worker);
  app.backend.disturb('WorkOrder/Index/Post', { repeat: true });
  await worker.button('暂存').click();
  await worker.button('确定').click();
  await says(worker, '暂存成功');
  await expect.poll(bound).toBe(1);

  await changeRequisition(worker, 'IMG_2.png');
  app.backend.disturb('TransitState', { repeat: true });
  await worker.button('提交').click();
  await worker.button('确定').click();
  await says(worker, '提交成功');
  await expect.poll(bound).toBe(2);
});
