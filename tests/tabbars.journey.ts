/*
 * Checks the tab bar with touches at screen coordinates, which land on whatever is on top, as a
 * finger's would. The tests share one app and begin by opening a route of their own. They tap
 * through tapOn and read the outcome from the active label or from the panel that opens.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, openApp } from './app';

let app: App;
beforeAll(async () => {
  app = await openApp({ gallery: true });
});
afterAll(() => app.close());

const tapOn = async (selector: string) => {
  // Taps the middle of the box: x 100 and width 40 give 120. An element without a box yields null
  // and fails here, so callers wait until it shows.
  const { x, y, width, height } = (await app.page.locator(selector).boundingBox())!;
  await app.page.touchscreen.tap(x + width / 2, y + height / 2);
};
const getActive = () => app.page.locator('.tabbar .active .tabbar-label').innerText();

test('a page that has just come up takes the next tap', async () => {
  await app.open('/tabbars/home');
  await app.page.locator('.tabbar').waitFor();
  // The taps follow one another without waiting for a page to settle, and the last one has to win.
  for (const type of ['news', 'contact', 'workorderCenter']) await tapOn(`.tabbar [href$="${type}"]`);
  await expect.poll(getActive).toBe('工单');
});

test('a tap on the count of an entry opens it, and does not need the count', async () => {
  await app.open('/tabbars/home');
  const count = app.page.locator('.tabbar [href$="workorderCenter"] .adm-badge');
  await count.waitFor();
  // WebKit loses a tap whose element goes before the finger is lifted.
  const isTouched = await count.evaluate(element => {
    const { x, y, width, height } = element.getBoundingClientRect();
    return element.contains(document.elementFromPoint(x + width / 2, y + height / 2));
  });
  // The point in the middle of the count belongs to an element outside it. So the tap starts on
  // something that stays when the count goes.
  expect(isTouched).toBe(false);
  await tapOn('.tabbar [href$="workorderCenter"] .adm-badge');
  await expect.poll(getActive).toBe('工单');
});

test('the entry in the middle opens the modal page and closes it again', async () => {
  await app.open('/tabbars/my');
  await app.page.locator('.apply-box').waitFor();
  const panel = app.page.getByRole('heading', { name: '快捷入口' });
  const blurred = app.page.locator('.view.filter');
  await tapOn('.apply-box');
  await panel.waitFor();
  expect(await blurred.count()).toBe(1);
  // The shield has to go first, or the next tap could land on it instead of the entry.
  await app.page.locator('.popup-shield').waitFor({ state: 'detached' });
  await tapOn('.apply-box');
  await panel.waitFor({ state: 'detached' });
  expect(await blurred.count()).toBe(0);
});
