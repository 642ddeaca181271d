/*
 * Fills in forms in the browser and checks which fields appear, what is refused and what reaches
 * the backend. Fields are found by their label and choices in the topmost drawer, while text goes
 * by placeholder into the last field that bears it. Several tests therefore depend on order: a row
 * has to be added before its values are typed.
 */
import { afterEach, beforeEach, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeEach(async () => {
  app = await openApp({ gallery: true });
});
afterEach(() => app.close());

/** The row of a field, by its label. */
const field = (label: string) =>
  app
    .top()
    .locator('.adm-list-item, .flowstate-readonly-item, .form-block')
    .filter({ has: app.page.getByText(new RegExp(`^${label}(\\s*\\*)?$`)) })
    .last();
const drawer = () => app.page.locator('.popup-body').last();
/**
 * A single choice closes the drawer by itself, while several have to be confirmed. In both cases
 * the drawer must be gone before the next field is touched.
 */
const choose = async (label: string, ...options: string[]) => {
  await field(label).click();
  for (const option of options) await drawer().getByText(option, { exact: true }).click();
  if (options.length > 1) await drawer().getByText('确定').click();
  await drawer().waitFor({ state: 'detached' });
};
/**
 * With several rows the same placeholder occurs more than once; the last one belongs to the newest
 * row.
 */
const type = (placeholder: string, text: string) => app.page.getByPlaceholder(placeholder).last().fill(text);
const submit = () => app.button('提交').click();
const photo = { name: 'IMG_1.png', mimeType: 'image/png', buffer: Buffer.from('a photo') };

test('a request is filled in, is told what it lacks, and goes out with its pictures', async () => {
  await app.open('/forms/fill');
  await choose('报修类别', '租户报修');
  await field('现场图片').locator('input[type=file]').setInputFiles(photo);
  await choose('租户名称', '云栖生物医药有限公司');
  await choose('涉及设施', '空调', '照明');
  // A tap is enough here: the contact is filled in without a choice from a drawer.
  await field('联系人').click();
  await expect.poll(() => field('联系人').textContent()).toContain('吴海峰');

  // What another category hides comes back with its picture; the tenant has to be chosen anew.
  await choose('报修类别', '公区报修');
  expect(await field('现场图片').isVisible()).toBe(false);
  await choose('报修类别', '租户报修');
  // The picture was added before the category changed, so it must have been kept while its field
  // was hidden.
  expect(await field('现场图片').locator('.photo').count()).toBe(1);

  await submit();
  await expect.poll(() => app.message()).toBe('租户名称不能为空');
  await choose('租户名称', '云栖生物医药有限公司');
  await type('请输入配件名称', 'LED灯管');
  await type('请输入数量', '3');
  await type('请输入单价', '19.9');
  await type('请描述故障现象', '灯管闪烁');
  await type('请输入回访意见', '已恢复');
  const opinion = app.page.getByRole('textbox', { name: '处理意见' });
  await opinion.click();
  await app.page.getByRole('button', { name: '加粗' }).click();
  await app.page.keyboard.type('同意');
  // A wrong number can be typed and is only refused on submitting, after which the right one is
  // put back.
  await type('请输入数量', '3-4');
  await submit();
  await expect.poll(() => app.message()).toBe('数量格式不正确');
  await type('请输入数量', '3');
  expect(await opinion.locator('b').textContent()).toContain('同意');
  // 3 pieces at 19.9 make 59.7, shown with two decimals and again in words below.
  expect(await field('费用总计').textContent()).toContain('59.70');
  expect(await field('总计大写').textContent()).toContain('伍拾玖元柒角整');
  await submit();
  await expect.poll(() => app.message()).toBe('提交成功');
  const files = app.backend.data.files.filter(({ BindTableID }) => BindTableID === 88);
  // Exactly one file: hiding the picture and showing it again neither lost it nor sent it twice.
  expect(files).toMatchObject([{ FileName: photo.name, BindTableName: 'TQFlowState', CustomType: 4 }]);
});

test('a list that comes in pages goes on as people scroll, and all of it can be chosen', async () => {
  await app.open('/forms/fill');
  await choose('报修类别', '租户报修');
  await field('租户名称').click();
  const last = drawer().getByText('创业园 137 室工作室');
  const rows = drawer().locator('.choice');
  await rows.first().waitFor();
  // Fewer rows than 40 at first prove that the list has not come all at once.
  expect(await rows.count()).toBeLessThan(40);
  // Bringing the last loaded row into view makes the next page load, and the loop goes on until
  // the wanted entry is visible. The check itself does not wait, so each round looks at the rows
  // as they are.
  while (!(await last.isVisible())) await rows.last().scrollIntoViewIfNeeded();
  await last.click();
  await drawer().waitFor({ state: 'detached' });
  expect(await field('租户名称').textContent()).toContain('创业园 137 室工作室');
});

test('the question of a route shows what it asks for, and nothing else of the form', async () => {
  await app.open('/forms/delay');
  await drawer().getByPlaceholder('请描述故障现象').waitFor();
  // Runs of white space become one blank, so that line breaks do not matter. The whole text is
  // then compared, and a single further field would show.
  const shown = (await drawer().innerText()).trim().replace(/\s+/g, ' ');
  expect(shown).toBe('您确认申请延时吗？ 上门时间 请选择上门时间 报修内容 * 取消 确定');
});

test('what is pasted into an opinion keeps its look and loses what could run', async () => {
  await app.open('/forms/fill');
  const errors: Error[] = [];
  // Listens before the first paste, as an error thrown in a handler of the page would not fail the
  // test by itself.
  app.page.on('pageerror', error => errors.push(error));
  const opinion = app.page.getByRole('textbox', { name: '处理意见' });
  await opinion.click();
  const paste = (text: string) =>
    opinion.evaluate((element, html) => {
      const clipboardData = new DataTransfer();
      clipboardData.setData('text/html', html);
      // An event made by a script pastes nothing on its own, so what appears in the field was put
      // there by the page's own handler.
      element.dispatchEvent(new ClipboardEvent('paste', { clipboardData, bubbles: true, cancelable: true }));
    }, text);
  // In HTML a frameset takes the place of the body, so this paste has no ordinary body to read
  // from. It must not raise an error.
  await paste('<frameset><frame src="javascript:alert(5)"></frameset>');
  await paste(
    '<p title="t">一<b onclick="alert(1)">二</b></p><script>alert(2)</script><a href="javascript:alert(3)">三</a>' +
      '<table width="9" id="x"><tbody><tr><td align="left" onmouseover="alert(4)">四</td></tr></tbody></table>',
  );
  await app.page.getByText('四').waitFor();
  const html = await opinion.innerHTML();
  expect(html).toContain('<b>二</b>');
  expect(html).toContain('<table width="9">');
  expect(html).toContain('<td align="left">');
  // Width and alignment stay, while handlers, script addresses, titles and IDs are gone. The word
  // alert stands in each piece that could run.
  expect(html).not.toMatch(/alert|script|title=|id=/);
  expect(errors).toEqual([]);
});

test('rows can be taken out again, and the totals follow', async () => {
  await app.open('/forms/fill');
  await type('请输入数量', '2');
  await type('请输入单价', '10');
  await app.button('添加').click();
  await app.page.getByText('序号 2').waitFor();
  await type('请输入数量', '1');
  await type('请输入单价', '5.5');
  // 2 times 10 and 1 time 5.5 make 25.50; without the first row, 5.50 is left.
  expect(await field('费用总计').textContent()).toContain('25.50');
  await app.page.getByText('删除', { exact: true }).first().dispatchEvent('click');
  await app.button('确认').click();
  // The first row is taken out, yet it is number 2 that disappears: the remaining row is numbered
  // anew.
  await app.page.getByText('序号 2').waitFor({ state: 'detached' });
  expect(await field('费用总计').textContent()).toContain('5.50');
});
