/*
 * Leads requests through their flows as the people concerned would, and compares what the phones
 * show with what the backend has stored. A test opens a route under a person's name, on the shared
 * app or on a further phone, so that sender and manager can act in turn or at the same time.
 * Answers are spoiled just ahead of the step that is to meet them. Since the stored state may be
 * replaced at each step, the helpers look it up anew by the order's ID instead of holding on to
 * it.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import type { FormControl } from '@/api/flowstate/records';
import { vehiclesOf } from '../dev/backend/coupons';
import { valueOf } from '../dev/backend/data/flows';
import { type App, openApp, type Phone } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

/** The row of a field, by its label. */
const field = (phone: Phone, label: string) =>
  phone
    .top()
    .locator('.adm-list-item, .flowstate-readonly-item, .form-block')
    .filter({ has: phone.page.getByText(new RegExp(`^${label}(\\s*\\*)?$`)) })
    .last();
/**
 * Drawers can lie over one another, as when a person is picked inside a question; the last one in
 * the document is meant.
 */
const popup = (phone: Phone) => phone.page.locator('.popup-body').last();
const says = (phone: Phone, text: string) => phone.page.getByRole('status').getByText(text).waitFor();

async function choose(phone: Phone, label: string, option: string): Promise<void> {
  await field(phone, label).click();
  // Matched exactly, so that an option is not confused with a longer one that contains its text.
  await popup(phone).getByText(option, { exact: true }).click();
  // The next step may look for a drawer too and would find this one while it is still closing.
  await popup(phone).waitFor({ state: 'detached' });
}

const as = async (name: string, route: string, phone: Phone = app): Promise<Phone> => {
  // Routes live behind the hash, and a change of hash alone does not load a page again. Passing
  // through a blank page makes the app start anew, under the new name.
  await phone.page.goto('about:blank');
  await phone.open(`/flowstate/${route}?as=${name}`);
  return phone;
};

/**
 * The bytes are plain text and no real picture, so tests count photos and files and do not look at
 * how they are drawn.
 */
const photo = { name: 'IMG_1.png', mimeType: 'image/png', buffer: Buffer.from('a photo') };

/**
 * An order only points to its state: the way goes from the order's ID to its FlowStateID and from
 * there into the map. An unknown order ID throws.
 */
const stateOf = (orderID: number) => {
  const { orders, states } = app.backend.data;
  return states.get(orders.find(({ ID }) => ID === orderID)!.FlowStateID)!;
};
const newest = () => app.backend.data.orders.at(-1)!.ID;
const sent = () => app.backend.received('StateFlow/FlowProcess/TransitState');

/** Sends a request for leave in which only the days are still missing. */
async function takeTwoDays(): Promise<number> {
  // Filling replaces what is there, so the 4 days refused earlier become 2.
  await app.page.getByPlaceholder('请输入时长').fill('2');
  await app.button('提交').click();
  await popup(app).getByText('确定').click();
  await says(app, '提交成功');
  // Read only after the success message; before that, the last order would still be an older one.
  return newest();
}

test('a request goes its whole way: checked, sent, sent back with a reason, mended and passed', async () => {
  const { backend, page } = app;
  await as('chenzhiyuan', 'create/qingj');
  await choose(app, '请假类型', '年假');
  // The unit is not typed in. It follows from the chosen kind of leave, and may take a moment.
  await expect.poll(() => field(app, '单位').textContent()).toContain('天');
  await page.getByPlaceholder('请输入时长').fill('4');
  await page.getByPlaceholder('请输入请假事由').fill('陪家人复诊');
  await app.button('提交').click();
  // The balance does not cover 4 days, while the 2 days sent next go through.
  await says(app, '年假余额不足');
  const id = await takeTwoDays();

  // The manager is asked why; what he has written survives a refusal and a lost answer.
  const manager = await as('shenjianing', `order/${id}`, await app.newPhone());
  await manager.button('审核退回').click();
  await manager.button('确定').click();
  await says(manager, '退回原因不能为空');
  const why = manager.page.getByPlaceholder('请输入退回原因');
  await why.fill('请附上病历');
  backend.disturb('TransitState', { status: 400, body: { errmsg: '系统维护中' } });
  await manager.button('确定').click();
  await says(manager, '系统维护中');
  expect(await why.inputValue()).toBe('请附上病历');
  await manager.page.getByText('系统维护中').waitFor({ state: 'detached' });
  // The slow upload leaves time to confirm while the photo is still on its way, which must be
  // refused. After that the percentage has to vanish before another try.
  backend.disturb('UploadChunk', { delay: 1500 });
  await popup(manager).locator('input[type=file]').setInputFiles(photo);
  await manager.button('确定').click();
  await says(manager, '图片正在上传中');
  await expect.poll(() => popup(manager).getByText('%').count()).toBe(0);
  // Here the backend does its work and only the answer is lost: the order already stands at node 4
  // although the page has reported no success.
  backend.disturb('TransitState', { lose: true });
  await manager.button('确定').click();
  await manager.button('知道了').click();
  expect(stateOf(id).node).toBe(4);
  // The page shows the photo, however late it comes to belong to the request.
  backend.disturb('POST File/Picture/Post', { delay: 2000 });
  await manager.button('确定').click();
  await says(manager, '审核退回成功');
  // The refused transit and the one with the lost answer. The last confirmation reports success
  // without sending a third, as the step had already been taken.
  expect(sent()).toHaveLength(2);
  await why.waitFor({ state: 'detached' });
  await expect.poll(() => manager.top().locator('.state-style').textContent()).toBe('驳回');
  await expect.poll(() => field(manager, '附图').locator('.photo').count()).toBe(1);

  // Back with whoever has asked: sent again unchanged, nothing in it has become another.
  await as('chenzhiyuan', `order/${id}`);
  await app.top().getByText('退回原因：请附上病历').click();
  await popup(app).getByText('请附上病历', { exact: true }).waitFor();
  await app.button('我知道了').click();
  // Kept as the measure for what is sent later. FormData travels as a JSON string, so it is parsed
  // before its controls are compared with these.
  const before = stateOf(id).form.Controls;
  await app.button('重新提交').click();
  // The form has to hold its old values before it is saved; otherwise the comparison below would
  // meet fields that are not filled yet.
  await expect.poll(() => page.getByPlaceholder('请输入时长').inputValue()).toBe('2');
  await app.button('保存').click();
  await popup(app).getByText('确定', { exact: true }).click();
  await says(app, '保存成功');
  expect(JSON.parse(sent().at(-1)!.body.FormData).Controls).toEqual(before);
  await expect.poll(app.layers).toBe(2);

  await as('shenjianing', `order/${id}`, manager);
  await manager.button('审核通过').click();
  await popup(manager).getByText('您确定审核通过吗?').waitFor();
  await manager.button('确认').click();
  await says(manager, '审核通过成功');
  expect(stateOf(id).node).toBe(20);
  await expect.poll(() => manager.top().locator('.foot').count()).toBe(0);
});

test('what was sent back with a photo counts, though it has been led on before its sender tries again', async () => {
  const { backend, page } = app;
  await as('chenzhiyuan', 'create/qingj');
  await choose(app, '请假类型', '年假');
  await page.getByPlaceholder('请输入请假事由').fill('陪家人复诊');
  const id = await takeTwoDays();
  const manager = await as('shenjianing', `order/${id}`, await app.newPhone());
  await manager.button('审核退回').click();
  await manager.page.getByPlaceholder('请输入退回原因').fill('请附上病历');
  await popup(manager).locator('input[type=file]').setInputFiles(photo);
  await popup(manager).locator('.photo').waitFor();
  // The photo shows before its upload is finished. Only when no state is left on it can the drawer
  // be confirmed without being told to wait.
  await expect.poll(() => popup(manager).locator('.photo-state').count()).toBe(0);
  backend.disturb('TransitState', { lose: true });
  await manager.button('确定').click();
  await manager.button('知道了').click();
  const state = stateOf(id);
  // Moves the request on behind the page's back, between the lost answer and the next try. The
  // page can then no longer find it at the node its own step led to.
  state.node = 20;
  await manager.button('确定').click();
  await says(manager, '审核退回成功');
  // Success alone is not enough: the photo must also belong to the request's state. It may be tied
  // to it after the message, hence the polling.
  await expect.poll(() => backend.data.files.some(({ BindTableID }) => BindTableID === state.ID)).toBe(true);
});

/**
 * Finds the first order of a plan whose current node bears the given name, and whose principal is
 * the given person if one is named. A state holds only the node's ID, so the name comes from the
 * plan: for qingj and 驳回, the plan's node with the state's ID must be called 驳回. Throws if no
 * order fits.
 */
const orderAt = (code: string, status: string, principal?: string) => {
  const { orders, states } = app.backend.data;
  return orders.find(({ FlowStateID }) => {
    const { plan, node, principal: person } = states.get(FlowStateID)!;
    const isThere = plan.nodes.find(({ id }) => id === node)!.name === status;
    return plan.code === code && isThere && (!principal || person?.RealName === principal);
  })!.ID;
};

test('a request that came back has each photo in its own row, and none in a new one', async () => {
  const { backend } = app;
  const id = orderAt('qingj', '驳回');
  await as('chenzhiyuan', `order/${id}`);
  await app.button('重新提交').click();
  const rows = app.top().locator('.form-row');
  // One number for each row, so a photo that strays into another row shows: two of them in the
  // first row would give 2 and 0, not 1 and 1.
  const photos = () => rows.evaluateAll(all => all.map(row => row.querySelectorAll('.photo').length));
  await expect.poll(photos).toEqual([1, 1]);
  await app.top().getByText('添加', { exact: true }).click();
  await expect.poll(photos).toEqual([1, 1, 0]);
  await rows.last().getByText('请选择请假类型').click();
  await popup(app).getByText('病假', { exact: true }).click();
  await popup(app).waitFor({ state: 'detached' });
  await rows.last().getByPlaceholder('请输入时长').fill('1');
  await rows.last().locator('input[type=file]').setInputFiles(photo);
  await expect.poll(photos).toEqual([1, 1, 1]);
  // Saving waits until the new photo has been uploaded.
  await expect.poll(() => app.top().locator('.photo-state').count()).toBe(0);
  await app.button('保存').click();
  await popup(app).getByText('确定', { exact: true }).click();
  await says(app, '保存成功');
  const kept = () => backend.data.files.filter(({ BindTableID }) => BindTableID === stateOf(id).ID);
  // CustomType keeps the rows' photos apart within one request. The two that were there have 12
  // and 16, and the added row brings 20, so no photo takes the place of another.
  await expect.poll(() => kept().map(({ CustomType }) => CustomType)).toEqual([12, 16, 20]);
  await as('shenjianing', `order/${id}`);
  await expect.poll(photos).toEqual([1, 1, 1]);
});

test('whoever comes second is told, and sees where the request stands now', async () => {
  const id = orderAt('weixiu', '待派单');
  const first = await as('chenzhiyuan', `order/${id}`);
  const second = await as('zhoumin', `order/${id}`, await app.newPhone());
  // Both drawers are open before either is confirmed, so the second person decides on a state that
  // the first is about to change.
  await second.button('派单').click();
  await first.button('派单').click();
  for (const phone of [first, second]) {
    await field(phone, '受理人').click();
    await popup(phone).getByText('吴海峰').click();
    // This confirms the list of people, which lies over the question. The question itself stays
    // open until both phones have their choice.
    await popup(phone).getByText('确定').click();
    await expect.poll(() => field(phone, '受理人').textContent()).toContain('吴海峰');
  }
  await first.button('确定').click();
  await says(first, '派单成功');
  await second.button('确定').click();
  await says(second, '您已不是当前表单的处理人');
  // The refusal also closes the drawer and brings the page up to date, so the status now shown is
  // the one the first person has caused.
  await popup(second).waitFor({ state: 'detached' });
  await expect.poll(() => second.top().locator('.state-style').textContent()).toBe('待接单');
  expect(await field(second, '受理人').textContent()).toContain('吴海峰');
});

test('after a try that came to nothing, another way is told by its own name, and takes the newest form along', async () => {
  const id = orderAt('weixiu', '关闭审核');
  await as('chenzhiyuan', `order/${id}`);
  // The page must have loaded before the stored form is changed below. Otherwise it would already
  // know the new value, and nothing would be tried.
  await app.button('通过').waitFor();
  const found = () =>
    stateOf(id).form.Controls.find(({ ControlName }) => ControlName === '检查情况描述') as FormControl;
  // Written straight into the backend, so the phone now holds an older form. Sending that one
  // along would wipe this value out.
  found().Value = '锁芯磨损';
  app.backend.disturb('TransitState', { status: 504 });
  await app.button('通过').click();
  await app.button('确认').click();
  await app.button('知道了').click();
  await app.button('驳回').click();
  await app.button('确定').click();
  // The message names the way taken now, not the one that failed before.
  await says(app, '驳回成功');
  expect(found().Value).toBe('锁芯磨损');
  await expect.poll(() => app.top().locator('.state-style').textContent()).toBe('关闭驳回');
});

test('each way asks what it has to know', async () => {
  const { backend, page } = app;
  // An order is grabbed once; its address then leads to an order like any other.
  const id = orderAt('weixiu', '待派单');
  await page.goto('about:blank');
  // Opened by hand because the helper writes a query of its own, and this one needs the mark for
  // grabbing as well.
  await app.open(`/flowstate/order/${id}?isGrab=1&as=wuhaifeng`);
  await app.button('抢单').click();
  await popup(app).getByText('您确定抢单吗？').waitFor();
  await app.button('确定').click();
  await says(app, '抢单成功');
  expect(stateOf(id).principal?.RealName).toBe('吴海峰');
  // Both the mark and the name have left the address, so opening it again would not offer to grab
  // the order once more.
  await expect.poll(app.route).toBe(`#/flowstate/order/${id}`);
  await app.button('申请延时').waitFor();

  // What is found on site has a page of its own.
  await app.button('检查情况登记').click();
  await expect.poll(app.route).toMatch(/\/repairRegister\?StateID=\d{16}&RouteID=21$/);

  // A visitor's coupon needs his plates.
  const visit = orderAt('FKYY_fk', '处理中');
  await as('chenzhiyuan', `order/${visit}`);
  await app.button('审核通过').click();
  await popup(app).getByText('需要', { exact: true }).click();
  const plates = popup(app).getByRole('textbox');
  // Emptied explicitly, so that the check meets an empty field whatever the drawer has put there.
  await plates.fill('');
  await app.button('确定').click();
  await says(app, '请填写车牌号');
  await plates.fill('浙a8k26t');
  await app.button('确定').click();
  await says(app, '车牌号不允许包含小写字母，请重新输入');
  await plates.fill('浙A8K26T,浙AF12345');
  // A plain refusal must leave the drawer open with both plates in it.
  backend.disturb('Q7415Visitor/Audit', { status: 400, body: { errmsg: '系统维护中' } });
  await app.button('确定').click();
  await says(app, '系统维护中');
  expect(await plates.inputValue()).toBe('浙A8K26T,浙AF12345');
  await page.getByText('系统维护中').waitFor({ state: 'detached' });
  backend.disturb('Q7415Visitor/Audit', { lose: true });
  await app.button('确定').click();
  await app.button('知道了').click();
  await app.button('确定').click();
  await says(app, '审核通过成功');
  // The comma divides the text into two plates. They must be there exactly once each, although it
  // was confirmed again after the lost answer; a repeated entry would make four.
  expect(vehiclesOf(backend, visit).map(({ PlateNumber }) => PlateNumber)).toEqual(['浙A8K26T', '浙AF12345']);
  await expect.poll(() => app.top().locator('.state-style').textContent()).toBe('待来访');
});

test('a way that asks for nothing of its own shows the fields of the next node, with all that they hold', async () => {
  const { page } = app;
  // Set up before the page opens, because it changes the answers from which the page learns its
  // routes. Both kinds of address are caught, as either may carry them.
  await page.route(/FlowProcess\/GetState\?|WorkOrder\/\w+\/Get\//, async route => {
    const response = await route.fetch();
    // The reviver sees each value at whatever depth, so the route is found wherever it is nested.
    // Values can be null, hence the question mark.
    const json = JSON.parse(await response.text(), (_, value) =>
      value?.RouteName === '退回' ? { ...value, Permissions: null } : value,
    );
    await route.fulfill({ response, json });
  });
  const id = orderAt('weixiu', '待接单');
  // Signs in as whoever the order is assigned to at this node, read from the state so that the
  // test does not depend on a name.
  await as(stateOf(id).principal!.LoginName, `order/${id}`);
  await app.button('退回').click();
  await popup(app).getByPlaceholder('请输入报修内容').waitFor();
  // Content taller than its box means that a list scrolls within itself; in the drawer each must
  // show its full height.
  const scrolls = (all: Element[]) =>
    all.some(({ scrollHeight, clientHeight }) => scrollHeight > clientHeight);
  expect(await popup(app).locator('.adm-list').evaluateAll(scrolls)).toBe(false);
  await expect.poll(() => popup(app).locator('.photo').count()).toBe(1);
});

test('an opinion stays when a request goes back to whoever has given it', async () => {
  const id = orderAt('wupfx', '主管确认');
  const opinion = () => valueOf(stateOf(id).form, '审批意见');
  // Taken as text before the step, so a later change in the form cannot change it too.
  const given = opinion();
  await as('chenzhiyuan', `order/${id}`);
  await app.button('退回').click();
  await popup(app).getByText(given).waitFor();
  await app.button('确定').click();
  await says(app, '退回成功');
  expect([stateOf(id).node, opinion()]).toEqual([2, given]);

  // He gives another one, beginning anew.
  const manager = await as('shenjianing', `order/${id}`, await app.newPhone());
  await manager.button('审核通过').click();
  await popup(manager).locator('[contenteditable=true]').fill('数量已核对');
  await manager.button('确定').click();
  await says(manager, '审核通过成功');
  // The new opinion replaces the old one and is not added to it: the new text is there and the old
  // one is gone.
  expect(opinion()).toContain('数量已核对');
  expect(opinion()).not.toContain(given);
});

test('a number that could not be drawn is drawn before the form is checked, and a list follows what has been chosen', async () => {
  // Spoiled before the page opens, since the number is drawn as the form appears.
  app.backend.disturb('GetSerialNumber', { status: 500 });
  await as('chenzhiyuan', 'create/shebwx');
  await app.page.getByText('编号没有取到').waitFor();
  const number = field(app, '单号');
  // Submitting draws the number again, this time slowly. The form may be checked for empty fields
  // only once the number is there.
  app.backend.disturb('GetSerialNumber', { delay: 1500 });
  await app.button('提交').click();
  await expect.poll(() => number.textContent()).toMatch(/\d{4}/);
  await says(app, '不能为空');

  await field(app, '故障部位').click();
  // The list of parts depends on the category, so without one it shows a hint where the choices
  // would be.
  await popup(app).getByText('请先选择报修类别').waitFor();
  await popup(app).getByText('取消').click();
  await popup(app).waitFor({ state: 'detached' });
  await choose(app, '报修类别', '租户报修');
  await field(app, '故障部位').click();
  await popup(app).getByText('压缩机').waitFor();
});

test('an equipment is registered with one tap where all is in order', async () => {
  const { page } = app;
  // Session storage belongs to an origin, so a page of the app has to be open before the equipment
  // can be put there for the next one.
  await as('chenzhiyuan', 'order/1');
  const device = { EquipmentName: '1号消火栓泵', EquipmentNum: 'XHS-01' };
  await page.evaluate(text => sessionStorage.setItem('DeviceTemplateRelation', text), JSON.stringify(device));
  await app.open('/flowstate/create/xj_xiaofb?isWB=1');
  await expect.poll(() => page.getByPlaceholder('请输入设备名称').inputValue()).toBe('1号消火栓泵');
  expect(await field(app, '房间名称').count()).toBe(0);
  await choose(app, '水泵运行', '异常');
  const fault = page.getByPlaceholder('请输入异常情况描述');
  await fault.fill('机械密封渗水');
  await app.top().getByRole('switch').click();
  // The switch answers all checks with 正常. The description belongs to 异常 only and therefore
  // disappears.
  await expect.poll(() => field(app, '水泵运行').textContent()).toContain('正常');
  expect(await fault.count()).toBe(0);
  // Not quite: one thing is to be described after all.
  await app.top().getByRole('switch').click();
  // Switching back returns the description with its text but leaves the checks without an answer,
  // which is why submitting names the pump as empty.
  expect(await fault.inputValue()).toBe('机械密封渗水');
  await app.button('提交').click();
  await says(app, '水泵运行不能为空');
  for (const check of ['管网压力', '控制柜指示']) await choose(app, check, '正常');
  await choose(app, '水泵运行', '异常');
  await app.button('提交').click();
  await popup(app).getByText('确定').click();
  await says(app, '提交成功');
  const { form } = stateOf(newest());
  expect(form.Controls.find(({ ControlName }) => ControlName === '异常情况描述')?.Value).toBe('机械密封渗水');
});

test('a tenant’s repair is for the tenant’s place', async () => {
  const { page } = app;
  // Runs in each document before its own scripts. The protocol is tested first because a blank
  // page has no storage and would throw.
  await page.addInitScript(() => location.protocol === 'http:' && localStorage.setItem('CompanyID', '501'));
  // The category is chosen while the company is still unknown, so the address has to be filled in
  // when the answer comes later.
  app.backend.disturb('Company/CompanyIndex/Get', { delay: 1500 });
  await app.open('/flowstate/create/weixiu?canTenant=1&as=chenzhiyuan');
  await choose(app, '报修类别', '租户报修');
  const address = page.getByPlaceholder('请输入报修地址');
  await expect.poll(() => address.inputValue()).toBe('A座12层1206室');
  await field(app, '租户名称').click();
  await popup(app).getByText('云麓律师事务所').click();
  await popup(app).getByText('确认').click();
  await expect.poll(() => field(app, '租户名称').textContent()).toContain('云麓律师事务所');
  // The address belonged to the tenant's own place and must not stay when another tenant is
  // chosen. It is required again, as the refusal shows.
  expect(await address.inputValue()).toBe('');
  await app.button('提交').click();
  await says(app, '报修地址不能为空');
});
