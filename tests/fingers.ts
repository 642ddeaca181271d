import type { Page } from 'playwright-core';
import { expect } from 'vitest';

export type Place = [x: number, y: number];

interface Path {
  from: Place;
  to: Place;
  /** The finger stays there for a moment. Otherwise it lifts in full swing, and what it has moved goes further. */
  rests?: boolean;
}

/** Puts a finger down for each path, moves all of them together and lifts them, once no page slides any more. */
export async function moveFingers(page: Page, ...paths: Path[]): Promise<void> {
  await expect.poll(() => page.locator('.container-page > .shadow').count()).toBe(0);
  const touch = await page.context().newCDPSession(page);
  const steps = 10;
  const at = (step: number) =>
    paths.map(({ from, to }, id) => ({
      id,
      x: from[0] + ((to[0] - from[0]) * step) / steps,
      y: from[1] + ((to[1] - from[1]) * step) / steps,
    }));
  await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: at(0) });
  for (let step = 1; step <= steps; step++) {
    await page.waitForTimeout(16);
    await touch.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints: at(step) });
  }
  if (paths.some(({ rests }) => rests)) await page.waitForTimeout(100);
  await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  await touch.detach();
}
