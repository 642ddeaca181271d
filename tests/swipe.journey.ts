/*
 * Tests going back by a drag from the left edge and by quick repeated taps, and counts the layers
 * that remain. Touches go through a DevTools session, because a drag needs control over where the
 * finger is and when. The tests share one app, so each opens its own start route and builds up its
 * layers before it acts. The fixed waits let a page come to rest before the next touch or
 * measurement.
 */
import type { CDPSession } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { type App, iPhone, openApp } from './app';

let app: App;
let finger: CDPSession;
beforeAll(async () => {
  app = await openApp({ gallery: true, userAgent: iPhone });
  finger = await app.page.context().newCDPSession(app.page);
});
afterAll(() => app.close());

/** Drags a finger from `from` to `to`, shares of the width, in `time` ms; `pause` waits before it is lifted. */
async function drag(from: number, to: number, time: number, pause = 0): Promise<void> {
  // The screen is taken as 390 wide: a share of 0.05 gives x = 20, 0.4 gives 156. The height stays
  // the same, so the drag is purely horizontal.
  const point = (share: number) => [{ x: Math.round(share * 390), y: 400 }];
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: point(from) });
  const steps = 5;
  for (let step = 1; step <= steps; step++) {
    // The time is spread over the moves, since speed may matter: 400 ms make five waits of 80 ms.
    // From 0.05 to 0.4 the finger passes 0.12, 0.19, 0.26 and 0.33.
    await app.page.waitForTimeout(time / steps);
    await finger.send('Input.dispatchTouchEvent', {
      type: 'touchMove',
      touchPoints: point(from + ((to - from) * step) / steps),
    });
  }
  await app.page.waitForTimeout(pause);
  // A touchEnd carries no points, as no finger is left on the screen.
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}

/**
 * The sideways shift of the topmost page in pixels. A page without a transform gives the identity
 * matrix and so 0, which means it lies in its place.
 */
const place = () =>
  app.page
    .locator('.container-page')
    .last()
    .evaluate(page => new DOMMatrix(getComputedStyle(page).transform).m41);

// The columns are from, to, time, pause and the layers left of two. The last case goes further
// than the first, 0.55 of the width against 0.35, yet its pause of 700 ms keeps the page.
test.each([
  ['a slow drag of a third of the width goes back', 0.05, 0.4, 400, 0, 1],
  ['a slow drag of a fifth returns the page', 0.05, 0.25, 400, 0, 2],
  ['a drag from beyond the edge moves nothing', 0.15, 0.7, 300, 0, 2],
  ['a drag that pauses returns the page, also when the finger is lifted later', 0.05, 0.6, 300, 700, 2],
])('%s', async (_, from, to, time, pause, left) => {
  await app.open('/layers/order/3');
  await app.page.getByText('打开工单 4').click();
  await expect.poll(app.layers).toBe(2);
  await app.page.waitForTimeout(400);
  await drag(from, to, time, pause);
  await app.page.waitForTimeout(600);
  expect(await app.layers()).toBe(left);
  expect(await place()).toBe(0);
});

test('two taps on "back" close one page', async () => {
  await app.open('/layers/order/7');
  await app.page.getByText('打开工单 8').click();
  await expect.poll(app.layers).toBe(2);
  await app.page.getByText('打开工单 9').click();
  await expect.poll(app.layers).toBe(3);
  await app.page.waitForTimeout(400);
  // A tap at bare coordinates hits whatever lies there at that moment, whereas a locator would
  // wait for its element.
  const tap = () => app.page.touchscreen.tap(24, 24);
  await tap();
  await app.page.waitForTimeout(100);
  await tap();
  await app.page.waitForTimeout(700);
  expect(await app.layers()).toBe(2);

  // The second tap comes when the page has just gone.
  const second = app.page.evaluate(
    () =>
      new Promise<void>(done =>
        new MutationObserver(() => {
          document.elementFromPoint(24, 24)!.dispatchEvent(new MouseEvent('click', { bubbles: true }));
          done();
        }).observe(document.getElementById('root')!, { childList: true }),
      ),
  );
  // The observer must be waiting before this tap, so its promise is awaited afterwards. Awaiting
  // it earlier would block, as the tap is what changes the root.
  await tap();
  await second;
  await app.page.waitForTimeout(700);
  expect(await app.layers()).toBe(1);
});

test('the "back" of the page and that of the phone close one page together', async () => {
  await app.open('/layers/order/7');
  await app.page.getByText('打开工单 8').click();
  await app.page.getByText('打开工单 9').click();
  await expect.poll(app.layers).toBe(3);
  await app.page.getByLabel('返回').last().click();
  // Comes straight after the click, while that close may still be under way. Counted separately,
  // the two would leave one layer instead of two.
  await app.page.evaluate(() => history.back());
  await app.page.waitForTimeout(700);
  expect(await app.layers()).toBe(2);
});
