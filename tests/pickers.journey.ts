/*
 * Checks in a browser how wheels, dialogs, drawers and full-page popups behave above a page: what
 * a tap, a swipe or the phone's "back" does to them, and which value the field shows afterwards.
 * The app is shared by the tests, and the page is left and entered again before each of them. A
 * test usually taps a row, acts inside the popup, waits until it is detached and then reads the
 * row.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type App, iPhone, openApp } from './app';
import { moveFingers } from './fingers';

let app: App;
beforeAll(async () => {
  // On the iPhone a swipe from the left edge closes pages.
  app = await openApp({ gallery: true, userAgent: iPhone });
});
afterAll(() => app.close());

const row = (label: string) => app.page.locator('.container-page .adm-list-item', { hasText: label });
const valueOf = (label: string) => row(label).locator('.adm-list-item-content-main').innerText();
const popup = () => app.page.locator('.popup');
/**
 * The attribute is there on unselected entries as well. The match is exact, since "1月" is also
 * part of "11月".
 */
const choose = (text: string) => popup().locator('[data-selected]').getByText(text, { exact: true }).tap();
const selected = () => popup().locator('[data-selected=true]').allInnerTexts();
const closed = () => popup().waitFor({ state: 'detached' });

/**
 * Only for buttons that close the popup; with one that refuses, the wait would run into its
 * timeout.
 */
async function press(text: string): Promise<void> {
  await popup().getByText(text, { exact: true }).tap();
  await closed();
}

// Going by way of the parent route takes away the page with whatever a test left open on it. The
// shadow must be gone before the first tap.
beforeEach(async () => {
  await app.open('/pickers');
  await app.open('/pickers/page');
  await app.page.locator('.shadow').waitFor({ state: 'detached' });
});

test('a tap beside a picker changes nothing, while "清空" clears and "确定" takes what is shown', async () => {
  await row('报修类别').tap();
  await expect.poll(selected).toEqual(['公共区域报修']);
  await choose('工程整改');
  await app.page.touchscreen.tap(195, 60);
  await closed();
  expect(await valueOf('报修类别')).toBe('公共区域报修');

  await row('报修类别').tap();
  await press('清空');
  expect(await valueOf('报修类别')).toBe('请选择报修类别');

  await row('报修类别').tap();
  await choose('设备维修');
  await expect.poll(selected).toEqual(['设备维修']);
  await press('确定');
  expect(await valueOf('报修类别')).toBe('设备维修');
});

test('nothing of the page reaches through a picker, not even in browsers that know no "inert"', async () => {
  await row('报修类别').tap();
  const button = popup().getByText('确定', { exact: true });
  await button.waitFor();
  await popup().locator('.popup-shield').waitFor({ state: 'detached' });
  // Without "inert", only the stacking order keeps the page below. A layer that fills the screen
  // is raised inside the page, and the browser is asked what lies at the middle of the button. If
  // the layer came out on top, its empty text would be returned instead of "确定".
  const hit = await button.evaluate(wanted => {
    for (const element of document.querySelectorAll('[inert]')) element.removeAttribute('inert');
    const raised = Object.assign(document.createElement('i'), {
      style: 'position: fixed; z-index: 1; inset: 0',
    });
    document.querySelector('.popup')!.parentElement!.querySelector('.container-page')!.append(raised);
    const { x, y, width, height } = wanted.getBoundingClientRect();
    const found = document.elementFromPoint(x + width / 2, y + height / 2);
    raised.remove();
    return found?.textContent;
  });
  expect(hit).toBe('确定');
  await press('确定');
});

test('a double tap opens a popup, and neither closes it nor reaches into it', async () => {
  for (const [label, inside] of [
    ['报修类别', '确定'],
    ['整页', '完成'],
  ]) {
    const { x, y } = (await row(label).boundingBox())!;
    // Taps by position, because a tap on the row itself would wait until nothing covers it, and
    // the second one is meant to hit whatever is there by then.
    for (const _ of [1, 2]) await app.page.touchscreen.tap(x + 40, y + 20);
    await app.page.waitForTimeout(400);
    expect(await popup().count()).toBe(1);
    await press(inside);
  }
});

test('an old date that is confirmed untouched stays as it was, to the second', async () => {
  await row('首访日期').tap();
  // The wheels know no time of day, so 08:15:20 survives only if an untouched date is handed back
  // as it was.
  await expect.poll(selected).toEqual(['1996年', '1月', '31日']);
  await press('确定');
  expect(await valueOf('首访日期')).toBe('1996-01-31 08:15:20');
});

test('the last day of a month becomes the last one of a shorter month', async () => {
  await row('首访日期').tap();
  await choose('2月');
  // 1996 is a leap year, so the 31st becomes the 29th. With the date changed, the time falls to
  // midnight.
  await expect.poll(selected).toEqual(['1996年', '2月', '29日']);
  await press('确定');
  expect(await valueOf('首访日期')).toBe('1996-02-29 00:00:00');
});

test('a drag in a popup leaves the page in its place, and the popup leaves with the page', async () => {
  await row('筛选').tap();
  await popup().getByText('完成').waitFor();
  // Starts 10 pixels from the left edge, where a swipe would otherwise close the page.
  await moveFingers(app.page, { from: [10, 500], to: [300, 500] });
  await app.page.waitForTimeout(400);
  expect(await app.page.locator('.container-page').evaluate(page => getComputedStyle(page).transform)).toBe(
    'none',
  );
  expect(await popup().count()).toBe(1);

  await app.open('/pickers');
  await closed();
});

test('the phone\'s "back" closes what lies over a page before it leaves the page', async () => {
  const { page } = app;
  await app.open('/');
  await page.reload();
  await page.getByText('选择与对话框').tap();
  await page.locator('.shadow').waitFor({ state: 'detached' });
  // Each turn must use up exactly the history entry its popup added. Were one left over, the last
  // step back would not leave the page.
  for (const label of ['报修类别', '筛选', '确认', '车牌号']) {
    await row(label).tap();
    await popup().waitFor();
    await page.goBack();
    await closed();
    expect(new URL(page.url()).hash).toBe('#/pickers/page');
  }
  await page.goBack();
  await expect.poll(() => page.locator('.container-page').count()).toBe(0);
});

test('a swipe to the right closes a drawer', async () => {
  await row('筛选').tap();
  await popup().getByText('完成').waitFor();
  await app.page.waitForTimeout(300);
  // Starts well inside the drawer, away from the edge where pages are swiped.
  await moveFingers(app.page, { from: [150, 500], to: [350, 510] });
  await closed();
});

test('a dialog keeps the text that is refused, and leaves with its page', async () => {
  await row('车牌号').tap();
  await press('取消');
  await row('车牌号').tap();
  // Not by press(), since the empty text is refused and the dialog stays.
  await popup().getByText('确定').tap();
  await app.page.getByText('请输入车牌号', { exact: true }).waitFor();
  expect(await popup().count()).toBe(1);
  await app.open('/pickers');
  await closed();
});
