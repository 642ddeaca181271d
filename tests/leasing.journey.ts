/*
 * Plays the work of a leasing office on phones against a backend whose data the tests can read and
 * change. Each test gets an app of its own, and staff() gives it a phone for every colleague who
 * takes part. Steps go through the pages; results are checked on the page, in app.backend.data and
 * in the requests the backend received. Some tests change the data behind an open page or have an
 * answer lost, to see how the page copes. As the app is replaced for each test, helpers that use
 * it work only while a test runs.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { leaseStatus } from '../dev/backend/data/leasingRooms';
import { ClueStatus } from '../src/api/clues/records';
import { ProjectAuditStatus, RentalProjectStatus } from '../src/api/projects/records';
import { type App, openApp, type Phone } from './app';
import { moveFingers } from './fingers';
import { attach, buttons, field, list, photo, popup, says, swipeTo, tap, turnWheel } from './hands';
import { installShell } from './shell';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

/** Somebody of the leasing staff, with a phone of his own. */
async function staff(name: string): Promise<Phone> {
  const phone = await app.newPhone();
  await installShell(phone.page, { kind: 'ios' });
  // Opening the start page first gives page.url() an origin to build on. The name then goes into
  // the query and the route into the hash, so '/project' ends as '#/service/project' behind '?as='
  // and the name.
  const open = async (route: string) => {
    await phone.open('/');
    const address = new URL(phone.page.url());
    address.search = `?as=${name}`;
    address.hash = `/service${route}`;
    await phone.page.goto(String(address));
  };
  // Takes over the members of the phone and puts the new open in place of its own, so every later
  // open keeps the name in the address.
  return { ...phone, open };
}

const isAt = (phone: Phone, title: string) =>
  phone.top().getByRole('heading', { name: title, exact: true }).waitFor();

/** Takes what a wheel or a calendar stands at. */
async function takeFirst(phone: Phone, label: string): Promise<void> {
  await field(phone, label).click();
  await popup(phone).locator('.adm-picker-view').waitFor();
  await popup(phone).getByRole('button', { name: '确定' }).click();
  // Whoever calls this several times in a row would otherwise meet the old popup while it is still
  // closing, and take it for the next one.
  await popup(phone).waitFor({ state: 'detached' });
}

/** Holds the button until it listens, and a moment longer. */
async function speak({ page, top }: Phone, button = '.hold', sign = '正在说话'): Promise<void> {
  const held = top().locator(button);
  // Its page may still be sliding in.
  await held.click({ trial: true });
  // A bounding box is measured once and doesn't follow its element. It must come after the trial
  // click, which waits until the button stands still without pressing it; measured earlier, the
  // mouse could go down beside it.
  const box = (await held.boundingBox())!;
  await page.mouse.move(box.x + 60, box.y + 20);
  await page.mouse.down();
  // The mouse stays down until the sign shows. Letting go sooner would end the hold before the
  // page has begun to listen.
  await page.getByText(sign).waitFor();
  await page.mouse.up();
}

async function openShortcut(phone: Phone, name: string): Promise<void> {
  await phone.open('/shortcuts');
  await phone.page.locator('.apply-box').click();
  await popup(phone).getByText(name).click();
}

async function openMenu(phone: Phone, entry: string): Promise<void> {
  await phone.top().getByLabel('更多').click();
  await tap(phone, entry);
}

/**
 * Expected as the name of the project that comes of the scanned card. The first test and the last
 * both find their project by it, so it has to agree with what the scan yields.
 */
const company = '云栖商务服务有限公司';

test('a business card becomes a clue, a project, an intention, and a line in the weekly report', async () => {
  const clerk = await staff('zouminghui');
  const head = await staff('guchen');

  // Somebody was met at a fair.
  await openShortcut(clerk, '扫名片');
  await isAt(clerk, '名片识别结果');
  // The heading doesn't tell whether the fields are filled yet, so the value is polled.
  await expect.poll(() => field(clerk, '姓名').locator('input').inputValue()).toBe('沈佳怡');
  await tap(clerk, '重要');
  await clerk.button('保存').click();
  await isAt(clerk, '添加结果');
  await tap(clerk, '创建线索');
  await isAt(clerk, '新增线索');
  await takeFirst(clerk, '所属园区');
  await attach(clerk);
  await clerk.button('保存').click();
  await says(clerk, '线索提交成功');
  const { clues, contacts, files } = app.backend.data;
  // Taken after the success message, when the newest clue is the one just saved. This is the
  // backend's own record and not a copy, which is why its Status can be checked again after the
  // conversion.
  const clue = clues.at(-1)!;
  await expect
    .poll(() => files.find(({ FileName }) => FileName === photo.name))
    .toMatchObject({ BindTableName: 'TQClue', BindTableID: clue.ID });

  // What was said about the clue stands there as text; a project is made of it.
  await clerk.open('/clues?ismyclue=true');
  await tap(clerk, '沈佳怡');
  await isAt(clerk, '线索详情');
  await speak(clerk);
  await clerk.top().getByText('客户希望下周三下午再来看一次房。').waitFor();
  const met = contacts.findLast(({ FullName }) => FullName === '沈佳怡')!;
  Object.assign(met, { TagIDs: '重要', TagNames: '重要' });
  // A second person with the same ties, but with an ID, a name and a number of his own. With only
  // one, the test couldn't tell whether everybody goes along into the project or just the first.
  contacts.push({ ...met, ID: met.ID + 1, FullName: '沈佳禾', Mobile: '13905712469' });
  await openMenu(clerk, '项目立项');
  await clerk.button('确认').click();
  await isAt(clerk, '项目立项');
  await tap(clerk, '办公租赁');
  expect(app.backend.received('GetTagByTagClasses').at(-1)!.query.get('unitID')).toBe('1');
  await clerk.top().getByPlaceholder('请输入空间需求(㎡)').fill('320');
  await takeFirst(clerk, '首访日期');
  await takeFirst(clerk, '成交概率');
  await clerk.button('保存').click();
  await says(clerk, '转换成功');
  expect(clue).toMatchObject({ Status: ClueStatus.CONVERTED, ProjectObject: { ProjectName: company } });

  const people = contacts.filter(({ BindTableValue }) => BindTableValue === company);
  expect(people.map(({ FullName }) => FullName)).toEqual(['沈佳怡', '沈佳禾']);
  // A server may make them anew, of what comes with the project.
  const [{ body }] = app.backend.received('POST RentalProject/Index/Post');
  expect(body.Contacts).toMatchObject([{ TagNames: '重要' }, { TagNames: '重要' }]);

  // Before the head of the department has passed it, no rooms can be had for it.
  await clerk.open('/project?ismyproject=true');
  await tap(clerk, company);
  await isAt(clerk, '项目详情');
  await clerk.top().getByLabel('更多').click();
  // Waiting for an entry that is there shows that the menu is open. count() doesn't wait, so
  // without this line a menu that hasn't appeared yet would also give 0.
  await clerk.top().getByText('转为搁置').waitFor();
  expect(await clerk.top().getByText('转为意向').count()).toBe(0);
  await head.open('/project');
  await tap(head, '我的待办');
  await head.button('待审核').click();
  await tap(head, company);
  await isAt(head, '项目详情');
  await head.top().getByRole('button', { name: '审核通过' }).click();
  await says(head, '项目审核成功');
  await head.top().getByText(company).waitFor({ state: 'detached' });

  await clerk.open('/project?ismyproject=true');
  await tap(clerk, company);
  await isAt(clerk, '项目详情');
  await openMenu(clerk, '转为意向');
  await clerk.button('下一步').click();
  await isAt(clerk, '选择意向房源');
  // After the reload, the page can't live on what the previous one held in memory, and still has
  // to name the project.
  await clerk.page.reload();
  await clerk.top().getByText(company).waitFor();
  await tap(clerk, '继续选择');
  await clerk.button('901 可租').click();
  await clerk.button('902 可租').click();
  await clerk.button('下一步').click();
  await isAt(clerk, '选择意向房源');
  await takeFirst(clerk, '预订开始日期');
  await takeFirst(clerk, '预订结束日期');
  await clerk.top().getByPlaceholder('请输入预订备注').fill('春节前签约');
  // Somebody else was faster.
  const [building] = app.backend.data.leasingBuildings;
  // A floor may come without Rooms; the default makes it count as having none. The objects in the
  // flat list are still those of the backend, so the change below is what the submission meets.
  const rooms = building.floors.flatMap(({ Rooms = [] }) => Rooms);
  rooms.find(({ RoomName }) => RoomName === '902')!.LeaseStatus = leaseStatus.reserved;
  await clerk.button('提 交').click();
  await clerk.button('确认').click();
  await says(clerk, '房源902已被预订，请重新选择');
  await tap(clerk, '继续选择');
  // The room that was lost must now show as reserved. 905 takes its place, and 901 isn't clicked
  // again, since a choice made earlier has to last through the refusal.
  await clerk.button('902 已预订').waitFor();
  await clerk.button('905 可租').click();
  await clerk.button('下一步').click();
  await isAt(clerk, '选择意向房源');
  // The answer to this submission gets lost. After the notice, the clerk presses the same button
  // again, and this time success has to follow without another confirmation.
  app.backend.disturb('ProjectToIntention', { lose: true });
  await clerk.button('提 交').click();
  await clerk.button('确认').click();
  await clerk.button('知道了').click();
  await clerk.button('提 交').click();
  await says(clerk, '操作成功！');
  await isAt(clerk, '项目详情');
  await clerk.top().getByText('[ 意向 ]').waitFor();

  // A follow-up leaves the project where it stands.
  await clerk.top().getByLabel('键盘').click();
  await tap(clerk, '请输入跟踪记录');
  await isAt(clerk, '跟踪记录');
  await clerk.top().getByPlaceholder('请输入过程纪要').fill('合同初稿已发法务');
  await field(clerk, '跟踪方式').getByText('电话').waitFor();
  await clerk.button('保存').click();
  await says(clerk, '操作成功');
  const project = app.backend.data.rentalProjects.find(({ ProjectName }) => ProjectName === company);
  expect(project?.Status).toBe(RentalProjectStatus.Being);

  await openShortcut(clerk, '写周报');
  await isAt(clerk, '周报登记');
  await tap(clerk, '本周跟踪记录');
  // This line comes from the step to an intention above, not from anything typed into the report,
  // so the report has to be opened after that step.
  await clerk.top().getByText('项目状态由【在谈】转化为【意向】').waitFor();
  await tap(clerk, '内容登记');
  await field(clerk, '本周工作总结').locator('textarea').first().fill('云栖商务确认两间');
  await field(clerk, '下周工作计划').locator('textarea').first().fill('推动签约');
  // Another week would take the place of what has been written.
  const week = clerk.top().getByText(/年第\d+周/);
  const [, year, number] = (await week.innerText()).match(/(\d+)年第(\d+)周/)!;
  await week.click();
  // The wheel writes a space that the page leaves out: '2026年第7周' gives 2026 and 7, and the wheel
  // is turned to '2026年 第6周'. Week 1 goes to week 2 instead, as there is no week 0 in the same
  // year.
  await turnWheel(clerk, `${year}年 第${number === '1' ? 2 : Number(number) - 1}周`);
  await clerk.page.getByText('尚未暂存的内容将丢失').waitFor();
  await clerk.button('取消').click();
  const { weeklyReports } = app.backend.data;
  // Counted before anything is sent. The report goes out three times, twice with its answer lost,
  // and must still add just one record: with 4 before, there are 5 after.
  const written = weeklyReports.length;
  for (const button of ['暂存', '提交']) {
    app.backend.disturb('POST RentalProject/RentalProjectWeekly/Post', { lose: true });
    await clerk.button(button).click();
    await clerk.button('确认').click();
    await clerk.button('知道了').click();
  }
  await clerk.button('提交').click();
  await says(clerk, '周报提交成功');
  expect(weeklyReports).toHaveLength(written + 1);
  await clerk.open('/reports');
  await clerk.top().locator('.row', { hasText: '本周' }).getByText('已提交').waitFor();
});

/**
 * Finds the project anew at each call and hands out the backend's own object, so a test can change
 * it in place. An unknown name gives undefined despite the assertion, and the first access to a
 * property then throws.
 */
const projectOf = (name: string) =>
  app.backend.data.rentalProjects.find(({ ProjectName }) => ProjectName === name)!;

test('managers hand out projects and remind whoever has not reported', async () => {
  const head = await staff('guchen');
  // Only those are offered who work in the project's park.
  projectOf('一舟财税江南门店').ParkID = projectOf('南星储能联合实验室').ParkID;
  const allot = async () => {
    await popup(head).getByText('方雨桐', { exact: true }).click();
    // The click above has already waited for the list of people, so a count of 0 means that this
    // colleague isn't offered, not that the list is still loading.
    expect(await popup(head).getByText('邹明辉', { exact: true }).count()).toBe(0);
    await head.button('确定').click();
    await says(head, '项目分配成功');
  };
  // The question about roles fails while the page opens. Nothing here takes the fault back, so the
  // steps after the reload rely on its being over by then.
  app.backend.disturb('IsInMultiRoles', { status: 500 });
  await head.open('/project');
  await tap(head, '重新加载');
  await tap(head, '我的待办');
  await head.button('待分配').click();
  const row = head.top().locator('.adm-swipe-action', { hasText: '南星储能联合实验室' });
  await row.waitFor();
  // Whoever passes the rows by the keyboard leaves them in their places.
  await head.top().locator('input[type=search]').focus();
  for (let presses = 0; presses < 6; presses++) await head.page.keyboard.press('Tab');
  // Browsers scroll whatever gets the focus into view. Had Tab reached a button behind a row, the
  // scrollLeft of that row would no longer be 0. The two zeros also say that the list holds two
  // rows.
  expect(
    await row.locator('..').evaluate(({ children }) => [...children].map(each => each.scrollLeft)),
  ).toEqual([0, 0]);
  // At the edge, too, a finger opens what lies behind the row: there are no filters here.
  const { y } = (await row.boundingBox())!;
  // Goes 200 pixels to the left, from 372 to 172, at a height 24 pixels below the upper edge of
  // the row.
  await moveFingers(head.page, { from: [372, y + 24], to: [172, y + 24] });
  await row.getByRole('button', { name: '分配' }).click();
  await allot();
  await head.top().getByText('南星储能联合实验室').waitFor({ state: 'detached' });
  expect(projectOf('南星储能联合实验室').ProjectManager).toBe('方雨桐');
  await tap(head, '一舟财税江南门店');
  await isAt(head, '项目详情');
  await head.top().getByRole('button', { name: '分配' }).click();
  await allot();
  await head.top().locator('.head').getByText('方雨桐').waitFor();

  await head.open('/reports');
  await isAt(head, '部门周报');
  // 方雨桐 has written that of this week.
  const others = head.top().locator('.card').filter({ hasNotText: '本周' });
  await others.last().getByText('查看').click();
  await isAt(head, '周报管理');
  await tap(head, '我要提醒');
  await says(head, '请选择需要提醒的人');
  await tap(head, '方雨桐');
  await tap(head, '我要提醒');
  await says(head, '已提示用户尽快提交周报!');
  const reminders = () => app.backend.received('POST RentalProject/RentalProjectWeekly/BatchRemind');
  // Asked again at each call, reminders() shows what has arrived so far. Exactly one entry means
  // that the first press, with nobody chosen, sent nothing.
  expect(reminders().map(({ body }) => body.UnSubmitProjectWeeklyList)).toMatchObject([
    [{ Operator: '方雨桐' }],
  ]);
  await head.top().getByRole('checkbox').first().click();
  app.backend.disturb('BatchRemind', { lose: true });
  await tap(head, '我要提醒');
  await head.button('知道了').click();
  await tap(head, '我要提醒');
  await head.page.getByText('上次提交可能已经成功').waitFor();
  await head.button('取消').click();
  // The second is the one whose answer was lost. The third press brought up the warning and was
  // cancelled, so it must not have reached the backend.
  expect(reminders()).toHaveLength(2);
});

test.each([
  ['clues', '/clues?ismyclue=true', '老客户介绍'],
  ['projects', '/project?ismyproject=true', '低'],
])('a filter that is reset brings all %s back at once', async (_, route, choice) => {
  const head = await staff('guchen');
  await head.open(route);
  const rows = list(head).locator('.record');
  await rows.first().waitFor();
  // Counted only once the first row is there, since count() doesn't wait and would give 0 on an
  // empty page.
  const all = await rows.count();
  await head.button('筛选').click();
  await popup(head).getByText(choice, { exact: true }).click();
  await head.button('确定').click();
  // Makes sure that the choice really takes rows away. If it fitted all of them, the last
  // expectation would hold even without a reset.
  await expect.poll(() => rows.count()).toBeLessThan(all);
  await head.button('筛选').click();
  // No 确定 follows here: the reset alone has to close the matter and bring the rows back.
  await head.button('重置').click();
  await expect.poll(() => rows.count()).toBe(all);
});

test('a reason stays with its project, and a follow-up is corrected as it stands', async () => {
  const head = await staff('guchen');
  // A locator looks for its element at each use, so this one serves for every dialog that opens,
  // whichever project it belongs to.
  const reason = head.page.getByPlaceholder('请输入退回原因(必填)');
  const sendBack = (name: string) => swipeTo(head, name, '审核退回');
  await head.open('/project');
  await tap(head, '我的待办');
  await head.button('待审核').click();
  await head.top().getByText('见深算力运维中心').waitFor();
  await sendBack('远汀跨境直播基地');
  await reason.fill('资料不全');
  await head.button('取消').click();
  // Until the first dialog is gone, the field of the next one can't be told from it, and the check
  // for an empty reason could read the old text.
  await reason.waitFor({ state: 'detached' });
  await sendBack('见深算力运维中心');
  expect(await reason.inputValue()).toBe('');
  await reason.fill('重复项目');
  await head.button('确认').click();
  await says(head, '项目审核成功');
  await head.top().getByText('见深算力运维中心').waitFor({ state: 'detached' });
  await sendBack('远汀跨境直播基地');
  // The reason that was written and cancelled is back for its own project, although another was
  // sent back in between with a different one.
  expect(await reason.inputValue()).toBe('资料不全');
  await head.button('取消').click();
  await swipeTo(head, '远汀跨境直播基地', '审核通过');
  await head.button('确认').click();
  await head.top().getByText('远汀跨境直播基地').waitFor({ state: 'detached' });
  expect(projectOf('见深算力运维中心')).toMatchObject({
    AuditStatus: ProjectAuditStatus.Back,
    returned: '重复项目',
  });
  expect(projectOf('远汀跨境直播基地').AuditStatus).toBe(ProjectAuditStatus.Success);

  await head.open('/clues?ismyclue=true');
  await tap(head, '沈亦舟');
  await isAt(head, '线索详情');
  const text = head.page.getByPlaceholder('请输入跟踪纪要');
  // The second pair begins with the text that the first one ends with, so the change must show in
  // the list and be open to correction again.
  for (const [before, after] of [
    ['整层报价今天发给客户', '整层报价已发'],
    ['整层报价已发', '客户已回复报价'],
  ]) {
    await tap(head, before);
    expect(await text.inputValue()).toContain(before);
    await text.fill(after);
    await head.button('确认').click();
    await says(head, '修改成功');
    await text.waitFor({ state: 'detached' });
    await head.top().getByText(after).waitFor();
  }
});

test('what was sent without an answer shows, and isn’t sent again unasked', async () => {
  const head = await staff('guchen');
  // Sends something whose answer gets lost and puts the notice away. The fault has to be set
  // before the click. Where the page asks once more before it sends, yes is the text of that
  // question, and a second confirmation follows it. Each caller then checks that the page shows
  // what was done all the same.
  const lose = async (action: string, button: string, yes?: string) => {
    app.backend.disturb(action, { lose: true });
    await head.button(button).click();
    if (yes) await head.page.getByText(yes).waitFor();
    if (yes) await head.button('确认').click();
    await head.page.getByText('请先查看记录').waitFor();
    await head.button('知道了').click();
  };
  const waiting = '远汀跨境直播基地';
  await head.open('/project');
  await tap(head, '我的待办');
  await head.button('待审核').click();
  await head.top().getByText(waiting).waitFor();
  await swipeTo(head, waiting, '审核退回');
  await head.page.getByPlaceholder('请输入退回原因(必填)').fill('请补充面积');
  await lose('ProjectAudit', '确认');
  // Though no answer came, the backend has sent the project back, so the row has to go and the
  // dialog may not stay open over the list.
  await head.top().getByText(waiting).waitFor({ state: 'detached' });
  await popup(head).waitFor({ state: 'detached' });

  // A reply, then the end of its project for now.
  await head.open(`/project/projectdetails/${projectOf('知微检测技术（杭州）有限公司实验室选址项目').ID}`);
  await head.button('键盘').click();
  const text = head.top().getByPlaceholder('请输入记录讨论');
  await text.fill('图纸发我一份');
  await lose('QuickAddTrack', '发送');
  await head.top().locator('.reply', { hasText: '图纸发我一份' }).waitFor();
  // The reply already stands in the list, yet its text remains in the box. That makes it easy to
  // send twice, which is why the next press must ask first.
  expect(await text.inputValue()).toBe('图纸发我一份');
  await head.button('发送').click();
  await head.page.getByText('上次提交可能已经成功').waitFor();
  await head.button('取消').click();

  await head.open(`/project/projectdetails/${projectOf('云杉精密仪器研发中心').ID}`);
  await openMenu(head, '转为搁置');
  await head.page.getByPlaceholder('请输入搁置理由').fill('资金未到位');
  await lose('PostTrack', '确认', '是否确认搁置?');
  await head.top().getByText('[ 搁置 ]').waitFor();
  await popup(head).waitFor({ state: 'detached' });

  const openClue = (name: string) =>
    head.open(`/clues/clueDetail/${app.backend.data.clues.find(({ FullName }) => FullName === name)!.ID}`);
  await openClue('周雨航');
  await head.button('键盘').click();
  await head.top().getByPlaceholder('请输入跟踪记录回复').fill('配电图纸已发');
  await lose('ClueTrace/Post', '发送');
  await head.top().locator('.reply', { hasText: '配电图纸已发' }).waitFor();

  await openClue('沈亦舟');
  await openMenu(head, '作废');
  await head.page.getByPlaceholder('请输入作废理由').fill('预算未批');
  await lose('RepealClue', '确认', '是否确认作废?');
  await head.top().getByText('[ 已作废 ]').waitFor();
  await popup(head).waitFor({ state: 'detached' });
});

test('where somebody else was quicker, the page shows what he has done', async () => {
  const head = await staff('guchen');
  const clue = app.backend.data.clues.find(({ FullName }) => FullName === '沈亦舟')!;
  await head.open(`/clues/clueDetail/${clue.ID}`);
  await openMenu(head, '作废');
  await head.page.getByPlaceholder('请输入作废理由').fill('预算未批');
  // Changed only after the page has loaded and the reason is written. Set earlier, the page would
  // show the clue as void from the start, and there would be nothing to confirm.
  clue.Status = ClueStatus.INVALIDATED;
  // Two presses are needed, one for the dialog with the reason and one for the question after it.
  // The strings merely say which is which.
  for (const _ of ['作废', '是否确认作废?']) await head.button('确认').click();
  await head.top().getByText('[ 已作废 ]').waitFor();
  await popup(head).waitFor({ state: 'detached' });

  await head.open('/project');
  await tap(head, '我的待办');
  await head.button('待审核').click();
  await head.top().getByText('远汀跨境直播基地').waitFor();
  // The row is on the page by now, so the swipe and the confirmation act on a state that no longer
  // holds.
  projectOf('远汀跨境直播基地').AuditStatus = ProjectAuditStatus.Success;
  await swipeTo(head, '远汀跨境直播基地', '审核通过');
  await head.button('确认').click();
  await says(head, '项目已审核');
  await head.top().getByText('远汀跨境直播基地').waitFor({ state: 'detached' });
});

test('a contact person is linked to a project as saved', async () => {
  const clerk = await staff('zouminghui');
  const tags = { TagIDs: '重要', TagNames: '重要' };
  // The tags are put there before the page reads the person, because the link is saved by a PUT
  // that must carry them along, as the last check of this test requires.
  Object.assign(app.backend.data.contacts.find(({ ID }) => ID === 3017)!, tags);
  await clerk.open('/shortcuts/cluesSweepcodeCard/2/cardsuccess/3017/2/projectChosePage/3017');
  await clerk.top().getByPlaceholder('请输入项目名称').fill('远汀');
  await tap(clerk, '远汀跨境直播基地');
  await clerk.button('确认关联').click();
  await says(clerk, '关联成功');
  const { ID: BindTableID } = projectOf('远汀跨境直播基地');
  expect(app.backend.data.contacts.find(({ ID }) => ID === 3017)).toMatchObject({
    FullName: '程立',
    Mobile: '13957120303',
    BindTableName: 'TQRentalProject',
    BindTableID,
  });
  // The list has one entry, so linking takes a single PUT. One without the tags would fail here.
  expect(app.backend.received('PUT Personal')).toMatchObject([{ body: tags }]);
});

test('a project and what was written about it can be changed, also after the page has loaded anew', async () => {
  const owner = await staff('guchen');
  const { ID } = projectOf('青屿影像摄影棚');
  await owner.open(`/project/projectdetails/${ID}`);
  await owner.top().getByRole('tab').first().waitFor();
  // A swipe to the left goes on to the tab with the requirements; the one below goes the same 240
  // pixels back, so that the menu is used from where the page began.
  await moveFingers(owner.page, { from: [320, 400], to: [80, 400] });
  await owner.top().getByText('需求信息').waitFor();
  await moveFingers(owner.page, { from: [80, 400], to: [320, 400] });
  await openMenu(owner, '编辑');
  await isAt(owner, '编辑项目');
  await owner.top().getByPlaceholder('请输入推荐人').fill('周敏');
  await owner.button('保存').click();
  await says(owner, '提交成功');
  // Besides the new referee, the edit is expected to leave the project waiting for its audit and
  // in reserve.
  expect(projectOf('青屿影像摄影棚')).toMatchObject({
    Referee: '周敏',
    AuditStatus: ProjectAuditStatus.Wait,
    Status: RentalProjectStatus.Reserve,
  });
  const people = app.backend.data.contacts.filter(({ BindTableID }) => BindTableID === ID);
  // Saving the project sends its contact person along. A second entry here would mean that the
  // person was created again instead of kept.
  expect(people).toHaveLength(1);

  await isAt(owner, '项目详情');
  await owner.top().getByLabel('键盘').click();
  await tap(owner, '请输入跟踪记录');
  await isAt(owner, '跟踪记录');
  await speak(owner, '.dictate', '录音中...');
  const text = owner.top().getByPlaceholder('请输入过程纪要');
  await expect.poll(() => text.inputValue()).toBe('客户希望下周三下午再来看一次房。');
  await field(owner, '跟踪方式').getByText('电话').waitFor();
  await owner.button('保存').click();
  await says(owner, '操作成功');
  await isAt(owner, '项目详情');
  await tap(owner, '客户希望下周三下午再来看一次房。');
  await isAt(owner, '跟踪记录');
  // The text has to come back by itself after the reload, without the list from which the page was
  // opened.
  await owner.page.reload();
  await expect.poll(() => text.inputValue()).toBe('客户希望下周三下午再来看一次房。');
  await text.fill('周三下午看房。');
  await owner.button('保存').click();
  await says(owner, '操作成功');
  const tracks = app.backend.data.projectTracks.filter(({ ProjectID }) => ProjectID === ID);
  // A single track is left, so the second save changed the first one. Its attachment is still
  // there, although only the text was filled in again.
  expect(tracks).toMatchObject([{ Content: '周三下午看房。', Attachs: [{ FilePath: expect.any(String) }] }]);
});

test('what is emptied in a clue, a project or a contact person is empty from then on, and nothing else is', async () => {
  const owner = await staff('guchen');
  const clue = app.backend.data.clues.find(({ FullName }) => FullName === '陆文斌')!;
  // Nobody has followed it up yet, and a change of its text doesn't count as that.
  clue.Status = ClueStatus.TOBEALLOCATED;
  const project = projectOf('云杉精密仪器研发中心');
  const contact = app.backend.data.contacts.find(({ BindTableID }) => BindTableID === project.ID)!;
  // These values are there to be lost: the tags and IsShare are touched by no form below, so they
  // would turn up among the emptied names if a save dropped them.
  Object.assign(contact, { TagIDs: '重要', TagNames: '重要', Email: 'zhou@yunshan.com', IsShare: true });
  Object.assign(contact, { CompanyName: '云杉精密', InputerID: project.ProjectManagerID });
  // Each entry holds a route, the labels of the choices to clear and those of the texts to empty.
  // The labels also make up the placeholders, '请选择' or '请输入' with the label behind it.
  const forms = [
    [`/clues/clueDetail/${clue.ID}/editClue/${clue.ID}`, ['所属产业', '负责人'], ['公司名称', '推荐人']],
    [
      `/project/projectdetails/${project.ID}/addProject`,
      ['所属产业', '重要程度', '项目来源'],
      ['推荐人', '项目简介', '备注', '公司'],
    ],
    [`/contact/contactOtherDetail/${contact.ID}/contactEdit/${contact.ID}`, [], ['职位', '电子邮箱']],
  ] as const;
  const records: object[] = [clue, project, contact];
  // The records themselves change as the forms are saved, so their names and values are put aside
  // first. Reading them afterwards would compare each record with itself.
  const before = records.map(record => Object.entries(record));
  for (const [route, choices, texts] of forms) {
    await owner.open(route);
    for (const label of choices) {
      await field(owner, label).click();
      await popup(owner).getByRole('button', { name: '清空' }).click();
      await popup(owner).waitFor({ state: 'detached' });
    }
    for (const label of texts) await owner.top().getByPlaceholder(`请输入${label}`).fill('');
    const layers = await owner.layers();
    await owner.button('保存').click();
    // One layer fewer means that the form has closed after the save. Leaving before that could cut
    // the request off.
    await expect.poll(owner.layers).toBe(layers - 1);

    // Going away and coming back makes the form load its record anew, so the empty fields below
    // are what was saved and not what was typed.
    await owner.open('/');
    await owner.open(route);
    await owner.button('保存').waitFor();
    for (const label of choices) await field(owner, label).getByText(`请选择${label}`).waitFor();
    for (const label of texts)
      expect(await owner.top().getByPlaceholder(`请输入${label}`).inputValue()).toBe('');
  }
  expect(clue.Status).toBe(ClueStatus.TOBEALLOCATED);
  const emptied = before.map((entries, index) =>
    entries.flatMap(([name, value]) =>
      value && !(records[index] as Record<string, unknown>)[name] ? name : [],
    ),
  );
  // Sorted, as the order of the properties doesn't matter. CompanyName of the contact isn't
  // cleared on its own form; the project's form, which empties 公司, is saved before it.
  expect(emptied.map(names => names.sort())).toEqual([
    [
      'CompanyName',
      'IndustryCategory',
      'IndustryCategoryValue',
      'IsAllot',
      'Operator',
      'OperatorID',
      'Referee',
    ],
    [
      'Importance',
      'ImportanceValue',
      'IndustryCategory',
      'IndustryCategoryValue',
      'ProjectSource',
      'ProjectSourceValue',
      'Referee',
      'Remark',
      'Summary',
    ],
    ['CompanyName', 'Email', 'Position'],
  ]);
});

test('a project that was shelved goes on where it stood', async () => {
  const clerk = await staff('zouminghui');
  const project = app.backend.data.rentalProjects.find(({ ProjectManager }) => ProjectManager === '邹明辉')!;
  // Sets the state to which the project has to return. Being shows as 意向, and that is the status
  // expected after the recovery.
  project.Status = RentalProjectStatus.Being;
  await clerk.open(`/project/projectdetails/${project.ID}`);
  // Fills in a reason, confirms it, confirms the question that follows, and waits for the new
  // status in brackets. Within it, field is the text of a placeholder and hides the imported
  // helper of that name.
  const move = async (field: string, reason: string, status: string) => {
    await clerk.top().getByPlaceholder(field).fill(reason);
    await clerk.button('确认').click();
    await clerk.page.getByText('是否确认').waitFor();
    await clerk.button('确认').click();
    await clerk.top().getByText(`[ ${status} ]`).waitFor();
  };
  await openMenu(clerk, '转为搁置');
  await move('请输入搁置理由', '等总部回复', '搁置');
  await clerk.button('恢复').click();
  await move('请输入恢复理由', '总部已同意', '意向');
  // Each move leaves one track, so the last two belong to this test. Shelving puts words of its
  // own before the reason; the recovery keeps the reason alone.
  const said = app.backend.data.projectTracks.slice(-2).map(({ Content }) => Content);
  expect(said).toEqual(['转为搁置项目，等总部回复', '总部已同意']);
});

test('a report is kept until it is submitted, and then can only be read, as can those of colleagues', async () => {
  // Promise.all keeps the order of the names, whichever phone is ready first. The further
  // arguments that map passes are ignored by staff.
  const [clerk, head] = await Promise.all(['zouminghui', 'guchen'].map(staff));
  const week = clerk.top().locator('.row', { hasText: '本周' });
  const box = (label: string) => field(clerk, label).locator('textarea').first();
  const send = async (button: string, done: string) => {
    await clerk.button(button).click();
    await clerk.button('确认').click();
    await says(clerk, done);
  };
  await clerk.open('/reports');
  await week.click();
  await box('本周工作总结').fill('带看三组客户');
  await box('下周工作计划').fill('整理到期租户名单');
  await send('暂存', '周报暂存成功');

  // The draft has just been stored, so it is the last one. Its ID and week are needed for the
  // address by which the colleague opens it.
  const { ID, StartDate, WeekNumber } = app.backend.data.weeklyReports.at(-1)!;
  await head.open(`/reports/writeweekly?defaultDate=${StartDate}&defaultWeekNumber=${WeekNumber}&ID=${ID}`);
  await head.top().getByText('带看三组客户').waitFor();
  // The text was waited for first, so having no buttons belongs to the loaded report and not to a
  // page that is still empty.
  expect(await buttons(head)).toEqual([]);

  await week.getByText('去编辑').click();
  await expect.poll(() => box('本周工作总结').inputValue()).toBe('带看三组客户');
  await box('本周工作总结').fill('带看四组客户');
  await send('提交', '周报提交成功');
  await week.getByText('去查看').click();
  await clerk.top().getByText('带看四组客户').waitFor();
  expect(await buttons(clerk)).toEqual([]);
  await head.open('/reports');
  await head.top().locator('.card', { hasText: '本周' }).getByText('查看').click();
  await tap(head, '邹明辉');
  await head.top().getByText('带看四组客户').waitFor();
});

test('a report whose answer got lost is not taken for that of another week', async () => {
  const writer = await staff('guchen');
  const box = field(writer, '本周工作总结').locator('textarea').first();
  const plan = field(writer, '下周工作计划').locator('textarea').first();
  await writer.open('/reports/writeweekly');
  await box.fill('带看三组客户');
  await plan.fill('约看两间');
  app.backend.disturb('POST RentalProject/RentalProjectWeekly/Post', { lose: true });
  await writer.button('暂存').click();
  await writer.button('确认').click();
  await writer.button('知道了').click();

  const week = writer.top().getByText(/年第\d+周/);
  const [, year, number] = (await week.innerText()).match(/(\d+)年第(\d+)周/)!;
  const other = number === '1' ? 2 : Number(number) - 1;
  await week.click();
  await turnWheel(writer, `${year}年 第${other}周`);
  await writer.button('确定').click();
  await writer.top().getByText(`${year}年第${other}周`).waitFor();
  // The text of the first week has to be gone before anything is written. Filled in sooner, the
  // new text could be replaced when the form changes over to the other week.
  await expect.poll(() => box.inputValue()).not.toBe('带看三组客户');
  await box.fill('整理到期租户名单');
  await plan.fill('逐户联系');
  // No warning about an earlier submission is answered on the way. What got lost belongs to the
  // first week and must not hold up this one.
  await writer.button('提交').click();
  await writer.button('确认').click();
  await says(writer, '周报提交成功');
  const own = app.backend.data.weeklyReports.filter(({ Operator }) => Operator === '顾晨');
  // Compares week and summary only, and allows other reports in any order. If the page began at
  // week 7, there must be one for 7 with the first text and one for 6 with the second.
  expect(own.map(({ WeekNumber, CurrentWeekSummary }) => [WeekNumber, CurrentWeekSummary])).toEqual(
    expect.arrayContaining([
      [Number(number), '带看三组客户'],
      [other, '整理到期租户名单'],
    ]),
  );
});

test.each([
  ['clue', '/clues/clueDetail'],
  ['project', '/project/projectdetails'],
])(
  'people who are added to a %s belong to it, with their tags; a card asks whether its person is known',
  async (kind, path) => {
    const clerk = await staff('zouminghui');
    const { clues, contacts, rentalProjects } = app.backend.data;
    // Either way the record belongs to the clerk who is signed in. The rest of the test is the
    // same for both kinds, apart from the path.
    const { ID } =
      kind === 'clue'
        ? clues.find(({ Operator }) => Operator === '邹明辉')!
        : rentalProjects.find(({ ProjectManager }) => ProjectManager === '邹明辉')!;
    await clerk.open(`${path}/${ID}`);
    await clerk.top().getByRole('tab', { name: '联系人' }).click();
    const add = async (way: string) => {
      await clerk.button('添加').click();
      await clerk.button(way).click();
    };
    await add('新增联系人');
    await clerk.top().getByPlaceholder('请输入联系人姓名').fill('沈佳怡');
    await clerk.top().getByPlaceholder('请输入电话号码').fill('13905712468');
    await tap(clerk, '重要');
    await clerk.button('保存').click();
    await says(clerk, '保存成功');
    await tap(clerk, '沈佳怡');
    await isAt(clerk, '个人资料');
    await clerk.top().getByText('重要').waitFor();
    // Leaves the profile for the record below it, where the button for adding is.
    await clerk.back();

    await add('扫一扫');
    await expect.poll(() => field(clerk, '姓名').locator('input').inputValue()).toBe('沈佳怡');
    await tap(clerk, '普通');
    await clerk.button('保存').click();
    await says(clerk, '该手机号已有联系人');
    // The card bears the number of the person added by hand. The refusal must leave that one as
    // the only contact with it.
    expect(contacts.filter(({ Mobile }) => Mobile === '13905712468')).toHaveLength(1);
  },
);

test('a card becomes a project, whose contact person keeps its picture and tags', async () => {
  const clerk = await staff('zouminghui');
  await clerk.open('/project?ismyproject=true');
  await clerk.button('添加').click();
  await clerk.button('扫一扫').click();
  await expect.poll(() => field(clerk, '姓名').locator('input').inputValue()).toBe('沈佳怡');
  await tap(clerk, '重要');
  await clerk.button('下一步').click();
  await isAt(clerk, '创建项目');
  await takeFirst(clerk, '所属园区');
  await tap(clerk, '办公租赁');
  await clerk.top().getByPlaceholder('请输入空间需求(㎡)').fill('320');
  await takeFirst(clerk, '首访日期');
  await takeFirst(clerk, '成交概率');
  await clerk.button('保存').click();
  await says(clerk, '提交成功');
  // The person is saved along with the project and is therefore the newest contact. The ID ties it
  // to the project found by its name, and any FilePath will do, since it is enough that the
  // picture was kept.
  expect(app.backend.data.contacts.at(-1)).toMatchObject({
    FullName: '沈佳怡',
    BindTableID: projectOf(company).ID,
    TagNames: '重要',
    Attach: { FilePath: expect.any(String) },
  });
});
