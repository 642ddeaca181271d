/*
 * Measures in the browser what small screens and large letters do to the layout: sizes, gaps, and
 * texts that don't fit. Three tests share one signed-in app 320 pixels wide; the last opens a
 * phone of its own and closes it itself. They open a route, wait for an element and compare its
 * box or computed style with a limit, or collect the texts that are cut and expect none.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp, signIn } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp({ viewport: { width: 320, height: 640 } });
  await app.open('/login');
  await signIn(app.page);
});
afterAll(() => app.close());

test("a page's own styles count more than the theme, whichever page came first", async () => {
  await app.open('/my');
  const bar = app.top().locator('.person-bar');
  await expect.poll(() => bar.evaluate(element => element.clientHeight)).toBe(80);
});

test('what numbers an order is no headline; a search box keeps its distance from the tabs, its picture its size', async () => {
  const { page } = app;
  await app.open('/workorderCenter/workorderAll');
  const number = app.top().locator('.record .lines > p').first();
  await number.waitFor();
  // Playwright sends the text of this function to the page, so it may use nothing but its argument
  // and what the browser has.
  const sizeOf = (element: Element) => getComputedStyle(element).fontSize;
  expect(await number.evaluate(sizeOf)).toBe('14px');

  await app.open('/home/itemRequisition');
  await page.getByText('点击选择物品').click();
  const box = page.locator('.adm-search-bar-input-box').last();
  await box.waitFor();
  expect(await box.locator('.adm-search-bar-input-box-icon').evaluate(sizeOf)).toBe('20px');
  const tabs = page.locator('.batches').last();
  // Goes from top edge to top edge, so the height of the tabs has to come off: tabs at 50 that are
  // 40 high and a box at 100 leave 50 - 40 = 10, enough for the 8 asked for.
  const distance = async () => (await box.boundingBox())!.y - (await tabs.boundingBox())!.y;
  const { height } = (await tabs.boundingBox())!;
  expect((await distance()) - height).toBeGreaterThanOrEqual(8);
});

test('a small phone with large type shows marks, numbers and times whole, and every button', async () => {
  const { page } = app;
  const content = 'html:root { --text-s: 18.2px; --text-m: 20.8px; --text-l: 23.4px }';
  await page.addStyleTag({ content });
  for (const route of ['/home/processCenter/processDispatch', '/home/processCenter/processWait']) {
    await app.open(route);
    await app.top().locator('.record').first().waitFor();
    // Collects texts wider than their place, with one pixel allowed for rounding: 101 in 100
    // passes, 102 doesn't. A b taller than 20 pixels counts too, as it is taken to have broken
    // into a second line.
    const cut = await app
      .top()
      .locator('.record :is(p, b)')
      .evaluateAll(parts =>
        parts
          .filter(
            part => part.scrollWidth > part.clientWidth + 1 || (part.matches('b') && part.clientHeight > 20),
          )
          .map(part => part.textContent),
      );
    expect(cut).toEqual([]);
    const last = app.top().locator('.adm-nav-bar-right button');
    const { x, width } = (await last.boundingBox())!;
    expect(x + width).toBeLessThanOrEqual(320);
  }

  await app.open('/home/equipment');
  const filter = app.top().getByText('所属项目');
  await filter.click();
  const options = page.getByRole('dialog', { name: '所属项目' });
  // A trial click goes through the checks for a click, among them that nothing covers the button,
  // but doesn't press it.
  await options.getByRole('button').first().click({ trial: true });
  const { y, height } = (await filter.boundingBox())!;
  expect((await options.boundingBox())!.y).toBeGreaterThanOrEqual(y + height);
});

test('a phone that doubles all letters leaves the records of a contract in reach, and numbers whole', async () => {
  const phone = await openApp({ gallery: true, viewport: { width: 360, height: 640 } });
  const { page } = phone;
  const open = async (route: string) => {
    await phone.open(route);
    await page.addStyleTag({ content: 'html { text-size-adjust: 200% }' });
  };
  await open('/contracts/list/contractdetails/620001');
  await phone.top().locator('.body .phone').click({ trial: true });

  const numbers: [route: string, selector: string, button?: string][] = [
    ['/service/project/projectdetails/630031/houses/projectdetail/0/1', '.room:not(.wide)'],
    ['/flowstate/create/weixiu?as=chenzhiyuan', '.adm-picker-view-column-item-label', '报修时间'],
  ];
  for (const [route, selector, button] of numbers) {
    await open(route);
    if (button) await phone.top().getByText(button).click();
    await page.locator(selector).first().waitFor();
    const cut = await page.locator(selector).evaluateAll(places =>
      places
        .filter(({ firstChild: text, clientWidth }) => {
          // Only the digits at the start are measured, so words after them may be cut: of 1203 and
          // a word, the range covers 4 characters. A text without leading digits gives an empty
          // range and never counts as cut.
          const number = document.createRange();
          number.setStart(text!, 0);
          number.setEnd(text!, /^\d*/.exec(text!.textContent!)![0].length);
          return number.getBoundingClientRect().width > clientWidth;
        })
        .map(place => place.textContent),
    );
    expect(cut, route).toEqual([]);
  }

  const whole: [route: string, selector: string, typed?: string][] = [
    ['/customers/customers/details/504', '.figures b'],
    ['/account/base/safe/changeMobile', '[autocomplete="tel"]', '13800138021'],
    ['/forms/fill', '.cells input', '1280.50'],
  ];
  for (const [route, selector, typed] of whole) {
    await open(route);
    const text = phone.top().locator(selector).first();
    if (typed) await text.fill(typed);
    // For an input, too, scrollWidth grows with a value that doesn't fit, so 0 means that the
    // whole number shows.
    expect(await text.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth), route).toBe(0);
  }
  await phone.close();
});
