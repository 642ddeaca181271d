/*
 * Checks how distance, time and direction decide a swipe, on a fake clock because `fingerAt` reads
 * `Date.now()`.
 */
import { expect, test, vi } from 'vitest';
import { fingerAt, swipeSince } from './swipe';

// In 600 ms a flick needs a share above 600 / 1500 = 0.4, so 0.33 counts only by passing 0.25.
test.each([
  ['a slow drag of a third', 0.33, 0, 600, 1],
  ['a slow drag of a fifth', 0.2, 0, 600, 0],
  ['a flick of a tenth', 0.1, 0, 60, 1],
  ['a flick to the left', -0.1, 0, 60, -1],
  ['a twitch', 0.02, 0, 10, 0],
  ['more up than sideways', 0.4, 0.5, 200, 0],
])('%s', (_, right, down, time, way) => {
  vi.useFakeTimers();
  const start = fingerAt({ pageX: 200, pageY: 300 });
  vi.advanceTimersByTime(time);
  const { innerWidth } = window;
  expect(swipeSince(start, { pageX: 200 + right * innerWidth, pageY: 300 + down * innerWidth })).toBe(way);
  vi.useRealTimers();
});
