/*
 * Plays the approval of requests from end to end in the gallery build, with a phone for each
 * person and one backend that they share. Helpers open somebody's list or request, write an
 * opinion and choose who gets it next; the journeys chain them and then compare the screens with
 * the data the backend holds. In between, the backend is told to repeat, delay or lose answers, or
 * its stored form is changed behind an open page. The order of steps matters, because each person
 * can act only after the one before has finished.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { fill, valueOf } from '../dev/backend/data/flows';
import { formOf, type StoredProject } from '../dev/backend/projects';
import { type App, openApp, type Phone } from './app';
import { moveFingers } from './fingers';
import { attach, field, photo, popup, says } from './hands';

let app: App;
// Each journey gets a backend of its own, so the counts of received requests start at nothing and
// no changed form reaches the next journey.
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
// Closing also checks the accessibility of whatever each phone shows last, before its context
// goes.
afterEach(() => app.close());

/**
 * One phone per login name, so that somebody who returns within a journey finds the same browser
 * context. It is emptied after each journey, since the contexts behind these phones are closed
 * with the app.
 */
const phones = new Map<string, Phone>();
afterEach(() => phones.clear());

/** Somebody's list of requests, on a phone of his own. */
async function lists(name: string): Promise<Phone> {
  const phone = phones.get(name) ?? (await app.newPhone());
  phones.set(name, phone);
  // Routes differ only behind the "#", and going from one to another would keep the running client
  // with its state. The blank page in between makes it start anew.
  await phone.page.goto('about:blank');
  await phone.open(`/approvals/approval?as=${name}`);
  return phone;
}

const row = (phone: Phone, title: string) => phone.top().locator('.approval').filter({ hasText: title });

/** Opens a request from a list: what waits for somebody, unless another tab is named. */
async function openRequest(name: string, title: string, tab?: string): Promise<Phone> {
  const phone = await lists(name);
  if (tab) await phone.button(tab).click();
  await row(phone, title).click();
  // The log marks the request as loaded. Checks with count(), which doesn't wait, rely on this.
  await phone.top().getByText('流转日志').waitFor();
  return phone;
}

/** Somebody who has the same request open saves it with another kind of seal. */
function saveSeal(title: string, kind: string): StoredProject {
  // Looks for a part of the reason, so the request is still found after its maker has added
  // "，一式两份" to it.
  const project = app.backend.data.projects.find(each => valueOf(formOf(each), '用章事由').includes(title))!;
  const form = formOf(project);
  fill(form, { 印章类型: kind });
  project.formData = JSON.stringify(form);
  // This is the object in the backend's own list, not a copy: a journey can read from it later
  // what the client has saved since.
  return project;
}

const log = (phone: Phone) => phone.top().locator('.person-log > li');

/** Ticks people on a route, and sends. */
async function sendTo(phone: Phone, way: string, ...people: string[]): Promise<void> {
  const panel = popup(phone).locator('.panel').filter({ hasText: way });
  await panel.waitFor();
  // count() answers at once, hence the wait for the panel before it. The way is tapped only if its
  // people aren't shown yet.
  if (!(await panel.locator('.choice').count())) await panel.getByText(way).click();
  for (const person of people) await panel.locator('.choice').filter({ hasText: person }).click();
  await phone.button('确定').click();
}

const readersOf = ({ readings }: StoredProject) => readings.map(({ user }) => user.RealName);

const write = (phone: Phone, opinion: string) => phone.top().getByPlaceholder('请填写审批意见').fill(opinion);

test('a request is made, countersigned, sent back, corrected, circulated and ended', async () => {
  const title = '更换大堂灯具';
  const maker = await lists('wuhaifeng');
  await maker.button('发起申请').click();
  await maker.top().getByText('财务付款').click();
  await maker.top().getByText('费用报销').click();
  await maker.page.getByPlaceholder('请输入报销事由').fill(title);
  await field(maker, '费用科目').click();
  await says(maker, '请先选择费用类别');
  await field(maker, '费用类别').click();
  // Nothing is chosen here: the category that the picker proposes is taken, and 办公-纸张 has to be
  // among its subjects.
  await popup(maker).getByText('确定').click();
  await field(maker, '费用科目').click();
  await popup(maker).getByText('办公-纸张').click();
  await maker.button('确定').click();
  await maker.page.getByPlaceholder('请输入数量').fill('2');
  await maker.page.getByPlaceholder('请输入单价').fill('300');
  await maker.top().getByText('送项目经理').waitFor();

  // More money takes another way: what was proposed for less is not sent.
  await maker.page.getByPlaceholder('请输入单价').fill('900');
  // 2 × 300 = 600 proposed 送项目经理, 2 × 900 = 1800 leads to 送部门会签. The first tap only tells of the
  // change, the second asks for the approver.
  await maker.button('提交').click();
  await says(maker, '审批路线已随表单内容变化');
  // Goes back up to the reason, so that it is the next tap that has to bring the approver's field
  // into view.
  await maker.page.getByPlaceholder('请输入报销事由').scrollIntoViewIfNeeded();
  await maker.button('提交').click();
  await maker.top().getByText('请选择审核人').waitFor();
  const foot = (await maker.button('提交').boundingBox())!;
  // Polled, because scrolling may take a moment. The field's upper edge has to end above that of
  // the submit button, not behind it.
  await expect.poll(async () => (await field(maker, '审批人').boundingBox())!.y).toBeLessThan(foot.y);
  await maker.top().getByText('送部门会签').click();
  await sendTo(maker, '送部门会签', '周敏', '何桂兰');
  // The browser sends it twice by itself: its maker hears the second answer.
  app.backend.disturb('SendProject', { repeat: true });
  await maker.button('提交').click();
  await says(maker, '表单提交成功');
  expect(app.backend.received('SendProject')).toHaveLength(1);

  // Both sign; the first has nothing more to do, and the manager gets it after the second.
  const first = await openRequest('zhoumin', title);
  await write(first, '数量属实');
  app.backend.disturb('CountersignConfirmProject', { lose: true });
  // The answer to this tap is lost, so a notice has to be dismissed. The same tap afterwards must
  // succeed, not fail because the opinion has already arrived.
  await first.button('提交').click();
  await first.button('知道了').click();
  // What has been decided is gone before the new rows are there.
  app.backend.disturb('GetMyWaitTasks', { delay: 5000 });
  await first.button('提交').click();
  await says(first, '提交成功');
  await first.top().getByText('待办审批').waitFor();
  // The new list takes 5 seconds and this waits only 2, so the row must have been removed without
  // it.
  await expect.poll(() => row(first, title).count(), { timeout: 2000 }).toBe(0);
  const second = await openRequest('heguilan', title);
  expect(await log(second).nth(1).textContent()).toContain('数量属实');
  // What another one has written stays his.
  expect(await second.top().getByPlaceholder('请填写审批意见').inputValue()).toBe('');
  await second.top().getByText('常用语').click();
  await second.top().getByText('同意', { exact: true }).click();
  // Typing goes to whatever has the focus: the phrase must leave the cursor behind itself in the
  // field, which makes "同意" and "采购" one opinion.
  await second.page.keyboard.type('采购');
  expect(await second.top().getByPlaceholder('请填写审批意见').inputValue()).toBe('同意采购');
  await second.button('提交').click();
  await says(second, '提交成功');

  let manager = await openRequest('shenjianing', title);
  await manager.button('退回').click();
  await says(manager, '请填写退回的审批意见');
  await write(manager, '请附上比价单');
  await manager.button('退回').click();
  await popup(manager).getByText('部门会签').waitFor();
  await popup(manager).getByText('提交申请').click();
  app.backend.disturb('POST WorkFlow/FlowProcess/ReturnProject', { lose: true });
  await manager.button('确定').click();
  await manager.button('知道了').click();
  // One more tap is enough after the lost answer: neither the opinion nor the step to return to is
  // asked for again.
  await manager.button('退回').click();
  await says(manager, '退回成功');

  // His list says why.
  const again = await openRequest('wuhaifeng', '退回原因：请附上比价单');
  // 2 × 400 = 800 goes straight to the project manager again, as 600 did, without a
  // countersignature.
  await again.page.getByPlaceholder('请输入单价').fill('400');
  await again.button('提交').click();
  await sendTo(again, '送项目经理', '沈嘉宁');
  await says(again, '提交成功');
  manager = await openRequest('shenjianing', title);
  expect(await field(manager, '报销总额').count()).toBe(0);
  await manager.top().getByText('800.00').first().waitFor();

  await manager.button('传阅').click();
  for (const name of ['林晓彤', '顾晨']) await popup(manager).getByText(name).click();
  await manager.button('确定').click();
  await says(manager, '传阅成功');
  expect(readersOf(app.backend.data.projects.at(-1)!)).toEqual(['林晓彤', '顾晨']);
  const reader = await openRequest('guchen', title);
  await reader.button('已阅').click();
  await says(reader, '已阅');
  await expect.poll(() => row(reader, title).count()).toBe(0);

  // Circulating doesn't take the request from the manager: it still waits in his list and can be
  // ended.
  manager = await openRequest('shenjianing', title);
  await write(manager, '同意');
  await manager.button('提交').click();
  await sendTo(manager, '同意并结束', '结束');
  await says(manager, '提交成功');
  const own = await lists('wuhaifeng');
  await own.button('我发起的').click();
  await own.top().getByText('已办结').click();
  await row(own, title).click();
  // Submitted, signed twice, sent back, submitted again, ended: six entries. The repeated and the
  // lost answers must not have added any.
  await expect.poll(() => log(own).count()).toBe(6);
  await own.top().getByText('传阅记录').click();
  await own.top().getByText('已阅').waitFor();
});

test('a request is recalled by its maker; whoever has it then signs it by hand', async () => {
  const title = '电梯维保合同盖章';
  const maker = await openRequest('chenzhiyuan', title);
  // What somebody else saves meanwhile is seen first, beside what has been filled in.
  const reason = maker.page.getByPlaceholder('请输入用章事由');
  await reason.fill(`${title}，一式两份`);
  await attach(maker);
  // Has to happen while the maker's page is open. Saved earlier, the new seal would simply be
  // loaded with the form and nothing would clash.
  const request = saveSeal(title, '公章');
  await maker.button('提交').click();
  await sendTo(maker, '送行政部', '何桂兰');
  await says(maker, '表单内容已被修改，请核对后重新提交');
  await field(maker, '印章类型').getByText('公章').waitFor();
  await maker.button('提交').click();
  // The route and the person chosen before the clash still hold, so confirming is enough.
  await maker.button('确定').click();
  await says(maker, '提交成功');
  // Both changes must survive: the reason from the phone and the seal saved meanwhile.
  expect(['用章事由', '印章类型'].map(name => valueOf(formOf(request), name))).toEqual([
    `${title}，一式两份`,
    '公章',
  ]);
  const stored = () => app.backend.data.files.find(({ FileName }) => FileName === photo.name)!;
  await expect.poll(() => stored().BindTableID).toBe(request.ID);
  // The field holds file IDs separated by commas. They are split so that 12, say, isn't found
  // within 120.
  expect(valueOf(formOf(request), '用章文件').split(',')).toContain(String(stored().ID));

  // She has never signed: she can do so at once, and goes on with what she has written.
  const wrong = await openRequest('heguilan', title);
  await wrong.button('提交').click();
  await write(wrong, '同意');
  await wrong.button('添加').click();
  await wrong.page.getByText('您还没有手写签名').waitFor();
  await wrong.button('去签名').click();
  await wrong.top().locator('canvas').waitFor();
  // The canvas is measured once, right after this, and the stroke is placed by that measure. It
  // has to lie still by then.
  await wrong.top().locator('.shadow').waitFor({ state: 'detached' });
  const pad = (await wrong.top().locator('canvas').boundingBox())!;
  await moveFingers(wrong.page, { from: [pad.x + 20, pad.y + 80], to: [pad.x + 300, pad.y + 120] });
  await wrong.button('提交').click();
  await says(wrong, '提交成功');
  await wrong.button('添加').click();
  await wrong.top().locator('.signed').waitFor();
  expect(await wrong.top().getByPlaceholder('请填写审批意见').inputValue()).toBe('同意');

  const own = await openRequest('chenzhiyuan', title, '我发起的');
  await own.button('回收').click();
  await own.page.getByText('您确定要进行错发回收么？').waitFor();
  await own.button('确认').click();
  await says(own, '回收成功');
  await wrong.button('提交').click();
  await says(wrong, '您已不是当前表单的处理人');
  // Only the maker's second attempt counts. Neither his outdated form nor her late signature may
  // appear here.
  expect(app.backend.received('SendProject')).toHaveLength(1);
  await expect.poll(() => row(wrong, title).count()).toBe(0);

  const again = await openRequest('chenzhiyuan', title);
  await again.button('提交').click();
  await sendTo(again, '送行政部', '林晓彤');
  await says(again, '提交成功');
  const office = await openRequest('linxiaotong', title);
  await office.button('提交').click();
  await office.top().getByText('同意并结束').waitFor();
  await office.top().getByPlaceholder('请填写审批意见').fill('已核对合同');
  // Unlike the colleague before, this one has a signature already: it appears at once, without the
  // way round by the canvas.
  await office.button('添加').click();
  await office.top().locator('.images-auto').waitFor();
  saveSeal(title, '合同章');
  await office.button('提交').click();
  await says(office, '表单内容已被修改');
  await office.top().getByText('合同章').waitFor();
  await office.button('提交').click();
  await office.top().getByText('同意并结束').waitFor();
  await office.top().locator('.images-auto').waitFor();
  // The answer gets lost, the request doesn't.
  app.backend.disturb('POST WorkFlow/FlowProcess/SendProject', { lose: true });
  await office.button('提交').click();
  await office.button('知道了').click();
  await office.button('提交').click();
  await says(office, '表单提交成功');
  // The maker's two submissions and this one, which counts once although it was tapped again after
  // the lost answer.
  expect(app.backend.received('SendProject')).toHaveLength(3);
  const done = await openRequest('linxiaotong', title, '我经手的');
  await done.top().getByText('已核对合同').waitFor();
  // An image that is missing or broken has a natural width of 0, so this proves that the signature
  // was really loaded.
  await expect
    .poll(() =>
      done
        .top()
        .locator('.said img')
        .evaluate(img => (img as HTMLImageElement).naturalWidth),
    )
    .toBeGreaterThan(0);
});

// The second tap of the double click lands on the submit button that has moved under the finger.
// It must neither send the countersignature nor enter the phrase twice.
test('a phrase that is tapped twice decides nothing', async () => {
  const phone = await openRequest('heguilan', 'B座屋面防水维修材料');
  const phrases = phone.top().getByText('常用语');
  await phrases.click();
  // "提交" takes the place of the last one.
  await phone
    .top()
    .getByText('不同意', { exact: true })
    .dblclick({ position: { x: 320, y: 20 } });
  await phrases.click();
  await phone.top().getByText('已阅', { exact: true }).waitFor();
  expect(await phone.top().getByPlaceholder('请填写审批意见').inputValue()).toBe('不同意');
  expect(app.backend.received('CountersignConfirmProject')).toHaveLength(0);
});

test('whoever has decided on one phone is told so on another, where he decides otherwise', async () => {
  // Both phones belong to the same person, which lists() can't provide, as it keeps one phone per
  // name.
  const [first, second] = [await app.newPhone(), await app.newPhone()];
  for (const phone of [first, second]) {
    await phone.open('/approvals/approval/detail/20423/1?as=linxiaotong');
    await phone.top().getByText('流转日志').waitFor();
  }
  await write(second, '请补充');
  // The return is prepared up to its last confirmation before the other phone approves, so the
  // refusal has to come when it is sent.
  await second.button('退回').click();
  await popup(second).getByText('提交申请').click();
  await write(first, '同意');
  await first.button('提交').click();
  await popup(first).locator('.choice').click();
  await first.button('确定').click();
  await says(first, '提交成功');
  await second.button('确定').click();
  await says(second, '您已不是当前表单的处理人');
  expect(app.backend.received('ReturnProject')).toEqual([]);
});

test('where route and people are chosen on a page of their own, the form of the page below is sent', async () => {
  const { page } = app;
  await app.open('/approvals/approval/catalogue/create/form/6104?flowName=租赁合同审批&as=guchen');
  // Read while the form is still the page on top; later top() would mean the page for route and
  // people.
  const number = (await app.top().locator('.value').filter({ hasText: 'HT' }).textContent())!;
  await page.getByPlaceholder('请输入合同名称').fill('B座802室新租');
  await page.getByPlaceholder('请输入合同金额').fill('86000');
  await field(app, '客户名称').click();
  await popup(app).locator('.choice').first().click();
  await app.button('确定').click();
  await attach(app);
  await app.button('添加').click();
  for (const name of ['陈志远', '沈嘉宁']) await popup(app).getByText(name).click();
  await app.button('确定').click();
  await app.button('下一步').click();
  await app.top().getByText('送商务审核').click();
  await sendTo(app, '送商务审核', '周敏');

  // Another request has taken a number: the next tap sends new ones, however long they take.
  app.backend.data.takenNumbers.add(number);
  app.backend.disturb('GetSerialNumber', { delay: 1500 });
  await app.button('提交').click();
  await says(app, '编号已存在，请重新点击提交');
  await app.button('提交').click();
  await says(app, '表单提交成功');
  const { body } = app.backend.received('SendProject').at(-1)!;
  // The last request is the one sent after the refusal, and it must carry fresh numbers although
  // fetching them took 1.5 seconds.
  expect((body as { Numbers: { Value: string }[] }).Numbers.map(({ Value }) => Value)).not.toContain(number);
  const { data } = app.backend;
  const sent = data.projects.at(-1)!;
  const customer = data.customers.find(
    ({ CustomerName }) => CustomerName === valueOf(formOf(sent), '客户名称'),
  );
  // Choosing a customer by name must also have filled in the matching ID, which the form keeps as
  // text.
  expect(valueOf(formOf(sent), '客户ID')).toBe(String(customer!.ID));
  expect(readersOf(sent)).toEqual(['陈志远', '沈嘉宁']);
  await expect
    .poll(() => data.files.find(({ FileName }) => FileName === photo.name)?.BindTableID)
    .toBe(sent.ID);

  // Opened by itself, the step has nothing to send.
  await app.open('/approvals/approval/catalogue/create/form/6104/submit?as=guchen');
  await expect.poll(() => app.route()).not.toContain('submit');
});
