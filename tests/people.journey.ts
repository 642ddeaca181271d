/*
 * Drives the people and department pickers and the contacts pages in a real browser, against a
 * backend whose answers can be delayed or made to fail. One app serves the whole file, so the
 * tests share its page, its storage and the backend's data; before each test the disturbances are
 * called off and the page is loaded afresh. Most tests open a field by its title, tap entries in
 * the popup, close it by a button and read what the field then shows.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type App, addSettings, openApp } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

const users = 'GET OA/UserAuth/GetAll';
/**
 * The text may match in part, but an action needs exactly one match, so a title must fit a single
 * row. Popups are left out by the container.
 */
const row = (title: string) => app.page.locator('.container-page .adm-list-item', { hasText: title });
const valueOf = (title: string) => row(title).locator('.util-value').innerText();
const person = (name: string) => app.page.locator('.popup .choice', { hasText: name });
const people = () => app.page.locator('.popup .choice .two-lines').allInnerTexts();
const ticked = () => app.page.locator('.popup .choice:has(:checked) .two-lines').allInnerTexts();
const search = (text: string) => app.page.getByPlaceholder('搜索').fill(text);

async function open(title: string): Promise<void> {
  await row(title).tap();
  await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
}

/**
 * Waits until the popup is gone, so that the value read next is the settled one and the next
 * opening finds no second popup.
 */
async function close(button: string): Promise<void> {
  await app.button(button).tap();
  await app.page.locator('.popup-full').waitFor({ state: 'detached' });
}

beforeEach(async () => {
  app.backend.calm();
  // Routes lie behind the "#", and going to an address that differs only there loads nothing. The
  // blank page in between forces a full load.
  await app.page.goto('about:blank');
  await app.open('/people/page');
  // The page signs in by itself.
  await app.page.waitForFunction(() =>
    Object.keys({ ...localStorage, ...sessionStorage }).some(key => key.startsWith('Token_')),
  );
});

test('a field for one person takes one, shows who was picked, and can be emptied', async () => {
  await open('处理人');
  await person('周敏').tap();
  await person('马东升').tap();
  expect(await ticked()).toEqual(['马东升']);
  await close('确定');
  expect(await valueOf('处理人')).toBe('马东升');

  // The second opening must do with the people it already has: the number of requests stays at
  // what it was.
  const asked = app.backend.received(users).length;
  await open('处理人');
  expect(await ticked()).toEqual(['马东升']);
  expect(app.backend.received(users)).toHaveLength(asked);
  await person('周敏').tap();
  await close('取消');
  expect(await valueOf('处理人')).toBe('马东升');

  await open('处理人');
  // A tap on somebody who is ticked takes the tick away, and confirming an empty choice brings the
  // placeholder back.
  await person('马东升').tap();
  await close('确定');
  expect(await valueOf('处理人')).toBe('请选择处理人');
});

test('somebody without a full name is picked under the login name', async () => {
  app.backend.disturb(users, { status: 200, body: [{ ID: 7, UserName: 'waibao01', RealName: null }] });
  await open('处理人');
  await person('waibao01').tap();
  await close('确定');
  expect(await valueOf('处理人')).toBe('waibao01');
});

test('several people come from several departments, and leave by a tap on their picture', async () => {
  await open('抄送');
  await person('周敏').tap();
  await app.page.getByText('筛选：').tap();
  await app.page.getByText('行政部').tap();
  await expect.poll(people).toEqual(['林晓彤', '唐婉']);
  await person('唐婉').tap();
  await person('林晓彤').tap();
  // The same department is tapped again to lift the filter. 吴海峰 was not among its two people, so
  // his row shows that everybody is back.
  await app.page.getByText('筛选：').tap();
  await app.page.locator('.people-depts').getByText('行政部').tap();
  await person('吴海峰').waitFor();
  // 周敏 was picked before the filter was set and still counts: one from then and two from 行政部 make
  // 3.
  await app.button('已选 3 人').tap();
  await app.button('移除 周敏').tap();
  await close('确定');
  expect(await valueOf('抄送')).toBe('唐婉、林晓彤');

  // Another field begins anew, with everybody.
  await open('传阅人');
  await person('吴海峰').waitFor();
  expect(await ticked()).toEqual([]);
  // The value doesn't have to follow the taps: 沈嘉宁 is tapped first, yet 陈志远 is named first.
  for (const name of ['沈嘉宁', '陈志远']) await person(name).tap();
  await close('确定');
  expect(await valueOf('传阅人')).toBe('陈志远、沈嘉宁');
});

test('whoever works in two departments is picked once', async () => {
  // The index becomes the ID, so 甲 has 1 and 乙 has 2. The answer holds three entries for two
  // people, and picking everybody must name 甲 once.
  const [first, second] = ['甲', '乙'].map((RealName, ID) => ({ ID: ID + 1, UserName: '', RealName }));
  app.backend.disturb(users, { status: 200, body: [first, second, first] });
  await open('抄送');
  await person('甲').first().waitFor();
  await app.page.getByText('全选').tap();
  await close('确定');
  expect(await valueOf('抄送')).toBe('甲、乙');
});

test('only the newest search counts, and the next opening lists everybody', async () => {
  await open('抄送');
  await person('吴海峰').waitFor();
  // Holds back the answer for 周. Until it comes the old rows stay, marked as outdated, which
  // proves that the search is under way when the next one begins.
  app.backend.disturb(users, { delay: 800 });
  await search('周');
  await app.page.locator('.list-outdated').getByText('吴海峰').waitFor();
  await search('马 东');
  await expect.poll(people).toEqual(['马东升']);
  // By now the answer for 周 has had time to arrive, and it must not replace the newer result.
  await app.page.waitForTimeout(800);
  expect(await people()).toEqual(['马东升']);
  // One that is still under way is forgotten with the picker.
  app.backend.disturb(users, { delay: 1500 });
  await search('周');
  await close('取消');
  await open('抄送');
  await person('吴海峰').waitFor();
  expect(await app.page.getByPlaceholder('搜索').inputValue()).toBe('');
  await app.page.waitForTimeout(1500);
  expect(await people()).toContain('吴海峰');
});

test('people and departments that did not load can be had again', async () => {
  // Whoever tries again for the people does so for the departments, too.
  app.backend.disturb(users, { status: 500 });
  // Opening the picker uses up the first failure and trying again for the people the second, so
  // the button in the filter is the one that succeeds.
  app.backend.disturb('GET OA/Dept/GetDeptTree', { status: 500, times: 2 });
  await open('处理人');
  await app.button('重新加载').tap();
  await person('吴海峰').waitFor();
  await app.page.getByText('筛选：').tap();
  await app.button('重新加载').tap();
  await app.page.getByText('财务部').tap();
  await expect.poll(people).toEqual(['曾雅琴']);
  await close('取消');

  // Goes on failing until calm() ends it, so the button is sure to be seen first.
  app.backend.disturb('GET OA/Dept/GetDeptTree', { drop: true, times: 5 });
  await open('报修部门');
  await app.button('重新加载').waitFor();
  app.backend.calm();
  await app.button('重新加载').tap();
  for (const name of ['保洁部', '工程部']) await app.page.locator('.popup').getByText(name).tap();
  await close('确定');
  expect(await valueOf('报修部门')).toBe('工程部');
});

test('colleagues are found from A to Z, and a hidden number is given away by nothing', async () => {
  await addSettings(app.page, { privateContactNames: ['沈嘉宁'] });
  await app.open('/contacts/list');
  await app.page.reload();
  // Names and letter headings in one list, so that the comparison covers their order among each
  // other, too.
  const rows = app.top().locator('.row strong, .adm-list-header');
  await expect
    .poll(async () => (await rows.allInnerTexts()).slice(0, 6))
    .toEqual(['#', '13800138218', 'C', '陈志远', '程思远', 'D']);
  await app.page.getByPlaceholder('搜索姓名关键字').fill('沈 嘉');
  await expect.poll(() => rows.allInnerTexts()).toEqual(['S', '沈嘉宁']);
  await app.top().getByText('沈嘉宁').tap();
  await app.top().getByText('138****8022').tap();
  expect(await app.top().getByRole('button', { name: '打电话' }).count()).toBe(0);

  await app.open('/contacts/list/contactDetail/1001');
  await app.button('写信息').tap();
  await app.page.getByText('您确定要发送信息给：13800138001？').waitFor();
  await app.button('取消').tap();

  app.backend.data.people.find(({ ID }) => ID === 1002)!.Mobile = '';
  await app.open('/contacts/list/contactDetail/1002');
  await app.top().getByText('吴海峰').waitFor();
  await app.button('打电话').tap();
  await expect.poll(app.message).toContain('号码未录入系统，请联系管理员');

  // 丁建国 shows that the list has loaded. Before that, a count of 0 would prove nothing.
  await app.open('/contacts/member/11/工程部');
  await app.top().getByText('丁建国').waitFor();
  expect(await app.top().getByText('沈嘉宁').count()).toBe(0);
});

test('colleagues are picked department by department, and by a search below one', async () => {
  await app.open('/contacts');
  await app.page.reload();
  await open('收件人');
  const enter = (name: string) => app.page.locator('.popup').getByText(name, { exact: true }).tap();
  await enter('行政部');
  await person('唐婉').tap();
  const back = app.page.locator('.popup').getByRole('button', { name: '返回' });
  await back.tap();
  await enter('物业管理处');
  await search('电工');
  await expect.poll(people).toEqual(['丁建国', '孙建业']);
  await person('丁建国').tap();
  await search('');
  // Three steps back follow: from 工程部 to 物业管理处, from there to the top with 财务部, and from the top
  // out of the popup. Leaving this way keeps what was picked.
  await enter('工程部');
  await back.tap();
  await back.tap();
  await app.page.locator('.popup').getByText('财务部').waitFor();
  await back.tap();
  await app.page.locator('.popup').waitFor({ state: 'detached' });
  expect(await valueOf('收件人')).toBe('唐婉、丁建国');
});
