/*
 * Tries the forms, filters and pickers of the gallery pages against a backend that fails, delays
 * or loses answers on demand. One app serves all the tests here, so each starts by calming the
 * backend and leaving the page. The tests then act on the page and compare what it shows with what
 * the backend has received and stored. The helpers below read `app` when they are called, since it
 * is set only once the first hook has run.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());
beforeEach(async () => {
  app.backend.calm();
  // Routes live in the hash, and a change of hash alone doesn't load a document again. Coming from
  // a blank page, the app starts afresh.
  await app.page.goto('about:blank');
});

/**
 * Takes the first block that contains the title anywhere in its text, so a title has to be
 * distinctive.
 */
const field = (title: string) =>
  app.page.locator('.adm-list-item, .form-block').filter({ hasText: title }).first();
/**
 * The content is plain text under an image type, different for each name.
 */
const photo = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(`picture ${name}`) });

/** Takes the option on which a picker opens. */
async function choose(title: string): Promise<void> {
  await field(title).click();
  await app.page.locator('.adm-picker-view').waitFor();
  await app.page.locator('.adm-picker-header').getByText('确定').click();
  // A picker still closing would otherwise be found by the next call.
  await app.page.locator('.adm-picker-header').waitFor({ state: 'detached' });
}

test('a form keeps what was typed until the server has it, once, with its pictures', async () => {
  const { page, backend } = app;
  await app.open('/pages');
  await page.locator('.record').first().waitFor();
  backend.disturb('GetTagByTagClasses', { status: 500 });
  await app.button('新增物品').click();

  await app.button('确定').click();
  await page.getByRole('status').getByText('请填写物品名称').waitFor();
  // All six required fields fail at once: name, type, flammability, phone, instructions and
  // picture. Filling in the name makes it 5, and the rest bring it to 0.
  await expect.poll(() => page.locator('.failed').count()).toBe(6);
  await field('物品名称').getByRole('textbox').fill('防滑手套');
  expect(await field('物品名称').getByText('请填写').count()).toBe(0);
  await expect.poll(() => page.locator('.failed').count()).toBe(5);

  // The options failed to load with the page: the picker says so and gets them.
  await field('物品类型').click();
  await page.getByText('选项没有加载出来').waitFor();
  await app.button('重新加载').click();
  await page.getByText('消耗品').waitFor();
  await page.locator('.adm-picker-header').getByText('确定').click();
  await page.locator('.adm-picker-header').waitFor({ state: 'detached' });
  await choose('是否易燃');
  await field('联系电话').getByRole('textbox').fill('13800138021');
  await field('使用说明').getByRole('textbox').fill('第一行\n第二行');
  backend.disturb('UploadChunk', { delay: 2500 });
  await field('物品图片')
    .locator('input[type=file]')
    .setInputFiles([photo('a.png')]);
  // The picture counts as given although its upload is held back for 2.5 seconds.
  await expect.poll(() => page.locator('.failed').count()).toBe(0);

  backend.disturb('POST Gallery/Goods', { status: 400, body: { errmsg: '物品名称已存在' } });
  await app.button('确定').click();
  await page.getByRole('dialog').getByText('确定').click();
  await page.getByText('物品名称已存在').waitFor();
  // The refusal must leave the form filled in, line break included.
  expect(await field('使用说明').getByRole('textbox').inputValue()).toBe('第一行\n第二行');

  await page.getByText('物品名称已存在').waitFor({ state: 'detached' });
  // Both the button and the confirmation are tapped twice, to show that only one request follows.
  await app.button('确定').dblclick();
  await page.getByRole('dialog').getByText('确定').dblclick();
  await page.getByText('新增成功').waitFor();
  await page.getByText('使用说明').waitFor({ state: 'detached' });
  await expect.poll(() => page.locator('.record strong').first().textContent()).toBe('防滑手套');
  // The refused one and the one that succeeded; a double tap that got through would make it 3.
  expect(backend.received('POST Gallery/Goods')).toHaveLength(2);
  // The picture was still on its way when the page closed.
  const { GoodsID } = backend.data.goods[0];
  // Polled, as the file is tied to the new record only after its upload, when the form is long
  // closed.
  await expect
    .poll(() => backend.data.files.find(({ FileName }) => FileName === 'a.png')?.BindTableID)
    .toBe(GoodsID);
});

test('filters count from the confirmation on, and never mix with the rows before', async () => {
  const { page, backend } = app;
  backend.disturb('GetTagByTagClasses', { status: 500 });
  await app.open('/pages');
  const names = page.locator('.record strong');
  await names.first().waitFor();
  const tag = (name: string) => page.getByRole('dialog').getByRole('button', { name, exact: true });
  const asked = () => backend.received('GET Gallery/Goods/GetPaged');
  // The page has already loaded its list, so requests are counted from here.
  const before = asked().length;
  await app.button('筛选').click();
  await tag('重新加载').click();
  await tag('保洁用品').click();
  await tag('工具').click();
  await tag('无库存').click();
  // Takes back all three choices at once; only the one made after it may show up in the query.
  await tag('重置').click();
  await tag('保洁用品').click();
  // Six taps in the drawer and not one request for the list.
  expect(asked()).toHaveLength(before);
  await tag('确定').click();
  await expect.poll(asked).toHaveLength(before + 1);
  // Compares the whole query, so a leftover of the choices that were reset would fail here.
  expect(Object.fromEntries(asked().at(-1)!.query)).toEqual({
    PageIndex: '1',
    PageSize: '15',
    GoodsCategoryValue: '保洁用品',
  });
  await expect.poll(() => names.count()).toBeGreaterThan(0);
  const cleaning = await names.allTextContents();

  // A second tap takes a filter back. Beside the drawer it closes without a load.
  await app.button('筛选').click();
  await tag('保洁用品').click();
  await page.locator('.popup-mask').click({ position: { x: 10, y: 300 } });
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  // Taking the filter back wasn't confirmed, so the rows stay those of the filter.
  expect(await names.allTextContents()).toEqual(cleaning);

  await page.getByPlaceholder('请输入物品名称').fill('手套');
  await expect.poll(() => names.allTextContents()).not.toEqual(cleaning);
  // While the list loads it may be empty, and the loop below would then pass without checking a
  // single name.
  await expect.poll(() => names.count()).toBeGreaterThan(0);
  for (const name of await names.allTextContents()) expect(name).toContain('手套');
  // The filter that was taken back in the drawer is gone from the next query, though closing the
  // drawer had left the rows alone.
  expect(asked().at(-1)!.query.has('GoodsCategoryValue')).toBe(false);
});

test('a form whose answer got lost is not sent again without asking', async () => {
  const { page, backend } = app;
  await app.open('/pages/add');
  await field('物品名称').getByRole('textbox').fill('警示带');
  await choose('物品类型');
  await choose('是否易燃');
  await field('联系电话').getByRole('textbox').fill('13800138021');
  await field('使用说明').getByRole('textbox').fill('红白相间');
  await field('物品图片')
    .locator('input[type=file]')
    .setInputFiles([photo('tape.png')]);
  // Waits for the upload to end, so that only the answer to the form itself is at stake.
  await expect.poll(() => page.locator('.photo-state').count()).toBe(0);
  const arrived = () => backend.data.goods.filter(({ GoodsName }) => GoodsName === '警示带').length;
  const dialog = (text: string) => page.getByRole('dialog').filter({ hasText: text });

  backend.disturb('POST Gallery/Goods', { lose: true });
  await app.button('确定').click();
  await dialog('确认新增物品吗？').getByText('确定').click();
  await dialog('提交可能已经成功，但照片和附件还没有保存').getByText('知道了').click();
  // The record was stored although its answer never came, so sending it again unasked would make
  // two.
  expect(arrived()).toBe(1);
  await app.button('确定').click();
  // The next tap has to ask first, and declining it sends nothing.
  await dialog('确定再提交一次吗？').getByText('取消').click();
  expect(arrived()).toBe(1);
  expect(await field('使用说明').getByRole('textbox').inputValue()).toBe('红白相间');
});

test('a record is chosen from a long list by searching', async () => {
  const { page, backend } = app;
  await app.open('/pages/add');
  // Set with the form already open, as the tenants are asked for only when the picker opens.
  backend.disturb('GetTenants', { status: 500 });
  await field('使用单位').click();
  await app.button('重新加载').click();
  await page.getByPlaceholder('请搜索').fill('律师');
  await page.locator('.choice').filter({ hasText: '律师事务所' }).click();
  await page.getByRole('dialog').getByText('确认').click();
  await expect.poll(() => field('使用单位').textContent()).toContain('律师事务所');

  // Nothing chosen in a further opening leaves the form as it is.
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await field('使用单位').click();
  // Waits for a fourth choice, so the confirmation comes when the list is loaded and not while it
  // is empty.
  await page.locator('.choice').nth(3).waitFor();
  await page.getByRole('dialog').getByText('确认').click();
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  expect(await field('使用单位').textContent()).toContain('律师事务所');
});

test('a form inside another page has its buttons in reach', async () => {
  await app.open('/pages/tabs');
  await app.top().getByText('物品信息').waitFor();
  const bottom = () =>
    app
      .top()
      .locator('.foot')
      .evaluate(foot => foot.getBoundingClientRect().bottom);
  // The edge is measured from the top of the viewport, so a foot pushed down by a long form would
  // give a larger number. It is polled until the layout has settled.
  await expect.poll(bottom).toBe(844);
});
