/*
 * Walks through the file pages in a browser and compares what they show with the requests that the
 * test backend has received. Each test gets a new app, and the helpers look up the shared variable
 * at the moment they are called, so a test may put another app in its place. Signing in comes
 * before a route is opened; from then on, steps go by visible text and poll until title, rows or
 * requests have settled.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, addSettings, openApp, signIn } from './app';
import { installShell } from './shell';

let app: App;
beforeEach(async () => {
  app = await openApp();
});
afterEach(() => app.close());

const tap = (text: string) => app.top().getByText(text).first().tap();
const isAt = (text: string) =>
  expect.poll(() => app.top().locator('.adm-nav-bar-title').innerText()).toBe(text);
/**
 * Only the first line of a row's text is kept, so whatever stands below the name does not enter
 * the comparisons.
 */
const names = async () =>
  (await app.top().locator('.row .adm-list-item-content-main').allInnerTexts()).map(
    text => text.split('\n')[0],
  );
const scroll = () => app.top().locator('.body').first();
const asked = () => app.backend.received('FileManage');

async function enter(route = '/home/file'): Promise<void> {
  await app.open('/login');
  await signIn(app.page);
  await app.open(route);
}

test('folders open whatever their names hold, and the way back leads to the same place', async () => {
  await enter();
  await tap('设备说明书与竣工图纸');
  await isAt('设备说明书与竣工图纸');
  // The list grows as its end is reached: 15 rows, then 30, then 40. The count is awaited before
  // each scroll, since scrolling earlier would aim at the end of a shorter list.
  for (const rows of [15, 30, 40]) {
    await expect.poll(async () => (await names()).length).toBe(rows);
    await scroll().evaluate(body => body.scrollTo(0, body.scrollHeight));
  }
  await scroll().evaluate(body => body.scrollTo(0, 1400));
  // Read back instead of taken to be 1400, because a browser limits the position to what the
  // content allows.
  const shown = await scroll().evaluate(body => body.scrollTop);
  const requests = asked().length;
  // By a tap it would first come into view.
  await app
    .top()
    .locator('.row')
    .first()
    .evaluate(row => (row as HTMLElement).click());
  // Slash, percent sign, space and hash all have a meaning in an address, so this name arrives
  // whole only if it is encoded on the way.
  await isAt('A座/B座 100%施工图 #3');
  await expect.poll(names).toEqual(['给排水系统图']);
  await app.page.goBack();
  await isAt('设备说明书与竣工图纸');
  // Counted from before the inner folder was opened, so these two cover the way in and the way
  // back together. All 40 rows have to be there again nevertheless.
  await expect.poll(() => asked().length).toBe(requests + 2);
  await expect.poll(async () => (await names()).length).toBe(40);
  expect(await scroll().evaluate(body => body.scrollTop)).toBe(shown);
});

test('files open as the phone can, and what can not be opened says so', async () => {
  const answers = { preview: { succeed: true }, download: { refuse: { errmsg: '存储空间不足' } } };
  const shell = await installShell(app.page, { kind: 'ios', answers });
  await enter();
  const says = async (name: string, text: string) => {
    await tap(name);
    await expect.poll(app.message).toBe(text);
    // The message has to be gone before the next tap. Two of the files give the same text, and the
    // second check would otherwise be met by the first message.
    await app.page.getByRole('status').waitFor({ state: 'detached' });
  };
  await says('招商合同档案', '无查看权限');
  await says('值班电话', '无附件文件');
  await says('园区平面图', '存储空间不足');
  // One download in all: the two entries turned down before it never got as far as the shell.
  expect(shell.sent('download')).toEqual([expect.stringMatching(/^api\/File\/Store\/Get\/\d+\.pdf$/)]);
  await tap('2026年度消防设施检测报告');
  await says('整改通知书.docx', '存储空间不足');
  // A second tap on the same row folds its attachments away again.
  await tap('2026年度消防设施检测报告');
  expect(await app.top().getByText('整改通知书.docx').count()).toBe(0);
  await tap('应急预案');
  await isAt('应急预案');
  await says('消防演练录像', '暂不支持视频预览');
});

test('a search looks everywhere, the newest one counts, and the filter shows one kind', async () => {
  await enter();
  await tap('规章制度');
  await expect.poll(names).toEqual(['员工手册', '考勤与排班管理办法']);
  app.backend.disturb('FileManage', { delay: 800 });
  const search = app.top().getByPlaceholder('搜索文件名、文件夹名');
  await search.fill('手册');
  await search.fill('平面');
  // The second of these was tapped in the start list by another test, so the search reaches beyond
  // the open folder.
  await expect.poll(names).toEqual(['空调机房平面布置图', '园区平面图']);
  // Long enough for a delayed answer to arrive; the rows of the newest search must still stand
  // afterwards.
  await app.page.waitForTimeout(800);
  expect(await names()).toEqual(['空调机房平面布置图', '园区平面图']);

  await app.page.goBack();
  await isAt('文件');
  for (const [kind, first, last] of [
    ['文件夹', '规章制度', '招商合同档案'],
    ['文件', '2026年度消防设施检测报告', '值班电话'],
  ]) {
    await app.button('筛选').tap();
    await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
    await app.page.locator('.popup').getByText(kind, { exact: true }).tap();
    await app.button('确定').tap();
    // The last row tells when the filtered list has arrived, as it differs between the two kinds.
    // The first one can then be read without waiting.
    await expect.poll(async () => (await names()).at(-1)).toBe(last);
    expect((await names())[0]).toBe(first);
  }
});

test('a document shows as the server draws it, a picture as it is, and anything else can be downloaded', async () => {
  const shell = await installShell(app.page, { kind: 'android', answers: { download: { succeed: true } } });
  const file = app.backend.data.files.find(({ FileName }) => FileName === '园区平面图.pdf')!;
  // The file's address travels as one segment with stars for slashes: for ID 7 and PDF,
  // ~*File*Store*Get*7.PDF is later asked for as api/File/Store/Get/7.PDF. The title holds a slash
  // and a percent sign to try the encoding.
  const preview = (ext: string) =>
    `/home/file/fileSubList/2/${encodeURIComponent('规章制度')}/preview/${encodeURIComponent(`~*File*Store*Get*${file.ID}.${ext}`)}/${encodeURIComponent(`平面图/1 100%.${ext}`)}/${file.ID}`;
  const frame = () => app.top().locator('iframe').getAttribute('src');

  // Set before the page opens, because the page asks for the preview on its own. It spoils one
  // answer only, so loading again succeeds.
  app.backend.disturb('GET File/Convert/Preview', { status: 500, body: { errmsg: '转换失败' } });
  await enter(preview('PDF'));
  await isAt('平面图/1 100%.PDF');
  await app.top().getByText('预览没有加载出来').waitFor();
  await app.button('下载').tap();
  const address = `api/File/Store/Get/${file.ID}.PDF`;
  await expect.poll(() => shell.sent('download')).toEqual([address]);
  await app.button('重新加载').tap();
  await expect.poll(frame).toBe(`/api/File/Convert/Page/${file.ID}`);

  await app.open(preview('jpeg'));
  await expect.poll(frame).toBe(`api/File/Store/Get/${file.ID}.jpeg`);
  await app.open(preview('dwg'));
  await app.top().getByText('文件格式不支持预览').waitFor();
  // Both belong to the PDF, the failed try and the repeated one. The picture is framed directly
  // and the drawing is turned down without asking.
  expect(app.backend.received('File/Convert/Preview')).toHaveLength(2);

  // An empty answer is no failure: the page says that the format has no preview and does not offer
  // another try as the reason.
  app.backend.disturb('GET File/Convert/Preview', { status: 204 });
  await app.open(preview('docx'));
  await isAt('平面图/1 100%.docx');
  await app.top().getByText('文件格式不支持预览').waitFor();
});

test('under the bar of another app the filter floats over the list, and documents open as pages', async () => {
  // The app from the common setup is closed first, since the shared variable is about to point to
  // another one, and only that one is closed at the end.
  await app.close();
  app = await openApp({ gallery: true });
  await addSettings(app.page, { showheader: false });
  await app.open('/files');
  await tap('规章制度');
  // Without a header there is no bar to read, so the name is looked for in the document's title.
  await expect.poll(() => app.page.title()).toBe('规章制度');
  await app.button('展开').tap();
  await app.button('筛选').tap();
  await app.page.locator('.popup').getByText('文件夹').tap();
  await app.button('确定').tap();
  await app.top().getByText('暂无数据').waitFor();
  await app.page.goBack();
  await tap('园区平面图');
  await app.top().frameLocator('iframe').getByText('园区平面图.pdf').waitFor();
  await expect.poll(() => app.page.title()).toBe('园区平面图.pdf');
  await app.page.goBack();
  await expect.poll(() => app.page.title()).toBe('文件');
});
