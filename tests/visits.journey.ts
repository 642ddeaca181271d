/*
 * Drives the customer pages for planning and registering visits by touch, and holds what the
 * screen says against what the backend has stored and been asked for. One app with the gallery
 * option serves all tests and is closed only after the last. What a test saves or changes in the
 * backend's data is therefore still there for the next, and the order of the tests counts. Lost
 * answers and failing requests are arranged with disturb just before the tap that should meet
 * them.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';
import { moveFingers } from './fingers';
import { attach, field, photo, popup, says, tap, turnTo } from './hands';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

const customer = '澄明数据科技有限公司';
const shown = (text: string) => app.top().getByText(text).first().waitFor();
const title = () => app.top().locator('.adm-nav-bar-title').innerText();
const fill = (placeholder: string, text: string) => app.top().getByPlaceholder(placeholder).fill(text);
const submit = () => app.button('提交').tap();

/** What stands behind a customer's row. */
async function openBehind(name: string, action: string): Promise<void> {
  const row = app.top().locator('.customer', { hasText: name });
  const { y, height } = (await row.boundingBox())!;
  // The row is swiped to the left along its middle, from x 340 to x 80, which brings the actions
  // within reach. The action is looked up inside this row, as other rows have the same ones.
  await moveFingers(app.page, { from: [340, y + height / 2], to: [80, y + height / 2] });
  await row.getByText(action).tap();
}

test('a visit is planned, joined, made and written down, and whoever has written may correct it', async () => {
  await app.open('/customers/customers');
  await shown(customer);
  await openBehind(customer, '创建计划');
  await shown('下月(2)');
  await app.top().getByLabel('新增联络人').tap();
  await app.button('保存').tap();
  await says(app, '姓名必填。');
  expect(app.backend.received('GetTagByTagClasses').at(-1)!.query.get('unitID')).toBe('1');
  await fill('请输入联系人姓名', '白露');
  await fill('请输入手机号码', '13957120777');
  await app.button('保存').tap();
  await shown('白露-13957120777');
  // Counted before the first try. The answer to that try gets lost, so the second 保存 must end with
  // one plan more, not two.
  const planned = app.backend.data.visitPlans.length;
  app.backend.disturb('POST Visit/Index/Post', { lose: true });
  await app.button('保存').tap();
  await app.button('知道了').tap();
  await app.button('保存').tap();
  await says(app, '保存成功');
  await expect.poll(title).toBe('客户');
  expect(app.backend.data.visitPlans).toHaveLength(planned + 1);
  expect(app.backend.data.visitPlans.at(-1)).toMatchObject({
    CustomerID: 501,
    Contact: { ContactName: '白露' },
  });

  await openBehind(customer, '创建计划');
  await app.top().locator('.row', { hasText: '客服部' }).getByText('加入').tap();
  await popup(app).getByText('发起人已提交变更审核，确定要加入该走访计划吗？').waitFor();
  app.backend.disturb('/Join', { lose: true });
  // The join is done but its answer is lost, so the app asks to look at the record first. Back on
  // the plan, the row has to offer 查看, which shows that the join was found.
  await app.button('确认').tap();
  await app.page.getByText('请先查看记录').waitFor();
  await app.button('知道了').tap();
  await app.top().locator('.row', { hasText: '客服部' }).getByText('查看').waitFor();
  await app.back();
  await expect.poll(title).toBe('客户');

  await openBehind(customer, '登记走访');
  await tap(app, '续租意向走访');
  await app.button('下一步').tap();
  await expect.poll(() => field(app, '走访企业').locator('input').inputValue()).toBe(customer);
  await fill('请输入企业情况', '新增两条产线');
  await attach(app);
  app.backend.disturb('TempProject', { lose: true });
  await submit();
  await app.page.getByText('重新提交时会先核对。').waitFor();
  await app.button('知道了').tap();
  await submit();
  await says(app, '保存成功');
  // 提交 was tapped twice, yet one request arrived: the second tap found the visit that the first
  // had made and didn't send it again.
  expect(app.backend.received('TempProject')).toHaveLength(1);
  await expect.poll(title).toBe('客户');

  await app.top().getByText(customer).tap();
  const visits = app.top().locator('.entries a', { hasText: '走访' });
  await expect.poll(() => visits.locator('.adm-badge').textContent()).toBe('4');
  await visits.tap();
  await tap(app, '新增两条产线');
  await shown(photo.name);
  await app.top().getByText('编辑', { exact: true }).tap();
  await fill('请输入企业情况', '新增三条产线');
  await submit();
  await says(app, '保存成功');
  // The badge said 4 before the correction and the list still holds 4, so the visit was changed
  // and not added a second time.
  await expect.poll(() => app.top().locator('.visits > li').count()).toBe(4);
  await shown('新增三条产线');

  const isOwn = app.top().getByLabel('只看我的');
  await isOwn.tap();
  await expect.poll(() => app.top().getByText('欧阳兰').count()).toBe(0);
  await shown('新增三条产线');
  // Unticked again, as the next step needs the visit of a colleague in the list.
  await isOwn.tap();

  // What a colleague has written can only be read.
  await tap(app, '欧阳兰');
  await shown('新签两家制造业客户');
  expect(await app.top().getByText('编辑', { exact: true }).count()).toBe(0);
  await app.back();

  // The customer lies below his visits.
  await app.top().getByLabel('客户详情').tap();
  await expect.poll(title).toBe('客户详情');
  // The list, the customer and the visits would be three layers. Two are left, so the link went
  // back to the customer that was already open.
  expect(await app.layers()).toBe(2);
});

test('another customer or park empties what belongs to the former one', async () => {
  const confirm = async () => {
    await popup(app).getByText('确定').tap();
    // The next tap would land on the popup while it is still closing.
    await popup(app).waitFor({ state: 'detached' });
  };
  const pick = async (name: string) => {
    await field(app, '走访企业').tap();
    await popup(app).getByText(name).tap();
    await confirm();
  };
  // This address names no customer, so the contact person can't be chosen until a company is
  // picked.
  await app.open('/customers/customers/interadd/0');
  await field(app, '联络人').tap();
  await says(app, '请先选择走访企业');
  await pick('简舍家居设计有限公司');
  await turnTo(app, '园区', '云栖科技园');
  await shown('下月(2)');
  await field(app, '联络人').tap();
  await confirm();
  await shown('店长-童安-13957120306');
  await turnTo(app, '园区', '澜湾商务园');
  // The count of next month's plans goes from 2 to 1 with the park, and the contact person chosen
  // for the former park is emptied.
  await shown('下月(1)');
  await shown('请选择联络人');
  await app.button('保存').tap();
  await says(app, '联络人必填。');

  const [from, to] = ['简舍家居设计有限公司', '远禾供应链管理有限公司'].map(
    name => app.backend.data.customers.find(({ CustomerName }) => CustomerName === name)!,
  );
  // Both customers now have the very same parks. The park chosen for the first would also do for
  // the second, and must be emptied all the same.
  to.Settleds = from.Settleds;
  await field(app, '联络人').tap();
  await confirm();
  expect(await app.top().getByText('请选择联络人').count()).toBe(0);
  await pick(to.CustomerName);
  await shown('请选择园区');
  await shown('请选择联络人');

  await pick('博睿职业培训学校');
  await shown('该企业没有入驻园区，不能安排走访');
  expect(await app.button('保存').isDisabled()).toBe(true);
  // Nothing is saved in this test. The one request stems from the test before, whose repeated save
  // sent no second one.
  expect(app.backend.received('POST Visit/Index')).toHaveLength(1);
});

test('a new contact person brings his park along, also where the plan could not load any', async () => {
  // A disturbance without a number of times hits one request. It is set once for opening the plan
  // and again for the loading that follows the new contact person.
  const failOnce = () => app.backend.disturb('CompanyIndex/Get/510', { status: 500 });
  failOnce();
  await app.open('/customers/customers/interadd/510');
  await shown('没有加载出来');
  await app.button('保存').tap();
  await says(app, '园区必填。');
  await app.top().getByLabel('新增联络人').tap();
  await fill('请输入联系人姓名', '丁一');
  await fill('请输入手机号码', '13957120778');
  await app.button('保存').tap();
  await says(app, '园区必填。');
  await turnTo(app, '园区', '云栖科技园');
  failOnce();
  await app.button('保存').tap();
  await shown('丁一-13957120778');
  // The customer could not be loaded this time either, so park and person can only have come from
  // the form just saved.
  await shown('云栖科技园');
  await app.button('保存').tap();
  await says(app, '保存成功');
  expect(app.backend.data.visitPlans.at(-1)).toMatchObject({
    ParkName: '云栖科技园',
    Contact: { ContactName: '丁一' },
  });
});

test('a visit belongs to the plan that is ticked, else to the one that it was opened for', async () => {
  const register = async (plan: number, ticked: number) => {
    await app.open(`/customers/customers/interviewRegister/${plan}/501/A%26B`);
    await shown(customer);
    await shown('总经理');
    await expect.poll(() => app.top().getByRole('radio', { checked: true }).count()).toBe(ticked);
    await app.top().locator('.templates button').first().waitFor();
    await app.button('下一步').tap();
    await expect.poll(title).toBe('走访登记单');
    // The next page gets its values in the query of the route. As an object they can be compared
    // by name, and as strings: plan 25004 is '25004'.
    return Object.fromEntries(new URLSearchParams(app.route().split('?')[1]));
  };
  const { visitPlans } = app.backend.data;
  // Two members with the same operator, so that both IDs must be handed on, joined as '1,2'.
  visitPlans.find(({ ID }) => ID === 25_004)!.VisitMembers = [1, 2].map(ID => ({ ID, OperatorID: 1001 }));
  expect(await register(25_004, 1)).toMatchObject({
    CustomerName: customer,
    VisitPlanText: expect.stringMatching(/^\d{4}-\d\d-\d\d总经理$/),
    VisitPlanID: '25004',
    VisitMemberID: '1,2',
    Operator: '顾晨',
  });
  // No radio is ticked here, so the text stays empty and the ID is the 25001 of the address.
  expect(await register(25_001, 0)).toMatchObject({ VisitPlanText: '', VisitPlanID: '25001' });
});
