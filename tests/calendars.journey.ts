/*
 * These journeys drive the shifts calendar of the gallery through real touches: swipes to other
 * months, taps on days, the week view and a low calendar that folds. One app serves them all, and
 * the hook before each test opens the calendar afresh, so that every test begins in March 2026
 * whatever the one before left. Swipes go through moveFingers, and results are read back through
 * the month and selected helpers, mostly by polling because pages slide.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { type App, iPhone, openApp } from './app';
import { moveFingers, type Place } from './fingers';

let app: App;
beforeAll(async () => {
  // On the iPhone a swipe from the left edge also closes pages.
  app = await openApp({ gallery: true, userAgent: iPhone });
});
afterAll(() => app.close());

const swipe = (from: Place, to: Place) => moveFingers(app.page, { from, to });
const month = () => app.page.locator('.calendar-date').first().innerText();
/**
 * Pages out of view are inert and left out: one date can stand on two neighbouring months, and
 * Playwright refuses to tap when a locator matches more than one element.
 */
const tapDay = (name: string) => app.page.locator(`.pager-page:not([inert]) [title="${name}"]`).tap();
/**
 * Returns the titles of all marked days, so comparing with a list of one also proves that no
 * second day stayed selected.
 */
const selected = () =>
  app.page
    .locator('.pager-page:not([inert]) td:has(.selected, .selective)')
    .evaluateAll(days => days.map(day => (day as HTMLElement).title));

beforeEach(async () => {
  await app.open('/calendars');
  await app.open('/calendars/shifts');
  await expect.poll(month).toContain('03月');
  // While a page slides in, taps on it do nothing.
  await app.page.locator('.shadow').waitFor({ state: 'detached' });
});

test('a swipe turns the calendar and never the page', async () => {
  const { page } = app;
  await swipe([300, 300], [100, 310]);
  await expect.poll(month).toContain('04月');
  await expect.poll(selected).toEqual(['2026-4-15']);
  await expect.poll(() => page.locator('.selected-day').innerText()).toBe('2026-4-15');
  for (const name of ['03月', '02月']) {
    // This swipe starts 5 px from the left edge, where it could close the page, yet on the
    // calendar it must turn a month back: from April to March, then to February.
    await swipe([5, 300], [300, 310]);
    await expect.poll(month).toContain(name);
  }
  // A short one comes to nothing, beside the calendar the page goes back.
  await swipe([200, 300], [180, 300]);
  expect(await month()).toContain('02月');
  // At y = 700 the finger is below the calendar, so nearly the same movement now leaves the page.
  await swipe([5, 700], [300, 710]);
  await expect.poll(() => page.locator('.calendar').count()).toBe(0);
});

test('a second finger takes a half-turned month back', async () => {
  const touch = await app.page.context().newCDPSession(app.page);
  const touchPoints = [{ x: 300, y: 300 }];
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  // The loop writes straight into the first touch point, so each message carries its new place:
  // from 300 to 200, which is 100 px to the left with the finger still down.
  for (touchPoints[0].x of [280, 240, 200])
    await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints });
  touchPoints.push({ x: 100, y: 400 });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  const left = () =>
    app.page
      .locator('.pager-page:not([inert])')
      .evaluate(page => Math.round(page.getBoundingClientRect().left));
  // The month could read 03月 while its page still stands shifted aside, so the left edge is
  // checked as well.
  await expect.poll(left).toBe(0);
  expect(await month()).toContain('03月');
});

test('the page scrolls under a finger on the calendar', async () => {
  await swipe([200, 450], [215, 150]);
  await expect
    .poll(() => app.page.locator('.container-scrollable').evaluate(body => body.scrollTop))
    .toBeGreaterThan(150);
  expect(await month()).toContain('03月');
});

test('a tap selects a day, a grey one turns the page', async () => {
  const { page } = app;
  await tapDay('2026-3-20');
  await expect.poll(selected).toEqual(['2026-3-20']);
  await expect.poll(() => page.locator('.selected-duty').innerText()).toBe('早班');
  // Pages follow the day that the calendar was opened on.
  await page.getByLabel('下一页').tap();
  await expect.poll(selected).toEqual(['2026-4-15']);
  // 31 March stands grey on the April page, so one tap has to both turn back and select.
  await tapDay('2026-3-31');
  await expect.poll(month).toContain('03月');
  await expect.poll(selected).toEqual(['2026-3-31']);
  await expect.poll(() => page.locator('.selected-day').innerText()).toBe('2026-3-31');
});

test('the week view opens at the selected day', async () => {
  const { page } = app;
  await page.getByLabel('下一页').tap();
  await tapDay('2026-4-30');
  await page.locator('.calendar-date').tap();
  await page.locator('.calendar-views li', { hasText: '周' }).tap();
  await expect.poll(month).toContain('第 18 周');
  await expect.poll(selected).toEqual(['2026-4-30']);
  await expect.poll(() => page.locator('.calendar').evaluate(block => block.clientHeight)).toBe(136);
  // A grey day in a week turns no page.
  await tapDay('2026-5-2');
  await expect.poll(selected).toEqual(['2026-5-2']);
  // One week on from 30 April, where the view was opened, is 7 May. Counting from the tapped 2 May
  // would give 9 May.
  await page.getByLabel('下一页').tap();
  await expect.poll(selected).toEqual(['2026-5-7']);
});

test('the low calendar folds to a week when it is dragged up by 60 px', async () => {
  const { page } = app;
  await app.open('/calendars/others');
  const low = page.locator('.calendar-low');
  const heightAfter = async (distance: number) => {
    await page.locator('.shadow').waitFor({ state: 'detached' });
    await swipe([200, 250], [200, 250 + distance]);
    // A fixed pause instead of polling: 316 is also the height before the drag, so a poll would
    // pass before anything had moved.
    await page.waitForTimeout(200);
    return low.evaluate(block => block.clientHeight);
  };
  // The drag that falls one pixel short has to come first, as the next one folds the calendar and
  // takes 200 px off its height.
  expect(await heightAfter(-59)).toBe(316);
  expect(await heightAfter(-60)).toBe(116);
  expect(await low.locator('.pager-page:not([inert]) tbody tr').count()).toBe(1);
});
