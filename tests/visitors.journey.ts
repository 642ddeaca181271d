/*
 * Follows visits from invitation or application to approval, and then the applications of
 * permanent staff, checking both the pages and what reached the backend. One signed-in app and its
 * backend data serve the whole run, while visitors, the gate and another employee get phones of
 * their own. The order of the tests matters: the one about suggestions needs a visitor whom the
 * first test has invited. Disturbances set on the backend meet a later request, so they are placed
 * just before the step they are meant for.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, type Phone, signIn } from './app';
import { field, person, popup, says, swipeTo, tap } from './hands';

let app: App;
beforeAll(async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page);
});
afterAll(() => app.close());

const face = 'dev/shell/face.jpg';
const codes = ['请上传访客最新随申码', '请上传访客最新行程码'];

/**
 * Takes a path or a file made up in memory. The cast merely satisfies the type; an object reaches
 * setInputFiles unchanged.
 */
const pick = (phone: Phone, title: string, file: string | object = face) =>
  field(phone, title)
    .locator('input[type=file]')
    .setInputFiles(file as string);

const confirm = async (phone: Phone, button: string, answer = '确定') => {
  await phone.button(button).click();
  await phone.button(answer).click();
};

async function save(phone: Phone): Promise<void> {
  // Counted beforehand, so this works at whatever depth the form was opened: three layers have to
  // become two.
  const layers = await phone.layers();
  await confirm(phone, '保存');
  await says(phone, '保存成功');
  await expect.poll(phone.layers).toBe(layers - 1);
}

async function enterVisitor(phone: Phone, name: string, mobile: string): Promise<void> {
  const { page } = phone;
  await phone.button('点击添加访客信息').click();
  await page.getByPlaceholder('请输入访客姓名').fill(name);
  await page.getByPlaceholder('请输入访客电话').fill(mobile);
  for (const title of ['人脸信息', ...codes]) await pick(phone, title);
  await save(phone);
}

/** Today, unless the wheels are turned. */
async function chooseDates(phone: Phone): Promise<void> {
  for (const title of ['开始时间', '结束时间']) {
    await field(phone, title).click();
    await phone.button('确定').click();
    // The next field is tapped only once the popup has gone. Otherwise the old popup could take
    // the tap or be mistaken for the new one.
    await popup(phone).waitFor({ state: 'detached' });
  }
}

async function chooseBuilding(phone: Phone): Promise<void> {
  await field(phone, '受访楼宇').click();
  await phone.button('确定').click();
  await popup(phone).waitFor({ state: 'detached' });
}

/** Older rows of a list come as people scroll. */
const scrollTo = (phone: Phone, text: string) =>
  expect
    .poll(async () => {
      // The wheel turns whatever lies under the mouse, so the mouse must be over the list first.
      // Each try scrolls further, until the text is there.
      await phone.top().locator('.body').hover();
      await phone.page.mouse.wheel(0, 2000);
      return phone.page.getByText(text).count();
    })
    .not.toBe(0);

const visitorsIn = ({ backend }: App) => {
  // Takes the last post, as refused attempts may come before it. The visitors lie two layers deep:
  // FormData is JSON, and the HidValue of one control in it is JSON again.
  const { State } = backend.received('POST WorkOrder/Index/Post').at(-1)!.body;
  const { Controls } = JSON.parse(State.FormData);
  const subject = Controls.find(({ ControlCode }: any) => ControlCode === 'TQWorkOrder_Subject');
  return { stateID: State.StateID, Controls, visitors: JSON.parse(subject.HidValue) };
};

test('a member of staff invites visitors, each with pictures of his own, and finds them among the records', async () => {
  const { page, backend } = app;
  const { people, states } = backend.data;
  // He has announced a visitor of somebody else, too, who is not one of his own.
  const isHers = ({ Value }: { Value?: unknown }) => Value === '骆冰';
  const other = [...states.values()].find(({ form }) => form.Controls.some(isHers))!;
  other.principal = people.find(({ RealName }) => RealName === '沈嘉宁');
  await app.open('/home/applyVisit');
  // The first check of a face gets no answer, and the visitor is expected to be saved all the
  // same.
  backend.disturb('FaceCheck', { drop: true });
  await enterVisitor(app, '许静怡', '13800138062');
  // The face that could not be checked was checked again before she was saved.
  expect(backend.received('FaceCheck')).toHaveLength(2);
  await enterVisitor(app, '赵立新', '13800138075');
  // She is deleted here and entered again after 方可, so the final order is 赵立新, 方可, 许静怡. The
  // numbers checked further down must have no gap from the first entry.
  await swipeTo(app, '许静怡', '删除');
  await app.page.getByText('许静怡').waitFor({ state: 'detached' });
  await enterVisitor(app, '方可', '13800138076');
  await enterVisitor(app, '许静怡', '13800138062');
  await swipeTo(app, '赵立新', '编辑');
  await page.getByPlaceholder('请输入所属公司').fill('云栖装饰');
  // The three pictures have to be back in the form before it is saved, or the test wouldn't show
  // that editing keeps them.
  await expect.poll(() => app.top().locator('.photo img').count()).toBe(3);
  await save(app);
  await page.getByText('访客记录').click();
  await page.getByText('郑书航').waitFor();
  expect(await page.getByText('骆冰').count()).toBe(0);
  await page.getByText('访客邀约').first().click();
  await page.getByText('赵立新｜云栖装饰').waitFor();

  await app.button('确认邀约').click();
  await says(app, '请填写开始时间');
  await chooseDates(app);
  await page.getByPlaceholder('请输入来访事由').fill('隔断改造，现场测量');
  await chooseBuilding(app);
  await field(app, '访客需求').click();
  await app.button('确定').click();
  await app.button('确认邀约').click();
  await says(app, '请添加车牌号');
  await app.button('添加').click();
  await page.getByPlaceholder('请输入车牌号').fill('浙a8k26t');
  await app.button('确定').click();
  await says(app, '车牌号不允许包含小写字母，请重新输入');
  await page.getByPlaceholder('请输入车牌号').fill('浙A8K26T');
  await app.button('确定').click();
  await page.getByText('车牌号1').waitFor();
  await popup(app).waitFor({ state: 'detached' });
  await app.button('添加').click();
  await page.getByPlaceholder('请输入车牌号').fill('浙A9L31Q');
  await app.button('确定').click();
  await page.getByText('车牌号2').waitFor();

  // First a plain refusal: its message shows, and the form can be sent again.
  backend.disturb('POST WorkOrder/Index/Post', { status: 400, body: { errmsg: '系统维护中' } });
  await confirm(app, '确认邀约');
  await says(app, '系统维护中');
  // Now the outcome of a post is lost. The form is changed before the next try, and the client has
  // to say that the later changes weren't submitted, yet still end in success.
  backend.disturb('POST WorkOrder/Index/Post', { lose: true });
  await confirm(app, '确认邀约');
  await app.button('知道了').click();
  backend.disturb('FlowProcess/CreateState', { status: 400, body: { errmsg: '系统维护中' } });
  await page.getByPlaceholder('请输入来访事由').fill('隔断改造，现场复测');
  // Not done through confirm, because a notice with another button comes up here instead of the
  // usual question.
  await app.button('确认邀约').click();
  await popup(app).getByText('之后的修改没有提交').waitFor();
  await app.button('知道了').click();
  await says(app, '邀约成功');
  await page.getByText('赵立新、方可、许静怡').waitFor();
  // The next invitation has nothing to do with this one.
  await page.getByText('访客邀约').first().click();
  await app.button('重新加载').click();
  await app.button('点击添加访客信息').waitFor();
  await page.getByText('访客记录').click();

  const { stateID, visitors, Controls } = visitorsIn(app);
  expect(visitors.map(({ customType }: any) => customType)).toEqual([1, 2, 3]);
  expect(Controls.find(({ ControlName }: any) => ControlName === '车牌号码').Value).toBe('浙A8K26T,浙A9L31Q');
  // Twelve cells for three visitors make four for each. Cells left over from the deleted entry
  // would raise the count.
  expect(Controls.filter(({ ControlCode }: any) => ControlCode.startsWith('table1_'))).toHaveLength(12);
  // One synchronisation, although the invitation was sent several times.
  expect(backend.received('SyncVisitorAuth').map(({ query }) => query.get('FlowStateID'))).toEqual([
    String(stateID),
  ]);
  const pictures = backend.data.files.filter(({ BindTableID }) => BindTableID === stateID);
  // Three pictures for each of three visitors. The types fit n, 100 + n and -(n + 1) for visitor
  // n, so the second has 2, 102 and -3. Both lists are sorted as strings, which is enough to
  // compare them.
  expect(pictures.map(({ CustomType }) => CustomType).sort()).toEqual(
    [-2, -3, -4, 1, 101, 102, 103, 2, 3].sort(),
  );

  await tap(app, '赵立新、方可、许静怡');
  await tap(app, '13800138076');
  await page.getByText('访客详情').waitFor();
  await expect.poll(() => app.top().locator('.photo img').count()).toBe(3);

  const gate = await app.newPhone();
  // The parameter is the ID of the state with a 2 right behind it: 57 would give 572. The new
  // phone has not signed in.
  await gate.open(`/workorderH5/qrcode?url=${stateID}2`);
  await gate.page.getByAltText('二维码').waitFor();
});

test('a visitor applies by address; the host passes with a coupon, or returns the application', async () => {
  const visitor = await app.newPhone();
  const { page } = visitor;
  await visitor.open('/workorderH5/visitApplyAdd');
  await page.getByText('请选择受访人').click();
  await says(visitor, '请选择受访公司');
  // Searches first, then takes the exact name, since the search may find longer names as well. The
  // popup must be gone before the next choice.
  const choose = async (title: string, name: string) => {
    await field(visitor, title).click();
    await popup(visitor).getByPlaceholder('请搜索').fill(name);
    await popup(visitor).getByText(name, { exact: true }).click();
    await visitor.button('确认').click();
    await popup(visitor).waitFor({ state: 'detached' });
  };
  await choose('受访公司', '澜湾物业服务有限公司');
  await choose('受访人', '陈志远');
  await choose('受访公司', '远禾供应链管理有限公司');
  // Nobody is visited in a company that he doesn't belong to.
  await page.getByText('请选择受访人').waitFor();
  // Another company has the same name.
  const { tenants } = app.backend.data;
  const former = tenants.find(({ CustomerName }) => CustomerName === '远禾供应链管理有限公司')!;
  // Added to the shared data while the first of the two is chosen. Two entries then show the same
  // name but one is checked, so the choice has to go by something other than the name.
  tenants.push({ ...former, ID: 990 });
  await field(visitor, '受访公司').click();
  await popup(visitor).getByPlaceholder('请搜索').fill('远禾');
  await popup(visitor).getByText(former.CustomerName).nth(1).waitFor();
  expect(await popup(visitor).getByRole('radio', { checked: true }).count()).toBe(1);
  await popup(visitor).getByLabel('返回').click();
  await popup(visitor).waitFor({ state: 'detached' });
  // Both are chosen again, because a change of company drops the person.
  await choose('受访公司', '澜湾物业服务有限公司');
  await choose('受访人', '陈志远');
  await chooseBuilding(visitor);

  await visitor.button('点击添加访客信息').click();
  await page.getByPlaceholder('请输入访客姓名').fill('骆宾');
  await page.getByPlaceholder('请输入访客电话').fill('13800138062');
  await visitor.button('保存').click();
  await says(visitor, '请填写身份证号/护照号');
  await page.getByPlaceholder('请输入身份证号').fill('E12345678');
  // The bytes are no picture, so the check refuses them. The file stays in the form and blocks
  // saving until it is deleted.
  await pick(visitor, '人脸信息', { name: 'cat.png', mimeType: 'image/png', buffer: Buffer.from('no face') });
  await says(visitor, '人脸验证失败，请重新上传');
  await visitor.button('保存').click();
  await says(visitor, '请上传正确人脸');
  await visitor.button('删除 cat.png').click();
  await pick(visitor, '人脸信息');
  await visitor.button('保存').click();
  await says(visitor, '请上传访客最新随申码');
  for (const title of codes) await pick(visitor, title);
  await save(visitor);
  await chooseDates(visitor);
  await page.getByPlaceholder('请输入来访事由').fill('应聘面试');
  await confirm(visitor, '提交申请');
  await says(visitor, '您的访客申请已提交，等待审核');
  await expect.poll(() => visitor.button('提交申请').isDisabled()).toBe(true);
  // What was sent stays on show, says so, and can't be changed any more.
  await page.locator('.form-closed').getByText('等待审核').waitFor();
  for (const shown of [page.getByText('骆宾'), page.getByPlaceholder('请输入来访事由')]) {
    // An inert ancestor takes the element out of reach of taps and keys, so this holds for the
    // visitor's entry as well as for the input.
    expect(await shown.evaluate(element => !!element.closest('[inert]'))).toBe(true);
  }

  const openRecord = async (name: string) => {
    await app.open('/home/applyVisit');
    await app.page.getByText('访客记录').click();
    await app.page.getByText(name).click();
  };
  const status = () => app.top().locator('.state-style').first().textContent();
  await openRecord('骆宾');
  await app.button('审核通过').click();
  await popup(app).getByText('需要', { exact: true }).click();
  await popup(app).getByRole('textbox').fill('浙A8K26T');
  await app.button('确定').click();
  await says(app, '审核通过成功');
  await expect.poll(status).toBe('待来访');
  // A different application, since the first has been passed by now. Its question is answered with
  // 确认 instead of the usual 确定.
  await openRecord('柳青山');
  await confirm(app, '审核退回', '确认');
  await says(app, '审核退回成功');
  await expect.poll(status).toBe('驳回');
});

test('where visits are closed, visitors read so and can apply for nothing', async () => {
  const { page, open } = await app.newPhone();
  // Changes the settings as they pass: the real file is fetched and a line is added that deletes
  // the switch. The route belongs to this phone's page, so the shared app keeps its visits.
  await page.route('**/config.js', async route => {
    const response = await route.fetch();
    await route.fulfill({ response, body: `${await response.text()}\ndelete server.openVisit;` });
  });
  await open('/workorderH5/visitApplyAdd');
  const notice = page.getByRole('dialog', { name: '提示' });
  await notice.getByText('访客功能暂时关闭').waitFor();
  // Without a button the notice offers no way on to the form.
  expect(await notice.getByRole('button').count()).toBe(0);
});

test('a phone that changes hands has forgotten whom the last person has invited', async () => {
  const { page } = app;
  const suggestion = page.locator('.visitor-suggestion');
  const typeName = async () => {
    // Goes by way of the home page, so that the form is entered anew each time. The part of a name
    // typed below matches 赵立新.
    await app.open('/home');
    await app.open('/home/applyVisit');
    await app.button('点击添加访客信息').click();
    await page.getByPlaceholder('请输入访客姓名').fill('立新');
  };
  await typeName();
  // A form that ends with the client takes its visitor's page along.
  await page.reload();
  await expect.poll(app.route).toBe('#/home/applyVisit');
  await typeName();
  await suggestion.click();
  // This is the number given for 赵立新 in the first test, so choosing a suggestion fills in more
  // than the name.
  expect(await page.getByPlaceholder('请输入访客电话').inputValue()).toBe('13800138075');
  await app.open('/my');
  await app.button('退出登录').click();
  await expect.poll(app.route).toBe('#/login');
  await signIn(page, 'wuhaifeng');
  await typeName();
  // A suggestion may take a moment to come up. Counting at once would find none even if the former
  // user's visitors were still known.
  await page.waitForTimeout(500);
  expect(await suggestion.count()).toBe(0);
});

test('permanent staff are refused with a reason, or passed; message and to-do lead to their applications', async () => {
  const phone = await person(app, 'chenzhiyuan');
  const { page } = phone;
  const shown = async () => {
    await page.getByText('常驻信息').waitFor();
    // The route ends in the ID: a last part of 12 finds the record 12. What comes back is the
    // backend's own object, so a change made there later can be read from it.
    const id = Number(phone.route().split('/').pop());
    return app.backend.data.documents.find(({ record }) => record.ID === id)!.record;
  };
  await phone.open('/news');
  await scrollTo(phone, '常驻申请待审核');
  await page.getByText('常驻申请待审核').first().click();
  const first = await shown();
  await phone.button('驳回').click();
  await phone.button('确定').click();
  await says(phone, '请填写驳回原因');
  await page.getByPlaceholder('请填写驳回原因').fill('未上传在职证明');
  // The first attempt is refused by the server. The second tap on 确定 sends the same reason again
  // without typing it anew.
  app.backend.disturb('PermanentStaffAuditRecord/Put', { status: 400, body: { errmsg: '系统维护中' } });
  await phone.button('确定').click();
  await says(phone, '系统维护中');
  await phone.button('确定').click();
  await says(phone, '驳回成功');
  // Reads the object fetched before the refusal, which by now has to carry the new status and the
  // reason.
  expect(first).toMatchObject({ AuditStatus: -1, AuditFailReason: '未上传在职证明' });

  await phone.open('/home/processCenter/processWait');
  await phone.button('筛选').click();
  // Here confirm serves the filter: the first tap picks the kind, the second applies it.
  await confirm(phone, '常驻申请');
  await tap(phone, '常驻申请-审核中');
  const second = await shown();
  await confirm(phone, '通过');
  await says(phone, '审核通过成功');
  expect(second.AuditStatus).toBe(1);
});
