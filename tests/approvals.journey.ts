/*
 * Decides on documents from the to-do list of a signed-in person, and compares the page with what
 * the backend was sent and holds. Every test starts on that list, since sign-in and navigation run
 * before it. The big test is driven by the `documents` table; the others change the backend's data
 * or disturb one of its answers, then look at the page again. A missing `.foot` stands for a
 * document that offers no decision.
 */
import type { Page } from 'playwright-core';
import { afterEach, beforeEach, expect, test } from 'vitest';
import { ProcessItemType } from '../src/api/workorder/records';
import { type App, openApp, signIn } from './app';
import { list } from './hands';

let app: App;
let page: Page;
beforeEach(async () => {
  app = await openApp();
  page = app.page;
  await app.open('/login');
  await signIn(page);
  await app.open('/home/processCenter/processWait');
});
afterEach(() => app.close());

const row = (text: string) => list(app).locator('.record').filter({ hasText: text }).first();
const tap = (name: string) => app.button(name).click();
/**
 * Reads the number in the tab label: 待办 (11) gives 11. A label without a number gives NaN, which
 * equals no count, so a poll for a number goes on.
 */
const waiting = async () =>
  Number(/待办 \((\d+)\)/.exec(await app.top().locator('.adm-segmented').innerText())?.[1]);

/** Each kind of document: its entry among the to-dos, a text of its page, and how it is decided on. */
const documents: [entry: string, shows: string, steps: string[], done: string, sent: object | null][] = [
  ['采购-部门负责人审批', '采购总金额：', ['通过', '确定'], '审核通过成功', { AuditStatus: 5 }],
  ['退货-部门负责人审批', '规格与申请不符', ['驳回'], '驳回成功', { AuditStatus: -1, Reason: '请补充说明' }],
  ['入库确认', '外包装完好', ['确认入库', '确定'], '确认成功', null],
  ['过期清洁剂报废', '保洁物资仓', ['驳回'], '驳回成功', { ConfirmReturnReason: '请补充说明' }],
  ['应急灯借用', '待领导审批后生成编号', ['通过', '确定'], '审核成功', null],
  ['归还申请', '设备完好', ['驳回'], '驳回成功', { Reason: '请补充说明' }],
  ['库存盘点', '工程备件仓月度盘点', ['通过', '确定'], '审核通过成功', { AuditStatus: 10 }],
  [
    '权限变更',
    '申请开通15层门禁',
    ['通过', '请选择权限', 'B座办公层', '地下车库', '确认', '确定'],
    '审核通过成功',
    { GroupNames: 'B座办公层,地下车库', GroupCodes: 'MJ02,MJ03', Status: 1, CardNo: '000881008', Type: 0 },
  ],
  ['卡片注销', '员工离职', ['通过', '确定'], '审核通过成功', { Status: 1, Type: 1 }],
  ['秩序维护一班', '马东升：提交', ['驳回'], '驳回成功', { AuditStatus: -1, Reason: '请补充说明' }],
  ['停车券审批', '浙A8K26T', ['驳回'], '驳回成功', { Status: -1, Reason: '请补充说明' }],
];

test('every kind of document is decided on from the to-do list, and is gone from it', async () => {
  await row('采购').waitFor();
  let left = await waiting();
  for (const [entry, shows, steps, done, sent] of documents) {
    // Two entries in a row can end in the same text, as 秩序维护一班 and 停车券审批 do with 驳回成功. A message
    // left from the round before would satisfy the wait below too early.
    await page.getByRole('status').waitFor({ state: 'detached' });
    await row(entry).click();
    await app.top().getByText(shows).waitFor();
    for (const step of steps) await app.top().getByText(step, { exact: true }).last().click();
    // A rejection has just one step in the table, because its reason is asked for here: confirming
    // without one must be refused, then the filled-in reason goes out.
    if (steps[0] === '驳回') {
      await tap('确定');
      expect(await app.message()).toContain('请填写驳回原因');
      await page.getByPlaceholder('请填写驳回原因').fill('请补充说明');
      await tap('确定');
    }
    await page.getByText(done).waitFor();
    const { body, path } = app.backend.received('PUT ').at(-1)!;
    // The match is partial, so the table names just the fields that matter; null there means that
    // the request must have no body at all. `path` tells which document failed.
    if (sent) expect(body, path).toMatchObject(sent);
    else expect(body, path).toBeNull();
    // `--left` is evaluated once, while `waiting` is polled: from 11 the first round waits for 10,
    // the next for 9.
    await expect.poll(waiting, { message: entry }).toBe(--left);
  }
});

test('whoever comes second is told, and sees what has been decided', async () => {
  await row('停车券审批').click();
  await app.top().getByText('浙A8K26T').waitFor();
  const ticket = app.backend.data.documents.find(({ type }) => type === ProcessItemType.tcqsp)!;
  // Changed after the page has loaded, so it still offers 通过 for a document that is already
  // decided at the backend.
  ticket.auditor = undefined;
  ticket.record.Status = 1;
  await tap('通过');
  await tap('确定');
  await page.getByText('您已不是当前单据的审批人').waitFor();
  await app.top().getByText('已通过').waitFor();
  expect(await app.top().locator('.foot').count()).toBe(0);
  expect(await app.layers()).toBe(4);
});

test('a decision whose answer gets lost shows, and can’t be taken twice', async () => {
  await row('停车券审批').click();
  app.backend.disturb('PUT ', { lose: true });
  await tap('通过');
  await tap('确定');
  await page.getByText('请先查看记录').waitFor();
  await tap('知道了');
  await app.top().getByText('已通过').waitFor();
  expect(await app.top().locator('.foot').count()).toBe(0);
  await app.back();
  // Another row has to be there first, or a list still loading would also count 0.
  await row('采购').waitFor();
  expect(await row('停车券审批').count()).toBe(0);
});

test('a reason in several lines keeps them', async () => {
  const { logs, record } = app.backend.data.documents.find(({ type }) => type === ProcessItemType.cgsp)!;
  const OperateContent = '1. 缺少三家报价\n2. 数量超过本月预算';
  logs.push({ InputTime: record.InputTime, Inputer: '沈嘉宁', OperateType: '驳回', OperateContent });
  await row('采购').click();
  await app.top().getByText('缺少三家报价').waitFor();
  // `innerText` follows the rendering: if the page collapsed the line break into a space, this
  // text would not be found.
  expect(await app.top().locator('.log').innerText()).toContain(OperateContent);
});

test('a document that could not be loaded says so, and offers nothing to decide', async () => {
  app.backend.disturb('GET Q7415Purchase', { status: 500 });
  await row('采购').click();
  await app.top().getByText('页面没有加载出来').waitFor();
  expect(await app.top().locator('.foot').count()).toBe(0);
  await app.top().getByText('重新加载').click();
  await app.top().getByText('采购总金额：').waitFor();
  expect(await app.top().locator('.foot button').allInnerTexts()).toEqual(['驳回', '通过']);
  // An old notice tells of an alarm that is no more.
  await app.open('/news/alarmRecordDetail/99');
  await app.top().getByText('暂无数据').waitFor();
});
