import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, type Phone, signIn } from './app';
import { field, popup, says, tap } from './hands';

let app: App;
beforeAll(async () => {
  app = await openApp();
  await app.open('/login');
  await signIn(app.page);
});
afterAll(() => app.close());

const face = 'src/components/sample-face.jpg';
const codes = ['请上传访客最新随申码', '请上传访客最新行程码'];

const pick = (phone: Phone, title: string, file: string | object = face) =>
  field(phone, title)
    .locator('input[type=file]')
    .setInputFiles(file as string);

const confirm = async (phone: Phone, button: string) => {
  await phone.button(button).click();
  await phone.button('确定').click();
};

async function save(phone: Phone): Promise<void> {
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
    await popup(phone).waitFor({ state: 'detached' });
  }
}

async function chooseBuilding(phone: Phone): Promise<void> {
  await field(phone, '受访楼宇').click();
  await phone.button('确定').click();
  await popup(phone).waitFor({ state: 'detached' });
}

const swipeTo = async (phone: Phone, name: string, action: string) => {
  const row = phone.top().locator('.adm-swipe-action').filter({ hasText: name });
  await row.getByRole('button', { name: action, includeHidden: true }).dispatchEvent('click');
};

const visitorsIn = ({ backend }: App) => {
  const { State } = backend.received('POST WorkOrder/Index/Post').at(-1)!.body;
  const { Controls } = JSON.parse(State.FormData);
  const subject = Controls.find(({ ControlCode }: any) => ControlCode === 'TQWorkOrder_Subject');
  return { stateID: State.StateID, Controls, visitors: JSON.parse(subject.HidValue) };
};

test('a member of staff invites visitors, each with pictures of his own, and finds them among the records', async () => {
  const { page, backend } = app;
  await app.open('/home/applyVisit');
  await enterVisitor(app, '许静怡', '13800138062');
  await enterVisitor(app, '赵立新', '13800138075');
  await swipeTo(app, '许静怡', '删除');
  await app.page.getByText('许静怡').waitFor({ state: 'detached' });
  await enterVisitor(app, '方可', '13800138076');
  await enterVisitor(app, '许静怡', '13800138062');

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

  backend.disturb('POST WorkOrder/Index/Post', { status: 400, body: { errmsg: '系统维护中' } });
  await confirm(app, '确认邀约');
  await says(app, '系统维护中');
  backend.disturb('POST WorkOrder/Index/Post', { lose: true });
  await confirm(app, '确认邀约');
  await app.button('知道了').click();
  await app.button('确认邀约').click();
  await says(app, '邀约成功');
  await page.getByText('赵立新、方可、许静怡').waitFor();

  const { stateID, visitors, Controls } = visitorsIn(app);
  expect(visitors.map(({ customType }: any) => customType)).toEqual([1, 2, 3]);
  expect(Controls.filter(({ ControlCode }: any) => ControlCode.startsWith('table1_'))).toHaveLength(12);
  expect(backend.received('SyncVisitorAuth').map(({ query }) => query.get('FlowStateID'))).toEqual([
    String(stateID),
  ]);
  const pictures = backend.data.files.filter(({ BindTableID }) => BindTableID === stateID);
  expect(pictures.map(({ CustomType }) => CustomType).sort()).toEqual(
    [-2, -3, -4, 1, 101, 102, 103, 2, 3].sort(),
  );

  await tap(app, '赵立新、方可、许静怡');
  await tap(app, '方可');
  await page.getByText('访客详情').waitFor();
  await expect.poll(() => app.top().locator('.photo img').count()).toBe(3);

  const gate = await app.newPhone();
  await gate.open(`/workorderH5/qrcode?url=${stateID}2`);
  await gate.page.getByAltText('二维码').waitFor();
});
