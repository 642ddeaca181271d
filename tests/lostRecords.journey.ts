/*
 * Runs the app on answers damaged on their way to the page, and checks that the remaining rows
 * still show. A route handler fetches the real answer, puts rows with a nulled record at the head
 * of each list and hands that on. It is set before the login page opens, so the sign-in goes
 * through it too. The tests share `app`: each opens its own, and the hook closes it.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';

let app: App;
afterEach(async () => {
  // Requests may still be in a handler when a test ends; what they throw then is ignored, or it
  // could fail a test that has passed.
  await app.page.unrouteAll({ behavior: 'ignoreErrors' });
  await app.close();
});

/**
 * Null and arrays are ruled out by hand, as `typeof` says 'object' for both.
 */
const isRecord = (value: unknown): value is object =>
  !!value && typeof value === 'object' && !Array.isArray(value);

/** Each list begins with rows that hold all that its first one does, but for one of the records in it. */
function withLostRecords(answer: unknown): unknown {
  if (Array.isArray(answer)) {
    // A list without records, such as [] or [1, 2], gives {} here and so gets no added rows.
    const first = answer.find(isRecord) ?? {};
    // { ID: 1, A: {…}, B: {…}, C: [] } gives two rows, one with A null and one with B null; ID and
    // C make none.
    const lost = Object.entries(first).flatMap(([name, value]) =>
      isRecord(value) ? [{ ...first, [name]: null }] : [],
    );
    return [...lost, ...answer.map(withLostRecords)];
  }
  if (!isRecord(answer)) return answer;
  return Object.fromEntries(Object.entries(answer).map(([name, value]) => [name, withLostRecords(value)]));
}

const loseRecords = (page: Page) =>
  page.route('**/api/**', async route => {
    const response = await route.fetch();
    // An answer that isn't JSON adds nothing to the spread and passes as it came.
    const isJson = response.headers()['content-type']?.includes('json');
    await route.fulfill({ response, ...(isJson && { json: withLostRecords(await response.json()) }) });
  });

/** The other rows are there, and no page below has been replaced. */
async function shows(route: string, row: string): Promise<void> {
  await app.open(route);
  await app.top().getByText(row).first().waitFor();
  // Counted only after the row is there: on a page still loading, 0 would prove nothing.
  expect(await app.page.getByText('页面出错了').count()).toBe(0);
}

test('rows whose record is gone hide none of the others', async () => {
  app = await openApp();
  await loseRecords(app.page);
  await app.open('/login');
  await signIn(app.page);
  await shows('/home', 'A座消防泵房日检');
  await shows('/home/processCenter/processDispatch', '维修工单');
  await shows('/workorderCenter', '空调不制冷');
  await shows('/workorderCenter/workorderAll', '维修工单');
  await shows('/news', '有新的进度');
  const equipment = app.backend.data.equipment.find(({ EquipmentName }) => EquipmentName === 'A座3号客梯')!;
  await shows(`/home/equipment/equipmentDetail/${equipment.ID}/equipmentRecord/1`, '维保周期');
});

test('neither do they where the leasing staff work', async () => {
  app = await openApp({ gallery: true });
  await loseRecords(app.page);
  const { clueTraces, rentalProjects, projectTracks } = app.backend.data;
  const customer = '/customers/customers/details/501';
  for (const [route, row] of [
    ['/service/clues?ismyclue=true', '陆文斌'],
    ['/service/clues/clueDetail/640001', clueTraces.find(({ ClueID }) => ClueID === 640_001)!.Summary],
    ['/service/project', rentalProjects.find(({ Status }) => !Status)!.ProjectName],
    [
      '/service/project/projectdetails/630001',
      projectTracks.find(({ ProjectID }) => ProjectID === 630_001)!.Content,
    ],
    ['/contracts/list', '衡信会计师事务所'],
    ['/contracts/list/contractdetails/620002', '[租金]'],
    ['/fees/list/oweDetail/505/0', '合计：'],
    [`${customer}/contractBill/501`, '澄明数据'],
    [`${customer}/bill/501`, '账单编号'],
    [`${customer}/invoice/501`, '发票号码'],
    [`${customer}/received/501`, '银行'],
    ['/approvals/approval/catalogue/create', '财务付款'],
  ])
    await shows(route, row);
});
