/*
 * Follows one visit on two phones: the host lets the visitor in and asks for parking coupons, and
 * the approver turns one of them down. Both phones belong to the same app and backend, so what one
 * does reaches the other. The steps build on each other: a plate is added, changed, found again by
 * its application number, and rejected with a reason that the host must then see.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp, type Phone } from './app';
import { person, popup, says, tap } from './hands';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const plates = (phone: Phone) =>
  phone.top().locator('.flowstate-readonly-item').filter({ hasText: '车牌号码' }).innerText();

test("a visitor's parking coupons are asked for, changed, and decided on one by one", async () => {
  const [host, approver] = await Promise.all(['chenzhiyuan', 'shenjianing'].map(name => person(app, name)));
  const { documents, orders, states } = app.backend.data;
  // The visit is found by where its process stands, not by a fixed number: the plan must be the
  // one for visitors, and its current node must be 处理中.
  const visit = orders.find(({ FlowStateID }) => {
    const { plan, node } = states.get(FlowStateID)!;
    return plan.code === 'FKYY_fk' && plan.nodes.find(({ id }) => id === node)!.name === '处理中';
  })!;

  await host.open(`/workorderCenter/workorderMy/workorderDetail/${visit.ID}`);
  await host.button('审核通过').click();
  await popup(host).getByText('需要', { exact: true }).click();
  await popup(host).getByRole('textbox').fill('浙A8K26T');
  await host.button('确定').click();
  await says(host, '审核通过成功');

  // One more car comes, and then another one in its place.
  await host.top().getByText('点击新增车牌号').click();
  await popup(host).getByRole('textbox').fill('浙B11111');
  await host.button('确定').click();
  // The `s` lets the dot pass line breaks, so both plates have to appear in this order, each with
  // its own state.
  await expect.poll(() => plates(host)).toMatch(/浙A8K26T 待审核.*浙B11111 待审核/s);
  // The lower edge of a text belongs to it, not to the line below.
  await host
    .top()
    .getByText('变更车牌号')
    .first()
    .click({ position: { x: 40, y: 34 } });
  // The field comes filled with the first car's plate, which proves that the tap reached the first
  // car.
  await expect.poll(() => popup(host).getByRole('textbox').inputValue()).toBe('浙A8K26T');
  await host.button('取消').click();
  await host.top().getByText('变更车牌号').last().click();
  await popup(host).getByRole('textbox').fill('浙C22222');
  await host.button('确定').click();
  await expect.poll(() => plates(host)).toMatch(/浙A8K26T 待审核.*浙C22222 待审核/s);

  await tap(approver, '流程审批');
  await tap(approver, '待办中心');
  // The backend's data tell which application carries the new plate, and the approver picks it by
  // that number.
  const { ApplyNo } = documents.find(({ record }) => record.PlateNumber === '浙C22222')!.record;
  await approver.top().getByText(ApplyNo).click();
  await approver.button('驳回').click();
  await approver.page.getByPlaceholder('请填写驳回原因').fill('车位已满');
  await approver.button('确定').click();
  await says(approver, '驳回成功');

  // The host's page was loaded before the decision, so it is loaded anew.
  await host.page.reload();
  await expect.poll(() => plates(host)).toMatch(/浙A8K26T 待审核.*浙C22222 已驳回：车位已满/s);
  // Two coupons could be changed before; after the rejection of one, a single link is left.
  expect(await host.top().getByText('变更车牌号').count()).toBe(1);
});
